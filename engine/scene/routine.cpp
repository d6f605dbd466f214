#include "engine/scene/routine.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"

namespace engine {

bool Routine::Step() {
    if (!handle) return false;
    auto& promise = handle.promise();
    while (!handle.done()) {
        try {
            if (promise.inner && promise.inner->Step()) return true;
            if (promise.waitingFor && (Clock::Frame() == promise.waitingSince || !promise.waitingFor())) return true;
        } catch (...) {
            promise.thrown = std::current_exception();   // where the routine waits, so that it can catch it
        }
        promise.inner = nullptr;
        promise.waitingFor = nullptr;
        handle.resume();
        if (promise.failure) std::rethrow_exception(std::exchange(promise.failure, nullptr));
        // A routine that it has begun to await runs its first part in the same frame.
        if (!promise.inner) break;
    }
    return !handle.done();
}

void Routine::Waiting::await_suspend(Handle handle) {
    outer = handle;
    outer.promise().waitingFor = std::move(condition);
    outer.promise().waitingSince = Clock::Frame();
}

namespace {

// Frames do not add up to the last bit: a wait of 30 steps must not take 31.
constexpr double kHair = 1e-6;

using TimeSource = double (*)();
bool HasCome(TimeSource now, double moment) { return now() >= moment - kHair; }

Routine::Waiting WaitBy(TimeSource now, float seconds) {
    return Routine::Waiting([now, end = now() + seconds] { return HasCome(now, end); });
}

}   // namespace

Routine::Waiting NextFrame() {
    return WaitUntil([] { return true; });
}
Routine::Waiting Wait(float seconds) { return WaitBy(&Clock::Now, seconds); }
Routine::Waiting WaitUnscaled(float seconds) { return WaitBy(&Clock::UnscaledNow, seconds); }
Routine::Waiting WaitReal(float seconds) { return WaitBy(&Clock::RealNow, seconds); }
Routine::Waiting WaitUntil(Routine::Condition condition) { return Routine::Waiting(std::move(condition)); }

namespace {

struct Running {
    int id;
    Ref<Component> owner;
    std::shared_ptr<Routine> routine;
};

struct DelayedCall {
    TimeSource now;
    double due;
    std::int64_t madeIn;   // frame
    Callback<> call;

    bool IsDue() const { return Clock::Frame() > madeIn && HasCome(now, due); }
};

std::vector<Running>& Routines() {
    static auto* routines = new std::vector<Running>;
    return *routines;
}

std::vector<DelayedCall>& Delays() {
    static auto* delays = new std::vector<DelayedCall>;
    return *delays;
}

// What is removed dies only after the list is whole again: clean-up code may change the list too.
template <class T, class F> void Remove(std::vector<T>& list, F matches) {
    std::vector<T> removed;
    for (auto one = list.begin(); one != list.end();) {
        if (matches(*one)) {
            removed.push_back(std::move(*one));
            one = list.erase(one);
        } else {
            ++one;
        }
    }
}

// False when the routine has ended, by itself or by what it threw.
bool StepGuarded(Component& owner, Routine& routine) {
    bool goesOn = false;
    World::Guard(owner, "a routine", [&] { goesOn = routine.Step(); });
    return goesOn;
}

}   // namespace

int StartRoutine(Component& owner, Routine routine) {
    static int lastId = 0;
    if (!owner.Owner().IsActive() || owner.IsEnding()) {
        Log::Warning("{0} is not active and cannot start a routine", owner.ToText());
        return 0;
    }
    const int id = ++lastId;
    // Listed before its first part runs, which may stop it.
    auto shared = std::make_shared<Routine>(std::move(routine));
    Routines().push_back({id, owner, shared});
    if (!StepGuarded(owner, *shared)) StopRoutine(id);
    return id;
}

void StopRoutine(int id) {
    Remove(Routines(), [id](const Running& running) { return running.id == id; });
}

void StopRoutines(Component& owner) {
    if (!Routines().empty()) Remove(Routines(), [&owner](const Running& running) { return running.owner == &owner; });
}

void Delay(float seconds, Callback<> call) {
    Delays().push_back({&Clock::UnscaledNow, Clock::UnscaledNow() + seconds, Clock::Frame(), std::move(call)});
}

void CancelDelays(Tracked& receiver) {
    Remove(Delays(), [&receiver](const DelayedCall& delayed) { return delayed.call.Receiver() == &receiver; });
}

void DestroyAfter(Object& object, float seconds) {
    Delays().push_back({&Clock::Now, Clock::Now() + seconds, Clock::Frame(), Callback<>(&object, [&object] { Destroy(object); })});
}

static void RunDelays() {
    auto& delays = Delays();
    // One at a time, the earliest first: each may cancel others.
    for (;;) {
        auto next = delays.end();
        for (auto one = delays.begin(); one != delays.end(); ++one)
            if (one->IsDue() && (next == delays.end() || one->due < next->due)) next = one;
        if (next == delays.end()) return;
        const Callback<> call = std::move(next->call);
        delays.erase(next);

        auto* component = dynamic_cast<Component*>(call.Receiver().Get());
        if (component && component->Owner().IsLeaving()) continue;
        if (component) World::Guard(*component, "a delayed call", call);
        else try {
                call();
            } catch (const std::exception& error) {
                Log::Error("A delayed call failed: {0}", error.what());
            }
    }
}

void RunRoutines() {
    // Routines may start and stop others: walk a copy, skip what has gone.
    static std::vector<Running> walking;
    walking = Routines();
    for (const Running& running : walking) {
        const bool isListed = std::any_of(Routines().begin(), Routines().end(), [&](const Running& one) { return one.id == running.id; });
        if (!isListed || !running.owner || running.owner->Owner().IsLeaving()) continue;
        if (!StepGuarded(*running.owner, *running.routine)) StopRoutine(running.id);
    }
    walking.clear();
    RunDelays();
}

}   // namespace engine
