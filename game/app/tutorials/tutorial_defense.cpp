/*
 * Stages a ball-winning exercise: an opponent stands at the centre with the ball, and the lesson
 * is done once somebody from a human-controlled team owns it. Prepare sets the scene, and the
 * dialogs that end drive the rest: the opening and insisting ones show the title and the tap hint,
 * the retry one starts over, the closing one asks the manager to go on. Update trades the tap hint
 * for a drawn stick once field player 0 is no longer the controlled one.
 */
#include "game/app/tutorials/tutorial_defense.h"

#include "game/app/tutorials/tutorial_manager.h"
#include "game/app/tutorials/tutorial_ui.h"
#include "game/core/audio_manager.h"
#include "game/match/hud/input_manager.h"
#include "game/match/hud/swipe_ui.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"

namespace korvanta {

void TutorialDefense::Prepare() {
    goalScored = false;
    CreateObjects();

    HideTeam(TeamSide::Team1);
    HideTeam(TeamSide::Team2);
    const Vec3 middle{0, 0, 0};
    if (PlayerLogic* keeper = Keeper(TeamSide::Team1)) keeper->ShowPlayer();
    PlayerLogic* chaser = FieldPlayer(TeamSide::Team1, 0);
    Place(chaser, {-5, 0, 13}, middle);
    Place(FieldPlayer(TeamSide::Team1, 1), {5, 0, 13}, middle);
    // Control has to begin with field player 0, because Update takes any other controlled player
    // as proof that the change was made.
    TeamManager::Instance()->SetControlledPlayer(chaser, false);
    if (PlayerLogic* opponent = FieldPlayer(TeamSide::Team2, 0)) {
        Place(opponent, middle, {0, 0, 30});
        GiveBall(*opponent, false);
        Ball::Instance()->ResetFieldLocation();
    }
    BeginOverlay();
}

void TutorialDefense::Start() {
    Speak("tutorialDefense0_1");
    Tell(&TutorialUI::EnableButtons);
}

void TutorialDefense::OnBallChangeOwner() {
    const PlayerLogic* holder = Ball::Instance()->GetBallPlayerOwner();
    if (!holder || holder->GetTeam()->GetControlledBy() != TeamControlledBy::Human) return;
    EndOverlay();
    // Otherwise a change of player during the closing words would make Update set a new hint.
    hasChanged = true;   // there is nothing more to show
    Speak("tutorialDefense1_1", 0.5f);
}

void TutorialDefense::OnGoal() {
    // Stays set until Prepare clears it, so further goals before the retry neither repeat the
    // sound nor restart the dialog.
    if (std::exchange(goalScored, true)) return;
    PlaySound(SndId::CrowdMiss);
    Speak("tutorialDefenseRetry_1", 1);
}

void TutorialDefense::OnDialogEnd(const std::string& dialogId) {
    if (dialogId == "tutorialDefense0" || dialogId == "tutorialDefenseInsist") {
        ShowTitle({"TutorialTitles", "TutorialDefense"});
        hasChanged = false;
        ShowHow([] { Tell(&SwipeUI::ShowForTaps); });
    }
    if (dialogId == "tutorialDefenseRetry") ResetTutorial();
    if (dialogId == "tutorialDefense1") TutorialManager::Instance()->NextTutorial();
}

// First how to change the player, then at once how to run with the other: to the ball, wherever it has got to.
void TutorialDefense::Update() {
    const PlayerLogic* chaser = TeamManager::Instance()->GetControlledPlayer();
    if (!hasChanged && chaser && chaser != FieldPlayer(TeamSide::Team1, 0)) {
        hasChanged = true;
        // Kept as the hint and run again at each redraw, so runner and ball are looked up anew and
        // the direction follows them.
        ShowHow([] {
            const PlayerLogic* runner = TeamManager::Instance()->GetControlledPlayer();
            const auto onScreen = [](Vec3 at) { return InputManager::Instance()->GetScreenPositionFromWorldPosition(at); };
            // A length of 1.4 gives a pull of 1.4 * 128 = 179.2 canvas units, about that of a
            // diagonal sprint in ShowStick.
            if (runner) DrawStick(Normalized(onScreen(Ball::Instance()->Position()) - onScreen(runner->Position())) * 1.4f);
        });
    }
    TutorialDrill::Update();
}

void TutorialDefense::OnTimeOut() { Speak("tutorialDefenseInsist_1"); }

void TutorialDefense::Destroy() {
    Tell(&TutorialUI::HideTutorialTitle);
    Tell(&SwipeUI::Hide);
    DestroyObjects();
}

}   // namespace korvanta
