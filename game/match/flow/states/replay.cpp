#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/canvas/pointer.h"
#include "engine/graph/blackboard.h"
#include "engine/input/input.h"
#include "engine/render/graphics.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/states/states.h"
#include "game/match/hud/pause_button.h"
#include "game/match/hud/replay_ui.h"
#include "game/match/hud/scoreboard.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/game_camera.h"

// The last goal once more.
namespace korvanta {

namespace {

enum class ReplayCameraMode { Team1Goal = 0, Team2Goal = 1, Team1PenaltyGoal = 2, Team2PenaltyGoal = 3 };

class ReplayState : public KrvActionTask {
public:
    MatchStateType GetStateType() const override { return MatchStateType::Replay; }

protected:
    using View = void (GameCamera::*)(Object& gk, Object& shooter, bool immediate);

    void FindPlayers() {
        shooter = Board().GetRef<PlayerLogic>(SMBlackBoardIds::targetPlayer);
        gk = shooter ? TeamManager::Instance()->GetGoalKeeperOfTeam(shooter->GetOpposingTeamSide()) : nullptr;
    }
    ReplayCameraMode Mode() const { return static_cast<ReplayCameraMode>(Board().GetInt(SMBlackBoardIds::replayCameraModeInt)); }
    bool IsTeam1Goal() const { return Mode() == ReplayCameraMode::Team1Goal || Mode() == ReplayCameraMode::Team1PenaltyGoal; }
    void Show(View view) const {
        if (GameCamera::IsAvailable() && shooter && gk) (GameCamera::Instance()->*view)(gk->Owner(), shooter->Owner(), true);
    }

    Ref<PlayerLogic> shooter, gk;
};

class MS_ReplayStart final : public ReplayState {
public:
    static void Describe(Fields<MS_ReplayStart>&) {}
    void OnExecute() override {
        Register();
        for (Team* team : {TeamManager::Instance()->GetTeam1(), TeamManager::Instance()->GetTeam2()}) team->ResetAnimator();
        FindPlayers();
        ShowFirstView();
        Tell(&ReplayUI::ShowBasic);
        Tell(&Scoreboard::HideScoreboard);
        Tell(&PauseButton::Hide);
        MatchManager::Instance()->StartPlayback();
        EndAction();
    }

private:
    void ShowFirstView() const {
        if (!GameCamera::IsAvailable() || !shooter || !gk) return;
        auto& camera = *GameCamera::Instance();
        switch (Mode()) {
            case ReplayCameraMode::Team1Goal: return camera.SwitchToReplayTeam1(gk->Owner(), shooter->Owner(), true);
            case ReplayCameraMode::Team2Goal: return camera.SwitchToReplayTeam2(gk->Owner(), shooter->Owner(), true);
            case ReplayCameraMode::Team1PenaltyGoal: return camera.SwitchToTeam1PenaltyReplay(shooter->Owner(), gk->Owner(), true);
            case ReplayCameraMode::Team2PenaltyGoal: return camera.SwitchToTeam2PenaltyReplay(shooter->Owner(), gk->Owner(), true);
        }
    }
};

// Runs until its end or a tap; in the editor, until the human closes that. There he flies the camera himself.
class MS_Replay final : public ReplayState {
public:
    static constexpr float RefHeight = 1334, RefHeightControlsUIPosY = 350, RefHeightBasicUIPosY = 140;   // of the panels below

    static void Describe(Fields<MS_Replay>&) {}
    std::string OnInit() override {
        Listen<EvnWantToStopReplay, &MS_Replay::End>(*this);
        Listen<EvnReplayFinished, &MS_Replay::OnReplayFinished>(*this);
        return {};
    }
    void OnExecute() override {
        Register();
        FindPlayers();
        lastViewChange = Clock::RealNow();
        Pointers::Select(nullptr);   // the editor, if he was in there the last time
    }
    void OnUpdate() override {
        if (IsEdited()) {
            Tell(&ReplayUI::ShowPosition, MatchManager::Instance()->GetPlaybackNormalizedTime());
            return FlyCamera();
        }
        if (MatchManager::Instance()->IsPaused()) return;
        // Who has chosen the editor's button by arrows is in the editor by now.
        if (IsTapped() || Input::KeyDown(Key::Space) || Input::ButtonDown("Submit")) return End();
        if (Clock::RealNow() - lastViewChange > kSecondsPerView) ChangeView();
    }

private:
    static constexpr double kSecondsPerView = 5;

    static bool IsEdited() { return Ask(&ReplayUI::GetReplayUIMode) == ReplayUI::ReplayUIMode::Controls; }
    static bool IsAbove(float height, Vec2 place = Input::PointerPosition()) {
        return place.y > height / RefHeight * Graphics::ScreenSize().y;
    }
    // By any finger: a thumb may still rest where it steered.
    static bool IsTapped() {
        const auto& touches = Input::Touches();
        if (touches.empty()) return Input::PointerDown() && IsAbove(RefHeightBasicUIPosY);
        return std::ranges::any_of(touches, [](const Touch& touch) {
            return touch.phase == Touch::Phase::Began && IsAbove(RefHeightBasicUIPosY, touch.position);
        });
    }

    void ChangeView() {
        lastViewChange = Clock::RealNow();
        static constexpr View kTeam1[] = {&GameCamera::SwitchToReplayTeam1, &GameCamera::SwitchToReplayTeam1Side,
                                          &GameCamera::SwitchToReplayTeam1Back};
        static constexpr View kTeam2[] = {&GameCamera::SwitchToReplayTeam2, &GameCamera::SwitchToReplayTeam2Side,
                                          &GameCamera::SwitchToReplayTeam2Back};
        const int view = Random::Range(0, 3);
        Show(IsTeam1Goal() ? kTeam1[view] : kTeam2[view]);
    }

    void FlyCamera() {
        if (!GameCamera::IsAvailable()) return;
        auto& camera = *GameCamera::Instance();
        camera.ChangeCamDistance(Input::Wheel());
        const auto& touches = Input::Touches();
        if (touches.size() < 2) isPinching = false;
        if (!IsAbove(RefHeightControlsUIPosY)) return;
        if (touches.size() >= 2) {
            const float distance = glm::distance(touches[0].position, touches[1].position);
            if (isPinching) camera.ChangeCamDistance(prevDistance - distance);
            isPinching = true;
            prevDistance = distance;
            return;
        }
        const Vec2 place = Input::PointerPosition();
        if (Input::PointerHeld() && !Input::PointerDown()) camera.ChangeCamPosAndRot(prevPos.x - place.x, prevPos.y - place.y);
        prevPos = place;
    }

    void OnReplayFinished() {
        if (!IsEdited()) End();
    }
    void End() {
        if (!IsRunning()) return;
        MatchManager::Instance()->PausePlayback();
        EndAction();
    }

    double lastViewChange = 0;   // of the real clock
    Vec2 prevPos{0};
    float prevDistance = 0;   // between two fingers
    bool isPinching = false;
};

}   // namespace

void RegisterReplayStates() {
    GraphTasks::Register<MS_ReplayStart>();
    GraphTasks::Register<MS_Replay>();
}

}   // namespace korvanta
