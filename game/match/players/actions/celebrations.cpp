/*
 * Drives what players do in joy and in defeat, as actions that steer the mover and the animator
 * together. A celebrating player runs to a point or to another player, arrives, and then performs
 * on the spot or while moving; a beaten one waits, walks off and stands. SetStartParams has to
 * come before OnStart, which relies on the variation, target and delay chosen there. Each action
 * ends by firing "finishAnim", so that the animator leaves the pose.
 */
#include "game/match/players/actions/celebrations.h"

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/motion/animator.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/flow/celebration_points.h"
#include "game/match/players/player_mover.h"
#include "game/match/players/player_props.h"
#include "game/match/world/game_camera.h"

namespace korvanta {

namespace {

// Variations of the controller's "celebrate"
struct Celebrations {
    int first, last;
    // A negative wish draws at random; others count from first and are clamped. For kScorers, 2
    // gives 12 and 9 gives 14.
    int Pick(int wanted) const { return wanted < 0 ? Random::Range(first, last + 1) : Clamp(first + wanted, first, last); }
};
constexpr Celebrations kFollowers{0, 4}, kScorers{10, 14}, kOnTheSpot{20, 25};

void FaceCamera(PlayerLogic& player) {
    // Without a celebration camera the player keeps the direction he has.
    const Object* view = Ask(&GameCamera::GetCelebrationCamTransform);
    if (view) player.FaceAt(view->Position());
}

}   // namespace

// The winners

void PA_Celebrate::SetStartParams(const PlayerLogic::Celebration& how) {
    followThisPlayer = how.followThisPlayer;
    // Whoever has nobody to follow counts as the scorer, even on the spot, and so posts the event
    // in OnFinish.
    playerIsScorer = !how.followThisPlayer;
    staticCelebrate = how.onTheSpot;
    loop = how.loop;
    // On the spot takes precedence over both roles when the range of variations is chosen.
    celebVariation = (staticCelebrate ? kOnTheSpot : playerIsScorer ? kScorers : kFollowers).Pick(how.variation);
    if (staticCelebrate) return;
    // Only the value that the role needs is set: a point for the scorer, or a random distance for
    // a follower, so that several of them do not all stop equally far from him.
    if (playerIsScorer)
        celebrationPoint = CelebrationPointManager::Instance()->GetClosestCelebrationPoint(player.Position(), player.GetTeamSide());
    else minDistanceToReachPlayer = Random::Range(3.0f, 5.0f);
}

void PA_Celebrate::OnStart() {
    accumTime = 0;
    Anim().SetInt("variation", celebVariation);
    Anim().SetTrigger("celebrate");
    if (staticCelebrate) {
        player.StopMove();
        state = State::CelebPointReached;
        return;
    }
    state = playerIsScorer ? State::RunningToCelebrationPoint : State::RunningToPlayer;
    const Vec3 target = playerIsScorer ? celebrationPoint : followThisPlayer ? followThisPlayer->Position() : player.Position();
    Mover().StartMoveEvade({.target = target, .speed = Props().GetSpeed()});
    // Holds back the standing part of the animation until Arrive sets the flag.
    Anim().SetBool("startStaticCelebration", false);
    FaceCamera(player);
    player.LookAtBall(false);
}

void PA_Celebrate::OnUpdate() {
    accumTime += Clock::Delta();
    switch (state) {
        case State::RunningToCelebrationPoint:
            if (Mover().IsFinished()) Arrive();
            break;
        case State::RunningToPlayer: FollowPlayer(); break;
        case State::CelebPointReached:
            // With loop set, this state never finishes by itself; the action then has to be ended
            // from outside.
            if (accumTime > 3 && !loop) SetActionFinished();
            break;
        case State::CelebrationWithMovement:
            // Arrive has zeroed the timer, so this measures the moving part alone, without the run
            // before it.
            if (accumTime <= CelebrationAnims::GetAnimInfo(celebVariation).movCelebrationLen) break;
            player.StopMove();
            SetActionFinished();
    }
}

void PA_Celebrate::FollowPlayer() {
    // If the followed player is gone, his own position stands in. The distance is then 0, below
    // the minimum of at least 3, and he arrives at once.
    const Vec3 place = followThisPlayer ? followThisPlayer->Position() : player.Position();
    // The followed player may still be running, so the target is renewed once a second rather than
    // every frame.
    if (accumTime >= 1) {
        accumTime = 0;
        Mover().UpdateTargetPoint(place, true);
    }
    if (Mover().IsFinished() || glm::distance(place, player.Position()) < minDistanceToReachPlayer) Arrive();
}

void PA_Celebrate::Arrive() {
    player.StopMove();
    Anim().SetBool("startStaticCelebration", true);
    FaceCamera(player);
    accumTime = 0;
    state = State::CelebPointReached;
    const CelebrationAnimInfo info = CelebrationAnims::GetAnimInfo(celebVariation);
    // Variations without movement stay in CelebPointReached; the others replace that state and set
    // off again.
    if (!info.celebrationWithMovement) return;
    state = State::CelebrationWithMovement;
    // Aims 10 units ahead along Forward(), which is why FaceCamera has to come first.
    Mover().StartMoveNoEvade({.target = player.Position() + player.Owner().Forward() * 10.0f,
                              .speed = info.movCelebrationSpeed,
                              .applyFriction = info.celebrationWithMovementHasFriction});
}

void PA_Celebrate::OnFinish() {
    // Shares the clean-up with OnCancel, but the event is posted only here: a cancelled
    // celebration does not announce its end.
    OnCancel();
    if (playerIsScorer) Post(EvnGoalCelebrationIsOver::notifier, &player);
}

void PA_Celebrate::OnCancel() {
    Anim().SetBool("startStaticCelebration", false);
    Anim().SetTrigger("finishAnim");
    player.LookAtBall(true);
}

void PA_CupCelebrate::OnStart() { Anim().SetTrigger("cupCelebrate"); }

void PA_CupCelebrate::OnFinish() { Anim().SetTrigger("finishAnim"); }

// The beaten

void PA_Defeat::OnStart() {
    accumTime = 0;
    state = State::WaitForDefeat;
    // Without a delay the animation starts right away instead of one update later.
    if (waitTime <= 0) StartDefeatAnim();
}

void PA_Defeat::StartDefeatAnim() {
    accumTime = 0;
    // Both conditions are needed: a field player walks off even when staticAnim is set.
    const bool stays = staticAnim && player.IsGoalKeeper();
    state = stays ? State::DefeatPointReached : State::RunningToDefeatPoint;
    if (stays) player.StopMove();   // he may have been after the ball that lies in his net
    else Mover().StartMoveEvade({.target = DefeatPointManager::Instance()->GetDefeatPoint(), .speed = 1});
    // The bool becomes the variation: 1 for a keeper who stays, 0 for those who walk.
    Anim().SetInt("variation", stays);
    Anim().SetBool("startStaticCelebration", false);
    Anim().SetTrigger("defeat");
    player.LookAtBall(false);
    player.LookSad(true);
}

void PA_Defeat::OnUpdate() {
    accumTime += Clock::Delta();
    if (state == State::WaitForDefeat) {
        if (accumTime > waitTime) StartDefeatAnim();
    } else if (state == State::DefeatPointReached) {
        // Ten seconds count from arrival, or from the start of the animation for a keeper who
        // stays.
        if (accumTime > 10) SetActionFinished();
    } else if (Mover().IsFinished()) {
        Anim().SetBool("move", false);
        Anim().SetBool("startStaticCelebration", true);
        accumTime = 0;
        state = State::DefeatPointReached;
    }
}

// Also serves as OnCancel, so it may run during the wait, before any sadness was set.
void PA_Defeat::OnFinish() {
    player.StopMove();
    Anim().SetBool("startStaticCelebration", true);
    Anim().SetTrigger("finishAnim");
    player.LookAtBall(true);
    player.LookSad(false);
}

}   // namespace korvanta
