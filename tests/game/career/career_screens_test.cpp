/*
 * Starts the complete game for each test, walks it from the main menu to the career map, the
 * fixture screen, the line-ups and the popups, and checks what they show against the player's
 * profile. Tests change the profile and the master lists before the map is opened, because its
 * nodes are built from them. Play stands in for a match: it writes missions and the win straight
 * into the game's state and comes back to the map. Loading and animation take frames, so checks on
 * them come after a wait.
 */
#include <algorithm>
#include <optional>

#include "engine/base/files.h"
#include "engine/canvas/rect.h"
#include "engine/device/platform.h"
#include "engine/input/input.h"
#include "engine/render/graphics.h"
#include "engine/render/particles.h"
#include "engine/store/settings.h"
#include "game/app/scene_loader.h"
#include "game/app/start.h"
#include "game/career/energy_required_button.h"
#include "game/career/fixture_screen.h"
#include "game/career/map/map_view.h"
#include "game/career/map/node_map_view.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/career/map/nodes_map_screen.h"
#include "game/career/match_info_screen.h"
#include "game/career/recharge_or_video_ad_screen.h"
#include "game/career/tournament_master_lists.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/match/flow/start_match_info.h"
#include "game/progress/rewards/reward_element.h"
#include "game/squad/cards/player_data_props.h"
#include "game/store/energy_drinks.h"
#include "game/store/wallet.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/widgets/norl_ui_button.h"
#include "game/ui/widgets/norl_ui_layout.h"
#include "tests/support/engine_test.h"

using namespace korvanta;

// The whole game with its own content, in the main menu of a player who has done the lessons.
class CareerScreens : public EngineTest {
protected:
    using Node = NodeMapBase::Node;
    // Content, data folder and version are in place before StartGame, which runs with them. A test
    // body then begins in a loaded main menu.
    CareerScreens() {
        UseShippedContent();
        SetDataFolder(folder / "data");
        Platform::Current().appVersion = "1.120";
        StartGame({.skipTutorials = true});
        Until("MainMenu");
    }
    ~CareerScreens() override { Settings::Close(); }

    // Runs frames until the screen is active, for at most 1200 rounds, then five more so that it
    // can settle. ASSERT_TRUE leaves this function alone: a screen that never comes fails the
    // test, but the caller still goes on to its next line.
    void Until(const char* screen) {
        for (int i = 0; i < 1200 && !Ask(&NorlUIManager::IsActive, screen); ++i) Frames();
        ASSERT_TRUE(NorlUIManager::Instance()->IsActive(screen)) << screen;
        Frames(5);
    }
    static NodesMapManager& Manager() { return *NodesMapManager::Instance(); }
    static MapView& Map() { return *MapViewManager::Instance()->mapView; }

