#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/date_time.h"
#include "game/core/game_event.h"

namespace korvanta {

// Events by their names, for tools that list or replay them.
class GameEventList {
public:
    static void RegisterEvent(std::shared_ptr<const GameEvent> evn);   // throws for a name that is taken
    static void UnregisterEvent(const GameEvent& evn);
    static std::vector<std::shared_ptr<const GameEvent>> GetAllEvents();

private:
    static std::map<std::string, std::shared_ptr<const GameEvent>, std::less<>>& Dic();
};

struct GameEventLogEntry {
    DateTime timestamp;
    Ref<Tracked> sender;
    std::shared_ptr<const GameEvent> triggeredEvent;
};

}   // namespace korvanta
