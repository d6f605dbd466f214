/*
 * Checks when objects and components are created, enabled, run, disabled and destroyed, and in
 * which order. Tellers write each hook into one shared story, Actors run code of the test's
 * choosing inside a hook, and Frames moves the engine on. Told hands the story out and empties it,
 * so a test calls it once to drop the lines of its preparation and again to compare what followed.
 */
#include "engine/base/clock.h"
#include "engine/scene/routine.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "tests/support/engine_test.h"

namespace engine {
namespace {

std::string story;   // what the components below have told, a line each
void Tell(const std::string& line) { story += line + "\n"; }

// Tells each of its hooks.
class Teller : public Component {
public:
    void OnCreate() override { Say("created"); }
    void OnEnable() override { Say("enabled"); }
    void OnStart() override { Say("started"); }
    void OnFixedStep() override { Say("step"); }
    void OnFrame() override { Say("frame"); }
    void OnLateFrame() override { Say("late frame"); }
    void OnDisable() override { Say("disabled"); }
    void OnDestroy() override { Say("destroyed"); }

private:
    void Say(const char* what) const { Tell("  " + Owner().Name() + " " + what); }
};

// Does what the test asks in one of its hooks.
class Actor : public Component {
public:
    void OnCreate() override { Do(onCreate); }
    void OnFrame() override { Do(onFrame); }
    void OnDisable() override { Do(onDisable); }
    void OnDestroy() override { Do(onDestroy); }

