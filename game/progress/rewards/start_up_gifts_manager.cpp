/*
 * Grants gifts as soon as their list arrives and shows them later from two queues, one of gifts
 * and one of the current gift's prizes. ShowNextPrize takes from the prize queue and, when that is
 * empty, turns to ShowNextGift, which fills it again and opens the gift's message. Closing the
 * message calls ShowNextPrize for the first prize. Granting and showing have separate marks in
 * LocalStorage, so a gift that was granted but not yet shown can still be shown after a restart.
 */
#include "game/progress/rewards/start_up_gifts_manager.h"

#include "engine/canvas/text_layout.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/storage/local_storage.h"
#include "game/identity/icon_factory.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/progress/rewards/rewards_view_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"

namespace korvanta {

// With id 7 the two marks are ClaimedStartupGift_7 and ShowedStartupGift_7.
static std::string Key(const char* prefix, const StartupGiftInfo& gift) { return prefix + ToText(gift.id); }

void StartUpGiftsManager::SetStartupGiftInfo(const std::vector<StartupGiftInfo>& info) {
    startupGifts.assign(info.begin(), info.end());
    currentPrizesList.clear();
    auto& store = LocalStorage::Instance();
    for (auto& gift : startupGifts) {
        const std::string claimed = Key(GIFT_CLAIMED_KEY_PREFIX, gift);
        if (store.HasKey(claimed)) continue;
        // Taken by reference, so a ball changed into coins is also changed in the queue that is
        // shown later.
        for (auto& prize : gift.gifts) {
            prize = RewardsDataManager::ForThisClub(prize);   // as it will be shown
            RewardsDataManager::Instance().AddReward(prize.type, prize.id, prize.amount);
        }
        // The mark reaches the disk with the prizes, not before: whatever ends the game here, the gift is given once.
        store.SetInt(claimed, 1);
        UserDataManager::Instance().Save();
        store.Save();   // also when no prize has changed the profile
    }
}

bool StartUpGiftsManager::ShowNextGift() {
    if (startupGifts.empty()) return false;
    auto& store = LocalStorage::Instance();
    while (!startupGifts.empty()) {
        // A copy, since pop_front destroys the entry it was read from.
        const StartupGiftInfo gift = startupGifts.front();
        startupGifts.pop_front();
        const std::string showed = Key(GIFT_SHOWED_KEY_PREFIX, gift);
        if (store.HasKey(showed)) continue;
        store.SetInt(showed, 1);
        store.Save();
        currentPrizesList.assign(gift.gifts.begin(), gift.gifts.end());
        ShowMessage(gift);
        return true;
    }
    return true;
}

void StartUpGiftsManager::ShowMessage(const StartupGiftInfo& gift) {
    auto* popups = NorlUIMsgBoxManager::Instance();
    // The gift's prizes are queued already, so without a popup manager the message is skipped and
    // the next ShowNextPrize goes on with them.
    if (!popups) return;
    const std::string picture = gift.rewardImage.empty() ? "giftIcon" : gift.rewardImage;
    popups->ShowPopup({.name = "StartupGiftMessage",
                       .title = engine::EscapeMarkup(gift.msg),
                       .text = engine::EscapeMarkup(gift.submsg),
                       .icon = Ask(&IconFactory::GetIcon, picture),
                       .onClose = {this, [this](NorlUIMsgBox*, MsgBoxResult) { ShowNextPrize(); }}});
}

bool StartUpGiftsManager::ShowNextPrize() {
    if (currentPrizesList.empty()) return ShowNextGift();
    const Prize prize = currentPrizesList.front();
    currentPrizesList.pop_front();
    RewardsViewManager::Instance().ShowPrizeScreen(RewardType::START_UP_GIFT, prize.type, prize.id, prize.amount, 0);
    return true;
}

}   // namespace korvanta
