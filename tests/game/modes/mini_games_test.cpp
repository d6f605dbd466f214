#include "game/modes/mini_games_master_list.h"

#include <algorithm>
#include <limits>

#include "engine/graph/graph_owner.h"
#include "engine/input/bindings.h"
#include "engine/physics/collider.h"
#include "game/app/scene_loader.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/data/save/user_data_team_players.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/players/player_logic.h"
#include "game/match/world/ball.h"
#include "game/match/world/field.h"
#include "game/modes/kick_balls_manager.h"
#include "game/modes/kick_to_targets_manager.h"
#include "game/modes/mini_game_scoreboard.h"
#include "game/squad/cards/player_data_props.h"
#include "game/ui/norl_ui_manager.h"
#include "tests/game/career/in_the_menu.h"

using namespace korvanta;

// The games' parts alone, over the menu: nothing but the test plays them.
class MiniGames : public InTheMenu {
protected:
    using State = KickBallsManager::State;
    MiniGames() {
        game->starScore = 30;
        game->minScorePerHit = 2, game->maxScorePerHit = 10;
        game->minSkullies = 1, game->maxSkullies = 5;
        game->minGems = game->maxGems = 2;
        StartMatchInfo::miniGameSelected = game;
    }
    MiniGameScoreboard& ShowBoard() {
        return *NorlUIManager::Instance()->ActivateGUI({.name = "HUD_MiniGame"})->Owner().GetBelow<MiniGameScoreboard>();
    }
    KickBallsManager& BeginDrill(MiniGameDifficulty difficulty) {
        game->difficulty = difficulty;
        Object& player = Clone(*Resources::Load<Template>("PlayerParts/Characters/Prefabs/Player"));
        DestroyNow(*player.Get<BehaviourTreeOwner>());
        auto& drill = *Clone(*Resources::Load<Template>("MiniGames/KickBalls")).Get<KickBallsManager>();
        drill.SetMiniGame(game, *player.Get<PlayerLogic>());
        drill.StartRound();
        return drill;
    }
    // Kicks the next ball that is near enough; how fast it came.
    float PassNext(KickBallsManager& drill) {
        for (int i = 0; i < 600; ++i, Frames())
            for (const auto& ball : drill.Balls()) {
                if (ball->ballDirection == Direction::None || glm::length(ball->Position()) > 1.5f) continue;
                const float speed = std::abs(ball->GetVelocity().x);
                drill.Pass(ball->ballDirection);
                return speed;
            }
        ADD_FAILURE() << "no ball comes";
        return 0;
    }

    std::shared_ptr<MiniGamesEntry> game = std::make_shared<MiniGamesEntry>();
};

TEST_F(MiniGames, PassesPayFromTheThirdInARow) {
    const auto& board = ShowBoard();
    auto& drill = BeginDrill(MiniGameDifficulty::Easy);
    for (const int score : {0, 0, 6, 14, 24, 34}) {
        PassNext(drill);
        drill.Pass(Direction::Up);   // a kick in the air costs nothing
        EXPECT_EQ(board.GetScore(), score);
    }
    EXPECT_GT(board.GetSkulliesAmountValue() + board.GetGemsAmountValue(), 0);
}

TEST_F(MiniGames, ABallThatArrivesEndsTheRowOrTheGame) {
    for (const auto& [difficulty, then] :
         {std::pair(MiniGameDifficulty::Easy, State::SpawnBalls), {MiniGameDifficulty::Hard, State::GameOver}}) {
        auto& drill = BeginDrill(difficulty);
        PassNext(drill), PassNext(drill);
        for (int i = 0; i < 600 && drill.GetState() == State::SpawnBalls; ++i) Frames();
        for (int i = 0; i < 300 && drill.GetState() != then; ++i) Frames();
        EXPECT_EQ(drill.GetState(), then);
        EXPECT_EQ(drill.ConsecutivePasses(), then == State::GameOver ? 2 : 0);
        DestroyNow(drill.Owner());
    }
}

