#pragma once
#include <string>

#include "game/ui/norl_ui_screen.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

// What lies over a match: the pause button, and as many groups, each a GUI of its own, as the kind of match needs.
class HudScreen final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "HUD";
    static void Describe(Fields<HudScreen>& f);
    static constexpr auto frameOrder = FrameOrder::Hud;
    void OnFrame() override;

    void ActivateHudsByGameType();
    void Toggle(bool value);   // off while the match is presented

    Ref<NorlUIButton> pauseButton;

protected:
    void InitCommon() override;

private:
    void OnPauseButton();

    bool firstUpdate = true;
};

// Beside the scoreboard of whole matches, those of penalty series.
class HudMatch final : public Component {
public:
    static void Describe(Fields<HudMatch>& f);
    void OnStart() override;

    Ref<Object> classicPenaltyScoreBoard, penaltyChallengeScoreBoard, team1ActionMeter;
};

}   // namespace korvanta
