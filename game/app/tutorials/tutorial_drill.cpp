/*
 * Holds what the pitch lessons share: cloning their objects under the stadium, placing players,
 * switching the overlay and speaking. The hint is kept as a function: ShowHow stores and draws it,
 * Update draws it again after a spell of idleness, and Speak drops it. A lesson that overrides
 * Update must therefore call this one too, or its hints appear only once.
 */
#include "game/app/tutorials/tutorial_drill.h"

#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/motion/virtual_camera.h"
#include "engine/render/graphics.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/app/tutorials/tutorial_ui.h"
#include "game/core/events/tutorial_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/hud/controls.h"
#include "game/match/hud/swipe_ui.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/stadium.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

// Only announces the wish; nothing is put back here.
void TutorialDrill::ResetTutorial() { Post(EvnRetryTutorial::notifier, this); }

// --- on the grass ---

void TutorialDrill::CreateObjects() {
    DestroyObjects();
    const auto objects = Resources::Load<Template>(objectsPath);
    // tutorialObjects is null from here on if the template is not found, so whoever reads it
    // afterwards has to check, as TutorialMovement::Prepare does.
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

// Lessons hide whole teams first, so being placed is also what brings a player back onto the
// pitch.
void TutorialDrill::Place(PlayerLogic* player, Vec3 place, Vec3 lookAt) {
    if (!player) return;
    player->ShowPlayer();
    player->CancelAllActions(true);
    player->SetPosition(place);
    player->FaceAt(lookAt);
}

// Without toHuman the controlled player stays who he was, as when the opponent in TutorialDefense
// gets the ball.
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

void TutorialDrill::ShowTitle(TextId text) { Tell(&TutorialUI::ShowTutorialTitle, Text(text)); }

void TutorialDrill::Speak(const std::string& dialogId, float delay) {
    // Without a hint Update returns at once, so no hand is drawn again until the next ShowHow.
    hint = nullptr;
    TutorialManager::Instance()->StartDialog(dialogId, delay);
}

void TutorialDrill::ShowHow(std::function<void()> show) {
    hint = std::move(show);
    Draw();
}

// The hand tells nothing to who plays by keys or gamepad: the coach has named the button.
void TutorialDrill::Draw() {
    // Starts anew even if nothing gets drawn, so after another idle spell Update tries again and
    // notices a change of device.
    hesitation = 0;
    // Needs a hint that is set: ShowHow has just stored one, and Update leaves early without one.
    if (Input::LastDevice() == Input::Device::Pointer) hint();
}

// Any touch hides the hand, also one that does nothing.
void TutorialDrill::Update() {
    constexpr float kPatience = 1.5f;
    if (!hint) return;
    const bool isShown = (GamepadUI::IsReady() && GamepadUI::Instance()->dots->IsActive()) ||
                         (SwipeUI::IsReady() && SwipeUI::Instance()->line->Owner().IsActive());
    const PlayerLogic* player = TeamManager::Instance()->GetControlledPlayer();
    const bool acts = Input::PointerHeld() || (player && !player->IsActionFinished());
    // Only an unbroken stretch counts: 1.4 idle seconds followed by a touch begin again at 0, and
    // while a hand is still showing the count does not start.
    hesitation = isShown || acts ? 0 : hesitation + Clock::Delta();
    if (hesitation >= kPatience) Draw();
}

void TutorialDrill::ShowStick(float aside, bool sprints) {
    // With aside -1 a run gives (-0.7, 0.7), about 1 long, and a sprint (-1, 1), about 1.4 long.
    ShowHow([way = Vec2(aside, 1) * (sprints ? 1.0f : 0.7f)] { DrawStick(way); });
}

// Where a thumb would steer: beside the buttons, where there are some.
void TutorialDrill::DrawStick(Vec2 way) {
    constexpr float kEdge = 192, kPull = 128;   // canvas units
    const Vec2 screen = Graphics::ScreenSize();
    // Sizes scale with the height alone. On a screen of 1500 by 2668 pixels the unit is 2, so the
    // drag starts at x = 384 with the buttons shown and at 1500 - 384 = 1116 without them; a way
    // of (0.7, 0.7) then pulls 179.2 pixels along each axis.
    const float unit = screen.y / 1334;
    const float x = VirtualButtons::AreShown() ? kEdge * unit : screen.x - kEdge * unit;
    Tell(&GamepadUI::StartAnimAt, Vec2(x, kEdge * unit), way * (kPull * unit));
}

}   // namespace korvanta
