/*
 * Feeds touches, keys and game time into the match, and checks which actions it hears and what
 * players and ball then do. Tests of the hands install a Listener as the current state, which
 * turns the calls it gets into words that are compared as one string. Tests of play call
 * BeginPlay, which creates the real Playing state, and then speak to its handlers, to the match or
 * to the input. Since no graph runs that state, PassTime has to update it after every frame. HUD
 * parts exist only once a test activates them, and they need a few frames before their places are
 * asked for.
 */
#include "game/match/hud/controls.h"
#include "engine/canvas/canvas.h"
#include "engine/graph/blackboard.h"
#include "engine/graph/graph_owner.h"
#include "engine/graph/task.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "game/app/register.h"
#include "game/career/register.h"
#include "game/identity/register.h"
#include "game/match/flow/states/aimed_shot.h"
#include "game/match/hud/input_manager.h"
#include "game/match/hud/notifications.h"
#include "game/match/hud/shot_meters.h"
#include "game/progress/register.h"
#include "game/squad/register.h"
#include "game/store/register.h"
#include "game/tools/register.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/register.h"
#include "tests/game/match/match_test.h"

namespace korvanta {
namespace {

// Writes down what the match hears; moves only when their direction changes.
struct Listener final : KrvActionTask {
    // Tests change the type in place, so that one listener can stand for several states.
    MatchStateType GetStateType() const override { return type; }
    // The default of 0 has already passed, so a listener hears everything until a test sets a
    // later moment.
    float DeafSeconds() const override { return deafUntil; }
    // The longer axis decides, and a tie or a zero vector falls to the vertical one. Signs are
    // those of the field and not of the screen: the camera looks along -z, so a pull to the right
    // has a negative x and a pull upwards a negative y.
    void OnMove(Vec2 way) override {
        const std::string word = std::abs(way.x) > std::abs(way.y) ? (way.x < 0 ? "right" : "left") : way.y < 0 ? "up" : "down";
        // A held thumb may report the same direction again and again, and exchange lets only a
        // change through. The last word outlives the touch, so a test that expects the same
        // direction twice has to clear lastWay in between.
        if (std::exchange(lastWay, word) != word) Hear(word);
    }
    // Judges the two points on the field and not the way on the screen. A swipe that covers 3
    // units or less becomes another word, so the expected strings check its length as well.
    void OnSwipe(Vec2, Vec3 from, Vec3 to) override { Hear(glm::distance(from, to) > 3 ? "swipe" : "short swipe"); }
    void OnDualTap() override { Hear("two"); }
    void OnTapDown(Vec2) override { Hear("tap"); }
    void OnActionPassDown() override { Hear("pass"); }
    // Without a board only the word is kept. With one, the press is also noted there, and
    // IsPressOver can later tell whether it still lasts.
    void OnActionShootDown() override {
        Hear("shoot");
        if (board) NotePress(*board);
    }
    void OnActionShootUp() override { Hear("kick"); }
    void OnTackleDown() override { Hear("tackle"); }
    // Joins the words with single spaces and none in front, so that one comparison checks the
    // calls, their order and that nothing else came.
    void Hear(const std::string& word) { heard += heard.empty() ? word : " " + word; }
    MatchStateType type = MatchStateType::Playing;
    float deafUntil = 0;   // of the game's clock, since no graph has entered it
    std::string heard, lastWay;
    Blackboard* board = nullptr;   // where it notes who shoots
};

// One signal of one finger. A second one with down set, for a finger that is already down, moves
// it; down = false lifts it at the given place.
struct Hand {
    float seconds;   // after the one before
    int finger;
    bool down;
    // In pixels of a screen of 750 by 1334; Play scales it for other sizes.
    Vec2 at;
};

class ControlsTest : public MatchTest {
protected:
    ControlsTest() {
        RegisterUI(), RegisterApp(), RegisterIdentity(), RegisterCareer(), RegisterProgress(), RegisterStore(), RegisterSquad(),
            RegisterTools();
        // Stands behind the centre spot at height 14 and is turned by 180 degrees, so up in the
        // picture is -z and right is -x. The signs in these tests follow from that.
        Make(R"(<Object tag="MainCamera" position="0 14 16" rotation="35 180 0"><Camera fieldOfView="35" layers="All"/></Object>)");
        // The centre at -0.5 plus half the height of 1 puts the top at y = 0, the ground on which
        // the toys are placed.
        Make(R"(<Object layer="Field" position="0 -0.5 0"><BoxCollider size="200 1 200"/></Object>)");
        Make("<Object><InputManager/></Object>");
        // Tests that want the computer to play change this themselves.
        teams->GetTeam1()->SetControlledBy(TeamControlledBy::Human);
        Make("<Object><NorlUIManager ReferenceScreenWidth='750' ReferenceScreenHeight='1334'/><NorlUITransitionManager/></Object>");
    }

