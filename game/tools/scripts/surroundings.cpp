/*
 * Registers three script commands that change what surrounds the game. Each handler gets the words
 * behind its command and answers with a text, which is empty once the work is done.
 */
#include "engine/base/clock.h"
#include "game/core/cheats.h"
#include "game/tools/scripts/server_weather.h"
#include "game/tools/scripts/subjects.h"

namespace korvanta {

static std::string SetClock(const Words& words) {
    const auto hours = words.size() == 1 ? ParseNumber(Split(words[0], "h")[0]) : std::nullopt;
    if (!hours || !Clock::IsSimulated()) return "it is: clock 3h, or clock -3h, on a simulated clock";
    // Hours become seconds: 3h arrives here as 3 and is set as 10800.
    Clock::SetWallClock(*hours * 3600);
    return "";
}

static std::string SetServers(const Words& words) {
    const auto weather = NameAt<ServerWeather>(words, 0);
    if (!weather) return "servers are Fair, Slow, Lossy, Refusing or Offline";
    SetServerWeather(*weather);
    return "";
}

static std::string TurnCheatsOn(const Words& words) {
    Cheats::EnableCheats();
    // Only the single word menus keeps the menus; no words or others hide them.
    Cheats::hidesMenus = words != Words{"menus"};
    return "";
}

void AddSurroundingsCommands() {
    AddScriptCommand("clock", Once, SetClock);
    AddScriptCommand("servers", Once, SetServers);
    AddScriptCommand("cheats", Once, TurnCheatsOn);
}

}   // namespace korvanta
