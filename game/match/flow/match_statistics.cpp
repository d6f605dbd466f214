#include "game/match/flow/match_statistics.h"

#include "engine/base/seam.h"

namespace korvanta {

void MatchStatistics::RegisterMatchAction(MatchActionTypes, TeamSide, std::string_view, std::string_view) {
    SEAM("notes the action for missions and results");
}

}   // namespace korvanta
