/*
 * Takes events from the menu of a started game into play and out again. The tests open an event in
 * the profile, start or end its play through the event manager and let frames pass so that scenes,
 * faders, popups and screens can follow; the outcome is read from the profile and the UI. Where no
 * match is needed, they set isPlaying, a score or kicks by hand and run the code that settles
 * them. Others check videos, booster packs and mission banners in the same menu.
 */
#include "engine/device/ads.h"
#include "engine/graph/task.h"
#include "game/app/game_app_manager.h"
#include "game/app/scene_loader.h"
#include "game/career/events/event_terms.h"
#include "game/career/tournament_master_lists.h"
#include "game/data/save/user_data_team_players.h"
#include "game/match/flow/match_state.h"
#include "game/match/flow/match_statistics.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/scoreboard.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/modes/penalty_challenges_ui.h"
#include "game/progress/missions/mission_master_lists.h"
#include "game/progress/missions/mission_notification_screen.h"
#include "game/progress/missions/missions_notifications_manager.h"
#include "game/progress/progress_manager.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/lineup/needs_substitution_screen.h"
#include "game/store/ads_manager.h"
#include "game/store/booster_pack_manager.h"
#include "game/store/packs/booster_pack_screen.h"
#include "game/ui/flow/camera_fader.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "tests/game/career/in_the_menu.h"

using namespace korvanta;

// Follows two energies to nothing: two calls in a row take 2 to 1, the play after the return to
// the menu takes 1 to 0 and starts the recovery, and the last call finds 0 and shows a message
// instead.
TEST_F(InTheMenu, WithoutAnEnergyNothingIsPlayed) {
    Open("season2026_3");
    Profile().currentOpenedEventEnergies = 2;
    Events().PlayEvent(), Events().PlayEvent();
    EXPECT_EQ(Profile().currentOpenedEventEnergies, 1) << "a double tap costs one";
    SceneLoader::Instance().LoadMenu("");
    EXPECT_FALSE(Events().isPlaying);
    Events().PlayEvent();
    EXPECT_TRUE(Events().isPlaying);
    EXPECT_EQ(Profile().currentOpenedEventEnergies, 0);
    EXPECT_TRUE(Profile().currentOpenedEventIsRecoveringEnergy);
    // Ends the play without giving its energy back, so the refusal below comes from the empty
    // count and not from a play still under way.
    Events().SetOpenedEventNotPlayed();
    Events().PlayEvent();
    EXPECT_FALSE(Events().isPlaying);
    EXPECT_EQ(Profile().currentOpenedEventEnergies, 0);
    EXPECT_TRUE(NorlUIMsgBoxManager::Instance()->IsShowing("MessagePopup"));
}

TEST_F(InTheMenu, ADamagedTableOfEventsEndsNone) {
    Open("season2026_3");
    Profile().currentOpenedEventPoints = 40;
    // A table without rows must not be read as the end of the open event, so LoadEvents keeps both
    // the event and its points.
    EventsMasterList::Instance().Init(1, 1, "[]");
    Events().LoadEvents();
    EXPECT_EQ(Profile().currentOpenedEvent, "season2026_3");
    EXPECT_EQ(Profile().currentOpenedEventPoints, 40);
}

TEST_F(InTheMenu, AnEventThatEndsWhileItsPlayBeginsIsNotPlayed) {
    Open("season2026_3");
    Events().PlayEvent();
    // No frame passes between the two calls, so the event goes before its match is there. The play
    // has to be dropped and the picture faded in again, or the menu would stay covered.
    Events().CloseEvent();
    Seconds(2);
    EXPECT_FALSE(Events().isPlaying);
    EXPECT_EQ(CameraFader::Instance()->GetAlpha(), 0) << "the player sees his menu again";
}

class InSummer : public InTheMenu {
protected:
    // The day goes to the base constructor because the game starts there. On this one season2026_4
    // runs, on the default day in May season2026_3.
    InSummer() : InTheMenu(DateTime(2026, 7, 10, 12)) {}
};

