#pragma once
#include "engine/base/event.h"
#include "game/data/login/user_data_manager.h"

namespace korvanta {

// Shows the player his game on the server beside the one he is playing, and lets him say which one goes on.
class ProgressChoice {
public:
    // Answers once, also when the screen cannot be shown or is gone without a choice: then with RequiresManualSelection. The
    // question waits until the player is free for it, but not for the end of a match, which is paused.
    static void Ask(const ProfileSections& remote, Callback<UserProgressSelect> chosen);
    static void ShowWhenFree();   // each frame
    static bool IsAsking();       // or about to
    static void Close();          // unanswered: nobody waits any more
};

}   // namespace korvanta
