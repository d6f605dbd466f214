#pragma once

namespace korvanta {

// How the game's servers are to be reached from now on.
enum class ServerWeather { Fair, Slow, Lossy, Refusing, Offline, Count };
void SetServerWeather(ServerWeather weather);

}   // namespace korvanta
