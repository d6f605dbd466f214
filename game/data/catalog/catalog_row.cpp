/*
 * Reads the cells of a row that need more than a plain lookup, such as split lists, colours,
 * nested records and times, and reaches them through Asked so that their columns are noted while
 * columns are being collected.
 */
#include "game/data/catalog/catalog_row.h"

#include "engine/base/bytes.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "game/data/catalog/catalog_file.h"

namespace korvanta {

std::vector<std::string> CatalogRow::GetParts(std::string_view column, std::string_view separators) const {
    return Split(GetString(column), separators, false);
}

std::int32_t CatalogRow::GetColor(std::string_view column) const {
    // A null from NumberedColor sends the cell to GetInt32, so a missing column ends as 0.
    const Json color = CatalogFile::NumberedColor(Asked(column)[column]);
    return color.IsNull() ? GetInt32(column) : static_cast<std::int32_t>(color.AsInteger());
}

Json CatalogRow::GetRecord(std::string_view column) const { return CatalogFile::Record(Asked(column)[column]); }

std::string CatalogRow::GetRecordBase64(std::string_view column) const {
    const Json& record = Asked(column)[column];
    // Only an open object is written as text and encoded here; anything else is handed on by
    // GetString as it stands.
    return record.IsObject() ? ToBase64(AsBytes(CatalogFile::Record(record).ToText(Json::Style::Ascii))) : GetString(column);
}

DateTime CatalogRow::GetLocalTime(std::string_view dayColumn, std::string_view timeColumn) const {
    const std::string day = GetString(dayColumn), time = GetString(timeColumn);
    const auto parsed = DateTime::Parse(day + " " + time);
    // An empty day is an ordinary blank and gives DateTime::Min without a word; only a filled one
    // that does not parse is logged.
    if (!parsed && !day.empty()) Log::Error("{0}, {1}: \"{2} {3}\" is no time as 2026-03-10 18:00:00", table, GetString("Id"), day, time);
    return parsed ? DateTime(parsed->Ticks(), DateTime::Kind::Utc).ToLocal() : DateTime::Min();
}

const Json& CatalogRow::Whole(std::initializer_list<std::string_view> columns) const {
    // The loop fetches nothing; it only has Asked note the names.
    for (const auto column : columns) Asked(column);
    return row;
}

}   // namespace korvanta
