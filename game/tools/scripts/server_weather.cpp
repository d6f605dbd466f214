/*
 * Puts one simulated network condition in place of another, so that a script can change it at any
 * moment.
 */
#include "game/tools/scripts/server_weather.h"

#include <limits>

#include "engine/net/http.h"
#include "engine/net/reachability.h"

namespace korvanta {

using engine::Http, engine::HttpFault;

void SetServerWeather(ServerWeather weather) {
    constexpr int kAlways = std::numeric_limits<int>::max();
    // Both resets come before the choice, so going from Offline to Slow does not leave the
    // pretended lack of a network behind.
    Http::Calm();
    engine::PretendReachability({});
    switch (weather) {
        case ServerWeather::Slow: return Http::Disturb({.delay = 8}, {}, kAlways);
        case ServerWeather::Lossy: return Http::Disturb({HttpFault::Kind::LoseReply}, {}, kAlways);
        case ServerWeather::Refusing: return Http::Disturb({HttpFault::Kind::Refuse, 0.5f}, {}, kAlways);
        case ServerWeather::Offline: return engine::PretendReachability(engine::Reachability::None);
        // Fair needs no more than the two resets.
        default: return;
    }
}

}   // namespace korvanta
