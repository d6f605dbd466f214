/*
 * Serves a match's draws from a list of numbers loaded once from a text resource, and apart from
 * that keeps other random values steady for a period. The ranged draws scale a plain draw, so a
 * draw of either kind moves the shared cursor one step. The same seed followed by the same order
 * of calls therefore gives the same results.
 */
#include "game/core/random_table.h"

#include <cmath>
#include <vector>

#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/scene/resources.h"

namespace korvanta {

static std::size_t curNum = 0;

static const std::vector<float>& Numbers() {
    static const std::vector<float> numbers = [] {
        std::vector<float> read;
        const auto file = Resources::Load<TextAsset>("Tables/RandomTable");
        // A line that is no number counts as 0.5 instead of being dropped, so the numbers after it
        // keep their places.
        for (const auto& line : Split(file ? file->text : "", "\n", false))
            read.push_back(static_cast<float>(ParseNumber(line).value_or(0.5)));
        if (read.empty()) {
            ReportContent("Tables/RandomTable", 0, "the match has no random numbers");
            read.push_back(0.5f);
        }
        return read;
    }();
    return numbers;
}

float RandomTable::GetRandom() {
    const auto& numbers = Numbers();
    if (curNum >= numbers.size()) curNum = 0;
    return numbers[curNum++];
}

float RandomTable::GetRandom(float min, float max) { return min + (max - min) * GetRandom(); }
std::int32_t RandomTable::GetRandom(std::int32_t min, std::int32_t max) {
    return ToInt(std::floor(static_cast<float>(min) + static_cast<float>(max - min) * GetRandom()));
}

void RandomTable::SetSeed(std::int32_t num) {
    // Widened before abs, because the lowest 32-bit value has no positive twin in 32 bits.
    curNum = static_cast<std::size_t>(std::abs(static_cast<std::int64_t>(num))) % Numbers().size();
}

void LowFrequencyRandom::Update(float delta) {
    if (timeCounter <= frequency) {
        timeCounter += delta;
        return;
    }
    lastRandom = Random::Inclusive();
    lastInsideSphere = Random::InUnitSphere();
    rot = Random::Rotation();
    timeCounter = 0;
}

}   // namespace korvanta
