#pragma once
#include <string_view>

#include "engine/base/event.h"
#include "game/core/engine.h"

namespace korvanta {

// A notification on the event bus. Its class says what happened, its fields who and how much; they are set once:
// struct EvnGoal final : EventOf<EvnGoal> { static constexpr const char* NAME = "EvnGoal"; const TeamSide teamSide{}; };
class GameEvent {
public:
    std::string_view Name() const { return name; }

protected:
    explicit GameEvent(std::string_view name) : name(name) {}

private:
    std::string_view name;   // a constant of the class
};

template <class T> class EventOf : public GameEvent {
public:
    EventOf() : GameEvent(T::NAME) {}
};

// One without fields, which posters need not make anew each time.
template <class T> class SharedEvent : public EventOf<T> {
public:
    static const T notifier;
};
template <class T> const T SharedEvent<T>::notifier{};

// Hears events: the poster, who may be none, and the event.
using OnGameEvent = Callback<Tracked*, const GameEvent&>;

}   // namespace korvanta
