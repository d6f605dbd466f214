#pragma once
#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "game/core/singleton.h"
#include "game/match/vocabulary.h"

namespace korvanta {

struct EvnBallChangeOwner;
struct EvnSweepSteal;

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

    std::array<std::vector<MatchActionData>, static_cast<std::size_t>(MatchActionTypes::TOTAL_AMOUNT)> matchActions;
    int maxUninterruptedPasses = 0, uninterruptedPasses = 0;
};

}   // namespace korvanta
