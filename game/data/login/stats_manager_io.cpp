#include "game/data/login/stats_manager_io.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "game/core/engine.h"

namespace korvanta {

static std::optional<std::string> Read(const char* name, const char* what) {
    const auto path = DataFolder() / name;
    auto text = ReadFile(path);
    std::error_code missing;
    if (!text && std::filesystem::exists(path, missing))
        Log::Error("Exception trying to read {0} from file '{1}' : not readable", what, path.string());
    return text;
}

static void Write(const char* name, const char* what, std::string_view text) {
    const auto path = DataFolder() / name;
    if (!WriteFile(path, text)) Log::Error("Exception trying to write {0} to file '{1}' : not writable", what, path.string());
}

std::optional<std::string> StatsManagerIO::GetStatUserId() { return Read(STAT_USER_ID_FILENAME, "StatUserId"); }
void StatsManagerIO::SetStatUserId(std::string_view statUserId) { Write(STAT_USER_ID_FILENAME, "StatUserId", statUserId); }
std::optional<std::string> StatsManagerIO::GetStats() { return Read(STATS_FILENAME, "Stats"); }

void StatsManagerIO::SetStats(std::string_view stats) {
    if (stats.empty()) Log::Error("Invalid stats: {0}", stats);
    else Write(STATS_FILENAME, "Stats", stats);
}

void StatsManagerIO::RemoveStats(std::string_view oldStats) {
    if (oldStats.size() <= 2 || !oldStats.starts_with('[') || !oldStats.ends_with(']')) return;
    const std::string_view sent = oldStats.substr(1, oldStats.size() - 2);
    const std::string now = GetStats().value_or("");
    if (now.empty()) return;
    const auto at = now.find(sent);
    if (at == now.npos) return SetStats("[]");
    std::string_view rest = std::string_view(now).substr(at + sent.size());
    if (rest.starts_with(',')) rest.remove_prefix(1);
    SetStats("[" + std::string(rest));
}

void StatsManagerIO::Clear() {
    std::error_code missing;
    std::filesystem::remove(DataFolder() / STATS_FILENAME, missing);
    std::filesystem::remove(DataFolder() / STAT_USER_ID_FILENAME, missing);
}

}   // namespace korvanta
