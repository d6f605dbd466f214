// Lets the computer play matches against itself, undrawn, and tells what soccer they were:
//   korvanta-soccer 200 [first seed] [LEVEL1 LEVEL2]
// Ends with 1 when a row is off what is wanted.
#include <cstdio>
#include <cstdlib>

#include "bench/soccer/match_record.h"
#include "bench/soccer/table.h"

int main(int count, char** words) {
    const auto number = [&](int place, int otherwise) { return count > place ? std::atoi(words[place]) : otherwise; };
    const int matches = number(1, 20), seed = number(2, 1);
    korvanta::MatchRunner runner;
    korvanta::Table table;
    for (int i = 0; i < matches; ++i) table.Add(runner.Play({.seed = seed + i, .level1 = number(3, 12), .level2 = number(4, 12)}));
    return table.Print() ? 0 : 1;
}
