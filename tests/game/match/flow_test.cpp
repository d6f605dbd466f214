/*
 * Plays matches on the shipped scene and checks how the state machine leaves and finds its way
 * back to play. The constructor loads the catalogs, two teams and the scene, skips the entrance
 * and takes the kick-off, so a test begins in "Playing" with the human in charge of team 1. A test
 * then starts an interruption through the match, through GoTo or by fed input, and Reaches runs
 * frames until the wanted state comes or time is up. Cases within a test share one match, so most
 * of them lead back to play before the next begins.
 */
#include "engine/base/clock.h"
#include "engine/canvas/image.h"
#include "engine/graph/graph_owner.h"
#include "engine/input/bindings.h"
#include "engine/input/input.h"
#include "engine/loop/frame.h"
#include "engine/render/camera.h"
#include "engine/render/particles.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "game/app/quality_manager.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/net/date_time_manager.h"
#include "game/identity/players/player_appearance.h"
#include "game/identity/register.h"
#include "game/match/flow/injuries_master_list.h"
#include "game/match/flow/match_statistics.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/input_manager.h"
#include "game/match/hud/scoreboard.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/player_ui.h"
#include "game/match/players/special_actions_master_list.h"
#include "game/match/players/teams/special_kick_manager.h"
#include "game/match/players/teams/team_action_manager.h"
#include "game/match/world/game_camera.h"
#include "game/squad/cards/player_level_progress.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/cards/team_master_list.h"
#include "game/ui/register.h"
#include "tests/game/match/match_test.h"

namespace korvanta {
namespace {

// Counts instead of setting a flag, so that a second call would be noticed.
struct TimeEar final : Component {
    void OnTimeOver() { ++ends; }
    int ends = 0;
};

// Two teams of the catalog on the shipped scene, without its screens. Play has begun.
class SlowMatchFlowTest : public EngineTest {
protected:
    SlowMatchFlowTest() {
        UseShippedContent();
        // Types have to be registered before Make can build objects from their names.
        RegisterCore();
        RegisterUI();
        RegisterMatch();
        RegisterIdentity();
        PlayerLevelProgressMasterList::Instance().ReadMasterList(nullptr, true, {});
        PlayerPropertiesMasterList::Instance().ReadMasterList(nullptr, true, {});
        PlayerAppearanceMasterList::Instance().ReadMasterList(nullptr, true, {});
        TeamMasterList::Instance().ReadMasterList(nullptr, true, {});
        SpecialActionsMasterList::Instance().ReadMasterList(nullptr, true, {});
        Object& managers = Make("<Object name='Managers'><GameEventDispatcher/><PlayerAssetsLoader/><PlayerFactory/></Object>");
        Clone(*Resources::Load<Template>("Managers/Sounds"), &managers);
        // Loading the match scene would otherwise take the managers away with the old one.
        Scenes::Keep(managers);
        // Both teams are named before the scene is loaded, since it builds them from here.
        StartMatchInfo::RefreshUserTeam(TeamMasterList::Instance().GetTeamData("washingline"));
        StartMatchInfo::team2Def = TeamMasterList::Instance().GetTeamData("mudlarks");
        Input::Reset();   // another test may have ended with a key down
        Scenes::Load("MatchScene");
        // Carries out the change that was asked for, so that the match manager exists when it is
        // fetched below.
        Scenes::RunChanges();
        Make("<Object><Scoreboard/></Object>");
        match = MatchManager::Instance();
        Seconds(1);
        match->OnCancel();   // the entrance
        // A constructor cannot use the ASSERT macros, so a start that fails is only recorded and
        // the test runs on.
        EXPECT_TRUE(Reaches("KickOff", 3));
        match->OnActionPassDown();
        EXPECT_TRUE(Reaches("Playing", 1));
    }

    std::string State() const { return match->Owner().Get<StateMachineOwner>()->CurrentState(); }
    // Looks before it runs a frame, so a state that is already there counts at once. It looks once
    // per frame and would miss one that comes and goes within a single frame.
    bool Reaches(std::string_view state, double seconds) {
        for (const double end = Clock::Now() + seconds; State() != state; Frames())
            if (Clock::Now() > end) return false;
        return true;
    }
    // For tests in which nobody presses anything: states that wait for the human then go on by
    // themselves.
    void LetComputerPlay() {
        for (Team* team : {TeamManager::Instance()->GetTeam1(), TeamManager::Instance()->GetTeam2()})
            team->SetControlledBy(TeamControlledBy::CPU);
    }
    // Gives the team that has the ball now or gets it within 10 seconds, and null if nobody does.
    // One more frame passes after the holder is found, because the loop steps before it looks
    // again.
    const Team* NextHolder() {
        const Team* holder = nullptr;
        for (const double end = Clock::Now() + 10; !holder && Clock::Now() < end; Frames()) holder = Ball::Instance()->GetTeamOwner();
        return holder;
    }
    // Losing the pad can pause the match, so the UI managers, which the fixture leaves out, are
    // made before the signal.
    void LosePad() {
        Make("<Object><NorlUIManager ReferenceScreenWidth='750' ReferenceScreenHeight='1334'/><NorlUITransitionManager/></Object>");
        Input::Feed({.kind = Input::Signal::Kind::PadGone});
    }
    // Team 1 attacks towards -z and has its own goal near +30, so this is far from its keeper and
    // defence.
    static void SendRivalsAway() {
        for (const auto& rival : TeamManager::Instance()->GetTeam2()->GetPlayers()) rival->SetPosition({0, 0, -20});
    }
    // The same place in the list each time, so calls within a test mean one person until a
    // substitution changes the list.
    static PlayerLogic& Somebody(TeamSide side) { return *TeamManager::Instance()->GetTeam(side)->GetPlayers()[2]; }
    // Keeps the order of the list, which matters because a place in it is a place in the team.
    template <class Players> static std::vector<std::string> Ids(const Players& players) {
        std::vector<std::string> found;
        for (const auto& player : players) found.push_back(player->GetPlayerId());
        return found;
    }

