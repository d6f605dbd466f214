/*
 * Starts the game in the event editor scene, fills in the makers' panels as typed text and lets
 * the game itself read what a panel generates. Open leads from the home screen to one panel, and
 * Play hands the text in that panel's inpData to EventChallenge::Make. The two sides are thus
 * checked against each other and not against a stored string. Open uses the home screen without
 * asking, so the constructor has to find it before a test begins.
 */
#include "engine/base/clock.h"
#include "engine/store/settings.h"
#include "game/app/start.h"
#include "game/career/events/events_master_list.h"
#include "game/squad/cards/team_master_list.h"
#include "game/tools/makers/event_panels.h"
#include "tests/support/engine_test.h"

namespace korvanta {
namespace {

class EventEditor : public EngineTest {
protected:
    EventEditor() {
        UseShippedContent();
        SetDataFolder(folder / "data");
        // Set before StartGame, so that whatever the start reads from the clock already sees this
        // moment and the outcome does not hang on the day of the run.
        Clock::UseSimulated(DateTime(2026, 5, 10, 12));
        StartGame({.scene = "EventEditor"});
        // The scene needs some frames to bring its home screen. The loop ends as soon as it is
        // found and gives up after 600 frames, when home stays null.
        for (int i = 0; i < 600 && !home; ++i) {
            Frames();
            home = FindComponent<EventChallengesHome>();
        }
    }
    ~EventEditor() override { Settings::Close(); }

    template <class Panel> Panel& Open(void (EventChallengesHome::*page)()) {
        (home.Get()->*page)();
        // Two frames go by between the page change and the search, and the panel found is used
        // unchecked, so the page must really hold a Panel.
        Frames(2);
        return *FindComponent<Panel>();
    }
    // As the game reads the row that a maker has pasted the text into.
    static std::shared_ptr<EventChallenge> Play(const EventDataPanel& panel, KrvEventType type) {
        // Type and text are the two fields filled in here. The callers assert that an event came
        // back before they look into it.
        auto entry = std::make_shared<EventsEntry>();
        entry->eventType = type;
        entry->eventData = panel.inpData->GetText();
        return EventChallenge::Make(entry);
    }

    Ref<EventChallengesHome> home;
};

TEST_F(EventEditor, MakesWhatTheGamePlays) {
    auto& match = Open<PanelMatchEventData>(&EventChallengesHome::GoToMatch);
    match.inpRivalTeam->SetText(TeamMasterList::Instance().Entries().back()->Id);
    match.Generate();
    const auto derby = Play(match, KrvEventType::EvnClassicMatch7vs7);
    ASSERT_TRUE(derby);
    EXPECT_EQ(derby->definition.teamRival, match.inpRivalTeam->GetText());

    auto& penalties = Open<PanelPenaltyEventData>(&EventChallengesHome::GoToPenalties);
    penalties.inpGoalkeeper->SetText("fiddin");
    penalties.inpPlayer->SetText("gnommet");
    penalties.Generate();
    const auto series = Play(penalties, KrvEventType::EvnShooterPenaltyChallenge);
    ASSERT_TRUE(series);
    EXPECT_EQ(series->definition.complete, 5);

    auto& season = Open<PanelMatchByStepsEventData>(&EventChallengesHome::GoToMatchByStep);
    // The match panel is read again after two other pages have been opened, so a panel must
    // outlive the change of page.
    season.inpTeamB->SetText(match.inpRivalTeam->GetText());
    season.drpLocations->SetValue(static_cast<int>(LocationType::Volcano));
    season.drpRewards->SetValue(static_cast<int>(PrizeItemType::GEMS));
    // Place and reward are chosen once before the loop, while the goals are typed anew for each
    // milestone.
    for (const char* points : {"10", "25"}) {
        season.inpGoals->SetText(points);
        season.AddMilestone();
    }
    season.Generate();
    const auto league = Play(season, KrvEventType::EvnMatchMilestonesChallenge);
    ASSERT_TRUE(league);
    // The goals of the milestones add up: 10 + 25 = 35.
    EXPECT_EQ(league->definition.complete, 35);
    EXPECT_EQ(league->Milestone(1).locationId, LocationType::Volcano);
    EXPECT_EQ(league->Milestone(1).rewardType, PrizeItemType::GEMS);
}

TEST_F(EventEditor, ADifficultySurvivesLoading) {
    auto& panel = Open<PanelShootOnTargetsByStepsEventData>(&EventChallengesHome::GoToShootOnTargetsByStep);
    panel.inpRewardAmount->SetText("gubbin");
    panel.AddMilestone();
    using enum MiniGameDifficulty;
    // 3 is Medium and 6 is Nightmare. An empty text, 7 just above the range and -1 below it fall
    // back to Easy.
    for (const auto& [typed, difficulty] :
         {std::pair("", Easy), std::pair("3", Medium), std::pair("6", Nightmare), std::pair("7", Easy), std::pair("-1", Easy)}) {
        panel.inpDifficulty->SetText(typed);
        // The second Generate writes from the fields that LoadData has filled, so a difficulty
        // lost on the way in or out would show in the event played below.
        panel.Generate();
        panel.LoadData();
        panel.Generate();
        EXPECT_EQ(Play(panel, KrvEventType::EvnShootOnTargetMilestonesChallenge)->definition.difficulty, difficulty) << typed;
    }
}

TEST_F(EventEditor, NobodyWinsWhatIsNotThere) {
    auto& panel = Open<PanelShootOnTargetsByStepsEventData>(&EventChallengesHome::GoToShootOnTargetsByStep);
    using enum PrizeItemType;
    // Each case holds the kind, the typed amount and whether a milestone is added. A player needs
    // a name and a ball an id such as ball4, where a bare 4 is refused; gems pass with an empty
    // text or a word.
    const std::tuple<PrizeItemType, const char*, bool> cases[] = {{PLAYER, "", false},   {PLAYER, "gubbin", true}, {BALL, "4", false},
                                                                  {BALL, "ball4", true}, {GEMS, "", true},         {GEMS, "many", true}};
    for (const auto& [kind, amount, isThere] : cases) {
        // The panel keeps its milestones from case to case, so the size is taken afresh each time.
        // The bool then counts as 0 or 1 added.
        const auto before = panel.Milestones().size();
        panel.drpRewards->SetValue(static_cast<int>(kind));
        panel.inpRewardAmount->SetText(amount);
        panel.AddMilestone();
        EXPECT_EQ(panel.Milestones().size(), before + isThere) << static_cast<int>(kind) << " " << amount;
    }
}

TEST_F(EventEditor, WhatIsNoNumberAddsNothing) {
    auto& panel = Open<PanelShootOnTargetsByStepsEventData>(&EventChallengesHome::GoToShootOnTargetsByStep);
    // A word, a fraction and a number far above 2147483647, the largest a 32-bit int holds. The
    // list is shared by the three rounds, so one wrongly added would fail the later rounds too.
    for (const char* typed : {"five", "1.5", "99999999999"}) {
        panel.inpGoals->SetText(typed);
        panel.AddMilestone();
        EXPECT_TRUE(panel.Milestones().empty()) << typed;
    }
}

}   // namespace
}   // namespace korvanta
