#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "game/data/save/user_data_info.h"

// Scouts offer 25 players on a grid of five rows: good ones around the edge, better ones within, a star in the middle.
namespace korvanta {

class PlayerDataProps;

constexpr int kScoutingOffers = 25;

std::vector<ScoutingItem> DrawScoutingOffers(int userLevel);   // by place; empty when the catalog has too few players
void RenewScoutingOffers(UserDataInfo& profile);               // without a new list the old one stays
std::shared_ptr<PlayerDataProps> MakeOfferedCard(const ScoutingItem& offer);
std::string GetTeamOfOffered(const PlayerDataProps& card);   // whose shirt he wears until he joins: a club of his ground

// The places that a roll passes, in its order, without those already taken: free ones run around the edge.
std::vector<int> GetScoutingRound(bool isFree, const std::vector<std::int32_t>& taken);
// How long the light stays on each place of a roll that runs fast for so many seconds, then ever more slowly.
std::vector<float> GetScoutingSteps(float fastSeconds);

}   // namespace korvanta