    // Waits before each signal, so the seconds are gaps and not moments, and a gap of 0 lets two
    // signals come together. A finger that the trace does not lift stays down for the next call,
    // which several tests use to look at a touch halfway.
    void Play(std::initializer_list<Hand> trace, float size = 1) {
        for (const Hand& one : trace) {
            Seconds(one.seconds);
            Input::Feed({.kind = Input::Signal::Kind::Touch, .code = one.finger, .down = one.down, .position = one.at * size, .value = 1});
        }
        // Gives the last signal time to reach its listener before the caller checks anything.
        Frames(3);
    }
    // Asks the canvas where the button lies now, so the tests don't depend on the layout. The HUD
    // part must have been activated and had some frames, since the object is taken for granted.
    static Vec2 MiddleOf(const char* button) {
        const Object& object = *FindObject(button);
        const Rect& rect = *object.Get<Rect>();
        return Canvas::Above(object)->LocalToScreen(rect.Local().Center(), rect);
    }
    MatchManager& Match() { return *MatchManager::Instance(); }

    // Open play with a holder at the centre spot, who looks at the goal.
    PlayerLogic& BeginPlay() {
        PlayerLogic& holder = Toy(TeamSide::Team1, {0, 0, 0});
        holder.FaceAt(Vec3(0, 0, -5));
        MakeBall();
        // The factory's pointer gives up the task and play takes it over, as the type whose
        // handlers the tests call.
        play.reset(dynamic_cast<KrvActionTask*>(GraphTasks::Find("MS_Playing")->create().release()));
        teams->SetControlledPlayer(&holder, true);
        play->OnExecute();
        Ball::Instance()->SetPlayerOwner(&holder, true);
        // Six frames, in which the state learns who has the ball.
        PassTime(0.1f);
        return holder;
    }
    // Counts frames at 60 a second. Adding 0.5 rounds to the nearest frame, so 0.15 s gives 9 and
    // a product just below a whole number loses none. With 0 seconds nothing runs at all. Updates
    // go on during a pause, as the tests of pauses need it.
    void PassTime(float seconds) {
        for (int i = 0; i < static_cast<int>(seconds * 60 + 0.5f); ++i) {
            Frames();
            play->OnUpdate();
        }
    }

