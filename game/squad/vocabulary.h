#pragma once
#include <string>

namespace engine {
template <class T> class Fields;
}

// Words of cards and squad that other rooms need to speak of them.
namespace korvanta {

enum class PlayerQuality { COMMON = 0, RARE = 1, EPIC = 2, LEGENDARY = 3, MYTHICAL = 4, TOTAL_AMOUNT = 5 };   // the last is the count
// As sprites, colours and texts are called; what is none counts as the nearest.
constexpr const char* NameOf(PlayerQuality quality) {
    constexpr const char* names[] = {"COMMON", "RARE", "EPIC", "LEGENDARY", "MYTHICAL"};
    const int number = static_cast<int>(quality);
    return names[number < 0 ? 0 : number > 4 ? 4 : number];
}

enum class PlayerType { Gk = 0, Def = 1, Mid = 2, Fwd = 3 };
enum class AlignmentType { Balanced = 0, Offensive = 1, Defensive = 2 };
enum class CollectableTypes { NOT_COLLECTABLE = 0, COLLECTABLE = 1, NO_BOOSTER = 2 };

// One named customisation of an owned card.
struct PlayerCustomization {
    static void Describe(engine::Fields<PlayerCustomization>& f);
    std::string id, value;
};

}   // namespace korvanta
