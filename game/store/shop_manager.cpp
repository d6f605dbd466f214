/*
 * Sells one row of the shop in a single pass: it checks that the row is priced in gems and names
 * something that can be given, takes the price, grants the coins or the pack, saves, and only then
 * calls back.
 */
#include "game/store/shop_manager.h"

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "game/core/audio_manager.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/progress/rewards/rewards_view_manager.h"
#include "game/store/booster_packs_master_list.h"
#include "game/store/shop_master_lists.h"
#include "game/store/wallet.h"

namespace korvanta {

void ShopManager::Buy(const std::shared_ptr<ShopEntry>& entry, const Callback<bool, std::shared_ptr<ShopEntry>>& callback) {
    if (entry->CurrencyType != CurrencyType::HARD_CASH) return Log::Info("Nothing in the shop is sold for skullies: {0}", entry->Id);
    // A row fills at most one of these two, by its category: COINS with the reward "500" gives
    // coins = 500 and no pack. A row of another category leaves both empty and ends below, before
    // any payment.
    const auto coins = entry->ShopCategory == ShopCategory::COINS ? ParseInteger(entry->Reward) : std::nullopt;
    const auto pack =
        entry->ShopCategory == ShopCategory::BOOSTER_PACK ? BoosterPacksMasterList::Instance().GetEntryById(entry->Reward) : nullptr;
    // No price is taken for what cannot be given.
    if (!coins && !pack) return Log::Error("The shop's {0} sells nothing that exists: {1}", entry->Id, entry->Reward);

    auto& users = UserDataManager::Instance();
    Log::Info("HARD_CASH {0}", entry->Id);
    // When this ends the purchase, callback is not called at all, so a caller must not wait for a
    // false.
    if (!Pay(*users.UserDataInfo(), {.gems = entry->Price})) return;
    PlaySound(SndId::Purchase);
    auto& rewards = RewardsDataManager::Instance();
    if (pack) {
        rewards.OpenBoosterPack(pack->packType, false);
    } else {
        rewards.AddReward(PrizeItemType::SKULLIES, static_cast<int>(*coins), RewardType::GENERIC);
        // Has to follow AddReward: a top bar counter answers this event only while a gain is
        // already waiting.
        Post(EvnShowFlyingObjects{.flyingObjectType = FlyingObjectTypes::SKULLIES}, this);
    }
    users.Save(true);   // before anything is shown: price and goods reach the disk together
    if (pack) RewardsViewManager::Instance().ShowBoosterPackPrizeScreen();
    callback(true, entry);
}

}   // namespace korvanta