    Listener listener;
    std::unique_ptr<KrvActionTask> play;
};

}   // namespace

// Every trace runs in two window sizes with its places scaled alike and must give the same words.
// So what counts as a tap or a swipe has to follow the size of the window.
TEST_F(ControlsTest, WhatHandsDoIsTapSwipeOrRun) {
    Frames();
    Match().SetCurrentState(listener);
    struct Case {
        const char* what;
        std::initializer_list<Hand> trace;
        const char* heard;
    };
    // The traces that begin here show that steering is measured from where the finger went down.
    // Coming back to this point adds no "down" to the "up", and going from (400, 500) to (300,
    // 400) is a plain "down", since only y differs from the start.
    const Vec2 from(300, 500);
    // A drift of 10 pixels in a second is still a tap, while 300 pixels in 0.15 s steer and swipe
    // at once. Where a touch began decides what it may do: from y = 1300 even a pull of 400 pixels
    // is unheard. Two fingers that land together give one word, although one of them is lifted far
    // from its start. A palm at x = 60 neither steers nor turns the other finger's tap into a
    // double one.
    for (const Case& c : std::initializer_list<Case>{
             {"a long press", {{0, 0, true, from}, {0.5f, 0, true, {310, 510}}, {0.5f, 0, false, {310, 510}}}, "tap"},
             {"a flick", {{0, 0, true, from}, {0.05f, 0, true, {300, 600}}, {0.1f, 0, false, {300, 800}}}, "up swipe"},
             {"a slow pull",
              {{0, 0, true, from}, {0.1f, 0, true, {400, 500}}, {0.4f, 0, true, {300, 400}}, {0.1f, 0, false, {300, 400}}},
              "right down"},
             {"a finger on the scoreboard", {{0, 0, true, {300, 1300}}, {0.1f, 0, true, {300, 900}}, {0.1f, 0, false, {300, 900}}}, ""},
             {"two fingers",
              {{0, 0, true, from}, {0, 1, true, {600, 600}}, {0.1f, 1, false, {600, 600}}, {0, 0, false, {500, 700}}},
              "two"},
             {"a thumb that comes back to where it began",
              {{0, 0, true, from}, {0.1f, 0, true, {300, 600}}, {0.4f, 0, true, from}, {0.1f, 0, false, from}},
              "up"},
             {"a swipe beside a thumb that steers",
              {{0, 0, true, from},
               {0.1f, 0, true, {400, 500}},
               {0.1f, 1, true, {600, 400}},
               {0.1f, 1, false, {600, 700}},
               {0.3f, 0, true, {300, 400}},
               {0.1f, 0, false, {300, 400}}},
              "right swipe down"},
             {"a tap beside a palm, which then leaves",
              {{0, 0, true, {60, 500}}, {0.5f, 1, true, from}, {0.1f, 1, false, from}, {0.5f, 0, false, {60, 500}}},
              "tap"},
         })
        for (const float size : {1.0f, 0.4f}) {   // of the window
            SCOPED_TRACE(Format("{0} in a window of {1}", c.what, size));
            Graphics::SetScreenSize(static_cast<int>(750 * size), static_cast<int>(1334 * size));
            // The last direction has to go too. The flick starts with "up" in both sizes, and the
            // second run would otherwise miss that word.
            listener.heard = listener.lastWay = "";
            Play(c.trace, size);
            EXPECT_EQ(listener.heard, c.heard);
            EXPECT_EQ(InputManager::Instance()->GetMoveDeltaPos(), 0) << "nobody pulls any more";
        }
    Graphics::SetScreenSize(750, 1334);
    // A pull of 200 pixels in 0.1 s would be heard in play. Under a pause neither the steering nor
    // the swipe may arrive.
    Match().SetPause(true);
    listener.heard = "";
    Play({{0, 0, true, from}, {0.05f, 0, true, {300, 700}}, {0.05f, 0, false, {300, 700}}});
    EXPECT_EQ(listener.heard, "");
}

// A press belongs to the state that heard it. The words of the second listener pile up from step
// to step, so each expectation also proves that nothing was added since.
TEST_F(ControlsTest, WhatWasMeantForTheLastStateIsNotHeardByTheNext) {
    Frames();
    Match().SetCurrentState(listener);
    const Vec2 from(300, 500);
    const auto shoot = [this](bool down) {
        Input::Feed({.kind = Input::Signal::Kind::Key, .code = static_cast<int>(Key::D), .down = down});
        Frames(2);
    };
    shoot(true);
    EXPECT_EQ(listener.heard, "shoot");
    Listener next;
    // The key is still down here, so its release reaches a state that knows nothing of the press.
    Match().SetCurrentState(next);
    shoot(false);
    EXPECT_EQ(next.heard, "") << "a release goes to who has heard its press";

    // Key and finger both go down within the half second and are lifted after it, since the finger
    // alone waits 0.6 s. If only the moment of the release counted, a kick and a tap would be
    // heard.
    next.deafUntil = static_cast<float>(Clock::Now()) + 0.5f;
    shoot(true);
    Play({{0, 0, true, from}});
    Play({{0.6f, 0, false, from}});
    shoot(false);
    EXPECT_EQ(next.heard, "") << "nor does it follow a press that came too early";
    shoot(true), shoot(false);
    Play({{0, 0, true, from}, {0.1f, 0, false, from}});
    EXPECT_EQ(next.heard, "shoot kick tap");

    // The pull lasts 0.2 s and lies wholly within the deaf second. It is fast enough for a swipe,
    // yet only the steering comes through.
    next.deafUntil = static_cast<float>(Clock::Now()) + 1;
    Play({{0, 0, true, from}, {0.1f, 0, true, from + Vec2(0, 100)}, {0.1f, 0, false, from + Vec2(0, 100)}});
    EXPECT_EQ(next.heard, "shoot kick tap up") << "a thumb steers all the while";
}

TEST_F(ControlsTest, AShotEndsWithTheFingerThatBeganIt) {
    Frames();
    listener.type = MatchStateType::KickToTargets;
    Match().SetCurrentState(listener);
    auto& board = Object::Create("Board").Add<Blackboard>();
    listener.board = &board;
    const Vec2 aim(375, 400);
    // One palm lies near the top of the screen and the other near its left edge. Both rounds use
    // the same board, so the second press has to replace the first, which is already over.
    for (const Vec2 palm : {Vec2(100, 1300), Vec2(60, 900)}) {
        Play({{0, 3, true, palm}, {0.5f, 1, true, aim}});
        // The palm was down first and moves while the other finger aims; that must not end the
        // shot.
        Play({{0.3f, 3, true, palm + Vec2(5, 0)}});
        EXPECT_FALSE(IsPressOver(board));
        // Lifting the aiming finger ends the press although the palm still lies there.
        Play({{0, 1, false, aim}});
        EXPECT_TRUE(IsPressOver(board));
        Play({{0, 3, false, palm}});
    }
}

TEST_F(ControlsTest, OneThumbSteersWhileTheOtherHoldsAButton) {
    PlayerLogic& player = Toy(TeamSide::Team1, {0, 0, 0});
    // With the ball at his feet the big button shoots; the end of this test takes the ball away to
    // see it tackle.
    MakeBall().SetPlayerOwner(&player, true);
    Frames();
    NorlUIManager::Instance()->ActivateGUI({.name = "HUD_VirtualControls"});
    VirtualButtons::Instance()->EnableButtons();
    Frames(3);
    Match().SetCurrentState(listener);
    const Vec2 shoot = MiddleOf("Shoot"), beside(200, 300);
    // The button's thumb comes first and trembles; the other one steers all the same, and goes on when it is alone.
    Play({{0, 0, true, shoot}, {0.1f, 0, true, shoot + Vec2(15, 10)}, {0, 1, true, beside}, {0.1f, 1, true, beside + Vec2(0, 90)}});
    EXPECT_EQ(listener.heard, "shoot up");
    // Lifting the button's finger gives the kick. The other thumb still counts from its own start,
    // so going from 90 above it to 90 beside it is heard as "right".
    Play({{0, 0, false, shoot}, {0.1f, 1, true, beside + Vec2(90, 0)}, {0.3f, 1, false, beside + Vec2(90, 0)}});
    EXPECT_EQ(listener.heard, "shoot up kick right");
    Ball::Instance()->SetPlayerOwner(nullptr, true);
    // Moved out of his reach as well, so that he doesn't have it again by the time the button is
    // pressed.
    Ball::Instance()->TelePort({5, 1, 5});
    Frames(2);
    listener.heard = "";
    Play({{0, 0, true, shoot}, {0.1f, 0, false, shoot}});
    EXPECT_EQ(listener.heard, "tackle") << "who has no ball cannot shoot";
}

TEST_F(ControlsTest, TheBigButtonTakesSetPiecesAndKeepsGoal) {
    PlayerLogic &ours = Toy(TeamSide::Team1, {5, 0, 0}), &rival = Toy(TeamSide::Team2, {0, 0, 5});
    MakeBall();   // which nobody holds
    MatchManager& match = Match();
    match.Owner().Add<StateMachineOwner>();
    Frames();
    NorlUIManager::Instance()->ActivateGUI({.name = "HUD_VirtualControls"});
    VirtualButtons::Instance()->EnableButtons();
    Frames(3);
    match.SetCurrentState(listener);
    // The label, the words of a press with its release, and whether the pass button is there, for
    // one state and one taker.
    struct Case {
        MatchStateType state;
        PlayerLogic& taker;
        const char *says, *heard;
        bool canPass;
    };
    // In a penalty the taker decides the label: for a rival it says "Save", yet the match hears
    // the same shoot and kick. Passing is offered in a free kick and in play but not in the shots
    // at goal. A tackle has no word for its release, so the last case expects just one.
    for (const Case& c : {Case{MatchStateType::FreeKick, ours, "Shoot", "shoot kick", true},
                          Case{MatchStateType::Penalty, ours, "Shoot", "shoot kick", false},
                          Case{MatchStateType::Penalty, rival, "Save", "shoot kick", false},
                          Case{MatchStateType::PenaltyGoal, ours, "Shoot", "shoot kick", false},
                          Case{MatchStateType::KickToTargets, ours, "Shoot", "shoot kick", false},
                          Case{MatchStateType::Playing, ours, "Tackle", "tackle", true}}) {
        SCOPED_TRACE(Format("{0} in state {1}", c.says, static_cast<int>(c.state)));
        listener.type = c.state;
        listener.heard = "";
        // Who takes the kick is read from the match's board, so it has to stand there before the
        // frames in which the HUD looks.
        match.Board().SetRef(SMBlackBoardIds::targetPlayer, &c.taker);
        Frames(2);
        const Vec2 shoot = MiddleOf("Shoot");
        Play({{0, 0, true, shoot}, {0.1f, 0, false, shoot}});
        EXPECT_EQ(listener.heard, c.heard);
        EXPECT_EQ(VirtualButtons::Instance()->shootButtonLabel->GetText(), c.says);
        EXPECT_EQ(VirtualButtons::Instance()->passButton->IsActive(), c.canPass);
    }
    // A throw-in names a side instead of a taker. It is our own here, and still the button goes.
    listener.type = MatchStateType::ThrowIn;
    match.Board().Set(SMBlackBoardIds::teamSideInt, static_cast<int>(TeamSide::Team1));
    Frames(2);
    EXPECT_FALSE(VirtualButtons::Instance()->shootButton->IsActive()) << "nobody shoots with his hands";
}

TEST_F(ControlsTest, ButtonsAreSeenWhereTheMatchWantsThemAndThePlayerUsesThem) {
    MakeBall();
    Frames();
    NorlUIManager::Instance()->ActivateGUI({.name = "HUD_VirtualControls"});
    Frames(3);
    // Two conditions are kept apart: the player's way of playing enables the buttons, and the
    // match shows or hides them. They are seen only when both agree, so enabling doesn't undo a
    // Hide, and Show does nothing visible while they are disabled.
    auto& buttons = *VirtualButtons::Instance();
    buttons.EnableButtons();
    EXPECT_TRUE(buttons.IsShown());
    buttons.Hide();   // for a goal. A pause asks anew how he plays
    buttons.DisableButtons(), buttons.EnableButtons();
    EXPECT_FALSE(buttons.IsShown());
    buttons.DisableButtons(), buttons.Show();
    EXPECT_FALSE(buttons.IsShown());
    buttons.EnableButtons();
    EXPECT_TRUE(buttons.IsShown());
    // Each press goes one speed up, and the fourth returns to 0, where the human plays and needs
    // the buttons again.
    for (const int speed : {1, 2, 3, 0}) {
        AutoPlayUI::Instance()->OnPlayButtonDown();
        EXPECT_EQ(buttons.IsShown(), speed == 0) << "the computer plays at speed " << speed;
    }
}

TEST_F(ControlsTest, WhoLetsTheComputerPlayDoesNotTouchThePitch) {
    Frames();
    NorlUIManager::Instance()->ActivateGUI({.name = "HUD_VirtualControls"});
    Frames(3);
    Match().SetCurrentState(listener);
    AutoPlayUI::Instance()->Show();
    const Vec2 button = MiddleOf("AutoPlay");
    // The same spot is touched twice. At first the button lies there and keeps the touch for
    // itself; the round ends by hiding it, and then the pitch beneath gets the tap.
    for (const char* heard : {"", "tap"}) {
        Play({{0, 0, true, button}, {0.1f, 0, false, button}});
        EXPECT_EQ(listener.heard, heard);
        AutoPlayUI::Instance()->Hide();
    }
}

TEST_F(ControlsTest, AnyTapStartsButBetweenTheButtonsNoneMeansThePitchAfterwards) {
    PlayerLogic& kicker = Toy(TeamSide::Team1, {0, 0, 0});
    MakeBall().SetPlayerOwner(&kicker, true);
    Frames();
    NorlUIManager::Instance()->ActivateGUI({.name = "HUD_VirtualControls"});
    VirtualButtons::Instance()->EnableButtons();
    Frames(3);
    // At a kick-off both places start play, even the one on a button. In play neither may be taken
    // for a tap on the pitch. The listener has no word for dribbling, so silence there does not
    // mean that the button did nothing.
    for (const MatchStateType state : {MatchStateType::KickOff, MatchStateType::Playing})
        for (const Vec2 place : {MiddleOf("Dribble"), Vec2(500, 250)}) {
            listener.type = state;
            listener.heard = "";
            Match().SetCurrentState(listener);
            Play({{0, 0, true, place}, {0.1f, 0, false, place}});
            EXPECT_EQ(listener.heard, state == MatchStateType::KickOff ? "pass" : "");
        }
}

TEST_F(ControlsTest, AnArrowPointsToWhomTheHumanSteers) {
    Frames();
    for (const char* part : {"HUD_VirtualControls", "HUD_Notifications"}) NorlUIManager::Instance()->ActivateGUI({.name = part});
    Frames(3);
    PlayerReferenceUI& arrow = *PlayerReferenceUI::Instance();
    arrow.Show();
    BeginPlay();
    // From z = -20 the camera still looks along -z, so the player at the centre is behind it and
    // there is something to point to.
    Camera::Main()->Owner().SetPosition({0, 14, -20});   // it has followed the ball
    // The check comes before the press, so the rounds see the human, three speeds of the computer
    // and the human again.
    for (const bool isSteered : {true, false, false, false, true}) {
        Frames(2);
        EXPECT_EQ(arrow.icon->IsReady(), isSteered);
        AutoPlayUI::Instance()->OnPlayButtonDown();
    }
}

TEST_F(ControlsTest, ThePassGoesToWhomTheHandShows) {
    struct Case {
        const char* what;
        std::function<void(KrvActionTask&)> act;
        int receiver;
    };
    PlayerLogic& holder = BeginPlay();
    // Their order gives the receiver's number in the cases: 0 ahead, 1 aside, 2 behind. The places
    // are kept apart because the passes and runs of each case move everybody.
    const std::array<PlayerLogic*, 3> mates = {&Toy(TeamSide::Team1, {0, 0, -9}), &Toy(TeamSide::Team1, {7, 0, -5}),
                                               &Toy(TeamSide::Team1, {-1, 0, 9})};
    const std::array<Vec3, 3> places = {Vec3(0, 0, -9), Vec3(7, 0, -5), Vec3(-1, 0, 9)};
    // The hand need not point exactly at a mate. (0, 1) is about 6 degrees off the one at (-1, 9),
    // and a swipe that ends at (6, -4) still means the one at (7, -5). In the third case the
    // wanted direction beats the one in which he still looks.
    for (const Case& c : std::initializer_list<Case>{{"straight on", [](KrvActionTask& state) { state.OnActionPassDown(); }, 0},
                                                     {"aside",
                                                      [](KrvActionTask& state) {
                                                          state.OnMove({0.8f, -0.6f}), state.OnActionPassDown();
                                                      },
                                                      1},
                                                     {"back, before he has turned",
                                                      [](KrvActionTask& state) {
                                                          state.OnMove({0, 1}), state.OnActionPassDown();
                                                      },
                                                      2},
                                                     {"a swipe to the left",
                                                      [](KrvActionTask& state) {
                                                          state.OnSwipe({-200, 120}, {0, 0, 0}, {6, 0, -4});
                                                      },
                                                      1},
                                                     {"a swipe down",
                                                      [](KrvActionTask& state) {
                                                          state.OnSwipe({0, -200}, {0, 0, 0}, {0, 0, 8});
                                                      },
                                                      2}}) {
        SCOPED_TRACE(c.what);
        // Actions end before the places are set, so that no run from the last case carries anybody
        // off again.
        for (std::size_t i = 0; i < mates.size(); ++i) mates[i]->CancelAllActions(true), mates[i]->SetPosition(places[i]);
        holder.CancelAllActions(true);
        holder.SetPosition({0, 0, 0});
        holder.FaceAt(Vec3(0, 0, -5));
        Ball::Instance()->SetPlayerOwner(&holder, true);
        // The last case left ball and control with a mate; this update lets the state work from
        // the holder again.
        play->OnUpdate();
        c.act(*play);
        PassTime(1.2f);
        EXPECT_EQ(Ball::Instance()->GetBallPlayerOwner(), mates[c.receiver]);
        EXPECT_EQ(teams->GetControlledPlayer(), mates[c.receiver]);
    }
}

TEST_F(ControlsTest, ASwipeToWhereNobodyStandsSendsTheBallThere) {
    PlayerLogic& runner = BeginPlay();
    // The only mate stands behind, far from where the swipe points, so that he is no receiver for
    // it.
    Toy(TeamSide::Team1, {0, 0, 12});
    play->OnMove({0, 1});
    PassTime(0.3f);
    // Taken after 0.3 s of running towards +z, so the ball's way is measured from where he was
    // when the swipe came.
    const Vec3 from = runner.Position();
    play->OnSwipe({-200, 120}, {0, 0, 0}, {6, 0, -4});
    PassTime(0.6f);
    const Vec3 way = Ball::Instance()->Position() - from;
    // The swipe goes to (6, -4). Both axes are checked, because a kick along his run would give a
    // positive z.
    EXPECT_GT(way.x, 2);
    EXPECT_LT(way.z, -1) << "though he ran back";
}

TEST_F(ControlsTest, AHeldShotIsKickedWhenItsRingIsFull) {
    PlayerLogic& holder = BeginPlay();
    const auto kicks = [&] { return holder.Does(PlayerActionType::KickToGoal); };
    // The button is not released in this part. At 0.4 s he must still wait, and at 0.55 s he must
    // have kicked, so the ring fills somewhere between.
    play->OnActionShootDown();
    PassTime(0.4f);
    EXPECT_FALSE(kicks());
    // While he charges, a move may turn his aim but must not send him running sideways.
    play->OnMove({1, 0});
    EXPECT_FALSE(holder.Does(PlayerActionType::RunToDir) && holder.Owner().Forward().x > 0.9f) << "he aims";
    PassTime(0.15f);
    EXPECT_TRUE(kicks());

    holder.CancelAllActions(true);
    Ball::Instance()->SetPlayerOwner(&holder, true);
    play->OnActionShootDown();
    PassTime(0.1f);
    // The press is 0.1 s old. A second of pause and a second of play later nothing has been
    // kicked, and the late release does nothing either.
    Match().SetPause(true);
    PassTime(1);
    Match().SetPause(false);
    PassTime(1);
    play->OnActionShootUp();
    EXPECT_FALSE(kicks()) << "a pause ends it";
    // Press and release come without a frame between them, and he has to shoot at once.
    play->OnActionShootDown();
    play->OnActionShootUp();
    EXPECT_TRUE(kicks()) << "however short";
}

TEST_F(ControlsTest, WhoStillTacklesAsHisSideWinsTheBallKeepsIt) {
    PlayerLogic &winner = BeginPlay(), &mate = Toy(TeamSide::Team1, {0, 0, -9}), &rival = Toy(TeamSide::Team2, {4, 0, 9});
    struct Case {
        PlayerLogic& before;
        float seconds;   // that the winner has had it
        bool kicks;
    };
    // Three ways to give the ball away. They go through the match and not straight to the state,
    // so what the match does with a call is part of the test.
    const std::initializer_list<std::function<void()>> hands = {
        [&] { Match().OnActionPassDown(); },
        [&] { Match().OnActionShootDown(), Match().OnActionShootUp(); },
        [&] {
            Match().OnSwipe({0, 200}, {0, 0, 0}, {0, 0, -9});
        },
    };
    // A press 0.1 s after winning the ball from a rival was still meant as a tackle and is
    // dropped; after 0.4 s it counts. From a mate it counts at once, even without a single frame
    // in between.
    for (const auto& act : hands)
        for (const Case& c : {Case{rival, 0.1f, false}, Case{rival, 0.4f, true}, Case{mate, 0, true}}) {
            winner.CancelAllActions(true);
            Ball::Instance()->SetPlayerOwner(&c.before, true);
            Ball::Instance()->SetPlayerOwner(&winner, true);
            PassTime(c.seconds);
            act();
            // He is either idle or kicking, so the two values have to differ: a kick expected
            // means that he is no longer idle.
            EXPECT_NE(winner.IsIdleOrPerformingBasicActions(), c.kicks) << c.seconds << " s after " << c.before.GetName();
        }
}

TEST_F(ControlsTest, WhoLetsGoOfTheSprintInAPauseRunsOnAsBefore) {
    const PlayerLogic& runner = BeginPlay();
    const auto key = [](Key which, bool down) {
        Input::Feed({.kind = Input::Signal::Kind::Key, .code = static_cast<int>(which), .down = down});
    };
    key(Key::Up, true), key(Key::LeftShift, true);
    PassTime(0.3f);
    EXPECT_TRUE(runner.IsSprinting());
    Match().SetPause(true);
    PassTime(0.1f);
    // The release falls into the pause. After it the sprint has to follow the key as it is now,
    // while the other key, still held, keeps him running.
    key(Key::LeftShift, false);
    PassTime(0.1f);
    Match().SetPause(false);
    PassTime(0.2f);
    EXPECT_TRUE(runner.Does(PlayerActionType::RunToDir));
    EXPECT_FALSE(runner.IsSprinting());
}

TEST_F(ControlsTest, TheStickIsSeenThoughThePlayerWasAlreadyRunning) {
    PlayerLogic& runner = BeginPlay();
    NorlUIManager::Instance()->ActivateGUI({.name = "HUD_VirtualControls"});
    Frames(3);
    Match().SetCurrentState(*play);
    // He runs before any finger is down, so the stick cannot wait for a run to begin; it has to
    // follow the touch.
    runner.StartAction_RunToDir({1, 0, 0}, {}, true);
    PassTime(0.1f);
    const Rect& stick = *GamepadUI::Instance()->background;
    EXPECT_FALSE(stick.Owner().IsActive());
    // The finger stays down after this call, so that the stick can be looked at while it is held.
    Play({{0, 0, true, {200, 300}}, {0.1f, 0, true, {200, 400}}});
    EXPECT_TRUE(stick.Owner().IsActive());
    Play({{0, 0, false, {200, 400}}});
    EXPECT_FALSE(stick.Owner().IsActive());
}

TEST_F(ControlsTest, SwitchingTakesTheNextNearestAndAutoPlayNobody) {
    PlayerLogic &one = BeginPlay(), &near = Toy(TeamSide::Team1, {3, 0, 4}), &rival = Toy(TeamSide::Team2, {0, 0, 3});
    Toy(TeamSide::Team1, {8, 0, 12});
    Ball::Instance()->SetPlayerOwner(&rival, true);
    // The rival with the ball stands at (0, 3). From there this one is about 1.4 away, the near
    // one 3.2 and the third 12. Taps therefore go back and forth between the first two and don't
    // reach the third.
    one.SetPosition({1, 0, 4});
    PassTime(0.05f);
    one.CancelAllActions(true);
    for (PlayerLogic* next : {&near, &one, &near}) {
        play->OnTapDown({400, 600});
        EXPECT_EQ(teams->GetControlledPlayer(), next);
    }
    // With the computer in charge every kind of input is tried, and the last one chosen must still
    // stand idle.
    teams->GetTeam1()->SetControlledBy(TeamControlledBy::CPU);
    play->OnUpdate();
    near.CancelAllActions(true);
    play->OnMove({1, 0}), play->OnActionShootDown(), play->OnTackleDown(), play->OnTapDown({400, 600});
    EXPECT_TRUE(near.Does(PlayerActionType::Idle));
}

TEST_F(ControlsTest, NobodyOutOfThePictureIsSteeredWhileSomebodyNearerStandsInIt) {
    // The camera is 14 high at z = 16 and looks down by 35 degrees. A player at z = 12 lies 74
    // degrees below it and out of the picture, while one at z = 4 lies at 49 degrees and is seen.
    PlayerLogic &one = BeginPlay(), &far = Toy(TeamSide::Team1, {9, 0, 12}), &rival = Toy(TeamSide::Team2, {0, 0, 3});
    PlayerLogic& busy = Toy(TeamSide::Team1, {1, 0, 4});
    Ball::Instance()->SetPlayerOwner(&rival, true);
    one.SetPosition({2, 0, 5});
    PassTime(0.05f);
    one.CancelAllActions(true);
    // Even somebody who is in the middle of a tackle is preferred to a free player whom nobody can
    // see.
    Do(busy, PlayerActionType::Tackle);
    play->OnTapDown({400, 600});
    EXPECT_EQ(teams->GetControlledPlayer(), &busy);
    // Now no other mate is in the picture, so the tap must leave the control where it is.
    busy.SetPosition({9, 0, 14});
    teams->SetControlledPlayer(&one, false);
    play->OnTapDown({400, 600});
    EXPECT_EQ(teams->GetControlledPlayer(), &one) << "then he stays with whom he has";
    // Lying down is the stronger reason: control leaves him at once, even for somebody out of
    // sight.
    one.StartAction_FallDown(0, FallDownType::FallDown, true);
    EXPECT_EQ(teams->GetControlledPlayer(), &far) << "but never with somebody who lies";
}

TEST_F(ControlsTest, TheAimTurnsAtBothEndsOfItsBar) {
    Frames();
    NorlUIManager::Instance()->ActivateGUI({.name = "HUD_ShootBars"});
    Frames(2);
    auto& meter = *ShootDirectionMeter::Instance();
    for (const float skill : {0.0f, 0.5f, 1.0f}) {
        meter.Show(skill, 0);
        float least = 0, most = 0;
        // Five seconds let the marker reach both ends. Its extremes are collected from 0, which
        // lies between them.
        for (int i = 0; i < 60 * 5; ++i) {
            Frames();
            least = std::min(least, meter.GetMarkerPos()), most = std::max(most, meter.GetMarkerPos());
        }
        // More skill gives a smaller swing: 250 / 75 = 3.33 without any, 2.22 in the middle and
        // 250 / 150 = 1.67 at full skill. The marker has to touch these ends exactly and not
        // overshoot them.
        const float end = 250 / Lerp(75.0f, 150.0f, skill);   // half the bar over half the goal
        EXPECT_FLOAT_EQ(most, end);
        EXPECT_FLOAT_EQ(least, -end);
    }
    meter.Stop();
    const float stopped = meter.GetMarkerPos();
    Frames(5);
    EXPECT_EQ(meter.GetMarkerPos(), stopped);
}

}   // namespace korvanta
