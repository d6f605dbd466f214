#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <vector>

#include "game/core/game_event.h"
#include "game/core/singleton.h"

namespace korvanta {

// Carries notifications between parts of the game that do not know each other: at once, in the order in which
// listeners came. What is added during a dispatch is called in it; what is removed goes when it ends.
class GameEventDispatcher final : public SceneSingleton<GameEventDispatcher> {
public:
    // For names known only at run time; all others use Listen and Post, below.
    void AddListener(std::string_view evtName, const OnGameEvent& callback);
    void RemoveListener(std::string_view evtName, const OnGameEvent& callback);
    void Dispatch(Tracked* sender, const GameEvent& evt);
    void ClearSceneListeners();
    std::size_t CountListeners() const;   // alive

private:
    struct NameHash {
        using is_transparent = void;
        std::size_t operator()(std::string_view name) const { return std::hash<std::string_view>()(name); }
    };
    using Listeners = std::vector<OnGameEvent>;
    Listeners* Find(std::string_view evtName);
    void Remove(std::string_view evtName, const OnGameEvent& callback);

    std::unordered_map<std::string, Listeners, NameHash, std::equal_to<>> eventCallbacks;
    std::vector<std::pair<std::string, OnGameEvent>> purge;   // removals that wait for the end of a dispatch
    bool dispatching = false;                                 // the end of an inner dispatch clears it for the outer one too
    int walks = 0;                                            // dispatches under way, one within the other
};

namespace detail {
template <class Method> struct EventMethod;
template <class T, class E> struct EventMethod<void (T::*)(const E&)> { using Event = E; };

// One for each method and event, so that the bus knows a listener again.
template <class E, auto method, class T> struct EventOperation final : OnGameEvent::Operation {
    void Call(Tracked& receiver, Tracked*, const GameEvent& event) const override {
        auto* listener = dynamic_cast<T*>(&receiver);
        if constexpr (std::is_invocable_v<decltype(method), T&, const E&>) (listener->*method)(static_cast<const E&>(event));
        else (listener->*method)();
    }
    static OnGameEvent For(T& receiver) {
        static const auto one = std::make_shared<const EventOperation>();
        return {Ref<Tracked>(receiver), one};
    }
};
}   // namespace detail

// Listen<&Hud::OnGoal>(*this) calls void OnGoal(const EvnGoal&) for each goal, until the listener dies or stops.
// Listening twice counts once. Without a bus (a screen shown alone by a test) nothing is heard, and nothing breaks.
// Listen<EvnGoal, &Hud::Refresh>(*this) is for methods that need nothing of the event.
template <class E, auto method, class T> void Listen(T& receiver) {
    if (auto* bus = GameEventDispatcher::Instance()) bus->AddListener(E::NAME, detail::EventOperation<E, method, T>::For(receiver));
}
template <auto method, class T> void Listen(T& receiver) {
    Listen<typename detail::EventMethod<decltype(method)>::Event, method>(receiver);
}
template <class E, auto method, class T> void StopListening(T& receiver) {
    if (auto* bus = GameEventDispatcher::Instance()) bus->RemoveListener(E::NAME, detail::EventOperation<E, method, T>::For(receiver));
}
template <auto method, class T> void StopListening(T& receiver) {
    StopListening<typename detail::EventMethod<decltype(method)>::Event, method>(receiver);
}

// Post(EvnGoal{.teamSide = side, .playerGoalOwner = scorer}, this)
inline void Post(const GameEvent& event, Tracked* sender = nullptr) {
    if (auto* bus = GameEventDispatcher::Instance()) bus->Dispatch(sender, event);
}

}   // namespace korvanta