TEST_F(MiniGames, WhoKicksEverywhereAtOnceIsHit) {
    auto& drill = BeginDrill(MiniGameDifficulty::Hard);
    constexpr std::array kWays{Direction::Left, Direction::Up, Direction::Right, Direction::Down};
    for (std::size_t i = 0; i < 1800 && drill.GetState() == State::SpawnBalls; ++i, Frames()) drill.Pass(kWays[i / 2 % kWays.size()]);
    EXPECT_NE(drill.GetState(), State::SpawnBalls);
}

TEST_F(MiniGames, AUsedBallIsAsFastAsANewOne) {
    auto& drill = BeginDrill(MiniGameDifficulty::Easy);
    float slowest = std::numeric_limits<float>::max(), fastest = 0;
    for (int i = 0; i < 25; ++i) {
        const float speed = PassNext(drill);
        slowest = std::min(slowest, speed), fastest = std::max(fastest, speed);
    }
    EXPECT_LT(fastest, slowest * 1.05f);
}

TEST_F(MiniGames, ATargetPaysByHowNearItsMiddleIsHit) {
    game->totalMaxGems = 3;
    Make("<Object name='team2Goal'><Goal/></Object>");
    Make("<Object name='Field'><Field/></Object>");
    auto& ball = *Make("<Object name='Ball' layer='Ball' scale='1.2'><Ball/><SphereCollider radius='0.18'/></Object>").Get<Ball>();
    auto& targets = *Clone(*Resources::Load<Template>("MiniGames/KickToTargets")).Get<KickToTargetsManager>();
    auto& board = ShowBoard();
    targets.SetMiniGame(game);
    const struct {
        float reach;   // 1: the rim of what counts
        int points, gems;
        bool isEvent;
    } shots[] = {{0, 10, 2, false}, {0.5f, 6, 1, false}, {3, 2, 0, false}, {0, 10, 0, true}};
    for (const auto& [reach, points, gems, isEvent] : shots) {
        Events().isPlaying = isEvent;
        const int score = board.GetScore(), gemsBefore = board.GetGemsAmountValue(), skullies = board.GetSkulliesAmountValue();
        targets.StartRound();
        Seconds(1);
        ball.Owner().SetPosition(targets.CurrentTarget()->Position() + Vec3(reach * KickToTargetsManager::MaxDistanceBig, 0, 0));
        targets.HitTarget(), targets.HitTarget();   // only the first counts
        EXPECT_EQ(board.GetScore() - score, points);
        EXPECT_EQ(board.GetGemsAmountValue() - gemsBefore, gems);
        EXPECT_EQ(board.GetSkulliesAmountValue() > skullies, gems == 0 && !isEvent);
    }
}

TEST_F(MiniGames, EveryTargetStandsWhollyAboveTheGrass) {
    using Targets = KickToTargetsManager;
    Make("<Object name='team2Goal'><Goal/></Object>");
    Make("<Object name='Field'><Field/></Object>");
    auto& targets = *Clone(*Resources::Load<Template>("MiniGames/KickToTargets")).Get<Targets>();
    for (const auto size : {Targets::TargetType::Small, Targets::TargetType::Medium, Targets::TargetType::Big})
        for (const auto height : {Targets::TargetYPos::Low, Targets::TargetYPos::Med, Targets::TargetYPos::High}) {
            targets.SetMiniGame(game);
            targets.ShowStatic(size, height);
            const Object& target = *targets.CurrentTarget();
            const float radius = target.Get<SphereCollider>()->radius;
            EXPECT_LT(target.Position().y, -radius);
            Seconds(1);
            EXPECT_GT(target.Position().y, radius);
            EXPECT_LT(target.Position().y, korvanta::Field::Instance()->GetGoalHeight());
        }
}