    MatchManager* match = nullptr;
};

TEST_F(SlowMatchFlowTest, EveryInterruptionEndsInPlay) {
    LetComputerPlay();
    // The expulsion comes last, since it takes away the rival whom the other cases need as fouler
    // or victim.
    const struct {
        const char* state;
        std::function<void()> begins;
    } cases[] = {
        {"Goal", [&] { match->SetGoalForTeam(TeamSide::Team1, nullptr); }},
        {"Throw In", [&] { match->SetThrowIn(TeamSide::Team2, 29, true); }},
        {"Goal Kick", [&] { match->SetGoalKick(TeamSide::Team1); }},
        {"Free Kick", [&] { match->SetFoul(FoulSentence::FoulYellowCard, Somebody(TeamSide::Team1), Somebody(TeamSide::Team2)); }},
        {"Penalty", [&] { match->SetPenaltyForTeam(FoulSentence::FoulNoCard, &Somebody(TeamSide::Team1), &Somebody(TeamSide::Team2)); }},
        {"Penalty", [&] { match->SetPenaltyForTeam(FoulSentence::FoulNoCard, &Somebody(TeamSide::Team2), &Somebody(TeamSide::Team1)); }},
        {"Expulsion", [&] { match->ExpulsePlayer(Somebody(TeamSide::Team2)); }},
    };
    for (const auto& [state, begins] : cases) {
        // Brings both back near the middle before each case, wherever the last one has left them.
        for (const TeamSide side : {TeamSide::Team1, TeamSide::Team2})
            Somebody(side).SetPosition({0, 0, side == TeamSide::Team1 ? -5.0f : -4.0f});
        begins();
        EXPECT_TRUE(Reaches(state, 1)) << state << " is not reached from " << State();
        EXPECT_TRUE(Reaches("Playing", 40)) << state << " has stopped in " << State();
        // Lets some play pass, so that the next interruption does not come in the first moment of
        // "Playing".
        Seconds(0.5);
    }
    EXPECT_FALSE(Somebody(TeamSide::Team2).IsPlayingInField());
}

TEST_F(SlowMatchFlowTest, WhoeverWasBeatenKicksOff) {
    LetComputerPlay();
    for (const TeamSide side : {TeamSide::Team1, TeamSide::Team2}) {
        match->SetGoalForTeam(side, &Somebody(side));
        ASSERT_TRUE(Reaches("Goal", 1));
        ASSERT_TRUE(Reaches("Re Kick Off", 40)) << State();
        // Asked while the kick-off still waits, so the first holder is whoever takes it and not
        // somebody who wins the ball later.
        EXPECT_EQ(NextHolder(), TeamManager::Instance()->GetTeam(OtherSide(side)));
        ASSERT_TRUE(Reaches("Playing", 40)) << State();
    }
}

TEST_F(SlowMatchFlowTest, ASecondYellowCardSendsHimOffForGood) {
    LetComputerPlay();
    for (const TeamSide side : {TeamSide::Team1, TeamSide::Team2}) {
        Team& team = *TeamManager::Instance()->GetTeam(side);
        // He has another place in the list than the victims. Otherwise the one sent off in the
        // first round would be the victim of the second.
        PlayerLogic &fouler = *team.GetPlayers()[3], &victim = Somebody(OtherSide(side));
        for (int card = 0; card < 2; ++card) {
            EXPECT_TRUE(fouler.IsPlayingInField());
            victim.SetPosition({0, 0, 3});
            match->SetFoul(FoulSentence::FoulYellowCard, victim, fouler);
            ASSERT_TRUE(Reaches("Free Kick", 1)) << State();
            ASSERT_TRUE(Reaches("Playing", 40)) << State();
        }
        EXPECT_FALSE(fouler.Owner().IsActive());
        // Orders the line-up that is already there. That puts every place in order again, and the
        // empty one must stay empty.
        team.SubstitutePlayers(Ids(team.GetPlayers()), Ids(team.GetAlternatePlayers()), team.GetGoalKeeper()->GetPlayerId());
        EXPECT_FALSE(fouler.Owner().IsActive()) << "nor does a change bring him back";
    }
}

TEST_F(SlowMatchFlowTest, WhatBreaksOffDoesNotStopTheMatch) {
    LetComputerPlay();
    PlayerLogic& scorer = Somebody(TeamSide::Team1);
    match->SetGoalForTeam(TeamSide::Team1, &scorer);
    ASSERT_TRUE(Reaches("Goal", 1));
    Seconds(3);   // he is seen by then
    // Cut short, he can no longer finish his celebration, so the state has to end without him.
    scorer.CancelAllActions(true);
    EXPECT_TRUE(Reaches("Playing", 40)) << "after a celebration: " << State();

    match->SetPenaltyForTeam(FoulSentence::FoulNoCard, &scorer, &Somebody(TeamSide::Team2));
    ASSERT_TRUE(Reaches("Penalty Kick", 10)) << State();
    Ball& ball = *Ball::Instance();
    // Waits until the ball is really on its way, because one that was not kicked yet would test
    // nothing.
    for (const double end = Clock::Now() + 20; ball.GetSpeed() < 5 && Clock::Now() < end;) Frames();
    ASSERT_EQ(State(), "Penalty Kick");
    // Set down where it is, the ball loses its speed and comes to rest before the goal. The
    // position is copied first, so that the ball isn't given a reference to its own place.
    ball.SetPosition(Vec3(ball.Position()), false);
    // Without his dive the keeper doesn't come to the ball either, so neither a goal nor a save
    // can end the penalty.
    TeamManager::Instance()->GetTeam2()->GetGoalKeeper()->CancelAllActions(true);
    EXPECT_TRUE(Reaches("Playing", 40)) << "after a ball that stopped short of the goal: " << State();
    EXPECT_EQ(NextHolder(), TeamManager::Instance()->GetTeam2()) << "their keeper goes on";
}

TEST_F(SlowMatchFlowTest, APenaltyThatTheHumanHasGuessedEndsInHisKeepersHands) {
    const PlayerLogic& keeper = *TeamManager::Instance()->GetTeam1()->GetGoalKeeper();
    // The rounds go on until all three columns were saved, with 30 tries as a limit, since the
    // column is not chosen by the test.
    std::set<int> saved;   // columns of the goal
    for (int i = 0; i < 30 && saved.size() < 3; ++i) {
        match->SetPenaltyForTeam(FoulSentence::FoulNoCard, &Somebody(TeamSide::Team2), &Somebody(TeamSide::Team1));
        ASSERT_TRUE(Reaches("Penalty Kick", 10)) << State();
        // This first press comes as soon as the state begins and must be ignored. The one after
        // 0.6 s is the guess.
        match->OnActionShootDown();
        EXPECT_FALSE(Somebody(TeamSide::Team2).Does(PlayerActionType::PenaltyKick)) << "he still taps at the banner";
        Seconds(0.6);
        match->OnActionShootDown();
        // Makes the catch certain, so that only the column differs from round to round.
        match->Board().Set(SMBlackBoardIds::willCatch, true);
        const int col = match->Board().GetInt(SMBlackBoardIds::selectedGoalColInt);
        for (const double end = Clock::Now() + 10; State() != "Penalty Miss" && Clock::Now() < end; Frames())
            if (keeper.HasBall()) saved.insert(col);
        ASSERT_EQ(State(), "Penalty Miss");
        // The miss has begun, and one frame later the ball must be out of his hands.
        Frames();
        EXPECT_FALSE(keeper.HasBall()) << "he celebrates with his hands free";
        match->OnCancel();
        ASSERT_TRUE(Reaches("Playing", 40)) << State();
    }
    EXPECT_EQ(saved, (std::set{static_cast<int>(GoalCol::Left), static_cast<int>(GoalCol::Middle), static_cast<int>(GoalCol::Right)}));
}

TEST_F(SlowMatchFlowTest, WhoLetsTheComputerKeepForAMomentFindsHisKeeperDiving) {
    Team& ours = *TeamManager::Instance()->GetTeam1();
    match->SetPenaltyForTeam(FoulSentence::FoulNoCard, &Somebody(TeamSide::Team2), &Somebody(TeamSide::Team1));
    ASSERT_TRUE(Reaches("Penalty Kick", 10)) << State();
    // The computer has the team for 1.6 s only, and the human presses nothing before or after. The
    // keeper must dive all the same with what was decided meanwhile.
    ours.SetControlledBy(TeamControlledBy::CPU);
    Seconds(1.6);
    ours.SetControlledBy(TeamControlledBy::Human);
    bool dives = false;
    for (const double end = Clock::Now() + 5; !dives && State() == "Penalty Kick" && Clock::Now() < end; Frames())
        dives = ours.GetGoalKeeper()->Does(PlayerActionType::GoalKeeperReaction);
    EXPECT_TRUE(dives);
}

TEST_F(SlowMatchFlowTest, AGamepadThatIsGoneTakesNoPenaltyAndTheNextPressChargesAnew) {
    const auto shoot = [this](bool down) {
        Input::Feed({.kind = Input::Signal::Kind::PadButton, .code = static_cast<int>(PadButton::X), .down = down});
        Seconds(0.3);
    };
    const PlayerLogic& shooter = Somebody(TeamSide::Team1);
    match->SetPenaltyForTeam(FoulSentence::FoulNoCard, &Somebody(TeamSide::Team1), nullptr);
    ASSERT_TRUE(Reaches("Penalty Kick", 10)) << State();
    Seconds(1);
    // Begins to charge the shot and leaves it unfinished: the pad goes before the button is
    // released.
    shoot(true);
    LosePad();
    Frames();
    EXPECT_TRUE(match->IsPaused());
    match->SetPause(false);
    // Play goes on for 2 s with the old press behind it, which must neither fill up nor count as
    // released.
    Seconds(2);
    EXPECT_FALSE(shooter.Does(PlayerActionType::PenaltyKick));
    // He holds the new press for 0.3 s without a kick, so nothing of the earlier charge was kept.
    shoot(true);
    EXPECT_FALSE(shooter.Does(PlayerActionType::PenaltyKick));
    shoot(false);
    EXPECT_TRUE(shooter.Does(PlayerActionType::PenaltyKick));
}

TEST_F(SlowMatchFlowTest, AGamepadLostInACelebrationPausesTheMatchAfterIt) {
    // A press first makes the pad the device in use, so that its loss matters.
    Input::Feed({.kind = Input::Signal::Kind::PadButton, .code = static_cast<int>(PadButton::A), .down = true});
    match->SetGoalForTeam(TeamSide::Team1, nullptr);
    Seconds(1);
    LosePad();
    Seconds(1);
    EXPECT_FALSE(match->IsPaused());
    // Skipping the celebration leads straight to the kick-off, past the replay, because the pause
    // is still owed. With the pad back in time the replay is shown, as the next test has it.
    match->OnCancel();
    EXPECT_TRUE(Reaches("Re Kick Off", 1)) << State();
    EXPECT_TRUE(match->IsPaused());
}

TEST_F(SlowMatchFlowTest, AGamepadThatIsBackBeforeTheReplayIsNotMissed) {
    using Kind = Input::Signal::Kind;
    const auto feed = [this](Kind kind) {
        Input::Feed({.kind = kind, .code = static_cast<int>(PadButton::LeftShoulder), .down = kind == Kind::PadButton});
        Seconds(0.5);
    };
    feed(Kind::PadButton);
    match->SetGoalForTeam(TeamSide::Team1, nullptr);
    Seconds(0.5);
    // A press from the pad is enough to show that it is back, and the pause that was owed is
    // dropped.
    feed(Kind::PadGone), feed(Kind::PadButton);
    match->OnCancel();
    EXPECT_TRUE(Reaches("Replay", 1)) << State();
    Frames(5);
    EXPECT_EQ(State(), "Replay");
}

TEST_F(SlowMatchFlowTest, AfterAPauseAFreeKickIsStillOurs) {
    PlayerLogic& taker = Somebody(TeamSide::Team1);
    taker.SetPosition({0, 0, -5});
    match->SetFoul(FoulSentence::FoulNoCard, taker, Somebody(TeamSide::Team2));
    ASSERT_TRUE(Reaches("Free Kick", 1)) << State();
    Seconds(3);
    // A shot is being charged when the pause comes, and it too must be gone afterwards.
    match->OnActionShootDown();
    Frames(5);
    match->SetPause(true);
    Frames();
    match->SetPause(false);
    Frames();
    // A release without its press, as it arrives when a menu was closed with the same button. Half
    // a second later the kick must still be ours to take.
    match->OnActionPassUp();
    Seconds(0.5);
    EXPECT_EQ(State(), "Free Kick") << "it was a menu's button that he let go";
    // A fresh press works at once, with no frame in between.
    match->OnActionPassDown();
    EXPECT_TRUE(taker.Does(PlayerActionType::PassBall));
    EXPECT_TRUE(Reaches("Playing", 0.5)) << State();
    EXPECT_EQ(NextHolder(), taker.GetTeam());
}

TEST_F(SlowMatchFlowTest, NoGoalCountsWhilePlayIsInterrupted) {
    const std::function<void()> cases[] = {
        [&] { match->SetPenaltyForTeam(FoulSentence::FoulNoCard, &Somebody(TeamSide::Team1), nullptr); },
        [&] { match->SetThrowIn(TeamSide::Team1, 10, true); },
    };
    for (const auto& interrupt : cases) {
        interrupt();
        Frames(2);
        const std::string state = State();
        // Beyond the goal line and below the bar, where it would be a goal in open play.
        Ball::Instance()->TelePort({0, 1, -31});
        Seconds(1);
        EXPECT_EQ(Scoreboard::Instance()->GetTeam1Score(), 0) << state;
        // Back on the pitch before play resumes, since a ball behind the line would count then.
        Ball::Instance()->TelePort({0, 1, 5});
        Frames(2);
        match->Owner().Get<StateMachineOwner>()->GoTo("Playing");
        Frames(2);
    }
}

TEST_F(SlowMatchFlowTest, AKeeperFinishesHisDiveBeforeHeCelebratesASave) {
    LetComputerPlay();
    const PlayerLogic& keeper = *TeamManager::Instance()->GetTeam1()->GetGoalKeeper();
    // Whether the keeper guesses right is left to the computer, so penalties are repeated until
    // one is held. Those that are not are played out, because the next has to begin from play.
    for (int i = 0; i < 30; ++i) {
        match->SetPenaltyForTeam(FoulSentence::FoulNoCard, &Somebody(TeamSide::Team2), &Somebody(TeamSide::Team1));
        ASSERT_TRUE(Reaches("Penalty Kick", 10)) << State();
        while (State() == "Penalty Kick") Frames();
        if (keeper.HasBall()) break;
        ASSERT_TRUE(Reaches("Playing", 60)) << State();
    }
    // Just after the save he still holds the ball and is still diving; two seconds later he has
    // let go of it and cheers.
    Frames(2);
    EXPECT_TRUE(keeper.HasBall() && keeper.IsReacting());
    Seconds(2);
    EXPECT_TRUE(!keeper.HasBall() && keeper.Does(PlayerActionType::Celebrate));
}

TEST_F(SlowMatchFlowTest, TheComputerGoesOnWhereTheHumanLeavesIt) {
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"Re Kick Off", [&] { match->Owner().Get<StateMachineOwner>()->GoTo("Re Kick Off"); }},
        {"Throw In", [&] { match->SetThrowIn(TeamSide::Team1, 9, true); }},
        {"Free Kick", [&] { match->SetFoul(FoulSentence::FoulNoCard, Somebody(TeamSide::Team1), Somebody(TeamSide::Team2)); }},
        {"Penalty", [&] { match->SetPenaltyForTeam(FoulSentence::FoulNoCard, &Somebody(TeamSide::Team1), nullptr); }},
    };
    Team& ours = *TeamManager::Instance()->GetTeam1();
    for (const auto& [state, begins] : cases) {
        Somebody(TeamSide::Team1).SetPosition({0, 0, -5});
        begins();
        ASSERT_TRUE(Reaches(state, 1)) << state;
        // Eight seconds without a press show that the state waits. The computer then has to take
        // over in the middle of it, not just when it begins.
        Seconds(8);
        EXPECT_NE(State(), "Playing") << state << " waits for the human";
        ours.SetControlledBy(TeamControlledBy::CPU);
        EXPECT_TRUE(Reaches("Playing", 40)) << state << " has stopped in " << State();
        ours.SetControlledBy(TeamControlledBy::Human);
    }
}

