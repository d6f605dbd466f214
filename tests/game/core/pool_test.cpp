/*
 * Checks how pooled objects are handed out, taken back, watched and cleared, and that a pooled
 * looping effect can be used again. The fixture writes small templates and builds a manager from
 * metadata, and pools are then fetched by prefab name. Objects move between being out and being
 * available, and the tests follow that through counts, active flags and listener calls.
 */
#include "game/core/pool.h"
#include "game/core/effects.h"
#include "game/core/register.h"
#include "tests/support/engine_test.h"

using namespace korvanta;

class PoolTest : public EngineTest {
protected:
    PoolTest() {
        RegisterCore();
        Content("PoolableObjects/MissionItem.xml", R"(<Object name="MissionItem"/>)");
        Content("PoolableObjects/PlayerPortrait.xml", R"(<Object name="PlayerPortrait"/>)");
    }
    // Each call builds another manager, so a test should call it once and keep the result. Only
    // PlayerPortrait is filled beforehand, with 2 copies, and MissionItem has a pool without being
    // listed.
    PoolManager& Manager() {
        return *Make(
                    R"(<Object><PoolManager><metaData><item prefabName="PlayerPortrait" poolInitialSize="2"/></metaData></PoolManager></Object>)")
                    .Get<PoolManager>();
    }
};

TEST_F(PoolTest, HandsOutAndTakesBackByItsRules) {
    Pool& pool = *Manager().GetPool("MissionItem");
    std::vector<Ref<PooledObject>> out;
    for (int i = 0; i < 6; ++i) out.push_back(pool.Retrieve());
    // Copies are numbered from 0, so the sixth ends in 5.
    EXPECT_EQ(out[5]->Owner().Name(), "MissionItem-5");
    EXPECT_EQ(pool.Internal().PoolSize(), 6);
    EXPECT_TRUE(out[0]->Owner().IsActive());
    out[0]->Return();
    out[0]->Return();
    ExpectLogged("Object has already been returned!");
    // The second return is logged and ignored. Stored twice, the object could be given to two
    // users at once.
    EXPECT_EQ(pool.Internal().AvailableElements(), 1);
    EXPECT_EQ(pool.Retrieve(), out[0].Get());
    out[0]->Return();
    DestroyNow(out[0]->Owner());
    EXPECT_NE(pool.Retrieve(), nullptr) << "a copy that died in the pool is passed over";
}

TEST_F(PoolTest, WhatIsTakenStandsOnItsPlaceWhereverItStoodBefore) {
    Content("PoolableObjects/Mug.xml", R"(<Object name="Mug" size="88 112"/>)");
    // The manager is not used directly, but TakeFromPool is given only a name and a place.
    Manager();
    Object& screen = Make(
        "<Object size='700 700'><Object name='Far' at='300 -200' size='88 112'/><Object name='Near' at='10 20' size='88 112'/></Object>");
    std::vector<Ref<PooledObject>> taken{TakeFromPool("Mug", *screen.Child("Far"))};
    // The copy goes back with a changed scale, so the checks below show that taking it again
    // resets both scale and position.
    taken[0]->Owner().SetLocalScale(Vec3(2));
    ReturnToPool(taken);
    const Object& mug = TakeFromPool("Mug", *screen.Child("Near"))->Owner();
    EXPECT_EQ(mug.Position(), screen.Child("Near")->Position());
    EXPECT_EQ(mug.LocalScale(), Vec3(1));
}

// A screen that watches what comes and goes.
class Watcher : public Component, public PoolListener<PooledObject>, public PooledObjectListener {
public:
    void OnObjectRetrieved(PooledObject&) override { heard += "out "; }
    void OnObjectReturned(PooledObject&) override { heard += "in "; }
    void OnRetrieve(PooledObject&) override { heard += "I go "; }
    void OnReturn(PooledObject&) override { heard += "I come "; }
    // Static, so that the text can still be read after the watcher is destroyed.
    static inline std::string heard;
};

TEST_F(PoolTest, ListenersHearUntilTheyDie) {
    Pool& pool = *Manager().GetPool("MissionItem");
    PooledObject& item = *pool.Retrieve();
    Watcher& watcher = Object::Create("Screen").Add<Watcher>();
    pool.Internal().AddListener(&watcher);
    item.AddListener(&watcher);
    item.Return();
    pool.Retrieve();
    // The listeners of the object hear before those of the pool, both on return and on retrieval.
    // The exchange also empties the text for the second half.
    EXPECT_EQ(std::exchange(Watcher::heard, ""), "I come in I go out ");
    Destroy(watcher.Owner());
    Frames();
    item.Return();
    pool.Retrieve();
    EXPECT_EQ(Watcher::heard, "");
}

TEST_F(PoolTest, EmptyingSparesWhatIsNamedAndWhatIsOut) {
    PoolManager& manager = Manager();
    const Ref<PooledObject> item(manager.GetPool("MissionItem")->Retrieve());
    // The names given are the pools to keep: PlayerPortrait still has its 2 copies, while the
    // other pools lose what is available. The item that is out survives and can be returned later.
    manager.ClearPools({"PlayerPortrait"});
    Frames();
    EXPECT_EQ(manager.GetPool("PlayerPortrait")->Internal().AvailableElements(), 2);
    EXPECT_EQ(manager.GetPool("MissionItem")->Internal().AvailableElements(), 0);
    ASSERT_TRUE(item);
    item->Return();
    EXPECT_EQ(manager.GetPool("MissionItem")->Internal().AvailableElements(), 1);
    EXPECT_EQ(manager.GetPool("Nobody"), nullptr);
    ExpectLogged("There is no pool with that name!");
}

TEST_F(PoolTest, ALoopedEffectPlaysAgainAndAgain) {
    Content(
        "Effects/Rain.xml",
        R"(<Object name="Rain"><ParticleSystem duration="1" loops="true" rate="30" lifetime="0.4 0.4"/><PoolableLoopedParticles/></Object>)");
    auto& factory = Object::Create("Factory").Add<EffectsFactory>();
    for (int use = 0; use < 2; ++use) {
        PoolableParticles* effect = factory.GetEffect("Rain", {1, 2, 3}, kNoRotation);
        ASSERT_NE(effect, nullptr);
        auto& particles = *effect->Owner().Get<ParticleSystem>();
        EXPECT_TRUE(particles.emits) << use;
        Seconds(0.8);
        // Emission has stopped by 0.8 seconds, but particles live for 0.4 more, so the object must
        // stay active until they are gone. At 1.2 seconds it is inactive, and the second use must
        // switch emission on again.
        EXPECT_FALSE(particles.emits);
        EXPECT_TRUE(effect->Owner().IsActive());
        Seconds(0.4);
        EXPECT_FALSE(effect->Owner().IsActive());
    }
}
