#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/core/singleton.h"
#include "game/progress/vocabulary.h"
#include "game/store/vocabulary.h"

namespace korvanta {

class PacksOffersEntry;
class PlayerDataProps;
class TournamentsTeamsEntry;

// Something that the last won match gave, for the result screens.
struct RecentMatchRewards {
    PrizeItemType prizeType = PrizeItemType::NONE;
    std::string amountOrId;   // empty for a pack out of a bag
    bool oneTime = false;
};

// Grants prizes of every kind to the player's club. Whoever calls it saves the profile.
class RewardsDataManager final : public Singleton<RewardsDataManager> {
public:
    void AddReward(PrizeItemType prizeItemType, int amountOrId, RewardType rewardType);   // a prize given by a number
    void AddReward(PrizeItemType prizeItemType, std::string_view amountOrId);             // or by a text: "250", "ball7"
    void AddReward(PrizeItemType prizeItemType, std::string_view id, int amount);         // the thing with that id, else so many

    void AddPlayer(const std::shared_ptr<PlayerDataProps>& card);   // whom the club has at his last level brings his selling price
    static bool IsOfUse(PrizeItemType type, std::string_view id);   // not what the club has, and what a second one adds nothing to
    static Prize ForThisClub(Prize prize);                          // coins in place of a ball that it has already

    // Into a free slot, or opened at once: then the opening screen gives what is in it, unless the content is assigned here.
    void OpenBoosterPack(BoosterPackType boosterPackType, bool forSlots, bool assignContent = false);
    void AssignBoosterPackContentToUser(const BoosterPackContent& packContent);
    void AddStarterPackReward(const PacksOffersEntry& packEntry);

    void AddMatchRewards();   // after a won match of a cup
    static bool CalculateProbability(float chance);

    static BoosterPackType ConvertPrizeItemTypeToBoosterPackType(PrizeItemType type);   // Free for what is no pack
    static PrizeItemType ConvertBoosterPackTypeToPrizeItemType(BoosterPackType type);
    static bool IsBoosterPack(PrizeItemType type);

    std::vector<RecentMatchRewards> recentMatchRewards;   // what was given once comes last

private:
    void AddDropBag(const std::string& bagId);
    void AddOneTimeReward(const TournamentsTeamsEntry& match);
};

}   // namespace korvanta
