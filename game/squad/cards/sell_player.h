#pragma once
#include <string>

#include "engine/base/event.h"
#include "game/core/engine.h"

namespace korvanta {

class PlayerDataProps;

// Asks whether a card shall leave the club for the price that it brings now, and sells it. Tells only of a sale.
void AskToSell(const std::string& playerId, Callback<> onSold);

// What another card of somebody at his highest level brings: as much as a new one is sold for. More would make packs pay.
int GetDoublesWorth(const PlayerDataProps& own);

}   // namespace korvanta
