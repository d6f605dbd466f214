#include "engine/canvas/kerning_table.h"

#include <bit>
#include <set>

namespace engine {

KerningTable::KerningTable(std::vector<std::uint8_t> table) : bytes(std::move(table)) {
    const std::size_t features = Link(0, 6), list = Link(0, 8);
    std::set<unsigned> chosen;
    for (unsigned i = 0; i < Number(features); ++i) {
        const std::size_t record = features + 2 + i * 6;
        if (Number(record) != ('k' << 8 | 'e') || Number(record + 2) != ('r' << 8 | 'n')) continue;
        const std::size_t feature = features + Number(record + 4);
        for (unsigned k = 0; k < Number(feature + 2); ++k) chosen.insert(Number(feature + 4 + k * 2));
    }
    constexpr unsigned kPairs = 2, kElsewhere = 9;
    for (const unsigned index : chosen) {
        const std::size_t lookup = Link(list, 2 + index * 2);
        const unsigned kind = Number(lookup);
        std::vector<std::size_t> subtables;
        for (unsigned i = 0; i < Number(lookup + 4); ++i) {
            std::size_t subtable = Link(lookup, 6 + i * 2);
            if (kind == kElsewhere && Number(subtable + 2) == kPairs)
                subtable += std::size_t{Number(subtable + 4)} << 16 | Number(subtable + 6);
            else if (kind != kPairs) continue;
            subtables.push_back(subtable);
        }
        if (!subtables.empty()) lookups.push_back(std::move(subtables));
    }
}

unsigned KerningTable::Number(std::size_t at) const {
    return at + 1 < bytes.size() ? static_cast<unsigned>(bytes[at] << 8 | bytes[at + 1]) : 0;
}

int KerningTable::Covered(std::size_t coverage, unsigned glyph) const {
    const bool hasRanges = Number(coverage) == 2;
    for (unsigned i = 0; i < Number(coverage + 2); ++i) {
        const std::size_t entry = coverage + 4 + i * (hasRanges ? 6 : 2);
        if (!hasRanges && Number(entry) == glyph) return static_cast<int>(i);
        if (hasRanges && Number(entry) <= glyph && glyph <= Number(entry + 2))
            return static_cast<int>(Number(entry + 4) + glyph - Number(entry));
    }
    return -1;
}

unsigned KerningTable::ClassOf(std::size_t classes, unsigned glyph) const {
    if (Number(classes) == 1) {
        const unsigned first = Number(classes + 2);
        return glyph >= first && glyph - first < Number(classes + 4) ? Number(classes + 6 + (glyph - first) * 2) : 0;
    }
    for (unsigned i = 0; i < Number(classes + 2); ++i) {
        const std::size_t range = classes + 4 + i * 6;
        if (Number(range) <= glyph && glyph <= Number(range + 2)) return Number(range + 4);
    }
    return 0;
}

bool KerningTable::FindPair(std::size_t subtable, unsigned left, unsigned right, int& distance) const {
    const int covered = Covered(Link(subtable, 2), left);
    if (covered < 0) return false;
    // Each bit is a number that a pair holds for its letter; the third is the advance.
    const unsigned leftHolds = Number(subtable + 4), rightHolds = Number(subtable + 6);
    const auto leftSize = static_cast<std::size_t>(std::popcount(leftHolds)) * 2,
               bothSizes = leftSize + static_cast<std::size_t>(std::popcount(rightHolds)) * 2;
    const auto advance = [&](std::size_t values) {
        return leftHolds & 4 ? static_cast<std::int16_t>(Number(values + static_cast<std::size_t>(std::popcount(leftHolds & 3)) * 2)) : 0;
    };
    if (Number(subtable) == 1) {
        const std::size_t pairs = Link(subtable, 10 + static_cast<std::size_t>(covered) * 2);
        for (unsigned i = 0; i < Number(pairs); ++i) {
            const std::size_t pair = pairs + 2 + i * (2 + bothSizes);
            if (Number(pair) == right) return distance = advance(pair + 2), true;
        }
        return false;
    }
    const unsigned leftClass = ClassOf(Link(subtable, 8), left), rightClass = ClassOf(Link(subtable, 10), right);
    distance = advance(subtable + 16 + (leftClass * Number(subtable + 14) + rightClass) * bothSizes);
    return true;
}

int KerningTable::Between(unsigned leftGlyph, unsigned rightGlyph) const {
    int sum = 0;
    for (const auto& subtables : lookups) {
        int distance = 0;
        for (const std::size_t subtable : subtables)
            if (FindPair(subtable, leftGlyph, rightGlyph, distance)) break;
        sum += distance;
    }
    return sum;
}

}   // namespace engine
