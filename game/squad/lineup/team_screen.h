/*
 * Declares the screen for editing the saved team, and the parameters it may be opened with. Most
 * of its calls go straight to the line-up manager.
 */
#pragma once
#include "game/squad/lineup/line_up_and_reserve_manager.h"
#include "game/ui/back_key.h"
#include "game/ui/norl_ui_screen.h"

namespace korvanta {

class TeamScreenParams final : public NorlUIScreenParameters {
public:
    explicit TeamScreenParams(bool showReserveArea = true) : showReserveArea(showReserveArea) {}
    bool showReserveArea;
};

// The saved line-up, and everybody who could be in it.
class TeamScreen final : public NorlUIScreen, public BackKeyTarget {
public:
    static constexpr const char* GUIName = "TeamScreen";
    static void Describe(Fields<TeamScreen>& f);

    // False when there was nothing to step back from; unlike the pause screen, this one does not
    // close itself here.
    bool OnBackKey() override { return lineUpManager->StepBack(); }

    void RefreshPortraits() { lineUpManager->RefreshPortraits(); }

    Ref<LineUpAndReserveManager> lineUpManager;
    Ref<Image> ballIcon;   // of the next match
    Ref<Object> reserveAreaGO, cannotSubstituteGO;

protected:
    void InitCommon() override;
    void OnShowTransitionsEnd(bool refresh) override;
    void OnAboutToBeHidden() override;
};

}   // namespace korvanta
