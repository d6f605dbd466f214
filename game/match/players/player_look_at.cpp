/*
 * Picks on each look-at call what the head should follow, a set target before the ball, and passes
 * its place to the animator.
 */
#include "game/match/players/player_look_at.h"

#include "engine/motion/animator.h"
#include "engine/scene/value_types.h"
#include "game/core/math_utils.h"
#include "game/match/world/ball.h"

namespace korvanta {

void PlayerLookAt::Describe(Fields<PlayerLookAt>& f) {
    f("lookAtBall", &PlayerLookAt::lookAtBall);
    f("minDistance", &PlayerLookAt::minDistance).Range(0, 2000);
}

void PlayerLookAt::LookAtBall(bool val) {
    lookAtBall = val;
    // A set target outranks the ball in OnLookAt, so it must go before the head can follow the
    // ball.
    if (val) target = nullptr;
}

void PlayerLookAt::OnLookAt() {
    const Object* seen = target ? target.Get() : Ball::IsReady() ? &Ball::Instance()->Owner() : nullptr;
    auto* animator = Owner().Get<Animator>();
    if (!seen || !lookAtBall || !animator) return;
    if (Vector3Ex::DistanceXZ(seen->Position(), Owner().Position()) > minDistance) animator->SetLookAt(seen->Position());
}

}   // namespace korvanta