TEST_F(SlowMatchFlowTest, WhoeverLeadsCannotWaitForTheEndWithTheBallInHisKeepersHands) {
    PlayerLogic& keeper = *TeamManager::Instance()->GetTeam1()->GetGoalKeeper();
    Ball::Instance()->SetPlayerOwner(&keeper, true);
    // The limit lies between 5 and 7.5 s, as the later checks show. These 3 s would push the next
    // hold past it if they were counted, so the short pass to a mate must start the time anew.
    Seconds(3);
    Ball::Instance()->SetPlayerOwner(&Somebody(TeamSide::Team1), true);   // each time he has as long
    Seconds(0.1);
    Ball::Instance()->SetPlayerOwner(&keeper, true);
    Seconds(5);
    EXPECT_TRUE(keeper.HasBall()) << "there is time to look";
    Seconds(2.5);
    EXPECT_FALSE(keeper.HasBall());

    // Now he takes small steps to either side, one each second. They must not start the time anew,
    // so the ball has to go after 6 to 8 seconds; 20 ends the loop if it never does.
    Ball::Instance()->SetPlayerOwner(&keeper, true);
    int seconds = 0;
    for (; keeper.HasBall() && seconds < 20; ++seconds) {
        SendRivalsAway();
        match->OnMove({seconds % 2 ? 1 : -1, 0});
        Seconds(1);
    }
    EXPECT_GT(seconds, 5);
    EXPECT_LT(seconds, 9) << "nor in small steps";
}

