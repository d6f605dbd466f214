#pragma once
#include <cstdint>
#include <vector>

namespace engine {

// What a font file says about the distance of certain letters: its "GPOS" table, as far as it is about pairs.
class KerningTable {
public:
    explicit KerningTable(std::vector<std::uint8_t> table = {});

    int Between(unsigned leftGlyph, unsigned rightGlyph) const;   // in the font's own units

private:
    // Nothing is beyond the table's end: what a damaged one points to reads as 0.
    unsigned Number(std::size_t at) const;
    std::size_t Link(std::size_t from, std::size_t at) const { return from + Number(from + at); }
    int Covered(std::size_t coverage, unsigned glyph) const;   // its index, or -1
    unsigned ClassOf(std::size_t classes, unsigned glyph) const;
    bool FindPair(std::size_t subtable, unsigned left, unsigned right, int& distance) const;

    std::vector<std::uint8_t> bytes;
    std::vector<std::vector<std::size_t>> lookups;   // the subtables of each; the first that knows the pair counts
};

}   // namespace engine
