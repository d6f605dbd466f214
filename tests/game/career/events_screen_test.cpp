/*
 * Checks what the events screen lets a player do: play, enter again for a fee, claim prizes and
 * leave a season. Each test brings the profile into a state by opening, winning or losing an
 * event, shows the screen or waits for the menu to do so, and then calls the view's own methods.
 * Coins, gems, pending claims and texts tell whether something was paid, given or asked exactly
 * once.
 */
#include "game/career/events/events_screen.h"

#include "engine/input/input.h"
#include "game/career/events/event_terms.h"
#include "game/career/events/event_views.h"
#include "game/progress/rewards/prize_screen.h"
#include "game/store/wallet.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "tests/game/career/in_the_menu.h"

using namespace korvanta;

class EventsOnScreen : public InTheMenu {
protected:
    // The short wait lets the screen build its views, which the tests then look up with
    // FindComponent.
    void ShowScreen() {
        NorlUIManager::Instance()->ActivateGUI({.name = EventsScreen::GUIName});
        Seconds(0.2);
    }
};

// Two prizes by one play are two claims; each is given once.
TEST_F(EventsOnScreen, PrizesOfASeasonAreClaimedOneByOne) {
    Open("season2026_3");
    Profile().currentOpenedEventPoints = 60;   // 600 coins at 20, drinks at 60
    // 60 points reach both prizes at once. Each ClaimReward then gives one of them, the lower step
    // first: coins, then drinks.
    Events().CheckMilestonesCompletion();
    ShowScreen();
    auto* season = FindComponent<EventTierView>();
    ASSERT_TRUE(season);
    const int coins = Profile().softCurrency;
    season->ClaimReward();
    EXPECT_EQ(Profile().softCurrency, coins + 600);
    EXPECT_TRUE(Profile().currentOpenedEventRewardClaimPending) << "the drinks wait";
    season->ClaimReward();
    EXPECT_FALSE(Profile().currentOpenedEventRewardClaimPending);
    FindComponent<EventTierView>()->ClaimReward();
    EXPECT_EQ(Profile().softCurrency, coins + 600);
    EXPECT_TRUE(Events().currentOpenedEvent) << "the season goes on";
}

TEST_F(EventsOnScreen, AThumbThatStillShootsSpendsNoOtherTry) {
    Open("season2026_3");
    // After a round the play button is locked at first and usable a second later; without a round
    // before it, it is usable at once.
    for (const bool comesFromARound : {true, false}) {
        Events().currentOpenedEvent->result.updatedInThisSession = comesFromARound;
        ShowScreen();
        const auto* play = FindComponent<EventTierView>()->playObject->Get<Button>();
        EXPECT_EQ(play->IsInteractable(), !comesFromARound);
        // Even presses put the key down and odd ones let it go, so Enter is struck four times
        // within 40 frames, while the button is locked.
        for (int press = 0; comesFromARound && press < 8; ++press, Frames(5))
            Input::Feed({.kind = Input::Signal::Kind::Key, .code = static_cast<int>(Key::Enter), .down = press % 2 == 0});
        EXPECT_FALSE(NorlUIMsgBoxManager::Instance()->CurrentPopup()) << "nor do keys press what lies beside it";
        Seconds(1);
        EXPECT_TRUE(play->IsInteractable());
        NorlUIManager::Instance()->DeactivateGUI(EventsScreen::GUIName);
        Frames(2);
    }
}

TEST_F(EventsOnScreen, TryingAgainCostsItsFeeAndNothingIsTakenForNothing) {
    const auto duel = EventsMasterList::Instance().GetEntryById("duel1");
    ASSERT_TRUE(EnterEvent(duel)) << "the first time is free";
    EXPECT_FALSE(IsEventLost(*Events().currentOpenedEvent));
    Events().SetOpenedEventLost();
    EXPECT_TRUE(IsEventLost(*Events().currentOpenedEvent));
    EXPECT_FALSE(EnterEvent(duel)) << "fifty coins are missing";
    EXPECT_TRUE(IsEventLost(*Events().currentOpenedEvent));
    // There were no coins until now, so 70 less the fee of 50 leaves 20. The refused entry above
    // kept the event lost, or it would have given a free try.
    ChangeSoftCurrency(Profile(), 70);
    EXPECT_TRUE(EnterEvent(duel));
    EXPECT_EQ(Profile().softCurrency, 20);
    EXPECT_FALSE(IsEventLost(*Events().currentOpenedEvent));

    Events().SetOpenedEventWon();
    ShowScreen();
    const int gems = Profile().hardCurrency;
    auto* view = FindComponent<EventPenaltyView>();
    ASSERT_TRUE(view);
    // The second claim comes when the event is already closed and must add nothing to the 10 gems.
    for (int i = 0; i < 2; ++i) view->ClaimReward();
    EXPECT_EQ(Profile().hardCurrency, gems + 10);
    EXPECT_FALSE(Events().currentOpenedEvent);
}

TEST_F(EventsOnScreen, TwoCansAreShownAsTwo) {
    Open("derby2");
    Events().SetOpenedEventWon();
    ShowScreen();
    auto* view = FindComponent<EventPenaltyView>();
    ASSERT_TRUE(view);
    view->ClaimReward();
    EXPECT_EQ(NorlUIManager::Instance()->GetActiveGUIComponent<PrizeScreen>(PrizeScreen::GUIName)->description->GetText(),
              "2 × Large XP can");
}

