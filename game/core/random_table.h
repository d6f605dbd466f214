#pragma once
#include <cstdint>

#include "engine/base/maths.h"
#include "game/core/engine.h"

namespace korvanta {

// The match's own chance: a fixed list of numbers between 0 and 1, read round and round by one cursor, so that the
// same moves lead to the same match.
class RandomTable {
public:
    static float GetRandom();
    static float GetRandom(float min, float max);
    static std::int32_t GetRandom(std::int32_t min, std::int32_t max);   // max itself never comes
    static void SetSeed(std::int32_t num);
    static void ResetSeed() { SetSeed(0); }
};

// Random values that change at most once in a period.
class LowFrequencyRandom {
public:
    explicit LowFrequencyRandom(float frequency) : frequency(frequency) {}
    void Update(float delta);
    float GetValue() const { return lastRandom; }
    Vec3 GetInsideSphere() const { return lastInsideSphere; }
    Quat GetRotation() const { return rot; }

private:
    float lastRandom = 0;
    Vec3 lastInsideSphere{0};
    Quat rot{0, 0, 0, 0};
    float timeCounter = 0, frequency = 1;   // seconds
};

}   // namespace korvanta
