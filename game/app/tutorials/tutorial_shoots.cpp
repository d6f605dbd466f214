/*
 * Leads the player through two stages: running with the ball into a marked area, then shooting at
 * the goal. The state member decides which input is allowed, and the ends of dialogs move the
 * lesson on. Entering the area speaks a dialog whose end switches to Shoot and sets up the
 * players. A shot starts a clock in Update; a goal leads to the closing dialog, while the clock
 * running out or the ball leaving the pitch speaks a retry dialog, whose end prepares another
 * shot.
 */
#include "game/app/tutorials/tutorial_shoots.h"

#include "engine/base/clock.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/app/tutorials/tutorial_movement.h"
#include "game/app/tutorials/tutorial_ui.h"
#include "game/core/audio_manager.h"
#include "game/match/hud/controls.h"
#include "game/match/hud/swipe_ui.h"
#include "game/match/players/player_logic.h"
#include "game/match/world/ball.h"

namespace korvanta {

// Clears the last shot, so that Update runs the base drill again and a new goal can count.
void TutorialShoots::Forget() {
    goalScored = alreadyShoot = false;
    currentTime = 0;
}

void TutorialShoots::Prepare() {
    Forget();
    state = State::Move;
    CreateObjects();
    if (auto* area = tutorialObjects ? tutorialObjects->GetBelow<TutorialMovementArea>(true) : nullptr) {
        area->OnPlayerEnter = {this, &TutorialShoots::OnMovementAreaEntered};
        area->SetTarget(TutorialMovementArea::MovAreaState::NextTarget);
    }
    BeginOverlay();

    Ball::Instance()->ResetFieldLocation();
    HideTeam(TeamSide::Team1);
    HideTeam(TeamSide::Team2);
    PlayerLogic *shooter = FieldPlayer(TeamSide::Team1, 0), *keeper = Keeper(TeamSide::Team2);
    if (keeper) PlaceKeeper(*keeper);
    if (!shooter) return;
    TutorialMovement::PlaceRunner(*shooter, {0, 0, 0}, keeper ? keeper->Position() : Vec3(0, 0, -1));
    GiveBall(*shooter, true);
}

void TutorialShoots::PlaceKeeper(PlayerLogic& keeper) {
    // His spot is stored the first time only, because he may have moved by a later attempt; later
    // calls put him back there.
    if (!gkOriginalPosition) gkOriginalPosition = keeper.Position();
    Place(&keeper, *gkOriginalPosition, {0, 0, 0});
}

void TutorialShoots::Start() {
    Speak("tutorialShoot0_1");
    Tell(&TutorialUI::EnableButtons);
}

void TutorialShoots::Update() {
    // While a shot is under way the base update is skipped and the shot's own clock runs instead.
    if (!alreadyShoot) TutorialDrill::Update();
    if (!alreadyShoot || goalScored) return;
    currentTime += Clock::UnscaledDelta();
    // At half a second per frame, three frames wait (1.5) and the fourth reaches 2 and goes on to
    // the retry.
    if (currentTime < TIME_AFTER_SHOOT) return;
    // Lowered before speaking, or the following frames would ask for the same dialog again.
    alreadyShoot = false;
    Speak("tutorialShootRetry_1");
}

void TutorialShoots::ShootToGoal() {
    alreadyShoot = true;
    currentTime = 0;
}

void TutorialShoots::OnGoal() {
    // The exchange lets only the first report of a goal through until Forget clears the flag.
    if (std::exchange(goalScored, true)) return;
    PlaySound(SndId::Goal);
    EndOverlay();
    Tell(&SwipeUI::Hide);
    Speak("tutorialShoot2_1", 1);
}

// Who runs on to the keeper loses it, and could go on looking for the light without.
void TutorialShoots::OnBallChangeOwner() {
    const PlayerLogic* holder = Ball::Instance()->GetBallPlayerOwner();
    const bool isLost = holder && holder->GetTeamSide() == TeamSide::Team2;
    // In the Shoot stage a keeper who gets the ball is not answered here; the clock in Update
    // brings the retry if a shot has started it.
    if (isLost && state == State::Move && TutorialManager::Instance()->GetState() == TutorialManagerStates::RUNNING_ON_MATCH)
        Speak("tutorialShootInsist0_1", 0.5f);
}

// A ball that has been in the net may leave the pitch, too.
void TutorialShoots::OnOutOfBounds() {
    if (goalScored) return;
    PlaySound(SndId::CrowdMiss);
    Speak("tutorialShootRetry_1", 1);
}

void TutorialShoots::OnMovementAreaEntered() {
    if (tutorialObjects)
        if (auto* area = tutorialObjects->GetBelow<TutorialMovementArea>(true)) area->Owner().SetActive(false);
    Tell(&TutorialUI::HideTutorialTitle);
    Speak("tutorialShoot1_1", 0.25f);
}

void TutorialShoots::SetupPlayersForShootStep() {
    PlayerLogic *shooter = FieldPlayer(TeamSide::Team1, 0), *keeper = Keeper(TeamSide::Team2);
    // The keeper goes back first, because the shooter is then turned toward wherever he stands.
    if (keeper) PlaceKeeper(*keeper);
    if (!shooter) return;
    GiveBall(*shooter, false);
    if (keeper) shooter->FaceAt(*keeper);
    shooter->StopMove();
    shooter->CancelAllActions(true);
}

void TutorialShoots::OnDialogEnd(const std::string& dialogId) {
    if (dialogId == "tutorialShoot0" || dialogId == "tutorialShootInsist0") {
        if (tutorialObjects)
            TutorialMovement::BringBack(FieldPlayer(TeamSide::Team1, 0), {0, 0, 0}, tutorialObjects->GetBelow<TutorialMovementArea>());
        ShowTitle({"TutorialTitles", "TutorialShoots1"});
        return ShowStick(0);
    }
    if (dialogId == "tutorialShoot2") return TutorialManager::Instance()->NextTutorial();
    // These three share one path, so a first attempt, a retry and a reminder all begin from the
    // same setup; other dialogs are ignored.
    if (dialogId != "tutorialShoot1" && dialogId != "tutorialShootRetry" && dialogId != "tutorialShootInsist1") return;
    ShowTitle({"TutorialTitles", "TutorialShoots2"});
    Forget();
    state = State::Shoot;
    ShowHow([] { Tell(&SwipeUI::ShowForShoots); });
    SetupPlayersForShootStep();
}

void TutorialShoots::OnTimeOut() {
    if (state == State::Shoot) ShowHow([] { Tell(&SwipeUI::ShowForShoots); });
    Speak(state == State::Shoot ? "tutorialShootInsist1_1" : "tutorialShootInsist0_1", 1);
}

void TutorialShoots::ResetTutorial() {
    // The members are put back before the base reset, so that it works on a lesson that is already
    // at its beginning.
    Forget();
    state = State::Move;
    Tell(&SwipeUI::Hide);
    TutorialDrill::ResetTutorial();
}

void TutorialShoots::Destroy() {
    Tell(&GamepadUI::Hide);
    Tell(&SwipeUI::Hide);
    DestroyObjects();
}

}   // namespace korvanta
