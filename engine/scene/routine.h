#pragma once
#include <coroutine>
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

    // What a suspended routine waits for. Answers true once it may go on.
    using Condition = std::function<bool()>;

    struct promise_type {
        Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { failure = std::current_exception(); }

        Condition waitingFor;
        std::unique_ptr<Routine> inner;
        std::exception_ptr failure;
    };

    explicit Routine(Handle handle) : handle(handle) {}
    Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(handle, other.handle);
        return *this;
    }
    ~Routine() {
        if (handle) handle.destroy();
    }

    // Runs until it waits or ends. False when it has ended; what it threw is thrown here.
    bool Step();

    // Awaiting a routine runs it to its end.
    struct Nested;
    Nested operator co_await() &&;

private:
    Handle handle;
};

struct Routine::Nested {
    Routine routine;
    bool await_ready() const noexcept { return false; }
    void await_suspend(Handle outer) { outer.promise().inner = std::make_unique<Routine>(std::move(routine)); }
    void await_resume() const noexcept {}
};
inline Routine::Nested Routine::operator co_await() && { return {std::move(*this)}; }

struct Waiting {
    Routine::Condition condition;
    bool await_ready() const noexcept { return false; }
    void await_suspend(Routine::Handle handle) { handle.promise().waitingFor = std::move(condition); }
    void await_resume() const noexcept {}
};
Waiting NextFrame();
Waiting Wait(float seconds);           // scaled
Waiting WaitUnscaled(float seconds);
Waiting WaitReal(float seconds);       // goes on while the process was suspended
Waiting WaitUntil(Routine::Condition condition);

// Runs the routine's first part at once. The number stops it.
int StartRoutine(Component& owner, Routine routine);
void StopRoutine(int id);
void StopRoutines(Component& owner);

// Calls once after unscaled time; 0 means in a later frame, not now. Dropped with its receiver.
void Delay(float seconds, Callback<> call);
template <class T, class F> void Delay(float seconds, T* receiver, F function) { Delay(seconds, Callback<>(receiver, std::move(function))); }
void CancelDelays(Tracked& receiver);

void RunRoutines();   // for the world: one step of all, then the delayed calls that are due

}   // namespace engine
