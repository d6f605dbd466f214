#include "game/data/catalog/catalog_row.h"

#include "engine/base/text.h"

namespace korvanta {

std::vector<std::string> CatalogRow::GetParts(std::string_view column, std::string_view separators) const {
    return Split(GetString(column), separators, false);
}

const Json& CatalogRow::Whole(std::initializer_list<std::string_view> columns) const {
    for (const auto column : columns) Asked(column);
    return row;
}

}   // namespace korvanta
