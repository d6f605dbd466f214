/*
 * Measures a frame of the players screen while its list of cards scrolls, with the screen drawn or
 * not. The game is opened and the squad filled once, and both cases share that state. Besides the
 * benchmark's own figures it reports the number of cards and the worst single frame, in processor
 * time of the calling thread.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>

#include "bench/game_stage.h"
#include "engine/canvas/scroll_view.h"
#include "engine/loop/frame.h"
#include "engine/render/graphics.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_team_players.h"
#include "game/squad/cards/player_properties.h"
#include "game/squad/cards/players_screen.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {
namespace {

// Of the game's own thread: without a graphics card others draw.
double ProcessorMilliseconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) * 1000 + static_cast<double>(now.tv_nsec) / 1e6;
}

// Every player that can be won, in a list that moves by half a card a frame.
void ScrollAllCards(benchmark::State& state) {
    // Runs at the first call only; a failure is remembered too, and later calls then skip at once.
    static const bool isOpen = [] {
        if (!OpenGame()) return false;
        const auto squad = UserDataManager::Instance().UserDataTeamPlayers();
        for (const auto& row : PlayerPropertiesMasterList::Instance().Entries())
            if (row->collectableType == CollectableTypes::COLLECTABLE && !squad->HasPlayer(row->Id)) squad->AddPlayer(row->Id);
        NorlUIManager::Instance()->ActivateGUI({.name = PlayersScreen::GUIName});
        for (int i = 0; i < 60; ++i) RunEngineFrame(1.0 / 30);
        return true;
    }();
    auto* screen = isOpen ? NorlUIManager::Instance()->GetActiveGUIComponent<PlayersScreen>(PlayersScreen::GUIName) : nullptr;
    // A game that did not open, a screen that is not active and a grid without a scroll view all
    // end in the same skip.
    auto* list = screen ? screen->grid->GetAbove<ScrollView>() : nullptr;
    if (!list) return state.SkipWithError("the cards cannot be drawn here");
    Graphics::SetScreenDrawn(state.range(0) > 0);
    float place = 1;
    double worst = 0;
    for ([[maybe_unused]] auto _ : state) {
        // Goes from 1 down by 0.01 a frame and jumps back to 1 near the end, about 100 frames for
        // a pass; the jump is timed as well.
        place = place > 0.01f ? place - 0.01f : 1;
        list->SetNormalizedPosition({0, place});
        // Taken after the list has been moved, so the worst time covers the frame alone, while the
        // benchmark's time includes the move.
        const double before = ProcessorMilliseconds();
        RunEngineFrame(1.0 / 30);
        worst = std::max(worst, ProcessorMilliseconds() - before);
    }
    state.counters["cards"] = static_cast<double>(Squad().players.size());
    state.counters["worst"] = worst;
}
BENCHMARK(ScrollAllCards)->ArgName("drawn")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

}   // namespace
}   // namespace korvanta
