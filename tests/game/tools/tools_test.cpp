/*
 * Exercises the cheats, some makers' helpers and the debug overlays, and reads their effect from
 * the profile, the local storage and the managers. Tools builds on the game standing in its menu:
 * Press feeds a key and Open brings up a screen and returns the tool on it. The cheat screens are
 * used after Cheats::EnableCheats, while one test shows that nothing happens before the prize is
 * granted. The pack model, the random names and the overlays are tested without the menu.
 */
#include "engine/device/platform.h"
#include "engine/input/input.h"
#include "engine/net/local_server.h"
#include "engine/scene/scenes.h"
#include "game/app/game_app_manager.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/cheats.h"
#include "game/data/login/social_platform_manager.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/user_data_team_players.h"
#include "game/data/storage/local_storage.h"
#include "game/match/flow/injuries_master_list.h"
#include "game/match/players/player_logic.h"
#include "game/progress/progress_manager.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/squad/ball_manager.h"
#include "game/squad/cards/player_data_props.h"
#include "game/tools/cheats/cards_prob_calculus.h"
#include "game/tools/cheats/cheats_main_menu_screen.h"
#include "game/tools/cheats/cheats_progress_screens.h"
#include "game/tools/cheats/cheats_squad_screens.h"
#include "game/tools/cheats/cheats_time_screens.h"
#include "game/tools/makers/editor_social_id.h"
#include "game/tools/makers/random_name_generator.h"
#include "game/tools/overlays/debug_ui.h"
#include "game/tools/overlays/text_debug.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/norl_ui_panel.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "tests/game/career/in_the_menu.h"

