#pragma once
#include <memory>

#include "game/store/vocabulary.h"

namespace korvanta {

// Rolls how many cards of each kind a pack holds: players by quality, one currency card, items, and commons for what is
// left. Who the players are is drawn later.
class BoosterPackProbability {
public:
    // No more custom items than the club still lacks. Empty for a type without a row.
    static std::shared_ptr<BoosterPackContent> GetDroppables(BoosterPackType packType, int availableNumberOfCustoms);
};

}   // namespace korvanta
