#pragma once
#include <memory>
#include <vector>

#include "engine/render/renderers.h"
#include "game/core/singleton.h"
#include "game/modes/kick_balls_parts.h"
#include "game/modes/vocabulary.h"

namespace engine {
class Template;
}

namespace korvanta {

class MiniGamesEntry;
class PlayerLogic;

// The passing drill: balls roll at the player from two to four sides, and he kicks back those that are near enough. From the
// third in a row on each pays.
class KickBallsManager final : public SceneSingleton<KickBallsManager> {
public:
    enum class State { None = 0, SpawnBalls = 1, StartGameOver = 2, Trip = 3, TripEnd = 4, GameOver = 5 };
    static constexpr int NumBallsToPreCreate = 10;
    static constexpr float MinDistanceToConnectBall = 2;   // metres: a kick reaches no farther

    static void Describe(Fields<KickBallsManager>& f);
    void OnFrame() override;

    void SetMiniGame(std::shared_ptr<MiniGamesEntry> row, PlayerLogic& player);
    void StartRound();
    void SetGameOver() { state = State::GameOver; }
    void Pass(Direction dir);   // towards where the balls of that direction come from
    void ReturnBall(MiniGameBall& ball);
    State GetState() const { return state; }
    int ConsecutivePasses() const { return consecutivePasses; }
    const std::vector<Ref<MiniGameBall>>& Balls() const { return mgBallList; }   // in play

    Ref<Object> refPoint;
    std::vector<Ref<BallCanon>> ballCanons;   // at +x, -x, +z, -z
    std::vector<Ref<Object>> spawnPoints;     // at +x, +z, -x, -z
    std::shared_ptr<Template> minigameBallPrefab;
    std::shared_ptr<Material> ballMaterial, connectedBallMaterial;
    std::vector<Ref<MeshRenderer>> arcs;   // around the player: one lights up for each pass in a row
    std::shared_ptr<Material> arcMaterial, arcLitMaterial;
    float playerSize = 1.5f;   // he is seen from afar

private:
    void SetDifficultyParams(MiniGameDifficulty difficulty);
    Direction DrawDirection() const;
    void SpawnBall(Direction dir);
    MiniGameBall& GetBall(Vec3 position);
    void RecoverAllBalls();
    void PrecreateBalls(int amount);
    void MoveCanons();
    void CheckBalls();
    void Fall(Direction ballDirection);
    void TurnTo(Direction ballDirection);
    void CountPasses(int amount);
    void GiveReward();

    std::shared_ptr<MiniGamesEntry> miniGame;
    std::vector<Ref<MiniGameBall>> mgBallUnusedStack, mgBallList;
    Ref<PlayerLogic> shooter;
    State state = State::None;
    float accumTime = 0;   // in the state, or since the last ball
    float minSpawnTime = 0.5f, maxSpawnTime = 1.2f, nextSpawnTime = 0;
    Direction lookingTo = Direction::Down;   // he sees the balls of this direction from behind
    double swungAt = -1;                     // the last kick into the air, and towards which balls
    Direction swungTo = Direction::None;
    int totalGems = 0, consecutivePasses = 0, ballsCreated = 0;
    bool tripIsAllowed = true;
};

}   // namespace korvanta
