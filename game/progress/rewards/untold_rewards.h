#pragma once
#include <vector>

#include "engine/canvas/layout_group.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/ui/popups/norl_ui_msg_box.h"

namespace korvanta {

class PooledObject;

// What a match has given stays unsaid when the game ends between the whistle and the result screen. Then the next start
// tells it, once.
class UntoldRewards {
public:
    static void Remember();   // before the profile is saved: both reach the disk together
    static void Forget();     // the result screen has shown them
    static void Tell();       // in the main menu
};

// "While you were away": what the last match has brought.
class MatchNewsPopup final : public NorlUIMsgBox {
public:
    static constexpr const char* POPUP_NAME = "MatchNewsPopup";
    static void Describe(Fields<MatchNewsPopup>& f);
    void OnDisable() override;

    void ShowRewards(const std::vector<RecentMatchRewards>& rewards);

    Ref<GridLayout> rewardsParent;

private:
    std::vector<Ref<PooledObject>> elements;
};

}   // namespace korvanta
