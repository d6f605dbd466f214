/*
 * Draws numbers, points and rotations from a single state of four words. Seed replaces that state
 * and Next steps it; the draws all come from Next, so one draw more or less shifts those that
 * follow.
 */
#include "engine/base/random.h"

#include <array>
#include <bit>

namespace engine {

// xoshiro256++, seeded by splitmix64.
static constexpr std::array<std::uint64_t, 4> SeededState(std::uint64_t seed) {
    std::array<std::uint64_t, 4> words{};
    for (auto& word : words) {
        std::uint64_t mixed = seed += 0x9E3779B97F4A7C15;
        mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
        word = mixed ^ mixed >> 31;
    }
    return words;
}

// Set at compile time, so draws made by static initialisers already work, as if seeded with 0.
static constinit std::array<std::uint64_t, 4> words = SeededState(0);

static std::uint64_t Next() {
    const std::uint64_t result = std::rotl(words[0] + words[3], 23) + words[0];
    const std::uint64_t shifted = words[1] << 17;
    words[2] ^= words[0];
    words[3] ^= words[1];
    words[1] ^= words[2];
    words[0] ^= words[3];
    words[2] ^= shifted;
    words[3] = std::rotl(words[3], 45);
    return result;
}

static constexpr int kFloatBits = 24;   // as many as a float holds exactly

void Random::Seed(std::uint64_t seed) { words = SeededState(seed); }

// The top 24 bits over 2^24: the largest result is 1 - 2^-24. Inclusive divides by 2^24 - 1
// instead and so reaches 1.
float Random::Value() { return static_cast<float>(Next() >> (64 - kFloatBits)) / (1 << kFloatBits); }
float Random::Inclusive() { return static_cast<float>(Next() >> (64 - kFloatBits)) / ((1 << kFloatBits) - 1); }
float Random::Range(float low, float high) { return std::lerp(low, high, Inclusive()); }

int Random::Range(int low, int high) {
    if (high <= low) return low;
    const auto span = static_cast<std::uint64_t>(std::int64_t{high} - low);
    // Scales 32 random bits by the span: for 0 to 6, the bits 0x80000000 give 3. The product fits
    // 64 bits.
    return static_cast<int>(low + static_cast<std::int64_t>((Next() >> 32) * span >> 32));
}

// Points of a cube are drawn until one lies in the sphere: exact, and the same on every processor, as sines are not.
Vec3 Random::InUnitSphere() {
    while (true) {
        const float x = Range(-1.0f, 1.0f), y = Range(-1.0f, 1.0f), z = Range(-1.0f, 1.0f);
        if (const Vec3 point{x, y, z}; glm::dot(point, point) <= 1) return point;
    }
}

Quat Random::Rotation() {
    while (true) {
        const float w = Range(-1.0f, 1.0f), x = Range(-1.0f, 1.0f), y = Range(-1.0f, 1.0f), z = Range(-1.0f, 1.0f);
        const float square = w * w + x * x + y * y + z * z;
        // Points in a four-dimensional ball have no favoured direction. Very short ones are
        // dropped, as scaling them up would magnify their rounding.
        if (square <= 1 && square > 0.001f) return Quat(w, x, y, z) / std::sqrt(square);
    }
}

}   // namespace engine
