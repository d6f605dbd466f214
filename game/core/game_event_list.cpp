/*
 * Keeps one map for the whole program from event name to shared event; registering, removing and
 * listing all go through it.
 */
#include "game/core/game_event_list.h"

#include <stdexcept>

namespace korvanta {

// Built on first use, so other static initializers may register events in whatever order they run.
std::map<std::string, std::shared_ptr<const GameEvent>, std::less<>>& GameEventList::Dic() {
    static std::map<std::string, std::shared_ptr<const GameEvent>, std::less<>> dic;
    return dic;
}

void GameEventList::RegisterEvent(std::shared_ptr<const GameEvent> evn) {
    const std::string name(evn->Name());
    // The message needs the name copied above, because evn may already be moved from here.
    if (!Dic().emplace(name, std::move(evn)).second) throw std::invalid_argument("an event named " + name + " is registered already");
}

void GameEventList::UnregisterEvent(const GameEvent& evn) {
    if (const auto found = Dic().find(evn.Name()); found != Dic().end()) Dic().erase(found);
}

std::vector<std::shared_ptr<const GameEvent>> GameEventList::GetAllEvents() {
    std::vector<std::shared_ptr<const GameEvent>> events;
    for (const auto& [name, event] : Dic()) events.push_back(event);
    return events;
}

}   // namespace korvanta
