#pragma once
#include "engine/base/event.h"
#include "game/data/login/user_data_manager.h"

namespace korvanta {

// Shows the player two states of his game and lets him say which one goes on.
class ProgressChoice {
public:
    // Answers once, also when the screen cannot be shown or is gone without a choice: then with RequiresManualSelection.
    static void Ask(const ProfileSections& remote, const ProfileSections& local, Callback<UserProgressSelect> chosen);
    static bool IsAsking();
    static void Close();   // unanswered: nobody waits any more
};

}   // namespace korvanta
