#pragma once
#include <cstdint>
#include <span>
#include <utility>

#include "engine/base/maths.h"

namespace engine {

// The engine's one generator. The same seed gives the same draws; the game's stored table is another source.
class Random {
public:
    static void Seed(std::uint64_t seed);

    static float Value();                        // 0 <= v < 1
    static float Inclusive();                    // 0 <= v <= 1
    static float Range(float low, float high);   // both ends possible
    static int Range(int low, int high);         // low <= v < high; low when they are equal
    static Vec3 InUnitSphere();
    static Quat Rotation();   // uniform

    template <class List> static const auto& Pick(const List& items) {   // of at least one
        return items[Range(0, static_cast<int>(items.size()))];
    }
    template <class T> static void Shuffle(std::span<T> items) {
        for (std::size_t i = items.size(); i > 1; --i) std::swap(items[i - 1], items[Range(0, static_cast<int>(i))]);
    }
};

}   // namespace engine
