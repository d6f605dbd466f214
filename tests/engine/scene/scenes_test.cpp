/*
 * Loads small scenes written as XML, lets frames pass and checks which scenes, objects and hooks
 * are left. A load is a request that a later frame carries out, so the tests call Frames before
 * they look at its outcome. Two counters shared by the whole file, starts and ticks, tell how
 * often the hooks of Ticker ran. The fixture zeroes them, and a test zeroes them again where its
 * own count should begin later.
 */
#include "engine/scene/scenes.h"

#include "engine/scene/routine.h"
#include "engine/scene/template.h"
#include "tests/support/engine_test.h"

namespace engine {
namespace {

int starts = 0, ticks = 0;

class Ticker : public Component {
public:
    void OnCreate() override {
        StartRoutine(*this, Tick());
        Delay(0, this, [] { ++ticks; });
    }
    void OnStart() override { ++starts; }
    void OnFrame() override { ++ticks; }

private:
    static Routine Tick() {
        // The increment comes after the wait, so beginning the routine counts nothing and each
        // resumption counts one.
        for (;; ++ticks) co_await NextFrame();
    }
};

class SceneTest : public EngineTest {
protected:
    SceneTest() {
        starts = ticks = 0;
        ComponentType::Register<Ticker>();
        Content("Scenes/Menu.xml", R"(<Scene><Object name="Menu"><Ticker/></Object></Scene>)");
        Content("Scenes/Match/Night.xml", R"(<Scene><Object name="Ball"/></Scene>)");
    }
    static std::string SceneNames() {
        std::string names;
        for (const Scene* scene : Scenes::All()) names += scene->Name() + " ";
        return names;
    }
};

// Finds its mate, which may stand later in the file and not have been created yet.
class Seeker : public Component {
public:
    void OnCreate() override { found = FindComponent<Ticker>(); }
    Ref<Ticker> found;
};

TEST_F(SceneTest, SceneMatesFindEachOtherInTheirFirstHooks) {
    ComponentType::Register<Seeker>();
    Content("Scenes/Pair.xml", R"(<Scene><Object name="A"><Seeker/></Object><Object name="B"><Ticker/></Object></Scene>)");
    Scenes::Load("Pair");
    Frames();
    EXPECT_TRUE(FindComponent<Seeker>()->found);
}

TEST_F(SceneTest, WhatTheLoadedNoticeDestroysNeverStarts) {
    // The listener that destroys the root has to be called although this one throws; the log line
    // and the missing Menu prove both.
    Scenes::Loaded().Add([](Scene&, bool) { throw std::runtime_error("no pools here"); });
    Scenes::Loaded().Add([](Scene& scene, bool) { Destroy(*scene.Roots().front()); });
    Scenes::Load("Menu");
    Frames(3);
    EXPECT_EQ(starts, 0);
    EXPECT_EQ(FindObject("Menu"), nullptr);
    ExpectLogged("A listener to the loading of Menu failed: no pools here");
}

// Asks for the match in its frame hook, and goes on making things.
class Leaver : public Component {
public:
    static constexpr auto frameOrder = FrameOrder::Input;
    void OnFrame() override {
        Scenes::Load("Match/Night");
        Object::Create("Late").Add<Ticker>();
        // Counting begins anew with the request, so whatever the leaving scene still does shows
        // up: Menu's frame hook and routine would turn the expected 3 into 5.
        ticks = 0;
    }
    void OnLateFrame() override { ADD_FAILURE() << "a leaving scene goes on"; }
};

TEST_F(SceneTest, ASceneAboutToBeReplacedIsSilentButWhatIsKeptGoesOn) {
    Scenes::Load("Menu");
    Frames(3);
    EXPECT_GT(ticks, 0);
    Object::Create("Leaver").Add<Leaver>();
    Object& kept = Object::Create("Kept");
    kept.Add<Ticker>();
    Scenes::Keep(kept);
    // Menu's Ticker has started by now. From here the kept Ticker may add one start, while the
    // Ticker on Late would make it two.
    starts = 0;
    Frames();
    EXPECT_EQ(starts, 1);
    EXPECT_EQ(ticks, 3);   // frame, routine and delayed call of the kept one
    EXPECT_EQ(SceneNames(), "Night ");
    EXPECT_EQ(FindObject("Menu"), nullptr);
    EXPECT_EQ(FindObject("Late"), nullptr);
    EXPECT_NE(FindObject("Kept"), nullptr);
    EXPECT_NE(FindObject("Ball"), nullptr);
}

TEST_F(SceneTest, WhatIsRescuedFromALeavingSceneStillStarts) {
    Scenes::Load("Menu");
    Frames();
    Scenes::Load("Match/Night");
    // The requested load has not happened yet, so Menu can still be found and moved out of the
    // scene that is about to go.
    Scenes::Keep(*FindObject("Menu"));
    Frames(2);
    EXPECT_EQ(starts, 1);
}

TEST_F(SceneTest, ScenesComeOnTopAndGo) {
    Scenes::Load("Menu");
    Frames();
    Scenes::LoadAdditive("Match/Night");
    EXPECT_TRUE(Scenes::IsLoading());
    Frames();
    EXPECT_FALSE(Scenes::IsLoading());
    EXPECT_EQ(SceneNames(), "Menu Night ");
    EXPECT_EQ(Scenes::Active().Name(), "Menu");

    Scene* night = Scenes::Find("NIGHT");
    ASSERT_NE(night, nullptr);
    Scenes::SetActive(*night);
    // New objects go to the active scene, so Star belongs to Night and has to vanish with it
    // below.
    EXPECT_EQ(Object::Create("Star").GetScene(), night);
    Scenes::Unload(*night);
    Frames();
    EXPECT_EQ(SceneNames(), "Menu ");
    EXPECT_EQ(FindObject("Star"), nullptr);
    EXPECT_EQ(Scenes::Active().Name(), "Menu");
}

TEST_F(SceneTest, AMissingSceneIsReportedAndNothingChanges) {
    Scenes::Load("Menu");
    Frames();
    Scenes::Load("Nowhere");
    Scenes::Load("../Menu");
    Frames();
    ExpectLogged("There is no scene \"Nowhere\"");
    ExpectLogged("There is no scene \"../Menu\"");
    EXPECT_EQ(SceneNames(), "Menu ");
}

// A boot scene that moves on at once, and objects made by the last hooks of a scene.
class Boot : public Component {
public:
    void OnCreate() override { Scenes::Load("Menu"); }
    // A Ghost that came alive would ask for Menu once more through its own Boot, so it must not
    // outlive the change of scenes.
    void OnDestroy() override { Object::Create("Ghost").Add<Boot>(); }
};

TEST_F(SceneTest, AScenesOwnHooksMayAskForTheNext) {
    ComponentType::Register<Boot>();
    Content("Scenes/Boot.xml", R"(<Scene><Object name="Boot"><Boot/></Object></Scene>)");
    Scenes::Load("Boot");
    Frames();
    // The request made in OnCreate does not cut short the load it was made in: Boot stands for
    // this frame and gives way in the next ones.
    EXPECT_EQ(SceneNames(), "Boot ");
    Frames(2);
    EXPECT_EQ(SceneNames(), "Menu ");
    EXPECT_EQ(FindObject("Ghost"), nullptr);
    EXPECT_EQ(starts, 1);
}

}   // namespace
}   // namespace engine
