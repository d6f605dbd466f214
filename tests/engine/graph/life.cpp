/*
 * Disturbs running graphs from inside and outside their tasks: by exceptions, stopping, replacing,
 * destroying, pausing and ending actions late. The stage's deeds map places a function in a named
 * hook, and Do runs it when the task gets there. Act's course and its count of stops then show
 * whether each action that was begun was also ended, and only once.
 */
#include <filesystem>
#include <fstream>

#include "engine/scene/scenes.h"
#include "stage.h"

using namespace stage;

namespace {

// With frames at 1, Act does not end in OnExecute but in its first OnUpdate, so every hook is
// passed on the way. With 0 it would never be updated. After has -1 and lasts until it is stopped.
const char* const kMatch = R"(
<Machine>
  <Ask id="ask" name="Ask"/>
  <State name="One"><Act name="Act" frames="1"/><To state="Two" when="ask" on="finish"/></State>
  <State name="Two"><Act name="After" frames="-1"/></State>
</Machine>)";

}   // namespace

TEST(GraphLife, ATaskThatBreaksEndsAndTheGraphGoesOn) {
    for (const std::string hook : {"Act.OnInit", "Act", "Act.OnUpdate", "Act.OnStop", "After.OnInit"}) {
        auto& owner = Play<StateMachineOwner>(kMatch);
        truths = {"Ask"};
        // Play only starts the graph, and its tasks are set up in the first frame, so a deed for
        // Act.OnInit placed here still comes in time.
        deeds = {{hook, [] { throw std::runtime_error("broken"); }}};
        LogCapture log;
        Frames(5);
        EXPECT_EQ(owner.CurrentState(), "Two") << hook;
        EXPECT_EQ(log.Count(LogLevel::Error), 1) << hook;
        // After is an Act as well, so the type's name is in the error whichever of the two broke.
        EXPECT_TRUE(log.Has("Act")) << hook;
        DestroyNow(owner.Owner());
    }
}

// Whatever a task does to its own graph: no other hook follows but the end of what was begun, once.
TEST(GraphLife, AGraphMayBeEndedFromInsideEachOfItsHooks) {
    const auto root = std::filesystem::path(testing::TempDir()) / "graph-life";
    std::filesystem::create_directories(root / "Scenes");
    std::ofstream(root / "Scenes/Menu.xml") << "<Scene/>";
    Resources::SetRoot(root);

    const std::map<std::string, std::function<void(StateMachineOwner&)>> ends = {
        {"stopped", [](StateMachineOwner& owner) { owner.StopGraph(); }},
        {"replaced", [](StateMachineOwner& owner) { owner.SetGraph(GraphAsset::Parse("<Machine><State/></Machine>", "Other")); }},
        {"replaced and started",
         [](StateMachineOwner& owner) {
             owner.SetGraph(GraphAsset::Parse("<Machine><State name='Other'/></Machine>", "Other"));
             owner.StartGraph();
         }},
        {"component destroyed", [](StateMachineOwner& owner) { DestroyNow(owner); }},
        {"object destroyed", [](StateMachineOwner& owner) { DestroyNow(owner.Owner()); }},
        {"object inactive", [](StateMachineOwner& owner) { owner.Owner().SetActive(false); }},
        {"scene left", [](StateMachineOwner&) { Scenes::Load("Menu"); }},
    };
    // Seven ways to end a graph meet five hooks, which makes 35 rounds.
    for (const auto& [name, end] : ends)
        for (const std::string hook : {"Act.OnInit", "Act", "Act.OnUpdate", "Act.OnStop", "Ask"}) {
            SCOPED_TRACE(name + " in " + hook);
            // A Ref becomes empty when its owner is destroyed, so the check before the clean-up
            // below can tell whether anything is left.
            Ref<StateMachineOwner> owner = Play<StateMachineOwner>(kMatch);
            truths = {"Ask"};
            Act::stops.clear();
            deeds = {{hook, [&] {
                          // The deeds are emptied first, so that a hook called as a result of the
                          // ending does not end the graph again. Do runs a copy, which keeps this
                          // function alive meanwhile.
                          deeds.clear();
                          end(*owner);
                      }}};
            Frames(5);
            // In OnInit the action has not been entered yet, so it notes nothing and must not be
            // stopped either.
            const bool wasBegun = hook != "Act.OnInit";
            EXPECT_EQ(TakeCourse(), wasBegun ? "Act" : "");
            if (name == "replaced and started") {
                EXPECT_EQ(owner->CurrentState(), "Other");
            }
            // Whatever survived is destroyed before the stops are counted, so an action still open
            // on an inactive object has had its end too.
            if (owner) DestroyNow(owner->Owner());
            Frames();
            EXPECT_EQ(Act::stops["Act"], wasBegun ? 1 : 0);
            EXPECT_EQ(Act::stops["After"], 0);
        }
}

TEST(GraphLife, AnActionMayBeEndedFromAnywhereWhileItRuns) {
    auto& owner = Play<StateMachineOwner>(R"(
<Machine>
  <State name="Wait"><Act name="Wait" frames="-1"/><To state="Next"/></State>
  <State name="Next"><Act name="Next" frames="-1"/><To state="Last"/></State>
  <State name="Last"/>
</Machine>)");
    Frames();
    const Ref<ActionTask> waiting = owner.CurrentAction();
    waiting->EndAction();
    // Ending the same action twice must count as once.
    waiting->EndAction();
    EXPECT_EQ(TakeCourse(), "Wait") << "the graph moves in its own turn only";
    Frames();
    // This task's state has been left by now, so its late call must not touch the action of Next.
    waiting->EndAction();
    Frames();
    EXPECT_EQ(owner.CurrentState(), "Next") << "a task that does not run cannot end another";

    owner.SetGraph(nullptr);
    EXPECT_FALSE(waiting) << "late callbacks find nobody";
}

TEST(GraphLife, OnlyAPauseOrAnInactiveObjectStopsTheClockOfAGraph) {
    auto& owner = Play<StateMachineOwner>("<Machine><State><Act name='a' frames='-1'/></State></Machine>");
    int updates = 0;
    deeds["a.OnUpdate"] = [&] { ++updates; };
    Clock::SetScale(0);
    // The first of the six frames enters the action and the other five update it, even though the
    // clock's scale is 0.
    Frames(6);
    EXPECT_EQ(updates, 5);

    owner.PauseGraph(true);
    Frames(5);
    owner.PauseGraph(false);
    owner.Owner().SetActive(false);
    Frames(5);
    EXPECT_EQ(updates, 5);

    owner.Owner().SetActive(true);
    // The action is not entered anew, so all five frames are updates and 5 becomes 10.
    Frames(5);
    EXPECT_EQ(updates, 10);
    EXPECT_EQ(TakeCourse(), "a") << "it goes on where it stood";
}
