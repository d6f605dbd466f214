#include "backend/gifts.h"

#include "engine/base/files.h"
#include "engine/base/log.h"

namespace korvanta::backend {

using namespace engine;

enum Outcome { Ok = 0, NotFound = 1, AlreadyClaimed = 2, Used = 3 };

Gifts::Gifts(Database& database, const std::filesystem::path& content) : database(database) {
    database.Run("CREATE TABLE IF NOT EXISTS gift_claims (code TEXT NOT NULL, player TEXT NOT NULL)");
    database.Run("CREATE INDEX IF NOT EXISTS gift_claims_by_code ON gift_claims (code, player)");
    Json::Problem problem;
    auto read = Json::Parse(ReadFile(content / "Server" / "gifts.json").value_or("{}"), &problem);
    if (!read) Log::Error("The backend's gifts cannot be read: line {0}: {1}", problem.line, problem.text);
    gifts = std::move(read).value_or(Json());
}

Json Gifts::ForStart() const {
    Json list = Json::List();
    for (const Json& gift : gifts["start"].Items()) {
        Json told = gift;
        told.Remove("prizes");
        told.Set("giftStrings", Json::Object({{"content", gift["prizes"]}}).ToText());
        list.Add(std::move(told));
    }
    return Json::Object({{"startupGiftsInfo", std::move(list)}});
}

Json Gifts::Redeem(const std::string& code, const std::string& player) {
    const auto answer = [](Outcome outcome) { return Json::Object({{"result", static_cast<int>(outcome)}}); };
    const auto count = [&](std::string_view statement, std::initializer_list<DatabaseValue> values) {
        return std::get<std::int64_t>(database.Run(statement, values)[0][0]);
    };
    for (const Json& gift : gifts["codes"].Items()) {
        if (gift["code"].AsText() != code) continue;
        Json packet = answer(Ok);
        database.Transaction([&] {
            const std::int64_t limit = gift["times"].AsInteger();   // 0: as often as anybody likes
            if (!player.empty() && count("SELECT COUNT(*) FROM gift_claims WHERE code = ? AND player = ?", {code, player}) > 0)
                packet = answer(AlreadyClaimed);
            else if (limit > 0 && count("SELECT COUNT(*) FROM gift_claims WHERE code = ?", {code}) >= limit) packet = answer(Used);
            else database.Run("INSERT INTO gift_claims VALUES (?, ?)", {code, player});
        });
        if (packet["result"].AsInteger() == Ok) packet.Set("prize", gift["prize"]);
        return packet;
    }
    return answer(NotFound);
}

}   // namespace korvanta::backend
