/*
 * Checks routines and delayed calls: when they go on, how they end and what they leave behind.
 * They add words to one shared text, and CleanUp adds its own when a routine's locals are
 * destroyed, so the text shows both the order and the end. StartRoutine runs a routine at once up
 * to its first wait, and Frames then carries it on.
 */
#include "engine/scene/routine.h"

#include "engine/base/clock.h"
#include "tests/support/engine_test.h"

namespace engine {
namespace {

std::string told;
struct CleanUp {
    std::string line;
    ~CleanUp() { told += line; }
};

class Host : public Component {};

class RoutineTest : public EngineTest {
protected:
    RoutineTest() : host(Object::Create("Host").Add<Host>()) { told.clear(); }
    // Which frame, counted from now, first finds `done`.
    static int FramesUntil(const std::function<bool()>& done, const std::function<void()>& frame) {
        // Asks before the first frame, so 0 would mean that nothing had to pass. After 1000 frames
        // without success the answer is -1.
        for (int i = 0; i < 1000; ++i, frame())
            if (done()) return i;
        return -1;
    }
    Host& host;
};

Routine AfterWaiting(Routine::Waiting (*wait)(float), float seconds) {
    co_await wait(seconds);
    told += "done";
}

TEST_F(RoutineTest, WaitsEndInTheirFrame) {
    const struct {
        const char* name;
        Routine::Waiting (*wait)(float);
        float seconds, scale;
        int frames;
    } cases[] = {
        {"a moment", Wait, 0, 1, 1},   {"half a second", Wait, 0.5f, 1, 30},     {"at double speed", Wait, 0.5f, 2, 15},
        {"paused", Wait, 0.1f, 0, -1}, {"unscaled", WaitUnscaled, 0.025f, 0, 2}, {"real", WaitReal, 0.1f, 0, 6},
    };
    // A frame lasts 1/60 of a second: 0.5 seconds take 30 frames, or 15 at double speed, and 0.025
    // are 1.5 frames and end in the second. A wait of 0 still takes one frame.
    for (const auto& one : cases) {
        told.clear();
        Clock::SetScale(one.scale);
        const int id = StartRoutine(host, AfterWaiting(one.wait, one.seconds));
        EXPECT_EQ(FramesUntil([] { return told == "done"; }, [this] { Frames(); }), one.frames) << one.name;
        // The paused routine is still waiting here. Left alone, it could add its word to a later
        // case once time moves again.
        StopRoutine(id);
    }
}

Routine Inner(int frames, bool fails) {
    const CleanUp cleanUp{"inner gone. "};
    for (int i = 0; i < frames; ++i) co_await NextFrame();
    if (fails) throw std::runtime_error("no answer");
    told += "inner done. ";
}

Routine Outer(int frames, bool fails) {
    const CleanUp cleanUp{"outer gone. "};
    try {
        co_await Inner(frames, fails);
        co_await Inner(0, false);
    } catch (const std::runtime_error& error) {
        told += std::string(error.what()) + ". ";
    }
    told += "outer done. ";
}

TEST_F(RoutineTest, ARoutineAwaitsAnotherAndCatchesWhatItThrows) {
    StartRoutine(host, Outer(2, false));
    Frames();
    EXPECT_EQ(told, "");
    Frames();
    // The second Inner has nothing to wait for, so everything from the first one's end to Outer's
    // own falls into one frame.
    EXPECT_EQ(std::exchange(told, ""), "inner done. inner gone. inner done. inner gone. outer done. outer gone. ");
    StartRoutine(host, Outer(1, true));
    Frames();
    // Inner's locals are gone before Outer catches the error, and the second Inner is skipped.
    EXPECT_EQ(std::exchange(told, ""), "inner gone. no answer. outer done. outer gone. ");
    StartRoutine(host, Inner(1, true));
    Frames(2);
    ExpectLogged("a routine of Host (Host) failed: no answer");
}

TEST_F(RoutineTest, RoutinesEndWithTheirOwnerAndCleanUp) {
    const struct {
        const char* name;
        std::function<void(Host&)> end;
        bool ends;
    } cases[] = {
        {"disabled", [](Host& one) { one.SetEnabled(false); }, false},
        {"switched off", [](Host& one) { one.Owner().SetActive(false); }, true},
        {"disabled, then switched off", [](Host& one) { one.SetEnabled(false), one.Owner().SetActive(false); }, true},
        {"component destroyed", [](Host& one) { DestroyNow(one); }, true},
        {"object destroyed", [](Host& one) { DestroyNow(one.Owner()); }, true},
    };
    // Disabling a component leaves its routines running, and switching its object off ends them,
    // even if the component was disabled before. The 1000 frames outlast the test, so the routine
    // that goes on adds nothing to later cases.
    for (const auto& one : cases) {
        told.clear();
        Host& owner = Object::Create("Owner").Add<Host>();
        StartRoutine(owner, Outer(1000, false));
        Frames();
        one.end(owner);
        EXPECT_EQ(told, one.ends ? "inner gone. outer gone. " : "") << one.name;
        Frames();
    }
    told.clear();
    host.Owner().SetActive(false);
    // An id of 0 means that nothing was started. This Inner would finish without a wait, so the
    // empty text shows that its body never ran.
    EXPECT_EQ(StartRoutine(host, Inner(0, false)), 0);
    EXPECT_EQ(told, "");
}

// Its last words.
class Farewell : public Component {
    void OnDisable() override { StartRoutine(*this, Inner(1, false)); }
    void OnDestroy() override { StartRoutine(*this, Inner(1, false)); }
};

TEST_F(RoutineTest, AnEndingComponentStartsNone) {
    // Only the component ends; its object stays active. A routine that was begun and then dropped
    // would still have told "inner gone. ".
    Destroy(host.Owner().Add<Farewell>());
    Frames(3);
    EXPECT_EQ(told, "") << "neither begun nor kept";
    ExpectLogged("Host (Farewell) is not active and cannot start a routine");
}

Routine SwitchesItselfOff(Host& host) {
    // The routine ends its own owner while it is running, so it can be cleared away only when it
    // reaches the wait. Switching the owner on again does not bring it back.
    host.Owner().SetActive(false);
    told += "still here. ";
    co_await NextFrame();
    told += "never. ";
}

TEST_F(RoutineTest, ARoutineThatEndsItselfRunsToItsNextWait) {
    StartRoutine(host, SwitchesItselfOff(host));
    host.Owner().SetActive(true);
    Frames(3);
    EXPECT_EQ(told, "still here. ");
}

TEST_F(RoutineTest, DelayedCallsComeOnceInTheOrderOfTheirTimes) {
    const Ref<Object> shortLived = Object::Create("ShortLived");
    Host& cancelled = Object::Create("Cancelled").Add<Host>();
    Delay(0.1f, [] { told += "late. "; });
    // Comes due together with the cancelled call but was asked for first, so it can still take
    // that one away.
    Delay(0.05f, &host, [this, &cancelled] {
        told += "early. ";
        CancelDelays(cancelled);
    });
    Delay(0.05f, &cancelled, [] { told += "cancelled. "; });
    Delay(0, [] {
        told += "next. ";
        // A delay of 0 asked for within a delayed call waits for the next frame.
        Delay(0, [] { told += "after. "; });
    });
    Delay(0, shortLived.Get(), [] { told += "dead. "; });
    DestroyNow(*shortLived);
    EXPECT_EQ(told, "");
    Frames();
    EXPECT_EQ(told, "next. ");
    // One long frame brings all that has come due.
    Clock::SetScale(0);
    // Ten frames last about 0.17 seconds, enough for both delays. They arrive although the scale
    // is 0, so Delay does not follow scaled time, while DestroyAfter below does.
    Frames(10);
    EXPECT_EQ(told, "next. after. early. late. ");

    Object& toast = Object::Create("Toast");
    DestroyAfter(toast, 0.1f);
    const Ref<Object> held = toast;
    Frames(10);
    EXPECT_TRUE(held);   // of scaled time
    Clock::SetScale(1);
    // 0.1 seconds are 6 frames at scale 1; the 10 paused ones did not count.
    Frames(6);
    EXPECT_FALSE(held);
}

}   // namespace
}   // namespace engine
