#pragma once
#include <string>

#include "engine/base/event.h"
#include "game/core/engine.h"

namespace korvanta {

// Asks whether a card shall leave the club for the price that it brings now, and sells it. Tells only of a sale.
void AskToSell(const std::string& playerId, Callback<> onSold);

}   // namespace korvanta
