#include "game/squad/development/player_status_panel.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "engine/canvas/look.h"
#include "engine/scene/resources.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/core/date_util.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/sell_player.h"
#include "game/squad/cards/workout.h"
#include "game/store/not_enough_currency.h"
#include "game/store/wallet.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/shown_number.h"

namespace korvanta {

using enum PlayerConditionState;

namespace {

constexpr float kRoomyWidth = 600;   // of the panel

// By condition: its icon and colour, what it is called, how its end is called, and the question of the popup.
struct Look {
    const char *icon, *color;
    TextId status, end, question;
};
constexpr Look kLooks[] = {
    {"check", "good", {"Stats", "ReadyToPlay"}, {"Stats", "ReadyToPlayDesc"}, {}},
    {"tired", "tired", {"Stats", "STAMINA"}, {"Stats", "StaminaFullTime"}, {"Stats", "ConfirmRecoverNow"}},
    {"injured", "injured", {"Stats", "INJURED"}, {"Stats", "RecoveryTime"}, {"Stats", "ConfirmRecoverNow"}},
    {"suspended", "suspended", {"Stats", "SUSPENDED"}, {"Stats", "ReturnTime"}, {"Stats", "ConfirmClearRedCardsNow"}},
    {"workingOut", "workingOut", {"Stats", "WorkingOut"}, {"Stats", "ReturnTime"}, {"Stats", "EndWorkingOutNow"}}};
const Look& LookOf(PlayerConditionState condition) { return kLooks[static_cast<std::size_t>(condition)]; }

std::string TimeLeft(const PlayerDataProps& card, PlayerConditionState condition) {
    return Format("{0} {1}", Text(LookOf(condition).end),
                  DateUtil::FormatTimeHMSCountdown(static_cast<std::int32_t>(GetRecoveryTimeInSecs(card, condition))));
}

std::string StatusOf(const PlayerDataProps& card, PlayerConditionState condition) {
    if (HasTrained(card, condition)) return Text("Stats", "HasTrained");
    if (condition == LowStamina) return ShownDecimals(Format("{0} {1:0.00} %", Text("Stats", "STAMINA"), card.GetStamina() * 100));
    if (condition == Injured) return Text("Stats", Format("Injury{0}", card.injuryType));
    return Text(LookOf(condition).status);
}

// In red when the club cannot pay it.
std::string GemPrice(int price, const char* refused) {
    const bool canPay = Profile().hardCurrency >= price;
    return canPay ? std::to_string(price) : Format("<color={0}>{1}</color>", refused, price);
}

}   // namespace

// --- the panel ---

void PlayerStatusPanel::Describe(Fields<PlayerStatusPanel>& f) {
    using P = PlayerStatusPanel;
    f("arc", &P::arc).Required(), f("icon", &P::icon).Required();
    f("statusText", &P::statusText).Required();
    f("timeleftText", &P::timeleftText).Required();
    f("priceText", &P::priceText).Required();
    f("sellPriceText", &P::sellPriceText).Required();
    f("recoverButton", &P::recoverButton).Required();
    f("sellButton", &P::sellButton).Required();
    f.Operation("RecoverButtonDown", &P::RecoverButtonDown);
    f.Operation("SellPlayer", &P::SellPlayer);
}

void PlayerStatusPanel::InitValues(std::shared_ptr<PlayerDataProps> newCard) {
    card = std::move(newCard);
    Refresh();
}

void PlayerStatusPanel::OnFrame() {
    if (card && pace.IsDue()) Refresh();
}

void PlayerStatusPanel::Refresh() {
    const PlayerConditionState condition = GetCondition(*card);
    const bool isReady = condition == ReadyToPlay;
    const bool isForSale = isReady && Squad().IsOnlyReservePlayer(card->playerId);
    arc->SetColor(LookColor(LookOf(condition).color));
    icon->SetSprite(Resources::Load<Sprite>(Format("Sprites/Icons/{0}", LookOf(condition).icon)));
    statusText->SetText(StatusOf(*card, condition));
    const bool hasTrained = HasTrained(*card, condition);
    timeleftText->SetText(isForSale    ? Text("Stats", "InReserve")
                          : isReady    ? Text("Stats", "ReadyToPlayDesc")
                          : hasTrained ? Text("Stats", "HasTrainedDesc")
                                       : TimeLeft(*card, condition));
    recoverButton->Owner().SetActive(!isReady);
    sellButton->Owner().SetActive(isForSale);
    const std::string price = "<sprite=gem> " + GemPrice(GetRecoveryPrice(*card, condition), "badText");
    priceText->SetText(hasTrained                                    ? Text("Stats", "BringBack")
                       : Owner().Get<Rect>()->Size().x > kRoomyWidth ? Text("Stats", "Recover") + " " + price
                                                                     : price);
    if (isForSale) sellPriceText->SetTags({card->GetSellingPrice()});
}

void PlayerStatusPanel::RecoverButtonDown() {
    if (HasTrained(*card, GetCondition(*card))) {
        PlaySound(SndId::UpgradePlayer);
        Recover(*card, WorkingOut);
        UserDataManager::Instance().Save();
        return OnRecover();
    }
    auto* popup = NorlUIMsgBoxManager::Instance()->ShowPopup({.name = RecoverNowPopup::POPUP_NAME,
                                                              .title = Text(LookOf(GetCondition(*card)).question),
                                                              .onClose = {this, [this](NorlUIMsgBox*, MsgBoxResult result) {
                                                                              if (result == MsgBoxResult::Yes) OnRecover();
                                                                              else Refresh();
                                                                          }}});
    if (auto* recover = dynamic_cast<RecoverNowPopup*>(popup)) recover->SetPlayer(card);
}

void PlayerStatusPanel::SellPlayer() {
    AskToSell(card->playerId, {this, [] { NorlUIManager::Instance()->ExecuteTransition({.name = "back"}); }});
}

// --- the popup ---

void RecoverNowPopup::Describe(Fields<RecoverNowPopup>& f) {
    using P = RecoverNowPopup;
    f.Base<NorlUIMsgBox>();
    f("nameText", &P::nameText).Required(), f("valueText", &P::valueText).Required();
    f("timeLeftText", &P::timeLeftText).Required();
    f("priceText", &P::priceText).Required();
    f("staminaBar", &P::staminaBar).Required();
    f("recoverButton", &P::recoverButton).Required();
    f.Operation("RecoverNowDown", &P::RecoverNowDown);
}

void RecoverNowPopup::SetPlayer(std::shared_ptr<PlayerDataProps> newCard) {
    card = std::move(newCard);
    condition = GetCondition(*card);
    isPaid = false;
    recoverButton->SetInteractable(true);
    staminaBar->Owner().SetActive(condition == LowStamina);
    Icon->SetSprite(Resources::Load<Sprite>(Format("Sprites/Icons/{0}", LookOf(condition).icon)));
    Refresh();
    staminaBar->ShowAtOnce();
}

void RecoverNowPopup::ShowStamina(float stamina) {
    staminaBar->SetValue(stamina);
    valueText->SetText(ShownDecimals(Format("{0:0.00} %", stamina * 100)));
}

void RecoverNowPopup::Refresh() {
    recoverCost = GetRecoveryPrice(*card, condition);
    nameText->SetText(condition == LowStamina ? Text("Stats", "STAMINA") : StatusOf(*card, condition));
    valueText->SetText(condition == WorkingOut ? Format("+{0} XP", ShownNumber(GetWorkoutGain(*card))) : "");
    if (condition == LowStamina) ShowStamina(card->GetStamina());
    timeLeftText->SetText(TimeLeft(*card, condition));
    priceText->SetText(GemPrice(recoverCost, "bad"));
}

void RecoverNowPopup::RecoverNowDown() {
    auto& user = UserDataManager::Instance();
    if (isPaid) return;
    if (!card || GetCondition(*card) != condition) return Close(MsgBoxResult::Cancel);   // it has healed meanwhile
    if (!Pay(*user.UserDataInfo(), {.gems = recoverCost})) return NotEnoughCurrency::ShowForGems();
    PlaySound(SndId::UpgradePlayer);
    initialStamina = card->GetStamina();
    Recover(*card, condition);
    user.Save();
    isPaid = true;
    accumTime = 0;
    recoverButton->SetInteractable(false);
    if (condition != LowStamina) Close(MsgBoxResult::Yes);
}

// He is well from the moment it is paid; the bar only shows it.
void RecoverNowPopup::OnFrame() {
    if (!card || IsClosing()) return;
    if (!isPaid) {
        if (pace.IsDue()) Refresh();
        return;
    }
    accumTime += Clock::UnscaledDelta();
    ShowStamina(Lerp(initialStamina, 1.0f, accumTime / FILL_TIME));
    if (accumTime > FILL_TIME + CLOSE_TIME) Close(MsgBoxResult::Yes);
}

}   // namespace korvanta
