#pragma once
#include <optional>
#include <string>
#include <utility>
#include <vector>

// What a sensible coach reads off his cards.
namespace korvanta {

// Who should come in for whom; none when the team is as good as it can be.
std::optional<std::pair<std::string, std::string>> FindBetterPlayer();

// Who grows, and by what: somebody of the team, by cards that nobody needs and by cans.
struct GrowthPlan {
    std::string target;
    std::vector<std::string> helpers;
    std::vector<int> cans;   // by size
};
std::optional<GrowthPlan> FindGrowth();
std::string FindStudent();   // for the gym; empty for nobody

float GetTeamStrength();   // 0 to 1, of the seven who play

}   // namespace korvanta