TEST_F(SlowMatchFlowTest, AKeeperOutsideHisAreaPassesWhenHeWants) {
    PlayerLogic& keeper = *TeamManager::Instance()->GetTeam1()->GetGoalKeeper();
    // Without rivals nobody can take the ball from him, so only the rule can make him lose it.
    TeamManager::Instance()->GetTeam2()->ForAll([](PlayerLogic& rival) { rival.HidePlayer(); });
    const auto keep = [&](float z, double seconds) {
        keeper.SetPosition({0, 0, z});
        Seconds(seconds);
    };
    Ball::Instance()->SetPlayerOwner(&keeper, true);
    // z = 10 is outside his area, where even 9 s cost him nothing.
    keep(10, 9);
    EXPECT_TRUE(keeper.HasBall());
    // Five times a second at home and a second outside. The time at home adds up to 5 s, still
    // under the limit, and the 3 s that follow bring it to 8 and over.
    for (int i = 0; i < 5; ++i) keep(27, 1), keep(10, 1);
    EXPECT_TRUE(keeper.HasBall());
    keep(27, 3);
    EXPECT_FALSE(keeper.HasBall()) << "who steps out for a moment has no longer at home";
}

TEST_F(SlowMatchFlowTest, WithAFullMeterAShotIsASuperKick) {
    Team& ours = *TeamManager::Instance()->GetTeam1();
    PlayerLogic& kicker = Somebody(TeamSide::Team1);
    Ball::Instance()->SetPlayerOwner(&kicker, true);
    Frames();
    // One point is enough to fill the meter, which turns the next shot into the special one.
    ours.GetTeamActionManager()->AddPoints(1);
    match->OnActionShootDown();
    Frames(5);
    match->OnActionShootUp();
    EXPECT_TRUE(kicker.IsInSpecialKick());
    EXPECT_TRUE(SpecialKickManager::Instance()->IsInActionMode()) << "it is filmed";
    // The kick uses up what was in the meter, so the shot after it is a plain one again.
    EXPECT_FALSE(ours.GetTeamActionManager()->IsComplete());
    EXPECT_TRUE(kicker.Owner().GetBelow<ParticleSystem>()) << "he burns";
    while (kicker.IsInSpecialKick()) Frames();
    EXPECT_FALSE(kicker.Owner().GetBelow<ParticleSystem>()) << "no longer than he kicks";
}

