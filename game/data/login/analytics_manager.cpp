/*
 * Completes usage records with the time, the device and the session's numbers, and registers a
 * session at each start. An install record goes before it when no id entry has been stored yet.
 * Records from the Editor are dropped unless trackFromEditor is set.
 */
#include "game/data/login/analytics_manager.h"

#include "engine/base/clock.h"
#include "engine/base/enums.h"
#include "engine/device/platform.h"
#include "engine/scene/value_types.h"
#include "game/core/cheats.h"
#include "game/core/string_util.h"

namespace korvanta {

void AnalyticsManager::Describe(Fields<AnalyticsManager>& f) { f("trackFromEditor", &AnalyticsManager::trackFromEditor); }

void AnalyticsManager::RegisterInstall() { AddStat(StatInstall()); }
void AnalyticsManager::RegisterSession() { AddStat(StatSession()); }
void AnalyticsManager::RegisterCheater() { AddStat(StatCheater()); }
void AnalyticsManager::RegisterEvent(StatEvent e) { AddStat(std::move(e)); }

void AnalyticsManager::UpdateCommonFields(StatObject& stat) const {
    const Platform& platform = Platform::Current();
    // Whole seconds, with the rest cut off: 5999 milliseconds give 5.
    stat.timestamp = static_cast<std::int32_t>(Clock::UtcNow().ToUnixMilliseconds() / 1000);
    stat.device_code = platform.deviceModel;
    // The Editor gets exactly the name that IsTracked looks for; a device gets its kind in small
    // letters.
    stat.os_type = platform.kind == PlatformKind::Editor ? WINEDITOR : ToLower(EnumName(platform.kind));
    stat.os_version = platform.system;
    stat.build_version = platform.appVersion;
    stat.days_played = sessionManager->TotalDaysPlayed();
    stat.sessions_number = sessionManager->SessionNumber();
    stat.retention_age = EnumName(sessionManager->RetentionAge());
}

void AnalyticsManager::Initialize() {
    // Comes before the first Register call, which would otherwise still send its record.
    if (Cheats::IsCheatsOn()) analiticsOn = false;
    bigQueryStatsManager = BigQueryStatsManager::Instance();
    sessionManager = SessionManager::Instance();
    // Both managers must be looked up before this, because AddStat uses them. The install record
    // takes its session numbers before OnNewSession, the session record after it.
    if (bigQueryStatsManager->CheckFirstInstall()) RegisterInstall();
    sessionManager->OnNewSession();
    RegisterSession();
}

bool AnalyticsManager::IsTracked(const StatObject& stat) const {
    const bool isEditor = SameId(stat.os_type, OSXEDITOR) || SameId(stat.os_type, WINEDITOR);
    return !isEditor || trackFromEditor;
}

}   // namespace korvanta
