/*
 * Carries out the purchases of the shop's offers on the user's data. Each sale checks first
 * whether it may go ahead, then hands out the goods, notes what must be remembered and saves.
 * Weekly offers and the offered player are paid for here through Pay, and a refusal leaves before
 * anything is granted. Weekly purchases are remembered in LocalStorage under a key for offer and
 * week, bundles in the user's profile.
 */
#include "game/store/shop/offer_sales.h"

#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/data/storage/local_storage.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_properties.h"
#include "game/store/pack_offers.h"
#include "game/store/shop_master_lists.h"
#include "game/store/wallet.h"

namespace korvanta {

// --- once a week ---

// The same wherever the device is by then, and in whatever language.
static std::string PurchaseRecord(const WeeklyOffersEntry& week, const WeeklyOffersEntry& offer) {
    // With the start of the week in the key, an offer that returns under the same id in another
    // week counts as unsold again.
    return Format("{0}_{1}", offer.Id, week.StartDate.ToUtc().ToText());
}

bool IsWeeklyOfferSold(const WeeklyOffersEntry& week, const WeeklyOffersEntry& offer) {
    // An unlimited offer never counts as sold. For the others a missing record reads as 0, which
    // means unsold.
    return !offer.Unlimited && LocalStorage::Instance().GetInt(PurchaseRecord(week, offer), 0) == 1;
}

bool IsForSale(const WeeklyOffersEntry& week, const WeeklyOffersEntry& offer) {
    return !IsWeeklyOfferSold(week, offer) && RewardsDataManager::IsOfUse(offer.RewardType, offer.RewardId);
}

bool BuyWeeklyOffer(const WeeklyOffersEntry& week, const WeeklyOffersEntry& offer) {
    auto& user = UserDataManager::Instance();
    // The order matters: Pay runs last, so an offer that is sold or of no use costs nothing. False
    // therefore covers those two cases as well as too little money.
    if (!IsForSale(week, offer) || !Pay(*user.UserDataInfo(), PriceIn(offer.CurrencyType, offer.Price))) return false;
    if (!offer.Unlimited) LocalStorage::Instance().SetInt(PurchaseRecord(week, offer), 1);
    if (offer.RewardType == PrizeItemType::GEMS) user.UserDataInfo()->boughtHardCurrency = true;
    RewardsDataManager::Instance().AddReward(offer.RewardType, offer.RewardId, offer.Amount);
    user.Save();
    return true;
}

// --- the player of the moment ---

bool IsForSale(const TimeLimitedOffersEntry& offer) { return RewardsDataManager::IsOfUse(PrizeItemType::PLAYER, offer.RewardId); }

std::shared_ptr<PlayerDataProps> BuyOfferedPlayer(const TimeLimitedOffersEntry& offer) {
    auto& user = UserDataManager::Instance();
    const auto player = PlayerPropertiesMasterList::Instance().GetEntryById(offer.RewardId);
    // An unknown player id is refused before Pay is reached, so nobody pays for a player who
    // cannot be found.
    if (!player || !IsForSale(offer) || !Pay(*user.UserDataInfo(), {.gems = offer.Price})) return nullptr;
    auto& squad = *user.UserDataTeamPlayers();
    auto card = squad.GetPlayerData(player->Id);
    // A new card is made only for a player the club lacks. Otherwise its existing card goes to
    // AddPlayer, and in both cases that same card is returned for showing.
    if (!card) card = std::make_shared<PlayerDataProps>(player->Id, player->appearanceId);
    squad.AddPlayer(card);   // whom the club has already gains experience
    user.Save();
    return card;
}

// --- the bundle ---

bool TakePackOffer(const PacksOffersEntry& offer) {
    auto& user = UserDataManager::Instance();
    UserDataInfo& profile = *user.UserDataInfo();
    // Must come before the rewards: a bundle already marked in the profile is refused here, and so
    // a repeated call grants nothing twice.
    if (IsPackAcquired(profile, offer.packOfferType)) return false;
    RewardsDataManager::Instance().AddStarterPackReward(offer);
    // A bundle without daily gems leaves no entry in the list of gifts.
    if (offer.dailyGiftGems > 0) profile.packsDailyGifts.push_back(PackDailyGift(offer.dailyGiftDuration, offer.dailyGiftGems));
    AddPackAcquired(profile, offer.packOfferType);
    user.Save(true);
    return true;
}

}   // namespace korvanta
