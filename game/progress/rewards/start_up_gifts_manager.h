#pragma once
#include <deque>
#include <vector>

#include "game/core/singleton.h"
#include "game/progress/rewards/gift_records.h"

namespace korvanta {

// The gifts that the server or the game itself has for the player at the start. Each is given once and shown once on a device:
// given when it comes, shown when the main menu asks for it, its message first and then prize by prize.
class StartUpGiftsManager final : public SceneSingleton<StartUpGiftsManager> {
public:
    static constexpr const char* GIFT_CLAIMED_KEY_PREFIX = "ClaimedStartupGift_";
    static constexpr const char* GIFT_SHOWED_KEY_PREFIX = "ShowedStartupGift_";

    void SetStartupGiftInfo(const std::vector<StartupGiftInfo>& info);   // in place of those that still wait to be shown
    bool HasGifts() const { return !startupGifts.empty() || !currentPrizesList.empty(); }
    bool ShowNextGift();    // false when there is none; those that were shown before pass silently
    bool ShowNextPrize();   // of the gift that is shown, else the next gift

private:
    void ShowMessage(const StartupGiftInfo& gift);

    std::deque<StartupGiftInfo> startupGifts;
    std::deque<Prize> currentPrizesList;
};

}   // namespace korvanta
