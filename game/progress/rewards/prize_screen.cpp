/*
 * Shows one prize that has already been granted and, for a pack waiting in a slot, offers to start
 * its unlock time. The static Show stores the prize in static members and asks for the screen;
 * InitCommon reads them when it opens and notes the time. From that time OnFrame fires the
 * confetti and frees the close button. OnStartUnlockClicked ends in Close, so both ways out pass
 * the same waiting time.
 */
#include "game/progress/rewards/prize_screen.h"

#include "engine/base/clock.h"
#include "engine/canvas/image.h"
#include "engine/canvas/look.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/string_util.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/progress/rewards/rewards_view_manager.h"
#include "game/store/booster_pack_slots.h"
#include "game/store/booster_packs_master_list.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_manager.h"
#include "game/ui/widgets/confetti.h"
#include "game/ui/widgets/floodlights.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

static constexpr double kLanding = 0.4;   // seconds until the prize has come down

void PrizeScreen::Describe(Fields<PrizeScreen>& f) {
    using P = PrizeScreen;
    f("title", &P::title).Required(), f("dailyRewardTitle", &P::dailyRewardTitle).Required();
    f("description", &P::description).Required(), f("unlockTime", &P::unlockTime).Required();
    f("prizeImage", &P::prizeImage).Required(), f("cardCount", &P::cardCount).Required();
    f("closeButton", &P::closeButton).Required(), f("closeText", &P::closeText).Required();
    f("unlockArea", &P::unlockArea).Required(), f("noSlotArea", &P::noSlotArea).Required();
    f("lights", &P::lights).Required(), f("confetti", &P::confetti).Required();
    f.Operation("Close", &P::Close);
    f.Operation("OnStartUnlockClicked", &P::OnStartUnlockClicked);
}

// The members are static because no screen object need exist yet. They must be set before
// ActivateGUI, since InitCommon reads them, and a second call overwrites the prize of the first.
void PrizeScreen::Show(RewardType from, PrizeItemType type, const std::string& id, int amount, int day) {
    rewardType = from, itemType = type;
    prizeId = id, prizeAmount = amount, dailyRewardDay = day;
    NorlUIManager::Instance()->ActivateGUI({.name = GUIName, .init = GUIRequest::Init::Always});
}

void PrizeScreen::InitCommon() {
    PlaySound(SndId::OpenPrize);
    ShowTitle();
    // Without an id the amount takes its place: 500 skullies arrive here with an empty id and are
    // looked up as "500".
    const auto prize = RewardsViewManager::GetPrizeBasicUIData(itemType, prizeId.empty() ? std::to_string(prizeAmount) : prizeId, false);
    prizeImage->SetSprite(prize.iconSprite);
    prizeImage->Owner().SetActive(prize.iconSprite != nullptr);
    cardCount->SetText(BoosterPacksMasterList::Instance().ShownCardCount(prize.boosterPackType));
    description->SetTags({CountedName(itemType, prizeAmount, prize.name)});
    // Only a pack granted with DIALOG_REWARD is put into a slot by RewardsDataManager. From other
    // sources it is opened at once, and there is nothing left to unlock.
    OfferUnlock(rewardType == RewardType::DIALOG_REWARD && prize.boosterPackType != BoosterPackType::None);
    // OnFrame and Close both measure from this moment. It is set, and hasBurst cleared, on each
    // opening, so that a screen shown again starts its waiting time and confetti afresh.
    openedTime = Clock::UnscaledNow();
    hasBurst = false;
    closeButton->SetInteractable(false);
    lights->Light(5);
}

void PrizeScreen::ShowTitle() {
    const bool isDaily = rewardType == RewardType::DAILY_REWARD;
    title->Owner().SetActive(!isDaily);
    dailyRewardTitle->Owner().SetActive(isDaily);
    if (isDaily) dailyRewardTitle->SetTags({dailyRewardDay});
    else title->SetMeshText("PrizeScreen", rewardType == RewardType::STARTER_PACK_REWARD ? "StarterPackTitle" : "CommonTitle");
}

// Of the packs shown here only the last one of the slots can be meant.
void PrizeScreen::OfferUnlock(bool isPack) {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    const auto pack = RewardsDataManager::ConvertPrizeItemTypeToBoosterPackType(itemType);
    // New packs are appended at the back of the slots, hence the look at the last one. isPack has
    // to be asked first: the conversion above answers Free for a prize that is no pack, and that
    // could match a real Free pack.
    const bool hasSlot = isPack && profile && !profile->boosterPackSlots.empty() && profile->boosterPackSlots.back() == pack;
    // slotActive is -1 while no slot is running. One running slot is enough to withhold the offer,
    // and so is the initial pack.
    const bool canStart = hasSlot && pack != BoosterPackType::Initial && profile->slotActive == -1;
    unlockArea->SetActive(canStart);
    const bool isLost = isPack && !hasSlot;
    noSlotArea->SetActive(isLost);
    closeText->SetMeshText(isLost ? TextId{"Common", "Continue"} : TextId{"PrizeScreen", "Great"});
    // The next step is the yellow one.
    closeButton->face->SetColor(LookColor(canStart ? "secondary" : "primary"));
    closeButton->breathes = !canStart;
    if (canStart) {
        const int hours = BoosterPacksMasterList::Instance().GetUnlockTimeInHoursByType(pack);
        // Hours become seconds, 3 hours giving 10800, and are widened to 64 bits before the
        // multiplication.
        unlockTime->SetTags({StringUtil::IntToHMS(std::int64_t{hours} * 3600)});
    }
}

void PrizeScreen::OnFrame() {
    const double open = Clock::UnscaledNow() - openedTime;
    // exchange sets hasBurst and answers its old value, so the confetti fires once. The time has
    // to be tested first: otherwise the flag would be used up in the first frame, before the prize
    // has landed.
    if (open >= kLanding && !std::exchange(hasBurst, true)) confetti->Burst();
    if (open >= ENABLE_CLOSE_TIME && !closeButton->IsInteractable()) closeButton->SetInteractable(true);
}

void PrizeScreen::OnStartUnlockClicked() {
    UserDataInfo& profile = Profile();
    const int slot = GetLastOccupiedSlotIndex(profile);
    // Asked anew, since the profile may have changed after the offer was made. If no slot
    // qualifies any more, nothing is started and the screen just closes.
    if (slot >= 0 && profile.slotActive == -1) {
        SetBoosterPackSlotActive(profile, slot, GameNow().Ticks());
        UserDataManager::Instance().Save();
        Post(EvnBoosterPackSlotUnlock{.slotIndex = slot}, this);
    }
    // Close may refuse during the first second. Hiding the area first takes the offer away even if
    // the screen stays open a little longer.
    unlockArea->SetActive(false);
    Close();
}

void PrizeScreen::Close() {
    // The back key calls Close directly and so bypasses the disabled button; the waiting time must
    // therefore be checked here too.
    if (Clock::UnscaledNow() - openedTime < ENABLE_CLOSE_TIME) return;
    NorlUIManager::Instance()->DeactivateGUI(GUIName);
    if (auto* dialogs = rewardType == RewardType::DIALOG_REWARD ? DialogManager::Instance() : nullptr) dialogs->OnPrizeScreenClosed();
    Post(EvnShowFlyingObjects{.flyingObjectType = FlyingObjectTypes::UNSPECIFIED});
    Post(EvnPrizeScreenClose::notifier);
}

}   // namespace korvanta
