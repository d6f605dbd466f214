/*
 * Checks the event manager alone, with tables written in the test in place of a started game. Load
 * turns rows into the JSON of the events table and lets the manager read it, Open makes one event
 * the profile's current one, and tests then change points, claims or the clock. Loading again,
 * with the same table or another, is the step in which the manager reconciles the open event with
 * what the table now says. Its state lives in the profile, so the checks look there.
 */
#include "game/career/events/event_challenge_manager.h"

#include "game/career/events/events_master_list.h"
#include "game/match/flow/match_statistics.h"
#include "game/match/flow/start_match_info.h"
#include "game/squad/cards/team_data.h"
#include "tests/game/progress/club_test.h"

using namespace korvanta;

class Events : public ClubTest {
protected:
    // All of them on the first of June, when the clock says noon, and for a week.
    struct Row {
        const char* id;
        // The type becomes EventType, and the hour is when the event starts: 11 has begun at noon,
        // 13 has not.
        int type, hour;
        // Goes into the table as raw JSON, so a plain text has to bring its own quotes.
        const char* definition;
    };
    void Load(std::initializer_list<Row> rows) {
        std::string text;
        for (const auto& [id, type, hour, definition] : rows)
            text += Format(
                R"(,{{"Id":"{0}","Visible":true,"StartDate":"2018-06-01","StartTime":"{1:00}:00:00","DurationInSecs":604800,"EventType":{2},"EventData":{3}}})",
                id, hour, type, definition);
        // Each row was added with a comma before it, and substr(1) drops the first. At least one
        // row is needed, since substr(1) throws on an empty text.
        Fill<EventsMasterList>("[" + text.substr(1) + "]");
        events.LoadEvents();
    }
    static std::string Ids(const std::vector<EventChallengeManager::EventPtr>& list) {
        std::string ids;
        for (const auto& event : list) ids += event->entry->Id + " ";
        return ids;
    }
    void Open(std::string_view id) { events.OpenEvent(EventsMasterList::Instance().GetEntryById(id)); }

    // The steps are lengths, not sums: 10, 20 and 70 are reached at 10, 30 and 100 points.
    static constexpr const char* kSeason =
        R"({"complete":100,"energies":3,"energyRecoverTime":600,"startDifficultyLevel":2,"endDifficultyLevel":10,"score":10,"steps":[{"complete":10},{"complete":20},{"complete":70}]})";
    EventChallengeManager& events = Object::Create("Events").Add<EventChallengeManager>();
};

TEST_F(Events, RunOrComeAndBrokenOnesAreLeftOut) {
    // Each of these came with a table from the server.
    Load({{"series", 0, 11, R"({"complete":3})"},
          {"later", 3, 13, R"({"teamRival":"t"})"},
          {"season", 7, 10, kSeason},
          {"notPlayed", 1, 11, R"({"complete":3})"},
          {"packed", 5, 11, R"("%%%")"},
          {"noSteps", 6, 11, R"({"complete":5})"},
          {"noPoints", 7, 11, R"({"steps":[{"complete":0}]})"},
          {"nothing", 0, 11, R"("")"}});
    for (const char* id : {"packed", "noSteps", "noPoints"}) ExpectLogged(Format("The event {0} cannot be played", id));
    EXPECT_EQ(Ids(events.GetEvents()), "series season ");
    EXPECT_EQ(Ids(events.GetSoonEvents()), "later ");
    EXPECT_EQ(events.mainEvent, nullptr) << "two run, and none is marked";
    // With two events running, the one marked by isMainTier is the main one; an event that runs
    // alone needs no mark.
    Load({{"series", 0, 11, R"({"complete":3})"}, {"season", 0, 11, R"({"isMainTier":true})"}});
    EXPECT_EQ(events.mainEvent->entry->Id, "season");
    Load({{"series", 0, 11, R"({"complete":3})"}});
    EXPECT_EQ(events.mainEvent->entry->Id, "series");
}

