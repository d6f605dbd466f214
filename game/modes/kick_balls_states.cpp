#include <cmath>

#include "engine/graph/blackboard.h"
#include "engine/input/input.h"
#include "engine/scene/template.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/controls.h"
#include "game/match/hud/input_manager.h"
#include "game/match/players/player_logic.h"
#include "game/match/world/ball.h"
#include "game/match/world/game_camera.h"
#include "game/modes/kick_balls_manager.h"
#include "game/modes/mini_game_scoreboard.h"
#include "game/modes/mini_game_states.h"
#include "game/modes/mini_games_master_list.h"
#include "game/ui/texts/norl_ui_localization.h"

// The passing drill from its set-up to the last ball.
namespace korvanta {

namespace {

using Ids = SMBlackBoardIds;

class KickBallsState : public KrvActionTask {
public:
    MatchStateType GetStateType() const override { return MatchStateType::KickBalls; }
};

class SM_KiB_SetupTeams final : public KickBallsState {
public:
    static void Describe(Fields<SM_KiB_SetupTeams>&) {}
    void OnExecute() override {
        Register();
        if (!KickBallsManager::IsAvailable()) Clone(*Resources::Load<Template>("MiniGames/KickBalls")).SetName("KickBalls");
        KickBallsManager& game = *KickBallsManager::Instance();
        Board().Set(Ids::targetTime, 0.5f);
        PlayerLogic& shooter = *Board().GetRef<PlayerLogic>(Ids::sourcePlayer);
        shooter.LookAtBall(false);
        Tell(&MiniGameScoreboard::Reset);
        Tell(&MiniGameScoreboard::Show);
        game.SetMiniGame(StartMatchInfo::miniGameSelected, shooter);
        Tell(&VirtualButtons::Hide);   // balls are swiped at
        Tell(&GameCamera::SwitchToKickBalls, *game.refPoint, true);
        shooter.CancelAllActions(true);
        shooter.MoveToPos(Vec3(0), true, false);
        shooter.Owner().SetEuler({0, 180, 0});
        shooter.ResetAnimator();
        Board().SetRef(Ids::targetPlayer, &shooter);
        if (Ball::IsReady()) {   // this game has its own
            Ball::Instance()->TelePort({1000, 0, 1000});
            Ball::Instance()->Owner().SetActive(false);
        }
        EndAction();
    }
};

class SM_KiB_MiniGameCountdown final : public KickBallsState {
public:
    static void Describe(Fields<SM_KiB_MiniGameCountdown>&) {}
    void OnExecute() override {
        Register();
        counter = 3;
        Say(std::to_string(counter));
    }
    void OnUpdate() override {
        if (Seconds() <= static_cast<float>(4 - counter)) return;
        if (--counter > 0) return Say(std::to_string(counter));
        Say(Text("MiniGames", "Go"));
        EndAction();
    }

private:
    static void Say(const std::string& text) { Tell(&MiniGameScoreboard::Shout, text); }

    int counter = 3;
};

class SM_KiB_MiniGameLoop final : public KickBallsState {
public:
    static void Describe(Fields<SM_KiB_MiniGameLoop>&) {}
    std::string OnInit() override {
        Listen<EvnMiniGameFinished, &SM_KiB_MiniGameLoop::OnFinished>(*this);
        return {};
    }
    void OnExecute() override {
        Register();
        Game().StartRound();
    }
    void OnUpdate() override {
        if (!MatchManager::Instance()->IsPaused()) ReadHands();
        if (!Ask(&MiniGameScoreboard::IsTimeOver)) return;
        Game().SetGameOver();
        EndAction();
    }
    void OnSwipe(Vec2 swipeDir, Vec3, Vec3) override { PassBySwipe(swipeDir); }

private:
    static KickBallsManager& Game() { return *KickBallsManager::Instance(); }

    void ReadHands() {
        constexpr std::pair<const char*, Direction> buttons[] = {{"SelectLeft", Direction::Right},
                                                                 {"SelectRight", Direction::Left},
                                                                 {"SelectUp", Direction::Up},
                                                                 {"SelectDown", Direction::Down}};
        for (const auto& [button, comes] : buttons)
            if (Input::ButtonDown(button)) return Game().Pass(comes);
        const Vec2 stick(Input::Axis("SelectAcross"), -Input::Axis("SelectAlong"));
        const bool isNew = !isTilted;
        isTilted = glm::length(stick) > (isTilted ? 0.3f : 0.6f);
        if (isTilted && isNew) PassBySwipe(stick * 1000.0f);
        // A finger need not leave the screen first.
        auto* hands = InputManager::IfAny();
        if (hands && hands->GetPointer().held && PassBySwipe(hands->GetPointer().Pull())) hands->SpendTouch();
    }
    static bool PassBySwipe(Vec2 way) {
        constexpr float kShortest = 100;   // units of the picture
        const bool isAside = std::abs(way.x) > std::abs(way.y);
        if (std::abs(isAside ? way.x : way.y) <= kShortest) return false;
        if (isAside) Game().Pass(way.x < 0 ? Direction::Right : Direction::Left);
        else Game().Pass(way.y > 0 ? Direction::Up : Direction::Down);
        return true;
    }
    void OnFinished() {
        if (IsRunning()) EndAction();
    }

    bool isTilted = false;   // the gamepad's stick: once for each push
};

}   // namespace

void RegisterKickBallsStates() {
    GraphTasks::Register<SM_KiB_SetupTeams>();
    GraphTasks::Register<SM_KiB_MiniGameCountdown>();
    GraphTasks::Register<SM_KiB_MiniGameLoop>();
}

}   // namespace korvanta
