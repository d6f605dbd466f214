/*
 * Picks the display for a prize by its kind: a player gets a popup, an opened pack the opening
 * screen, everything else the general prize screen. ShowPrizeScreen makes that choice and hands on
 * to the other two methods, which can also be called directly. When the pack screen does not come
 * up, the pack's content is granted and saved here instead.
 */
#include "game/progress/rewards/rewards_view_manager.h"

#include "game/app/main_menu_screen.h"
#include "game/data/login/user_data_manager.h"
#include "game/progress/rewards/prize_screen.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_properties.h"
#include "game/store/booster_pack_content.h"
#include "game/store/booster_pack_manager.h"
#include "game/store/packs/booster_pack_screen.h"
#include "game/store/packs/player_reward_popup.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

void RewardsViewManager::ShowPrizeScreen(RewardType rewardType, PrizeItemType prizeItemType, const std::string& id, int amount, int day) {
    if (prizeItemType == PrizeItemType::PLAYER) return ShowPlayerPrizeScreen(rewardType, id);
    // A dialog's pack waits in a slot; all others have been opened.
    if (rewardType != RewardType::DIALOG_REWARD && RewardsDataManager::IsBoosterPack(prizeItemType))
        return ShowBoosterPackPrizeScreen(RewardsDataManager::ConvertPrizeItemTypeToBoosterPackType(prizeItemType));
    PrizeScreen::Show(rewardType, prizeItemType, id, amount, day);
    auto* menu = NorlUIManager::Instance()->GetActiveGUIComponent<MainMenuScreen>(MainMenuScreen::GUIName);
    // A pack that gets this far came from a dialog and waits in a slot, so the main menu has to
    // redraw its slots if it is active.
    if (menu && RewardsDataManager::IsBoosterPack(prizeItemType)) menu->RefreshSlots();
}

void RewardsViewManager::ShowPlayerPrizeScreen(RewardType rewardType, const std::string& playerId) {
    const auto player = PlayerPropertiesMasterList::Instance().GetEntryById(playerId);
    // An id that the master list does not know shows nothing.
    if (player) PlayerRewardPopup::Show(std::make_shared<PlayerDataProps>(player->Id, player->appearanceId), rewardType);
}

void RewardsViewManager::ShowBoosterPackPrizeScreen(BoosterPackType only) {
    if (BoosterPackScreen::Show(only)) return;
    // Without a screen nobody would ever get what is in it.
    auto& packs = *BoosterPackManager::Instance();
    if (const auto content = packs.GetNextOpenedPack(only)) packs.GrantOpenedPack(*content);
    UserDataManager::Instance().Save();
}

}   // namespace korvanta
