/*
 * Reads crest parts and ready-made crests from catalog rows, and finds labels by asset name.
 */
#include "game/identity/emblem_catalogs.h"

#include <algorithm>

#include "game/core/string_util.h"

namespace korvanta {

void EmblemPartEntry::OnInitFromJson(const CatalogRow& row) {
    Index = GetNumbers(Id);
    AssetName = row.GetString("AssetName");
    // A row that leaves out Visible or Default counts as true for it.
    Visible = row.GetBool("Visible", true);
    Default = row.GetBool("Default", true);
}

// Gives the first match in catalog order, or null.
std::shared_ptr<EmblemLabelEntry> EmblemLabelsMasterList::GetEntryByName(std::string_view name) const {
    const auto found = std::ranges::find(Entries(), name, &EmblemLabelEntry::AssetName);
    return found == Entries().end() ? nullptr : *found;
}

void EmblemEntry::OnInitFromJson(const CatalogRow& row) {
    emblemPregenerated = row.GetBool("Pregenerated");
    emblemJsonB64 = row.GetRecordBase64("EmblemJsonB64");
}

}   // namespace korvanta
