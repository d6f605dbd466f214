// Lets a thumb of fixed skill play every mini-game of the career, and tells how often it wins the star:
//   korvanta-games 40 [first seed]
// Ends with 1 when a game is not harder than the one of its kind before.
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <vector>

#include "bench/games/game_runner.h"
#include "game/modes/mini_games_master_list.h"

int main(int count, char** given) {
    using namespace korvanta;
    const int rounds = count > 1 ? std::max(1, std::atoi(given[1])) : 40, seed = count > 2 ? std::atoi(given[2]) : 1;
    GameRunner runner;
    std::map<MiniGameType, double> before;
    bool isGood = true;
    std::printf("%-30s %6s %6s %6s %6s %6s %8s %8s\n", "", "worst", "middle", "best", "star", "won, %", "skullies", "xp");
    for (const auto& row : MiniGamesMasterList::Instance().Entries()) {
        std::vector<int> scores;
        double skullies = 0, xp = 0;
        for (int i = 0; i < rounds; ++i) {
            const MiniGameResultData result = runner.Play(row, seed + i);
            scores.push_back(result.currentScore);
            skullies += result.skulliesAmount, xp += result.xpAmount;
        }
        std::ranges::sort(scores);
        const double won =
            100.0 * static_cast<double>(std::ranges::count_if(scores, [&](int score) { return score > row->starScore; })) / rounds;
        const auto last = before.find(row->miniGameType);
        const bool isHarder = last == before.end() || won < last->second;
        before[row->miniGameType] = won;
        isGood &= isHarder;
        std::printf("%c %-28s %6d %6d %6d %6d %6.0f %8.0f %8.0f\n", isHarder ? ' ' : '!', row->Id.c_str(), scores.front(),
                    scores[scores.size() / 2], scores.back(), row->starScore, won, skullies / rounds, xp / rounds);
    }
    return isGood ? 0 : 1;
}
