#include "game/data/catalog/catalog_row.h"

#include <optional>

#include "engine/base/bytes.h"
#include "engine/base/maths.h"
#include "engine/base/text.h"

namespace korvanta {

namespace {

std::optional<std::int32_t> HexColor(const Json& value) {
    const auto color = value.AsText().starts_with('#') ? ParseColor(value.AsText()) : std::nullopt;
    return color ? std::optional(static_cast<std::int32_t>(color->ToHex())) : std::nullopt;
}

Json WithNumberedColors(const Json& record) {
    if (record.IsList()) {
        JsonList items;
        for (const Json& item : record.Items()) items.push_back(WithNumberedColors(item));
        return Json::List(std::move(items));
    }
    if (!record.IsObject()) return record;
    JsonMembers members;
    for (const auto& [key, value] : record.Members()) {
        const auto color = key.find("Color") != key.npos ? HexColor(value) : std::nullopt;
        members.emplace_back(key, color ? Json(*color) : WithNumberedColors(value));
    }
    return Json::Object(std::move(members));
}

}   // namespace

std::vector<std::string> CatalogRow::GetParts(std::string_view column, std::string_view separators) const {
    return Split(GetString(column), separators, false);
}

std::int32_t CatalogRow::GetColor(std::string_view column) const {
    const auto color = HexColor(Asked(column)[column]);
    return color ? *color : GetInt32(column);
}

Json CatalogRow::GetRecord(std::string_view column) const {
    const Json& record = Asked(column)[column];
    if (record.IsText()) return Json::Parse(record.AsText()).value_or(Json());
    return record.IsObject() ? WithNumberedColors(record) : Json();
}

std::string CatalogRow::GetRecordBase64(std::string_view column) const {
    const Json& record = Asked(column)[column];
    return record.IsObject() ? ToBase64(AsBytes(WithNumberedColors(record).ToText(Json::Style::Ascii))) : GetString(column);
}

DateTime CatalogRow::GetLocalTime(std::string_view dayColumn, std::string_view timeColumn) const {
    const auto parsed = DateTime::Parse(GetString(dayColumn) + " " + GetString(timeColumn));
    return parsed ? DateTime(parsed->Ticks(), DateTime::Kind::Utc).ToLocal() : DateTime::Min();
}

const Json& CatalogRow::Whole(std::initializer_list<std::string_view> columns) const {
    for (const auto column : columns) Asked(column);
    return row;
}

}   // namespace korvanta
