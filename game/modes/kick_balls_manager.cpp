#include "game/modes/kick_balls_manager.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/motion/animator.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/players/player_logic.h"
#include "game/modes/mini_game_scoreboard.h"
#include "game/modes/mini_games_master_list.h"

namespace korvanta {

namespace {

constexpr float kShootForce = 10, kFarthest = 20;   // metres a second; from the middle
constexpr int kMostThatCount = 5;                   // passes in a row

// From where the balls of a direction come.
struct Lane {
    Vec3 way{0};
    std::size_t spawnPoint = 0, canon = 0;
    float yaw = 0;   // of a player who looks at them
};
const Lane& LaneOf(Direction direction) {
    static constexpr std::array<Lane, 5> lanes{
        {{}, {{-1, 0, 0}, 0, 0, 90}, {{1, 0, 0}, 2, 1, 270}, {{0, 0, 1}, 3, 3, 180}, {{0, 0, -1}, 1, 2, 0}}};
    return lanes.at(static_cast<std::size_t>(direction));
}

}   // namespace

void KickBallsManager::Describe(Fields<KickBallsManager>& f) {
    using K = KickBallsManager;
    f("refPoint", &K::refPoint).Required();
    f("ballCanons", &K::ballCanons), f("spawnPoints", &K::spawnPoints);
    f("minigameBallPrefab", &K::minigameBallPrefab).Required();
    f("ballMaterial", &K::ballMaterial), f("connectedBallMaterial", &K::connectedBallMaterial);
    f("arcs", &K::arcs), f("arcMaterial", &K::arcMaterial), f("arcLitMaterial", &K::arcLitMaterial);
    f("playerSize", &K::playerSize);
}

// --- a game ---

void KickBallsManager::SetMiniGame(std::shared_ptr<MiniGamesEntry> row, PlayerLogic& player) {
    miniGame = std::move(row);
    totalGems = 0;
    PrecreateBalls(NumBallsToPreCreate);
    RecoverAllBalls();
    SetDifficultyParams(miniGame->difficulty);
    nextSpawnTime = maxSpawnTime;
    shooter = player;
    player.Owner().SetLocalScale(Vec3(playerSize));
    state = State::None;
    CountPasses(0);
}

void KickBallsManager::SetDifficultyParams(MiniGameDifficulty difficulty) {
    struct Params {
        float maxSpawnTime;
        bool tripIsAllowed, fromFar, fromNear;
    };
    static constexpr std::array<Params, 6> all{{{1.2f, true, false, false},
                                                {1.1f, true, false, false},
                                                {1.2f, true, false, true},
                                                {1.1f, false, false, true},
                                                {1, false, true, true},
                                                {0.8f, false, true, true}}};
    const Params& params = all.at(static_cast<std::size_t>(difficulty));
    maxSpawnTime = params.maxSpawnTime;
    tripIsAllowed = params.tripIsAllowed;
    ballCanons.at(2)->Owner().SetActive(params.fromFar);
    ballCanons.at(3)->Owner().SetActive(params.fromNear);
}

void KickBallsManager::StartRound() {
    state = State::SpawnBalls;
    accumTime = 0;
    lookingTo = Direction::Down;
    Tell(&MiniGameScoreboard::StartTimer);
    PlaySound(SndId::WhistleShort);
}

void KickBallsManager::OnFrame() {
    constexpr float kFall = 0.5f, kRise = 0.1f, kEnd = 1;   // seconds
    if (state == State::None || state == State::GameOver) return;
    MoveCanons();
    accumTime += Clock::Delta();
    switch (state) {
        case State::SpawnBalls:
            if (accumTime > nextSpawnTime) {
                nextSpawnTime = Random::Range(minSpawnTime, maxSpawnTime);
                accumTime = 0;
                SpawnBall(DrawDirection());
            }
            return CheckBalls();
        case State::Trip:
            if (accumTime <= kFall) return;
            state = State::TripEnd;
            accumTime = 0;
            return;
        case State::TripEnd:
            if (accumTime <= kRise) return;
            state = State::SpawnBalls;
            accumTime = 0;
            return;
        case State::StartGameOver:
            if (accumTime <= kEnd) return;
            state = State::GameOver;
            return Post(EvnMiniGameFinished::notifier, this);
        default: return;
    }
}

// --- balls ---

// From all sides that shoot alike.
Direction KickBallsManager::DrawDirection() const {
    static constexpr std::array order{Direction::Left, Direction::Right, Direction::Down, Direction::Up};
    const int sides = ballCanons[2]->Owner().IsActiveSelf() ? 4 : ballCanons[3]->Owner().IsActiveSelf() ? 3 : 2;
    return order.at(static_cast<std::size_t>(Random::Range(0, sides)));
}

void KickBallsManager::SpawnBall(Direction dir) {
    const Lane& lane = LaneOf(dir);
    const Vec3 from = spawnPoints.at(lane.spawnPoint)->Position();
    const BallCanon& canon = *ballCanons.at(lane.canon);
    MiniGameBall& ball = GetBall(from);
    ball.seenWithin = glm::length(canon.Owner().Position()) - canon.mouth;
    ball.ShootWithVelocity(lane.way * kShootForce, dir);
    ball.SetMaterial(ballMaterial);
    PlaySound(SndId::BallCatch);
}

void KickBallsManager::PrecreateBalls(int amount) {
    for (; ballsCreated < amount; ++ballsCreated) {
        Object& object = Clone(*minigameBallPrefab, &Owner());
        object.SetActive(false);
        mgBallUnusedStack.emplace_back(object.Get<MiniGameBall>());
    }
}

MiniGameBall& KickBallsManager::GetBall(Vec3 position) {
    if (mgBallUnusedStack.empty()) PrecreateBalls(ballsCreated + 1);
    MiniGameBall& ball = *mgBallUnusedStack.back();
    mgBallUnusedStack.pop_back();
    mgBallList.emplace_back(ball);
    ball.Owner().SetActive(true);
    ball.TelePort(position);
    return ball;
}

void KickBallsManager::ReturnBall(MiniGameBall& ball) {
    if (std::erase(mgBallList, Ref<MiniGameBall>(ball)) == 0) return;
    ball.Owner().SetActive(false);
    mgBallUnusedStack.emplace_back(ball);
}

void KickBallsManager::RecoverAllBalls() {
    while (!mgBallList.empty()) ReturnBall(*mgBallList.back());
}

// Each swells with the ball that leaves it next.
void KickBallsManager::MoveCanons() {
    for (const auto& canon : ballCanons) canon->fill = 0;
    for (const auto& ball : mgBallList) {
        if (ball->ballDirection == Direction::None) continue;
        const Lane& lane = LaneOf(ball->ballDirection);
        const float start = glm::length(spawnPoints[lane.spawnPoint]->Position()), left = glm::length(ball->Position()) - ball->seenWithin;
        if (left <= 0) continue;
        float& fill = ballCanons[lane.canon]->fill;
        fill = std::max(fill, std::pow(Clamp01(1 - left / (start - ball->seenWithin)), 1.5f));
    }
}

// One of them at most is dealt with in a frame.
void KickBallsManager::CheckBalls() {
    constexpr float kTouch = 0.2f;
    for (const auto& ball : mgBallList) {
        const bool arrives =
            ball->ballDirection != Direction::None && glm::dot(ball->Position(), LaneOf(ball->ballDirection).way) > -kTouch;
        if (!arrives && glm::length(ball->Position()) <= kFarthest) continue;
        if (!arrives) return ReturnBall(*ball);
        Fall(ball->ballDirection);
        accumTime = 0;
        state = tripIsAllowed ? State::Trip : State::StartGameOver;
        if (tripIsAllowed) {
            CountPasses(0);
            ReturnBall(*ball);
        }
        return;
    }
}

// --- the player ---

void KickBallsManager::TurnTo(Direction ballDirection) {
    lookingTo = ballDirection;
    shooter->Owner().SetEuler({0, LaneOf(ballDirection).yaw, 0});
}

// Who falls for good falls the way he was hit.
void KickBallsManager::Fall(Direction ballDirection) {
    constexpr int kStumble = 12, kForward = 0, kBackward = 4, kAside = 8;
    PlaySound(tripIsAllowed ? SndId::ShoutPunch : SndId::PunchHit3);
    const float along = glm::dot(LaneOf(ballDirection).way, LaneOf(lookingTo).way);
    int variation = along > 0.5f ? kBackward : along < -0.5f ? kForward : kAside;
    if (tripIsAllowed) {
        variation = kStumble;
        TurnTo(ballDirection);
    }
    shooter->GetAnimator().SetInt("variation", variation);
    shooter->GetAnimator().SetTrigger("fall");
}

void KickBallsManager::Pass(Direction dir) {
    constexpr float kBack = 10, kUp = 10;    // metres a second
    constexpr double kRegainBalance = 0.3;   // seconds
    if (!shooter || state == State::StartGameOver || state == State::GameOver) return;
    TurnTo(dir);
    // Whoever has just kicked into the air can't kick another way yet, or it would be enough to kick everywhere.
    const bool isOffBalance = Clock::Now() < swungAt + kRegainBalance && dir != swungTo;
    if (state != State::SpawnBalls || isOffBalance) return;
    shooter->GetAnimator().SetTrigger("pass");
    const auto found = std::ranges::find_if(mgBallList, [dir](const auto& ball) {
        return ball->ballDirection == dir && glm::length(ball->Position()) < MinDistanceToConnectBall;
    });
    if (found == mgBallList.end()) {
        swungAt = Clock::Now();
        swungTo = dir;
        PlaySound(SndId::BallPassSwing);
        return;
    }
    MiniGameBall& ball = **found;
    const Vec3 came = ball.GetVelocity(), back = Normalized(Vec3(-came.x, 0, -came.z));
    ball.ShootWithVelocity({back.x * kBack, kUp, back.z * kBack}, Direction::None);
    ball.SetMaterial(connectedBallMaterial);
    PlaySound(SndId::BallPass);
    CountPasses(consecutivePasses + 1);
    if (consecutivePasses >= 3) GiveReward();
}

void KickBallsManager::CountPasses(int amount) {
    consecutivePasses = amount;
    for (std::size_t i = 0; i < arcs.size(); ++i)
        arcs[i]->SetSharedMaterial(static_cast<int>(i) < consecutivePasses ? arcLitMaterial : arcMaterial);
}

// Much money comes with little experience, and the other way round.
void KickBallsManager::GiveReward() {
    auto* board = MiniGameScoreboard::IfAny();
    if (!board) return;
    const float r = Random::Inclusive();
    const auto drawn = [r](int most, int least) {
        return std::max(0, RoundToInt(Lerp(static_cast<float>(most), static_cast<float>(least), r)));
    };
    board->AddScore(std::min(kMostThatCount, consecutivePasses) * miniGame->minScorePerHit);
    if (Random::Inclusive() < miniGame->skulliesProb || totalGems >= miniGame->totalMaxGems) {
        PlaySound(SndId::MiniPrizeDing);
        board->AddSkulliesAmount(drawn(miniGame->maxSkullies, miniGame->minSkullies));
    } else {
        PlaySound(SndId::MiniPrizeDong);
        const int gems = std::min(drawn(miniGame->maxGems, miniGame->minGems), miniGame->totalMaxGems - totalGems);
        totalGems += gems;
        board->AddGemsAmount(gems);
    }
    board->AddXPAmount(drawn(miniGame->minXP, miniGame->maxXP));
}

}   // namespace korvanta
