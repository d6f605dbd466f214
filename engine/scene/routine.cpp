#include "engine/scene/routine.h"

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"

namespace engine {

bool Routine::Step() {
    if (!handle || handle.done()) return false;
    auto& promise = handle.promise();
    if (promise.inner) {
        if (promise.inner->Step()) return true;
        promise.inner = nullptr;
    }
    if (promise.waitingFor) {
        if (!promise.waitingFor()) return true;
        promise.waitingFor = nullptr;
    }
    handle.resume();
    if (promise.failure) std::rethrow_exception(std::exchange(promise.failure, nullptr));
    // A routine that it has begun to await runs its first part in the same frame.
    if (promise.inner) return Step();
    return !handle.done();
}

Waiting NextFrame() {
    return {[] { return true; }};
}
Waiting Wait(float seconds) {
    return {[end = Clock::Now() + seconds] { return Clock::Now() >= end; }};
}
Waiting WaitUnscaled(float seconds) {
    return {[end = Clock::UnscaledNow() + seconds] { return Clock::UnscaledNow() >= end; }};
}
Waiting WaitReal(float seconds) {
    return {[end = Clock::RealNow() + seconds] { return Clock::RealNow() >= end; }};
}
Waiting WaitUntil(Routine::Condition condition) { return {std::move(condition)}; }

namespace {

struct Running {
    int id;
    Ref<Component> owner;
    std::shared_ptr<Routine> routine;
};

struct DelayedCall {
    double due;
    std::int64_t madeIn;   // frame
    Callback<> call;
};

std::vector<Running>& Routines() {
    static auto* routines = new std::vector<Running>;
    return *routines;
}

std::vector<DelayedCall>& Delays() {
    static auto* delays = new std::vector<DelayedCall>;
    return *delays;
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
    const int id = ++lastId;
    // Listed before its first part runs, which may stop it.
    auto shared = std::make_shared<Routine>(std::move(routine));
    Routines().push_back({id, owner, shared});
    if (!StepGuarded(owner, *shared)) StopRoutine(id);
    return id;
}

void StopRoutine(int id) {
    std::erase_if(Routines(), [id](const Running& running) { return running.id == id; });
}

void StopRoutines(Component& owner) {
    std::erase_if(Routines(), [&owner](const Running& running) { return running.owner == &owner; });
}

void Delay(float seconds, Callback<> call) { Delays().push_back({Clock::UnscaledNow() + seconds, Clock::Frame(), std::move(call)}); }

void CancelDelays(Tracked& receiver) {
    std::erase_if(Delays(), [&receiver](const DelayedCall& delayed) { return delayed.call.Receiver() == &receiver; });
}

void RunRoutines() {
    if (!Routines().empty()) {
        // Routines may start and stop others: walk a copy, skip what has gone.
        static std::vector<Running> walking;
        walking = Routines();
        for (const Running& running : walking) {
            const bool listed = std::any_of(Routines().begin(), Routines().end(), [&](const Running& one) { return one.id == running.id; });
            if (listed && (!running.owner || !StepGuarded(*running.owner, *running.routine))) StopRoutine(running.id);
        }
        walking.clear();
    }
    if (!Delays().empty()) {
        std::vector<DelayedCall> due;
        std::erase_if(Delays(), [&due](DelayedCall& delayed) {
            const bool now = Clock::UnscaledNow() >= delayed.due && Clock::Frame() > delayed.madeIn;
            if (now) due.push_back(std::move(delayed));
            return now;
        });
        for (const auto& delayed : due) {
            try {
                delayed.call();
            } catch (const std::exception& error) {
                Log::Error("A delayed call failed: {0}", error.what());
            }
        }
    }
}

}   // namespace engine
