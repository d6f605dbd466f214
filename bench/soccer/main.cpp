// Lets the computer play matches against itself, undrawn, and tells what soccer they were:
//   korvanta-soccer 200 [first seed] [LEVEL1 LEVEL2]
// Ends with 1 when a row is off what is wanted.
//   korvanta-soccer 20 --thumb buttons
// lets a beginner's thumb play a new club through the screen, and tells how often it wins; also with `swipes`.
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <new>
#include <string>
#include <vector>

#include "bench/soccer/match_record.h"
#include "bench/soccer/table.h"

void* operator new(std::size_t size) {
    ++korvanta::allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

namespace korvanta {

static int PlayByThumb(MatchRunner& runner, InputType way, int matches, int seed) {
    bool isGood = true;
    for (const bool isLast : {false, true}) {
        int wins = 0, ours = 0, theirs = 0;
        for (int i = 0; i < matches; ++i) {
            const MatchRecord match = runner.Play(MatchRunner::CareerMatch{.seed = seed + i, .way = way, .isLast = isLast});
            wins += match.goals[0] > match.goals[1];
            ours += match.goals[0], theirs += match.goals[1];
        }
        const double share = 100.0 * wins / matches;
        const bool isAsWanted = isLast ? share < 20 : share >= 60;
        isGood &= isAsWanted;
        std::printf("%c wins against the %s rivals, %%   %6.1f   %s   goals %d : %d\n", isAsWanted ? ' ' : '!', isLast ? "last" : "first",
                    share, isLast ? "under 20" : "60 or more", ours, theirs);
    }
    return isGood ? 0 : 1;
}

}   // namespace korvanta

int main(int count, char** given) {
    using namespace korvanta;
    std::vector<std::string> words(given + 1, given + count);
    std::string thumb;
    if (const auto found = std::ranges::find(words, "--thumb"); found != words.end()) {
        thumb = found + 1 != words.end() ? found[1] : "";
        if (thumb != "buttons" && thumb != "swipes") return std::puts("--thumb takes buttons or swipes"), 2;
        words.erase(found, found + 2);
    }
    const auto number = [&](std::size_t place, int otherwise) {
        return words.size() > place ? std::atoi(words[place].c_str()) : otherwise;
    };
    const int matches = std::max(1, number(0, 20)), seed = number(1, 1);
    MatchRunner runner;
    if (!thumb.empty()) return PlayByThumb(runner, thumb == "swipes" ? InputType::Swipes : InputType::VirtualButtons, matches, seed);
    Table table;
    for (int i = 0; i < matches; ++i)
        table.Add(runner.Play(MatchRunner::Fixture{.seed = seed + i, .level1 = number(2, 12), .level2 = number(3, 12)}));
    return table.Print() ? 0 : 1;
}
