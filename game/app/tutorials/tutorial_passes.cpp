/*
 * Runs a lesson in which two field players of Team1 stand ten units apart and pass to each other.
 * Prepare sets the scene and gives one of them the ball, Start speaks the first dialog, and from
 * then on OnBallChangeOwner counts arrivals. An arrival updates the counter and picks the next
 * dialog or hint. The end of a dialog brings the title and the swipe hint back, or hands over to
 * the next lesson.
 */
#include "game/app/tutorials/tutorial_passes.h"

#include "game/app/tutorials/tutorial_manager.h"
#include "game/app/tutorials/tutorial_ui.h"
#include "game/match/hud/swipe_ui.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"

namespace korvanta {

void TutorialPasses::Prepare() {
    // Lowered first, so that an owner change reported while the ball is being handed out below is
    // not counted as a pass.
    started = false;
    if (!tutorialObjects) CreateObjects();
    HideTeam(TeamSide::Team1);
    HideTeam(TeamSide::Team2);
    const Vec3 left{-5, 0, 0}, right{5, 0, 0};
    PlayerLogic *first = FieldPlayer(TeamSide::Team1, 0), *second = FieldPlayer(TeamSide::Team1, 1);
    Place(first, left, right);
    Place(second, right, left);
    if (first) GiveBall(*first, true);
    lastPlayerWithTheBall = Ball::Instance()->GetBallPlayerOwner();
    currentPassIndex = 0;
    Tell(&TutorialUI::SetNumOfPasses, 0);
    Tell(&TutorialUI::HidePassCounter);
    BeginOverlay();
}

void TutorialPasses::Start() {
    started = true;
    Speak("tutorialPasses0_1");
    Tell(&TutorialUI::EnableButtons);
}

void TutorialPasses::OnBallChangeOwner() {
    PlayerLogic* holder = Ball::Instance()->GetBallPlayerOwner();
    // A loose ball has no holder, and a player who regains his own ball has not passed it; neither
    // counts.
    if (!started || !holder || holder == lastPlayerWithTheBall) return;
    lastPlayerWithTheBall = holder;
    Tell(&TutorialUI::SetNumOfPasses, ++currentPassIndex);
    Tell(&SwipeUI::Hide);
    if (PlayerLogic* controlled = TeamManager::Instance()->GetControlledPlayer()) controlled->CancelAllActions(true);
    if (currentPassIndex == 2) return ShowHow([] { Tell(&SwipeUI::ShowForPasses1); });
    Tell(&TutorialUI::HideTutorialTitle);
    Tell(&TutorialUI::HidePassCounter);
    if (currentPassIndex == 1) return Speak("tutorialPasses1_1", 0.5f);
    EndOverlay();
    Speak("tutorialPasses2_1", 0.5f);
}

void TutorialPasses::OnDialogEnd(const std::string& dialogId) {
    // Must come before the prefix test below, which this id would pass too.
    if (dialogId == "tutorialPasses2") {
        Tell(&TutorialUI::HidePassCounter);
        return TutorialManager::Instance()->NextTutorial();
    }
    if (!dialogId.starts_with("tutorialPasses")) return;
    ShowTitle({"TutorialTitles", "TutorialPasses"});
    // Only the opening dialog sets the number back to 0; after the first pass the counter returns
    // still showing 1.
    Tell(&TutorialUI::ShowPassCounter, dialogId == "tutorialPasses0");
    // After one pass the ball is with the other player, so the second hint is due; counts 0 and 2
    // share the first.
    ShowHow([isBack = currentPassIndex == 1] { Tell(isBack ? &SwipeUI::ShowForPasses2 : &SwipeUI::ShowForPasses1); });
}

void TutorialPasses::OnTimeOut() { Speak(currentPassIndex == 2 ? "tutorialPassesInsist1_1" : "tutorialPassesInsist0_1"); }

void TutorialPasses::Destroy() {
    Tell(&TutorialUI::HidePassCounter);
    Tell(&SwipeUI::Hide);
    DestroyObjects();
}

}   // namespace korvanta
