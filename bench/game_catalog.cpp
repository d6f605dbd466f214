/*
 * Measures reading all master lists, once with nothing saved beforehand and once after each list
 * has been saved to its cache. Both cases use the same temporary data folder, which is emptied
 * first and removed at the end, so that neither finds copies left by the other.
 */
#include <benchmark/benchmark.h>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/loop/frame.h"
#include "engine/scene/resources.h"
#include "engine/store/settings.h"
#include "game/data/catalog/project_config_constants.h"

namespace korvanta {
namespace {

void ReadAllTables(benchmark::State& state, bool fetchedBefore) {
    const auto data = std::filesystem::temp_directory_path() / "korvanta-bench-catalog";
    std::filesystem::remove_all(data);
    RegisterEngine();
    Resources::SetRoot(KORVANTA_SOURCE "/content");
    SetDataFolder(data);
    const LogCapture quiet;
    const auto& lists = ProjectConfigConstants::MasterLists();
    for (MasterListBase* list : lists) {
        // Read once outside the timing: SaveToCache needs content to write, and the loop then
        // measures repeated reads.
        list->ReadMasterList(nullptr, true, {});
        if (fetchedBefore) list->SaveToCache();
    }
    for (auto _ : state)
        for (MasterListBase* list : lists) list->ReadMasterList(nullptr, true, {});
    Settings::Close();
    std::filesystem::remove_all(data);
}
BENCHMARK_CAPTURE(ReadAllTables, FromTheGamesOwnCopies, false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ReadAllTables, FromCopiesOfAServers, true)->Unit(benchmark::kMillisecond);

}   // namespace
}   // namespace korvanta
