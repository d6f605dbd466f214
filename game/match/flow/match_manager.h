#pragma once
#include <memory>

#include "game/core/singleton.h"
#include "game/match/flow/match_state.h"
#include "game/match/players/player_logic.h"
#include "game/match/vocabulary.h"

namespace engine {
class Blackboard;
class GraphAsset;
class StateMachineOwner;
}   // namespace engine

namespace korvanta {

class Ball;
class InjuriesEntry;
struct EvnBallChangeOwner;

enum class MatchControlledBy { Player = 0, Replay = 1 };   // the live match, or its recording

// Names on the match graph's blackboard.
struct SMBlackBoardIds {
    static constexpr const char *isLeftSide = "isLeftSide", *targetPoint = "targetPoint", *targetTime = "targetTime",
                                *sourcePlayer = "sourcePlayer", *targetPlayer = "targetPlayer", *goalKeeper = "goalKeeper",
                                *willCatch = "willCatch", *shootWasGoal = "shootWasGoal", *notificationTitle = "notificationTitle",
                                *notificationTitleColor = "notificationTitleColor", *notificationSubTitle = "notificationSubTitle",
                                *notificationSubTitleColor = "notificationSubTitleColor", *teamSideInt = "teamSideInt",
                                *penaltyRoleInt = "penaltyRoleInt", *selectedGoalColInt = "selectedGoalColInt",
                                *selectedGoalRowInt = "selectedGoalRowInt", *matchOverAction = "matchOverAction",
                                *foulTypeInt = "foulTypeInt", *replayCameraModeInt = "replayCameraModeInt",
                                *SubstitutionGoToKickOff = "SubstitutionGoToKickOff", *TeamGoalKickSideInt = "TeamGoalKickSideInt",
                                *makeSubstitution = "makeSubstitution", *changedInMinute = "changedInMinute",
                                *kickOffTeamSideInt = "kickOffTeamSideInt", *miniGameIsOver = "miniGameIsOver", *timeIsOver = "timeIsOver",
                                *usingTouchScreen = "usingTouchScreen", *wasPenaltyGoalOrMiss = "wasPenaltyGoalOrMiss",
                                *tutorialType = "tutorialType", *retryTutorial = "retryTutorial";
};

// Sets a match up, runs the graph of its states, and rules on shots, goals, fouls and restarts.
class MatchManager final : public SceneSingleton<MatchManager> {
public:
    static void Describe(Fields<MatchManager>& f);
    static constexpr auto frameOrder = FrameOrder::Match;
    void OnStart() override;
    void OnFrame() override;
    void OnFixedStep() override;
    void OnAppFocus(bool hasFocus) override;   // who leaves the game finds it paused

    // State
    KrvActionTask* GetCurrentState() const { return currentState.Get(); }
    void SetCurrentState(KrvActionTask& state);
    MatchStateType GetMatchStateType() const;   // asked of the state itself
    bool IsCurrentStatePlaying() const { return currentStateType == MatchStateType::Playing; }
    bool IsCurrentStatePenalty() const { return currentStateType == MatchStateType::Penalty; }
    bool IsCurrentStateKickToTargets() const { return currentStateType == MatchStateType::KickToTargets; }
    bool IsCurrentStateTutorial() const { return currentStateType == MatchStateType::Tutorial; }
    bool IsControlledByPlayer() const { return matchControlledBy == MatchControlledBy::Player; }
    bool IsControlledByReplay() const { return !IsControlledByPlayer(); }
    Blackboard& Board() const;
    PlayerLogic* GetPlayerScorer() const { return playerScorer.Get(); }
    void OnIntroSceneEnd();

    bool IsPaused() const;   // in the frame in which it ends, too
    void SetPause(bool enable);
    void SetTimeScale(float scale);   // of the play: while it is paused, from its end on

