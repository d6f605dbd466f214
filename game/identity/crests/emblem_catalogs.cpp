/*
 * Finds label parts by their asset name and reads a crest's own columns from its catalog row.
 */
#include "game/identity/crests/emblem_catalogs.h"

#include <algorithm>

namespace korvanta {

std::shared_ptr<EmblemLabelEntry> EmblemLabelsMasterList::GetEntryByName(std::string_view name) const {
    // The entries are pointers, and the projection reads the name through them; the first match
    // wins.
    const auto found = std::ranges::find(Entries(), name, &EmblemLabelEntry::AssetName);
    return found == Entries().end() ? nullptr : *found;
}

void EmblemEntry::OnInitFromJson(const CatalogRow& row) {
    emblemPregenerated = row.GetBool("Pregenerated");
    emblemJsonB64 = row.GetRecordBase64("EmblemJsonB64");
}

}   // namespace korvanta