TEST_F(InSummer, TheKeeperOfThePenaltySeasonGrowsWithItsPoints) {
    Open("season2026_4");
    Profile().currentOpenedEventPoints = 40;
    Events().PlayEvent();
    // Polled while the match loads, when there may be no TeamManager yet or one without its second
    // team; both count as no keeper.
    const auto keeper = [] {
        const auto* teams = TeamManager::IfAny();
        return teams && teams->GetTeam2() ? teams->GetTeam2()->GetGoalKeeper() : nullptr;
    };
    for (int i = 0; i < 600 && !keeper(); ++i) Frames();
    ASSERT_TRUE(keeper());
    EXPECT_EQ(keeper()->GetPlayerData()->absLevel, 18);
}

TEST_F(InTheMenu, AnEventsMatchCountsForTheEvent) {
    const auto challenge = std::make_shared<TournamentEntry>();
    challenge->MatchType = MatchModeType::Classic7vs7Challenge;
    // Returns its own shared pointer, not a reference into missionsData, whose elements the next
    // call may move.
    const auto hold = [](const char* id) {
        return Profile().missionsData.emplace_back(
            std::make_shared<MissionProgressData>(*DailyMissionsMasterList::Instance().GetEntryById(id)));
    };
    const auto wins = hold("daily_1_3"), played = hold("daily_5_7");
    // Ends a match with this score without playing it. The tournament and the scoreboard must be
    // set before OnMatchOver, and the half second lets the menu come back.
    const auto play = [&](int own, int rivals) {
        MatchStatistics::Instance().Reset();
        StartMatchInfo::tournamentSelected = challenge;
        Object::Create("Board").Add<Scoreboard>().SetScore(own, rivals);   // goes with the match, as the menu comes
        ProgressManager::Instance().OnMatchOver();
        Seconds(0.5);
    };
    Profile().userLevel = 2;   // who may enter the derby
    Open("season2026_3");
    play(0, 2);
    EXPECT_EQ(Profile().currentOpenedEventPoints, 10) << "a lost match of a season, too";
    EXPECT_TRUE(NorlUIManager::Instance()->IsActive("EventsScreen")) << "where the player sees what came of it";
    Open("derby1");
    play(1, 1);
    EXPECT_EQ(Profile().currentOpenedEventLostCount, 1);
    EXPECT_FALSE(Events().EventWasAlreadyWon("derby1"));
    play(2, 1);
    EXPECT_TRUE(Events().EventWasAlreadyWon("derby1"));
    EXPECT_TRUE(Profile().currentOpenedEventRewardClaimPending);
    EXPECT_EQ(Profile().lastNodeMapCompleted, -2) << "the career stands where it stood";
    // Three matches were ended, 0:2, 1:1 and 2:1, and one of them was won: hence 3 here and 1
    // below.
    EXPECT_EQ(played->progress, 3) << "for missions it is a match like any other";
    EXPECT_EQ(wins->progress, 1);
    EXPECT_TRUE(wins->completed);
}

// PlayEvent takes a try and EnterEvent a fee, but neither may do so while the question about the
// injured player is open. The substitution then carries on with the call that was held up, so that
// call is not repeated.
TEST_F(InTheMenu, ItsMatchAsksAboutTheInjuredBeforeItTakesAFeeOrATry) {
    const auto derby = EventsMasterList::Instance().GetEntryById("derby1");
    const auto hurt = Squad().GetPlayerData(Squad().teamPlayerIds[3]);
    auto& popups = *NorlUIMsgBoxManager::Instance();
    const auto substitute = [&] {
        ASSERT_TRUE(popups.IsShowing("NeedSubstitutionPopup"));
        dynamic_cast<NeedsSubstitutionScreen&>(*popups.CurrentPopup()).MakeAutomaticSubstitutions();
    };
    Profile().userLevel = 2;
    Open("season2026_3");
    const int tries = Profile().currentOpenedEventEnergies;
    hurt->SetInjury(1);
    Events().PlayEvent();
    EXPECT_EQ(Profile().currentOpenedEventEnergies, tries);
    substitute();
    EXPECT_EQ(Profile().currentOpenedEventEnergies, tries - 1);
    for (int i = 0; i < 600 && !TeamManager::IsAvailable(); ++i) Frames();
    EXPECT_TRUE(StartMatchInfo::team1Def->CanUseAllStartPlayers());
    SceneLoader::Instance().LoadMenu("");
    Seconds(2);

    Open("derby1");
    // A lost derby costs a fee to enter again, so there is something to take: the 500 coins stay
    // while the popup waits and become 400 after the substitution.
    Events().SetOpenedEventLost();
    Profile().softCurrency = 500;
    EXPECT_FALSE(EnterEvent(derby));
    EXPECT_EQ(Profile().softCurrency, 500);
    substitute();
    EXPECT_EQ(Profile().softCurrency, 400);
    Events().PlayEvent();
    EXPECT_TRUE(Events().isPlaying) << "whoever has answered is not asked again";
}

