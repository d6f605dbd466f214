#include "game/match/hud/input_manager.h"

#include <algorithm>
#include <limits>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/canvas/pointer.h"
#include "engine/input/input.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/render/renderers.h"
#include "engine/scene/value_types.h"
#include "game/core/cheats.h"
#include "game/core/layer.h"
#include "game/core/math_utils.h"
#include "game/match/flow/match_intro_scene.h"
#include "game/match/flow/match_manager.h"
#include "game/match/hud/controls.h"
#include "game/match/players/teams/special_kick_manager.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/game_camera.h"
#include "game/ui/popups/dialog_manager.h"

namespace korvanta {

// The gamepad

bool GamePad::GetButtonDownPass() { return Input::ButtonDown("ButtonPassAndroid"); }
bool GamePad::GetButtonUpPass() { return Input::ButtonUp("ButtonPassAndroid"); }
bool GamePad::GetButtonDownShoot() { return Input::ButtonDown("ButtonShootAndroid"); }
bool GamePad::GetButtonUpShoot() { return Input::ButtonUp("ButtonShootAndroid"); }
bool GamePad::GetButtonSprint() { return Input::Axis("SprintTriggerAndroid") > 0.25f; }
bool GamePad::GetButtonDownTackle() { return Input::ButtonDown("ButtonTackleAndroid"); }
bool GamePad::GetButtonDownDribble() { return Input::ButtonDown("ButtonDribbleAndroid"); }

// Each frame

static bool CanSteer() { return !GameCamera::IsAvailable() || GameCamera::Instance()->CanMoveCtrlPlayer(); }

// Asked in each frame, and matches without a screen lack some of these: Ask would look for them again and again.
static bool IsCoachSpeaking() {
    if (!DialogManager::IsReady()) return false;
    const auto& dialogs = *DialogManager::Instance();
    return dialogs.HasActiveDialog() && !dialogs.OpeningDialogWithDelay();
}

// Then arrows and gamepad lead from button to button; else they play.
static bool IsScreenAsking() {
    const MatchManager& match = *MatchManager::Instance();
    return match.IsPaused() || match.IsControlledByReplay() || IsCoachSpeaking();
}

void InputManager::Describe(Fields<InputManager>& f) {
    f("drawGestureLine", &InputManager::drawGestureLine);
    f("gestureLine", &InputManager::gestureLine);
}

void InputManager::OnStart() {
    if (gestureLine) gestureLine->isHidden = true;
}

void InputManager::OnDestroy() {
    Pointers::takesKeys = true;
    SceneSingleton::OnDestroy();
}

void InputManager::OnFrame() {
    Pointers::takesKeys = !inputEnabled || IsScreenAsking();
    if (!inputEnabled) return;
    gamepadLeftRightValue = Input::Axis("Horizontal") + Input::Axis("HorizontalKeyb");
    gamepadUpDownValue = Input::Axis("Vertical") + Input::Axis("VerticalKeyb");
    sprintKeyDown = Input::ButtonHeld("SprintKeyb") || Input::Axis("Sprint") > 0.1f;
    FollowPointer();
    if (MatchManager::Instance()->IsPaused()) {
        if (pointer.up) Release(false);
    } else {
        controlledPlayer = TeamManager::Instance()->GetControlledPlayer();
        ReadPointer();
        ReadAxes();
        ReadButtons();
    }
    if (Cheats::IsCheatsOn()) ReadDebugKeys();
}

// The pointer

// Thumbs that rest on buttons neither steer nor stop another from steering.
void InputManager::FollowPointer() {
    const auto& touches = Input::Touches();
    if (touches.empty()) {
        finger = -1;
        pointer = {Input::PointerPosition(), Input::PointerDown(), Input::PointerHeld(), Input::PointerUp()};
    } else {
        const auto isNew = [](const Touch& touch) { return touch.phase == Touch::Phase::Began && !IsOverUI(touch.position); };
        auto found = std::ranges::find(touches, finger, &Touch::finger);
        if (found == touches.end()) found = std::ranges::find_if(touches, isNew);
        if (found == touches.end()) {
            pointer = {.position = pointer.position};
            finger = -1;
            return;
        }
        const bool ends = found->phase == Touch::Phase::Ended;
        pointer = {found->position, found->phase == Touch::Phase::Began, !ends, ends};
        finger = ends ? -1 : found->finger;
    }
    if (pointer.down) steers = !IsOverUI(pointer.position) && !IsCoachSpeaking();   // the touch that ends his words does no more
    if (!steers) pointer.down = pointer.held = pointer.up = false;
}

void InputManager::ReadPointer() {
    if (Input::PointerDown(1)) MatchManager::Instance()->OnDualTap();
    const bool isOnPitch = !IsMouseOverUI();
    if (pointer.down && isOnPitch) TouchDown();
    else if (pointer.up) Release(isOnPitch && !Input::HasLostAll());
    if (pointer.held && isOnPitch) Drag();
}

void InputManager::TouchDown() {
    MatchManager& match = *MatchManager::Instance();
    const auto isOnPitch = [](const Touch& touch) { return !IsOverUI(touch.position); };
    const bool endsShow = Ask(&MatchIntroScene::IsActive);
    if (endsShow || std::ranges::count_if(Input::Touches(), isOnPitch) > 1) {
        SpendTouch();
        return endsShow ? match.OnCancel() : match.OnDualTap();
    }
    firstMouseDownPos = pointer.position;
    lastMouseDownPos = {0, 0};
    startTimeTap = Clock::RealNow();
    const bool hasFilm = Ask(&SpecialKickManager::IsInActionMode);
    const bool aimsFreeKick = match.currentStateType == MatchStateType::FreeKick && GameCamera::IsAvailable() &&
                              GameCamera::Instance()->GetCameraMode() == GameCameraMode::FreeKick;
    if (hasFilm || aimsFreeKick || match.IsCurrentStatePenalty() || match.IsCurrentStateKickToTargets()) match.OnActionShootDown();
}

// Wherever a thumb leaves the screen, it pulls no more.
void InputManager::Release(bool isMeant) {
    lastMouseDownPos = pointer.position;
    dirQueue.clear();
    DrawGestureLine();
    if (isMeant) {
        if (GetMoveDeltaPos() < TapThresholdDistance) MatchManager::Instance()->OnTapDown(firstMouseDownPos);
        else if (Clock::RealNow() - startTimeTap < DoubleTapTime) SwipeAction();
    }
    firstMouseDownPos = lastMouseDownPos;
}

void InputManager::Drag() {
    lastMouseDownPos = pointer.position;
    accumTime += Clock::Delta();
    if (accumTime < SampleFreq || GetMoveDeltaPos() <= TapThresholdDistance) return;
    accumTime = 0;
    dirQueue.push_back(lastMouseDownPos);
    if (dirQueue.size() > QueueSize) dirQueue.pop_front();
    if (drawGestureLine) DrawGestureLine();
    if (!CanSteer()) return;
    showVirtualGamePad = true;
    Move(Normalized(firstMouseDownPos - lastMouseDownPos));
}

void InputManager::SwipeAction() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const auto onPitch = [camera](Vec2 pixels, Vec3& point) {
        const Vec3 from = camera->Owner().Position(), way = camera->ScreenToWorld(Vec3(pixels, camera->farthest)) - from;
        Hit hit;
        if (!Physics::Ray(from, Normalized(way), 1000, Layer::Field, hit)) return false;
        point = hit.point;
        return true;
    };
    Vec3 wp1, wp2;
    if (onPitch(firstMouseDownPos, wp1) && onPitch(lastMouseDownPos, wp2))
        MatchManager::Instance()->OnSwipe(lastMouseDownPos - firstMouseDownPos, wp1, wp2);
}

