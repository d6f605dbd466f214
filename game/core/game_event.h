#pragma once
#include <string_view>

#include "engine/base/event.h"
#include "game/core/engine.h"

namespace korvanta {

// A notification on the event bus. Its class says what happened, its fields who and how much; they are set once.
class GameEvent {
public:
    explicit GameEvent(std::string_view name) : name(name) {}
    virtual ~GameEvent() = default;
    std::string_view Name() const { return name; }

private:
    std::string_view name;   // a constant of the class
};

// An event that carries nothing but its name.
template <class T> class PlainEvent : public GameEvent {
public:
    PlainEvent() : GameEvent(T::NAME) {}
};

// One that posters need not make anew each time: nobody keeps state in it.
template <class T> class SharedEvent : public PlainEvent<T> {
public:
    static const T notifier;
};
template <class T> const T SharedEvent<T>::notifier;

// Hears events: the poster, who may be none, and the event.
using OnGameEvent = Callback<Tracked*, const GameEvent&>;

}   // namespace korvanta
