/*
 * Shows a waiting pack in one of five states and keeps its countdown going. SetPack reads the
 * state from the profile, ChangeState loads the layout of that name, and OnFrame calls Refresh at
 * intervals while the time runs. Refresh and ChangeState call each other: an active state is
 * refreshed as soon as it is entered, and a refresh may move it on to ACTIVE_WITH_ADS or
 * READY_TO_OPEN. Neither leads back to ACTIVE, so this comes to an end.
 */
#include "game/store/packs/booster_pack_slot.h"

#include "engine/motion/tween.h"
#include "engine/scene/routine.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/core/date_util.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/string_util.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/identity/icon_factory.h"
#include "game/store/ads_manager.h"
#include "game/store/booster_pack_slots.h"
#include "game/store/booster_packs_master_list.h"
#include "game/store/packs/booster_pack_details_screen.h"

namespace korvanta {

using enum BoosterPackSlotState;

void BoosterPackSlot::Describe(Fields<BoosterPackSlot>& f) {
    using S = BoosterPackSlot;
    f("slotLayout", &S::slotLayout).Required(), f("packImage", &S::packImage).Required();
    f("cardCount", &S::cardCount).Required(), f("readyEffect", &S::readyEffect).Required();
    f("priceText", &S::priceText).Required(), f("timeText", &S::timeText).Required(), f("lockTimeText", &S::lockTimeText).Required();
    f("openWithAdsButton", &S::openWithAdsButton).Required();
    f.Operation("OnOpenClick", &S::OnOpenClick);
    f.Operation("OnOpenWithAdsClick", &S::OnOpenWithAdsClick);
}

// Remembered before DropIn moves the image, as ChangeState puts it back here.
void BoosterPackSlot::OnCreate() { packPlace = packImage->GetRect().AnchoredPosition(); }

void BoosterPackSlot::SetPack(BoosterPackType type, int index) {
    boosterPackType = type;
    slotListIndex = index;
    packImage->SetSprite(IconFactory::Instance()->GetIcon(Format("{0}Pack", EnumName(type))));
    cardCount->SetText(BoosterPacksMasterList::Instance().ShownCardCount(type));
    // Readiness is asked first, so a slot that is ready shows as such even if it is still the
    // active one.
    if (IsSlotReadyToOpen(Profile(), index)) ChangeState(READY_TO_OPEN);
    else if (index != Profile().slotActive) ChangeState(OCCUPIED);
    else ChangeState(IsWaitWorthAVideo(GetUnlockSeconds(type)) ? ACTIVE_WITH_ADS : ACTIVE);
}

void BoosterPackSlot::ChangeState(BoosterPackSlotState newState) {
    currentState = newState;
    slotLayout->LoadFromLayout(EnumName(newState));
    readyEffect->SetEnabled(newState == READY_TO_OPEN);
    if (newState != READY_TO_OPEN) packImage->GetRect().SetAnchoredPosition(packPlace);
    const auto seconds = GetUnlockSeconds(boosterPackType);
    if (newState == OCCUPIED) lockTimeText->SetTags({seconds > 0 ? StringUtil::IntToHMS(seconds) : ""});
    if (newState == READY_TO_OPEN) {   // maybe since it has become so on another device
        AddSlotReadyToOpen(Profile(), slotListIndex);
        if (auto* details = BoosterPackDetailsScreen::Shown()) details->OnWaitFinished();
    }
    if (newState == ACTIVE || newState == ACTIVE_WITH_ADS) Refresh();
    // When Refresh above has changed the state again, the inner call has already told the
    // listener, who then hears of it twice. Both times CurrentState gives the newest state.
    onChange();
}

void BoosterPackSlot::DropIn() {
    constexpr float kHeight = 900, kWaiting = 0.4f, kFalling = 0.7f, kTouching = 0.25f;
    // The tween runs evenly over 1.1 s and the bounce is applied here, to the fall alone. During
    // the first 0.4 s the share is clamped to 0 and the pack hangs 900 above its place.
    const auto show = [this](float time) {
        const float share = Apply(engine::Ease::OutBounce, Clamp01((time * (kWaiting + kFalling) - kWaiting) / kFalling));
        packImage->GetRect().SetAnchoredPosition(packPlace + Vec2(0, kHeight * (1 - share)));
    };
    show(0);
    StartTween(*this, kWaiting + kFalling, engine::Ease::Linear, show);
    // OutBounce first reaches the ground after 1 / 2.75 of its time, here about 0.25 s into the
    // fall, so the sound comes at 0.65 s.
    Delay(kWaiting + kTouching, this, [] { PlaySound(SndId::PlayerToSacrificeDrop); });
}

// Also tells the screen of its details, if that is open.
void BoosterPackSlot::Refresh() {
    const double left = GetSecondsToUnlock(Profile());
    if (left <= 0) {
        ResetBoosterPackSlotActive(Profile());
        return ChangeState(READY_TO_OPEN);
    }
    const int price = GetPriceToOpenNow(Profile()), seconds = static_cast<int>(left);
    priceText->SetTags({price});
    timeText->SetTags({DateUtil::FormatTimeHMSCountdown(seconds)});
    const bool hasVideo = Ask(&AdsManager::IsRewardedVideoReady);
    openWithAdsButton->SetInteractable(hasVideo);
    if (auto* details = BoosterPackDetailsScreen::Shown()) details->UpdatePrice(price), details->UpdateRemainingTime(seconds);
    // Here the time that is left counts, while SetPack goes by the whole wait of the type. If the
    // video goes away later, the state stays and the button is merely disabled.
    if (currentState == ACTIVE && hasVideo && IsWaitWorthAVideo(left)) ChangeState(ACTIVE_WITH_ADS);
}

void BoosterPackSlot::OnFrame() {
    if ((currentState == ACTIVE || currentState == ACTIVE_WITH_ADS) && pace.IsDue()) Refresh();
}

void BoosterPackSlot::OnOpenClick() {
    if (currentState == READY_TO_OPEN) Post(EvnBoosterPackSlotOpen{.slotIndex = slotListIndex});
    else if (currentState != EMPTY) BoosterPackDetailsScreen::ShowWithTimedLayout(boosterPackType, slotListIndex);
}

void BoosterPackSlot::OnOpenWithAdsClick() { AdsManager::Instance()->ShowRewardedVideoAd({this, &BoosterPackSlot::OnVideoEnd}); }

void BoosterPackSlot::OnVideoEnd(AdResult result) {
    if (result == AdResult::Finished) OpenSlotNow(Profile(), slotListIndex);
}

}   // namespace korvanta
