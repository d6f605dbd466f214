/*
 * Follows a Ref from the making of its target through death, expiry, copying and conversion to a
 * base or interface. A dead Ref tests false, gives a null pointer, throws when dereferenced and
 * equals an empty one. It must stay dead even when a new object takes the place of the old.
 */
#include "engine/base/ref.h"

#include <gtest/gtest.h>

#include <memory>
#include <vector>

using namespace engine;

namespace {

struct Painter {   // an interface that knows nothing of references
    virtual ~Painter() = default;
    virtual int Paint() = 0;
};
struct Thing : Tracked {
    int value = 1;
};
struct Brush : Thing, Painter {
    int Paint() override { return value; }
};

}   // namespace

TEST(Ref, SeesTheDeathOfItsTarget) {
    auto thing = std::make_unique<Thing>();
    const Ref<Thing> ref = thing.get(), copy = ref;
    EXPECT_TRUE(ref);
    EXPECT_EQ(ref->value, 1);
    thing.reset();
    EXPECT_FALSE(ref);
    EXPECT_EQ(copy.Get(), nullptr);
    EXPECT_THROW(copy->value = 2, DeadReference);
    EXPECT_THROW(*Ref<Thing>(), DeadReference);
}

TEST(Ref, NeverPointsAtASuccessor) {
    std::vector<Ref<Thing>> dead;
    // The temporary owner dies at the end of this statement, so each stored Ref is already dead
    // when the next object is made, which may reuse its memory.
    for (int i = 0; i < 1000; ++i) dead.push_back(std::make_unique<Thing>().get());
    std::vector<std::unique_ptr<Thing>> successors;
    for (int i = 0; i < 1000; ++i) successors.push_back(std::make_unique<Thing>());
    for (const auto& ref : dead) EXPECT_FALSE(ref);
}

TEST(Ref, ExpiresBeforeItsMemoryGoes) {
    Thing thing;
    const Ref<Thing> before = thing;
    Expire(thing);
    EXPECT_FALSE(before);
    EXPECT_FALSE(Ref<Thing>(thing));   // nor can a new one be made
    const Thing successor;
    Expire(thing);   // again: this must not end the one that took its place
    EXPECT_TRUE(Ref<const Thing>(successor));
    EXPECT_EQ(thing.value, 1);
}

TEST(Ref, FollowsInterfaces) {
    auto brush = std::make_unique<Brush>();
    // Painter is a second base of Brush, so its address differs from that of the Thing part; the
    // comparison below must go by the object, not by raw addresses.
    const Ref<Painter> painter = static_cast<Painter*>(brush.get());
    const Ref<Thing> thing = Ref<Brush>(brush.get());
    EXPECT_EQ(painter->Paint(), 1);
    EXPECT_EQ(painter.Get(), brush.get());
    EXPECT_TRUE(painter == thing);
    brush.reset();
    EXPECT_FALSE(painter);
}

TEST(Ref, EqualsByTarget) {
    const Thing one, other;
    const Ref<const Thing> a = one, b = one, c = other;
    EXPECT_EQ(a, b);
    EXPECT_FALSE(a == c);
    EXPECT_TRUE(a == &one);
    Ref<Thing> dead = std::make_unique<Thing>().get();
    EXPECT_TRUE(dead == Ref<Thing>());
    EXPECT_TRUE(dead == nullptr);
    EXPECT_FALSE(a == nullptr);
}

TEST(Ref, CopiesOfAnObjectAreTheirOwnTarget) {
    auto original = std::make_unique<Thing>();
    const Ref<Thing> ref = original.get();
    Thing copy = *original;
    EXPECT_FALSE(ref == &copy);
    // Assignment must copy the value but not the identity: when the original dies, the copy can
    // still be referred to.
    copy = *original;
    original.reset();
    EXPECT_FALSE(ref);
    EXPECT_TRUE(Ref<Thing>(copy));
}
