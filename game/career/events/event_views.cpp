/*
 * Draws the event that the player has opened, and carries out claiming its prizes and leaving it.
 * UpdateView hands a view its event, which the title, prize and state methods then read, so it has
 * to come first. A single play shows its kicks as balls; a season lays pooled marks along a bar
 * and rolls a ball over it frame by frame. Points, claims and energies live in the shared profile,
 * and EvnRefreshEvent announces that the opened event has changed or is gone.
 */
#include "game/career/events/event_views.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/enums.h"
#include "engine/base/text.h"
#include "engine/scene/value_types.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/career/events/event_popups.h"
#include "game/career/events/event_terms.h"
#include "game/career/events/events_master_list.h"
#include "game/core/date_util.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/pool.h"
#include "game/core/ui_effects.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/identity/icon_factory.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/progress/rewards/rewards_view_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/shown_number.h"
#include "game/ui/widgets/rests_at_first.h"

namespace korvanta {

static EventChallengeManager& Challenges() { return *EventChallengeManager::Instance(); }
// The same string holds an amount or an id. "500" counts as 500, while an id that is no number
// counts as one piece.
static int CountOf(const std::string& amountOrId) { return static_cast<int>(ParseInteger(amountOrId).value_or(1)); }

// --- parts ---

void EventReward::Describe(Fields<EventReward>& f) {
    f("rewardText", &EventReward::rewardText).Required(), f("rewardIcon", &EventReward::rewardIcon).Required();
    f("rewardShirt", &EventReward::rewardShirt).Required();
}

void EventReward::SetReward(PrizeItemType type, const std::string& rewardId) {
    const auto prize = RewardsViewManager::GetPrizeBasicUIData(type, rewardId, true);
    // A prize without a picture hides the whole slot, so an entry with a single prize simply shows
    // one.
    Owner().SetActive(type != PrizeItemType::NONE && prize.iconSprite);
    rewardIcon->SetSprite(prize.iconSprite);
    ShowPrizeShirt(*rewardShirt, type, rewardId);
    rewardText->SetTags({prize.name});
}

void EventBallUI::Describe(Fields<EventBallUI>& f) {
    f("ballImage", &EventBallUI::ballImage).Required();
    f("checkedImage", &EventBallUI::checkedImage).Required(), f("missImage", &EventBallUI::missImage).Required();
}

void EventBallUI::Show(bool isScored, bool isMissed) {
    // With both flags false all three pictures are off, which is how a kick still to come looks.
    ballImage->SetActive(isScored || isMissed);
    checkedImage->SetActive(isScored);
    missImage->SetActive(isMissed);
}

// --- any event ---

void BasicEventItem::Describe(Fields<BasicEventItem>& f) {
    using B = BasicEventItem;
    // Parts not marked as required may be absent from a layout, which is why the code tests them
    // before each use.
    f("titleText", &B::titleText).Required(), f("subtitleText", &B::subtitleText);
    f("timeText", &B::timeText), f("icon", &B::icon);
    f("norlUILayout", &B::norlUILayout);
    f.Operation("OpenEventPopup", &B::OpenEventPopup);
    f.Operation("PlayNow", &B::PlayNow);
    f.Operation("ClaimReward", &B::ClaimReward);
    f.Operation("AskToLeave", &B::AskToLeave);
}

void BasicEventItem::UpdateView(const std::shared_ptr<EventChallenge>& newEvent) {
    // Set before the hooks below, since SetTitle and SetRewards take no argument and read this
    // member.
    event = newEvent;
    SetTitle();
    if (icon) {
        const std::string& name = event->entry->iconName;
        const auto sprite = name.empty() ? nullptr : Ask(&IconFactory::GetIcon, name);
        icon->Owner().SetActive(sprite != nullptr);
        icon->SetSprite(sprite);
    }
    SetRewards();
}

void BasicEventItem::UpdateTime(const DateTime& now) {
    if (timeText) timeText->SetTags({EventTimeText(*event->entry, now)});
}

void BasicEventItem::Load(const char* state) {
    if (norlUILayout) norlUILayout->LoadFromLayout(state);
}

void BasicEventItem::OpenEventPopup() { BasicEventItemPopup::Show(event); }

void BasicEventItem::PlayNow() { Challenges().PlayEvent(); }

// Given and closed in one step, saved as one; only then shown.
void BasicEventItem::ClaimReward() {
    // A second press finds the claim already settled and gives nothing.
    if (!Profile().currentOpenedEventRewardClaimPending) return;
    // Held on its own, because the prize is read from it after the event has been closed.
    const auto entry = event->entry;
    Challenges().EventRewardClaimed();
    Challenges().CloseEvent();
    // An entry that names no amount gives one piece. "250" serves both as the id and, through
    // CountOf, as the amount 250.
    const std::string what = entry->rewardAmountOrId1.empty() ? "1" : entry->rewardAmountOrId1;
    const Prize prize = RewardsDataManager::ForThisClub({entry->rewardType1, what, CountOf(what)});
    RewardsDataManager::Instance().AddReward(prize.type, prize.id, prize.amount);
    UserDataManager::Instance().Save();
    // Listening starts before the screen is shown, so its closing cannot be missed. The refresh
    // waits for that moment, and the view stays as it is behind the prize.
    Listen<&BasicEventItem::OnPrizeScreenClose>(*this);
    RewardsViewManager::Instance().ShowPrizeScreen(RewardType::EVENT_PRIZE, prize.type, prize.id, prize.amount, 0);
}

void BasicEventItem::OnPrizeScreenClose(const EvnPrizeScreenClose&) {
    // Heard once per claim: prize screens opened later for other reasons must not refresh the
    // event.
    StopListening<&BasicEventItem::OnPrizeScreenClose>(*this);
    Post(EvnRefreshEvent{.entry = nullptr}, this);
}

// Whoever leaves loses what he has reached, and pays to come back: that is said before. A lost play has nothing to lose.
void BasicEventItem::AskToLeave() {
    if (EventChallengeManager::IsPlayingEvent()) return;   // its play has begun
    const EventFee fee = EventFee::Of(*event->entry);
    // Without a fee to pay again, or after a lost play, the question is skipped and the event
    // closes at once.
    if (fee.amount == 0 || IsEventLost(*event)) return LeaveEvent();
    const std::string price = Format("<sprite={0}> {1}", fee.currency == CurrencyType::HARD_CASH ? "gem" : "coin", ShownNumber(fee.amount));
    NorlUIMsgBoxManager::Instance()->ShowPopup({.name = "ConfirmLossPopup",
                                                .title = Text("EventsScreen", "LeaveTitle"),
                                                .text = Format(Text("EventsScreen", "LeaveText"), price),
                                                .onClose = {this, [this](NorlUIMsgBox*, MsgBoxResult result) {
                                                                // Any other way of closing the popup keeps the event
                                                                // open.
                                                                if (result == MsgBoxResult::Yes) LeaveEvent();
                                                            }}});
}

void BasicEventItem::LeaveEvent() {
    Challenges().CloseEvent();
    UserDataManager::Instance().Save();
    Post(EvnRefreshEvent{.entry = nullptr}, this);
}

// --- one play ---

void EventPenaltyView::Describe(Fields<EventPenaltyView>& f) {
    using E = EventPenaltyView;
    f.Base<BasicEventItem>();
    f("reward1", &E::reward1).Required(), f("reward2", &E::reward2).Required();
    f("eventBallUI", &E::eventBallUI);
    f("playObject", &E::playObject).Required(), f("retryObject", &E::retryObject).Required();
}

void EventPenaltyView::SetTitle() {
    titleText->SetTags({event->GetTitle()});
    if (subtitleText) subtitleText->SetTags({event->GetDescription()});
}

void EventPenaltyView::SetRewards() {
    const EventsEntry& entry = *event->entry;
    reward1->SetReward(entry.rewardType1, entry.rewardAmountOrId1);
    reward2->SetReward(entry.rewardType2, entry.rewardAmountOrId2);
}

void EventPenaltyView::OfferPlay(bool isLost) {
    // Exactly one of the two is active, so a lost play cannot be started again without going
    // through the retry.
    playObject->SetActive(!isLost);
    retryObject->SetActive(isLost);
}

void EventPenaltyView::ShowAllBalls() {
    for (std::size_t i = 0; i < eventBallUI.size(); ++i) {
        // The layout may hold more balls than the series needs. With five balls and a series of
        // three, the last two are hidden. The shown ones are also cleared, because the same balls
        // serve every state.
        eventBallUI[i]->Owner().SetActive(static_cast<int>(i) < event->definition.complete);
        eventBallUI[i]->Show(false, false);
    }
}

void EventPenaltyView::ShowStart() {
    BasicEventItem::ShowStart();
    ShowAllBalls();
    OfferPlay(IsEventLost(*event));
}

void EventPenaltyView::ShowClaim() {
    BasicEventItem::ShowClaim();
    ShowAllBalls();
    // A claim means the series was won, so each ball is drawn as scored without reading the single
    // shots. Balls beyond the length of the series stay hidden, as ShowAllBalls has left them.
    for (const auto& ball : eventBallUI) ball->Show(true, false);
}

void EventPenaltyView::ShowProgress() {
    BasicEventItem::ShowProgress();
    ShowAllBalls();
    const auto& shots = event->result.penaltiesShootResult;
    // The shorter list sets the limit, so extra shots never reach past the balls. Kicks not yet
    // taken keep the cleared look from ShowAllBalls.
    for (std::size_t i = 0; i < std::min(shots.size(), eventBallUI.size()); ++i)
        eventBallUI[i]->Show(shots[i] == PenaltyShootResult::Goal, shots[i] == PenaltyShootResult::Miss);
    OfferPlay(true);
}

// --- a prize of a season ---

void EventMilestonePointView::Describe(Fields<EventMilestonePointView>& f) {
    using E = EventMilestonePointView;
    f("stand", &E::stand).Required();
    f("finalMilestoneObj", &E::finalMilestoneObj).Required(), f("checkIconObj", &E::checkIconObj).Required();
    f("rewardImage", &E::rewardImage).Required(), f("rewardShirt", &E::rewardShirt).Required();
    f("txtAmount", &E::txtAmount).Required();
    f("scaleEffectReward", &E::scaleEffectReward).Required();
}

void EventMilestonePointView::Initialize(PrizeItemType type, const std::string& rewardId, bool isLastMilestone) {
    // Marks come from a pool and may still carry the look of their last use. Scale, colour, check
    // and final sign are therefore all set again here, before ShowCheck or StartScaleAnimation is
    // applied on top.
    StopScaleAnimation();
    rewardImage->SetSprite(EventPrizeIcon(type, rewardId));
    ShowPrizeShirt(*rewardShirt, type, rewardId);
    rewardImage->SetColor(Color(1, 1, 1, 1));
    // The number is for prizes that are counted; for the other kinds the string may be an id,
    // which players should not see.
    txtAmount->Owner().SetActive(type == PrizeItemType::SKULLIES || type == PrizeItemType::GEMS || type == PrizeItemType::XP_BOOST);
    txtAmount->SetTags({ShownNumber(rewardId)});
    checkIconObj->SetActive(false);
    finalMilestoneObj->SetActive(isLastMilestone);
}

void EventMilestonePointView::ShowCheck() {
    // Must follow StopScaleAnimation, never precede it: stopping sets the scale back to 1 and
    // would undo the smaller size of a claimed prize.
    rewardImage->Owner().SetLocalScale(Vec3(REWARD_CLAIMED_SCALE));
    rewardImage->SetColor(Color(1, 1, 1, 0.5f));
    checkIconObj->SetActive(true);
}

void EventMilestonePointView::StartScaleAnimation() {
    scaleEffectReward->SetEnabled(true);
    scaleEffectReward->ScaleUp();
}

void EventMilestonePointView::StopScaleAnimation() {
    scaleEffectReward->SetEnabled(false);
    rewardImage->Owner().SetLocalScale(Vec3(1));
}

// --- a season ---

void EventTierView::Describe(Fields<EventTierView>& f) {
    using E = EventTierView;
    f.Base<BasicEventItem>();
    f("txtStepPoints", &E::txtStepPoints).Required();
    f("txtEnergies", &E::txtEnergies).Required(), f("txtEnergyRecoverTime", &E::txtEnergyRecoverTime).Required();
    f("goEnergies", &E::goEnergies).Required(), f("goEnergyTimer", &E::goEnergyTimer).Required();
    f("playObject", &E::playObject).Required(), f("claimObject", &E::claimObject).Required();
    f("playRest", &E::playRest).Required();
    f("milestoneContainer", &E::milestoneContainer).Required(), f("barImage", &E::barImage).Required(), f("ball", &E::ball).Required();
}

bool EventTierView::IsCompleted() const { return Profile().currentOpenedEventStep >= Profile().currentOpenedEventStepCount; }

void EventTierView::UpdateView(const std::shared_ptr<EventChallenge>& newEvent) {
    // Stops a roll still under way from the previous event; UpdateStepView starts a new one if
    // there are points to show.
    updateBarView = false;
    // The base class sets this as well, but AddMilestones needs it before the base is called.
    event = newEvent;
    AddMilestones();
    BasicEventItem::UpdateView(newEvent);
    // Has to come after a round played in this session, and not when the view is merely opened.
    playRest->SetEnabled(event->result.updatedInThisSession);
    UpdateStepView();
}

void EventTierView::OnDisable() { ReturnToPool(milestones); }

void EventTierView::SetTitle() { titleText->SetTags({IsCompleted() ? Text("EventsScreen", "TierCompletedLabel") : event->GetTitle()}); }

// Each stands where its points lie on the bar, the last one at its end. Every second one stands above its neighbours.
void EventTierView::AddMilestones() {
    constexpr float kEnd = 1.03f, kSecondRow = 100;
    ReturnToPool(milestones);
    const auto& claimed = Profile().currentOpentEventClaimedRewards;
    for (int i = 0; i < event->GetNumMilestones(); ++i) {
        PooledObject* taken = TakeFromPool("Milestone", milestoneContainer->Owner());
        // When the pool gives nothing, the marks placed so far stay and the rest are left out.
        if (!taken) return;
        milestones.emplace_back(taken);
        const bool isLast = i + 1 == event->GetNumMilestones();
        // Both sides are turned to float, as whole numbers would divide to 0. A prize at 30 of 120
        // points stands at 0.25 of the bar.
        const float share = static_cast<float>(event->GetMilestoneAccumPoints(i)) / static_cast<float>(event->definition.complete);
        Rect& rect = *taken->Owner().Get<Rect>();
        // The last mark ignores its share and stands at (1 + 1 / 1.03) / 2, about 0.985, a little
        // inside the end.
        const Vec2 on{isLast ? (1 + 1 / kEnd) / 2 : share, 0.5f};
        rect.SetAnchor({on, on});
        rect.SetAnchoredPosition({0, 0.4f * rect.Size().y});
        auto& mark = *taken->Owner().Get<EventMilestonePointView>();
        mark.stand->SetSizeDelta({0, i % 2 == 1 ? kSecondRow : 0});
        mark.Initialize(event->Milestone(i).rewardType, event->Milestone(i).rewardAmount, isLast);
        // 1 is a prize reached and waiting to be claimed, 2 one already taken. A milestone beyond
        // the end of the list counts as 0, not reached.
        const int state = i < std::ssize(claimed) ? claimed[i] : 0;
        if (state == 2) mark.ShowCheck();
        else if (state == 1) mark.StartScaleAnimation();
    }
    ball->Owner().ToLast();
}

void EventTierView::UpdateStepView() {
    UserDataInfo& profile = Profile();
    // Completion is tested first, because the step then no longer points at a milestone to come.
    // With the next one at 60 points and 45 collected, 15 are missing.
    const int missing =
        IsCompleted() ? 0 : event->GetMilestoneAccumPoints(profile.currentOpenedEventStep) - profile.currentOpenedEventPoints;
    const bool isOver = EventChallengeManager::IsEventOver(*event->entry);   // and waits for whoever has won something in it
    txtStepPoints->Owner().SetActive(isOver || !IsCompleted());
    txtStepPoints->SetTags(
        {isOver ? Text("EventsScreen", "SeasonOver")
                : Format(Text("Events", Format("NextMilestoneValue_{0}", EnumName(event->entry->eventType)), "BAD TEXT"), missing)});
    goEnergies->SetActive(!isOver);
    const auto all = static_cast<float>(event->definition.complete);
    // The roll goes from the points last shown to those held now. With 30 shown, 60 held and 120
    // in all, it runs from 0.25 to 0.5. Points beyond the total stop at the full bar.
    currentBarFillAmount = std::min(1.0f, static_cast<float>(profile.currentOpenedEventPointsLastShown) / all);
    nextBarFillAmount = std::min(1.0f, static_cast<float>(profile.currentOpenedEventPoints) / all);
    barFillAccumTime = 0;
    // Without points there is nothing to roll, and the bar rests at 0.
    updateBarView = profile.currentOpenedEventPoints != 0;
    ShowBar(updateBarView ? currentBarFillAmount : 0);
    playObject->SetActive(!profile.currentOpenedEventRewardClaimPending);
    claimObject->SetActive(profile.currentOpenedEventRewardClaimPending);
    ShowEnergies();
}

void EventTierView::ShowBar(float share) {
    barImage->SetValue(share);
    barImage->ShowAtOnce();
    ball->SetAnchor({{share, 0.5f}, {share, 0.5f}});
    // Two full turns over the whole bar, so at a share of 0.25 the ball has turned by 180 degrees.
    // The angle follows from the share alone and cannot drift from the position.
    ball->Owner().SetLocalEuler({0, 0, -360 * 2 * share});
}

void EventTierView::ShowEnergies() {
    const UserDataInfo& profile = Profile();
    const int most = event->definition.energies;
    txtEnergies->SetTags({profile.currentOpenedEventEnergies, most});
    goEnergyTimer->SetActive(profile.currentOpenedEventEnergies < most);
    // The stored time is in ticks and the recovery time in seconds, hence the division. With 1800
    // to wait and 600 passed, 1200 are left. The clamp keeps the result between 0 and 1800 even if
    // the clock stands before the stored time.
    const std::int64_t passed = (GameNow().Ticks() - profile.currentOpenedEventEnergyRecoverTime) / TimeSpan::kPerSecond;
    const auto left = std::clamp<std::int64_t>(event->definition.energyRecoverTime - passed, 0, event->definition.energyRecoverTime);
    txtEnergyRecoverTime->SetTags({DateUtil::FormatTimeHMSCountdown(static_cast<std::int32_t>(left))});
}

void EventTierView::OnFrame() {
    // Frames may come before the first UpdateView has set an event.
    if (!event) return;
    ShowEnergies();
    if (!updateBarView) return;
    barFillAccumTime += Clock::UnscaledDelta();
    // The share of time is capped at 1, so a long last frame ends exactly on the target and not
    // past it.
    ShowBar(Lerp(currentBarFillAmount, nextBarFillAmount, std::min(barFillAccumTime / SECONDS_TO_FILL, 1.0f)));
    if (barFillAccumTime < SECONDS_TO_FILL) return;
    updateBarView = false;
    // Written when the roll has ended. If the view is updated in the middle, the next roll starts
    // again from the old points.
    Profile().currentOpenedEventPointsLastShown = Profile().currentOpenedEventPoints;   // the same gain is seen once
}

// One prize after another.
void EventTierView::ClaimReward() {
    // A reference into the profile: marking a prize below changes the player's own record, which
    // the save at the end stores.
    auto& claimed = Profile().currentOpentEventClaimedRewards;
    // With {2, 1, 1} the first press takes index 1 and leaves {2, 2, 1}; the second takes index 2,
    // and no prize is left waiting.
    const auto next = std::ranges::find(claimed, 1);
    if (next == claimed.end()) {
        Challenges().EventRewardClaimed();
        return UpdateStepView();
    }
    // One index serves the claims, the marks and the event's milestones, so the three must keep
    // the same order.
    const auto i = static_cast<std::size_t>(next - claimed.begin());
    *next = 2;
    auto& mark = *milestones.at(i)->Owner().Get<EventMilestonePointView>();
    mark.StopScaleAnimation();
    mark.ShowCheck();
    const EventMilestone reached = event->Milestone(static_cast<int>(i));
    const Prize prize = RewardsDataManager::ForThisClub({reached.rewardType, reached.rewardAmount, CountOf(reached.rewardAmount)});
    RewardsDataManager::Instance().AddReward(prize.type, prize.id, prize.amount);
    // While another prize waits, the claim stays pending and the button remains. After the last
    // one a completed season is closed, and any other goes back to not played so that it can
    // continue.
    if (std::ranges::count(claimed, 1) == 0) {
        Challenges().EventRewardClaimed();
        if (IsCompleted()) {
            Challenges().CloseEvent();
            Post(EvnRefreshEvent{.entry = nullptr}, this);
        } else {
            event->result.currentEventResult = EventResult::NotPlayed;
            Post(EvnRefreshEvent{.entry = event->entry}, this);
        }
    }
    // Mark, prize and closing are stored together, before the prize screen appears.
    UserDataManager::Instance().Save();
    RewardsViewManager::Instance().ShowPrizeScreen(RewardType::EVENT_PRIZE, prize.type, prize.id, prize.amount, 0);
}

}   // namespace korvanta