TEST_F(SlowMatchFlowTest, SubstitutesTakeThePlacesOfTheUnfit) {
    ComponentType::Register<DateTimeManager>();
    // The scene was loaded without it, and it has to be there before the first injury is set.
    Make("<Object><DateTimeManager/></Object>");
    InjuriesMasterList::Instance().ReadMasterList(nullptr, true, {});
    Team& ours = *TeamManager::Instance()->GetTeam1();
    // Gives who comes and who goes, by id; an empty first one means that no change was made.
    EXPECT_EQ(ours.AutoSubstitutePlayers().first, "") << "all are fit";
    // The one on the bench takes exactly his place in the list, and he himself leaves the pitch.
    PlayerLogic& hurt = *ours.GetPlayerByIdx(1);
    hurt.GetPlayerData()->SetInjury(1);
    const auto [comes, goes] = ours.AutoSubstitutePlayers();
    EXPECT_EQ(goes, hurt.GetPlayerId());
    EXPECT_EQ(ours.GetPlayerByIdx(1)->GetPlayerId(), comes);
    EXPECT_TRUE(ours.GetPlayerByIdx(1)->Owner().IsActive());
    EXPECT_FALSE(hurt.Owner().IsActive());

    // Keeper and first field player change places: both get other bodies, and the ball stays on the pitch. The computer plays.
    auto field = Ids(ours.GetPlayers());
    std::string keeper = ours.GetGoalKeeper()->GetPlayerId();
    // Only the two ids change places in the order; the lists keep their lengths.
    std::swap(field[0], keeper);
    const Vec3 place = ours.GetGoalKeeper()->Position();
    ours.SetControlledBy(TeamControlledBy::CPU);
    // The ball is with the one who becomes keeper. His old body goes, so the ball must be left
    // loose on the pitch instead of leaving with it.
    Ball::Instance()->SetPlayerOwner(ours.GetPlayerByIdx(0), true);
    ours.SubstitutePlayers(field, Ids(ours.GetAlternatePlayers()), keeper);
    EXPECT_TRUE(Ball::Instance()->IsLoose());
    // The former keeper is now first in the field list, and he still stands where he kept goal.
    EXPECT_LT(glm::distance(ours.GetPlayerByIdx(0)->Position(), place), 0.1f);
    EXPECT_TRUE(ours.GetPlayerByIdx(0)->Owner().Child("Selector")) << "he is still the human's";
    Frames(2);
    EXPECT_EQ(ours.GetGoalKeeper()->GetPlayerId(), keeper);
    EXPECT_TRUE(ours.GetGoalKeeper()->IsGoalKeeper());
    EXPECT_EQ(Ids(ours.GetPlayers()), field);
    EXPECT_FALSE(ours.GetPlayerByIdx(0)->IsGoalKeeper());

    // The first of the field takes the place of the second, who leaves; and their keeper's substitute is in his goal at once.
    auto bench = Ids(ours.GetAlternatePlayers());
    const Vec3 left = ours.GetPlayerByIdx(1)->Position();
    // With field A, B, bench G, X and keeper K, this makes the field X, A, the bench K, B and the
    // keeper G. A only moves to another place in the list, X is new, and B and K leave.
    std::swap(field[0], field[1]), std::swap(field[0], bench[1]), std::swap(keeper, bench[0]);
    ASSERT_TRUE(ours.GetPlayerById(keeper)->IsGoalKeeper());
    ours.SubstitutePlayers(field, bench, keeper);
    // The newcomer stands where the one who left has stood. At the place of whoever was first
    // before him, that player still stands.
    EXPECT_LT(glm::distance(ours.GetPlayerByIdx(0)->Position(), left), 0.1f) << "else two stand on one spot";
    EXPECT_GT(ours.GetGoalKeeper()->Position().z, 20);
}

TEST_F(SlowMatchFlowTest, NobodyComesOnForWhoWasSentOff) {
    const Team& ours = *TeamManager::Instance()->GetTeam1();
    // Only the card is set, without the expulsion of a real foul, so the substitution itself has
    // to respect it.
    ours.GetPlayerByIdx(3)->SetRedCard();
    auto &field = StartMatchInfo::playersSubstitution, &bench = StartMatchInfo::alternatePlayersSubstitution;
    // Two changes are ordered: one for the place of the player with the red card, and one for the
    // healthy player after him.
    std::swap(field[3], bench[1]), std::swap(field[4], bench[2]);
    // Taken before the change, and then only the fifth place is replaced; the order for the fourth
    // must be dropped.
    auto expected = Ids(ours.GetPlayers());
    expected[4] = field[4];
    match->mustDoSubstitution = true;
    match->Owner().Get<StateMachineOwner>()->GoTo("Substitution");
    ASSERT_TRUE(Reaches("Re Kick Off", 4)) << State();
    EXPECT_EQ(Ids(ours.GetPlayers()), expected);
    EXPECT_EQ(field, expected) << "later changes begin from there";
    EXPECT_FALSE(ours.GetPlayerByIdx(3)->Owner().IsActive());
}