TEST_F(InTheMenu, WhoeverGivesUpAnEventsPlayHasLostItButASeasonGoesOn) {
    Profile().userLevel = 2;
    for (const auto& [event, losses] : {std::pair{"derby1", 1}, {"season2026_3", 0}}) {
        Open(event);
        // The flag alone stands for a running match: Leave on the pause screen brings up a
        // question, and Yes ends the play.
        Events().isPlaying = true;
        NorlUIManager::Instance()->ActivateGUI({.name = "PauseScreen_Events"});
        FindObject("Leave")->Get<Button>()->Click();
        NorlUIMsgBoxManager::Instance()->CurrentPopup()->Close(MsgBoxResult::Yes, true);
        Seconds(1);
        EXPECT_FALSE(Events().isPlaying) << event;
        EXPECT_EQ(Profile().currentOpenedEventLostCount, losses) << event;
    }
}

TEST_F(InSummer, ACallForgetsNoKickOfASeries) {
    Open("season2026_4");
    Events().PlayEvent();
    Seconds(4);   // its match has begun
    Events().currentOpenedEvent->result.UpdateResult(PenaltyShootResult::Goal);
    for (const bool paused : {true, false}) GameAppManager::Instance()->OnAppPause(paused);
    Seconds(2);
    EXPECT_EQ(Events().currentOpenedEvent->result.penaltiesShootResult.size(), 1u);
}

TEST_F(InTheMenu, APackIsChangedForVideosOnlySoOften) {
    BoosterPackManager::Instance()->OpenPack(BoosterPackType::Gold);
    auto& screen = *NorlUIManager::Instance()->ActivateGUI({.name = BoosterPackScreen::GUIName})->Owner().Get<BoosterPackScreen>();
    const auto canWatch = [&] {
        screen.SkipReveal();
        Seconds(2);
        return screen.showVideoButton->IsInteractable();
    };
    int videos = 0;
    // The bound of 20 ends the loop if the button never locks, and the count then fails against
    // any smaller limit.
    for (; videos < 20 && canWatch(); ++videos) {
        screen.showVideoButton->Click();
        AdVideo::Finish();
        Seconds(1);
    }
    EXPECT_EQ(videos, AdsManager::Instance()->AdRerollMaxConsecutiveCount());
}

TEST_F(InTheMenu, ARewardedVideoLiesOverEverythingUntilItsEnd) {
    auto& ads = *AdsManager::Instance();
    auto& ui = *NorlUIManager::Instance();
    Seconds(1);
    ASSERT_TRUE(ads.IsRewardedVideoReady());
    ads.ShowRewardedVideoAd({});
    EXPECT_TRUE(ui.IsActive("RewardedVideo"));
    Seconds(AdVideo::length - 1);
    EXPECT_TRUE(ui.IsActive("RewardedVideo"));
    Seconds(2);
    EXPECT_FALSE(ui.IsActive("RewardedVideo"));
}

