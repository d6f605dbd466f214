#include "game/career/events/event_popups.h"

#include <algorithm>

#include "engine/base/text.h"
#include "engine/scene/value_types.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/career/events/event_terms.h"
#include "game/career/events/event_views.h"
#include "game/career/events/events_master_list.h"
#include "game/data/net/date_time_manager.h"
#include "game/identity/icon_factory.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

// --- the way in again ---

void BasicEventItemPopup::Describe(Fields<BasicEventItemPopup>& f) {
    using B = BasicEventItemPopup;
    f.Base<NorlUIMsgBox>();
    f("timeObject", &B::timeObject).Required(), f("timeText", &B::timeText).Required(), f("entryFeeValue", &B::entryFeeValue).Required();
    f("icon", &B::icon).Required(), f("rewards", &B::rewards);
    f("buyEntryButton", &B::buyEntryButton).Required(), f("buyLayout", &B::buyLayout).Required();
    f.Operation("BuyEntryFee", &B::BuyEntryFee);
}

void BasicEventItemPopup::Show(const std::shared_ptr<EventChallenge>& event) {
    auto* popup = dynamic_cast<BasicEventItemPopup*>(
        NorlUIMsgBoxManager::Instance()->ShowPopup({.name = POPUP_NAME, .title = event->GetTitle(), .text = event->GetDescription()}));
    if (popup) popup->ShowEventEntry(event);
}

void BasicEventItemPopup::ShowEventEntry(const std::shared_ptr<EventChallenge>& event) {
    currentEventEntry = event->entry;
    const EventFee fee = EventFee::Of(*currentEventEntry);
    buyLayout->LoadFromLayout(fee.amount == 0                           ? "ButtonStartFree"
                              : fee.currency == CurrencyType::HARD_CASH ? "ButtonGems"
                                                                        : "ButtonSkullies");
    entryFeeValue->SetTags({fee.amount});
    const std::string& name = currentEventEntry->iconName;
    const auto sprite = name.empty() ? nullptr : Ask(&IconFactory::GetIcon, name);
    if (sprite) icon->SetSprite(sprite);
    const std::string time = EventTimeText(*currentEventEntry, GameNow());
    timeObject->SetActive(!time.empty());
    timeText->SetTags({time});
    // Whoever is in it and can play on would only lose what he has reached.
    const auto opened = EventChallengeManager::Instance()->currentOpenedEvent;
    buyEntryButton->Owner().SetActive(!opened || opened->entry != event->entry || IsEventLost(*event));
    buyEntryButton->SetInteractable(EventChallengeManager::IsEventStarted(*currentEventEntry));
    ShowRewards(*event);
}

// The last prizes of a season, or the one of a single event in the middle.
void BasicEventItemPopup::ShowRewards(const EventChallenge& event) {
    const int slots = static_cast<int>(rewards.size()), steps = event.GetNumMilestones();
    for (const auto& slot : rewards) slot->Owner().SetActive(false);
    if (slots == 0) return;
    EventReward& middle = *rewards[std::min(1, slots - 1)];
    if (steps >= slots) {
        for (int i = 0; i < slots; ++i) {
            const EventMilestone& prize = event.Milestone(steps - slots + i);
            rewards[i]->SetReward(prize.rewardType, prize.rewardAmount);
        }
    } else if (steps > 0) {
        middle.SetReward(event.Milestone(steps - 1).rewardType, event.Milestone(steps - 1).rewardAmount);
    } else {
        const EventsEntry& entry = *event.entry;
        if (entry.rewardType1 != PrizeItemType::NONE) middle.SetReward(entry.rewardType1, entry.rewardAmountOrId1);
        else middle.SetReward(entry.rewardType2, entry.rewardAmountOrId2);
    }
}

void BasicEventItemPopup::BuyEntryFee() {
    const auto entry = currentEventEntry;
    Close(MsgBoxResult::Yes);
    if (entry) EnterEvent(entry);
}

// --- news ---

void NewEventPopup::Describe(Fields<NewEventPopup>& f) {
    using N = NewEventPopup;
    f.Base<NorlUIMsgBox>();
    f("imgBg", &N::imgBg).Required(), f("imgRewards", &N::imgRewards);
    f("txtTimer", &N::txtTimer).Required(), f("txtDescription", &N::txtDescription).Required();
}

static EventChallengeManager::EventPtr Announced() {
    const auto& events = EventChallengeManager::Instance()->GetEvents();
    if (events.size() == 1) return events.front();
    EventChallengeManager::EventPtr main;
    for (const auto& event : events)
        if (event->definition.isMainTier) main = event;
    return main;
}

void NewEventPopup::OnAwake() {
    PopupCloseEvent.Add(this, [](NorlUIMsgBox*, MsgBoxResult result) {
        if (result == MsgBoxResult::Yes) NorlUIManager::Instance()->ExecuteTransition({.name = "eventsscreen", .enqueue = true});
    });
}

void NewEventPopup::OnMsgBoxInit(const std::shared_ptr<NorlUIMsgBoxParameters>&) {
    const auto event = Announced();
    if (!event) return;
    Title->SetTags({EventHeadline(*event)});
    txtDescription->SetTags({EventPromise(*event)});
    imgBg->SetSprite(EventBanner(event->entry->bannerName));
    txtTimer->SetTags({EventTimeText(*event->entry, GameNow())});
    for (std::size_t i = 0; i < imgRewards.size(); ++i) {
        const int steps = event->GetNumMilestones(), step = steps - static_cast<int>(imgRewards.size()) + static_cast<int>(i);
        imgRewards[i]->Owner().SetActive(false);
        if (step >= 0) imgRewards[i]->SetReward(event->Milestone(step).rewardType, event->Milestone(step).rewardAmount);
        else if (steps == 0 && i == 1) imgRewards[i]->SetReward(event->entry->rewardType1, event->entry->rewardAmountOrId1);
    }
}

}   // namespace korvanta
