#pragma once
#include <string>

#include "engine/base/event.h"
#include "game/core/engine.h"

namespace korvanta {

struct GemOffer {
    std::string title, text;
    int gems = 0;
};
// Asks whether to pay for something; the price stands on the answer. `onYes` hears of a yes that can be paid, and pays.
void AskToBuy(const GemOffer& offer, Callback<> onYes);
// The same, and pays: `onPaid` hears when the price has been taken.
void ConfirmBuy(const GemOffer& offer, Callback<> onPaid);

}   // namespace korvanta
