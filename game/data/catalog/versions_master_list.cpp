/*
 * Finds out what is to happen to the running version: its number is looked up as a row id, and the
 * row counts only if it is meant for the platform we run on.
 */
#include "game/data/catalog/versions_master_list.h"

#include "engine/base/text.h"
#include "engine/device/platform.h"
#include "game/core/string_util.h"

namespace korvanta {

VersionPlatform ParseVersionPlatform(std::string_view name) {
    if (EqualIgnoringCase(name, "ios")) return VersionPlatform::iOS;
    return EqualIgnoringCase(name, "android") ? VersionPlatform::Android : VersionPlatform::All;
}

// In the Editor only rows for All count, as neither of the two device kinds matches.
bool IsVersionPlatformRunning(VersionPlatform platform) {
    const auto device = Platform::Current().kind;
    return platform == VersionPlatform::All || (platform == VersionPlatform::Android && device == PlatformKind::Android) ||
           (platform == VersionPlatform::iOS && device == PlatformKind::IPhone);
}

void VersionsEntry::OnInitFromJson(const CatalogRow& row) {
    // Disable is the fallback given here, so a row has to name Ok to let its version pass.
    action = row.GetEnum("Action", VersionsAction::Disable);
    platform = ParseVersionPlatform(row.GetString("Platform", "All"));
}

// A row 120 for iOS with Lock, for example, still gives Ok to version 120 on Android.
VersionsAction VersionsMasterList::GetActionForThisVersion() const {
    const auto row = GetEntryById(ToText(static_cast<std::int64_t>(StringUtil::GetAppVersion())));
    return row && IsVersionPlatformRunning(row->platform) ? row->action : VersionsAction::Ok;
}

}   // namespace korvanta
