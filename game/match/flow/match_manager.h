#pragma once
#include "game/core/singleton.h"
#include "game/match/vocabulary.h"

namespace korvanta {

class PlayerLogic;

// Sets a match up, carries its state, and rules on goals, fouls and restarts.
class MatchManager final : public SceneSingleton<MatchManager> {
public:
    static void Describe(Fields<MatchManager>& f);
    static constexpr auto frameOrder = FrameOrder::Match;
    void OnFrame() override;
    void OnFixedStep() override;

    MatchStateType GetMatchStateType() const { return currentStateType; }
    bool IsCurrentStatePlaying() const { return currentStateType == MatchStateType::Playing; }
    bool IsCurrentStatePenalty() const { return currentStateType == MatchStateType::Penalty; }
    bool IsControlledByReplay() const { return false; }
    void SetGoalForTeam(TeamSide ts, PlayerLogic* scorer);
    void SetPenaltyGoalForTeam(TeamSide ts, PlayerLogic* scorer);

    MatchStateType currentStateType = MatchStateType::Unknown;
};

}   // namespace korvanta