TEST_F(InTheMenu, BannersOfMissionsComeOneAfterAnother) {
    auto& news = MissionsNotificationsManager::Instance();
    auto& ui = *NorlUIManager::Instance();
    const auto shown = [&ui] {
        auto* banner = ui.GetActiveGUIComponent<MissionNotificationScreen>(MissionNotificationScreen::GUIName);
        return banner ? banner->amountText->GetText() : "";
    };
    ASSERT_GE(Profile().missionsData.size(), 3u);
    // Sets the record back each time, as missions 0 and 1 are told more than once. The number of
    // steps tells the banners apart: 8 steps read as 1/8.
    const auto tell = [&news](int mission, int steps) {
        auto& record = *Profile().missionsData[mission];
        record.progressRequired = steps, record.progress = 1, record.lastMilestone = -1;
        news.NewMissionProgress(record.entryId);
        news.ShowNotifications(false);
    };
    tell(0, 8);
    Seconds(0.5);
    tell(1, 9);
    EXPECT_EQ(shown(), "1/8");
    Seconds(3);
    EXPECT_EQ(shown(), "1/9");
    tell(2, 10);
    // 1/9 was told at 0.5 seconds, was up at 3.5, and it is now 4.5. If its time had run while it
    // waited, 1/10 would be here.
    Seconds(1);
    EXPECT_EQ(shown(), "1/9") << "it has waited, and stays as long as the first";
    tell(0, 11);
    tell(1, 12);
    // 1/10, 1/11 and 1/12 are waiting. The mission of 1/12 goes with this erase, while the other
    // two must still come in their order after the screen was closed.
    Profile().missionsData.erase(Profile().missionsData.begin() + 1);   // another day has others
    ui.DeactivateGUI(MissionNotificationScreen::GUIName);               // as with the scene
    Seconds(1);
    news.ShowNotifications(true);   // as the next screen does
    Seconds(1);
    EXPECT_EQ(shown(), "1/10");
    Seconds(3);
    EXPECT_EQ(shown(), "1/11");
    // Since the erase, index 1 is the mission that used to be index 2. It is claimed while its
    // banner waits, and then the banner is not shown.
    tell(1, 12);
    Profile().missionsData[1]->claimed = true;
    Seconds(2);
    EXPECT_EQ(shown(), "");
}

TEST_F(InSummer, ASeriesOfPenaltiesEndsAsItsEventWants) {
    // duel1 is won with two goals and over at a miss. The season takes five kicks and gives a
    // point for each goal, so oxoxo ends with 3 points and no win.
    const struct {
        const char *event, *shots;   // o: a goal
        bool isOver, isWon;
        int points;
    } cases[] = {{"duel1", "o", false, false, 0},
                 {"duel1", "oo", true, true, 0},
                 {"duel1", "ox", true, false, 0},
                 {"season2026_4", "oxox", false, false, 0},
                 {"season2026_4", "oxoxo", true, false, 3}};
    for (const auto& [event, shots, isOver, isWon, points] : cases) {
        // The duels share one profile: the win by "oo" would still stand when "ox" is checked.
        Profile().wonEvents.clear();
        Open(event);
        auto& row = Object::Create("Shots").Add<PenaltyChallengesUI>();
        for (int i = 0; i < 5; ++i) row.shoots.emplace_back(Object::Create("Shot").Add<Image>());
        row.Reset();
        for (const char* shot = shots; *shot; ++shot) {
            Events().currentOpenedEvent->result.UpdateResult(*shot == 'o' ? PenaltyShootResult::Goal : PenaltyShootResult::Miss);
            row.SetGoalOrMiss(*shot == 'o');
        }
        // Raised by hand, as no match runs. The task below clears it when the series is over and
        // leaves it while kicks are still to come.
        Events().isPlaying = true;
        dynamic_cast<KrvActionTask&>(*GraphTasks::Find("SM_PenShootOutCheckTermination")->create()).OnExecute();
        EXPECT_EQ(!Events().isPlaying, isOver) << event << shots;
        EXPECT_EQ(Events().EventWasAlreadyWon(event), isWon) << event << shots;
        EXPECT_EQ(Profile().currentOpenedEventPoints, points) << event << shots;
        DestroyNow(row.Owner());
        Seconds(0.5);
    }
}
