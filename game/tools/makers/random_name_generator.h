#pragma once
#include <string>

#include "engine/base/text.h"
#include "game/core/random_table.h"

namespace korvanta {

class RandomNameGenerator {
public:
    // The same one for the same seed. It moves the stored random table.
    static std::string GenerateName(int seed) {
        static constexpr const char* names[] = {"Ada", "Bruno", "Clara", "Dario", "Elin", "Felix", "Greta", "Hugo"};
        static constexpr const char* lastnames[] = {"Lantern", "Marsh", "Nettle", "Oakes", "Pepper", "Quill", "Rowan"};
        RandomTable::SetSeed(seed);
        const char* const name = names[RandomTable::GetRandom(0, 8)];
        return Format("{0} {1}", name, lastnames[RandomTable::GetRandom(0, 7)]);
    }
};

}   // namespace korvanta