    // Adds up to this many missions that the profile doesn't have yet, in the node's order. Those
    // done before don't use up the amount: with a, b, c and a done, an amount of 2 adds b and c.
    static void DoMissions(const Node& node, int amount) {
        auto& done = Profile().matchMissionsCompleted;
        for (const auto& id : node->GetMissions())
            if (amount > 0 && std::ranges::count(done, id) == 0) done.push_back(id), --amount;
    }
    // Follows the chain of matches from its start and gives null if it ends before the index is
    // met.
    Node At(int index) {
        Node node = Manager().GetMapModel().GetMainNode();
        while (node && node->Index() != index) node = node->GetNextNodeByType(NodeMapType::Match);
        return node;
    }
    // From the open map to the next match's line-ups
    MatchInfoScreen& GoToMatchInfo() {
        Map().Hide();
        Manager().PlayNext();
        Until(FixtureScreen::GUIName);
        NorlUIManager::Instance()->GetActiveGUIComponent<FixtureScreen>(FixtureScreen::GUIName)->OnPlay();
        Until(MatchInfoScreen::GUIName);
        return *NorlUIManager::Instance()->GetActiveGUIComponent<MatchInfoScreen>(MatchInfoScreen::GUIName);
    }
    // The first matches are won, with so many missions each; the map is open.
    void OpenMap(int won, int missions) {
        // The first Load builds the nodes that At looks up, the second takes in the missions just
        // written to the profile. A win and a mission bring one star each, so two wins with one
        // mission each open the map with four stars.
        Profile().lastNodeMapCompleted = won;
        Manager().Load();
        for (int i = 1; i <= won; ++i) DoMissions(At(i), missions);
        Manager().Load();
        SceneLoader::Instance().LoadNodesMap();
        Until(NodesMapScreen::GUIName);
    }
    // Missions and win are booked while the fixture screen covers the map, so the map has to catch
    // up with both when OnLeave brings it back. A lost match keeps its missions but skips
    // CompleteMatch.
    void Play(const Node& node, bool isWon, int missions) {
        Map().Hide();
        Manager().PlayMatch(node);
        Until(FixtureScreen::GUIName);
        DoMissions(node, missions);
        if (isWon) Manager().CompleteMatch();
        NorlUIManager::Instance()->GetActiveGUIComponent<FixtureScreen>(FixtureScreen::GUIName)->OnLeave();
        Until(NodesMapScreen::GUIName);
    }
    // Matches are numbered from 1 on through all cups, so the first cup's count of rivals is also
    // the index of its last match.
    static int LastOfFirstCup() {
        return TournamentsTeamsMasterList::Instance().GetRivalsCount(TournamentMasterList::Instance().Entries().front()->Id);
    }
    // Statuses of matches from..to, one letter each
    std::string Statuses(int from, int to) {
        std::string text;
        // The status's number picks the letter, so this relies on the order of NodeMapStatus: 0 is
        // d, 1 is e, 2 is c. "ce" means a completed match followed by an open one. A match that
        // doesn't exist can't be asked for.
        for (int i = from; i <= to; ++i) text += "dec"[static_cast<int>(At(i)->GetNodeMapStatus())];
        return text;
    }
};

using CareerContentTest = CareerScreens;

// The alias gives this check of the content a suite name of its own on the same fixture, so it can
// be run by itself.
TEST_F(CareerContentTest, EveryMatchAndMiniGameHasItsPlaceOnTheMap) {
    OpenMap(0, 0);
    int matches = 0;
    for (Node match = Manager().GetMapModel().GetMainNode(); match; match = match->GetNextNodeByType(NodeMapType::Match), ++matches) {
        const auto* sector = Map().GetSectorViewByNode(match);
        ASSERT_TRUE(sector) << "match " << match->Index() << ": run art/map";
        EXPECT_EQ(sector->GetModel().CupId(), match->CupId()) << match->Index();
        EXPECT_EQ(sector->GetNodeView(match)->Owner().Name(), Format("Match{0}", match->Index())) << "run art/map";
        // The effect for a won cup has to sort strictly above each sprite of the ground; an equal
        // order could still hide it.
        for (const auto* ground : sector->groundContainer->GetAllBelow<SpriteRenderer>())
            EXPECT_GT(sector->nodeMapCup->wonFX->Get<ParticleSystem>()->sortingOrder, ground->sortingOrder)
                << "it is celebrated underground";
        // Not every match needs a mini game, but one that follows a match must lie in the same
        // sector.
        if (const auto game = match->GetNextNodeByType(NodeMapType::Minigame)) {
            EXPECT_EQ(Map().GetSectorViewByNode(game), sector) << match->Index();
        }
    }
    // Without a least number, a chain that breaks off early would pass the loop above unnoticed.
    EXPECT_GE(matches, 39);
    for (const auto& cup : TournamentMasterList::Instance().Entries())
        EXPECT_TRUE(Resources::Exists("Map/Fixture/" + LocationTypeHelper::GetLocationTypeName(cup->LocationId), ".png")) << cup->Id;
}