    // Set after Add. MakeActor leaves the object inactive, so even onCreate can be given before it
    // is called.
    std::function<void()> onCreate, onFrame, onDisable, onDestroy;

private:
    // An empty std::function throws when called, so hooks that a test leaves alone are skipped.
    static void Do(const std::function<void()>& action) {
        if (action) action();
    }
};

class LifeTest : public EngineTest {
protected:
    // The story outlives a test, so each one begins by emptying it. Registering Teller lets the
    // scene files name it as an element.
    LifeTest() {
        story.clear();
        ComponentType::Register<Teller>();
    }
    // What the tellers have said since the last question.
    static std::string Told() { return std::exchange(story, ""); }
    static Actor& MakeActor(std::string name, Object* parent = nullptr) {
        Object& object = Object::Create(std::move(name), parent, false);
        return object.Add<Actor>();
    }
};

TEST_F(LifeTest, TheLifeOfAScene) {
    // Cellar and Door differ: an inactive object does not get its OnCreate yet, while a component
    // that is not enabled gets OnCreate but no OnEnable.
    Content("Scenes/House.xml", R"(
        <Scene>
          <Object name="Hall">
            <Teller/>
            <Object name="Lamp"><Teller/></Object>
            <Object name="Cellar" active="false"><Teller/></Object>
          </Object>
          <Object name="Door"><Teller enabled="false"/></Object>
        </Scene>)");
    Content("Scenes/Garden.xml", R"(<Scene><Object name="Tree"><Teller/></Object></Scene>)");
    Scenes::Loaded().Add([](Scene& scene, bool additive) { Tell("  " + scene.Name() + (additive ? " is loaded on top" : " is loaded")); });

    Tell("The house is asked for, and there at the end of the frame.");
    // Load only asks for the scene. Its objects are created at the end of this frame and start in
    // the next one, and Loaded is called after their first hooks.
    Scenes::Load("House");
    Frames();
    Tell("Its first frame.");
    Frames();
    Tell("The cellar opens: only now is it created. It starts before its first frame.");
    Object* hall = FindObject("Hall");
    hall->Child("Cellar")->SetActive(true);
    Frames();
    Tell("The hall closes, and all below it; time goes on without them.");
    // Lamp and Cellar keep their own active state while Hall is off, so switching Hall on enables
    // both again.
    hall->SetActive(false);
    Frames();
    Tell("It opens again: nothing is created or started twice.");
    hall->SetActive(true);
    Tell("The lamp is destroyed, and works until the end of the frame.");
    Destroy(*hall->Child("Lamp"));
    Frames();
    Tell("The cellar is destroyed at once.");
    DestroyNow(*hall->Child("Cellar"));
    Tell("The door begins to run.");
    FindObject("Door")->Get<Teller>()->SetEnabled(true);
    Tell("The garden comes on top. The hall is kept, the house replaced: from now on the door is silent.");
    // Keep comes before Load. Once the new scene is asked for, Door gets no start, step or frame
    // although it was just enabled; at the end of the frame it is disabled and destroyed. Hall
    // goes on.
    Scenes::Keep(*hall);
    Scenes::Load("Garden");
    Frames();
    Tell("The end.");
    Scenes::Clear();

    // The whole text is compared, so order counts: within a frame each kind of hook runs through
    // all objects before the next kind begins.
    EXPECT_EQ(Told(), R"(The house is asked for, and there at the end of the frame.
  Hall created
  Hall enabled
  Lamp created
  Lamp enabled
  Door created
  House is loaded
Its first frame.
  Hall started
  Lamp started
  Hall step
  Lamp step
  Hall frame
  Lamp frame
  Hall late frame
  Lamp late frame
The cellar opens: only now is it created. It starts before its first frame.
  Cellar created
  Cellar enabled
  Cellar started
  Hall step
  Lamp step
  Cellar step
  Hall frame
  Lamp frame
  Cellar frame
  Hall late frame
  Lamp late frame
  Cellar late frame
The hall closes, and all below it; time goes on without them.
  Hall disabled
  Lamp disabled
  Cellar disabled
It opens again: nothing is created or started twice.
  Hall enabled
  Lamp enabled
  Cellar enabled
The lamp is destroyed, and works until the end of the frame.
  Hall step
  Lamp step
  Cellar step
  Hall frame
  Lamp frame
  Cellar frame
  Hall late frame
  Lamp late frame
  Cellar late frame
  Lamp disabled
  Lamp destroyed
The cellar is destroyed at once.
  Cellar disabled
  Cellar destroyed
The door begins to run.
  Door enabled
The garden comes on top. The hall is kept, the house replaced: from now on the door is silent.
  Hall step
  Hall frame
  Hall late frame
  Door disabled
  Door destroyed
  Tree created
  Tree enabled
  Garden is loaded
The end.
  Tree disabled
  Tree destroyed
  Hall disabled
  Hall destroyed
)");
}

// The root of a screen hands its panels to other parents while it is being created.
TEST_F(LifeTest, PartsMovedDuringCreationAreCreatedOnceWhereverTheyGo) {
    Object& canvas = Object::Create("Canvas");
    Object& closet = Object::Create("Closet", nullptr, false);
    Actor& screen = MakeActor("Screen");
    Object& shown = Object::Create("Shown", &screen.Owner());
    Object& hidden = Object::Create("Hidden", &screen.Owner());
    for (Object* panel : {&shown, &hidden}) panel->Add<Teller>();
    Object::Create("Button", &shown).Add<Teller>();
    // Runs while Screen is being switched on and its children are still waiting for their turn.
    // Shown goes below the active Canvas, is created, and must not be met a second time. Hidden
    // goes below the inactive Closet and has to wait.
    screen.onCreate = [&] {
        shown.SetParent(&canvas);
        hidden.SetParent(&closet);
    };
    screen.Owner().SetActive(true);
    EXPECT_EQ(Told(), "  Shown created\n  Shown enabled\n  Button created\n  Button enabled\n");
    closet.SetActive(true);
    EXPECT_EQ(Told(), "  Hidden created\n  Hidden enabled\n");
}

TEST_F(LifeTest, WhatADisableHookTakesAwayOutlivesItsParent) {
    Object& pool = Object::Create("Pool");
    Actor& screen = MakeActor("Screen");
    Object& portrait = Object::Create("Portrait", &screen.Owner());
    portrait.Add<Teller>();
    // The hook runs before the end reaches the children. Portrait moves from one active parent to
    // another, so it is not even disabled.
    screen.onDisable = [&] { portrait.SetParent(&pool); };
    screen.Owner().SetActive(true);
    Frames();
    Told();

    const Ref<Object> kept = portrait, gone = screen.Owner();
    DestroyNow(screen.Owner());
    EXPECT_EQ(Told(), "");
    EXPECT_FALSE(gone);
    ASSERT_TRUE(kept);
    Frames();
    EXPECT_EQ(Told(), "  Portrait step\n  Portrait frame\n  Portrait late frame\n");
}

TEST_F(LifeTest, LastHooksRunOnceWhateverTheyDo) {
    Object& house = Object::Create("House");
    house.Add<Teller>();
    Actor& room = MakeActor("Room", &house);
    Ref<Object> late;
    // Inside its last hook Room asks again for its own end, then for that of its parent, and tries
    // to switch both back on. Only House has hooks left to run, and they run within this call,
    // ahead of the farewell.
    room.onDestroy = [&] {
        DestroyNow(room);
        DestroyNow(room.Owner());
        DestroyNow(house);
        house.SetActive(false);
        house.SetActive(true);
        room.SetEnabled(false);
        room.SetEnabled(true);
        // Made below an ending object, Late ends with it. Its Teller was never created and so
        // tells nothing, not even an end.
        late = Object::Create("Late", &room.Owner());
        late->Add<Teller>();
        Tell("  Room says farewell");
    };
    room.Owner().SetActive(true);
    Told();
    DestroyNow(room.Owner());
    EXPECT_EQ(Told(), "  House disabled\n  House destroyed\n  Room says farewell\n");
    EXPECT_FALSE(late);
    Frames();
    EXPECT_EQ(Told(), "");
}

// Code that closes its own screen goes on, and may not know that the screen has gone.
TEST_F(LifeTest, WhatIsPutBelowAnEndedObjectEndsWithItsHooks) {
    Object& screen = Object::Create("Screen");
    Object& row = Object::Create("Row");
    row.Add<Teller>();
    Frames();
    Told();
    DestroyNow(screen);
    // Row is disabled as soon as it comes below the ended Screen, and destroyed when the frames go
    // on. Made is never created there, so its Teller stays silent.
    row.SetParent(&screen);
    Object::Create("Made", &screen).Add<Teller>();
    EXPECT_EQ(Told(), "  Row disabled\n");
    const Ref<Object> gone = row;
    Frames(2);
    EXPECT_EQ(Told(), "  Row destroyed\n");
    EXPECT_FALSE(gone);
}

class InputFirst : public Teller {
public:
    static constexpr auto frameOrder = FrameOrder::Input;
};
class HudLast : public Teller {
public:
    static constexpr auto frameOrder = FrameOrder::Hud;
};

TEST_F(LifeTest, FramesRunByDeclaredOrderThenByAge) {
    // Added in the reverse of the wanted order: by age alone Hud would run first and Input last.
    Object::Create("Hud").Add<HudLast>();
    Object& old = Object::Create("Old");
    Object& young = Object::Create("Young");
    old.Add<Teller>();
    young.Add<Teller>();
    Object::Create("Input").Add<InputFirst>();
    Frames();
    Told();
    // Neither a new place in the tree nor a pause changes the order.
    old.ToLast();
    old.SetActive(false);
    old.SetActive(true);
    Told();
    Frames();
    EXPECT_EQ(Told(),
              "  Input step\n  Old step\n  Young step\n  Hud step\n"
              "  Input frame\n  Old frame\n  Young frame\n  Hud frame\n"
              "  Input late frame\n  Old late frame\n  Young late frame\n  Hud late frame\n");
}

TEST_F(LifeTest, AHookThatThrowsIsLoggedWithItsObjectAndEndsAlone) {
    Ref<Object> gone = Object::Create("Gone");
    DestroyNow(*gone);
    Actor& faulty = MakeActor("Faulty");
    faulty.onFrame = [&] { gone->SetActive(false); };
    faulty.Owner().SetActive(true);
    // Younger than Faulty, so its turn comes later in the same frame. Its line shows that the
    // exception stopped one hook and not the frame.
    Object::Create("Sound").Add<Teller>();
    Frames();
    ExpectLogged("OnFrame of Faulty (Actor) failed: used a dead or empty reference");
    EXPECT_NE(Told().find("Sound frame"), std::string::npos);
}

TEST_F(LifeTest, ComponentsComeAndGoWhileTheirObjectRuns) {
    Object& speaker = Object::Create("Speaker");
    Teller& first = speaker.Add<Teller>();
    Teller& second = speaker.Add<Teller>();
    EXPECT_EQ(speaker.GetAll<Teller>(), (std::vector<Teller*>{&first, &second}));
    Frames();
    Told();

    const Ref<Teller> held = first;
    // Destroy waits for the end of the frame. Both Tellers still take part, which gives two lines
    // for each hook, and only then is the first one disabled and destroyed.
    Destroy(first);
    EXPECT_TRUE(held);
    Frames();
    EXPECT_EQ(Told(),
              "  Speaker step\n  Speaker step\n  Speaker frame\n  Speaker frame\n  Speaker late frame\n  Speaker late frame\n"
              "  Speaker disabled\n  Speaker destroyed\n");
    EXPECT_FALSE(held);
    EXPECT_EQ(speaker.Get<Teller>(), &second);
    DestroyNow(second);
    EXPECT_EQ(speaker.Get<Teller>(), nullptr);
}

TEST_F(LifeTest, TimeScaleStopsStepsButNoFrames) {
    Object::Create("Runner").Add<Teller>();
    Frames();
    Told();
    Clock::SetScale(0);
    Frames();
    EXPECT_EQ(Told(), "  Runner frame\n  Runner late frame\n");
    // At scale 1 a frame here holds one step, so double speed needs two.
    Clock::SetScale(2);
    Frames();
    EXPECT_EQ(Told(), "  Runner step\n  Runner step\n  Runner frame\n  Runner late frame\n");
}

TEST_F(LifeTest, AQuietFrameAllocatesNothing) {
    for (int i = 0; i < 100; ++i) MakeActor("Actor").Owner().SetActive(true);
    Actor& waiting = MakeActor("Waiting");
    waiting.Owner().SetActive(true);
    // The lambda is a temporary and gone before the routine is resumed. Captures would dangle, so
    // it has none.
    StartRoutine(waiting, []() -> Routine {
        for (;;) co_await NextFrame();
    }());
    Delay(1000, [] {});
    // Starting up may still allocate, so the count begins only after these frames. The routine and
    // the delay of 1000 seconds are both still waiting while it runs.
    Frames(3);
    const int allocations = CountAllocations([this] { Frames(10); });
    if (allocations < 0) GTEST_SKIP() << "only the checked build counts allocations";
    EXPECT_EQ(allocations, 0);
}

}   // namespace
}   // namespace engine
