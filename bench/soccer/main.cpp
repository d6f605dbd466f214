// Lets the computer play matches against itself, undrawn, and tells what soccer they were:
//   korvanta-soccer 200 [first seed] [LEVEL1 LEVEL2] [--formations Defensive Offensive]
// Ends with 1 when a row is off what is wanted.
//   korvanta-soccer 20 --thumb buttons
// lets a beginner's thumb play a new club through the screen, and tells how often it wins; also with `swipes`. With
// `--career` the club has gained twelve levels, and meets rivals of the whole way. With
//   --thumb buttons --cup cup_metro 2 --club hobnax:12,…
// this line-up, keeper first, each with his level, meets a cup's rivals at the second difficulty; the long careers among the
// tests print such clubs. It tells how often a knockout is won.
#include <algorithm>
#include <array>
#include <cstdio>
#include <cstdlib>
#include <new>
#include <span>
#include <string>
#include <vector>

#include "bench/soccer/match_record.h"
#include "bench/soccer/table.h"
#include "engine/base/enums.h"
#include "engine/base/text.h"
#include "game/career/tournament_master_lists.h"
#include "game/data/save/user_data_info.h"
#include "game/squad/cards/player_properties.h"

void* operator new(std::size_t size) {
    ++korvanta::allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

namespace korvanta {

namespace {

// The words that follow an option, taken off the line.
std::vector<std::string> Take(std::vector<std::string>& words, std::string_view option, std::ptrdiff_t count) {
    const auto found = std::ranges::find(words, option);
    if (found == words.end()) return {};
    const auto end = found + 1 + std::min(count, words.end() - found - 1);
    std::vector<std::string> taken(found + 1, end);
    taken.resize(static_cast<std::size_t>(count));
    words.erase(found, end);
    return taken;
}

struct Wanted {
    int rival = 1;
    double least = 0, most = 100;   // wins, %
};

constexpr Wanted kEnds[] = {{1, 60, 100}, {52, 0, 20}};
constexpr Wanted kWay[] = {{1}, {6}, {12}, {13}, {19}, {25}, {26}, {30}, {35}, {40}, {41}, {44}, {48}, {49}, {52}};

bool PlayByThumb(MatchRunner& runner, MatchRunner::CareerMatch match, int matches, std::span<const Wanted> rivals) {
    bool isGood = true;
    Table table;
    const int seed = match.seed;
    for (const auto& [rival, least, most] : rivals) {
        int wins = 0, ours = 0, theirs = 0;
        for (int i = 0; i < matches; ++i) {
            match.rival = TournamentsTeamsMasterList::Instance().GetEntryByIndex(rival);
            match.seed = seed + i;
            const MatchRecord played = runner.Play(match);
            wins += played.goals[0] > played.goals[1];
            ours += played.goals[0], theirs += played.goals[1];
            table.Add(played);
        }
        const double share = 100.0 * wins / matches;
        const bool isAsWanted = share >= least && share <= most;
        isGood &= isAsWanted;
        std::printf("%c wins against rival %2d, %%                          %8.2f   %g to %g   goals %d : %d\n", isAsWanted ? ' ' : '!',
                    rival, share, least, most, ours, theirs);
        std::fflush(stdout);
    }
    isGood &= table.PrintShots();
    return table.PrintFaults() && isGood;
}

// Else strangers would play with average skills.
bool IsLineUp(const std::string& club) {
    const auto members = Split(club, ",");
    for (const auto& member : members) {
        const auto words = Split(member, ":");
        if (words.size() == 2 && std::atoi(words[1].c_str()) > 0 && PlayerPropertiesMasterList::Instance().GetEntryById(words[0])) continue;
        return std::printf("--club: %s is no player with his level, as hobnax:12\n", member.c_str()), false;
    }
    if (members.size() >= UserDataInfo::START_PLAYERS_AMOUNT) return true;
    return std::printf("--club takes at least %d players\n", UserDataInfo::START_PLAYERS_AMOUNT), false;
}

// Whoever loses once is out; a draw is played again.
bool PlayCup(MatchRunner& runner, MatchRunner::CareerMatch match, int matches, const std::string& cup, const std::string& difficulty) {
    auto& rows = TournamentsTeamsMasterList::Instance();
    const int seed = match.seed;
    double chance = 1;
    for (const auto& rival : rows.GetRivals(cup)) {
        match.rival = rows.GetEntryById(Format("{0}-{1}-{2}", cup, rival, difficulty));
        if (!match.rival) break;
        int won = 0, lost = 0, ours = 0, theirs = 0;
        for (int i = 0; i < matches; ++i) {
            match.seed = seed + i;
            const auto goals = runner.Play(match).goals;
            won += goals[0] > goals[1], lost += goals[0] < goals[1];
            ours += goals[0], theirs += goals[1];
        }
        chance *= won + lost ? static_cast<double>(won) / (won + lost) : 0.5;
        std::printf("%-20s won %3d, drawn %3d, lost %3d   goals %d : %d\n", rival.c_str(), won, matches - won - lost, lost, ours, theirs);
        std::fflush(stdout);
    }
    if (!match.rival) return std::puts("--cup takes one of the catalog's and a difficulty from 1 to 4"), false;
    std::printf("%s won without a defeat, %%   %.1f\n", cup.c_str(), 100 * chance);
    return true;
}

}   // namespace

}   // namespace korvanta

int main(int count, char** given) {
    using namespace korvanta;
    std::vector<std::string> words(given + 1, given + count);
    const auto thumb = Take(words, "--thumb", 1), formations = Take(words, "--formations", 2);
    const auto cup = Take(words, "--cup", 2), club = Take(words, "--club", 1);
    const bool isCareer = std::erase(words, "--career") > 0;
    const auto number = [&](std::size_t place, int otherwise) {
        return words.size() > place ? std::atoi(words[place].c_str()) : otherwise;
    };
    const int matches = std::max(1, number(0, 20)), seed = number(1, 1);
    if (!thumb.empty()) {
        if (thumb[0] != "buttons" && thumb[0] != "swipes") return std::puts("--thumb takes buttons or swipes"), 2;
        MatchRunner runner;
        MatchRunner::CareerMatch match{.seed = seed, .way = thumb[0] == "swipes" ? InputType::Swipes : InputType::VirtualButtons};
        if (!club.empty() && !IsLineUp(match.club = club[0])) return 2;
        if (!cup.empty()) return PlayCup(runner, match, matches, cup[0], cup[1]) ? 0 : 2;
        if (!isCareer) return PlayByThumb(runner, match, matches, kEnds) ? 0 : 1;
        match.levelsUp = 12;
        return PlayByThumb(runner, match, matches, kWay) ? 0 : 1;
    }
    if (isCareer || !cup.empty() || !club.empty()) return std::puts("--career, --cup and --club need a --thumb"), 2;
    std::array<MatchRunner::Side, 2> sides{{{.level = number(2, 12)}, {.level = number(3, 12)}}};
    for (std::size_t i = 0; i < formations.size(); ++i) {
        const auto alignment = EnumFromName<AlignmentType>(formations[i]);
        if (!alignment) return std::puts("--formations takes two of Balanced, Offensive and Defensive"), 2;
        sides[i].alignment = *alignment;
    }
    MatchRunner runner;
    Table table, slow;
    for (int i = 0; i < matches; ++i) {
        table.Add(runner.Play(MatchRunner::Fixture{.seed = seed + i, .sides = sides}));
        slow.Add(runner.Play(MatchRunner::Fixture{.seed = seed + i, .sides = sides, .framesPerSecond = 15}));
    }
    const bool isGood = table.Print();
    std::puts("  the same at 15 frames a second:");
    return slow.PrintFaults() && isGood ? 0 : 1;
}
