#pragma once
#include <memory>

#include "bench/soccer/match_record.h"
#include "game/match/flow/start_match_info.h"

namespace korvanta {

// Lets a thumb of always the same skill play mini-games, undrawn and through the screen: it sees what is to be seen, reacts
// late, and is never quite on time.
class GameRunner {
public:
    GameRunner();
    MiniGameResultData Play(std::shared_ptr<MiniGamesEntry> row, int seed);   // to its end

private:
    MatchRunner engine;   // what matches need, mini-games need too
};

}   // namespace korvanta
