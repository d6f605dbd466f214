/*
 * Derives velocity and a smoothed acceleration from how the parent moves between frames, lets a
 * heading of its own trail the parent's, and writes both as the owner's rotation. The state of the
 * last frame carries over, so a frame that returns early changes nothing.
 */
#include "game/match/players/player_posture.h"

#include <cmath>

#include "engine/base/clock.h"
#include "engine/scene/object.h"

namespace korvanta {

static constexpr float kJump = 1, kEase = 8;   // metres a frame that nobody runs; parts a second

void PlayerPosture::Describe(Fields<PlayerPosture>& f) {
    f("turnSpeed", &PlayerPosture::turnSpeed).Range(1, 10000);
    f("lean", &PlayerPosture::lean).Range(0, 10);
    f("mostLean", &PlayerPosture::mostLean).Range(0, 45);
}

void PlayerPosture::OnFrame() {
    const float dt = Clock::Delta();
    const Object* player = Owner().Parent();
    if (!player || dt <= 0) return;
    const Vec3 now = player->Position(), forward = player->Forward();
    const float wanted = glm::degrees(std::atan2(forward.x, forward.z));
    // Two metres in a frame of 0.02 s would read as 100 m/s and throw him into a full lean, so a
    // jump starts afresh.
    if (isNew || glm::distance(now, place) > kJump) {   // he was put there
        isNew = false;
        heading = wanted;
        velocity = speedUp = Vec3(0);
    } else {
        const Vec3 before = velocity;
        velocity = (now - place) / dt;
        speedUp += ((velocity - before) / dt - speedUp) * Clamp01(kEase * dt);
        const float turn = DeltaAngle(heading, wanted);
        // With dt 0.02 and 90 degrees to go, easing asks for 43.7 degrees but turnSpeed allows 16.
        // The extra 0.5 lets small turns end.
        heading += MoveTowards(0, turn, std::min(turnSpeed * dt, std::abs(turn) * Clamp01(3 * kEase * dt) + 0.5f));
    }
    place = now;
    const Vec3 side(speedUp.z, 0, -speedUp.x);   // the axis about which he leans
    // By default 10 m/s² gives 12 degrees, and 20 gives the cap of 14.
    const float angle = std::min(glm::length(speedUp) * lean, mostLean);
    // A zero acceleration has no axis to normalize, hence the threshold.
    const Quat upright = FromEuler({0, heading, 0}), leaning = angle > 0.1f ? AngleAxis(angle, Normalized(side)) : kNoRotation;
    Owner().SetRotation(leaning * upright);
}

}   // namespace korvanta
