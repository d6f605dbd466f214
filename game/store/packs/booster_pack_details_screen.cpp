/*
 * Shows one booster pack on a sheet, with its contents and the ways to open it. The sheet has two
 * uses, told apart by detailsSlotIndex: -1 is a pack for sale, anything else a pack lying in that
 * slot. The Show methods store type, slot, currency and callback before they activate the GUI, and
 * InitCommon builds the sheet from them. ShowWays then picks the buttons from the state of the
 * slots, and runs again when a wait ends. The button handlers close the sheet before the pack is
 * opened or the purchase handed to its caller.
 */
#include "game/store/packs/booster_pack_details_screen.h"

#include "engine/canvas/look.h"
#include "engine/scene/value_types.h"
#include "game/app/tutorials/menu_lessons.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/string_util.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/identity/icon_factory.h"
#include "game/store/ads_manager.h"
#include "game/store/booster_pack_slots.h"
#include "game/store/booster_packs_master_list.h"
#include "game/store/not_enough_currency.h"
#include "game/store/wallet.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

namespace {

Color Ink(bool canPay) { return LookColor(canPay ? "ink" : "badText"); }
std::string NameOf(BoosterPackType type) {
    const std::string name(EnumName(type));
    return Text("BoosterPackNames", name + "FullName", name);
}

}   // namespace

void BoosterPackDetailsScreen::Describe(Fields<BoosterPackDetailsScreen>& f) {
    using S = BoosterPackDetailsScreen;
    f("bottomAreaLayout", &S::bottomAreaLayout).Required(), f("contentLayout", &S::contentLayout).Required();
    f("titleText", &S::titleText).Required(), f("cardsText", &S::cardsText).Required();
    f("skulliesText", &S::skulliesText).Required(), f("gemsText", &S::gemsText).Required();
    f("startUnlockTimeText", &S::startUnlockTimeText).Required(), f("remainingTimeText", &S::remainingTimeText).Required();
    f("openNowPriceText", &S::openNowPriceText).Required(), f("buyPrice", &S::buyPrice).Required();
    f("boosterPackImage", &S::boosterPackImage).Required(), f("corner", &S::corner).Required();
    f("dropRates", &S::dropRates).Required(), f("showVideoButton", &S::showVideoButton).Required();
    f("startButton", &S::startButton).Required();
    f.Operation("OnStartUnlock", &S::OnStartUnlock);
    f.Operation("OnOpenNow", &S::OnOpenNow);
    f.Operation("OnOpenFree", &S::OnOpenFree);
    f.Operation("OnVideo", &S::OnVideo);
    f.Operation("OnBuy", &S::OnBuy);
    f.Operation("Close", &S::Close);
}

// --- showing ---

void BoosterPackDetailsScreen::ShowWithBuyLayout(BoosterPackType type, OnBuyCallback buyCallback, korvanta::CurrencyType currency,
                                                 int cost) {
    detailsSlotIndex = -1, detailsPackType = type, OnBuyClicked = std::move(buyCallback), currencyType = currency, price = cost;
    NorlUIManager::Instance()->ActivateGUI({.name = GUIName});
}

BoosterPackDetailsScreen* BoosterPackDetailsScreen::ShowWithTimedLayout(BoosterPackType type, int slotIndex) {
    // The callback of an earlier sale is dropped here. The price is not known yet; ShowWays works
    // it out from the slots.
    detailsSlotIndex = slotIndex, detailsPackType = type, OnBuyClicked = {}, currencyType = CurrencyType::HARD_CASH;
    NorlUIManager::Instance()->ActivateGUI({.name = GUIName});
    return Shown();
}

BoosterPackDetailsScreen* BoosterPackDetailsScreen::Shown() {
    auto* ui = NorlUIManager::IfAny();
    // Gives null for a sheet that sells a pack, as well as when the GUI is not active, so whoever
    // updates the wait through this never touches a sale.
    return ui && detailsSlotIndex != -1 && ui->IsActive(GUIName) ? ui->GetActiveGUIComponent<BoosterPackDetailsScreen>(GUIName) : nullptr;
}

void BoosterPackDetailsScreen::InitCommon() {
    SetBasicPackInfo();
    ShowWays();
}

void BoosterPackDetailsScreen::OnShowTransitionsEnd(bool) {
    if (const auto lesson = RunningLesson<TutorialBoosterPack>()) lesson->PointAtStart(startButton->Owner());
}

void BoosterPackDetailsScreen::SetBasicPackInfo() {
    const auto name = EnumName(detailsPackType);
    titleText->SetTags({NameOf(detailsPackType)});
    boosterPackImage->SetSprite(IconFactory::Instance()->GetIcon(Format("{0}_Big", name)));
    if (detailsPackType != BoosterPackType::None) corner->SetColor(LookColor(Format("pack{0}", name)));
    const auto row = BoosterPacksMasterList::Instance().GetEntryByType(detailsPackType);
    // Without a row the title and the picture are set already; the amounts, the layout and the
    // drop rates stay as they were.
    if (!row) return;
    cardsText->SetTags({row->cardCount});
    skulliesText->SetTags({row->minSoft, row->maxSoft});
    gemsText->SetTags({row->minHard, row->maxHard});
    // At least 1 gem gives "Gems"; no sure gems but up to 200 skullies gives "NoGems"; with
    // neither, "Cards".
    contentLayout->LoadFromLayout(row->minHard >= 1 ? "Gems" : row->maxSoft > 0 ? "NoGems" : "Cards");
    dropRates->Show(detailsPackType);
}

