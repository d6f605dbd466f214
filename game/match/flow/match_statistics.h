#pragma once
#include <string_view>

#include "game/match/vocabulary.h"

namespace korvanta {

// The log of a match's actions, by which missions are judged.
class MatchStatistics {
public:
    static void RegisterMatchAction(MatchActionTypes actionType, TeamSide teamSide, std::string_view currentPlayerId,
                                    std::string_view lastPlayerId = {});
};

}   // namespace korvanta