// The menu leads here after a play, and lets go afterwards, also of those who do not claim at once.
TEST_F(EventsOnScreen, AResultLeadsHereOnce) {
    Open("duel1");
    // Marks the result as fresh from a play. The menu then opens the events screen by itself,
    // which is why ShowScreen is not called here.
    Events().currentOpenedEvent->result.updatedInThisSession = true;
    Events().SetOpenedEventWon();
    Seconds(1);
    ASSERT_TRUE(NorlUIManager::Instance()->IsActive(EventsScreen::GUIName));
    // A CanvasGroup fades everything below it, so the view is fully visible only if every group up
    // to the root has alpha 1.
    for (const Object* above = &FindComponent<EventPenaltyView>()->Owner(); above; above = above->Parent())
        if (const auto* group = above->Get<engine::CanvasGroup>()) {
            EXPECT_EQ(group->alpha, 1) << "it is there at once";
        }
    NorlUIManager::Instance()->ExecuteTransition({.name = "back"});
    Seconds(1);
    EXPECT_TRUE(NorlUIManager::Instance()->IsActive("MainMenu"));
    EXPECT_TRUE(Profile().currentOpenedEventRewardClaimPending);
}

// Its first prizes are the easiest: nobody shall win them again and again for nothing, or lose them by a slip.
TEST_F(EventsOnScreen, ASeasonIsLeftForItsFeeAndAfterAQuestion) {
    const auto season = EventsMasterList::Instance().GetEntryById("season2026_3");
    ASSERT_TRUE(EnterEvent(season));
    Profile().currentOpenedEventPoints = 90;
    ShowScreen();
    const auto answer = [this](MsgBoxResult result) {
        FindComponent<EventTierView>()->AskToLeave();
        auto* popup = NorlUIMsgBoxManager::Instance()->GetShowingPopup("ConfirmLossPopup");
        ASSERT_TRUE(popup);
        popup->Close(result);
        Seconds(1);
    };
    answer(MsgBoxResult::Cancel);
    EXPECT_EQ(Profile().currentOpenedEventPoints, 90);
    Events().isPlaying = true;   // another finger, while the picture fades
    FindComponent<EventTierView>()->AskToLeave();
    EXPECT_FALSE(NorlUIMsgBoxManager::Instance()->GetShowingPopup("ConfirmLossPopup"));
    Events().isPlaying = false;
    answer(MsgBoxResult::Yes);
    EXPECT_FALSE(Events().currentOpenedEvent);
    EXPECT_FALSE(EnterEvent(season)) << "the gems are missing";
}

TEST_F(EventsOnScreen, ASeasonThatEndsMeanwhileTakesNoFeeAndMakesRoom) {
    const auto season = EventsMasterList::Instance().GetEntryById("season2026_3");
    ASSERT_TRUE(EnterEvent(season));
    ChangeHardCurrency(Profile(), 100);
    ShowScreen();
    // Sixty days after 10 May it is 9 July: season2026_3 is over and season2026_4 runs. EnterEvent
    // must notice that itself, as no frame has passed to close the old season.
    Clock::Skip(60 * 86'400);
    EXPECT_FALSE(EnterEvent(season));
    EXPECT_EQ(Profile().hardCurrency, 100);
    Seconds(2);
    EXPECT_FALSE(Events().currentOpenedEvent);
    ASSERT_FALSE(Events().GetEvents().empty());
    EXPECT_EQ(Events().GetEvents().front()->entry->Id, "season2026_4");
}

TEST_F(EventsOnScreen, WhatCanBeEnteredStandsFirst) {
    Profile().userLevel = 2;
    Profile().wonEvents.push_back("duel1");
    ShowScreen();
    std::string rows;
    // The component found belongs to one row, and the rows are the children of its parent in the
    // order shown. Inactive ones are skipped, and each title is followed by a comma, the last one
    // too.
    for (const Object* row : FindComponent<EventItemList>()->Owner().Parent()->Children())
        if (row->IsActive()) rows += row->Get<EventItemList>()->txtStageTitle->GetText() + ", ";
    EXPECT_EQ(rows,
              "Match Season, Suburbs Derby, Puddle Derby, First Duel, Second Duel, City Derby, Third Duel, Champions' Derby, "
              "Champions' Night, ");
}

TEST_F(EventsOnScreen, ASeasonThatIsOverSaysSoAsLongAsItsPrizeWaits) {
    Open("season2026_3");
    // The first prize lies at 20 points, so one claim waits. It keeps the season open past its
    // end; the season in ASeasonThatEndsMeanwhileTakesNoFeeAndMakesRoom has none and is closed.
    Profile().currentOpenedEventPoints = 20;
    Events().CheckMilestonesCompletion();
    Clock::Skip(60 * 86'400);
    ShowScreen();
    const auto* season = FindComponent<EventTierView>();
    ASSERT_TRUE(season);
    EXPECT_EQ(season->txtStepPoints->GetText(), "This season is over. Your prize is waiting.");
    EXPECT_FALSE(season->txtEnergies->Owner().IsActive()) << "nothing can be played";
}
