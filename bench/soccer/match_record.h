#pragma once
#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "bench/soccer/view_record.h"
#include "game/core/engine.h"
#include "game/match/players/player_action.h"
#include "game/match/vocabulary.h"

namespace korvanta {

inline std::size_t allocations = 0;   // since the start, where the program counts them

// What one match was like, in numbers.
struct MatchRecord {
    std::array<int, 2> goals{}, passes{}, passesArrived{};
    int shots = 0, onTarget = 0;   // that the keeper, a post or the net had to stop
    int changes = 0;               // of the side that has the ball
    float longestForgotten = 0;    // a loose ball that nobody runs to, in seconds
    double crowd = 0, swarm = 0;   // sums over samples: players near the ball; samples with more than three
    double depth = 0, width = 0, atHome = 0, toMate = 0;
    int samples = 0, attacks = 0;
    int overlaps = 0, turns = 0;   // frames with two players in one place; sharp turns at a run
    float inNet = 0;               // seconds that a keeper spent behind his line
    float seconds = 0;
    ViewRecord view;
    double millisecondsPerFrame = 0;
    std::size_t allocations = 0;   // in play
    std::map<PlayerActionType, int> actions;
    std::vector<std::string> events;
};

class MatchRunner {
public:
    MatchRunner();
    struct Fixture {
        int seed = 1, level1 = 12, level2 = 12;
    };
    MatchRecord Play(const Fixture& fixture);   // two sides of the computer that are alike

    // A new club, played by a thumb, against one of the career's rivals.
    struct CareerMatch {
        int seed = 1;
        InputType way = InputType::VirtualButtons;
        bool isLast = false;   // the last match of the career; else the first
    };
    MatchRecord Play(const CareerMatch& match);

private:
    MatchRecord Run(int seed, std::optional<InputType> thumb);
};

}   // namespace korvanta
