#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/enum_array.h"
#include "game/core/singleton.h"
#include "game/match/vocabulary.h"

namespace korvanta {

struct EvnBallChangeOwner;
struct EvnSweepSteal;

enum class MatchActionTypes {
    PASS = 0,
    PASS_INTERCEPTED = 1,
    GOAL = 2,
    GOAL_SHOT = 3,
    SKILL_SHOT = 4,
    SUBSTITUTION = 5,
    TACKLE = 6,
    SWEEP = 7,
    INJURY = 8,
    PLAYER_KNOCK_DOWN = 9,
    DRIBBLE_STEAL = 10,
    DRIBBLE_FUN = 11,
    STEAL_BALL = 12,
    INTERRUPT_SKILL_SHOT = 13,
    TOTAL_AMOUNT = 14,
    NONE = 15
};

enum class ClassicMatchResult { IN_PROGRESS = 0, WON = 1, TIE = 2, LOSE = 3 };   // as the first team sees it

struct MatchActionData {
    float matchTime = 0;   // whole minutes, as the scoreboard shows them
    TeamSide teamSide = TeamSide::Team1;
    int consecutivePases = 0;                    // of the first team, up to this action
    std::string currentPlayerId, lastPlayerId;   // who did it, and who else was part of it
};

// The log of a match's actions, by which missions are judged. Each new one has them checked at once. Lessons leave none.
class MatchStatistics final : public Singleton<MatchStatistics> {
public:
    static void RegisterMatchAction(MatchActionTypes actionType, TeamSide teamSide, std::string_view currentPlayerId,
                                    std::string_view lastPlayerId = {});
    const std::vector<MatchActionData>& GetMatchActions(MatchActionTypes actionType) const;   // in the order they happened
    int MaxUninterruptedPasses() const { return maxUninterruptedPasses; }
    void Reset();   // before each match

    ClassicMatchResult currentMatchResult = ClassicMatchResult::IN_PROGRESS;

protected:
    void Initialize() override;

private:
    void Register(MatchActionTypes actionType, MatchActionData action);
    void OnBallChangeOwner(const EvnBallChangeOwner& event);
    void OnSweepSteal(const EvnSweepSteal& event);

    EnumArray<std::vector<MatchActionData>, MatchActionTypes::TOTAL_AMOUNT> matchActions;
    int maxUninterruptedPasses = 0, uninterruptedPasses = 0;
};

}   // namespace korvanta
