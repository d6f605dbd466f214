/*
 * Sets up the small world in which profile tests run. ProfileTest opens a data folder of its own,
 * adds the event bus and the clock, and fills the catalogs through Fill with rows short enough to
 * work out results by hand. CurrentProfileTest builds on it and makes a new profile the current
 * one, which happens after the catalogs are ready because the base is constructed first. The
 * catalogs are shared instances, so a test may replace one with another call of Fill.
 */
#pragma once
#include <string>

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/store/settings.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/catalog/user_level_progress.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/user_data_emblem.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/data/save/user_data_team_players.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_level_progress.h"
#include "game/squad/cards/player_properties.h"
#include "game/squad/cards/team_master_list.h"
#include "tests/support/engine_test.h"

namespace korvanta {

// A store of its own, small catalogs, and the clock and event bus that a profile asks for.
class ProfileTest : public EngineTest {
protected:
    ProfileTest() {
        SetDataFolder(folder / "data");
        Object::Create("Bus").Add<GameEventDispatcher>();
        Object::Create("Clock").Add<DateTimeManager>();
        Fill<UserLevelProgressMasterList>(R"([{"Id":"1","RequiredXP":100,"MaxEnergy":5},{"Id":"2","RequiredXP":150,"MaxEnergy":6},
            {"Id":"3","RequiredXP":200,"MaxEnergy":7},{"Id":"4","RequiredXP":250,"MaxEnergy":8}])");
        // Works on the rows just read, so it has to follow Fill; the same goes for
        // SetMaximumLevels below.
        UserLevelProgressMasterList::Instance().CalculateRequiredAbsXP();
        // Absolute levels overlap between qualities: quality 0 ends at level 3, where quality 1
        // begins.
        Fill<PlayerLevelProgressMasterList>(R"([{"Id":"1","PlayerQuality":0,"AbsLevel":1,"QualityLevel":1,"RequiredXP":10},
            {"Id":"2","PlayerQuality":0,"AbsLevel":2,"QualityLevel":2,"RequiredXP":10},{"Id":"3","PlayerQuality":0,"AbsLevel":3,"QualityLevel":3,"RequiredXP":10},
            {"Id":"4","PlayerQuality":1,"AbsLevel":3,"QualityLevel":1,"RequiredXP":10},{"Id":"5","PlayerQuality":1,"AbsLevel":4,"QualityLevel":2,"RequiredXP":10},
            {"Id":"6","PlayerQuality":2,"AbsLevel":4,"QualityLevel":1,"RequiredXP":10},{"Id":"7","PlayerQuality":3,"AbsLevel":5,"QualityLevel":1,"RequiredXP":10},
            {"Id":"8","PlayerQuality":4,"AbsLevel":6,"QualityLevel":1,"RequiredXP":10}])");
        PlayerLevelProgressMasterList::Instance().SetMaximumLevels();
        // Two keepers, four defenders, three forwards, a rare one; and a star that packs give.
        std::string players;
        // Makes one player of each letter in ids, so "abcd" gives four rows that share type,
        // quality and pack mark.
        const auto add = [&](const char* ids, int type, int quality, int collectable) {
            for (const char* id = ids; *id; ++id)
                players += Format(R"({0}{{"Id":"{1}","Name":"{1}","PlayerType":{2},"PlayerQuality":{3},"CollectablePack":{4}}})",
                                  players.empty() ? "" : ",", *id, type, quality, collectable);
        };
        add("kl", 0, 0, 0), add("abcd", 1, 0, 0), add("xyz", 3, 0, 0), add("r", 3, 1, 0), add("s", 2, 1, 1);
        Fill<PlayerPropertiesMasterList>("[" + players + "]");
        Fill<TeamMasterList>(R"([{"Id":"default","Emblem":"emblem1","ShirtPattern":4,"ShirtColor1":5,"GKSocksColor":9}])");
        Fill<TournamentMasterList>(R"([{"Id":"cup1"},{"Id":"cup2"}])");
        GameConstants::maxUserLevel = 4;
    }
    // Runs before the destructor of EngineTest, so the settings are closed while the base is still
    // intact.
    ~ProfileTest() override { Settings::Close(); }

    // A fatal assertion needs a function that returns void, so this one can be used from the
    // constructor too. It leaves Fill alone, and the test goes on after a failure.
    template <class Table> static void Fill(std::string rows) { ASSERT_TRUE(Table::Instance().Init(1, 1, std::move(rows))); }
    static void SetTime(const DateTime& local) { Clock::UseSimulated(local.WithKind(DateTime::Kind::Local).ToUtc()); }

    UserDataManager& manager = UserDataManager::Instance();
    // Doubles of this size lie 128 apart, so an id that passed through one would lose the 1 at its
    // end.
    static constexpr std::int64_t kUser = 640'000'000'000'000'001;   // beyond what a double holds
};

// With a new player's profile as the current one.
class CurrentProfileTest : public ProfileTest {
protected:
    // The members are initialized before this body runs, so the profile exists by now; the manager
    // and the test share it.
    CurrentProfileTest() { manager.SetUserDataInfo(profile); }

    std::shared_ptr<UserDataInfo> profile = std::make_shared<UserDataInfo>(kUser);
};

}   // namespace korvanta