TEST_F(CareerScreens, AShorterCareerLeavesTheRestOfTheMapAway) {
    const auto& cups = TournamentMasterList::Instance().Entries();
    // Hidden before the map is opened, so that winning the first cup, even with plenty of stars,
    // has no cup left to open.
    for (std::size_t i = 1; i < cups.size(); ++i) cups[i]->Visible = false;
    OpenMap(LastOfFirstCup() - 1, 2);
    Play(At(LastOfFirstCup()), true, 2);
    Seconds(10);
    // The inactive sectors are asked for too, since they are the ones to be checked. There must be
    // a second one, whose position is the border below.
    const auto grounds = Map().Owner().GetAllBelow<MapSectorView>(true);
    ASSERT_GT(grounds.size(), 1u);
    for (const auto* ground : grounds) EXPECT_EQ(ground->Owner().IsActive(), ground == grounds.front());
    // A target far above the map shows that scrolling ends before the first ground that was left
    // away.
    Map().scrollMap->GlideTo(1000);
    Seconds(5);
    EXPECT_LT(Map().scrollMap->Height(), grounds[1]->Owner().Position().y) << "into the void";
}

// Tables come from the server, the map with the game.
TEST_F(CareerScreens, ACupMayHaveMoreMatchesThanTheMapHasPlaces) {
    const int last = LastOfFirstCup();
    const auto& cups = TournamentMasterList::Instance().Entries();
    // Moves the second cup's first match into the first cup, which then has one match more than
    // its ground was drawn for.
    for (const auto& match : TournamentsTeamsMasterList::Instance().Entries())
        if (match->Index == last + 1) match->TournamentId = cups[0]->Id;
    // Without missions a win is one star, so this price is reached just when the added match is
    // won. The match after it then opens as the first of the next cup, and both rounds expect
    // "ce".
    cups[1]->Stars = last + 1;
    OpenMap(last - 1, 0);
    for (const int match : {last, last + 1}) {
        Play(At(match), true, 0);
        Seconds(8);
        EXPECT_EQ(Map().State(), MapView::STATES::NONE);
        EXPECT_EQ(Statuses(match, match + 1), "ce") << match;
        EXPECT_EQ(Map().AmountStars(), match);
        EXPECT_TRUE(Map().GetNodeViewByModel(At(match + 1))) << match;
    }
}

TEST_F(CareerScreens, TheWayLeadsPastTheGroundOfAHiddenCup) {
    const auto& cups = TournamentMasterList::Instance().Entries();
    cups[1]->Visible = false;
    // A hidden cup's matches keep their numbers. With 3 matches in the first cup and 4 in the
    // hidden one, the way goes on at 3 + 4 + 1 = 8.
    const int last = LastOfFirstCup(), next = last + TournamentsTeamsMasterList::Instance().GetRivalsCount(cups[1]->Id) + 1;
    OpenMap(last - 1, 2);
    Play(At(last), true, 2);
    Seconds(10);
    EXPECT_EQ(Manager().GetNextNode(), At(next));
    EXPECT_EQ(Statuses(next, next), "e");
    const auto* place = Map().GetNodeViewByModel(At(next));
    ASSERT_TRUE(place);
    EXPECT_EQ(place->Owner().Name(), Format("Match{0}", next)) << "on another cup's ground";
}

