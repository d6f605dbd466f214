/*
 * Plays whole matches through the real screens with a simulated finger and back key, and checks
 * that the player gets home, what it costs and what is heard. SlowLeaving holds the steps that the
 * tests share: press a button, run frames until the match's graph stands in a state, go home. The
 * later tests replace the profile through TakeOtherGame while a screen, a pack or a match is open,
 * and check what closes and what goes on. Waits are loops over frames with a limit, counted at
 * sixty to the second, so a step that fails to come ends in a failed check and not in a hang.
 */
#include "engine/graph/graph_owner.h"
#include "engine/input/input.h"
#include "game/app/how_to_play_screen.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/core/audio_manager.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/profile_sections.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/user_data_container.h"
#include "game/data/save/user_data_emblem.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/data/save/user_data_team_players.h"
#include "game/match/flow/match_manager.h"
#include "game/match/hud/pause_button.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/weather_manager.h"
#include "game/modes/mini_games_master_list.h"
#include "game/store/booster_pack_manager.h"
#include "game/store/booster_pack_slots.h"
#include "game/store/packs/booster_pack_details_screen.h"
#include "game/store/packs/booster_pack_screen.h"
#include "game/store/topbar/top_bar_screen.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_manager.h"
#include "tests/champion/account.h"
#include "tests/champion/finger.h"
#include "tests/game/career/in_the_menu.h"

namespace korvanta {
namespace {

// A state in which the match gets paused. Without a lead the match comes to it by itself; with
// one, the test first waits for play and then brings the state about.
struct Moment {
    const char* state;                 // of the match's graph
    std::function<void()> lead = {};   // there from play
    bool hasButton = true;             // to pause; the back key does so always
};

// A way into a match and the moments to leave it from. The text in costs is what TellDifference
// must say of the account between the start and the return home; left empty, leaving must change
// nothing.
struct Kind {
    const char* what;
    std::function<void()> begin;   // from the menu
    std::vector<Moment> moments;
    const char* costs = "";   // whoever leaves has played, or lost
};

// Whoever has had enough of a match finds the way out by a finger, wherever it stands.
class SlowLeaving : public InTheMenu {
protected:
    // Steps finger and game together until the tap is over. The body runs once before the
    // question, so a tap that has just begun gets at least one frame.
    void Hold() {
        do finger.Frame(), Frames();
        while (finger.IsBusy());
    }
    // As soon as it can be pressed
    bool Press(const char* screen, const char* button) {
        // Up to 900 frames. The button is looked up again in each pass, and a tap that is refused
        // after the half second's wait sends the loop round once more.
        for (int i = 0; i < 60 * 15; ++i, Frames()) {
            if (!Finger::Find(screen, button)) continue;
            Frames(30);   // it has just come
            if (finger.Tap(screen, button)) return Hold(), true;
        }
        // This marks the test as failed but does not stop it, so callers that ignore the result go
        // on, and the next Reach or Press fails as well.
        ADD_FAILURE() << screen << "/" << button << " cannot be pressed";
        return false;
    }
    // Empty both without a match and before its graph has a state, so a comparison with a state's
    // name is then simply false.
    static std::string State() {
        const auto* match = MatchManager::IfAny();
        return match && match->GetCurrentState() ? match->Owner().Get<StateMachineOwner>()->CurrentState() : "";
    }
    // Waits up to 1800 frames and helps the match along: in the three states that wait for the
    // player it taps a fixed point at i = 29, 59, 89 and so on, which leaves each tap time to take
    // effect.
    bool Reach(std::string_view state) {
        for (int i = 0; i < 60 * 30 && State() != state; ++i, Frames()) {
            const bool waits = State() == "Entrance" || State() == "KickOff" || State() == "Setup";
            if (waits && i % 30 == 29) finger.TapAt({286, 634}), Hold();
            if (i % 30 == 29 && finger.Tap("HowToPlayScreen", "GotIt")) Hold();   // before the first penalty
        }
        // Asked once more, since the loop also ends when its time is up.
        return State() == state;
    }
    // Down and up are fed together with no frame between, so one call is a whole key press.
    static void PressBack() {
        for (const bool down : {true, false})
            Input::Feed({.kind = Input::Signal::Kind::Key, .code = static_cast<int>(Key::Escape), .down = down});
    }
    // The order is that of the screens. No waits are needed between them, since Press itself waits
    // for its button to come.
    void BeginCupMatch() {
        Press("MainMenu", "Play"), Press("NodesMapScreen", "Play");
        Press("FixtureScreen", "Play"), Press("MatchInfoScreen", "KickOff");
    }
    bool IsHome() { return Finger::Find("MainMenu", "Play"); }
    // For the messages of failed checks. Each name brings its own leading blank, which is why
    // those messages end in "but at" without one.
    static std::string WhatIsShown() {
        std::string names;
        for (const auto& [name, gui] : NorlUIManager::Instance()->GetActiveGUIs())
            if (gui && gui->Active()) names += " " + name;
        return names;
    }
    // Tries something every thirtieth frame for up to twenty seconds. The chain stops at the first
    // tap that succeeds, and the back key is pressed only if no result screen took one. It reports
    // nothing when the time runs out, so a test that depends on being home has to ask IsHome
    // itself.
    void GoHome() {
        for (int i = 0; i < 60 * 20 && !IsHome(); ++i, Frames()) {
            if (i % 30 != 29) continue;
            if (finger.Tap("VictoryScreen", "Continue") || finger.Tap("ResultScreen", "Continue") || finger.Tap("ResultScreen", "Map") ||
                finger.Tap("ResultScreen", "Home"))
                Hold();
            else PressBack();   // from the map, and out of what is told there
        }
    }

