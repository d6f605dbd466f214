#pragma once
#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <utility>

#include "engine/base/event.h"

namespace engine {

class Component;

// A function that goes on over many frames:
//   Routine Blink() { for (;;) { lamp->Toggle(); co_await Wait(0.5f); } }
// It belongs to the component that starts it and ends, with its local variables destroyed, when that dies or
// its object is switched off. A routine may await another. Never write ?: inside a co_await.
class Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    // What a suspended routine waits for. Answers true once it may go on; asked from the next frame on.
    using Condition = std::function<bool()>;

    struct promise_type {
        Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { failure = std::current_exception(); }

        Condition waitingFor;
        std::int64_t waitingSince = 0;   // frame
        std::unique_ptr<Routine> inner;
        std::exception_ptr thrown;    // by what it waits for
        std::exception_ptr failure;   // by itself
    };

    explicit Routine(Handle handle) : handle(handle) {}
    Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(handle, other.handle);
        return *this;
    }
    ~Routine() {
        if (!handle) return;
        handle.promise().inner = nullptr;   // the innermost cleans up first
        handle.destroy();
    }

    // Runs until it waits or ends. False when it has ended; what it threw is thrown here.
    bool Step();

    // What stands behind a co_await. An exception in there arrives at the co_await.
    class Awaited {
    public:
        bool await_ready() const noexcept { return false; }
        void await_resume() const {
            if (auto thrown = std::exchange(outer.promise().thrown, nullptr)) std::rethrow_exception(thrown);
        }

    protected:
        Handle outer;
    };
    class Waiting : public Awaited {
    public:
        explicit Waiting(Condition condition) : condition(std::move(condition)) {}
        void await_suspend(Handle handle);

    private:
        Condition condition;
    };
    // Awaiting a routine runs it to its end.
    class Nested;
    Nested operator co_await() &&;

private:
    Handle handle;
};

class Routine::Nested : public Awaited {
public:
    explicit Nested(Routine routine) : routine(std::move(routine)) {}
    void await_suspend(Handle handle) {
        outer = handle;
        outer.promise().inner = std::make_unique<Routine>(std::move(routine));
    }

private:
    Routine routine;
};
inline Routine::Nested Routine::operator co_await() && { return Nested(std::move(*this)); }

Routine::Waiting NextFrame();
Routine::Waiting Wait(float seconds);   // scaled
Routine::Waiting WaitUnscaled(float seconds);
Routine::Waiting WaitReal(float seconds);   // goes on while the process was suspended
Routine::Waiting WaitUntil(Routine::Condition condition);

// Runs the routine's first part at once. The number stops it; 0 when the component ends or its object is not active.
int StartRoutine(Component& owner, Routine routine);
void StopRoutine(int id);
void StopRoutines(Component& owner);

// Calls once after unscaled time; 0 means in a later frame, not now. Dropped with its receiver.
void Delay(float seconds, Callback<> call);
template <class T, class F> void Delay(float seconds, T* receiver, F function) {
    Delay(seconds, Callback<>(receiver, std::move(function)));
}
void CancelDelays(Tracked& receiver);

void RunRoutines();   // for the world: one step of all, then the delayed calls that are due

}   // namespace engine
