/*
 * Covers what happens to references, events and callbacks when an object dies or a handler changes
 * the very thing that is calling it. Tower serves as the target: it is tracked, has an interface
 * without tracking, and counts what reaches it in rung.
 */
#include <gtest/gtest.h>

#include <memory>

#include "engine/base/event.h"
#include "engine/base/ref.h"

using namespace engine;

namespace {

struct Bell {
    virtual ~Bell() = default;
    virtual int Ring() = 0;
};
struct Tower : Tracked, Bell {
    int Ring() override { return ++rung; }
    void Hear(int times) { rung += times; }
    int rung = 0;
};

}   // namespace

TEST(Ref, TestsFalseAfterDeathAlsoWhenItsSlotIsUsedAgain) {
    auto tower = std::make_unique<Tower>();
    const Ref<Tower> link(tower.get());
    // Bell has no Tracked base, yet a link made from a Tower must notice that Tower's death.
    const Ref<Bell> bell(tower.get());
    const Ref<Tracked> base = link;
    EXPECT_EQ(bell->Ring(), 1);
    EXPECT_TRUE(base == link);
    tower = nullptr;
    // Built right after the first tower died, this one may take over its slot; the old links must
    // not come alive through it.
    const Tower next;
    EXPECT_FALSE(link);
    EXPECT_FALSE(bell);
    EXPECT_TRUE(link == nullptr);
    EXPECT_THROW(link->Ring(), DeadReference);
    EXPECT_THROW(bell->Ring(), DeadReference);
}

TEST(Ref, EndsWithExpireWhileTheObjectLivesOn) {
    Tower tower;
    const Ref<Tower> link(tower);
    Expire(tower);
    EXPECT_FALSE(link);
    EXPECT_FALSE(Ref<Tower>(tower)) << "none can be taken any more";
}

TEST(Event, CallsInOrderWithDuplicatesAndRemovesOne) {
    Tower tower;
    std::string heard;
    Event<int> event;
    event.Add(&tower, &Tower::Hear);
    event.Add(&tower, &Tower::Hear);
    event.Add([&heard](int) { heard += "a"; });
    event.Add(&tower, [&heard](int) { heard += "b"; });
    // Hear was added twice, so 2 arrives twice and rung is 4; after one removal, 1 arrives once
    // and makes it 5.
    event(2);
    EXPECT_EQ(tower.rung, 4);
    EXPECT_EQ(heard, "ab");
    event.Remove(&tower, &Tower::Hear);
    event(1);
    EXPECT_EQ(tower.rung, 5);
}

TEST(Event, SkipsTheDeadAndToleratesChangesWhileItCalls) {
    auto tower = std::make_unique<Tower>();
    Event<> event;
    int calls = 0;
    // The handler added here waits for the next round. In this one the second handler adds 1, the
    // third ends the tower and the fourth is skipped.
    event.Add([&] { event.Clear(), event.Add([&] { calls += 100; }); });
    event.Add(tower.get(), [&] { calls += 1; });
    event.Add([&] { tower = nullptr; });
    event.Add(tower.get(), [&] { calls += 10; });
    event();
    EXPECT_EQ(calls, 1) << "those called before stay in the round, the dead drop out";
    event();
    EXPECT_EQ(calls, 101);
}

TEST(Callback, MayReplaceItselfWhileItRuns) {
    Callback<> call;
    int runs = 0;
    const std::string longText = "kept by the callback that is running, beyond any small buffer";
    call = [&, longText] {
        // The next line still reads a captured string, so the running function must outlive its
        // own replacement.
        call = nullptr;
        runs += static_cast<int>(longText.size() > 0);
    };
    call();
    call();
    EXPECT_EQ(runs, 1);
    EXPECT_FALSE(call);
}