    Finger finger;
};

// Holds the sound device open. It stands first among the bases of SlowListening, so the device is
// opened before SlowLeaving is built and closed after that is gone.
struct Ears {
    Ears() { Sound::Open(Sound::Device::Rendered); }
    ~Ears() { Sound::Close(); }
};
class SlowListening : Ears, public SlowLeaving {
protected:
    // Volume of the first playing channel that has the clip of this sound. Zero means that no
    // channel plays it, or that one does so silently.
    static float LoudnessOf(SndId id) {
        auto& audio = *AudioManager::Instance();
        for (int i = 0; i < AudioManager::Channels; ++i)
            if (const auto& source = *audio.GetChannelById(i);
                source.IsPlaying() && source.clip == audio.GetSoundProp(static_cast<int>(id))->audioClip)
                return source.volume;
        return 0;
    }
};

// The third in the team's list, so it needs a running match whose team has at least three players.
PlayerLogic& Somebody(TeamSide side) { return *TeamManager::Instance()->GetTeam(side)->GetPlayers()[2]; }

}   // namespace

// A match with its four moments makes seven rounds, as the goal is left by the back key alone;
// three such matches and the twelve rounds of the other kinds make 33. Each round starts from the
// menu and must end there, or the next could not begin.
TEST_F(SlowLeaving, AnyMatchFromAnyMomentLeadsHome) {
    // Gives back a function, so the event is opened when its round begins and not while the table
    // is built.
    const auto event = [this](const char* id) {
        return [this, id] {
            Profile().userLevel = 3;
            Open(id);
            Events().PlayEvent();
        };
    };
    // Follows the main line of the map from match to match and looks for a mini game with this id
    // beside each. The cast gives null for a missing node or one of another type, hence the test
    // of node before its entry is read. If the id is not on the map nothing starts, and the round
    // fails at its first Reach.
    const auto game = [this](const char* id) {
        return [this, id] {
            auto& map = *NodesMapManager::Instance();
            for (auto match = map.GetMapModel().GetMainNode(); match; match = match->GetNextNodeByType(NodeMapType::Match))
                if (const auto node = std::dynamic_pointer_cast<MapMinigameNode>(match->GetNextNodeByType(NodeMapType::Minigame));
                    node && node->entry->Id == id) {
                    node->entry->SetHighScore(Profile(), 10);   // who needs no coach
                    map.PlayMinigame(node);
                    Press("MiniGameScreen", "Play");
                    return;
                }
        };
    };
    // Shared by the three kinds that are full matches. The first two states come in the course of
    // a match, while goal and penalty have to be called for.
    const std::vector<Moment> match{
        {"KickOff"},
        {"Playing"},
        {"Goal", [] { MatchManager::Instance()->SetGoalForTeam(TeamSide::Team1, nullptr); }, false},
        {"Penalty Kick",
         [] { MatchManager::Instance()->SetPenaltyForTeam(FoulSentence::FoulNoCard, &Somebody(TeamSide::Team1), nullptr); }},
    };
    // The expected text names the old and the new record of the event. For the derby the last
    // number goes from 0 to 1, for the season's penalties the one before it, and for the duel
    // both.
    const Kind kinds[] = {
        {"a match of a cup", [this] { BeginCupMatch(); }, match},
        {"a derby", event("derby1"), match, "was event derby1 0 False 0 0; is event derby1 0 False 0 1; "},
        {"a season's match", event("season2026_3"), match},
        {"a season's penalties",
         event("season2026_4"),
         {{"Kick"}},
         "was event season2026_4 0 False 0 0; is event season2026_4 0 False 1 0; "},
        {"a season's targets", event("season2026_5"), {{"Shot"}}},
        {"a duel", event("duel1"), {{"Series"}, {"Kick"}}, "was event duel1 0 False 0 0; is event duel1 0 False 1 1; "},
        {"target practice", game("minigame_backyard_target"), {{"Shot"}}},
        {"the passing drill", game("minigame_backyard_kickballs"), {{"Setup"}}},
    };
    Profile().wonEvents.push_back("duel2");   // he needs no help before his first kick
    for (const Kind& kind : kinds)
        for (const Moment& moment : kind.moments)
            for (const bool byKey : {false, true}) {
                if (!byKey && !moment.hasButton) continue;
                SCOPED_TRACE(Format("{0}, {1}, {2}", kind.what, moment.state, byKey ? "by the back key" : "by the button"));
                // Filled up before each start, so that no round depends on what the earlier ones
                // have used.
                Profile().energyDrinks = 10;
                kind.begin();
                const std::string before = TellAccount();   // what a play costs has been paid
                // The leads act on a match in play, so that state has to be reached first.
                if (moment.lead) {
                    ASSERT_TRUE(Reach("Playing")) << State();
                    moment.lead();
                }
                ASSERT_TRUE(Reach(moment.state)) << State();
                // Lets the state run a little, so that the pause falls into the midst of it and
                // not on its first frame.
                Seconds(0.7);
                if (byKey) PressBack();
                else Press("HUD", "Pause");
                // The pause need not be there in the frame of the press; it gets two seconds.
                for (int i = 0; i < 120 && !PauseScreenManager::IsPauseActive(); ++i) Frames();
                ASSERT_TRUE(PauseScreenManager::IsPauseActive()) << State();
                // Which screen the pause shows depends on the kind of match. The first one found
                // is then used to press its own button to leave, so the check for the end of the
                // array must come before shown is read.
                const char* screens[] = {"PauseScreen", "PauseScreen_Events", "PauseScreen_MiniGames"};
                const auto shown = std::ranges::find_if(screens, [](const char* one) { return IsShown(one); });
                ASSERT_NE(shown, std::end(screens));
                Press(*shown, "Leave"), Press("LeaveMatchPopup", "Ok");
                GoHome();
                ASSERT_TRUE(IsHome()) << "but at" << WhatIsShown();
                // Compared only at home, so whatever the result screens and the map change on the
                // way counts too.
                EXPECT_EQ(TellDifference(before, TellAccount()), kind.costs);
            }
}

// Rain has to go on through a goal and the victory screen and stop once the player is home, while
// the tune of each result screen takes the place of the last.
TEST_F(SlowListening, RainIsHeardUntilThePitchIsLeftAndOneTuneAtATime) {
    BeginCupMatch();
    ASSERT_TRUE(Reach("Playing"));
    WeatherManager::Instance()->SetWeather(WeatherType::Rain);
    MatchManager::Instance()->SetGoalForTeam(TeamSide::Team1, nullptr);
    // The goal must be seen first: right after the call the state may still be the old play, and
    // asking for that alone would succeed at once.
    ASSERT_TRUE(Reach("Goal") && Reach("Playing"));
    MatchManager::Instance()->SetTimeOver();
    for (int i = 0; i < 60 * 10 && !IsShown("VictoryScreen"); ++i) Frames();
    EXPECT_EQ(LoudnessOf(SndId::MatchWin), 1);
    EXPECT_EQ(LoudnessOf(SndId::Rainloop), 1);
    Press("VictoryScreen", "Continue");
    Seconds(0.5);
    EXPECT_EQ(LoudnessOf(SndId::ResultScreen), 1);
    // Half a second after the change the old tune must be silent, and not just quieter than the
    // new one.
    EXPECT_EQ(LoudnessOf(SndId::MatchWin), 0);
    GoHome();
    EXPECT_EQ(LoudnessOf(SndId::Rainloop), 0);
}

// As it comes with a login
static void TakeOtherGame(const std::function<void(ProfileSections&)>& change) {
    // Packs the present club into a container and decodes it into sections again, so a caller
    // states only in what the other game differs from this one.
    auto& users = UserDataManager::Instance();
    ProfileSections other = ProfileSections::Decode(UserDataContainer(*users.UserDataInfo(), *users.UserDataEmblem(),
                                                                      *users.UserDataTeamKit(), *users.UserDataTeamPlayers(), 1, 1, false));
    change(other);
    users.SelectServerUserProgress(other, 2, 2);
    // Sent after the profile has been replaced, so that listeners read the new numbers.
    Post(EvnCurrencyValueUpdate::notifier);
}

TEST_F(SlowLeaving, NothingThatIsOpenActsOnTheGameOfAnotherDevice) {
    // The team is there twice: once a second after the press, and once with no wait, so that the
    // other game arrives while the screens are changing.
    const std::vector<std::pair<const char*, std::function<void()>>> places{
        {"the help before a first duel",
         [this] {
             Open("duel1");
             Events().PlayEvent();
             for (int i = 0; i < 60 * 20 && !IsShown(HowToPlayScreen::GUIName); ++i) Frames();
             EXPECT_TRUE(IsShown(HowToPlayScreen::GUIName)) << WhatIsShown();
         }},
        {"an event, about to be left",
         [this] {
             Open("duel1");
             NorlUIManager::Instance()->ExecuteTransition({.name = "eventsscreen"});
             Press("EventsScreen", "Leave"), Seconds(0.5);
         }},
        {"the team", [this] { Press("MainMenu", "Team"), Seconds(1); }},
        {"the way to the team", [this] { Press("MainMenu", "Team"); }},
        {"the map", [this] { Press("MainMenu", "Play"), Seconds(1); }},
        {"the coach, who speaks of a room", [] { DialogManager::Instance()->StartDialog("Training_1_1"); }},
        {"the menu, about to be left", [this] { PressBack(), Seconds(0.5); }},
    };
    // Fetched once and asked after every swap, so this also relies on the top bar staying the same
    // component throughout.
    const auto& bar = *NorlUIManager::Instance()->GetActiveGUIComponent<TopBarScreen>(TopBarScreen::GUIName);
    for (const auto& [place, go] : places) {
        SCOPED_TRACE(place);
        go();
        TakeOtherGame([](ProfileSections& other) {
            // The other game has no event open, so whatever belongs to the one opened here has
            // lost its ground.
            other.info->currentOpenedEvent = SavedText::Absent();
            // Both numbers differ from those of the round before, so a bar that still shows the
            // old game fails below.
            other.info->softCurrency += 700, ++other.info->userLevel;
        });
        Seconds(2);
        EXPECT_TRUE(IsHome() && !IsShown(HowToPlayScreen::GUIName)) << "but at" << WhatIsShown();
        EXPECT_EQ(bar.skulliesCounter->amountIncreaseEffect->CurrentValue(), Profile().softCurrency);
        EXPECT_EQ(bar.xpLevelBar->levelText->GetText(), ToText(std::int64_t{Profile().userLevel}));
    }
    // In contrast to the screens above, a career match must survive the swap.
    BeginCupMatch();
    ASSERT_TRUE(Reach("Playing"));
    TakeOtherGame([](ProfileSections& other) { ++other.info->softCurrency; });
    Seconds(1);
    EXPECT_EQ(State(), "Playing") << "a match of the career goes on";
}

TEST_F(SlowLeaving, TheGameOfAnotherDeviceHasNoPartInAnEventsPlay) {
    Open("duel1");
    Events().PlayEvent();
    ASSERT_TRUE(Reach("Kick"));
    MatchManager::Instance()->OnAppFocus(false);   // which is asked on the way back to the game
    Seconds(1);
    TakeOtherGame([](ProfileSections& other) { other.info->currentOpenedEvent = SavedText::Absent(); });
    GoHome();
    EXPECT_TRUE(IsHome());
    // Being home is not enough; no pause may be left over from the match.
    EXPECT_FALSE(PauseScreenManager::IsPauseActive());
}

// The other game differs in a single number that does not touch what is open, so the pack's screen
// and the duel must both stay.
TEST_F(SlowLeaving, WhoHasOnlyLookedAtAnotherDeviceFindsEverythingOpenHere) {
    const auto look = [this] {
        TakeOtherGame([](ProfileSections& other) { ++other.info->currentOpenedEventEnergies; });   // as time brings them back
        Seconds(1);
    };
    BoosterPackManager::Instance()->OpenPack(BoosterPackType::Gold);
    BoosterPackScreen::Show();
    look();
    ASSERT_TRUE(IsShown(BoosterPackScreen::GUIName));
    NorlUIManager::Instance()->GetActiveGUIComponent<BoosterPackScreen>(BoosterPackScreen::GUIName)->CloseAndContinueToMainMenu();
    // The pack was noted as opened by OpenPack, and closing the screen after the swap must still
    // take it off the list.
    EXPECT_TRUE(Profile().openedPacks.empty());
    Open("duel1");
    Events().PlayEvent();
    ASSERT_TRUE(Reach("Kick"));
    look();
    EXPECT_EQ(State(), "Kick");
}

TEST_F(SlowLeaving, NobodyPaysForAPackThatIsReadySinceAnotherDevice) {
    // The slot has to be filled before its time can be started by its index.
    Profile().boosterPackSlots = std::vector{BoosterPackType::Gold};
    SetBoosterPackSlotActive(Profile(), 0, GameNow().Ticks());
    BoosterPackDetailsScreen::ShowWithTimedLayout(BoosterPackType::Gold, 0);
    Seconds(1);
    EXPECT_TRUE(Finger::Find(BoosterPackDetailsScreen::GUIName, "Now"));
    // On the other device the time has run out: slot 0 is ready and no slot is active any more, so
    // the offer to pay must vanish from the open screen.
    TakeOtherGame([](ProfileSections& other) { AddSlotReadyToOpen(*other.info, 0), ResetBoosterPackSlotActive(*other.info); });
    Seconds(1);
    EXPECT_FALSE(Finger::Find(BoosterPackDetailsScreen::GUIName, "Now"));
}

TEST_F(SlowLeaving, APackPaidForOnAnotherDeviceIsOpenedHere) {
    UserDataManager::Instance().isANewUser = false;
    Seconds(1), GoHome();   // the start's own news have been told
    BoosterPackManager::Instance()->OpenPack(BoosterPackType::Gold);
    // Takes the opened pack out of this profile and keeps it for the other game, so that the
    // screen can only come from what the swap brings.
    const auto packs = std::exchange(Profile().openedPacks, {});
    TakeOtherGame([&packs](ProfileSections& other) { other.info->openedPacks = packs; });
    Seconds(2);
    EXPECT_TRUE(IsShown(BoosterPackScreen::GUIName)) << WhatIsShown();
}

}   // namespace korvanta
