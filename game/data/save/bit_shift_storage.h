#pragma once
#include <cstdint>

#include "game/core/engine.h"

namespace korvanta {

// Up to 64 flags: which patterns, balls and crest parts are unlocked. Flag numbers beyond 63 begin again at 0.
class BitShiftStorage {
public:
    static void Describe(Fields<BitShiftStorage>& f);
    void Add(int bit) { bits |= Mask(bit); }
    void Remove(int bit) { bits &= ~Mask(bit); }
    bool Has(int bit) const { return (bits & Mask(bit)) != 0; }
    void Reset() { bits = 0; }

    std::uint64_t bits = 0;

private:
    static std::uint64_t Mask(int bit) { return std::uint64_t{1} << (static_cast<unsigned>(bit) & 63); }
};

// One of 32 flags in a plain number; those beyond 31 begin again at 0.
constexpr std::int32_t Flag32(int number) { return static_cast<std::int32_t>(std::uint32_t{1} << (static_cast<unsigned>(number) & 31)); }

}   // namespace korvanta
