#pragma once
#include <cstdint>
#include <string_view>
#include <utility>

#include "engine/base/bytes.h"
#include "engine/base/json.h"
#include "engine/base/maths.h"

namespace korvanta {

// A table as it comes with the game: "Catalog/<list id>.json", a list of rows. Game and servers read it alike, and
// number it by its text, so that a changed table is fetched and an unchanged one never.
struct CatalogFile {
    static constexpr std::int32_t version = 1;
    static std::int32_t Revision(std::string_view rows) {
        return static_cast<std::int32_t>(engine::Crc32(engine::AsBytes(rows)) & 0x7FFFFFFF);
    }

    // A record inside a row. Servers send it as text; in the file it may stand open, with its colours as "#RRGGBB" where
    // a member's name has "Color" in it. Null when it cannot be read.
    static engine::Json Record(const engine::Json& value) {
        if (value.IsText()) return engine::Json::Parse(value.AsText()).value_or(engine::Json());
        return value.IsObject() ? WithNumberedColors(value) : engine::Json();
    }

    // Of "#RRGGBB"; null for any other text.
    static engine::Json NumberedColor(const engine::Json& value) {
        const auto color = value.AsText().starts_with('#') ? engine::ParseColor(value.AsText()) : std::nullopt;
        return color ? engine::Json(static_cast<std::int64_t>(color->ToHex())) : engine::Json();
    }

private:
    static engine::Json WithNumberedColors(engine::Json record) {
        if (record.IsList()) {
            engine::Json items = engine::Json::List();
            for (const auto& item : record.Items()) items.Add(WithNumberedColors(item));
            return items;
        }
        for (const auto& [key, value] : engine::JsonMembers(record.Members())) {
            const auto color = key.find("Color") != key.npos ? NumberedColor(value) : engine::Json();
            record.Set(key, color.IsNull() ? WithNumberedColors(value) : color);
        }
        return record;
    }
};

}   // namespace korvanta
