#pragma once
#include <string>
#include <string_view>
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
    // The class name is for those who read the code; the bus does not use it.
    void AddListener(std::string_view evtName, const OnGameEvent& callback, std::string_view containerClassName = {});
    void RemoveListener(std::string_view evtName, const OnGameEvent& callback, std::string_view containerClassName = {});
    void Dispatch(Tracked* sender, const GameEvent& evt);
    void ClearSceneListeners();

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
    bool dispatching = false;   // the end of an inner dispatch clears it for the outer one too
    int walks = 0;              // dispatches under way, one within the other
};

}   // namespace korvanta
