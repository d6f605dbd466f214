/*
 * Passes usage records on to BigQueryStatsManager as JSON. Each Register method hands its record
 * to AddStat, which fills in the shared fields and then decides whether it counts. Initialize has
 * to run first, since it looks up the managers that this path uses.
 */
#pragma once
#include <string_view>

#include "game/core/singleton.h"
#include "game/data/login/big_query_stats_manager.h"
#include "game/data/login/session_manager.h"
#include "game/data/login/stat_records.h"

namespace korvanta {

// Decides what goes into the usage statistics: one line for each start of the game, one more for the first.
class AnalyticsManager final : public SceneSingleton<AnalyticsManager> {
public:
    static void Describe(Fields<AnalyticsManager>& f);

    void RegisterInstall();
    void RegisterSession();
    void RegisterCheater();
    void RegisterEvent(StatEvent e);
    // Takes a copy, so the caller's record stays as it was. The order matters: IsTracked reads
    // os_type, which UpdateCommonFields has just set. As a template it hands ToJson the record's
    // own type and not the base.
    template <class T> void AddStat(T stat) {
        if (!analiticsOn) return;
        UpdateCommonFields(stat);
        if (IsTracked(stat)) bigQueryStatsManager->AddStat(ToJson(stat));
    }
    void UpdateCommonFields(StatObject& stat) const;
    void OnQuit() {}

protected:
    void Initialize() override;

private:
    static constexpr const char* OSXEDITOR = "osxeditor";
    static constexpr const char* WINEDITOR = "windowseditor";
    bool IsTracked(const StatObject& stat) const;

    bool analiticsOn = true;
    bool trackFromEditor = false;
    Ref<BigQueryStatsManager> bigQueryStatsManager;
    Ref<SessionManager> sessionManager;
};

}   // namespace korvanta
