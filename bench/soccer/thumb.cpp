#include "bench/soccer/thumb.h"

#include "engine/canvas/canvas.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "game/match/flow/match_manager.h"
#include "game/match/hud/controls.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/field.h"

namespace korvanta {

namespace {

constexpr float kFrame = 1.0f / 60;
constexpr float kReaction = 0.3f;                            // seconds between two presses
constexpr float kAim = 0.1f;                                 // seconds that he looks at a team-mate first
constexpr float kShootingDistance = 15;                      // metres to the goal
constexpr float kStopped = 2.2f;                             // an opponent so near ahead
const Vec2 kRest(180, 300), kSwipeFrom(520, 400);            // pixels, where thumbs come down
constexpr float kPull = 1.25f * GamepadUI::GamepadBkgDiv2;   // far enough to sprint

Vec2 OnScreen(Vec3 point) { return Vec2(Camera::Main()->WorldToScreen(point)); }

}   // namespace

void Thumb::Rest() {
    Lift(Steering), Lift(Acting);
    swipeFrames = 0, holding = 0;
}

void Thumb::RunTo(Vec3 place) {
    if (const PlayerLogic* me = TeamManager::Instance()->GetControlledPlayer()) Steer(place, *me);
}

void Thumb::Touch(Finger finger, bool down, Vec2 at) {
    if (!down && !isDown[finger]) return;
    isDown[finger] = down;
    places[finger] = at;
    Input::Feed({.kind = Input::Signal::Kind::Touch, .code = finger, .down = down, .position = at, .value = 1});
}

void Thumb::Lift(Finger finger) { Touch(finger, false, places[finger]); }

void Thumb::Frame() {
    rest -= kFrame;
    if (swipeFrames > 0) {
        if (--swipeFrames == 0) Lift(Acting);
        else Touch(Acting, true, places[Acting] + swipe);
        return;
    }
    if (holding > 0 && (holding -= kFrame) <= 0) Lift(Acting);
    const PlayerLogic* me = TeamManager::Instance()->GetControlledPlayer();
    if (!me) return;
    if (!MatchManager::Instance()->IsCurrentStatePlaying()) return Steer(me->Position() + Vec3(0, 0, -5), *me);
    if (me->HasBall()) Attack(*me);
    else Defend(*me);
}

void Thumb::Attack(const PlayerLogic& me) {
    const Vec3 here = me.Position(), goal = Field::Instance()->GetGoalPos(TeamSide::Team2);
    if (holding > 0) return;
    if (glm::distance(here, goal) < kShootingDistance && MayAct()) {
        if (way == InputType::Swipes) return Swipe(goal, me, 300);
        Steer(goal, me);
        return Press("Shoot", 0.3f);
    }
    const PlayerLogic* rival = PlayerLogicHelper::GetClosestPlayerInFrontOfPlayerOtherTeam(me);
    const bool isStopped = rival && rival->Position().z < here.z && glm::distance(rival->Position(), here) < kStopped;
    const PlayerLogic* mate = isStopped ? PlayerLogicHelper::GetClosestTeamPlayerInFrontOfMe(me, {.maxDistance = 25}) : nullptr;
    if (!mate || !MayAct()) {
        aiming = 0;
        return Steer(goal, me);
    }
    if (way == InputType::Swipes) return Swipe(mate->Position(), me, 200);
    Steer(mate->Position(), me);
    if ((aiming += kFrame) > kAim) Press("Pass", 0.1f);
}

void Thumb::Defend(const PlayerLogic& me) {
    const Ball& ball = *Ball::Instance();
    const float distance = glm::distance(me.Position(), ball.Position());
    const PlayerLogic* nearer = PlayerLogicHelper::GetClosestPlayerToBall(*me.GetTeam(), &me, false);
    const bool changes = nearer && glm::distance(nearer->Position(), ball.Position()) < distance - 3;
    Steer(ball.Position(), me);
    if (!changes || !MayAct()) return;
    if (way == InputType::VirtualButtons) return Press("Pass", 0.1f);
    Touch(Acting, true, kSwipeFrom);
    Lift(Acting);
    rest = kReaction;
}

void Thumb::Steer(Vec3 towards, const PlayerLogic& me) {
    const Vec2 dir = Normalized(OnScreen(towards) - OnScreen(me.Position()));
    if (!isDown[Steering]) Touch(Steering, true, kRest);
    else if (const Vec2 at = kRest + dir * kPull; glm::distance(at, places[Steering]) > 3) Touch(Steering, true, at);
}

void Thumb::Press(const char* button, float seconds) {
    const Object* object = FindObject(button);
    const Rect* rect = object ? object->Get<Rect>() : nullptr;
    if (!rect) return;
    Touch(Acting, true, Canvas::Above(*object)->LocalToScreen(rect->Local().Center(), *rect));
    holding = seconds;
    rest = seconds + kReaction;
}

void Thumb::Swipe(Vec3 towards, const PlayerLogic& me, float pixels) {
    constexpr int kFrames = 7;
    swipe = Normalized(OnScreen(towards) - OnScreen(me.Position())) * (pixels / kFrames);
    Touch(Acting, true, kSwipeFrom);
    swipeFrames = kFrames + 1;
    rest = kReaction;
}

}   // namespace korvanta
