#pragma once
#include <cstdint>
#include <string_view>

#include "engine/base/bytes.h"

namespace korvanta {

// A table as it comes with the game: "Catalog/<list id>.json", a list of rows. Game and servers number it alike, by
// its text, so that a changed table is fetched and an unchanged one never.
struct CatalogFile {
    static constexpr std::int32_t version = 1;
    static std::int32_t Revision(std::string_view rows) { return static_cast<std::int32_t>(engine::Crc32(engine::AsBytes(rows)) & 0x7FFFFFFF); }
};

}   // namespace korvanta
