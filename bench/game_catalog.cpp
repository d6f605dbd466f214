#include <benchmark/benchmark.h>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/loop/frame.h"
#include "engine/scene/resources.h"
#include "game/data/catalog/project_config_constants.h"

namespace korvanta {
namespace {

void ReadAllTablesFromLocalCopies(benchmark::State& state) {
    RegisterEngine();
    Resources::SetRoot(KORVANTA_SOURCE "/content");
    SetDataFolder(std::filesystem::temp_directory_path() / "korvanta-bench");
    const LogCapture quiet;
    for (auto _ : state)
        for (MasterListBase* list : ProjectConfigConstants::MasterLists()) list->ReadMasterList(nullptr, true, {});
}
BENCHMARK(ReadAllTablesFromLocalCopies)->Unit(benchmark::kMillisecond);

}   // namespace
}   // namespace korvanta