// What a match has brought is the same whether the player watches it or plays on at once.
TEST_F(CareerScreens, TheMapGoesOnAsFarAsAMatchHasLed) {
    // The first two numbers set up the career before the match: wins, and missions for each of
    // them. The later missions are those done in the played match, and so also the stars they
    // should bring.
    struct Case {
        const char* what;
        int wonBefore, missionsEach, played;
        bool wins;
        int missions;
        const char* statuses;   // of the played match and the next
    };
    const int last = LastOfFirstCup();
    // One star more than the first cup's wins alone can give. Case four ends with exactly as many
    // stars as matches and stays one short; case five adds two missions to an old win and gets
    // past it.
    TournamentMasterList::Instance().Entries()[1]->Stars = last + 1;
    const std::vector<Case> cases{
        {"a win opens the next match", 2, 0, 3, true, 1, "ce"},
        {"a lost match may still bring a star", 2, 0, 3, false, 1, "ed"},
        {"a won cup with enough stars opens the next", last - 1, 2, last, true, 0, "ce"},
        {"a won cup with too few does not", last - 1, 0, last, true, 0, "cd"},
        {"a mission done later opens it", last, 0, 2, true, 2, "cc"},
    };
    for (const bool watches : {true, false})
        for (const auto& one : cases) {
            SCOPED_TRACE(std::string(one.what) + (watches ? ", watched" : ", played on"));
            // Missions left from the case before would bring stars that this case doesn't count
            // on.
            Profile().matchMissionsCompleted.clear();
            if (MapViewManager::IsAvailable()) {
                SceneLoader::Instance().LoadMenu({});
                Until("MainMenu");
            }
            OpenMap(one.wonBefore, one.missionsEach);
            const int stars = Manager().GetMapModel().Stars(), missionStars = one.missions;
            // A match won before brings no second star for its win. As a number this is 1 or 0: a
            // first win with one mission takes 2 stars to 2 + 1 + 1 = 4.
            const bool isNew = !At(one.played)->IsCompleted();
            Play(At(one.played), one.wins, one.missions);
            if (watches) {
                EXPECT_EQ(Map().AmountStars(), stars);   // new ones are counted up as they come
                Seconds(8);
                EXPECT_EQ(Map().State(), MapView::STATES::NONE);
                if (one.wins) {
                    EXPECT_EQ(Map().AmountStars(), stars + isNew + missionStars);
                }
            } else {
                // Leaves the map before its celebration can end; the statuses must be the same as
                // if it had been watched.
                Seconds(0.5);
                Map().Hide();
            }
            EXPECT_EQ(Statuses(one.played, one.played + 1), one.statuses);
            if (one.wonBefore == last) {
                EXPECT_EQ(Statuses(last + 1, last + 1), "e");
            }
            // The mini game after a played match has to be open even if the match was lost.
            if (const auto game = At(one.played)->GetNextNodeByType(NodeMapType::Minigame)) {
                EXPECT_EQ(game->GetNodeMapStatus(), NodeMapStatus::Enabled);
            }
        }
}

// Else the map would go while the match on top of it leads back to it alone.
TEST_F(CareerScreens, NobodyLeavesTheMapWhileAMatchOpens) {
    OpenMap(2, 0);
    auto& screen = *NorlUIManager::Instance()->GetActiveGUIComponent<NodesMapScreen>(NodesMapScreen::GUIName);
    // A finger that comes too early kills nothing either.
    for (int i = 0; i < 60 && Map().IsEnabled(); ++i) screen.OnPlay(), Frames();
    // Both ways out are tried while the match is opening: the screen's own back button, then the
    // Escape key pressed and released.
    screen.OnBack();
    for (const bool down : {true, false})
        Input::Feed({.kind = Input::Signal::Kind::Key, .code = static_cast<int>(engine::Key::Escape), .down = down});
    Seconds(3);
    EXPECT_TRUE(NorlUIManager::Instance()->IsActive(FixtureScreen::GUIName));
    EXPECT_TRUE(MapViewManager::IsAvailable());
}

TEST_F(CareerScreens, AnOpenMapFollowsWhatAnotherDeviceHasPlayed) {
    OpenMap(2, 0);
    // Changes the profile behind the open map, so Reload has to bring the nodes already shown up
    // to date. Four wins without missions make the four stars.
    Profile().lastNodeMapCompleted = 4;
    Manager().Reload();
    EXPECT_TRUE(Map().GetNodeViewByModel(At(5))->btnNode->IsInteractable());
    EXPECT_EQ(Map().AmountStars(), 4);
    EXPECT_FALSE(Map().GetSectorViewByNode(At(5))->regionLock->IsActive()) << "the cup that is being played";
}

