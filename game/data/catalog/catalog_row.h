#pragma once
#include <cstdint>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/date_time.h"
#include "game/core/mini_json_utils.h"

namespace korvanta {

// One row of a catalog table, as its class reads it: a missing column gives the default.
class CatalogRow {
public:
    CatalogRow(const Json& row, std::string_view table) : row(row), table(table) {}

    std::string GetString(std::string_view column, std::string_view otherwise = {}) const {
        return MiniJSONUtils::GetString(Asked(column), column, otherwise);
    }
    std::int32_t GetInt32(std::string_view column, std::int32_t otherwise = 0) const {
        return MiniJSONUtils::GetInt32(Asked(column), column, otherwise, table);
    }
    std::int64_t GetInt64(std::string_view column, std::int64_t otherwise = 0) const {
        return MiniJSONUtils::GetInt64(Asked(column), column, otherwise, table);
    }
    bool GetBool(std::string_view column, bool otherwise = false) const { return MiniJSONUtils::GetBool(Asked(column), column, otherwise); }
    float GetThousandths(std::string_view column) const { return static_cast<float>(GetInt32(column)) / 1000.0f; }
    template <class E> E GetEnum(std::string_view column, E otherwise = {}) const {
        return static_cast<E>(GetInt32(column, static_cast<std::int32_t>(otherwise)));
    }
    std::vector<std::string> GetParts(std::string_view column, std::string_view separators) const;   // without empty ones
    DateTime GetLocalTime(std::string_view dayColumn,
                          std::string_view timeColumn) const;   // from UTC; the first day of all when unreadable

    std::int32_t GetColor(std::string_view column) const;   // 0xRRGGBB, which may stand as "#RRGGBB"

    // A record within the row. Servers send it as text, or as Base64 of that; in our own tables it stands open, and
    // members with "Color" in their names may be "#RRGGBB".
    Json GetRecord(std::string_view column) const;   // null when it cannot be read
    std::string GetRecordBase64(std::string_view column) const;

    // All of it, for rows that hand columns on to whoever asks; these are named for the check below.
    const Json& Whole(std::initializer_list<std::string_view> columns) const;

    // Collects the columns that row classes ask for, so that the content check can name those that nobody reads.
    static void CollectColumns(std::set<std::string, std::less<>>* columns) { asked = columns; }

private:
    const Json& Asked(std::string_view column) const {
        if (asked) asked->emplace(column);
        return row;
    }

    const Json& row;
    const std::string_view table;   // for the log
    static inline std::set<std::string, std::less<>>* asked = nullptr;
};

}   // namespace korvanta
