#pragma once
#include <array>
#include <memory>
#include <vector>

#include "game/squad/vocabulary.h"

// A player grows by what the club gives up for him: other cards, and cans of experience. At the highest level of his quality
// he evolves: he begins anew at the first level of the next.
namespace korvanta {

class PlayerDataProps;

struct Sacrifice {
    std::vector<std::shared_ptr<PlayerDataProps>> cards;
    std::array<int, 3> cans{};   // how many of each size
    bool IsEmpty() const { return cards.empty() && cans == std::array<int, 3>{}; }
};

struct UpgradeResult {
    int absLevel = 0, absXP = 0;
    int price = 0;              // skullies, for all experience that is offered
    bool willBeMaxed = false;   // more would be lost
};
bool IsStillThere(const PlayerDataProps& target, const Sacrifice& sacrifice);   // another device may have used some up meanwhile
UpgradeResult GetUpgradeResult(const PlayerDataProps& target, const Sacrifice& sacrifice);
bool TakesEveryKeeper(const Sacrifice& sacrifice);                   // a club keeps one
void Upgrade(PlayerDataProps& target, const Sacrifice& sacrifice);   // it must have been paid

int GetEvolutionSlots(PlayerQuality quality);   // how many cards it takes; 0: he cannot evolve
int GetEvolutionPrice(PlayerQuality quality);
bool HelpsToEvolve(const PlayerDataProps& target, const PlayerDataProps& card);
void Evolve(PlayerDataProps& target, const Sacrifice& sacrifice);   // it must have been paid

}   // namespace korvanta
