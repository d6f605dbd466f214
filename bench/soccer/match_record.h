#pragma once
#include <array>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "bench/soccer/view_record.h"
#include "game/core/engine.h"
#include "game/match/players/player_action.h"
#include "game/match/vocabulary.h"
#include "game/squad/vocabulary.h"

namespace korvanta {

class TournamentsTeamsEntry;

inline std::size_t allocations = 0;   // since the start, where the program counts them

// What one match was like, in numbers.
struct MatchRecord {
    std::array<int, 2> goals{}, passes{}, passesArrived{};
    int shots = 0, onTarget = 0;   // that the keeper, a post or the net had to stop
    struct Tries {
        int shots = 0, goals = 0;
    } plainShots, superKicks;      // of the human's side; super kicks of a full meter
    int changes = 0;               // of the side that has the ball
    float longestForgotten = 0;    // a loose ball that nobody runs to, in seconds
    double crowd = 0, swarm = 0;   // sums over samples: players near the ball; samples with more than three
    double depth = 0, width = 0, atHome = 0, toMate = 0;
    int samples = 0, attacks = 0;
    int overlaps = 0, turns = 0;   // frames with two players in one place; sharp turns at a run
    int tacklesThrough = 0;        // that went through somebody who stood
    float inNet = 0;               // seconds that a keeper spent behind his line
    int passesBeforeGoals = 0;     // of the moves that led to them
    // The worst of the ball: metres a second; seconds beside somebody who does not get it; seconds in a net, uncounted
    float fastestBall = 0, besideBall = 0, ballInNet = 0;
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
    struct Side {
        int level = 12;
        AlignmentType alignment = AlignmentType::Balanced;
    };
    struct Fixture {
        int seed = 1;
        std::array<Side, 2> sides{};
        int framesPerSecond = 60;
    };
    MatchRecord Play(const Fixture& fixture);   // two sides of the computer that are alike

    // A club, played by a thumb, against one of the career's rivals.
    struct CareerMatch {
        int seed = 1;
        InputType way = InputType::VirtualButtons;
        std::shared_ptr<TournamentsTeamsEntry> rival;
        int levelsUp = 0;   // that a new club has gained
        std::string club;   // or the line-up with its levels: "hobnax:12,…", keeper first
    };
    MatchRecord Play(const CareerMatch& match);

private:
    struct Run {
        int seed = 1;
        std::optional<InputType> thumb;
        int framesPerSecond = 60;
    };
    MatchRecord Play(const Run& run);
};

}   // namespace korvanta
