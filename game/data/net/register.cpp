/*
 * Makes the three network component types known to the engine and has BlackNorl's OnRest called in
 * the loop's Rest pass.
 */
#include "game/data/net/register.h"

#include "engine/loop/passes.h"
#include "game/data/net/black_norl.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/net/game_server.h"

namespace korvanta {

void RegisterNet() {
    ComponentType::Register<GameServer>();
    ComponentType::Register<BlackNorl>();
    ComponentType::Register<DateTimeManager>();
    AddPass(Pass::Rest, [] { Tell(&BlackNorl::OnRest); });
}

}   // namespace korvanta
