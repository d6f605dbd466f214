/*
 * Reads the gifts from the content folder, drops faulty ones with a log entry, and answers what a
 * code or the start gives. The checked gifts stay in memory; only claims go to the database.
 * Redeem counts these to decide whether a code still gives its prize, while ForStart records
 * nothing and tells every caller the same.
 */
#include "backend/gifts.h"

#include <algorithm>

#include "backend/table_rules.h"
#include "engine/base/files.h"
#include "engine/base/log.h"

namespace korvanta::backend {

using namespace engine;

// Sent as "result", so the numbers are part of the protocol.
enum Outcome { Ok = 0, NotFound = 1, AlreadyClaimed = 2, Used = 3 };

namespace {

// Each answers what is wrong, or nothing.
std::string ProblemOfCode(const Json& gift, const KnowsId& knows) {
    const std::string& code = gift["code"].AsText();
    // A text and not a number, as "0042" would lose its zeros.
    if (code.size() != 4 || code.find_first_not_of("0123456789") != code.npos) return "a \"code\" is a text of four digits";
    if (gift.Find("times") && gift["times"].GetKind() != Json::Kind::Integer) return "\"times\" is a whole number";
    // Without this, a misspelt "times" would go unnoticed and the code would have no limit.
    for (const auto& [name, value] : gift.Members())
        if (name != "code" && name != "times" && name != "prize") return Format("nobody reads \"{0}\"", name);
    return SlipInPrize(gift["prize"], knows);
}

std::string ProblemOfStart(const Json& gift, const KnowsId& knows) {
    if (gift["id"].GetKind() != Json::Kind::Integer) return "it needs a number of its own as \"id\"";
    if (gift["prizes"].Size() == 0) return "it has no \"prizes\"";
    for (const Json& prize : gift["prizes"].Items())
        if (std::string problem = SlipInPrize(prize, knows); !problem.empty()) return problem;
    return "";
}

// Those that can be given
JsonList Givable(const Json& gifts, const char* mark, const KnowsId& knows, std::string (*problemOf)(const Json&, const KnowsId&)) {
    JsonList good;
    for (const Json& gift : gifts.Items()) {
        std::string problem = problemOf(gift, knows);
        // Compared only with gifts already accepted: of two good ones with the code "1234" the
        // first stays, but a faulty one does not stand in the way of a later good one.
        const auto isSame = [&](const Json& other) { return other[mark] == gift[mark]; };
        if (problem.empty() && std::any_of(good.begin(), good.end(), isSame)) problem = "another one has the same";
        if (problem.empty()) good.push_back(gift);
        else Log::Error("The gift with the {0} {1} is not given: {2}", mark, gift[mark].ToText(), problem);
    }
    return good;
}

}   // namespace

Gifts::Gifts(Database& database, const std::filesystem::path& content) : database(database) {
    // Rows may repeat: claims without a player all look alike, and each must count towards the
    // limit. The index serves both counts in Redeem, as the code comes first in it.
    database.Run("CREATE TABLE IF NOT EXISTS gift_claims (code TEXT NOT NULL, player TEXT NOT NULL)");
    database.Run("CREATE INDEX IF NOT EXISTS gift_claims_by_code ON gift_claims (code, player)");
    Json::Problem problem;
    // No file means no gifts and no complaint; one that does not parse is logged and also leaves
    // both lists empty.
    auto read = Json::Parse(ReadFile(content / "Server" / "gifts.json").value_or("{}"), &problem);
    if (!read) Log::Error("The backend's gifts cannot be read: line {0}: {1}", problem.line, problem.text);
    const Json gifts = std::move(read).value_or(Json());
    const KnowsId knows = IdsIn(content);
    codes = Givable(gifts["codes"], "code", knows, ProblemOfCode);
    forStart = Givable(gifts["start"], "id", knows, ProblemOfStart);
}

Json Gifts::ForStart() const {
    Json list = Json::List();
    for (const Json& gift : forStart) {
        Json told = gift;
        told.Remove("prizes");
        // The prizes are taken from the original, as the copy has just lost them, and go out as a
        // JSON text.
        told.Set("giftStrings", Json::Object({{"content", gift["prizes"]}}).ToText());
        list.Add(std::move(told));
    }
    return Json::Object({{"startupGiftsInfo", std::move(list)}});
}

// With "times" 2 and claims by A and B, C gets Used, but A gets AlreadyClaimed, because the
// player's own claim is looked at first. A faulty gift is NotFound, as it never came into `codes`.
Json Gifts::Redeem(const std::string& code, const std::string& player) {
    const auto answer = [](Outcome outcome) { return Json::Object({{"result", static_cast<int>(outcome)}}); };
    const auto count = [&](std::string_view statement, std::initializer_list<DatabaseValue> values) {
        return std::get<std::int64_t>(database.Run(statement, values)[0][0]);
    };
    for (const Json& gift : codes) {
        if (gift["code"].AsText() != code) continue;
        Json packet = answer(Ok);
        // Counting and writing belong together, or two claims could both take the last place.
        // Without a limit and a player nothing is written, since no count would ever look at it.
        database.Transaction([&] {
            const std::int64_t limit = gift["times"].AsInteger();   // 0: as often as anybody likes
            if (!player.empty() && count("SELECT COUNT(*) FROM gift_claims WHERE code = ? AND player = ?", {code, player}) > 0)
                packet = answer(AlreadyClaimed);
            else if (limit > 0 && count("SELECT COUNT(*) FROM gift_claims WHERE code = ?", {code}) >= limit) packet = answer(Used);
            else if (limit > 0 || !player.empty()) database.Run("INSERT INTO gift_claims VALUES (?, ?)", {code, player});
        });
        // Added only after the transaction, so if writing the claim throws, no prize goes out.
        if (packet["result"].AsInteger() == Ok) packet.Set("prize", gift["prize"]);
        return packet;
    }
    return answer(NotFound);
}

}   // namespace korvanta::backend
