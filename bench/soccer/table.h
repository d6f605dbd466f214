#pragma once
#include <vector>

#include "bench/soccer/match_record.h"

namespace korvanta {

// All matches together, row by row beside what is wanted.
class Table {
public:
    void Add(MatchRecord match) { matches.push_back(std::move(match)); }
    bool Print() const;         // whether all is as wanted
    bool PrintShots() const;    // of a thumb: whether a full meter pays
    bool PrintFaults() const;   // only the rows of what no ball does

private:
    std::vector<MatchRecord> matches;
};

}   // namespace korvanta
