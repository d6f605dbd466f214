#pragma once
#include <deque>
#include <filesystem>
#include <string>
#include <vector>

namespace korvanta {

// One visit to the game: a start of the program, and how it ends.
struct Visit {
    std::filesystem::path folder;
    int number = 0;
    int kill = 0;       // after so many deeds the game ends at once; 0: the player quits
    double pause = 0;   // until the next one, in seconds
    int matches = 5;    // that he wants to play
    unsigned seed = 1;
};

// What is written down from visit to visit: the only thing that outlives a killed game beside the game's own data.
struct Diary {
    struct Moment {
        double time = 0;   // of the visit's clock
        std::string account;
        bool isOfMatch = false;   // that was still being played: it counts when it is over
    };

    int lastMatch = 52;   // of the map: he wants to win it
    unsigned seed = 1;
    double seconds = 0;   // since the first start, by the clock on the wall
    int visits = 0, kills = 0, matches = 0, wins = 0;
    int won = 0;                      // matches of the map
    int seasons = 0;                  // won to the last prize
    int cups = 0;                     // won as knockouts, each difficulty for itself
    std::vector<std::string> curve;   // a row for each trophy
    std::deque<Moment> moments;       // how the account changed last, and the end of the visit
    bool isOver = false;

    static Diary Read(const std::filesystem::path& file);
    void Write(const std::filesystem::path& file) const;
};

}   // namespace korvanta
