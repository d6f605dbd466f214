/*
 * Turns catalog rows into tips marked for a platform and hands out a random one that suits the
 * running device. The suitable tips are gathered at the first request and reused by later ones.
 */
#include "game/ui/tips.h"

#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/device/platform.h"

namespace korvanta {

void TipsEntry::OnInitFromJson(const CatalogRow& row) {
    const std::string name = ToLower(row.GetString("Platform", "All"));
    // Case does not matter, and a missing or unknown name counts as All, so such a tip can appear
    // on every device.
    platform = name == "ios" ? VersionPlatform::iOS : name == "android" ? VersionPlatform::Android : VersionPlatform::All;
    icon = row.GetString("Icon");
    textId = row.GetString("TextId");
}

std::shared_ptr<TipsEntry> TipsMasterList::GetRandomEntry() {
    if (!platformEntries) {
        const PlatformKind device = Platform::Current().kind;
        platformEntries.emplace();
        for (const auto& entry : Entries())
            if (entry->platform == VersionPlatform::All || (entry->platform == VersionPlatform::Android && device == PlatformKind::Android) ||
                (entry->platform == VersionPlatform::iOS && device == PlatformKind::IPhone))
                platformEntries->push_back(entry);
    }
    // Without a suitable tip there is no index to draw, so callers must expect null.
    if (platformEntries->empty()) return nullptr;
    return (*platformEntries)[static_cast<std::size_t>(Random::Range(0, static_cast<int>(platformEntries->size())))];
}

}   // namespace korvanta
