/*
 * Exercises events and callbacks by letting receivers append to one shared string, so a single
 * comparison checks who was called, in what order and with which value. The fixture empties that
 * string before each test. Receivers derive from Tracked, which lets a callback notice that its
 * object has been destroyed and stay silent.
 */
#include "engine/base/event.h"

#include <gtest/gtest.h>

#include <memory>
#include <string>

using namespace engine;

namespace {

std::string heard;

struct Listener : Tracked {
    explicit Listener(std::string name = "a") : name(std::move(name)) {}
    void Hear(int value) { heard += name + std::to_string(value); }
    void HearToo(int value) { heard += name + "too" + std::to_string(value); }
    std::string name;
};
struct Door {   // an interface
    virtual ~Door() = default;
    void Open() { heard += "open"; }
};
// Door itself is not Tracked. A callback made from a Door pointer has to find the Tracked part of
// the whole object, and the virtual destructor makes Door polymorphic so that this can be done at
// run time.
struct Gate : Tracked, Door {};

class EventTest : public testing::Test {
    void SetUp() override { heard.clear(); }
};

}   // namespace

TEST_F(EventTest, CallsInOrderAndCountsDuplicates) {
    Listener a("a"), b("b");
    Event<int> event;
    event.Add(&a, &Listener::Hear);
    event.Add(&b, &Listener::Hear);
    event.Add(&a, &Listener::Hear);
    event(1);
    EXPECT_EQ(heard, "a1b1a1");
    event.Remove(&a, &Listener::Hear);   // the first of the two
    // HearToo was never added, so this must leave the remaining entry of the same receiver alone.
    event.Remove(&a, &Listener::HearToo);
    event(2);
    EXPECT_EQ(heard, "a1b1a1b2a2");
    event.Clear();
    event(3);
    EXPECT_TRUE(event.Empty());
    EXPECT_EQ(heard, "a1b1a1b2a2");
}

TEST_F(EventTest, ChangesDuringACallCountFromTheNext) {
    Listener a("a"), b("b");
    Event<int> event;
    event.Add([&](int) {
        event.Remove(&a, &Listener::Hear);
        event.Add(&b, &Listener::Hear);
    });
    event.Add(&a, &Listener::Hear);
    event(1);
    // The removed a still hears the call under way and the added b does not yet. In the second
    // call b answers once, because the entry added during that call waits for a third.
    EXPECT_EQ(heard, "a1");
    event(2);
    EXPECT_EQ(heard, "a1b2");

    Event<> ending;
    int calls = 0;
    // The handler empties the event that holds it, yet the second handler still runs in this
    // round; the next call finds nobody, so the count stays at 2.
    ending.Add([&] { ++calls, ending.Clear(); });
    ending.Add([&] { ++calls; });
    ending();
    ending();
    EXPECT_EQ(calls, 2);
}

TEST_F(EventTest, TheDeadAreSilent) {
    Event<int> event;
    auto a = std::make_unique<Listener>("a");
    auto b = std::make_unique<Listener>("b");
    event.Add([&](int) { b.reset(); });   // dies during the call
    event.Add(a.get(), &Listener::Hear);
    event.Add(b.get(), &Listener::Hear);
    // The lambda never touches b; passing b as receiver only ties its lifetime to that object.
    event.Add(b.get(), [](int) { heard += "lambda"; });
    const Callback<int> callback(b.get(), &Listener::Hear);
    EXPECT_TRUE(callback);
    event(1);
    EXPECT_EQ(heard, "a1");
    EXPECT_FALSE(callback);
    callback(2);
    EXPECT_EQ(heard, "a1");
}

TEST_F(EventTest, ManyShortLivedListenersLeaveNoTrace) {
    Listener a("a"), b("b");
    Event<int> event;
    event.Add(&a, &Listener::Hear);
    // The temporary listener dies at the end of this statement, so each entry is dead as soon as
    // it is added. Adding must clear such entries out, or the count would reach 1002.
    for (int i = 0; i < 1000; ++i) event.Add(std::make_unique<Listener>().get(), &Listener::Hear);
    event.Add(&b, &Listener::Hear);
    EXPECT_LT(event.Count(), 10u);
    event(1);
    EXPECT_EQ(heard, "a1b1");
}

TEST_F(EventTest, CallbacksEqualByReceiverAndMethod) {
    Listener a, b;
    using Call = Callback<int>;
    EXPECT_TRUE(Call(&a, &Listener::Hear) == Call(&a, &Listener::Hear));
    EXPECT_FALSE(Call(&a, &Listener::Hear) == Call(&b, &Listener::Hear));
    EXPECT_FALSE(Call(&a, &Listener::Hear) == Call(&a, &Listener::HearToo));
    EXPECT_FALSE(Call(&a, &Listener::Hear) == Call());
    EXPECT_TRUE(Call() == Call(nullptr));
    const auto lambda = [](int) {};
    // A lambda has no receiver and method to compare, so equality follows copies: two callbacks
    // built separately from one lambda differ.
    const Call first = lambda, copy = first, second = lambda;
    EXPECT_TRUE(first == copy);
    EXPECT_FALSE(first == second);
}

TEST_F(EventTest, ACallbackMayClearItselfWhileItRuns) {
    Callback<> callback;
    // The long text lives on the heap and belongs to the lambda. If the assignment destroyed the
    // running lambda at once, the next line would read freed memory.
    callback = [&callback, kept = std::string("still here, and longer than a small text")] {
        callback = nullptr;
        heard = kept;
    };
    callback();
    EXPECT_EQ(heard, "still here, and longer than a small text");
    EXPECT_FALSE(callback);
    callback();
}

TEST_F(EventTest, InterfacesCanReceive) {
    auto gate = std::make_unique<Gate>();
    Door* door = gate.get();
    const Callback<> callback(door, &Door::Open);
    callback();
    EXPECT_EQ(heard, "open");
    gate.reset();
    callback();
    EXPECT_EQ(heard, "open");
}