// The drill as it is played
TEST_F(MiniGames, SlowAnyHandPassesTheBall) {
    game->miniGameType = MiniGameType::KickBalls;
    game->Id = "drill";
    game->totalTimeInSecs = 60;
    game->SetHighScore(Profile(), 10);   // who needs no coach
    StartMatchInfo::gameModeType = MatchModeType::KickBalls;
    StartMatchInfo::SetMiniGameTeams(Squad().players.front()->playerId);
    SceneLoader::Instance().StartMatch();
    using Kind = Input::Signal::Kind;
    const auto pad = [](PadButton button, bool down) {
        Input::Feed({.kind = Kind::PadButton, .code = static_cast<int>(button), .down = down});
    };
    const auto stick = [](float tilt) { Input::Feed({.kind = Kind::PadAxis, .code = static_cast<int>(PadAxis::LeftX), .value = tilt}); };
    const auto finger = [](bool down, Vec2 at) { Input::Feed({.kind = Kind::Touch, .down = down, .position = at, .value = 1}); };
    struct Hand {
        const char* what;
        std::function<void(bool)> pass, rest;   // to the left or right
    };
    const Hand hands[] = {
        {"the cross", [&](bool left) { pad(left ? PadButton::Left : PadButton::Right, true); },
         [&](bool left) { pad(left ? PadButton::Left : PadButton::Right, false); }},
        {"the stick", [&](bool left) { stick(left ? -1.0f : 1.0f); }, [&](bool) { stick(0); }},
        {"a finger that stays",
         [&](bool left) {
             finger(true, {375, 400}), finger(true, {left ? 250 : 500, 400});
         },
         [&](bool left) {
             finger(false, {left ? 250 : 500, 400});
         }},
    };
    const auto isClose = [](const auto& ball) { return ball->ballDirection != Direction::None && glm::length(ball->Position()) < 1.5f; };
    for (const Hand& hand : hands) {
        SCOPED_TRACE(hand.what);
        const auto next = [&]() -> const MiniGameBall* {
            if (!KickBallsManager::IsReady()) return nullptr;
            const auto found = std::ranges::find_if(KickBallsManager::Instance()->Balls(), isClose);
            return found == KickBallsManager::Instance()->Balls().end() ? nullptr : found->Get();
        };
        for (int i = 0; i < 60 * 30 && !next(); ++i) Frames();
        const MiniGameBall* ball = next();
        ASSERT_TRUE(ball);
        const bool fromLeft = ball->ballDirection == Direction::Right;
        hand.pass(fromLeft);
        Frames(4);
        EXPECT_EQ(ball->ballDirection, Direction::None) << "it has been kicked";
        hand.rest(fromLeft);
        Frames(4);
    }
}

TEST_F(MiniGames, TheClockRunsInRoundsAlone) {
    game->totalTimeInSecs = 3;
    auto& board = ShowBoard();
    Seconds(4);
    board.StartTimer();
    Seconds(2);
    board.StopTimer();
    Seconds(2);
    EXPECT_FALSE(board.IsTimeOver());
    board.StartTimer();
    Seconds(1.1);
    EXPECT_TRUE(board.IsTimeOver());
}

TEST_F(MiniGames, AResultIsPaidAtOnceAndOnlyOnce) {
    auto& map = *NodesMapManager::Instance();
    auto match = map.GetMapModel().GetMainNode();
    while (!match->GetNextNodeByType(NodeMapType::Minigame)) match = match->GetNextNodeByType(NodeMapType::Match);
    const auto node = match->GetNextNodeByType(NodeMapType::Minigame);
    map.PlayMinigame(node);
    const auto card = Squad().players.front();
    StartMatchInfo::SetMiniGameTeams(card->playerId);
    const auto& played = *StartMatchInfo::miniGameSelected;
    const int score = played.starScore + 1, skullies = Profile().softCurrency, gems = Profile().hardCurrency, xp = card->absXP;
    StartMatchInfo::miniGameResult = {.skulliesAmount = 40, .gemsAmount = 2, .xpAmount = 3, .currentScore = score};
    auto& ui = *NorlUIManager::Instance();
    for (int visit = 0; visit < 2; ++visit) {   // then back from the shop
        ui.ActivateGUI({.name = "MiniGameResultScreen"});
        Frames(2);
        const auto stored = UserDataInfo::ReadFromLocal();   // the game may be ended at any moment
        ASSERT_TRUE(stored);
        EXPECT_EQ(stored->softCurrency, skullies + 40);
        EXPECT_EQ(stored->hardCurrency, gems + 2);
        EXPECT_EQ(played.GetHighScore(*stored), score);
        EXPECT_TRUE(node->IsCompleted());
        EXPECT_GT(card->absXP, xp);
        Seconds(6);
        ui.DeactivateGUI("MiniGameResultScreen");
    }
}
