/*
 * Checks the rules of the event bus: who hears an event, how often, and what happens when
 * listeners come, go, die or throw while a dispatch is running. Events go out either through the
 * bus directly or through the free functions Listen and Post, and listeners append to a string
 * whose order is then compared. The fixture makes a fresh bus and one listening component for each
 * test.
 */
#include "game/core/game_event_dispatcher.h"

#include "game/core/events/club_events.h"
#include "game/core/events/match_events.h"
#include "game/core/events/tutorial_events.h"
#include "tests/support/engine_test.h"

using namespace korvanta;

namespace {

class Ear final : public Component {
public:
    void Hear(Tracked*, const GameEvent& event) { heard += std::string(event.Name()) + " "; }
    void HearExit(const EvnExitActionMode& event) { heard += event.timeout ? "timeout " : "done "; }
    void HearAnything() { heard += "something "; }
    std::string heard;
};

class DispatcherTest : public EngineTest {
protected:
    GameEventDispatcher& bus = Object::Create("Bus").Add<GameEventDispatcher>();
    Ear& ear = Object::Create("Ear").Add<Ear>();
};

}   // namespace

TEST_F(DispatcherTest, AListenerStandsOnceUnderAName) {
    bus.AddListener(EvnStartMatch::NAME, {&ear, &Ear::Hear});
    bus.AddListener(EvnStartMatch::NAME, {&ear, &Ear::Hear});
    bus.AddListener(EvnCornerShoot::NAME, {&ear, &Ear::Hear});
    bus.Dispatch(&ear, EvnStartMatch{});
    bus.Dispatch(nullptr, EvnPauseEnter::notifier);
    bus.Dispatch(nullptr, EvnCornerShoot{.teamSide = TeamSide::Team1, .leftSide = true});
    // Two registrations under one name give one call, and the pause event has no listener. The
    // corner event reports a name spelled differently from its type, and that name is what is
    // heard.
    EXPECT_EQ(ear.heard, "EvnStartMatch EvnCornerShot ");
    bus.RemoveListener(EvnStartMatch::NAME, {&ear, &Ear::Hear});
    bus.RemoveListener("Never heard of", {&ear, &Ear::Hear});
    bus.Dispatch(&ear, EvnStartMatch{});
    EXPECT_EQ(ear.heard, "EvnStartMatch EvnCornerShot ");
}

TEST_F(DispatcherTest, AMethodNamesTheEventItHears) {
    for (int i = 0; i < 2; ++i) {
        // The event type follows from the parameter of the method. HearAnything takes none, so its
        // event has to be named in the call.
        Listen<&Ear::HearExit>(ear);
        Listen<EvnTimeOver, &Ear::HearAnything>(ear);
    }
    Post(EvnExitActionMode{.timeout = true});
    Post(EvnTimeOver{}, &ear);
    StopListening<&Ear::HearExit>(ear);
    Post(EvnExitActionMode{.timeout = false});
    EXPECT_EQ(ear.heard, "timeout something ");
    // The text is compared before this line because ear dangles from here on. The last post must
    // pass over the dead listener.
    DestroyNow(ear.Owner());
    Post(EvnTimeOver{});
}

TEST_F(DispatcherTest, ChangesDuringADispatchFollowTheBusRules) {
    std::string order;
    const OnGameEvent last([&](Tracked*, const GameEvent&) { order += "last "; });
    const OnGameEvent added([&](Tracked*, const GameEvent&) { order += "added "; });
    const OnGameEvent first([&](Tracked*, const GameEvent&) {
        order += "first ";
        // A removal waits until the running dispatch is over, so last is still called this time,
        // whereas an added listener joins the same round.
        bus.RemoveListener(EvnStartMatch::NAME, last);
        bus.AddListener(EvnStartMatch::NAME, added);
    });
    bus.AddListener(EvnStartMatch::NAME, first);
    bus.AddListener(EvnStartMatch::NAME, last);
    bus.Dispatch(nullptr, EvnStartMatch{});
    EXPECT_EQ(order, "first last added ");
    order.clear();
    bus.Dispatch(nullptr, EvnStartMatch{});
    // The first listener adds the same one again in this round, and it still stands only once.
    EXPECT_EQ(order, "first added ");
}

TEST_F(DispatcherTest, TheDeadAreSkippedAndNothingIsAllocated) {
    Ear& gone = Object::Create("Gone").Add<Ear>();
    bus.AddListener(EvnStartMatch::NAME, {&gone, &Ear::Hear});
    int calls = 0;
    bus.AddListener(EvnStartMatch::NAME, [&](Tracked*, const GameEvent&) { ++calls; });
    // The dead listener stays first in line, so the dispatch meets it before the live one.
    DestroyNow(gone.Owner());
    const int allocations = CountAllocations([&] { bus.Dispatch(nullptr, EvnStartMatch{}); });
    EXPECT_EQ(calls, 1);
    EXPECT_LE(allocations, 0);
}

TEST_F(DispatcherTest, AnEventWithinAnEventSkipsNobodyWhenListenersHaveDied) {
    std::string order;
    Ear& gone = Object::Create("Gone").Add<Ear>();
    bus.AddListener(EvnStartMatch::NAME, {&gone, &Ear::Hear});
    bus.AddListener(EvnStartMatch::NAME, [&](Tracked*, const GameEvent&) {
        order += "first ";
        // The inner dispatch ends while the outer one is still walking its list. If it cleared out
        // the dead entry at that moment, the rest would shift and second would be skipped.
        bus.Dispatch(nullptr, EvnTimeOver{});
        bus.AddListener(EvnStartMatch::NAME, {&ear, &Ear::Hear});
    });
    bus.AddListener(EvnStartMatch::NAME, [&](Tracked*, const GameEvent&) { order += "second "; });
    DestroyNow(gone.Owner());
    bus.Dispatch(nullptr, EvnStartMatch{});
    EXPECT_EQ(order, "first second ");
    EXPECT_EQ(ear.heard, "EvnStartMatch ");
}

TEST_F(DispatcherTest, WhoLeavesAndComesBackBeforeTheRemovalIsDoneStays) {
    const OnGameEvent hear(&ear, &Ear::Hear);
    bus.AddListener(EvnStartMatch::NAME, hear);
    bus.AddListener(EvnTimeOver::NAME, [](Tracked*, const GameEvent&) { throw std::runtime_error("a listener fails"); });
    EXPECT_ANY_THROW(bus.Dispatch(nullptr, EvnTimeOver{}));
    // As a screen does that is closed and opened again.
    bus.RemoveListener(EvnStartMatch::NAME, hear);
    bus.AddListener(EvnStartMatch::NAME, hear);
    // Two rounds are needed: a removal still pending from before could let the first one through
    // and then drop the listener.
    for (int i = 0; i < 2; ++i) bus.Dispatch(nullptr, EvnStartMatch{});
    EXPECT_EQ(ear.heard, "EvnStartMatch EvnStartMatch ");
}
