#pragma once
#include <string_view>

#include "engine/base/clock.h"
#include "engine/store/settings.h"
#include "game/app/game_loader.h"
#include "game/app/start.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/career/events/events_master_list.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "tests/support/engine_test.h"

namespace korvanta {

// The game as it starts, in its menu, on a day when a season of matches and a derby run.
class InTheMenu : public EngineTest {
protected:
    explicit InTheMenu(const DateTime& today = DateTime(2026, 5, 10, 12)) {
        UseShippedContent();
        SetDataFolder(folder / "data");
        Clock::UseSimulated(today);
        StartGame({.skipTutorials = true});
        for (int i = 0; i < 60 * 30 && !GameLoader::Instance().Finished(); ++i) Frames();
        Seconds(1);
    }
    ~InTheMenu() override { Settings::Close(); }

    void Open(std::string_view id) { Events().OpenEvent(EventsMasterList::Instance().GetEntryById(id)); }

    EventChallengeManager& Events() { return *EventChallengeManager::Instance(); }
};

}   // namespace korvanta
