#pragma once
#include "game/core/singleton.h"
#include "game/match/players/player_logic.h"
#include "game/match/vocabulary.h"

namespace korvanta {

// Sets a match up, carries its state, and rules on shots, goals, fouls and restarts.
class MatchManager final : public SceneSingleton<MatchManager> {
public:
    static void Describe(Fields<MatchManager>& f);
    static constexpr auto frameOrder = FrameOrder::Match;
    void OnFrame() override;
    void OnFixedStep() override;

    MatchStateType GetMatchStateType() const { return currentStateType; }
    bool IsCurrentStatePlaying() const { return currentStateType == MatchStateType::Playing; }
    bool IsCurrentStatePenalty() const { return currentStateType == MatchStateType::Penalty; }
    bool IsPaused() const { return false; }
    bool IsControlledByPlayer() const { return !IsControlledByReplay(); }
    bool IsControlledByReplay() const { return false; }

    void SetShootToGoal(PlayerLogic& shooter, const Shot& shot);
    void SetGoalForTeam(TeamSide ts, PlayerLogic* scorer);
    void SetPenaltyGoalForTeam(TeamSide ts, PlayerLogic* scorer);
    void SetPenaltyForTeam(FoulSentence foulSentence, PlayerLogic* shooter, PlayerLogic* sourcePlayer);

    MatchStateType currentStateType = MatchStateType::Unknown;

private:
    bool WillBeGoal(const PlayerLogic& shooter, const PlayerLogic* keeper, const Shot& shot, Vec3 target, GoalCol col, GoalRow row) const;
};

}   // namespace korvanta
