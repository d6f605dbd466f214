/*
 * Reads fingers, mouse, sticks and keys once a frame and passes them to MatchManager as taps,
 * swipes, moves and button events. FollowPointers first brings the list of pointers up to date and
 * copies the steering one into pointer. Unless the match is paused, ReadPointers, ReadAxes and
 * ReadButtons then act on that. Each pointer carries a Use that only shrinks, which is how one
 * touch is kept from doing two jobs. Drags and sticks share Move, which turns screen directions
 * into pitch directions.
 */
#include "game/match/hud/input_manager.h"

#include <algorithm>
#include <limits>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/canvas/gui.h"
#include "engine/canvas/pointer.h"
#include "engine/input/input.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/render/renderers.h"
#include "engine/scene/value_types.h"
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
#include "game/squad/lineup/switch_player_pause_screen.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_manager.h"
#include "game/ui/screen_helpers.h"

namespace korvanta {

// The gamepad

bool GamePad::GetButtonDownPass() { return Input::ButtonDown("ButtonPassAndroid"); }
bool GamePad::GetButtonUpPass() { return Input::ButtonUp("ButtonPassAndroid"); }
bool GamePad::GetButtonDownShoot() { return Input::ButtonDown("ButtonShootAndroid"); }
bool GamePad::GetButtonUpShoot() { return Input::ButtonUp("ButtonShootAndroid"); }
// This is an axis, not a button, so it counts as pressed only beyond a quarter; 0.25 itself is not
// enough.
bool GamePad::GetButtonSprint() { return Input::Axis("SprintTriggerAndroid") > 0.25f; }
bool GamePad::GetButtonDownTackle() { return Input::ButtonDown("ButtonTackleAndroid"); }
bool GamePad::GetButtonDownDribble() { return Input::ButtonDown("ButtonDribbleAndroid"); }

// Each frame

static bool CanSteer() { return !GameCamera::IsAvailable() || GameCamera::Instance()->CanMoveCtrlPlayer(); }

// A dialog that is still opening with a delay does not count as speech yet.
static bool IsCoachSpeaking() { return Ask(&DialogManager::HasActiveDialog) && !Ask(&DialogManager::OpeningDialogWithDelay); }

// After an injury
static bool IsLineUpOpen() { return Ask(&NorlUIManager::IsActive, SwitchPlayerPauseScreen::GUIName); }

// Then arrows and gamepad lead from button to button; else they play.
static bool IsScreenAsking() {
    const MatchManager& match = *MatchManager::Instance();
    return match.IsPaused() || match.IsControlledByReplay() || IsCoachSpeaking() || IsLineUpOpen();
}

void InputManager::Describe(Fields<InputManager>& f) {
    f("drawGestureLine", &InputManager::drawGestureLine);
    f("gestureLine", &InputManager::gestureLine);
}

void InputManager::OnStart() {
    if (gestureLine) gestureLine->isHidden = true;
}

void InputManager::OnFrame() {
    if (!inputEnabled) return;
    // Stick and keyboard are added, so opposite pushes cancel each other out.
    gamepadLeftRightValue = Input::Axis("Horizontal") + Input::Axis("HorizontalKeyb");
    gamepadUpDownValue = Input::Axis("Vertical") + Input::Axis("VerticalKeyb");
    const bool isReplay = MatchManager::Instance()->IsControlledByReplay();
    // In a replay this can stay true but never become true. A stick held since before the replay
    // goes on steering; once let go, it has to wait until the replay is over.
    steersOn = (steersOn || !isReplay) && (gamepadLeftRightValue != 0 || gamepadUpDownValue != 0);
    if (!IsScreenAsking() || (isReplay && steersOn)) Pointers::restsKeys = true;   // he means the pitch, not the replay's button
    sprintKeyDown = Input::ButtonHeld("SprintKeyb") || Input::Axis("Sprint") > 0.1f;
    // Done even in a pause, so that a finger lifted meanwhile does not remain in the list as held.
    FollowPointers();
    if (!MatchManager::Instance()->IsPaused()) {
        // Fetched anew before the readers run, since ReadAxes does nothing without a controlled
        // player.
        controlledPlayer = TeamManager::Instance()->GetControlledPlayer();
        ReadPointers();
        ReadAxes();
        ReadButtons();
    }
    ReadDebugKeys();
}

// Fingers and the mouse

Vec2 InputManager::Pointer::Pull() const { return (position - pressedAt) * UnitsPerPixel(); }

// Thumbs that rest on buttons neither steer nor stop another from steering.
void InputManager::FollowPointers() {
    // A pointer that ended stays listed for that one frame, because ReadPointers still has to
    // judge its release.
    std::erase_if(pointers, [](const Pointer& one) { return one.up; });
    // Follow sets these again for each finger reported now. One that is no longer reported
    // therefore stays unheld and ends below.
    for (Pointer& one : pointers) one.down = one.held = false;
    const auto& touches = Input::Touches();
    for (const Touch& touch : touches)
        Follow(touch.finger, touch.position, touch.phase == Touch::Phase::Began, touch.phase != Touch::Phase::Ended);
    // The mouse is followed only when there are no touches, so a finger that the system also
    // reports as a mouse is not counted twice.
    if (touches.empty()) Follow(kMouse, Input::PointerPosition(), Input::PointerDown(), Input::PointerHeld());
    for (Pointer& one : pointers) one.up = !one.held;
    // With Steering left they may go on to steer, but Release ignores them when they lift.
    if (!MatchManager::Instance()->HearsPresses()) SpendTouch(Use::Steering);   // none of them was meant for what comes next
    ChooseSteering();
}

void InputManager::Follow(int finger, Vec2 place, bool begins, bool held) {
    const auto known = std::ranges::find(pointers, finger, &Pointer::finger);
    // A finger that came down on a button was never listed, so sliding off it onto the pitch later
    // starts nothing.
    if (known == pointers.end()) {
        if (!begins || IsCoachSpeaking()) return;   // the touch that ends his words does no more
        MatchManager& match = *MatchManager::Instance();
        if (!IsOverUI(place))
            pointers.push_back(
                {.finger = finger, .position = place, .pressedAt = place, .down = true, .held = true, .since = Clock::RealNow()});
        else if (match.currentStateType == MatchStateType::KickOff && Ask(&VirtualButtons::IsOverButtonArea, place))
            match.OnTapDown(place);   // any tap starts, also one between the buttons
        return;
    }
    known->position = place;
    known->held = held;
    // Exactly 20 units already count as a pull here, just as Release takes 20 for a swipe; Drag
    // wants more than 20.
    if (glm::length(known->Pull()) < TapThresholdDistance) return;
    known->hasPulled = true;   // and who comes back to where he began has not tapped
    known->Limit(Use::QuickActs);
}

// Who pulls steers until he lets go; where nobody does, whoever came down last.
void InputManager::ChooseSteering() {
    const auto steers = [](const Pointer& one) { return one.held && one.use != Use::Nothing; };
    auto found = std::ranges::find(pointers, pointer.finger, &Pointer::finger);
    // The present finger keeps the lead only if it has pulled. If a resting thumb is joined by a
    // second finger, the second one steers; had the thumb pulled first, it would stay in charge.
    if (found == pointers.end() || !found->hasPulled || !steers(*found)) {
        const auto last = std::find_if(pointers.rbegin(), pointers.rend(), steers);
        // base() of a reverse iterator points one past its element, hence the step back.
        found = last == pointers.rend() ? pointers.end() : last.base() - 1;
    }
    const int before = pointer.finger;
    // With nobody steering, the old position is kept as both ends: the pull is zero, yet
    // IsMouseOverUI still has a place to test.
    pointer = found == pointers.end() ? Pointer{.position = pointer.position, .pressedAt = pointer.position} : *found;
    // Samples belong to one unbroken hold of one finger. Otherwise the line would join the paths
    // of two fingers; emptying the queue also hides it.
    if (dirQueue.empty() || (pointer.held && pointer.finger == before)) return;
    dirQueue.clear();
    DrawGestureLine();
}

void InputManager::SpendTouch(Use left) {
    for (Pointer& one : pointers) one.Limit(left);
    // The copy is reset as well, so that Drag finds nothing held later in the same frame.
    if (left == Use::Nothing) pointer = {.position = pointer.position, .pressedAt = pointer.position};
}

// When several came down together, the first in the list is given.
std::optional<int> InputManager::GetPressingFinger() const {
    const auto found = std::ranges::find_if(pointers, &Pointer::down);
    return found == pointers.end() ? std::nullopt : std::optional(found->finger);
}

bool InputManager::IsHeld(int finger) const {
    const auto found = std::ranges::find(pointers, finger, &Pointer::finger);
    return found != pointers.end() && found->held;
}

void InputManager::ReadPointers() {
    // Mouse button 1 does the work of two fingers landing together.
    if (Input::PointerDown(1)) MatchManager::Instance()->OnDualTap();
    // Releases go before presses: TouchDown limits the older pointers, and a finger that lifts as
    // another lands should be judged by what it was until then.
    for (const Pointer& one : pointers)
        if (one.up) Release(one);
    if (GetPressingFinger()) TouchDown();
    if (pointer.held && !IsMouseOverUI()) Drag();
}

void InputManager::TouchDown() {
    MatchManager& match = *MatchManager::Instance();
    // The press that ends the intro is used up, so its release is not also taken for a tap.
    if (Ask(&MatchIntroScene::IsActive)) {
        SpendTouch();
        return match.OnCancel();
    }
    // Only fingers that land in the same frame make a dual tap. Both are limited to steering, so
    // lifting them adds no single taps.
    const bool areTwo = std::ranges::count_if(pointers, &Pointer::down) > 1;
    for (Pointer& one : pointers)
        if (!one.down) one.Limit(Use::QuickActs);   // a palm that rests while others play has not tapped when it leaves
        else if (areTwo) one.Limit(Use::Steering);
    if (areTwo) return match.OnDualTap();
    const bool hasFilm = Ask(&SpecialKickManager::IsInActionMode);
    const bool aimsFreeKick = match.currentStateType == MatchStateType::FreeKick && GameCamera::IsAvailable() &&
                              GameCamera::Instance()->GetCameraMode() == GameCameraMode::FreeKick;
    // In these situations touching the pitch is the shoot button going down; the lift still
    // arrives as a tap or a swipe through Release.
    if (hasFilm || aimsFreeKick || match.IsCurrentStatePenalty() || match.IsCurrentStateKickToTargets()) match.OnActionShootDown();
}

void InputManager::Release(const Pointer& one) {
    // The order of the enum matters here: Steering and Nothing both end without an act.
    if (one.use >= Use::Steering || IsOverUI(one.position) || Input::HasLostAll()) return;
    // Use::Any has no time limit, so a still finger may rest long and yet tap. After a pull the
    // clock counts: 60 units in 0.2 seconds are a swipe, the same in 0.3 were only a drag.
    if (one.use == Use::QuickActs && Clock::RealNow() - one.since >= DoubleTapTime) return;
    if (glm::length(one.Pull()) < TapThresholdDistance) MatchManager::Instance()->OnTapDown(one.pressedAt);
    else SwipeAction(one);
}

void InputManager::Drag() {
    accumTime += Clock::Delta();
    // The time is cleared only when a sample is taken. At 60 frames a second one frame brings
    // about 0.017 and is too short, the second about 0.033, so every other frame samples and
    // moves.
    if (accumTime < SampleFreq || GetMoveDeltaPos() <= TapThresholdDistance) return;
    accumTime = 0;
    dirQueue.push_back(pointer.position);
    if (dirQueue.size() > QueueSize) dirQueue.pop_front();
    if (drawGestureLine) DrawGestureLine();
    if (!CanSteer()) return;
    showVirtualGamePad = true;
    // From the finger back to where it began, because Move expects the direction opposite to the
    // run. Only the direction counts, not the length of the pull.
    Move(Normalized(pointer.pressedAt - pointer.position));
}

void InputManager::SwipeAction(const Pointer& one) {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const auto onPitch = [camera](Vec2 pixels, Vec3& point) {
        // The ray runs from the camera towards the pixel's point on the far plane and must meet
        // the Field layer within 1000.
        const Vec3 from = camera->Owner().Position(), way = camera->ScreenToWorld(Vec3(pixels, camera->farthest)) - from;
        Hit hit;
        if (!Physics::Ray(from, Normalized(way), 1000, Layer::Field, hit)) return false;
        point = hit.point;
        return true;
    };
    Vec3 wp1, wp2;
    // Both ends must hit the pitch; a swipe that begins or ends beside it is not told to the
    // match.
    if (onPitch(one.pressedAt, wp1) && onPitch(one.position, wp2)) MatchManager::Instance()->OnSwipe(one.Pull(), wp1, wp2);
}

void InputManager::DrawGestureLine() {
    if (!gestureLine) return;
    const Camera* camera = Camera::Main();
    // A line needs two points, so the first sample alone shows nothing.
    gestureLine->isHidden = !camera || dirQueue.size() < 2;
    if (gestureLine->isHidden) return;
    gestureLine->points.clear();
    for (const Vec2 pixels : dirQueue) gestureLine->points.push_back(gestureLine->Owner().ToLocal(camera->ScreenToWorld(Vec3(pixels, 5))));
}

// Sticks and keys

void InputManager::ReadAxes() {
    // The stronger axis decides: 0.05 sideways passes along with 0.8 upwards, while 0.1 on both is
    // still rest.
    if (!controlledPlayer || !CanSteer() || std::max(std::abs(gamepadLeftRightValue), std::abs(gamepadUpDownValue)) <= 0.1f) return;
    showVirtualGamePad = false;
    Move({gamepadLeftRightValue, gamepadUpDownValue});
}

void InputManager::Move(Vec2 away) {
    // Turning by 180 less the camera's yaw makes directions follow the picture. At a yaw of 180,
    // also assumed without a camera, nothing turns; at 90 the vector turns by 90.
    const float yaw = Camera::Main() ? Camera::Main()->Owner().Euler().y : 180;
    const Vec3 way = Vector3Ex::RotateVector({away.x, 0, away.y}, 180 - yaw);
    MatchManager::Instance()->OnMove({way.x, way.z});
}

void InputManager::ReadButtons() {
    if (Input::HasLostPad()) return;               // nobody let its buttons go
    if (Ask(&DialogManager::WasPressed)) return;   // the key that ends the coach's words does no more
    MatchManager& match = *MatchManager::Instance();
    if (Input::ButtonDown("Pass") || GamePad::GetButtonDownPass()) match.OnActionPassDown();
    else if (Input::ButtonUp("Pass") || GamePad::GetButtonUpPass()) match.OnActionPassUp();

    if (Input::ButtonDown("Tackle") || GamePad::GetButtonDownTackle()) {
        // One button serves both: it dribbles while a human's team has the ball, and tackles when
        // the other side or nobody has it.
        const PlayerLogic* holder = Ask(&Ball::GetBallPlayerOwner);
        if (holder && holder->GetTeam()->GetControlledBy() == TeamControlledBy::Human) match.OnDribbleDown();
        else match.OnTackleDown();
    }
    if (Input::ButtonDown("SprintKeyb")) match.OnSprintKeyDown();
    if (Input::ButtonUp("SprintKeyb")) match.OnSprintKeyUp();

    if (Input::ButtonDown("Shoot") || GamePad::GetButtonDownShoot()) match.OnActionShootDown();
    else if (Input::ButtonUp("Shoot") || GamePad::GetButtonUpShoot()) match.OnActionShootUp();
    if (Input::ButtonDown("Dribble") || GamePad::GetButtonDownDribble()) match.OnDribbleDown();
    if (Input::KeyDown(Key::Space) || Input::KeyDown(Key::Enter)) match.OnCancel();

    auto* autoPlay = Input::ButtonDown("AutoPlay") ? AutoPlayUI::IfAny() : nullptr;
    // The key works only while the button on screen is active.
    if (autoPlay && autoPlay->autoPlayButton->IsActive()) autoPlay->OnPlayButtonDown();
}

// Places

bool InputManager::IsOverUI(Vec2 pixels) {
    // Pixels count from the bottom, so the top tenth belongs to the UI: on a screen 1080 high, all
    // above 972.
    return Gui::TakesPointer() || pixels.y > 0.9f * Graphics::ScreenSize().y || Ask(&VirtualButtons::IsOverButtonArea, pixels) ||
           Ask(&AutoPlayUI::IsOverButton, pixels);
}

Vec2 InputManager::GetScreenPositionFromWorldPosition(Vec3 point) {
    const Camera* camera = Camera::Main();
    // Without a main camera the answer is the bottom left corner.
    return camera ? Vec2(camera->WorldToScreen(point)) : Vec2(0);
}

// The height is always 0.1 on a hit, whatever the ground's own height at that point.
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
