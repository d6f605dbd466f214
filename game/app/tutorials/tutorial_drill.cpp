#include "game/app/tutorials/tutorial_drill.h"

#include "engine/motion/virtual_camera.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/app/tutorials/tutorial_ui.h"
#include "game/core/events/tutorial_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/stadium.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

void TutorialDrill::ResetTutorial() { Post(EvnRetryTutorial::notifier, this); }

// --- on the grass ---

void TutorialDrill::CreateObjects() {
    DestroyObjects();
    const auto objects = Resources::Load<Template>(objectsPath);
    if (!objects) return;
    tutorialObjects = Clone(*objects, &Stadium::Instance()->Owner());
    // Some are seen in a way of their own, so that all who take part are on the screen.
    if (auto* view = tutorialObjects->GetBelow<VirtualCamera>(); view && !view->staysInPlace)
        view->follow = view->lookAt = Ball::Instance()->Owner();
}

void TutorialDrill::DestroyObjects() {
    engine::Destroy(tutorialObjects);
    tutorialObjects = nullptr;
}

PlayerLogic* TutorialDrill::FieldPlayer(TeamSide side, int index) {
    const Team* team = TeamManager::Instance()->GetTeam(side);
    return team ? team->GetPlayerByIdx(index) : nullptr;
}

PlayerLogic* TutorialDrill::Keeper(TeamSide side) { return TeamManager::Instance()->GetGoalKeeperOfTeam(side); }

void TutorialDrill::HideTeam(TeamSide side) {
    if (const Team* team = TeamManager::Instance()->GetTeam(side)) team->ForAll([](PlayerLogic& player) { player.HidePlayer(); });
}

void TutorialDrill::Hide(PlayerLogic* player) {
    if (player) player->HidePlayer();
}

void TutorialDrill::Place(PlayerLogic* player, Vec3 place, Vec3 lookAt) {
    if (!player) return;
    player->ShowPlayer();
    player->CancelAllActions(true);
    player->SetPosition(place);
    player->FaceAt(lookAt);
}

void TutorialDrill::GiveBall(PlayerLogic& player, bool toHuman) {
    Ball::Instance()->SetPlayerOwner(&player, true);
    if (toHuman) TeamManager::Instance()->SetControlledPlayer(&player, true);
}

// --- over it ---

void TutorialDrill::BeginOverlay() {
    Tell(&TutorialUI::HideTutorialTitle);
    Tell(&TutorialUI::ToggleRetryButton, true);
    Tell(&TutorialUI::ToggleSkipButton, true);
}

void TutorialDrill::EndOverlay() {
    Tell(&TutorialUI::HideTutorialTitle);
    Tell(&TutorialUI::ToggleRetryButton, false);
    Tell(&TutorialUI::ToggleSkipButton, false);
}

void TutorialDrill::ShowTitle(const char* textId) {
    Tell(&TutorialUI::ShowTutorialTitle, NorlUILocalization::Instance().GetText("TutorialTitles", textId, ""));
}

void TutorialDrill::Speak(const std::string& dialogId, float delay) { TutorialManager::Instance()->StartDialog(dialogId, delay); }

}   // namespace korvanta