TEST_F(SlowMatchFlowTest, AfterAPauseAnOrderedChangeWaitsForTheBall) {
    // Slow motion is running when the pause comes, so that there is a scale other than 1 to give
    // back.
    Clock::SetScale(0.5f);
    match->mustDoSubstitution = true;
    // The change is ordered while a rival has the ball, and may not be made until our side has it
    // in a quiet place.
    Ball::Instance()->SetPlayerOwner(&Somebody(TeamSide::Team2), true);
    match->SetPause(true);
    match->SetTimeScale(0.5f);
    EXPECT_EQ(Clock::Scale(), 0) << "whatever a state that begins meanwhile wants";
    match->SetPause(false);
    EXPECT_EQ(Clock::Scale(), 0.5f) << "slow motion goes on";
    Frames(2);
    EXPECT_EQ(State(), "Playing");
    // The ball is taken from everybody before he is moved and given to him last, so that no old
    // action or rival decides who has it. Six frames give the state time to react.
    const auto hasBallAt = [&](float z) {
        SendRivalsAway();
        Ball::Instance()->SetPlayerOwner(nullptr, true);
        Somebody(TeamSide::Team1).CancelAllActions(true);
        Somebody(TeamSide::Team1).SetPosition({0, 0, z});
        Ball::Instance()->SetPlayerOwner(&Somebody(TeamSide::Team1), true);
        Frames(6);
    };
    hasBallAt(5);
    EXPECT_EQ(State(), "Playing") << "an attack goes on";
    // Deep in our own half nothing is lost by stopping, so the change is made there.
    hasBallAt(25);
    EXPECT_EQ(State(), "Substitution");

    // Whoever changes back at once plays on first.
    ASSERT_TRUE(Reaches("Playing", 10));
    match->mustDoSubstitution = true;
    // Play has just begun again, and the ball is kept where a change would be allowed. It still
    // has to wait about 9 s, and the 12 s limit ends the loop if it never comes.
    const double since = Clock::Now();
    while (State() == "Playing" && Clock::Now() < since + 12) hasBallAt(25);
    EXPECT_EQ(State(), "Substitution");
    EXPECT_GT(Clock::Now(), since + 8.9);
}

TEST_F(SlowMatchFlowTest, AChangeOrderedBeforeAKickOffIsMadeFirst) {
    // Asked anew each time, because the change puts somebody else at the ball.
    const auto kicker = [] { return TeamManager::Instance()->GetControlledPlayer(); };
    match->Owner().Get<StateMachineOwner>()->GoTo("Re Kick Off");
    Frames(2);
    match->SetPause(true);
    auto& field = StartMatchInfo::playersSubstitution;
    std::string& comes = StartMatchInfo::alternatePlayersSubstitution[1];
    // The one who would kick off is replaced himself, the hardest case: the ball has to find its
    // new taker.
    std::swap(*std::ranges::find(field, kicker()->GetPlayerId()), comes);
    match->mustDoSubstitution = true;
    Seconds(1);
    ASSERT_EQ(State(), "Re Kick Off") << "the pause goes on";
    match->SetPause(false);
    ASSERT_TRUE(Reaches("Substitution", 0.5)) << State();
    ASSERT_TRUE(Reaches("Re Kick Off", 3)) << State();
    Frames(2);
    ASSERT_TRUE(kicker() && kicker()->HasBall());
    // Found once in the list, which shows that the newcomer doesn't stand twice in the team.
    EXPECT_EQ(std::ranges::count(field, kicker()->GetPlayerId()), 1);
    for (const auto& player : TeamManager::Instance()->GetTeam1()->GetPlayers())
        EXPECT_TRUE(player->Owner().Child("Selector")->IsActive()) << player->GetName();
    // He got the ball by being placed at it. A pass would have entered the statistics.
    EXPECT_TRUE(MatchStatistics::Instance().GetMatchActions(MatchActionTypes::PASS).empty()) << "nobody passed to who came on";
    match->OnActionPassDown();
    ASSERT_TRUE(Reaches("Playing", 0.5));
    // Play continues with our side at the ball, when a change still on order could be made.
    kicker()->StartAction_PassBall(&Somebody(TeamSide::Team1), PassType::Ground, true);
    Seconds(1.5);
    EXPECT_EQ(State(), "Playing") << "it was made once";
}

TEST_F(SlowMatchFlowTest, WhoIsHurtIsMarkedAgainAfterAGoal) {
    ComponentType::Register<DateTimeManager>();
    Make("<Object><DateTimeManager/></Object>");
    InjuriesMasterList::Instance().ReadMasterList(nullptr, true, {});
    PlayerLogic& hurt = Somebody(TeamSide::Team1);
    // Asks for the icon's own switch, whatever the objects above it say.
    const auto isMarked = [&] { return hurt.UI()->injuryIcon->Owner().IsActiveSelf(); };
    hurt.GetPlayerData()->SetInjury(1);
    Frames(2);
    EXPECT_TRUE(isMarked());
    match->SetGoalForTeam(TeamSide::Team1, nullptr);
    Seconds(1);
    EXPECT_FALSE(isMarked()) << "nobody wants to see that in a celebration";
    // Jumps over the rest of the celebration; the mark has to come back with the kick-off.
    match->Owner().Get<StateMachineOwner>()->GoTo("Re Kick Off");
    Frames(2);
    EXPECT_TRUE(isMarked());
}

TEST_F(SlowMatchFlowTest, WhoeverComesInPlaysAsHisPlaceWantsIt) {
    ComponentType::Register<DateTimeManager>();
    Make("<Object><DateTimeManager/></Object>");
    InjuriesMasterList::Instance().ReadMasterList(nullptr, true, {});
    // The graph by which he acts. Comparing it before and after a change shows which role he
    // plays, whatever his own type.
    const auto mind = [](const PlayerLogic* player) { return player->Owner().Get<BehaviourTreeOwner>()->graph; };
    const auto keepsGoal = [](const PlayerLogic& player) { return player.GetPlayerType() == PlayerType::Gk; };
    for (Team* team : {TeamManager::Instance()->GetTeam1(), TeamManager::Instance()->GetTeam2()}) {
        const auto keepers = mind(team->GetGoalKeeper()), others = mind(team->GetPlayerByIdx(2));
        // Leaves only the reserves fit whom the next step should choose from.
        const auto hurtReserves = [&](auto whom) {
            for (const auto& reserve : team->GetAlternatePlayers())
                if (whom(*reserve)) reserve->GetPlayerData()->SetInjury(1);
        };
        const auto kind = [](const auto& player) { return player->GetPlayerType(); };
        // The search gives a place in the list and that holds a pointer, hence two stars.
        PlayerLogic& midfielder = **std::ranges::find(team->GetPlayers(), PlayerType::Mid, kind);
        const int place = midfielder.GetPlayerIndex();
        midfielder.GetPlayerData()->SetInjury(1);
        ASSERT_EQ(team->AutoSubstitutePlayers().second, midfielder.GetPlayerId());
        EXPECT_FALSE(keepsGoal(*team->GetPlayerByIdx(place))) << "others were there";

        // In need a field player keeps goal, and a keeper runs. Each is still himself.
        hurtReserves(keepsGoal);
        const auto keeper = team->GetGoalKeeper()->GetPlayerData();
        // All keepers on the bench are hurt, so a field player has to go into the goal, and he
        // must act by the keeper's graph.
        keeper->SetInjury(1);
        ASSERT_EQ(team->AutoSubstitutePlayers().second, keeper->playerId);
        EXPECT_EQ(mind(team->GetGoalKeeper()), keepers);

        hurtReserves([](const PlayerLogic&) { return true; });
        // The first keeper sits on the bench since his change and was hurt along with the others.
        // Healed after that, he is the only fit reserve and has to come on as a field player.
        keeper->ClearInjury();
        team->GetPlayerByIdx(2)->GetPlayerData()->SetInjury(1);
        ASSERT_EQ(team->AutoSubstitutePlayers().first, keeper->playerId);
        EXPECT_EQ(mind(team->GetPlayerByIdx(2)), others);
        // He plays by the graph of his new place but keeps his own data, that is, he is still the
        // same person.
        EXPECT_EQ(team->GetPlayerByIdx(2)->GetPlayerData(), keeper);
        EXPECT_TRUE(team->GetPlayerByIdx(2)->Owner().IsActive());
    }
}