void BoosterPackDetailsScreen::ShowWays() {
    UserDataInfo& profile = Profile();
    if (detailsSlotIndex == -1) {
        buyPrice->Show(currencyType, price);
        return bottomAreaLayout->LoadFromLayout("BUY");
    }
    // Asked before slotActive is looked at: a pack that is ready can be opened whatever the other
    // slots do.
    if (IsSlotReadyToOpen(profile, detailsSlotIndex)) return bottomAreaLayout->LoadFromLayout("OPEN");
    // -1 means that nothing is being unlocked, so this pack's own wait may start, or be bought off
    // at the price for its type.
    if (profile.slotActive == -1) {
        const auto seconds = GetUnlockSeconds(detailsPackType);
        startUnlockTimeText->SetTags({seconds > 0 ? StringUtil::IntToHMS(seconds) : ""});
        UpdatePrice(GetPriceToOpenNow(detailsPackType));
        return bottomAreaLayout->LoadFromLayout("FREE");
    }
    // From here on something is unlocking, and the price is reckoned from the profile and no
    // longer from this pack's type.
    UpdatePrice(GetPriceToOpenNow(profile));
    if (profile.slotActive != detailsSlotIndex) {
        remainingTimeText->SetMeshText("BoosterPackDetails", "Other");
        remainingTimeText->SetTags({NameOf(profile.boosterPackSlots[profile.slotActive])});
        return bottomAreaLayout->LoadFromLayout("LOCKED");
    }
    const double left = GetSecondsToUnlock(profile);
    // The cast cuts off fractions: 59.9 seconds left show as 59.
    UpdateRemainingTime(static_cast<int>(left));
    showVideoButton->SetInteractable(Ask(&AdsManager::IsRewardedVideoReady));
    bottomAreaLayout->LoadFromLayout(IsWaitWorthAVideo(left) ? "WAITING WITH AD" : "WAITING");
}

void BoosterPackDetailsScreen::UpdateRemainingTime(int totalSeconds) {
    // On the sheet of slot 2 while slot 0 unlocks, this text names the other pack, and a running
    // time must not overwrite it.
    if (Profile().slotActive != detailsSlotIndex) return;
    remainingTimeText->SetMeshText("BoosterPackDetails", "Remaining");
    remainingTimeText->SetTags({StringUtil::IntToHMS(totalSeconds)});
}

void BoosterPackDetailsScreen::UpdatePrice(int value) {
    // Kept, because OnOpenNow charges this very value and not a newly reckoned one.
    price = value;
    // While another pack unlocks, that one is opened and not the one on the sheet: the button says so.
    const int active = Profile().slotActive;
    // With slot 0 active and the sheet on slot 2 the text is "OtherNow", which takes a name and a
    // price. With slot 2 active, or none, it is "Now", which takes the price alone.
    const bool isOther = active != -1 && active != detailsSlotIndex;
    openNowPriceText->SetMeshText("BoosterPackDetails", isOther ? "OtherNow" : "Now");
    if (isOther) openNowPriceText->SetTags({NameOf(Profile().boosterPackSlots[active]), value});
    else openNowPriceText->SetTags({value});
    // The colour is only a warning. The button can still be pressed, and OnOpenNow then leads to
    // the popup for missing gems.
    openNowPriceText->SetColor(Ink(CanPay(Profile(), {.gems = value})));
}

// It may have been another slot's.
void BoosterPackDetailsScreen::OnWaitFinished() { ShowWays(); }

// --- the ways to open it ---

void BoosterPackDetailsScreen::OnStartUnlock() {
    // An Initial pack is not made active here, but its event is posted like that of any other.
    if (detailsPackType != BoosterPackType::Initial) SetBoosterPackSlotActive(Profile(), detailsSlotIndex, GameNow().Ticks());
    Post(EvnBoosterPackSlotUnlock{.slotIndex = detailsSlotIndex});
    Close();
}

void BoosterPackDetailsScreen::OnOpenNow() {
    // Pay both checks and charges: the pack opens only if it succeeds.
    if (Pay(Profile(), {.gems = price})) OpenPack();
    else NotEnoughCurrency::ShowForGems();
}

void BoosterPackDetailsScreen::OnOpenFree() { OpenPack(); }

void BoosterPackDetailsScreen::OnVideo() { AdsManager::Instance()->ShowRewardedVideoAd({this, &BoosterPackDetailsScreen::OnVideoEnd}); }

void BoosterPackDetailsScreen::OnVideoEnd(AdResult result) {
    // With any other result the sheet stays open as it was, and nothing is opened.
    if (result == AdResult::Finished) OpenPack();
}

void BoosterPackDetailsScreen::OpenPack() {
    Close();
    OpenSlotNow(Profile(), detailsSlotIndex);
}

// The caller charges and grants.
void BoosterPackDetailsScreen::OnBuy() {
    // Taken out before it is called, so that a callback which shows the next sale can store a new
    // one without losing it.
    const auto buy = std::exchange(OnBuyClicked, {});   // a second tap buys nothing
    Close();
    // Only a check, nothing is charged here. Without enough money the callback is not called, and
    // the popup gets the full price to work out what is missing.
    if (CanPay(Profile(), PriceIn(currencyType, price))) buy();
    else NotEnoughCurrency::ShowFor(currencyType, price);
}

// Starting, opening and buying all leave through here, so the tutorial hears of it whichever way
// the player takes.
void BoosterPackDetailsScreen::Close() {
    TellLesson<TutorialBoosterPack>(TutorialBoosterPack::Step::WAITING_PACK_DETAILS);
    NorlUIManager::Instance()->DeactivateGUI(GUIName);
}

}   // namespace korvanta