TEST_F(Events, WhatWasWonOutlivesItsEvent) {
    const auto load = [this] { Load({{"season", 7, 11, kSeason}}); };
    load();
    Open("season");
    profile->currentOpenedEventPoints = 10;
    events.CheckMilestonesCompletion();
    // Eight days lead past the week of the event. The 10 points reached its first step, and that
    // unclaimed prize holds it open through a load; once claimed, the next load closes it.
    Clock::Skip(8 * 86'400);
    events.SortByTime();
    EXPECT_TRUE(events.GetEvents().empty()) << "without a new start";
    load();
    ASSERT_TRUE(events.currentOpenedEvent) << "its prize waits";
    events.EventRewardClaimed();
    load();
    EXPECT_FALSE(events.currentOpenedEvent);
}

TEST_F(Events, AreAnnouncedOnceADayUntilTheyArePlayed) {
    profile->uiTutorialDone = true;
    Load({{"series", 0, 11, R"({"complete":3})"}});
    EXPECT_TRUE(events.HasEventToAnnounce());
    // Asking already marks the event as announced, so a second question in a row gets a no.
    EXPECT_FALSE(events.HasEventToAnnounce());
    Clock::Skip(23 * 3600);
    EXPECT_TRUE(events.HasEventToAnnounce()) << "also to who comes a little earlier each day";
    Clock::Skip(86'400);
    Open("series");
    EXPECT_FALSE(events.HasEventToAnnounce());
    events.CloseEvent();
    Clock::Skip(86'400);
    // Not quite three of the seven days have passed, so the event still runs: it stays quiet
    // because it was opened once, even though it is closed again.
    EXPECT_FALSE(events.HasEventToAnnounce());
}

// Some may be won each evening, and servers add events of their own.
TEST_F(Events, AreRememberedOnceAndNotForEver) {
    Load({{"series", 0, 11, R"({"complete":3})"}});
    // No table lists these 150 ids, and they must be gone at the end. Comparing the whole list
    // also catches a win noted twice.
    for (int i = 0; i < 150; ++i) profile->wonEvents.push_back(Format("past{0}", i));
    for (int evening = 0; evening < 3; ++evening) {
        Open("series");
        events.SetOpenedEventWon();
    }
    EXPECT_EQ(profile->playedEvents, std::vector<std::string>{"series"});
    EXPECT_EQ(profile->wonEvents, std::vector<std::string>{"series"});
}

TEST_F(Events, WhoKicksHisFirstPenaltyIsKnown) {
    Load({{"match", 3, 11, R"({"teamRival":"t"})"},
          {"series", 0, 11, R"({"complete":3})"},
          {"next", 0, 11, R"({"complete":3})"},
          {"season", 5, 11, kSeason}});
    // Opens the event just when another or none is open, so two calls in a row are two plays of
    // one entry. The play is counted by hand before the question, as no match is started.
    const auto isFirst = [this](const char* id) {
        if (!events.currentOpenedEvent || events.currentOpenedEvent->entry->Id != id) Open(id);
        ++profile->currentOpenedEventPlays;
        return events.IsFirstShootOut();
    };
    Open("match");
    Open("season");   // and left without a kick
    EXPECT_TRUE(isFirst("series"));
    EXPECT_FALSE(isFirst("series"));
    events.CloseEvent();
    EXPECT_FALSE(isFirst("series")) << "entered once more";
    events.SetOpenedEventWon();
    EXPECT_FALSE(isFirst("next"));
}

TEST_F(Events, ASeasonIsWonStepByStep) {
    Load({{"season", 7, 11, kSeason}});
    Open("season");
    const struct {
        int points;
        std::vector<std::int32_t> claims;
        int step;
        bool won;
        int level;   // of the next rival
    } cases[] = {{5, {0, 0, 0}, 0, false, 2}, {35, {1, 1, 0}, 2, false, 2}, {50, {1, 1, 0}, 2, false, 4}, {100, {1, 1, 1}, 3, true, 8}};
    // The level moves within the 2 to 10 of kSeason, but not with every point: 5 and 35 points
    // both give 2, 50 give 4 and 100 give 8.
    for (const auto& one : cases) {
        profile->currentOpenedEventPoints = one.points;
        events.CheckMilestonesCompletion();
        EXPECT_EQ(profile->currentOpentEventClaimedRewards, one.claims) << one.points;
        EXPECT_EQ(profile->currentOpenedEventStep, one.step) << one.points;
        EXPECT_EQ(events.EventWasAlreadyWon("season"), one.won) << one.points;
        EXPECT_EQ(events.OverrideTeamOpponentLevel(), one.level) << one.points;
    }
    const int sums[] = {10, 30, 100, 100};
    // Index 3 lies past the last step and still gives the full sum of 100.
    for (int i = 0; i < 4; ++i) EXPECT_EQ(events.currentOpenedEvent->GetMilestoneAccumPoints(i), sums[i]);

    // A new table has one step less: what was claimed stays claimed.
    Load({{"season", 7, 11, R"({"complete":30,"energies":3,"steps":[{"complete":10},{"complete":20}]})"}});
    EXPECT_EQ(profile->currentOpentEventClaimedRewards, (std::vector<std::int32_t>{1, 1}));
    EXPECT_EQ(profile->currentOpenedEventStep, 2);
    Load({{"other", 0, 11, R"({"complete":3})"}});
    EXPECT_TRUE(profile->currentOpenedEvent.empty()) << "an event that is gone is closed";
}

// Its prizes are 10, 20 and 70 points apart.
TEST_F(Events, ASeasonFollowsItsNewTable) {
    const char *firstTwo = R"({"complete":30,"steps":[{"complete":10},{"complete":20}]})",
               *first = R"({"complete":10,"steps":[{"complete":10}]})",
               *easier = R"({"complete":50,"steps":[{"complete":10},{"complete":20},{"complete":20}]})";
    const struct {
        const char* what;
        int points;
        // For each step, 0 is not reached, 1 is a prize that waits and 2 is one already given.
        std::vector<std::int32_t> claimed;
        const char* now;
        std::vector<std::int32_t> left;   // none: the season is closed
        bool isWon;
    } cases[] = {{"all that it still gives has been had", 60, {2, 2, 0}, firstTwo, {}, true},
                 {"the prize that waited has gone", 35, {2, 1, 0}, first, {}, true},
                 {"one that is left waits", 35, {2, 1, 0}, firstTwo, {2, 1}, true},
                 {"the next one is reached already", 60, {2, 2, 0}, easier, {2, 2, 1}, true},
                 {"the next one is still to be played for", 40, {2, 2, 0}, easier, {2, 2, 0}, false}};
    // In the easier table the third step is reached at 10 + 20 + 20 = 50 points. With 60 its 0
    // becomes a waiting 1 and the season is won; with 40 it stays 0 and the season goes on.
    for (const auto& one : cases) {
        Load({{"season", 7, 11, kSeason}});
        Open("season");
        profile->wonEvents.clear();
        profile->currentOpenedEventPoints = one.points;
        events.CheckMilestonesCompletion();
        profile->currentOpentEventClaimedRewards = one.claimed;
        // The claims were just overwritten by hand, so the flag has to be brought into line with
        // them before the new table is loaded.
        profile->currentOpenedEventRewardClaimPending = std::ranges::count(one.claimed, 1) > 0;
        Load({{"season", 7, 11, one.now}});
        EXPECT_EQ(profile->currentOpentEventClaimedRewards, one.left) << one.what;
        EXPECT_EQ(events.currentOpenedEvent == nullptr, one.left.empty()) << one.what << ": else it is played for nothing";
        EXPECT_EQ(profile->currentOpenedEventRewardClaimPending, std::ranges::count(one.left, 1) > 0) << one.what;
        EXPECT_EQ(events.EventWasAlreadyWon("season"), one.isWon) << one.what;
    }
}

TEST_F(Events, EnergiesComeBackWhileTheGameIsAway) {
    // Two of three energies are used and one returns every 600 seconds: after 599 there is still
    // 1, after 700 there are 2 and the recovery runs on, after 1300 all 3 are back and it stops.
    for (const auto& [seconds, energies, recovers] : {std::tuple{599, 1, true}, {700, 2, true}, {1300, 3, false}}) {
        Load({{"season", 7, 11, kSeason}});
        Open("season");
        events.OnFrame();
        for (int i = 0; i < 2; ++i) {
            events.currentOpenedEvent->ConsumeEnergy();
            if (events.currentOpenedEvent->CanRecoverEnergy()) events.currentOpenedEvent->StartRecoverEnergy();
        }
        Clock::Skip(seconds);
        events.LoadEvents();
        events.OnFrame();
        EXPECT_EQ(profile->currentOpenedEventEnergies, energies) << seconds;
        EXPECT_EQ(profile->currentOpenedEventIsRecoveringEnergy, recovers) << seconds;
    }
    // A flight to the west puts the clock back: the next one comes a period later, not hours.
    events.currentOpenedEvent->ConsumeEnergy();
    events.currentOpenedEvent->StartRecoverEnergy();
    // Moves the stored time six hours ahead, as it looks once the clock is put back. OnFrame must
    // cut the wait to one period, so that 600 seconds later the energy is there.
    profile->currentOpenedEventEnergyRecoverTime += 6 * 3600 * TimeSpan::kPerSecond;
    events.OnFrame();
    Clock::Skip(600);
    events.OnFrame();
    EXPECT_EQ(profile->currentOpenedEventEnergies, 3);
    // Still recovering, from another event that was left: the new one is full.
    profile->currentOpenedEventIsRecoveringEnergy = true;
    // Opening fills the energies, so the leftover flag must be cleared by OnFrame without adding a
    // fourth.
    Open("season");
    events.OnFrame();
    EXPECT_EQ(profile->currentOpenedEventEnergies, 3);
    EXPECT_FALSE(profile->currentOpenedEventIsRecoveringEnergy);
}

TEST_F(Events, TheBestOfTheLineUpShootsWhereNobodyIsNamed) {
    FillPlayers(Players("abc", PlayerQuality::COMMON));
    for (const char* id : {"a", "b", "c"}) squad->AddPlayer(id);
    // Leaves "c" behind and "a" and "b" level, and the tie goes to "b", the later of the two in
    // the line-up.
    squad->players[0]->absXP = squad->players[1]->absXP = 20;
    squad->teamPlayerIds = std::vector<std::string>{"a", "b", "c"};
    Load({{"series", 0, 11, R"({"complete":3})"}, {"season", 5, 11, kSeason}});
    EXPECT_EQ(events.GetEvent("series")->definition.playerId, "b");
    EXPECT_EQ(events.GetEvent("season")->GetMilestonePlayer(0), "b");
    // The captain goes before a better player. No load follows, so GetMilestonePlayer has to look
    // at the squad when it is asked.
    squad->captainId = "c";
    EXPECT_EQ(events.GetEvent("season")->GetMilestonePlayer(0), "c");
}
