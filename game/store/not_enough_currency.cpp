#include "game/store/not_enough_currency.h"

#include <cmath>
#include <string>

#include "engine/base/text.h"
#include "engine/scene/resources.h"
#include "game/core/audio_manager.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/rewards_data_manager.h"
#include "game/store/wallet.h"
#include "game/ui/norl_ui_localization.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/norl_ui_msg_box_manager.h"

namespace korvanta {

// "Skullies" or "Gems", as the tables of texts call them
static void ShowWayToShop(const std::string& currency, const char* icon) {
    const std::string missing = "Missing" + currency;
    auto& texts = NorlUILocalization::Instance();
    auto* popup = NorlUIMsgBoxManager::Instance()->ShowPopup({.name = "NotEnoughCurrency",
                                                              .title = texts.GetText("ShopScreen", currency, currency),
                                                              .text = texts.GetText("Currencies", missing, currency),
                                                              .icon = engine::Resources::Load<engine::Sprite>(icon),
                                                              .onClose = [](NorlUIMsgBox*, MsgBoxResult result) {
                                                                  if (result == MsgBoxResult::Yes)
                                                                      NorlUIManager::Instance()->ExecuteTransition({.name = "shopscreen"});
                                                              }});
    if (popup) popup->SetOkText(texts.GetText("Currencies", "ToShop", "Shop"));
}

static void BuySkullies(int skullies, int gems) {
    auto& user = UserDataManager::Instance();
    if (!Pay(*user.UserDataInfo(), {.gems = gems})) return;
    RewardsDataManager::Instance().AddReward(PrizeItemType::SKULLIES, skullies, RewardType::GENERIC);
    user.SaveUserLocal();
    Post(EvnShowFlyingObjects(FlyingObjectTypes::SKULLIES));
    AudioManager::Instance()->PlaySound(SndId::Purchase);
}

void NotEnoughCurrency::ShowForGems() { ShowWayToShop("Gems", "Sprites/Icons/gem"); }

void NotEnoughCurrency::ShowForSkullies(int price) {
    const auto& profile = *UserDataManager::Instance().UserDataInfo();
    const int aGem = GameConstantsMasterList::Instance().GetInt32("GemsToSkullies", 0);
    const int gems =
        aGem > 0 ? static_cast<int>(std::ceil(static_cast<float>(price - profile.softCurrency) / static_cast<float>(aGem))) : 0;
    if (gems < 1 || profile.hardCurrency <= gems) return ShowWayToShop("Skullies", "Sprites/Icons/coin");
    auto& texts = NorlUILocalization::Instance();
    auto* popup = NorlUIMsgBoxManager::Instance()->ShowPopup(
        {.name = "NotEnoughCurrency",
         .title = texts.GetText("ShopScreen", "Skullies", "Skullies"),
         .text = engine::Format("{0} <sprite=coin> {1}", texts.GetText("Currencies", "Exchange", "You get"), gems * aGem),
         .icon = engine::Resources::Load<engine::Sprite>("Sprites/Icons/coin"),
         .onClose = [gems, aGem](NorlUIMsgBox*, MsgBoxResult result) {
             if (result == MsgBoxResult::Yes) BuySkullies(gems * aGem, gems);
         }});
    if (popup) popup->SetOkText(engine::Format("<sprite=gem> {0}", gems));
}

}   // namespace korvanta
