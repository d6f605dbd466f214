#include "game/progress/rewards/gift_console.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "engine/scene/value_types.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/black_norl.h"
#include "game/data/save/user_data_info.h"
#include "game/data/storage/local_storage.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/progress/rewards/rewards_view_manager.h"
#include "game/ui/loading_screens.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

// --- a wheel ---

void GiftCodeSlot::Describe(Fields<GiftCodeSlot>& f) {
    using G = GiftCodeSlot;
    f("iconSize", &G::iconSize).Range(1, 1000);
    f("iconsContainer", &G::iconsContainer).Required();
    f("icons", &G::icons);
    f.Operation("OnNextButtonClick", &G::OnNextButtonClick);
    f.Operation("OnPrevButtonClick", &G::OnPrevButtonClick);
}

int GiftCodeSlot::Code() const {
    const int digit = static_cast<int>(std::fmod(std::nearbyint(-position / iconSize), 10));
    return digit < 0 ? digit + 10 : digit;
}

void GiftCodeSlot::Init() {
    position = smoothToPosition = smoothVelocity = 0;
    UpdateIcons();
}

void GiftCodeSlot::TurnBy(int digits) {
    smoothToPosition = (std::nearbyint(smoothToPosition / iconSize) + static_cast<float>(digits)) * iconSize;
}

void GiftCodeSlot::OnDrag(engine::PointerEvent& event) { smoothToPosition += event.delta.y / (event.canvas ? event.canvas->Scale() : 1); }
void GiftCodeSlot::OnDragEnd(engine::PointerEvent&) { TurnBy(0); }

void GiftCodeSlot::OnFrame() {
    if (position == smoothToPosition) return;
    position = SmoothDamp(position, smoothToPosition, smoothVelocity, 0.25f, Clock::UnscaledDelta());
    if (std::abs(position - smoothToPosition) < 0.01f) position = smoothToPosition;
    UpdateIcons();
}

// Three digits are enough: they move on with the window, each smaller the further it is from its middle.
void GiftCodeSlot::UpdateIcons() {
    constexpr float kAway = 0.8f;
    iconsContainer->Get<Rect>()->SetAnchoredPosition({0, position});
    const float nearest = std::nearbyint(position / iconSize) * iconSize;
    const int digits[] = {Code(), (Code() + 9) % 10, (Code() + 1) % 10};
    const float places[] = {-nearest, -nearest - iconSize, iconSize - nearest};
    for (std::size_t i = 0; i < icons.size(); ++i) {
        icons[i]->SetText(std::to_string(digits[i]));
        icons[i]->Owner().Get<Rect>()->SetAnchoredPosition({0, places[i]});
        const float away = std::abs(position + places[i]) / iconSize;
        icons[i]->Owner().SetLocalScale(Vec3(1 + (kAway - 1) * away));
    }
}

// --- the console ---

static std::string KeyOf(const std::string& code) { return Format("GiftCode_{0}", code); }

void GiftConsoleBox::Describe(Fields<GiftConsoleBox>& f) {
    f.Base<NorlUIMsgBox>();
    f("slots", &GiftConsoleBox::slots);
    f("developerTeam", &GiftConsoleBox::developerTeam);
    f.Operation("OnClaimButtonClick", &GiftConsoleBox::OnClaimButtonClick);
}

void GiftConsoleBox::OnMsgBoxInit(const std::shared_ptr<NorlUIMsgBoxParameters>&) {
    for (const auto& slot : slots) slot->Init();
}

std::string GiftConsoleBox::GetCode() const {
    std::string code;
    for (const auto& slot : slots) code += std::to_string(slot->Code());
    return code;
}

void GiftConsoleBox::OnClaimButtonClick() {
    // A wheel that still turns would be read in passing.
    if (waitingServer || !std::ranges::all_of(slots, [](const auto& slot) { return slot->IsStill(); })) return;
    waitingServer = true;
    waitPopup = dynamic_cast<WaitPopup*>(NorlUIMsgBoxManager::Instance()->ShowPopup({.name = WaitPopup::POPUP_NAME}));
    if (waitPopup) waitPopup->ShowWaitingLayout();
    claimedCode = GetCode();
    if (WasCodeUsedRecently(claimedCode)) {
        state = State::FakeProcessing;
        return;
    }
    const bool isGuessing = attempts > 3 && (Clock::LocalNow() - lastClaimTimeStamp).TotalSeconds() < 10;
    cooldownTime = isGuessing ? std::min(2.0f * static_cast<float>(attempts), MaxCoolDownTime) : 0;
    accumTime = 0;
    state = State::Cooldown;
}

