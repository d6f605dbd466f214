#pragma once
#include <memory>
#include <vector>

#include "engine/canvas/image.h"
#include "engine/canvas/layout_group.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

class EnergyRequiredButton;
class PooledObject;
class ResultMissionsPanel;
class ResultRewardsPanel;

// What a match was good for: missions and their stars, who played, what there was to win. Then the ways on. All of it is the
// club's already, and each step can be tapped away.
class ResultScreen final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "ResultScreen";
    enum class States { SHOWING_MISSIONS, SHOWING_PLAYERS, SHOWING_REWARDS, SHOWING_MENU };
    static void Describe(Fields<ResultScreen>& f);
    void OnDisable() override;

    void OnContinueButton();
    void OnMainMenuButton();
    void OnNextButtonClick();
    States CurrentState() const { return currentState; }

    Ref<NorlUIMeshText> titleText, resultText, experienceText;
    Ref<RawImage> team1Emblem, team2Emblem;
    Ref<Image> cupImage;
    Ref<EnergyRequiredButton> restartButton;
    Ref<NorlUILayout> menuLayout;   // "Cup", "Knockout", each with its "…Ended", and "Exibition": which ways on there are
    Ref<Object> continueButton, menuGroup, playersGroup, money;
    Ref<GridLayout> playersParent;
    Ref<ResultMissionsPanel> missionsPanel;
    Ref<ResultRewardsPanel> rewardsPanel;

protected:
    void InitCommon() override;

private:
    void ShowCup();
    void LoadPlayersPortraits();
    void FitPortraits();
    void ShowRewards();
    void ShowMenu();
    void OnAgain();
    void OnRestartButton(bool chargeEnergyDrinks);

    States currentState = States::SHOWING_MISSIONS;
    std::vector<Ref<PooledObject>> portraitsList;
    bool mustShowRewards = false;
    int energyDrinkRequirement = 0;
};

}   // namespace korvanta
