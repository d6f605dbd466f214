#include "game/progress/rewards_view_manager.h"

#include "engine/base/seam.h"
#include "engine/scene/routine.h"
#include "game/ui/dialog_manager.h"

namespace korvanta {

void RewardsViewManager::ShowPrizeScreen(RewardType rewardType, PrizeItemType, const std::string&, int, int) {
    SEAM("show the prize, and go on when the player closes it");
    auto* dialogs = rewardType == RewardType::DIALOG_REWARD ? DialogManager::Instance() : nullptr;
    if (dialogs) Delay(0, dialogs, [dialogs] { dialogs->OnPrizeScreenClosed(); });
}

}   // namespace korvanta