void InputManager::DrawGestureLine() {
    if (!gestureLine) return;
    const Camera* camera = Camera::Main();
    gestureLine->isHidden = !camera || dirQueue.size() < 2;
    if (gestureLine->isHidden) return;
    gestureLine->points.clear();
    for (const Vec2 pixels : dirQueue) gestureLine->points.push_back(camera->ScreenToWorld(Vec3(pixels, 5)));
}

// Sticks and keys

void InputManager::ReadAxes() {
    if (!controlledPlayer || !CanSteer() || std::max(std::abs(gamepadLeftRightValue), std::abs(gamepadUpDownValue)) <= 0.1f) return;
    showVirtualGamePad = false;
    Move({gamepadLeftRightValue, gamepadUpDownValue});
}

void InputManager::Move(Vec2 away) {
    const float yaw = Camera::Main() ? Camera::Main()->Owner().Euler().y : 180;
    const Vec3 way = Vector3Ex::RotateVector({away.x, 0, away.y}, 180 - yaw);
    MatchManager::Instance()->OnMove({way.x, way.z});
}

void InputManager::ReadButtons() {
    if (DialogManager::IsReady() && DialogManager::Instance()->WasPressed()) return;   // the key that ends his words does no more
    MatchManager& match = *MatchManager::Instance();
    if (Input::ButtonDown("Pass") || GamePad::GetButtonDownPass()) match.OnActionPassDown();
    else if (Input::ButtonUp("Pass") || GamePad::GetButtonUpPass()) match.OnActionPassUp();

    if (Input::KeyDown(Key::A) || GamePad::GetButtonDownTackle()) {
        const PlayerLogic* holder = Ask(&Ball::GetBallPlayerOwner);
        if (holder && holder->GetTeam()->GetControlledBy() == TeamControlledBy::Human) match.OnDribbleDown();
        else match.OnTackleDown();
    }
    if (Input::KeyDown(Key::LeftShift)) match.OnSprintKeyDown();
    if (Input::KeyUp(Key::LeftShift)) match.OnSprintKeyUp();

    if (Input::ButtonDown("Shoot") || GamePad::GetButtonDownShoot()) match.OnActionShootDown();
    else if (Input::ButtonUp("Shoot") || GamePad::GetButtonUpShoot()) match.OnActionShootUp();
    if (Input::ButtonDown("Dribble") || GamePad::GetButtonDownDribble()) match.OnDribbleDown();
    if (Input::KeyDown(Key::Space) || Input::KeyDown(Key::Enter)) match.OnCancel();
}

// Places

bool InputManager::IsOverUI(Vec2 pixels) {
    return pixels.y > 0.9f * Graphics::ScreenSize().y ||
           (VirtualButtons::IsReady() && VirtualButtons::Instance()->IsOverButtonArea(pixels)) ||
           (AutoPlayUI::IsReady() && AutoPlayUI::Instance()->IsOverButton(pixels));
}

Vec2 InputManager::GetScreenPositionFromWorldPosition(Vec3 point) {
    const Camera* camera = Camera::Main();
    return camera ? Vec2(camera->WorldToScreen(point)) : Vec2(0);
}

Vec3 InputManager::GetFieldPositionBelowMouse() {
    Hit hit;
    const Camera* camera = Camera::Main();
    if (camera)
        if (const auto ray = camera->ScreenRay(Input::PointerPosition());
            Physics::Ray(ray.origin, ray.direction, Physics::kUnlimited, Layer::Field, hit))
            return {hit.point.x, 0.1f, hit.point.z};
    return Vec3(std::numeric_limits<float>::max());
}

}   // namespace korvanta
