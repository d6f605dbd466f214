#include "bench/games/game_thumb.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/input/input.h"
#include "game/match/flow/match_manager.h"
#include "game/match/hud/shot_meters.h"
#include "game/match/world/ball.h"
#include "game/match/world/field.h"
#include "game/modes/kick_balls_manager.h"
#include "game/modes/kick_to_targets_manager.h"

namespace korvanta {

static constexpr Vec2 kRest(375, 400);   // pixels

// About normal
float GameThumb::Error(float size) { return size * (Random::Value() + Random::Value() + Random::Value() - 1.5f) * 2; }

void GameThumb::Touch(bool down, Vec2 at) {
    if (!down && !isDown) return;
    isDown = down;
    place = at;
    Input::Feed({.kind = Input::Signal::Kind::Touch, .code = 0, .down = down, .position = at, .value = 1});
}

void GameThumb::Frame() {
    if (swipeFrames > 0) return --swipeFrames == 0 ? Touch(false, place) : Touch(true, place + swipe);
    if (KickBallsManager::IsReady()) WatchBalls();
    else if (KickToTargetsManager::IsReady()) Aim();
}

// --- balls: each gets its swipe when it will be near, unless the thumb is busy then ---

void GameThumb::WatchBalls() {
    constexpr int kSwipeFrames = 5;
    constexpr float kGoodDistance = 1.2f, kRestAfter = 0.1f;
    const KickBallsManager& game = *KickBallsManager::Instance();
    if (game.GetState() != KickBallsManager::State::SpawnBalls) return;
    const double now = Clock::Now();
    for (const auto& ball : game.Balls()) {
        if (ball->ballDirection == Direction::None || ball->shape->isHidden || plans.contains(ball.Get())) continue;
        const float speed = glm::length(ball->GetVelocity()),
                    left = (glm::length(ball->Position()) - kGoodDistance) / std::max(speed, 1.0f);
        const float lasts = kSwipeFrames / 60.0f;
        plans[ball.Get()] = {ball->ballDirection, now + std::max(left - lasts, kReaction) + Error(kSwipeError)};
    }
    std::erase_if(plans, [&](const auto& plan) {
        return std::ranges::none_of(
            game.Balls(), [&](const auto& ball) { return ball.Get() == plan.first && ball->ballDirection == plan.second.direction; });
    });
    if (now < rests) return;
    const auto due = std::ranges::find_if(plans, [now](const auto& plan) { return plan.second.time > 0 && plan.second.time <= now; });
    if (due == plans.end()) return;
    due->second.time = 0;                                             // once
    const Vec2 ways[] = {{0, 0}, {1, 0}, {-1, 0}, {0, -1}, {0, 1}};   // by where they come from, as it is seen
    auto side = static_cast<std::size_t>(due->second.direction);
    if (Random::Value() < kAstray) side = side % 4 + 1;
    swipe = ways[side] * 50.0f;
    Touch(true, kRest);
    swipeFrames = kSwipeFrames + 1;
    rests = now + kSwipeFrames / 60.0 + kRestAfter;
}

// --- targets: the marker is stopped where the target stands, and the ring where it is high enough ---

void GameThumb::Aim() {
    const Object* target = KickToTargetsManager::Instance()->CurrentTarget();
    if (!target || !ShootDirectionMeter::IsReady()) return;
    const double now = Clock::Now();
    if (target->Position().y < 0.5f) rests = now + kLook;   // it still rises, or has been hit
    if (release) {
        if (now < *release) return;
        Touch(false, place);
        release.reset();
        return;
    }
    if (press) {
        if (now < *press) return;
        press.reset();
        Touch(true, kRest);
        const float power = target->Position().y / Field::Instance()->GetGoalHeight() * Ball::MaxForceNorm;
        release = now + std::max(power + Error(kPressError), 0.03f);
        return;
    }
    const float marker = ShootDirectionMeter::Instance()->GetMarkerPos(),
                wanted = -target->Position().x / (Field::Instance()->GetGoalWidth() / 2);
    const float pace = (marker - std::exchange(markerBefore, marker)) * 60;
    if (now < rests || pace == 0) return;
    const float left = (wanted - marker) / pace;
    if (left > kReaction && left < kReaction + 0.1f) press = now + left + Error(kPressError);
}

}   // namespace korvanta