void GiftConsoleBox::OnFrame() {
    if (state == State::Idle || (accumTime += Clock::UnscaledDelta()) < cooldownTime) return;
    if (std::exchange(state, State::Idle) == State::Cooldown) return Redeem();
    accumTime = 0;
    waitingServer = false;
    CloseProcessingPopup();
    Refuse({"GiftConsole", "CodeNotFoundLabel"});
}

// The mark of the code reaches the disk with the prize.
static void Give(const std::string& code, const Prize& gift) {
    const Prize prize = RewardsDataManager::ForThisClub(gift);
    auto& store = LocalStorage::Instance();
    if (prize.type != PrizeItemType::CHEAT_CONSOLE) store.SetDate(KeyOf(code), Clock::LocalNow());
    RewardsDataManager::Instance().AddReward(prize.type, prize.id, prize.amount);
    UserDataManager::Instance().Save();
    store.Save();
    RewardsViewManager::Instance().ShowPrizeScreen(RewardType::GIFT_CODE, prize.type, prize.id, prize.amount, 0);
}

// The server knows the code as used from now on: its gift comes also to who has closed the console meanwhile.
void GiftConsoleBox::Redeem() {
    BlackNorl::Instance()->RedeemGiftCode(
        claimedCode, [self = Ref<GiftConsoleBox>(this), code = claimedCode](bool ok, const std::shared_ptr<PrizePacketDefinition>& packet) {
            if (self) return self->OnRedeemGiftRes(ok, packet);
            const bool isWon = ok && packet && packet->result == GIFTCODE_RESULT::CLAIM_GIFT_CODE_OK;
            if (isWon && packet->prize.type != PrizeItemType::CHEAT_CONSOLE) Give(code, packet->prize);
        });
}

bool GiftConsoleBox::IsHalvecorTeam() const { return !developerTeam.empty() && Profile().teamName == developerTeam; }

bool GiftConsoleBox::WasCodeUsedRecently(const std::string& code) const {
    constexpr int kDays = 30;
    const auto& store = LocalStorage::Instance();
    if (IsHalvecorTeam() || !store.HasKey(KeyOf(code))) return false;
    const auto ticks = ParseInteger(store.GetString(KeyOf(code), ""));
    if (!ticks) Log::Error("GiftConsole. Cannot get date from local storage of the claimed code");
    return ticks && Clock::LocalNow() - DateTime(*ticks) < TimeSpan::FromSeconds(kDays * 86'400.0);
}

void GiftConsoleBox::CloseProcessingPopup() {
    if (waitPopup) waitPopup->Close(MsgBoxResult::Yes, true);
    waitPopup = nullptr;
}

void GiftConsoleBox::OnRedeemGiftRes(bool ok, const std::shared_ptr<PrizePacketDefinition>& packet) {
    waitingServer = false;
    CloseProcessingPopup();
    if (ok && packet) return OnAnswer(*packet);
    Log::Error(ok ? "Response from server invalid!" : "Failed to connect to server!");
    Refuse({"GiftConsole", "CodeNotFoundLabel"});
}

void GiftConsoleBox::OnAnswer(const PrizePacketDefinition& packet) {
    using enum GIFTCODE_RESULT;
    const bool isForMakers = packet.prize.type == PrizeItemType::CHEAT_CONSOLE;
    const auto result = packet.result == CLAIM_GIFT_CODE_OK && isForMakers && !IsHalvecorTeam() ? CLAIM_GIFT_CODE_NOT_FOUND : packet.result;
    if (result == CLAIM_GIFT_CODE_OK) {
        attempts = 0;
        lastClaimTimeStamp = {};
        Close(MsgBoxResult::Yes);
        return Give(claimedCode, packet.prize);
    }
    if (result != CLAIM_GIFT_CODE_NOT_FOUND && result != CLAIM_GIFT_CODE_USED) return;
    ++attempts;
    lastClaimTimeStamp = Clock::LocalNow();
    Refuse(result == CLAIM_GIFT_CODE_USED ? TextId{"GiftConsole", "CodeUsedLabel"} : TextId{"GiftConsole", "CodeNotFoundLabel"});
}

void GiftConsoleBox::Refuse(TextId reason) {
    NorlUIMsgBoxManager::Instance()->ShowPopup({.name = "MessagePopup", .title = Text("Titles", "GiftConsole"), .text = Text(reason)});
}

}   // namespace korvanta
