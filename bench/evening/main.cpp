// A long evening with the game: the computer plays match after match for the club, drawn twice a minute, and between them
// somebody looks into menus, opens packs, pauses and plays mini-games.
//   korvanta-evening 300
// Prints what memory and time each tenth match takes, and ends with 1 when memory has grown by more than 5 % since the tenth.
// What the menu takes in a window tells `bench/menu_memory`.
#include <malloc.h>

#include <array>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <fstream>

#include "bench/game_stage.h"
#include "engine/base/clock.h"
#include "engine/base/living.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/loop/frame.h"
#include "engine/render/graphics.h"
#include "engine/scene/object.h"
#include "engine/sound/sound.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/hud/scoreboard.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

namespace {

constexpr int kFramesPerSecond = 60, kFramesPerPicture = 1800, kMatchesOfCareer = 50;

constexpr std::array kGrounds{"Backyard", "Suburbs",  "Riverside",    "Prison",  "MetroStadium",
                              "Olympic",  "CityClub", "GalacticOval", "Volcano", "Inferno"};

// What somebody does between two matches, from the main menu
constexpr std::array kBetween{
    "flow teamscreen\nadvance 2s\nkey Escape",
    "flow playersscreen\nadvance 2s\nscroll -5\nadvance 1s\nkey Escape",
    "open Silver\nwait BoosterPackScreen\nadvance 1s\ntap NextCard\nadvance 1s\ntap Skip\nadvance 2s\ntap Keep",
    "flow shopscreen\nadvance 2s\nkey Escape",
    "minigame backyard_target\nwait MiniGameScreen\nadvance 1s\ntap Play\nwait HUD_MiniGame\nadvance 2.5s\ntap 375 1100\nadvance 3s\n"
    "key Q\nadvance 1s\npress 375 900\nadvance 0.35s\nrelease 375 900\nwait MiniGameResultScreen\nadvance 2s\ntap Leave",
    "flow eventsscreen\nadvance 2s\nkey Escape",
    "flow settingsscreen\nadvance 1s\nkey Escape",
};

double processorSeconds = 0;   // of the game's thread, for frames that were not drawn
int frames = 0;

void RunFrame() {
    const auto now = [] {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
    };
    const double before = now();
    RunEngineFrame(1.0 / kFramesPerSecond);
    processorSeconds += now() - before;
    if (++frames % kFramesPerPicture == 0) Graphics::ReadScreen();
}

void Play(const std::string& lines) { PlayLines(lines, RunFrame); }

void RunSecond() {
    for (int i = 0; i < kFramesPerSecond; ++i) RunFrame();
}

// Through all that a match or a mini-game brings
void GoHome() {
    const auto isShown = [](const char* screen) { return Ask(&NorlUIManager::IsActive, screen); };
    for (int seconds = 0; !isShown("MainMenu"); ++seconds) {
        if (seconds > 100) Play("wait MainMenu");   // says how it stands
        std::string next = "key Escape";
        for (const char* button : {"Continue", "Home", "Map"})
            if (FindObject(button) && (isShown("VictoryScreen") || isShown("ResultScreen") || isShown("PrizeScreen")))
                next = std::string("tap ") + button;
        Play(next);
        RunSecond();
    }
}

struct Use {
    double resident, heap;   // megabytes
};

// At home, drawn for so long that what nobody sees any more has gone
Use Measure() {
    Graphics::SetScreenDrawn(true);
    for (int i = 0; i < 220; ++i) RunEngineFrame(1.0 / kFramesPerSecond);
    Graphics::SetScreenDrawn(false);
    malloc_trim(0);   // what is free but not yet given back comes and goes
    long pages = 0;
    std::ifstream("/proc/self/statm") >> pages >> pages;
    const auto heap = mallinfo2();
    return {static_cast<double>(pages) * 4096e-6, static_cast<double>(heap.uordblks + heap.hblkhd) * 1e-6};
}

}   // namespace

}   // namespace korvanta

int main(int count, char** given) {
    using namespace korvanta;
    const int matches = count > 1 ? std::max(10, std::atoi(given[1])) : 300;
    mallopt(M_ARENA_MAX, 1);               // as the game does
    setenv("LP_NUM_THREADS", "0", true);   // of the software driver, whose threads hold now more, now less
    Clock::UseSimulated(DateTime(2026, 3, 14, 18, 30));
    Random::Seed(1);
    Sound::Open(Sound::Device::Rendered);
    if (!OpenGame({.isNewPlayer = true})) return std::puts("nothing can be drawn here"), 2;
    Graphics::SetScreenSize(188, 334);   // small pictures show as much as large ones, in a tenth of the time
    Graphics::SetScreenDrawn(false);
    Play("cheats");

    const auto& rivals = TournamentsTeamsMasterList::Instance().Entries();
    std::printf("%8s %12s %10s %14s %10s %10s\n", "match", "resident, MB", "heap, MB", "us for a frame", "objects", "listeners");
    Use tenth{}, last{};
    for (int i = 1; i <= matches; ++i) {
        Play(kBetween[i % kBetween.size()]);
        GoHome();
        Play(Format(
            "career {0}\nmatch default {1} cpu\nwait IntroSequenceScreen\nground {2}\nadvance 2s\ntap 286 700\nadvance 1s\ntap 286 700",
            i % kMatchesOfCareer, rivals[i % rivals.size()]->TeamId, kGrounds[i % kGrounds.size()]));
        processorSeconds = 0, frames = 0;
        if (i % 3 == 0) Play("advance 20s\nkey Escape\nadvance 1s\nkey Escape");
        const auto isOver = [] { return Ask(&Scoreboard::IsTimeOver); };
        for (int seconds = 0; seconds < 400 && !isOver(); ++seconds) RunSecond();
        GoHome();
        const double perFrame = processorSeconds / frames * 1e6;
        if (i != 1 && i % 10 != 0) continue;
        const Use use = Measure();
        std::printf("%8d %12.1f %10.1f %14.1f %10zu %10zu\n", i, use.resident, use.heap, perFrame, CountLiving(),
                    GameEventDispatcher::Instance()->CountListeners());
        std::fflush(stdout);
        if (i == 10) tenth = use;
        last = use;
    }
    return last.resident > tenth.resident * 1.05 ? 1 : 0;
}