TEST_F(CareerScreens, AFingerThatScrollsPressesNothing) {
    OpenMap(20, 2);
    ScrollMap& scroll = *Map().scrollMap;
    // A frame after each signal lets the scrolling see the positions one by one.
    const auto finger = [this](bool down, Vec2 place) {
        Input::Feed({.kind = Input::Signal::Kind::PointerButton, .down = down, .position = place});
        Frames();
    };
    const auto move = [this](Vec2 place) {
        Input::Feed({.kind = Input::Signal::Kind::PointerMove, .position = place});
        Frames();
    };
    const float before = scroll.Height();
    // Strays no more than 10 units from where it went down, which is still a tap.
    finger(true, {60, 700}), move({66, 710}), move({55, 690}), finger(false, {60, 700});
    EXPECT_FALSE(scroll.IsMoving()) << "a finger trembles";
    // The first 18 units only get the drag going and don't move the map. The 100 units from 700 to
    // 600 then count as 100 / 50 = 2.
    finger(true, {60, 718}), move({60, 700}), move({60, 600});
    EXPECT_TRUE(scroll.IsMoving());
    EXPECT_NEAR(scroll.Height(), before + 2, 0.1f);   // 50 units of the canvas are one of the map's
    finger(false, {60, 600});
    EXPECT_TRUE(scroll.IsMoving());
    Frames(5);
    EXPECT_FALSE(scroll.IsMoving());

    for (const auto& [to, limit] : {std::pair{1300.0f, scroll.bottomLimitY}, {10.0f, scroll.topLimit}})
        for (int i = 0; i < 40; ++i) finger(true, {60, 650}), move({60, to}), finger(false, {60, to});
    // Forty swipes each way, the last ones upwards on the map, leave it resting on its top limit
    // and not beyond.
    EXPECT_FLOAT_EQ(scroll.Height(), scroll.topLimit);

    // Over the screen's own sheet it moves nothing.
    Seconds(2);
    // From the top limit a swipe with growing y would move the map down, so a height that stays
    // the same shows that the sheet took the finger.
    finger(true, {375, 60}), move({375, 400}), finger(false, {375, 400});
    EXPECT_FLOAT_EQ(scroll.Height(), scroll.topLimit);
}

TEST_F(CareerScreens, HealingIsOfferedWhereItMakesTheTeamFit) {
    OpenMap(0, 0);
    const auto card = [](int slot) { return Squad().GetPlayerData(Squad().teamPlayerIds[slot]); };
    auto& screen = GoToMatchInfo();
    // The button follows the players only after UpdatePlayersStatus, so each question refreshes it
    // first.
    const auto isOffered = [&screen] {
        screen.UpdatePlayersStatus();
        return screen.restoreButton->Owner().IsActive();
    };
    // The line-up has seven slots, 0 to 6, so slot 8 is a substitute while 2 and 3 below are
    // starters. The changes add up: at the end slot 2 could still be healed.
    card(8)->SetWorkingOut(3600);
    EXPECT_FALSE(isOffered()) << "nobody pays for a workout that goes on";
    card(2)->UpdateStaminaValue(0.5f);
    EXPECT_TRUE(isOffered());
    card(3)->SetWorkingOut(3600);
    EXPECT_FALSE(isOffered()) << "a starter would still be missing";
}

TEST_F(CareerScreens, BesideANotchNoCardOfALineUpHidesAnother) {
    // Graphics and platform get the same size, and before the map opens, so that the screens are
    // laid out for it.
    Graphics::SetScreenSize(828, 1792);
    Platform::Current().screenWidth = 828;
    Platform::Current().screenHeight = 1792;
    OpenMap(0, 0);
    auto& screen = GoToMatchInfo();
    Seconds(1);
    for (const char* formation : {"Balanced", "Defensive", "Offensive"}) {
        screen.home.formation->LoadFromLayout(formation);
        Frames();
        for (int i = 0; i < 7; ++i)
            for (int k = 0; k < i; ++k) {
                const auto one = screen.home.slots[i]->Get<Rect>()->WorldCorners(),
                           other = screen.home.slots[k]->Get<Rect>()->WorldCorners();
                // Corners 0 and 2 lie opposite each other, so this is the width and height two
                // cards share; a negative value means a gap. Cards 100 high may overlap by up to
                // 1, which leaves room for rounding.
                const Vec3 shared = glm::min(one[2], other[2]) - glm::max(one[0], other[0]);
                const float height = one[2].y - one[0].y;
                EXPECT_FALSE(shared.x > 0 && shared.y > 0.01f * height) << formation << ": " << i << " and " << k;
            }
    }
}

