#include "game/modes/kick_balls_parts.h"

#include <cmath>

#include "engine/base/clock.h"
#include "engine/physics/collider.h"
#include "engine/scene/value_types.h"
#include "game/match/world/ball_trail.h"
#include "game/modes/kick_balls_manager.h"

namespace korvanta {

// --- a ball ---

void MiniGameBall::Describe(Fields<MiniGameBall>& f) {
    f("radius", &MiniGameBall::radius), f("bounciness", &MiniGameBall::bounciness);
    f("shape", &MiniGameBall::shape).Required();
}

// It starts as a new ball, however it came back: all roll equally fast.
void MiniGameBall::TelePort(Vec3 position) {
    ballInfo = BallInfo({position.x, std::max(position.y, radius * BallScale), position.z});
    if (auto* sweep = Owner().Get<TriggerSweep>()) sweep->Jump();
    hasTrail = false;
    Follow();
}

void MiniGameBall::ShootWithVelocity(Vec3 velocity, Direction dir) {
    ballDirection = dir;
    ballInfo.velocity = velocity;
    ballInfo.magnusN = 0;
    Owner().SetEuler({0, glm::degrees(std::atan2(velocity.x, velocity.z)), 0});
    Follow();
    hasTrail = dir == Direction::None && BallTrail::IsAvailable();
    if (!hasTrail) return;
    BallTrail& trail = *BallTrail::Instance();   // behind the one that was kicked last
    trail.Initialize(Owner());
    trail.StartTrail();
}

void MiniGameBall::SetMaterial(const std::shared_ptr<Material>& material) {
    if (shape->SharedMaterial() != material) shape->SetSharedMaterial(material);
}

void MiniGameBall::OnTriggerEnter(Collider&) {
    if (std::exchange(hasTrail, false)) BallTrail::Instance()->StopTrail();
}

void MiniGameBall::OnFrame() {
    const float dt = Clock::Delta();
    if (dt <= 0) return;
    Vec3 v = ballInfo.velocity + Vec3(0, Gravity * dt, 0);
    if (v.y > 0) ballInfo.grounded = false;
    ballInfo.eulerAngles = {glm::length(Vec2(v.x, v.z)) * dt * (ballInfo.grounded ? 200 : 100), 0, 0};
    Vec3 place = ballInfo.Position() + v * dt;
    const float lies = radius * BallScale;
    if (place.y > lies) {
        ballInfo.grounded = false;
    } else {
        if (ballInfo.grounded) {
            v.y = 0;
        } else {
            v.x *= 0.75f, v.z *= 0.75f;
            v.y = v.y * bounciness < -0.001f ? -v.y * bounciness : 0;
        }
        place.y = lies;
        ballInfo.grounded = true;
    }
    if (hasTrail) BallTrail::Instance()->SetSpeed(glm::distance(place, Position()) / dt * 0.25f);
    ballInfo.velocity = v;
    ballInfo.SetPosition(place);
    Owner().SetRotation(Owner().Rotation() * FromEuler(ballInfo.eulerAngles));
    Follow();
}

void MiniGameBall::Follow() {
    Owner().SetPosition(ballInfo.Position());
    shape->isHidden = glm::length(Vec2(Position().x, Position().z)) > seenWithin;
}

// --- a cannon ---

void BallCanon::Describe(Fields<BallCanon>& f) {
    f("belly", &BallCanon::belly).Required();
    f("mouth", &BallCanon::mouth);
}

// A spring: it follows the ball on its way out, and snaps back when it has left.
void BallCanon::OnFrame() {
    constexpr float kStiff = 900, kDamping = 20, kSwell = 0.42f;
    const float dt = std::min(Clock::Delta(), 1 / 30.0f);
    pace += ((fill - shown) * kStiff - pace * kDamping) * dt;
    shown += pace * dt;
    const float wide = 1 + kSwell * shown;
    belly->SetLocalScale({wide, 1, wide});
}

void BallCanonTrigger::OnTriggerEnter(Collider& other) {
    if (auto* ball = other.Owner().Get<MiniGameBall>()) Tell(&KickBallsManager::ReturnBall, *ball);
}

}   // namespace korvanta
