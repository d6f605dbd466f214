#pragma once
#include <memory>
#include <string>

#include "game/core/engine.h"
#include "game/progress/vocabulary.h"
#include "game/squad/vocabulary.h"
#include "game/store/vocabulary.h"

namespace engine {
class Sprite;
}

namespace korvanta {

// How a prize is shown: on large screens of its own, or small in a row.
struct PrizeBasicUIData {
    std::shared_ptr<Sprite> iconSprite;   // null where there is none
    std::string name;
    std::string amountOrId;   // of currencies and balls
    BoosterPackType boosterPackType = BoosterPackType::None;
    PlayerQuality playerQuality = PlayerQuality::COMMON;
};

// With how many there are: "2 × Small XP can". The names of skullies and gems say it themselves.
std::string CountedName(PrizeItemType type, int amount, const std::string& name);

}   // namespace korvanta
