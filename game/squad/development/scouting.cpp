#include "game/squad/development/scouting.h"

#include <algorithm>
#include <array>
#include <numeric>

#include "engine/base/random.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/mini_json_utils.h"
#include "game/core/string_util.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_level_progress.h"
#include "game/squad/cards/player_properties.h"
#include "game/squad/scouting_master_list.h"

namespace korvanta {

namespace {

// Clockwise from the upper left corner
constexpr std::array kEdge{0, 1, 2, 3, 4, 9, 14, 19, 24, 23, 22, 21, 20, 15, 10, 5};
constexpr int kStar = 12;

struct Wish {
    PlayerQuality quality;
    int minXP, maxXP;   // the latter excluded
};

std::vector<ScoutingItem> Draw(const Wish& wish, std::size_t amount) {
    std::vector<ScoutingItem> pool;
    for (const auto& row : PlayerPropertiesMasterList::Instance().Entries())
        if (row->collectableType != CollectableTypes::NO_BOOSTER && row->playerQuality == wish.quality) {
            pool.emplace_back(row->Id, wish.minXP, wish.maxXP);
            // The star may be better than the range says: then he is at his quality's first level.
            pool.back().absXP = PlayerLevelProgressMasterList::Instance().CapAbsXPByQuality(wish.quality, pool.back().absXP);
        }
    if (pool.size() < amount) return {};
    for (std::size_t i = 0; i < amount; ++i) std::swap(pool[i], pool[Random::Range(static_cast<int>(i), static_cast<int>(pool.size()))]);
    pool.resize(amount);
    return pool;
}

}   // namespace

std::vector<ScoutingItem> DrawScoutingOffers(int userLevel) {
    const auto& rows = ScoutingMasterList::Instance().Entries();
    if (rows.empty()) return {};
    const ScoutingEntry& row = *rows[Clamp(userLevel - 1, 0, static_cast<int>(rows.size()) - 1)];
    auto good = Draw({row.freeQuality, row.freeMinXP, row.freeMaxXP}, kEdge.size());
    auto better = Draw({row.premiumQuality, row.premiumMinXP, row.premiumMaxXP}, kScoutingOffers - kEdge.size() - 1);
    const auto star = Draw({row.featureQuality, row.premiumMinXP, row.premiumMaxXP}, 1);
    if (good.empty() || better.empty() || star.empty()) return {};
    std::vector<ScoutingItem> offers;
    for (int place = 0; place < kScoutingOffers; ++place) {
        auto& from = std::ranges::count(kEdge, place) > 0 ? good : better;
        if (place == kStar) offers.push_back(star.front());
        else offers.push_back(from.back()), from.pop_back();
    }
    return offers;
}

void RenewScoutingOffers(UserDataInfo& profile) {
    auto offers = DrawScoutingOffers(profile.userLevel);
    if (offers.empty()) return;
    profile.scoutingPrizes = std::move(offers);
    profile.scoutingOutItems.clear();
}

// He comes with a little more experience than he is offered for, which may lift him one level. All that goes without the
// reports that missions count.
std::shared_ptr<PlayerDataProps> MakeOfferedCard(const ScoutingItem& offer) {
    const auto row = PlayerPropertiesMasterList::Instance().GetEntryById(offer.playerId);
    if (!row) return nullptr;
    auto card = std::make_shared<PlayerDataProps>(row->Id, row->appearanceId);
    card->absXP = offer.absXP;
    const auto& levels = PlayerLevelProgressMasterList::Instance();
    card->absLevel = levels.GetAbsLevelFromAbsXP(card->quality, offer.absXP);
    if (card->HasReachedMaxLevel()) return card;
    const int next = levels.GetRequiredAbsXPForLevel(card->quality, card->absLevel);
    card->absXP += card->absLevel;
    if (card->absXP < next) return card;
    ++card->absLevel;
    if (card->HasReachedMaxLevel()) card->absXP = levels.GetRequiredAbsXPForLevel(card->quality, card->absLevel);
    return card;
}

std::string GetTeamOfOffered(const PlayerDataProps& card) {
    const auto row = PlayerPropertiesMasterList::Instance().GetEntryById(card.playerId);
    const std::string cup = "cup_" + (row ? MiniJSONUtils::GetString(row->playerPropsDic, "AlbumCategory", "") : std::string());
    std::vector<std::string> teams;
    for (const auto& match : TournamentsTeamsMasterList::Instance().Entries())
        if (match->Difficulty == 1 && SameId(match->TournamentId, cup)) teams.push_back(match->TeamId);
    return teams.empty() ? "" : teams[card.playerId.size() % teams.size()];
}

std::vector<int> GetScoutingRound(bool isFree, const std::vector<std::int32_t>& taken) {
    std::vector<int> all(kScoutingOffers), edge(kEdge.begin(), kEdge.end());
    std::iota(all.begin(), all.end(), 0);
    for (auto* round : {&all, &edge}) std::erase_if(*round, [&taken](int place) { return std::ranges::count(taken, place) > 0; });
    return isFree && all.size() > 1 ? edge : all;   // the last one is found by every roll
}

std::vector<float> GetScoutingSteps(float fastSeconds) {
    constexpr float kShortest = 0.1f, kLongest = 0.81f;
    std::vector<float> steps(static_cast<std::size_t>(fastSeconds / kShortest), kShortest);
    for (float stay = kShortest * 1.1f; stay < kLongest; stay *= 1.1f) steps.push_back(stay);
    return steps;
}

}   // namespace korvanta
