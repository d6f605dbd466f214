#include "game/career/events/events_screen.h"

#include <algorithm>

#include "engine/base/text.h"
#include "engine/canvas/look.h"
#include "engine/scene/value_types.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/career/events/event_terms.h"
#include "game/career/events/event_views.h"
#include "game/career/events/events_master_list.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/pool.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/missions/missions_notifications_manager.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/progress/rewards/rewards_view_manager.h"
#include "game/store/confirm_buy.h"
#include "game/ui/flow/norl_ui_transition_pro.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/shown_number.h"

namespace korvanta {

static EventChallengeManager& Events() { return *EventChallengeManager::Instance(); }

// --- a row ---

void EventItemList::Describe(Fields<EventItemList>& f) {
    using E = EventItemList;
    f("norlUILayout", &E::norlUILayout).Required(), f("feeLayout", &E::feeLayout).Required();
    f("imgReward", &E::imgReward).Required(), f("imgRewardShirt", &E::imgRewardShirt).Required();
    f("txtRewardAmount", &E::txtRewardAmount).Required();
    f("txtStageTitle", &E::txtStageTitle).Required(), f("txtTitle", &E::txtTitle).Required();
    f("txtFee", &E::txtFee).Required(), f("txtRequirementLvlLock", &E::txtRequirementLvlLock).Required();
    f("enterObject", &E::enterObject).Required();
    f("timeObject", &E::timeObject).Required(), f("txtTime", &E::txtTime).Required();
    f.Operation("EnterEvent", &E::EnterEvent);
}

std::string EventItemList::Lock(const EventChallenge& event) const {
    if (Profile().userLevel < eventEntry->minUserLevel) return Format(Text("Events", "MinLevel"), eventEntry->minUserLevel);
    const std::string& before = event.definition.requirement;
    if (before.empty() || EventChallengeManager::EventWasAlreadyWon(before)) return "";
    const auto row = EventsMasterList::Instance().GetEntryById(before);
    return Format(Text("Events", "EventLocked"), Text("Events", row && row->visible ? row->title : before, "BAD TEXT"));
}

void EventItemList::UpdateView(const std::shared_ptr<EventChallenge>& event) {
    eventEntry = event->entry;
    txtStageTitle->SetTags({event->GetTitle()});
    txtTitle->SetTags({event->GetDescription()});
    const bool isWon = EventChallengeManager::EventWasAlreadyWon(eventEntry->Id);
    lock = isWon ? "" : Lock(*event);
    norlUILayout->LoadFromLayout(isWon ? "Completed" : lock.empty() ? "Available" : "Blocked");
    enterObject->SetActive(isWon ? eventEntry->canRetryIfWon : lock.empty());
    txtRequirementLvlLock->SetTags({lock});
    const bool isOnPaper = !isWon && lock.empty();
    txtStageTitle->SetColor(LookColor(isOnPaper ? "ink" : "paper"));
    txtTitle->SetColor(LookColor(isOnPaper ? "inkSoft" : "lilac"));
    txtRewardAmount->SetColor(LookColor(isOnPaper ? "ink" : "paper"));
    txtTime->SetColor(LookColor(isOnPaper ? "inkSoft" : "lilac"));
    ShowFee(false);
    ShowReward(*event);
}

void EventItemList::UpdateTime(const DateTime& now) {
    const std::string text = IsOpen() ? EventTimeText(*eventEntry, now) : "";
    timeObject->SetActive(!text.empty());
    txtTime->SetTags({text});
}

bool EventItemList::IsFree() const { return IsOpen() && EventFee::Of(*eventEntry).amount == 0; }

void EventItemList::ShowFee(bool isFirst) {
    const EventFee fee = EventFee::Of(*eventEntry);
    const bool isGems = fee.currency == CurrencyType::HARD_CASH;
    feeLayout->LoadFromLayout(fee.amount > 0 ? (isGems ? "Gems" : "Skullies") : isFirst ? "Next" : "Free");
    txtFee->SetTags({fee.amount});
}

// Of a season the last prize
void EventItemList::ShowReward(const EventChallenge& event) {
    const int steps = event.GetNumMilestones();
    const PrizeItemType type = steps > 0 ? event.Milestone(steps - 1).rewardType : eventEntry->rewardType1;
    const std::string what = steps > 0 ? event.Milestone(steps - 1).rewardAmount : eventEntry->rewardAmountOrId1;
    imgReward->SetSprite(EventPrizeIcon(type, what));
    ShowPrizeShirt(*imgRewardShirt, type, what);
    txtRewardAmount->Owner().SetActive(!RewardsDataManager::IsBoosterPack(type) && ParseInteger(what));   // all others are one
    txtRewardAmount->SetTags({ShownNumber(what)});
}

void EventItemList::EnterEvent() {
    if (!lock.empty()) {
        NorlUIMsgBoxManager::Instance()->ShowPopup({.name = "MessagePopup", .title = Text("Titles", "Events"), .text = lock});
        return;
    }
    const EventFee fee = EventFee::Of(*eventEntry);
    const auto enter = [entry = eventEntry] { korvanta::EnterEvent(entry); };
    if (fee.amount == 0 || fee.currency != CurrencyType::HARD_CASH) return enter();
    AskToBuy({.title = Text("Titles", "Events"), .text = Text("Events", "ConfirmEnterTier"), .gems = fee.amount}, enter);
}

// --- the screen ---

void EventsScreen::Describe(Fields<EventsScreen>& f) {
    using E = EventsScreen;
    f("transition", &E::transition).Required();
    f("eventItemParent", &E::eventItemParent).Required();
    f("eventListContainer", &E::eventListContainer).Required(), f("eventOpenedContainer", &E::eventOpenedContainer).Required();
    f("noEventObject", &E::noEventObject).Required(), f("noEventText", &E::noEventText).Required();
    f("bannerImage", &E::bannerImage).Required(), f("timerObject", &E::timerObject).Required();
    f("timerLabel", &E::timerLabel).Required(), f("eventNameText", &E::eventNameText).Required();
    f("eventDescriptionText", &E::eventDescriptionText).Required();
}

void EventsScreen::OnCreate() {
    NorlUIScreen::OnCreate();
    transition->TransitionEndEvent.Add(this, [](const NorlUIOnTransitionEndEvent&) { showTransition = true; });
}

void EventsScreen::InitCommon() {
    if (!showTransition) {
        transition->SetIntroFinalFrame();
        transition->StopTransition();
    }
    Listen<&EventsScreen::RefreshEventHandler>(*this);
    UpdateView();
    MissionsNotificationsManager::Instance().ShowNotifications(true);   // of the match that has just been played
}

void EventsScreen::OnDisable() {
    korvanta::StopListening<&EventsScreen::RefreshEventHandler>(*this);
    ClearView();
}

void EventsScreen::OnFrame() {
    if (!pace.IsDue()) return;
    if (mainEvent && EventChallengeManager::IsEventOver(*mainEvent->entry)) UpdateView();   // the next one has its turn
    else UpdateTime();
}

void EventsScreen::UpdateTime() {
    const DateTime now = GameNow();
    const std::string text = mainEvent ? EventTimeText(*mainEvent->entry, now) : "";
    timerObject->SetActive(!text.empty());
    timerLabel->SetTags({text});
    for (const auto& item : eventItems) item->Owner().Get<EventItemList>()->UpdateTime(now);
}

void EventsScreen::ShowMainEvent(const std::shared_ptr<EventChallenge>& event) {
    mainEvent = event;
    eventNameText->SetTags({event ? EventHeadline(*event) : Text("Events", "NoEventsTitle")});
    eventDescriptionText->SetTags({event ? EventPromise(*event) : ""});
    bannerImage->SetSprite(EventBanner(event ? event->entry->bannerName : "EventBaner_comingsoon"));
    UpdateTime();
}

// --- what it shows ---

void EventsScreen::UpdateView() {
    Events().SortByTime();
    ShowMainEvent(Events().mainEvent);
    Events().HasToCloseEvent();
    LoadOpenedEventOrList();
}

void EventsScreen::LoadOpenedEventOrList() {
    if (!Events().currentOpenedEvent) return LoadEvents();
    if (KeepsOpenedEvent()) return LoadOpenedEvent();
    Log::Info("Will close the event: {0}", Events().currentOpenedEvent->entry->Id);
    Events().CloseEvent();
    LoadEvents();
}

bool EventsScreen::KeepsOpenedEvent() const {
    const EventChallenge& event = *Events().currentOpenedEvent;
    if (Profile().currentOpenedEventRewardClaimPending) return true;   // what was won stays, also past its end
    return event.entry->visible && EventChallengeManager::IsEventStarted(*event.entry) &&
           !EventChallengeManager::IsEventOver(*event.entry) && Profile().userLevel >= event.entry->minUserLevel &&
           (event.result.currentEventResult == EventResult::NotPlayed || event.result.updatedInThisSession);
}

static const char* ViewOf(KrvEventType type) {
    switch (type) {
        case KrvEventType::EvnShooterPenaltyChallenge: return "EventItem_Penaltys";
        case KrvEventType::EvnClassicMatch7vs7: return "EventItem_Match";
        default: return "EventProgress";
    }
}

void EventsScreen::LoadOpenedEvent() {
    const auto event = Events().currentOpenedEvent;
    eventListContainer->SetActive(false);
    noEventObject->SetActive(false);
    eventOpenedContainer->SetActive(true);
    ClearView();
    currentEventObject = TakeFromPool(ViewOf(event->entry->eventType), *eventOpenedContainer);
    if (!currentEventObject) return;
    currentEventItem = currentEventObject->Owner().Get<BasicEventItem>();
    currentEventItem->UpdateView(event);
    currentEventItem->UpdateTime(GameNow());
    const bool isNew = event->result.updatedInThisSession;
    if (Profile().currentOpenedEventRewardClaimPending) {
        currentEventItem->ShowClaim();
        event->result.updatedInThisSession = false;   // the menu has led here; it shall not do so whenever it opens
    } else if (isNew) {
        if (event->result.currentEventResult == EventResult::NotPlayed) currentEventItem->ShowStart();
        else currentEventItem->ShowProgress();
        Events().ResetEvent();
    } else currentEventItem->ShowStart();
}

void EventsScreen::LoadEvents() {
    eventListContainer->SetActive(true);
    eventOpenedContainer->SetActive(false);
    ClearView();
    bool hasNext = false;
    for (const auto& event : Events().GetEvents()) {
        PooledObject* taken = TakeFromPool("EventItemList", *eventItemParent);
        if (!taken) break;
        eventItems.emplace_back(taken);
        auto& row = *taken->Owner().Get<EventItemList>();
        row.UpdateView(event);
        if (!hasNext && row.IsFree()) hasNext = true, row.ShowFee(true);
    }
    for (const auto& item : eventItems)   // what can be entered stands first
        if (!item->Owner().Get<EventItemList>()->IsOpen()) item->Owner().ToLast();
    UpdateTime();
    noEventObject->SetActive(eventItems.empty());
    if (eventItems.empty()) ShowNoEvents();
}

void EventsScreen::ShowNoEvents() {
    const auto next = EventChallengeManager::GetMainEvent(Events().GetSoonEvents());
    ShowMainEvent(next);
    bannerImage->SetSprite(EventBanner("EventBaner_comingsoon"));
    noEventText->SetTags({Text("Events", next ? "SoonEvents" : "NoEvents")});
}

void EventsScreen::ClearView() {
    ReturnToPool(eventItems);
    if (currentEventObject) currentEventObject->Return();
    currentEventObject = nullptr;
    currentEventItem = nullptr;
}

void EventsScreen::RefreshEventHandler(const EvnRefreshEvent& refresh) {
    if (refresh.entry) LoadOpenedEventOrList();
    else LoadEvents();
}

}   // namespace korvanta
