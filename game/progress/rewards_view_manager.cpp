/*
 * Chooses how a won prize is shown: booster packs get their own screen, where the next opened pack
 * is granted and the profile saved, unless they come from a dialog.
 */
#include "game/progress/rewards_view_manager.h"

#include "engine/base/seam.h"
#include "engine/scene/routine.h"
#include "game/data/login/user_data_manager.h"
#include "game/progress/rewards_data_manager.h"
#include "game/store/booster_pack_content.h"
#include "game/store/booster_pack_manager.h"
#include "game/ui/dialog_manager.h"

namespace korvanta {

void RewardsViewManager::ShowPrizeScreen(RewardType rewardType, PrizeItemType prizeItemType, const std::string&, int, int) {
    if (rewardType != RewardType::DIALOG_REWARD && RewardsDataManager::IsBoosterPack(prizeItemType)) return ShowBoosterPackPrizeScreen();
    SEAM("show the prize, and go on when the player closes it");
    auto* dialogs = rewardType == RewardType::DIALOG_REWARD ? DialogManager::Instance() : nullptr;
    // A dialog prize comes this way even when it is a pack, so that the dialog can go on; it is
    // told through Delay, not inside this call.
    if (dialogs) Delay(0, dialogs, [dialogs] { dialogs->OnPrizeScreenClosed(); });
}

void RewardsViewManager::ShowBoosterPackPrizeScreen() {
    SEAM("opens the pack before the player's eyes, and gives what is in it when he closes the screen");
    auto& packs = *BoosterPackManager::Instance();
    // No opened pack means nothing to grant, but the save below still runs.
    if (const auto content = packs.GetNextOpenedPack()) packs.GrantOpenedPack(*content);
    UserDataManager::Instance().Save(false);
}

}   // namespace korvanta
