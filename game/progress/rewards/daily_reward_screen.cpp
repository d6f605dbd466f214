#include "game/progress/rewards/daily_reward_screen.h"

#include "engine/base/clock.h"
#include "engine/base/enums.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/core/pool.h"
#include "game/data/catalog/daily_rewards_entry.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_session_data.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/progress/rewards/rewards_view_manager.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

// --- one day ---

void DailyRewardItem::Describe(Fields<DailyRewardItem>& f) {
    using D = DailyRewardItem;
    f("dayText", &D::dayText).Required(), f("labelValue", &D::labelValue).Required();
    f("iconImage", &D::iconImage).Required(), f("layout", &D::layout).Required();
    f("today", &D::today).Required(), f("content", &D::content).Required();
    f("fullNames", &D::fullNames);
}

void DailyRewardItem::Init(const DailyRewardsEntry& entry, bool claimed, bool current) {
    layout->LoadFromLayout(claimed ? "CLAIMED" : "ACTIVE");
    today->SetActive(current);
    content->alpha = claimed ? 0.5f : 1;
    waitsForTick = current;
    accumTime = 0;
    dayText->SetTags({entry.rewardIndex + 1});
    const std::string what = entry.prizeId.empty() ? std::to_string(entry.amount) : std::string(entry.prizeId);
    const auto prize = RewardsViewManager::GetPrizeBasicUIData(entry.rewardType, what, true);
    iconImage->SetSprite(prize.iconSprite);
    labelValue->Owner().SetActive(entry.rewardType != PrizeItemType::BALL);   // its picture says it all
    const bool isShort = !fullNames && RewardsDataManager::IsBoosterPack(entry.rewardType);
    const std::string pack(EnumName(prize.boosterPackType));
    labelValue->SetTags({isShort ? Text("BoosterPackNames", pack) : prize.name});
}

void DailyRewardItem::OnFrame() {
    if (!waitsForTick || (accumTime += Clock::Delta()) <= SECONDS_TO_TICK) return;
    waitsForTick = false;
    layout->LoadFromLayout("CLAIMED");
    PlaySound(SndId::UiBeep);
}

// --- the calendar ---

void DailyRewardScreen::Describe(Fields<DailyRewardScreen>& f) {
    f("itemsParent", &DailyRewardScreen::itemsParent).Required(), f("grid", &DailyRewardScreen::grid).Required();
    f("lastItemParent", &DailyRewardScreen::lastItemParent).Required();
    f.Operation("OnClose", &DailyRewardScreen::OnClose);
}

void DailyRewardScreen::InitCommon() {
    const auto columns = static_cast<std::size_t>(grid->constraintCount);
    UserSessionData& session = *Profile().userSessionData;
    session.mustShowDailyRewards = false;
    currentReward = nullptr;
    ReturnToPool(itemsList);
    const std::size_t days = session.rewards.size();
    for (std::size_t i = 0; i < days; ++i) {
        const int day = static_cast<int>(i), today = session.currentRewardIndex - 1;
        const bool standsAlone = i + 1 == days && days % columns == 1;
        if (day == today) currentReward = session.rewards[i];
        PooledObject* taken =
            standsAlone ? TakeFromPool("DailyRewardLastItem", *lastItemParent) : TakeFromPool("DailyRewardItem", *itemsParent);
        if (!taken) return;
        itemsList.emplace_back(taken);
        taken->Owner().Get<DailyRewardItem>()->Init(*session.rewards[i], day < today, day == today);
    }
}

void DailyRewardScreen::OnDisable() { ReturnToPool(itemsList); }

void DailyRewardScreen::OnClose() {
    if (const auto reward = std::exchange(currentReward, nullptr))
        RewardsViewManager::Instance().ShowPrizeScreen(RewardType::DAILY_REWARD, reward->rewardType, reward->prizeId, reward->amount,
                                                       reward->rewardIndex + 1);
    NorlUIManager::Instance()->DeactivateGUI(GUIName);
}

// --- one day, large ---

void DailyRewardDetails::Describe(Fields<DailyRewardDetails>& f) {
    f("titleText", &DailyRewardDetails::titleText).Required(), f("descriptionText", &DailyRewardDetails::descriptionText).Required();
    f("iconImage", &DailyRewardDetails::iconImage).Required();
    f.Operation("OnCloseButtonClick", &DailyRewardDetails::OnCloseButtonClick);
}

void DailyRewardDetails::Show(const std::shared_ptr<DailyRewardsEntry>& entry, int day) {
    rewardEntry = entry;
    dayNumber = day;
    NorlUIManager::Instance()->ActivateGUI({.name = GUIName});
}

void DailyRewardDetails::InitCommon() {
    titleText->SetTags({dayNumber});
    iconImage->Owner().SetActive(rewardEntry != nullptr);
    descriptionText->Owner().SetActive(rewardEntry != nullptr);
    if (!rewardEntry) return;
    const std::string what = rewardEntry->prizeId.empty() ? std::to_string(rewardEntry->amount) : rewardEntry->prizeId;
    const auto prize = RewardsViewManager::GetPrizeBasicUIData(rewardEntry->rewardType, what, false);
    iconImage->SetSprite(prize.iconSprite);
    descriptionText->SetTags({prize.name});
}

void DailyRewardDetails::OnCloseButtonClick() { NorlUIManager::Instance()->DeactivateGUI(GUIName); }

}   // namespace korvanta
