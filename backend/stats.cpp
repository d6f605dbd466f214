#include "backend/stats.h"

#include <array>

#include "engine/base/bytes.h"
#include "engine/base/clock.h"
#include "engine/base/json.h"
#include "engine/base/log.h"

namespace korvanta::backend {

using namespace engine;

constexpr std::int64_t kKept = 100'000;    // users, and statistics: the latest
constexpr std::size_t kStatLimit = 1000;   // bytes of one; the game's have some 250

Stats::Stats(Database& database) : database(database) {
    database.Run("CREATE TABLE IF NOT EXISTS stat_users (id TEXT PRIMARY KEY, since INTEGER NOT NULL)");
    database.Run("CREATE TABLE IF NOT EXISTS stats (user TEXT NOT NULL, json TEXT NOT NULL, PRIMARY KEY (user, json))");
}

std::string Stats::NewUser() {
    std::array<std::uint8_t, 16> bytes;
    FillRandom(bytes);
    const std::string id = ToHex(bytes);
    database.QuickTransaction([&] {
        database.Run("INSERT INTO stat_users VALUES (?, ?)", {id, Clock::UtcNow().Ticks()});
        database.Run("DELETE FROM stat_users WHERE rowid <= (SELECT MAX(rowid) FROM stat_users) - ?", {kKept});
    });
    return Json::Object({{"stat_user_id", id}}).ToText();
}

std::string Stats::Update(const std::string& request) { return Json::Object({{"status", static_cast<int>(Keep(request))}}).ToText(); }

Stats::Status Stats::Keep(const std::string& text) {
    const auto request = Json::Parse(text);
    if (!request) return Error;
    const std::string& user = (*request)["stat_user_id"].AsText();
    if (database.Run("SELECT 1 FROM stat_users WHERE id = ?", {user}).empty()) return ErrorInvalidStatUserId;
    const auto stats = Json::Parse((*request)["stats_json"].AsText());
    if (!stats || !stats->IsList()) {
        // Sent again it would be no better, and all later ones would wait behind it.
        Log::Warning("Statistics of {0} cannot be read and are dropped", user);
        return Ok;
    }
    database.QuickTransaction([&] {
        // One that comes again, because its answer was lost, counts once.
        for (const Json& stat : stats->Items())
            if (const std::string kept = stat.ToText(); kept.size() <= kStatLimit)
                database.Run("INSERT OR IGNORE INTO stats VALUES (?, ?)", {user, kept});
        database.Run("DELETE FROM stats WHERE rowid <= (SELECT MAX(rowid) FROM stats) - ?", {kKept});
    });
    return Ok;
}

}   // namespace korvanta::backend
