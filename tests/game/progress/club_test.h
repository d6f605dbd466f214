#pragma once
#include "game/core/events/club_events.h"
#include "game/identity/crests/emblem_manager.h"
#include "game/identity/kits/shirt_pattern_manager.h"
#include "game/squad/ball_manager.h"
#include "game/squad/ball_master_list.h"
#include "game/store/booster_pack_content.h"
#include "game/store/booster_pack_manager.h"
#include "game/store/booster_packs_master_list.h"
#include "tests/game/data/save/profile_test.h"

namespace korvanta {

// A club without any players yet, and those who open its packs.
class ClubTest : public CurrentProfileTest {
protected:
    ClubTest() {
        squad->userDataInfo = profile;
        manager.SetUserDataTeamPlayers(squad);
    }

    // One for each letter; packs give them by their weights.
    static std::string Players(std::string_view ids, PlayerQuality quality, int weight = 1, int collectable = 1) {
        std::string rows;
        for (const char id : ids)
            rows +=
                Format(R"(,{{"Id":"{0}","AppearanceId":"{0}","PlayerType":1,"PlayerQuality":{1},"ProbsToGet":{2},"CollectablePack":{3}}})",
                       id, static_cast<int>(quality), weight, collectable);
        return rows;
    }
    static void FillPlayers(const std::string& rows) {
        Fill<PlayerPropertiesMasterList>("[" + rows.substr(1) + "]");
        Post(EvnMasterListReadFinished{});
    }
    // Golden packs with these columns.
    static void FillPacks(std::string_view columns) { Fill<BoosterPacksMasterList>(Format(R"([{{"Id":"x","PackType":5,{0}}}])", columns)); }

    Object& club = Object::Create("Club");
    EmblemManager& crestParts = club.Add<EmblemManager>();
    BallManager& balls = club.Add<BallManager>();
    ShirtPatternManager& shirts = club.Add<ShirtPatternManager>();
    BoosterPackManager& packs = club.Add<BoosterPackManager>();
    const std::shared_ptr<UserDataTeamPlayers> squad = std::make_shared<UserDataTeamPlayers>(kUser);
};

}   // namespace korvanta
