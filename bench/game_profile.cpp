/*
 * Measures saving and loading a whole profile: info, emblem, team kit and squad. FullProfile
 * builds the four parts for one user, fills the squad from the catalog and sends the data to a
 * temporary folder. Saving is timed with and without the last step to the disk; loading saves once
 * and then reads all four parts back in each round.
 */
#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/loop/frame.h"
#include "engine/scene/resources.h"
#include "engine/store/settings.h"
#include "game/data/catalog/project_config_constants.h"
#include "game/data/save/user_data_emblem.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/data/save/user_data_team_players.h"
#include "game/data/storage/local_storage.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_properties.h"

namespace korvanta {
namespace {

// The largest squad that the format holds: 380 cards, every one with a history of its own.
struct FullProfile {
    // Members are built in the order they are declared: emblem and kit take their user id from
    // info, and squad takes both info and kit, so these lines cannot be reordered freely.
    std::shared_ptr<UserDataInfo> info = std::make_shared<UserDataInfo>(640'000'000'000'000'001, "soc", "Team");
    std::shared_ptr<UserDataEmblem> emblem = std::make_shared<UserDataEmblem>(info->userId);
    std::shared_ptr<UserDataTeamKit> kit = std::make_shared<UserDataTeamKit>(info->userId);
    std::shared_ptr<UserDataTeamPlayers> squad = std::make_shared<UserDataTeamPlayers>(info, kit);

    const LogCapture quiet;

    FullProfile() {
        RegisterEngine();
        Resources::SetRoot(KORVANTA_SOURCE "/content");
        SetDataFolder(std::filesystem::temp_directory_path() / "korvanta-bench");
        for (MasterListBase* list : ProjectConfigConstants::MasterLists()) list->ReadMasterList(nullptr, true, {});
        const auto& catalog = PlayerPropertiesMasterList::Instance().Entries();
        emblem->emblemDataJson = std::string(600, 'x');
        for (int i = 0; i < 380; ++i) {
            // Starts over when the catalog has fewer than 380 rows, so the same player may then
            // appear more than once.
            const auto& player = *catalog[i % catalog.size()];
            auto card = std::make_shared<PlayerDataProps>(player.Id, player.appearanceId);
            // The values differ from card to card: card 100 gets 97700 XP, level 20 and, below, a
            // stamina of 3 / 97.
            card->absXP = i * 977, card->absLevel = i % 40, card->staminaUpdateTimeStampTicks = 639'000'000'000'000'000 + i * 7919'000'000;
            card->stamina = static_cast<float>(i % 97) / 97;
            squad->players.push_back(std::move(card));
            info->playersCards.push_back(player.Id);
        }
    }
    bool Save() {
        // Cleared before each save, so that parts unchanged since the last one are not taken for
        // saved already.
        info->lastSavedDataCRC = emblem->lastSavedDataCRC = kit->lastSavedDataCRC = squad->lastSavedDataCRC = 0;
        // Stops at the first part that fails; those after it are then not saved.
        return info->SaveToLocal() && emblem->SaveToLocal() && kit->SaveToLocal() && squad->SaveToLocal();
    }
};

void SaveAFullProfile(benchmark::State& state) {
    FullProfile profile;
    for (auto _ : state) {
        // Gives the info new content in every round.
        ++profile.info->softCurrency;
        if (!profile.Save()) state.SkipWithError("the profile is too large");
        if (state.range(0)) LocalStorage::Instance().Save();   // down to the disk
    }
    Settings::Close();
}
BENCHMARK(SaveAFullProfile)->ArgName("disk")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

void LoadAFullProfile(benchmark::State& state) {
    FullProfile profile;
    // Outside the timing, so that the loop has something to read.
    profile.Save();
    for (auto _ : state) {
        benchmark::DoNotOptimize(UserDataInfo::ReadFromLocal());
        benchmark::DoNotOptimize(UserDataEmblem::ReadFromLocal());
        benchmark::DoNotOptimize(UserDataTeamKit::ReadFromLocal());
        benchmark::DoNotOptimize(UserDataTeamPlayers::ReadFromLocal());
    }
    Settings::Close();
}
BENCHMARK(LoadAFullProfile)->Unit(benchmark::kMillisecond);

}   // namespace
}   // namespace korvanta
