#include "game/core/game_event_dispatcher.h"

#include <algorithm>

namespace korvanta {

GameEventDispatcher::Listeners* GameEventDispatcher::Find(std::string_view evtName) {
    const auto found = eventCallbacks.find(evtName);
    return found == eventCallbacks.end() ? nullptr : &found->second;
}

void GameEventDispatcher::AddListener(std::string_view evtName, const OnGameEvent& callback) {
    Listeners* listeners = Find(evtName);
    if (!listeners) listeners = &eventCallbacks[std::string(evtName)];
    // Listeners that died without a word make room; while any dispatch walks the lists nothing may move.
    if (!walks) std::erase_if(*listeners, [](const OnGameEvent& one) { return !one; });
    // Who comes back before a removal is done stays: a screen closed and opened again must go on hearing.
    std::erase_if(purge, [&](const auto& removal) { return removal.first == evtName && removal.second == callback; });
    if (std::find(listeners->begin(), listeners->end(), callback) == listeners->end()) listeners->push_back(callback);
}

void GameEventDispatcher::RemoveListener(std::string_view evtName, const OnGameEvent& callback) {
    if (dispatching) purge.emplace_back(evtName, callback);
    else Remove(evtName, callback);
}

void GameEventDispatcher::Remove(std::string_view evtName, const OnGameEvent& callback) {
    Listeners* listeners = Find(evtName);
    if (!listeners) return;
    const auto found = std::find(listeners->begin(), listeners->end(), callback);
    if (found != listeners->end()) listeners->erase(found);
}

void GameEventDispatcher::Dispatch(Tracked* sender, const GameEvent& evt) {
    dispatching = true;
    const struct Walk {   // ends also when a listener throws
        explicit Walk(int& walks) : walks(++walks) {}
        ~Walk() { --walks; }
        int& walks;
    } walk(walks);
    // Looked up anew for each: listeners may add others, and post events of their own.
    for (std::size_t i = 0;; ++i) {
        const Listeners* listeners = Find(evt.Name());
        if (!listeners || i >= listeners->size()) break;
        const OnGameEvent callback = (*listeners)[i];
        callback(sender, evt);
    }
    for (const auto& [name, callback] : purge) Remove(name, callback);
    purge.clear();
    dispatching = false;
}

void GameEventDispatcher::ClearSceneListeners() { eventCallbacks.clear(); }

std::size_t GameEventDispatcher::CountListeners() const {
    std::ptrdiff_t count = 0;
    for (const auto& [name, listeners] : eventCallbacks)
        count += std::count_if(listeners.begin(), listeners.end(), [](const OnGameEvent& one) { return static_cast<bool>(one); });
    return static_cast<std::size_t>(count);
}

}   // namespace korvanta
