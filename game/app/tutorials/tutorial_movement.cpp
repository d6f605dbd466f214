/*
 * Has the player carry the ball through marked areas in a fixed order. Prepare collects the areas,
 * puts the runner at the start and lights the first; an area's trigger then reports to
 * OnMovementAreaEntered, which stops him, notes where he stands and lights the next one or
 * finishes. When the coach has spoken, OnDialogEnd allows moving again and shows the title and the
 * stick for the current area. currentMovementArea and wayBegan tie these together: where to go,
 * and where to begin again.
 */
#include "game/app/tutorials/tutorial_movement.h"

#include "engine/base/text.h"
#include "engine/canvas/look.h"
#include "engine/render/camera.h"
#include "engine/render/renderers.h"
#include "engine/scene/value_types.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/app/tutorials/tutorial_ui.h"
#include "game/core/layer.h"
#include "game/match/hud/controls.h"
#include "game/match/hud/pause_button.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/game_camera.h"

namespace korvanta {

// --- a place to run to ---

void TutorialMovementArea::Describe(Fields<TutorialMovementArea>& f) {
    f("area", &TutorialMovementArea::area).Required(), f("light", &TutorialMovementArea::light);
}

void TutorialMovementArea::OnCreate() { boxCollider = Owner().Get<BoxCollider>(); }

void TutorialMovementArea::SetTarget(MovAreaState sta) {
    const bool isNext = sta == MovAreaState::NextTarget;
    for (auto* renderer : area->GetAllBelow<MeshRenderer>(true)) renderer->OwnMaterial().color = LookColor(isNext ? "sun" : "disabled");
    SetActive(light, isNext);
    // Looked up here and not taken from boxCollider, which is filled only in OnCreate.
    if (auto* trigger = Owner().Get<BoxCollider>()) trigger->SetEnabled(isNext);
    if (isNext && TutorialUI::IsReady()) TutorialUI::Instance()->PointTo(Owner());
}

void TutorialMovementArea::OnTriggerEnter(Collider& other) {
    // The collider may belong to an object below the player, so he is searched for upwards. Coming
    // without the ball does not count.
    const auto* player = other.Owner().GetAbove<PlayerLogic>();
    if (!player || !player->HasBall() || !OnPlayerEnter) return;
    // Switched off before the callback, so one arrival advances the lesson by one area, even if
    // several of his colliders touch it.
    if (boxCollider) boxCollider->SetEnabled(false);
    OnPlayerEnter();
}

// --- the lesson ---

void TutorialMovement::Prepare() {
    initialized = hasArrived = false;
    currentMovementArea = 0;
    // A retry with the objects still there keeps the areas and their callbacks; after Destroy both
    // are gone and get built again.
    if (movementAreas.empty() || !tutorialObjects) {
        CreateObjects();
        movementAreas.clear();
        if (tutorialObjects)
            for (auto* area : tutorialObjects->GetAllBelow<TutorialMovementArea>(true)) {
                // The order in which they are found is the order in which they must be reached.
                movementAreas.emplace_back(area);
                area->OnPlayerEnter = {this, &TutorialMovement::OnMovementAreaEntered};
            }
    }
    // All are hidden first, as a retry may find several still showing; ToggleMovementArea then
    // shows the first alone.
    HideAreas();
    PlacePlayers();
    Tell(&GameCamera::SwitchToNormal, true);
    Tell(&GamepadUI::Hide);
    ToggleMovementArea(0, true);
}

void TutorialMovement::PlacePlayers() {
    HideTeam(TeamSide::Team1);
    HideTeam(TeamSide::Team2);
    wayBegan = {0, 0, 17};
    PlayerLogic* runner = FieldPlayer(TeamSide::Team1, 0);
    if (!runner) return;
    PlaceRunner(*runner, wayBegan, {0, 0, 0});
    GiveBall(*runner, true);
}

void TutorialMovement::PlaceRunner(PlayerLogic& player, Vec3 place, Vec3 lookAt) {
    Place(&player, place, lookAt);
    auto& sweep = player.Owner().GetOrAdd<TriggerSweep>();
    sweep.layers = Layer::Default;
    sweep.Jump();
    if (player.HasBall()) Ball::Instance()->ForgetWay();   // it is put there with him, and touches no light on the way
}

static bool IsOnScreen(Vec3 place) {
    const Camera* camera = Camera::Main();
    const Vec3 pixels = camera ? camera->WorldToScreen(place) : Vec3(0);
    // Without a camera z is 0, so the test fails before the pointer is used. With one, it also
    // rules out places behind the viewer, whose pixels could still fall inside the picture.
    return pixels.z > 0 && camera->PixelRect().Contains(Vec2(pixels));
}

void TutorialMovement::BringBack(PlayerLogic* player, Vec3 from, const TutorialMovementArea* target) {
    if (!player || !target || (player->HasBall() && IsOnScreen(target->Owner().Position()))) return;
    GiveBall(*player, true);   // which lets him run: placed, he stands
    PlaceRunner(*player, from, target->Owner().Position());
}

void TutorialMovement::Start() {
    Tell(&PauseButton::Hide);
    Tell(&GamepadUI::Hide);
    Speak("tutorialMovement0_1");
}

void TutorialMovement::Update() {
    TutorialDrill::Update();
    // Only the first Update after a Prepare gets past this.
    if (std::exchange(initialized, true)) return;
    BeginOverlay();
    Tell(&TutorialUI::EnableButtons);
}

void TutorialMovement::HideAreas() {
    for (const auto& area : movementAreas) SetActive(area, false);
}

// Those that are done stay in grey.
void TutorialMovement::ToggleMovementArea(int index, bool value) {
    using State = TutorialMovementArea::MovAreaState;
    // With index 1 of three, area 0 becomes PastTarget, 1 NextTarget and 2 Disabled. SetTarget
    // treats the first and last alike; what sets them apart is that area 2 has not been made
    // active yet.
    for (int i = 0; i < static_cast<int>(movementAreas.size()); ++i)
        movementAreas[i]->SetTarget(i < index ? State::PastTarget : i == index ? State::NextTarget : State::Disabled);
    if (index < static_cast<int>(movementAreas.size())) movementAreas[index]->Owner().SetActive(value);
}

void TutorialMovement::OnMovementAreaEntered() {
    ++currentMovementArea;
    hasArrived = true;
    if (PlayerLogic* runner = TeamManager::Instance()->GetControlledPlayer()) {
        runner->CancelAllActions(true);
        // Where he stopped becomes the start of the next stretch, to which BringBack returns him.
        wayBegan = runner->Position();
    }
    Tell(&TutorialUI::HideTutorialTitle);
    // With three areas the third arrival makes the counter 3, one past the last index, so this has
    // to return before an area is looked up by it.
    if (currentMovementArea >= static_cast<int>(movementAreas.size())) {
        HideAreas();
        EndOverlay();
        return Speak("tutorialMovement3_1", 0.5f);
    }
    ToggleMovementArea(currentMovementArea, true);
    // After the first area the counter is 1 and tutorialMovement1_1 is spoken; OnDialogEnd hears
    // of it as tutorialMovement1, without the ending.
    Speak(Format("tutorialMovement{0}_1", currentMovementArea), 0.5f);
}

// Told once more, he sees it once more.
void TutorialMovement::OnDialogEnd(const std::string& dialogId) {
    // Tested before the prefix, which this id has too; otherwise the last dialog would bring back
    // the title and the stick.
    if (dialogId == "tutorialMovement3") return TutorialManager::Instance()->NextTutorial();
    if (!dialogId.starts_with("tutorialMovement")) return;
    hasArrived = false;
    if (dialogId == "tutorialMovementInsist1")
        BringBack(FieldPlayer(TeamSide::Team1, 0), wayBegan, movementAreas[currentMovementArea].Get());
    ShowTitle({"TutorialTitles", "TutorialMovements"});
    // Areas 0, 1 and 2 give the ways (-0.7, 0.7), (0.7, 0.7) and (-1, 1): left, right, then left
    // at a sprint.
    ShowStick(currentMovementArea == 1 ? 1.0f : -1.0f, currentMovementArea == 2);
}

void TutorialMovement::OnTimeOut() { Speak("tutorialMovementInsist1_1"); }

void TutorialMovement::Destroy() {
    Tell(&GamepadUI::Hide);
    Tell(&TutorialUI::HideTutorialTitle);
    DestroyObjects();
    // The entries point into the objects just destroyed; emptied, the list makes the next Prepare
    // collect new ones.
    movementAreas.clear();
}

}   // namespace korvanta
