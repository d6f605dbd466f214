/*
 * Reads tips from their catalog rows and picks a random one among those that fit the running
 * platform.
 */
#include "game/ui/popups/tips.h"

#include "engine/base/random.h"

namespace korvanta {

void TipsEntry::OnInitFromJson(const CatalogRow& row) {
    platform = ParseVersionPlatform(row.GetString("Platform", "All"));
    icon = row.GetString("Icon");
    textId = row.GetString("TextId");
}

std::shared_ptr<TipsEntry> TipsMasterList::GetRandomEntry() {
    // A filled list is kept for good; an empty one is built again at the next call.
    if (!platformEntries || platformEntries->empty()) {   // the table may not have been there yet
        platformEntries.emplace();
        for (const auto& entry : Entries())
            if (IsVersionPlatformRunning(entry->platform)) platformEntries->push_back(entry);
    }
    if (platformEntries->empty()) return nullptr;
    return Random::Pick(*platformEntries);
}

}   // namespace korvanta
