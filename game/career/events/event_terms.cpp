/*
 * Works out what a player reads of an event before entering it, and carries out the entering.
 * Headlines, countdowns and prize pictures are made afresh on each call from what is passed in, so
 * nothing is kept here in between. EnterEvent is where the profile changes: it settles the fee
 * from the entry, checks time, money and team in that order, and then pays, opens, saves and tells
 * the rest of the game.
 */
#include "game/career/events/event_terms.h"

#include "engine/base/text.h"
#include "engine/canvas/image.h"
#include "engine/scene/resources.h"
#include "engine/scene/value_types.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/career/events/events_master_list.h"
#include "game/core/audio_manager.h"
#include "game/core/date_util.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/krv_analytics.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/rewards/rewards_view_manager.h"
#include "game/squad/cards/player_portrait.h"
#include "game/squad/cards/player_properties.h"
#include "game/store/not_enough_currency.h"
#include "game/store/wallet.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

std::string EventHeadline(const EventChallenge& event) {
    return event.HasMilestones() ? Text("Events", event.entry->Id + "MainTierTitle", event.GetTitle()) : event.GetTitle();
}

std::string EventPromise(const EventChallenge& event) {
    return event.HasMilestones() ? Text("Events", event.entry->Id + "MainTierDesc", event.GetDescription()) : event.GetDescription();
}

std::string EventTimeText(const EventsEntry& entry, const DateTime& now) {
    const bool isStarted = EventChallengeManager::IsEventStarted(entry);
    // Counts to the start until the event begins, and to its end from then on. With a duration of
    // 86400 seconds, begun 82800 seconds ago, 3600 are left.
    const DateTime next = isStarted ? entry.startDateTime.AddSeconds(entry.durationInSecs) : entry.startDateTime;
    constexpr int kAYear = 366 * 86'400;
    // Tested before the countdown, so an event this long shows no time to its start either.
    if (entry.durationInSecs > kAYear) return "";   // it stays
    const auto seconds = static_cast<std::int32_t>((next - now).TotalSeconds());
    if (seconds < 1) return "";
    return Format(isStarted ? Text("Events", "EndsIn") : Text("Events", "StartsIn"), DateUtil::FormatTimeHMSCountdown(seconds));
}

std::shared_ptr<engine::Sprite> EventBanner(const std::string& name) { return Resources::Load<engine::Sprite>("Icons/Events/" + name); }

std::shared_ptr<engine::Sprite> EventPrizeIcon(PrizeItemType type, const std::string& amountOrId) {
    return type == PrizeItemType::PLAYER ? RewardsViewManager::GetPrizeBasicUIData(type, amountOrId, true).iconSprite
                                         : RewardsViewManager::GetRewardIcon(type, amountOrId);
}

void ShowPrizeShirt(engine::Image& shirt, PrizeItemType type, const std::string& amountOrId) {
    const auto player = type == PrizeItemType::PLAYER ? PlayerPropertiesMasterList::Instance().GetEntryById(amountOrId) : nullptr;
    shirt.Owner().SetActive(player != nullptr);
    if (player) shirt.SetSprite(PortraitShirt("", player->playerType == PlayerType::Gk));
}

bool IsEventLost(const EventChallenge& event) {
    const UserDataInfo& profile = Profile();
    // With one play, no loss counted and no claim pending the answer is true; a pending claim
    // turns it to false whatever the counts say.
    return !event.HasMilestones() && !profile.currentOpenedEventRewardClaimPending &&
           (profile.currentOpenedEventPlays > 0 || profile.currentOpenedEventLostCount > 0);
}

EventFee EventFee::Of(const EventsEntry& entry) {
    if (EventChallengeManager::EventWasAlreadyPlayed(entry.Id)) return {entry.entryFeeN, entry.currencyTypeN};
    return {entry.entryFee1, entry.currencyType1};
}

bool EnterEvent(const std::shared_ptr<EventsEntry>& entry) {
    if (EventChallengeManager::IsEventOver(*entry)) return false;   // it ended while its price was read
    const EventFee fee = EventFee::Of(*entry);
    const bool isGems = fee.currency == CurrencyType::HARD_CASH;
    const Price price = isGems ? Price{.gems = fee.amount} : Price{.skullies = fee.amount};
    if (!CanPay(Profile(), price)) {
        if (isGems) NotEnoughCurrencyScreen::ShowForGems();
        else NotEnoughCurrencyScreen::ShowForSkullies(fee.amount);
        return false;
    }
    auto& manager = *EventChallengeManager::Instance();
    const auto event = manager.GetEvent(entry->Id);
    // A free entry, or one for which the manager has no event, skips the team check. The callback
    // runs the whole of EnterEvent again, so time, fee and money are checked anew, and it keeps
    // its own share of the entry until then.
    if (fee.amount > 0 && event && !manager.IsTeamFit(*event, 0, [entry] { EnterEvent(entry); })) return false;
    // Each refusal lies above this line, so nothing is taken from a player who is turned away. The
    // save comes after both payment and opening, so that the two are stored together.
    Pay(Profile(), price);
    if (fee.amount > 0) PlaySound(SndId::Purchase);
    manager.OpenEvent(entry);
    UserDataManager::Instance().Save();
    KrvAnalytics::GetIntoEvent(entry->Id);
    Post(EvnRefreshEvent{.entry = entry});
    return true;
}

}   // namespace korvanta
