/*
 * Two kinds of singleton are driven here: a component that is looked up in the scene, and a plain
 * object made by the first call to Instance(). Keeper and Bank count their Initialize() calls, so
 * a test can tell a second start from a first. Early and Hider ask for the Keeper from OnCreate(),
 * at a moment when its own hooks have not run yet.
 */
#include "game/core/singleton.h"

#include "tests/support/engine_test.h"

using namespace korvanta;

namespace {

class Keeper final : public SceneSingleton<Keeper> {
public:
    int initialized = 0;

protected:
    void Initialize() override { ++initialized; }
};

// Asks for the manager before it has been created.
class Early final : public Component {
public:
    void OnCreate() override { found = Keeper::Instance(); }
    Ref<Keeper> found;
};

class Hider final : public Component {
public:
    void OnCreate() override { Keeper::Instance()->Owner().SetActive(false); }
};

class Bank final : public Singleton<Bank> {
public:
    int initialized = 0;
    Bank* seenInside = nullptr;

protected:
    // Calling Instance() from inside Initialize() works just because the object is stored first;
    // otherwise the call would find nothing and start another one.
    void Initialize() override { ++initialized, seenInside = &Instance(); }
};

class SceneSingletonTest : public EngineTest {
protected:
    SceneSingletonTest() { ComponentType::Register<Keeper>(), ComponentType::Register<Early>(); }
};

}   // namespace

TEST_F(SceneSingletonTest, IsInitializedOnceWhoeverComesFirst) {
    Object& root = Make("<Object><Object><Early/></Object><Object><Keeper/></Object></Object>");
    const auto* early = root.GetBelow<Early>();
    ASSERT_TRUE(early->found);
    EXPECT_EQ(early->found->initialized, 1);
    EXPECT_EQ(Keeper::Instance(), early->found.Get());
}

TEST_F(SceneSingletonTest, ADuplicateIsNamedAndItsEndPassesTheOfficeOn) {
    EXPECT_EQ(Keeper::Instance(), nullptr);
    ExpectLogged("Missing Singleton 'Keeper'");
    Keeper& first = Object::Create("First").Add<Keeper>();
    Keeper& second = Object::Create("Second").Add<Keeper>();
    ExpectLogged("Two instances of the same singleton 'Second (Keeper)'");
    EXPECT_EQ(Keeper::Instance(), &first);
    // The second Keeper held the office, so its end leaves nobody ready although one is available.
    // The next Instance() finds the first again and initializes it once more, hence the count of
    // 2.
    DestroyNow(second.Owner());
    EXPECT_FALSE(Keeper::IsReady());
    EXPECT_TRUE(Keeper::IsAvailable());
    EXPECT_EQ(Keeper::Instance(), &first);
    EXPECT_EQ(first.initialized, 2);
    DestroyNow(first.Owner());
    EXPECT_EQ(Keeper::Instance(), nullptr) << "without a word: there has been one";
}

TEST_F(SceneSingletonTest, OneThatWasHiddenBeforeItWokeLeavesNothingToTheNext) {
    // Asked for by an earlier part, then hidden by it: its own hooks never run.
    ComponentType::Register<Hider>();
    Object& match = Make("<Object><Object><Hider/></Object><Object><Keeper/></Object></Object>");
    DestroyNow(match);
    EXPECT_EQ(Object::Create("Next match").Add<Keeper>().initialized, 1);
}

TEST(SingletonTest, IsStoredBeforeItIsInitialized) {
    EXPECT_EQ(Bank::Instance().seenInside, &Bank::Instance());
    Ref<Bank> old(Bank::Instance());
    Bank::Release();
    // The Ref does not keep the Bank alive: it turns empty on Release(), and the next Instance()
    // builds a new object whose count starts again.
    EXPECT_FALSE(old);
    EXPECT_EQ(Bank::Instance().initialized, 1);
}
