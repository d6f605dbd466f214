#pragma once
#include <string>

#include "game/core/singleton.h"
#include "game/progress/rewards/prize_basic_ui_data.h"
#include "game/progress/vocabulary.h"

namespace korvanta {

// Shows prizes that have been granted.
class RewardsViewManager final : public Singleton<RewardsViewManager> {
public:
    // A dialog's prize leads the dialog on when its screen closes.
    void ShowPrizeScreen(RewardType rewardType, PrizeItemType prizeItemType, const std::string& id, int amount, int day);
    void ShowPlayerPrizeScreen(RewardType rewardType, const std::string& playerId);
    void ShowBoosterPackPrizeScreen(
        BoosterPackType only = BoosterPackType::None);   // the oldest such pack that was not given yet; None: all

    // Icon and name of a prize, for every screen that shows one
    static constexpr const char* DECORATION_PATH = "Emblems/Decorations/{0}";
    static PrizeBasicUIData GetPrizeBasicUIData(PrizeItemType prizeType, const std::string& amountOrId, bool smallIcon);
    static std::shared_ptr<Sprite> GetRewardIcon(PrizeItemType prizeItemType, const std::string& rewardId);
};

}   // namespace korvanta