TEST_F(SlowMatchFlowTest, AWonDuelIsSeenFromNearByForAMoment) {
    PlayerLogic &thief = Somebody(TeamSide::Team1), &victim = Somebody(TeamSide::Team2);
    for (const TeamSide side : {TeamSide::Team1, TeamSide::Team2})   // nobody else's duels move the picture
        TeamManager::Instance()->GetTeam(side)->ForAll([&](PlayerLogic& player) {
            if (&player != &thief && &player != &victim) player.HidePlayer();
        });
    // A wide gap in level, so that the steal succeeds.
    thief.GetPlayerData()->absLevel = 54;
    victim.GetPlayerData()->absLevel = 1;
    victim.SetPosition({0, 0, 4});
    thief.SetPosition({0, 0, 5});
    Ball::Instance()->SetPlayerOwner(&victim, true);
    TeamManager::Instance()->SetControlledPlayer(&thief, false);
    thief.StartAction_AttemptSteal(true);
    Seconds(0.4);
    ASSERT_TRUE(thief.HasBall());
    // Gone after the duel, so that he cannot fight for the ball again and bring the camera back.
    victim.HidePlayer();
    EXPECT_EQ(GameCamera::Instance()->GetCameraMode(), GameCameraMode::CloseUp);
    Seconds(3);
    EXPECT_EQ(GameCamera::Instance()->GetCameraMode(), GameCameraMode::Normal);
}

TEST_F(SlowMatchFlowTest, AReplayShowsWhatHasBeen) {
    Seconds(2);
    const PlayerLogic& player = Somebody(TeamSide::Team1);
    // Two seconds into play, a moment that the replay has to find again below.
    const Vec3 then = player.Position(), ballThen = Ball::Instance()->Position();
    Seconds(2);
    match->SetGoalForTeam(TeamSide::Team1, nullptr);
    ASSERT_TRUE(Reaches("Goal", 1));
    Seconds(0.4);
    // At 0.4 s after the goal a tap is ignored, at 0.6 s it skips the celebration.
    match->OnTapDown({});
    EXPECT_EQ(State(), "Goal") << "a tap that was meant for play";
    Seconds(0.2);
    match->OnTapDown({});
    ASSERT_TRUE(Reaches("Replay", 1));
    EXPECT_TRUE(match->IsControlledByReplay());

    match->PausePlayback();
    // About 4.65 s are recorded by now: 2 and 2 before the goal, 0.6 after it and a few frames.
    // Two of them lead back to the moment that was kept. The playback is paused first, so that it
    // doesn't run on from there.
    match->MoveCursorToNormalizedTime(2 / 4.65f);
    Frames(2);
    EXPECT_LT(glm::distance(player.Position(), then), 0.5f);
    EXPECT_LT(glm::distance(Ball::Instance()->Position(), ballThen), 1);
    match->StartPlayback();
    EXPECT_TRUE(Reaches("Re Kick Off", 6)) << "it ends by itself";
    EXPECT_TRUE(match->IsControlledByPlayer());
}

TEST_F(SlowMatchFlowTest, AReplayRunsInRealTimeAtAnyFrameRate) {
    Seconds(4);
    match->SetGoalForTeam(TeamSide::Team1, nullptr);
    ASSERT_TRUE(Reaches("Replay", 20));
    float wanted = 0;
    // 60 comes first because it sets what the others are measured by.
    for (const int rate : {60, 20, 144}) {
        // One frame at the new rate before the measuring starts, so that none of the old length is
        // counted.
        RunEngineFrame(1.0 / rate);
        const float before = match->GetPlaybackNormalizedTime();
        for (int i = 0; i < rate; ++i) RunEngineFrame(1.0 / rate);
        const float shown = match->GetPlaybackNormalizedTime() - before;
        if (rate == 60) wanted = shown;
        EXPECT_NEAR(shown, wanted, 0.1f * wanted) << rate;
    }
    // If the replay stood still, all three rates would agree at 0.
    EXPECT_GT(wanted, 0);
}

TEST_F(SlowMatchFlowTest, AReplayEndsByAnyFingerAndTheThumbSteersOn) {
    // Presses or moves a finger but doesn't lift it, so the thumb is down from before the goal
    // until the end.
    const auto touch = [this](int finger, Vec2 place) {
        Input::Feed({.kind = Input::Signal::Kind::Touch, .code = finger, .down = true, .position = place, .value = 1});
        Frames(2);
    };
    touch(0, {200, 230});
    touch(0, {200, 300});
    match->SetGoalForTeam(TeamSide::Team1, &Somebody(TeamSide::Team1));
    ASSERT_TRUE(Reaches("Replay", 20));
    Frames();
    touch(1, {540, 600});
    EXPECT_TRUE(Reaches("Re Kick Off", 0.5)) << State();
    // The second finger has ended the replay, but steering must still belong to the first, which
    // never left.
    const auto& thumb = InputManager::Instance()->GetPointer();
    EXPECT_TRUE(thumb.held && thumb.finger == 0);
}