TEST_F(CareerScreens, OnlyThoseWithEnoughDrinksPlay) {
    GameConstants::energyDrinksRechargePrice = 5;
    StartMatchInfo::gameModeType = MatchModeType::KickBalls;   // where no line-up is asked for
    // Empty means the callback hasn't run, true that the match costs drinks, false that it is
    // free. EXPECT_FALSE(charged) therefore asks whether it is empty, while comparing with false
    // asks for a free match.
    std::optional<bool> charged;
    Object& play = Make("<Use template='Kit/ButtonPlay'/>");
    auto& gate = *play.Get<EnergyRequiredButton>();
    gate.Init(
        3, [&charged](bool charge) { charged = charge; }, true);
    auto& button = *play.Get<Button>();
    const auto popup = [] {
        return dynamic_cast<RechargeOrVideoAdScreen*>(NorlUIMsgBoxManager::Instance()->GetShowingPopup(RechargeOrVideoAdScreen::GUIName));
    };
    const int maximum = GetEnergyMaxForLevelUp(Profile());
    // Brings the drinks to exactly 2 whatever the player had, one fewer than the 3 the button
    // needs.
    ChangeEnergyDrinkAmount(Profile(), 2 - Profile().energyDrinks, true);

    button.Click();
    EXPECT_FALSE(charged);
    EXPECT_TRUE(gate.AllowPlayingForFree());
    ASSERT_TRUE(popup());
    Frames(30);
    popup()->OnRechargeClicked();   // without a gem
    EXPECT_EQ(Profile().energyDrinks, 2);
    EXPECT_FALSE(charged);
    NorlUIMsgBoxManager::Instance()->CurrentPopup()->Close(MsgBoxResult::No, true);   // which has said so

    // Pays for each missing drink at 5 gems, with one gem over. For a maximum of 10 that is 8 * 5
    // + 1 = 41, and 1 is left.
    ChangeHardCurrency(Profile(), (maximum - 2) * 5 + 1);
    popup()->OnRechargeClicked();
    EXPECT_EQ(charged, true);
    // Still full: the button tells its callback to charge but takes no drinks itself.
    EXPECT_EQ(Profile().energyDrinks, maximum);
    EXPECT_EQ(Profile().hardCurrency, 1);
    EXPECT_FALSE(popup());

    charged.reset();
    button.Click();
    EXPECT_EQ(charged, true);
    EXPECT_FALSE(gate.AllowPlayingForFree());

    charged.reset();
    ChangeEnergyDrinkAmount(Profile(), -maximum, true);
    button.Click();
    Frames(30);
    ASSERT_TRUE(popup());
    popup()->OnVideoClicked();
    EXPECT_FALSE(charged);
    Seconds(60);
    EXPECT_EQ(charged, false);   // seen to its end: this one is free
}

TEST_F(CareerScreens, ARewardSaysWhatIsSureAndWhatIsNot) {
    auto& element = *Make("<Use template='PoolableObjects/RewardElement'/>").Get<RewardElement>();
    // Joins the visible texts in a fixed order. IsActiveSelf leaves the parents out of account.
    const auto shown = [&element] {
        std::string all;
        for (const auto& text :
             {element.percentageText, element.rangeText, element.infoText, element.playerPercentageText, element.playerNameText})
            if (text->Owner().IsActiveSelf()) all += (all.empty() ? "" : " ") + text->GetText();
        return all;
    };
    // A sure reward shows its amount or range. At a chance of 0.5 nothing may come, so the range
    // 10 to 20 starts at 0; without a range the chance is shown instead, 0.025 as 2.5 %.
    const std::vector<std::pair<MatchReward, std::string>> cases{
        {{PrizeItemType::SKULLIES, 1, "250"}, "250"},
        {{PrizeItemType::SKULLIES, 1, "10,20", true, 10, 20}, "10–20"},
        {{PrizeItemType::SKULLIES, 0.5f, "10,20", true, 10, 20}, "0–20"},
        {{PrizeItemType::DROP_BAG, 0.7f, "bag1"}, "70 % Booster pack"},
        {{PrizeItemType::XP_CAN_1, 0.025f, "1"}, "2.5 %"},
    };
    // One element serves all cases, so Init must also hide what the reward before it had shown.
    for (const auto& [reward, text] : cases) {
        element.Init(reward);
        EXPECT_EQ(shown(), text);
        EXPECT_FALSE(element.oneTimeRewardBackground->IsActiveSelf());
    }
    element.InitWithInfo(PrizeItemType::GEMS, "3", true);
    EXPECT_EQ(shown(), "3");
    EXPECT_TRUE(element.oneTimeRewardBackground->IsActiveSelf());
}
