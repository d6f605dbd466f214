/*
 * Plays state machines and reads from the course and the current state which way they went. The
 * cases cover the order of transitions, signals kept until they are asked for, states entered
 * through GoTo and circles of states. Most actions here last 0 frames and end on entry, so a
 * machine can pass through several states in a single frame.
 */
#include "stage.h"

using namespace stage;

TEST(Machines, OneSignalMovesTheTutorialOneDrillOn) {
    // In Start the way to End must stand before the one to Play, which has no condition and would
    // otherwise win every time.
    auto& owner = Play<StateMachineOwner>(R"(
<Machine>
  <Variable name="drill" value="-1"/>
  <State name="Entry"><Act name="Entry" frames="2"/><To state="Setup"/></State>
  <State name="Setup"><Act name="Setup"/><To state="Start"/></State>
  <State name="Start">
    <Act name="Start"/>
    <To state="End" when="drill == 4" on="finish"/>
    <To state="Play"/>
  </State>
  <State name="Play">
    <Act name="Play"/>
    <To state="Movement" when="drill == 0"/>
    <To state="Passes" when="drill == 1"/>
    <To state="End" when="drill > 1"/>
  </State>
  <State name="Movement">
    <Act name="Movement" frames="-1"/>
    <To state="Setup" when="NextPressed"/>
    <To state="Setup" when="RetryPressed"/>
  </State>
  <State name="Passes">
    <Act name="Passes" frames="-1"/>
    <To state="Setup"><NextPressed/></To>
    <To state="Setup"><RetryPressed/></To>
  </State>
  <State name="End"><Act name="End" frames="-1"/></State>
</Machine>)");
    bool retries = false;
    deeds["Setup"] = [&] {
        // Setup counts the drill up unless the player repeats it: from -1 the first pass gives 0,
        // which Play sends to Movement.
        if (!retries) owner.Board().Set("drill", owner.Board().GetInt("drill") + 1);
    };
    // With 2 frames, Entry is entered in the first and updated in the second, leaving 1; it ends
    // only in the third.
    Frames(2);
    EXPECT_EQ(TakeCourse(), "Entry");
    Frames(10);
    EXPECT_EQ(TakeCourse(), "Setup Start Play Movement");

    nextPressed();
    // A Signal holds a flag and no count, so two presses move the drill from 0 to 1 and not to 2.
    nextPressed();
    Frames(10);
    EXPECT_EQ(TakeCourse(), "Setup Start Play Passes");

    retries = true;
    retryPressed();
    Frames(10);
    EXPECT_EQ(TakeCourse(), "Setup Start Play Passes");

    retries = false;
    // Setup turns the 3 into 4, so Start goes to End without passing Play.
    owner.Board().Set("drill", 3);
    nextPressed();
    Frames(10);
    EXPECT_EQ(TakeCourse(), "Setup Start End");
    EXPECT_EQ(owner.CurrentState(), "End");
}

TEST(Machines, TransitionsAreTriedInOrderAndTheOthersKeepTheirSignals) {
    // The Any transition leaves out Over and After All. As the condition stays true, the machine
    // would otherwise be sent back to Over again. Second clears NextPressed so that an old press
    // does not lead back to First.
    const auto& owner = Play<StateMachineOwner>(R"(
<Machine>
  <Ask id="over" name="over"/>
  <Any except="Over, After All"><To state="Over" when="over"/></Any>
  <State name="Play">
    <Act name="Play"/>
    <To state="First" when="NextPressed"/>
    <To state="Second" when="RetryPressed"/>
  </State>
  <State name="First"><To state="Second" when="RetryPressed"/></State>
  <State name="Second" clear="NextPressed"><To state="First" when="NextPressed"/></State>
  <State name="Over"><To state="After All"/></State>
  <State name="After All"/>
</Machine>)");
    Frames(5);
    EXPECT_EQ(TakeCourse(), "Play") << "a state that has ended stays, and its action is not run again";

    // The presses come in the opposite order to the transitions, which shows that the order in the
    // state decides and not that of the events.
    retryPressed();
    nextPressed();
    Frames();
    EXPECT_EQ(owner.CurrentState(), "Second") << "by way of First, whose signal was kept";

    truths = {"over"};
    Frames();
    EXPECT_EQ(owner.CurrentState(), "After All");
}

TEST(Machines, ASentForStateIsEnteredOnceTheOldOneIsLeft) {
    auto& owner = Play<StateMachineOwner>(R"(
<Machine>
  <State name="Play"><Act name="Play" frames="-1"/></State>
  <State name="Kick Off"><Act name="Setup"/><Act name="Late"/><To state="Play"/></State>
  <State name="Replay"><Act name="Replay"/></State>
</Machine>)");
    // The note on leaving makes visible that Play is stopped before the new state's first action
    // begins.
    deeds["Play.OnStop"] = [] { Note("left"); };
    Frames();
    EXPECT_FALSE(owner.GoTo("Nowhere"));
    EXPECT_TRUE(owner.GoTo("Kick Off"));
    EXPECT_EQ(TakeCourse(), "Play") << "nothing happens before the graph's own turn";
    Frames();
    EXPECT_EQ(TakeCourse(), "left Setup Late Play");

    // Setup asks for Replay while it runs, so Late, the next action of the same state, is never
    // entered.
    deeds["Setup"] = [&] { owner.GoTo("Replay"); };
    owner.GoTo("Kick Off");
    Frames();
    EXPECT_EQ(TakeCourse(), "left Setup Replay") << "from inside a task, the rest of its state is left out";

    owner.StopGraph();
    EXPECT_FALSE(owner.GoTo("Play"));
    owner.StartGraph();
    // Sent on before its first frame, the started graph goes straight to Replay, and Play is never
    // noted.
    EXPECT_TRUE(owner.GoTo("Replay"));
    Frames();
    EXPECT_EQ(TakeCourse(), "Replay");
}

TEST(Machines, ACircleWithoutAWaitIsReportedOnceAndGoesOnNextFrame) {
    // Neither state has an action or a condition to hold it, so the transitions could follow each
    // other endlessly within one frame.
    const auto& owner = Play<StateMachineOwner>(R"(
<Machine>
  <State name="A"><To state="B"/></State>
  <State name="B"><To state="A"/></State>
</Machine>)");
    LogCapture log;
    Frames(3);
    // Three frames run into the circle but only one error is logged, and the graph is still
    // running afterwards.
    EXPECT_EQ(log.Count(LogLevel::Error), 1);
    EXPECT_TRUE(log.Has("circle"));
    EXPECT_TRUE(owner.IsRunning());
}