namespace korvanta {
namespace {

// tests/scripts/cheats.txt presses every button in the running game; here stands what is easily got wrong.
class Tools : public InTheMenu {
protected:
    void Press(Key key) {
        // Down and up are fed together before a frame runs, so the game meets a whole key press
        // and no key stays held for the next one.
        for (const bool down : {true, false}) Input::Feed({.kind = Input::Signal::Kind::Key, .code = static_cast<int>(key), .down = down});
        Frames(3);
    }
    // The tool may sit on the screen's own object or somewhere below its first panel. So a popup
    // can be asked for by the name of the screen that holds it, and the caller switches it on if
    // it is hidden.
    template <class T> T& Open(const char* name) {
        const NorlUI& gui = *NorlUIManager::Instance()->ActivateGUI({.name = name});
        Frames(2);
        T* tool = gui.Owner().Get<T>();
        return tool ? *tool : *gui.Panels().front()->Owner().GetBelow<T>(true);
    }
};

TEST_F(Tools, DoNothingUntilTheirPrizeIsGranted) {
    const int gems = Profile().hardCurrency;
    Press(Key::X);
    EXPECT_EQ(Profile().hardCurrency, gems);
    // The 48 hours are stored before the prize is there and must not count yet. They are not
    // written again, so the same value takes effect once the prize is granted.
    LocalStorage::Instance().SetInt(DateTimeManager::CHEATS_TIME_KEY, 48);
    const auto& clock = *DateTimeManager::Instance();
    EXPECT_EQ(clock.GetLocalDateTime(), clock.GetLocalDateTimeNoCheats());

    RewardsDataManager::Instance().AddReward(PrizeItemType::CHEAT_CONSOLE, 1, RewardType::GENERIC);
    Press(Key::X);
    EXPECT_GT(Profile().hardCurrency, gems);
    EXPECT_EQ((clock.GetLocalDateTime() - clock.GetLocalDateTimeNoCheats()).TotalHours(), 48);

    const int richer = Profile().hardCurrency;
    Input::ExpectText();   // as a field does that is older than the menu, or younger
    // While text is expected, X is a letter for the field and not the cheat, so the gems stay as
    // they are.
    Press(Key::X);
    EXPECT_EQ(Profile().hardCurrency, richer);
}

TEST_F(Tools, TheTimeMachineAddsUpAndNeverGoesBack) {
    Cheats::EnableCheats();
    auto& machine = Open<CheatsTimePopup>(CheatsMainMenuScreen::GUIName);
    machine.Owner().SetActive(true);
    Frames(2);
    // The hours stop at 0: 3, then 0 instead of -2, then 10. Without that stop the first apply
    // would store 8.
    machine.ChangeHours(3);
    machine.ChangeHours(-5);
    machine.ChangeHours(10);
    machine.OnApplyButton();
    // Added on top of what is already applied, which makes 20.
    machine.ChangeHours(10);
    machine.OnApplyButton();
    EXPECT_EQ(LocalStorage::Instance().GetInt(DateTimeManager::CHEATS_TIME_KEY, 0), 20);
    machine.OnResetButton();
    EXPECT_EQ(LocalStorage::Instance().GetInt(DateTimeManager::CHEATS_TIME_KEY, 0), 0);
}

TEST_F(Tools, TheCareerIsWonUpToAMatchWithEachMissionOnce) {
    Cheats::EnableCheats();
    auto& map = NodesMapManager::Instance()->GetMapModel();
    const auto first = map.GetMainNode(), second = first->GetNextNodeByType(NodeMapType::Match);
    // The index before the first node completes nothing, even with the three missions marked as
    // won.
    CheatsNodesMap::Complete(first->Index() - 1, {true, true, true});
    EXPECT_FALSE(first->IsCompleted());
    // Completing the node twice must not enter the mission twice. The flags choose the first
    // mission alone, so the list ends with that single entry.
    for (int time = 0; time < 2; ++time) CheatsNodesMap::Complete(first->Index(), {true, false, false});
    EXPECT_TRUE(first->IsCompleted());
    // The next match opens but does not count as completed; the last completed node is still the
    // first.
    EXPECT_EQ(second->GetNodeMapStatus(), NodeMapStatus::Enabled);
    EXPECT_EQ(Profile().lastNodeMapCompleted, first->Index());
    EXPECT_EQ(Profile().matchMissionsCompleted, std::vector{first->GetMissions().front()});
}

TEST_F(Tools, TheFirstBallStaysAndNumbersOfNoBallDoNothing) {
    Cheats::EnableCheats();
    auto& tool = Open<CheatsSelectBallScreen>(CheatsSelectBallScreen::GUIName);
    const auto type = [&tool](const char* text) {
        tool.inputField->SetQuietly(text);
        tool.AddRemoveBall();
    };
    // The balls are kept as bits of a 64-bit number, so one comparison covers them all.
    const std::uint64_t before = Profile().balls.bits;
    // Ball 1 may not be taken away. The other texts are numbers outside the range, among them 65,
    // one more than 64 bits can hold, or no number at all.
    for (const char* text : {"1", "0", "-3", "99", "65", "ball", ""}) type(text);
    EXPECT_EQ(Profile().balls.bits, before);
    tool.EnableAllBalls();
    // The ball must be selected when it is taken away, as the test is about the selection falling
    // back to ball 1.
    BallManager::Instance()->SelectBall(4);
    // The field works as a switch: ball 4 has just been enabled, so typing its number removes it.
    type("4");
    EXPECT_FALSE(Profile().balls.Has(4));
    EXPECT_EQ(BallManager::Instance()->GetSelectedBallId(), 1);
}

TEST_F(Tools, CupsOpenToTheLastAndCloseAgain) {
    Cheats::EnableCheats();
    auto& tool = Open<CheatsCupsScreen>(CheatsCupsScreen::GUIName);
    tool.EnableAllCups();
    EXPECT_EQ(Profile().lastTournamentUnlocked, TournamentMasterList::Instance().Entries().back()->Id);
    tool.ResetAllCups();
    const std::string first = TournamentMasterList::Instance().Entries().front()->Id;
    EXPECT_EQ(Profile().lastTournamentUnlocked, first);
    // The default of -1 tells a stored 0 from a key that was never written.
    EXPECT_EQ(LocalStorage::Instance().GetInt(ProgressManager::TOURNAMENT_TRANSITION_KEY_PREFIX + first, -1), 0);
}

TEST_F(Tools, AnEventIsWonOnceWithItsLastMilestone) {
    Cheats::EnableCheats();
    EXPECT_FALSE(CheatsMainMenuScreen::CompleteEventMilestone()) << "none is open";
    // Named with its class because the template Open in Tools hides the one inherited from
    // InTheMenu.
    InTheMenu::Open("season2026_3");
    const auto event = Events().currentOpenedEvent;
    ASSERT_TRUE(event);
    // The event is entered as won beforehand, so reaching the last milestone must not enter it a
    // second time.
    Profile().wonEvents.push_back("season2026_3");
    for (int step = 0; step < event->GetNumMilestones(); ++step) {
        EXPECT_TRUE(CheatsMainMenuScreen::CompleteEventMilestone());
        // Each call lifts the points exactly to the sum needed for the next milestone. After the
        // last one the call returns false.
        EXPECT_EQ(Profile().currentOpenedEventPoints, event->GetMilestoneAccumPoints(step));
    }
    EXPECT_FALSE(CheatsMainMenuScreen::CompleteEventMilestone());
    EXPECT_EQ(Profile().wonEvents.size(), 1u);
}

TEST_F(Tools, InjuriesGoRoundToHealth) {
    Cheats::EnableCheats();
    auto& list = Open<CheatUserPlayerList>(CheatsTeamScreen::GUIName);
    list.Owner().SetActive(true);
    Frames(2);
    auto& row = *list.content->GetBelow<CheatPlayerStatus>();
    // A reference to the card itself, so the changes made by the row are seen without fetching it
    // again. It relies on the first row showing the first player.
    PlayerDataProps& card = *Squad().players.front();
    const int kinds = static_cast<int>(InjuriesMasterList::Instance().Entries().size());
    // Entry 0 stands for health. With four entries the switch would give 1, 2, 3 and then no
    // injury.
    for (int kind = 1; kind < kinds; ++kind) {
        row.ToggleInjury();
        EXPECT_EQ(card.injuryType, kind);
    }
    row.ToggleInjury();
    EXPECT_FALSE(card.IsInjured());
    // From a value in between, the first switch empties the stamina and the second fills it.
    card.UpdateStaminaValue(0.3f);
    row.ToggleStamina();
    EXPECT_LT(card.GetStamina(), 0.01f);
    row.ToggleStamina();
    EXPECT_TRUE(card.IsFullOnStamina());
}

TEST_F(Tools, TranslatorsSeeTheirWorkAndKeepWhatTheyHaveWhenItIsBroken) {
    std::string asked, reply;
    const LocalServer server("http://texts.test", [&](const HttpCall& call) {
        asked = call.path + " " + call.Field("application") + " " + call.Field("language");
        // An empty reply becomes status 500 and the others go out with 200. The handler holds
        // reply by reference, so fetch can change the answer between calls.
        return HttpReply{reply.empty() ? 500 : 200, reply};
    });
    auto& strip = Object::Create("Translations").Add<NorlUILocalizationDebug>();
    ExpectLogged("Missing applicationId configuration");
    // The ampersand separates fields in a form. The check on asked further down shows that it
    // arrives as part of the id and does not cut it short.
    strip.applicationId = "a&b";
    strip.serverAddress = "http://texts.test";
    strip.SetDebugShowControls(true);
    // Sets the answer, asks the server and waits half a second before reading the text, since the
    // update is not there at once.
    const auto fetch = [&](const std::string& document) {
        reply = document;
        strip.UpdateFromLocalizationServer();
        Seconds(0.5);
        return NorlUILocalization::Instance().GetText("MainMenu", "Play", "");
    };
    const std::string play = NorlUILocalization::Instance().GetText("MainMenu", "Play", "");
    EXPECT_EQ(fetch(""), play);
    ExpectLogged("Error updating localization from localization server");
    EXPECT_EQ(asked, "/get a&b en-US");
    // A root without texts, something that is no XML and a tag cut short. Each must leave the old
    // text in place, so play is expected every time.
    for (const char* broken : {"<xmls language=\"en-US\"></xmls>", "no document", "<xmls><"}) {
        EXPECT_EQ(fetch(broken), play) << broken;
        ExpectLogged("Received empty localization from localization server");
    }
    // The one complete document comes last, as it replaces the text that the earlier checks rely
    // on.
    EXPECT_EQ(
        fetch(R"(<xmls language="en-US"><localizations><localization xml="MainMenu"><locales><locale id="Play" text="Onwards"/></locales>)"
              "</localization></localizations></xmls>"),
        "Onwards");
}

TEST_F(Tools, ADeveloperSignsInAsWhomHeChose) {
    auto& chosen = Object::Create("SignIn").Add<EditorSocialId>();
    chosen.socialId = "somebody";
    // Signing in comes first, so the second round also shows that the id of the first is cleared.
    for (const bool signsIn : {true, false}) {
        chosen.simulateSocialLogic = signsIn;
        GameAppManager::Instance()->StartLoadingGame();
        Seconds(0.1);
        EXPECT_EQ(SocialPlatformManager::Instance().socialId, signsIn ? "somebody" : "");
    }
    Seconds(3);
}

TEST_F(Tools, OneStadiumStandsAtATime) {
    Cheats::EnableCheats();
    Scenes::Load("StadiumSequence");
    Seconds(1);
    // Lists the loaded stadium scenes that have at least one active root. One that is loaded but
    // hidden is left out, and so is the sequence scene, whose name begins the same way.
    const auto shown = [] {
        std::string names;
        for (const Scene* scene : Scenes::All())
            if (scene->Name().starts_with("Stadium") && scene->Name() != "StadiumSequence" &&
                std::ranges::any_of(scene->Roots(), [](const Object* root) { return root->IsActive(); }))
                names += scene->Name() + " ";
        return names;
    };
    EXPECT_EQ(shown(), "Stadium1 ");
    Press(Key::Digit0);
    EXPECT_EQ(shown(), "Stadium10 ");
    // Asking for the stadium that already stands must neither hide it nor load a second one, which
    // would put its name in the list twice.
    Press(Key::Digit0);
    EXPECT_EQ(shown(), "Stadium10 ");
    int cameras = 0;
    // Counts the roots of hidden scenes as well, so a camera that a stadium brings along may not
    // stay in any loaded scene.
    for (const Scene* scene : Scenes::All()) cameras += static_cast<int>(std::ranges::count(scene->Roots(), "Main Camera", &Object::Name));
    EXPECT_EQ(cameras, 0);
}

TEST(PackModel, TenPacksADayAndASilverOneAfterTenCommonOnes) {
    ProbCalculus::CardsProbCalculus model;
    model.StartProc();
    // The limit makes a model that does not come to an end fail the counts below instead of
    // hanging the run.
    int frames = 0;
    while (model.isWorking && ++frames < 1000) model.OnFrame();
    EXPECT_EQ(model.numBoosters, 500);
    // Ten common packs and one silver make a round of 11. 500 packs are 45 rounds and 5 more
    // common ones: 45 * 10 + 5 = 455, and 45 silver.
    EXPECT_EQ(model.numCommonOpened, 455);
    EXPECT_EQ(model.numSilverOpened, 45);
    // The draw is left to chance, so the rule is tried 1000 times: no card below Epic, and the
    // numbers under 144 are exactly the Epic ones.
    for (int i = 0; i < 1000; ++i) {
        ProbCalculus::QualityType quality{};
        const int card = model.GetCard(ProbCalculus::BoosterPackType::Gold, quality, true);
        EXPECT_GE(quality, ProbCalculus::QualityType::Epic);
        EXPECT_EQ(quality == ProbCalculus::QualityType::Epic, card < 144) << card;
    }
}

class RandomNames : public EngineTest {};
TEST_F(RandomNames, HangFromTheirSeedAndUseEveryName) {
    UseShippedContent();
    std::set<std::string> first, last;
    // Asking twice shows that a seed fixes the name. 500 seeds are far more than the 8 * 7 = 56
    // pairs, so each first and last name should turn up.
    for (int seed = 0; seed < 500; ++seed) {
        const std::string name = RandomNameGenerator::GenerateName(seed);
        EXPECT_EQ(RandomNameGenerator::GenerateName(seed), name);
        first.insert(name.substr(0, name.find(' '))), last.insert(name.substr(name.find(' ') + 1));
    }
    EXPECT_EQ(first.size(), 8u);
    EXPECT_EQ(last.size(), 7u);
}

TEST(DebugOverlay, AimsAsTheShooterSeesTheGoal) {
    GoalCol col{};
    GoalRow row{};
    // Both cases fit three numbers to a row counted from 1: 1 begins the top row and 6 ends the
    // second. The columns come out mirrored, so the first in a row is GoalCol::Right.
    DebugUI::AimAt(1, col, row);
    EXPECT_EQ(col, GoalCol::Right);
    EXPECT_EQ(row, GoalRow::Top);
    DebugUI::AimAt(6, col, row);
    EXPECT_EQ(col, GoalCol::Left);
    EXPECT_EQ(row, GoalRow::Middle);
}

TEST(DebugOverlay, ShowsOnePlayerUntilHeIsSelectedAgain) {
    auto& overlay = Object::Create("Overlay").Add<DebugUI>();
    auto& one = Object::Create("One", nullptr, false).Add<PlayerLogic>();
    auto& other = Object::Create("Other", nullptr, false).Add<PlayerLogic>();
    using enum DebugUIState;
    // Another player takes over the view at once, the same player closes it, and selecting him
    // once more opens it again.
    for (const auto& [player, state] : {std::pair(&one, ShowPlayersStats), std::pair(&other, ShowPlayersStats),
                                        std::pair(&other, ShowPlayers), std::pair(&other, ShowPlayersStats)}) {
        overlay.ChangePlayerStateState(*player);
        EXPECT_EQ(overlay.State(), state);
    }
}

TEST(TextOrigins, StayOnTheScreen) {
    const Vec2 screen{750, 1334};
    // The height is counted from below in the point and from above in the area, so 1330 lands at
    // 0. The width is kept between 150 and 300: 40 becomes 150 and 900 becomes 300. The second
    // label ends right at the edges, 450 + 300 = 750 and 1259 + 75 = 1334.
    const Area corner = NorlUITextDebug::PlaceLabel({10, 1330}, 40, screen), end = NorlUITextDebug::PlaceLabel({745, 3}, 900, screen);
    EXPECT_EQ(Vec4(corner.x, corner.y, corner.width, corner.height), Vec4(0, 0, 150, 75));
    EXPECT_EQ(Vec4(end.x, end.y, end.width, end.height), Vec4(450, 1259, 300, 75));
}

}   // namespace
}   // namespace korvanta