    // The recording of the last seconds. Nothing is recorded at low quality.
    enum class RecordingState { Idle = 0, Recording = 1, Playback = 2 };
    RecordingState GetRecordingState() const { return recordingState; }
    void StartRecording();
    void StopRecording();
    void StartPlayback();   // from the start, or on from a pause; from now on the match shows its recording
    void StopPlayback();    // the players are the human's again
    void PausePlayback();
    void FirstFrame();
    void LastFrame();
    void NextFrame();
    void PrevFrame();
    void MoveCursorToNormalizedTime(float normTime);
    float GetPlaybackNormalizedTime() const;
    void SetPlayBackSpeed(float speed) { playBackSpeed = speed; }   // 1: as it happened

    // What the human does, handed to the current state. The end of a press goes only to who has heard its beginning.
    bool HearsPresses() const;
    void OnMove(Vec2 deltaPos);
    void OnSwipe(Vec2 swipeDir, Vec3 wp1, Vec3 wp2);
    void OnDualTap();
    void OnTapDown(Vec2 screenPos);
    void OnSprintKeyDown();
    void OnSprintKeyUp();
    void OnActionPassDown();
    void OnActionPassUp();
    void OnActionShootDown();
    void OnActionShootUp();
    void OnActionEnterActionModeDown();
    void OnDribbleDown();
    void OnTackleDown();
    void OnCancel();

    // Rulings
    void SetShootToGoal(PlayerLogic& shooter, const Shot& shot);
    void SetGoalForTeam(TeamSide ts, PlayerLogic* scorer);          // none: whoever had the ball
    void SetPenaltyGoalForTeam(TeamSide ts, PlayerLogic* scorer);   // for the scorer's own side
    void SetTimeOver();
    void SetPenaltyForTeam(FoulSentence foulSentence, PlayerLogic* shooter, PlayerLogic* sourcePlayer);
    void SetGoalKick(TeamSide ts);
    void SetThrowIn(TeamSide ts, float zPos, bool isLeftSide);
    void SetFoul(FoulSentence foulSentence, PlayerLogic& playerTarget, PlayerLogic& playerSource);
    void SetPlayerInjury(PlayerLogic& player, const InjuriesEntry& entry);
    void ExpulsePlayer(PlayerLogic& player);
    void ResetToKickOff(TeamSide ts);
    PlayerLogic* GetPenaltyShooter() const;

    bool initMatch = true;
    float TotalMatchTimeInSecs = 90;
    float TotalScoreboardMatchTime = 5400;   // what the clock makes of it
    std::shared_ptr<GraphAsset> classicMatchFSM, classicPenaltiesShootoutFSM, tutorialMatchFSM, shooterPenaltyChallengeFSM,
        kickToTargetsFSM, kickBallsFSM;
    MatchStateType currentStateType = MatchStateType::Unknown;
    bool mustDoSubstitution = false;   // at the next restart

private:
    void InitMatch(MatchModeType mode);
    Ball* CreateBall() const;
    void AssignFSM(MatchModeType mode);
    StateMachineOwner& Machine() const;
    void CheckBallLocation();
    bool IsStill() const;
    void WatchPad();
    void OnMatchOver(bool quit);
    void OnPlaybackEnd();
    void PacePlayback();
    void OnBallChangeOwner(const EvnBallChangeOwner& event);
    bool WillBeGoal(const PlayerLogic& shooter, const PlayerLogic* keeper, const Shot& shot, Vec3 target, GoalCol col, GoalRow row) const;
    // Of a button: the state that it has led to hears its end, too.
    enum class Press { Unheard, Heard, LeadsOn };
    template <class... Wanted, class... Given> void Hand(void (KrvActionTask::*what)(Wanted...), Given... given);
    void BeginPress(Press& press, void (KrvActionTask::*what)());
    void EndPress(Press& press, void (KrvActionTask::*what)());

    Ref<KrvActionTask> currentState;
    Press pass = Press::Unheard, shot = Press::Unheard;
    Ref<PlayerLogic> playerScorer;
    bool fsmStarted = false, isPaused = false, isOver = false, oobNotified = false, isWithoutPad = false;
    float prevTimeScaleValue = 1;
    std::int64_t unpauseFrameNum = -1;
    MatchControlledBy matchControlledBy = MatchControlledBy::Player;   // Replay exactly while a recording is played back
    RecordingState recordingState = RecordingState::Idle;
    float playBackSpeed = 1;
};

}   // namespace korvanta