TEST_F(SlowMatchFlowTest, AScorerWhoHasCheeredAtOnceIsStillSeen) {
    match->SetGoalForTeam(TeamSide::Team1, &Somebody(TeamSide::Team1));
    ASSERT_TRUE(Reaches("Goal", 1));
    Seconds(1);
    // Reported after 1 s, which is too soon: at 2.2 s the state must be the same. The report that
    // comes then is obeyed.
    Post(EvnGoalCelebrationIsOver::notifier);
    Seconds(1.2);
    EXPECT_EQ(State(), "Goal");
    Post(EvnGoalCelebrationIsOver::notifier);
    EXPECT_TRUE(Reaches("Replay", 0.5)) << State();
}

TEST_F(SlowMatchFlowTest, AScorerIsSeenWholeAndLitAndTheBeatenLeaveHim) {
    LetComputerPlay();
    int hidden = 0, cut = 0, dark = 0, beaten = 0, frames = 0;
    // Goals from near and far, from the middle and both sides. Those of the second team lie at
    // positive z, since it attacks the other way.
    const std::pair<TeamSide, Vec3> goals[] = {{TeamSide::Team1, {-6, 0, -12}},
                                               {TeamSide::Team1, {8, 0, -27}},
                                               {TeamSide::Team1, {2, 0, 3}},
                                               {TeamSide::Team2, {9, 0, 26}},
                                               {TeamSide::Team2, {-6, 0, 12}}};
    for (const auto& [side, from] : goals) {
        PlayerLogic& scorer = Somebody(side);
        float aside = -9;
        // Puts the mates in a row 3 units off, at x = -6.5, -4 and so on in steps of 2.5. The
        // scorer is placed after them, since he is one of the row.
        for (const auto& mate : scorer.GetTeam()->GetPlayers()) mate->SetPosition({aside += 2.5f, 0, from.z + 3});
        scorer.SetPosition(from);
        match->SetGoalForTeam(side, &scorer);
        ASSERT_TRUE(Reaches("Goal", 1));
        // Measuring starts once the celebration has found its picture.
        Seconds(2.2);
        for (; State() == "Goal"; ++frames, Frames()) {
            const Vec3 view = GameCamera::Instance()->GetCelebrationCamTransform()->Position() - scorer.Position();
            // Flattened to the ground, the direction from the scorer to the camera, along which
            // nobody may stand.
            const Vec3 towards = glm::normalize(Vec3(view.x, 0, view.z));
            const Camera& camera = *GameCamera::Instance()->GetCamera();
            // Cut means that his feet are in the lowest tenth of the picture or a point 2 above
            // them is higher than 78 percent.
            cut += camera.WorldToViewport(scorer.Position()).y < 0.1f ||
                   camera.WorldToViewport(scorer.Position() + Vec3(0, 2, 0)).y > 0.78f;   // the score lies above
            // The sun's forward is the way its light goes. Whoever looks the same way has it in
            // his back and his face in the shade.
            dark += glm::dot(scorer.Owner().Forward(), SunLight::Current()->Owner().Forward()) > 0;
            for (const auto& player : scorer.GetOpposingTeam()->GetPlayers())
                beaten += glm::distance(player->Position(), scorer.Position()) < 6;
            for (const Team* team : {TeamManager::Instance()->GetTeam1(), TeamManager::Instance()->GetTeam2()})
                for (const auto& player : team->GetPlayers()) {
                    const Vec3 away = player->Position() - scorer.Position();
                    // How far somebody stands towards the camera. More than 0.7 ahead and less
                    // than 0.6 off the line hides the scorer: 2 ahead and 0.5 aside counts, 2
                    // ahead and 1 aside doesn't.
                    const float before = glm::dot(away, towards);
                    hidden += player != &scorer && before > 0.7f && glm::length(away - towards * before) < 0.6f;
                }
        }
        ASSERT_TRUE(Reaches("Playing", 40));
    }
    // The counters below would also be 0 if the loop had seen hardly anything.
    EXPECT_GT(frames, 60);
    EXPECT_EQ(hidden, 0) << "of " << frames << " frames";
    EXPECT_EQ(cut, 0);
    EXPECT_EQ(dark, 0);
    EXPECT_EQ(beaten, 0);
}

TEST_F(SlowMatchFlowTest, ATapOrAButtonEndsTheCelebrationOfACup) {
    using Kind = Input::Signal::Kind;
    match->SetTimeOver();
    for (const auto& [kind, code] :
         {std::pair{Kind::Touch, 0}, {Kind::Key, static_cast<int>(Key::S)}, {Kind::PadButton, static_cast<int>(PadButton::A)}}) {
        // Press and release arrive together, without a frame between them.
        const auto press = [&] {
            for (const bool down : {true, false})
                Input::Feed({.kind = kind, .code = code, .down = down, .position = {375, 600}, .value = 1});
        };
        match->Owner().Get<StateMachineOwner>()->GoTo("Champions");
        Seconds(1);
        EXPECT_TRUE(FindObject("God_ray_01")) << "light on whoever lifts it";
        // One second after it began the press is too early, and it must not be remembered either.
        // The same press 2 s later ends the celebration.
        press();
        Seconds(2);
        EXPECT_EQ(State(), "Champions") << "it has only begun";
        press();
        EXPECT_TRUE(Reaches("Way Out", 1)) << code;
        ExpectLogged("There is no cup");   // in a match without one
    }
}

TEST_F(SlowMatchFlowTest, AMatchEndsOnceWhereverItIsGivenUp) {
    // Has to listen before the match is over, and must count one end although SetTimeOver is
    // called twice.
    auto& ear = Object::Create("Ear").Add<TimeEar>();
    Listen<EvnTimeOver, &TimeEar::OnTimeOver>(ear);
    match->SetGoalForTeam(TeamSide::Team2, nullptr);
    ASSERT_TRUE(Reaches("Goal", 1));
    // Three times the speed, as when the computer plays fast, has to be back at 1 on the way out.
    Clock::SetScale(3);
    match->SetTimeOver();
    match->SetTimeOver();
    EXPECT_TRUE(Reaches("Way Out", 5)) << "after the last whistle";
    EXPECT_EQ(Clock::Scale(), 1) << "the result is not shown in a hurry";
    Seconds(2);
    EXPECT_EQ(State(), "Way Out");
    EXPECT_EQ(ear.ends, 1);
    // The goal was still being celebrated when the match was given up, and it counts in the
    // result.
    EXPECT_EQ(StartMatchInfo::goalsTeam2, 1);
}

}   // namespace
}   // namespace korvanta
