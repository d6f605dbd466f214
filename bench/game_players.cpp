// The bodies of a match: both sides with their benches, from the catalog, and drawn once so that graphics memory counts too.
#include <benchmark/benchmark.h>

#include <malloc.h>

#include <fstream>

#include "engine/loop/frame.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "game/core/register.h"
#include "game/identity/players/player_appearance.h"
#include "game/identity/players/player_factory.h"
#include "game/identity/register.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/register.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/cards/team_master_list.h"
#include "game/ui/register.h"

namespace korvanta {
namespace {

double MegabytesInUse() {
    malloc_trim(0);   // what the heap keeps for the next time is nobody's
    long pages = 0, resident = 0;
    // The first number in statm is the size of the whole address space and is only read to get
    // past it; the second counts resident pages, taken as 4096 bytes each.
    std::ifstream("/proc/self/statm") >> pages >> resident;
    return static_cast<double>(resident) * 4096 / 1e6;
}

// Makes the keeper, then the field players and the substitutes, all as children of the team's
// object. The team list must have been read and the factory must exist before this is called.
void MakeSide(const char* id, Team& team) {
    const auto data = TeamMasterList::Instance().GetTeamData(id);
    auto& factory = *PlayerFactory::Instance();
    // Two shirts are made for each side and shared: one for the keeper, one for everybody else,
    // the bench included.
    const auto shirt = factory.CreateTeamPlayerShirt(*data, false), keeperShirt = factory.CreateTeamPlayerShirt(*data, true);
    const auto make = [&](const std::string& player, bool keeps) {
        factory
            .CreatePlayerFromPlayerDataForGame(std::make_shared<PlayerDataProps>(player, player), keeps, keeps ? keeperShirt : shirt, team)
            .Owner()
            .SetParent(&team.Owner());
    };
    make(data->goalKeeper, true);
    for (const auto* ids : {&data->players, &data->alternatePlayers})
        for (const auto& player : *ids) make(player, false);
}

void TheTwentyPlayersOfAMatch(benchmark::State& state) {
    std::string problem;
    Graphics::OpenOffscreen(750, 1334, problem);
    Resources::SetRoot(KORVANTA_SOURCE "/content");
    RegisterEngine();
    RegisterCore();
    RegisterUI();
    RegisterMatch();
    RegisterIdentity();
    PlayerAppearanceMasterList::Instance().ReadMasterList(nullptr, true, {});
    TeamMasterList::Instance().ReadMasterList(nullptr, true, {});
    // MakeSide fetches the factory through its Instance, so it has to stand in the scene before
    // the loop; the camera gives the frame in the loop a view to draw.
    Clone(*Template::Parse(
        "<Object><GameEventDispatcher/><PlayerAssetsLoader/><PlayerFactory/><Object position='0 3 -20'><Camera/></Object></Object>",
        "bench"));
    // Zero means not measured yet, so the value is taken in the first round and then left alone.
    double first = 0;
    for (auto _ : state) {
        Team* teams[2];
        for (const TeamSide side : {TeamSide::Team1, TeamSide::Team2}) {
            auto& team = Object::Create("Team").Add<Team>();
            team.teamSide = side;
            teams[static_cast<int>(side)] = &team;
            MakeSide(side == TeamSide::Team1 ? "default" : "washingline", team);
        }
        RunEngineFrame(1.0 / 60);
        state.PauseTiming();
        // Both teams go, and a frame runs after them, while the timing is paused: each round
        // starts without the players of the last, and memory is read without them.
        for (Team* team : teams) Destroy(team->Owner());
        RunEngineFrame(1.0 / 60);
        if (first == 0) first = MegabytesInUse();
        state.ResumeTiming();
    }
    state.counters["MB after the first"] = first;
    // With 100 rounds, 99 lie between the two readings, so a gap between them shows what making
    // and removing players leaves behind.
    state.counters["MB after the last"] = MegabytesInUse();
    Scenes::Clear();
}
// A fixed count keeps the two memory figures comparable from run to run, whatever the speed of the
// machine.
BENCHMARK(TheTwentyPlayersOfAMatch)->Unit(benchmark::kMillisecond)->Iterations(100);

}   // namespace
}   // namespace korvanta
