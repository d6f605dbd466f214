#include "backend/user_data.h"

#include <algorithm>
#include <array>
#include <bit>

#include "backend/backend.h"
#include "backend/envelope.h"
#include "engine/base/bytes.h"
#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "engine/store/database.h"
#include "game/data/net/token_helper.h"

namespace korvanta::backend {

using namespace engine;

namespace {

constexpr std::int64_t kSaltsKept = 64;                 // of each player: those unused for the longest go first
constexpr TimeSpan kSaltLife{90 * TimeSpan::kPerDay};   // unused; every start of the game brings a new one
constexpr TimeSpan kVisitorLife{TimeSpan::kPerDay};     // the same without a profile, which follows the first login at once
constexpr std::int64_t kVisitors = 100'000;
constexpr std::size_t kNameLimit = 256;            // bytes of an id, a team's name and the like; the game's own are shorter
constexpr std::size_t kSectionLimit = 65'541;      // what the game's own format can hold
constexpr std::uintmax_t kRoomOfClub = 1u << 17;   // of the disk, for the largest copy and all salts of its player
constexpr std::int64_t kHighestRevision = std::int64_t{1} << 60;
constexpr std::array kSections{"userDataInfoZipB64", "userDataEmblemZipB64", "userDataTeamKitZipB64", "userDataTeamPlayersZipB64"};

std::int64_t NewSalt() {
    std::array<std::uint8_t, 8> bytes;
    FillRandom(bytes);
    return std::bit_cast<std::int64_t>(bytes);
}

// What is kept of an upload. Nothing is taken that could not be given back.
Json Checked(const Json& sent) {
    Json copy = Json::Object();
    for (const char* name : {"userId", "socId", "socType", "teamName", "trophies"}) copy.Set(name, sent[name]);
    for (const char* name : kSections) {
        const std::string& text = sent[name].AsText();
        const auto packed = text.size() < 2 * kSectionLimit ? FromBase64(text) : std::nullopt;
        const auto section = packed ? Inflate(*packed, kSectionLimit) : std::nullopt;
        if (!section || section->empty()) throw Refusal(Format("{0} cannot be unpacked", name));
        copy.Set(name, sent[name]);
    }
    for (const char* name : {"baseRevision", "commitHash"}) copy.Set(name, sent[name]);
    copy.Set("forceUpdate", false);

    for (const char* name : {"userId", "baseRevision", "commitHash"})
        if (copy[name].GetKind() != Json::Kind::Integer) throw Refusal(Format("{0} is no whole number", name));
    for (const char* name : {"socType", "trophies", "teamName"})
        if (copy[name].IsObject() || copy[name].IsList() || copy[name].AsText().size() > kNameLimit)
            throw Refusal(Format("{0} is no value", name));
    return copy;
}

// A copy holds no lists: each bracket stands in a text, where it would end the answer's envelope.
std::string ToSafeText(const Json& copy) { return Replace(copy.ToText(Json::Style::Ascii), "[", "\\u005b"); }

bool IsSameUpload(const Json& a, const Json& b) {
    return a["commitHash"] == b["commitHash"] &&
           std::all_of(kSections.begin(), kSections.end(), [&](const char* name) { return a[name] == b[name]; });
}

}   // namespace

UserData::UserData(Database& database, const Settings& settings) : database(database), settings(settings) {
    database.Run(
        "CREATE TABLE IF NOT EXISTS profiles "
        "(social_id TEXT PRIMARY KEY, revision INTEGER NOT NULL, user_id INTEGER, team_name TEXT, json TEXT)");
    database.Run(
        "CREATE TABLE IF NOT EXISTS salts "
        "(social_id TEXT NOT NULL, salt INTEGER NOT NULL, used INTEGER NOT NULL, PRIMARY KEY (social_id, salt))");
    database.Run("CREATE INDEX IF NOT EXISTS salts_by_use ON salts (used)");
    for (const char* column : {"user_id", "team_name"})   // makers ask by these
        database.Run(Format("CREATE INDEX IF NOT EXISTS profiles_by_{0} ON profiles ({0})", column));
    clubs = static_cast<std::uintmax_t>(std::get<std::int64_t>(database.Run("SELECT COUNT(*) FROM profiles")[0][0]));
}

std::string UserData::Answer(std::string_view operation, std::string_view data) {
    // The game's version has points of its own: the social id is what follows the last.
    if (operation == "lgin") return Login(Arguments(data.substr(data.find_last_of('.') + 1), 1).Text(0));
    if (operation == "uptudc") {
        const Arguments arguments(data, 3);
        return Update(arguments.Number(0), arguments.EncodedNumber(1), arguments.Record(2));
    }
    if (operation == "rmsocid") {
        const Arguments arguments(data, 3);
        return Remove(arguments.Number(0), arguments.EncodedNumber(1), arguments.Text(2));
    }
    const Arguments arguments(data, 1);
    if (operation == "esocid") return Find(arguments.Text(0)).json.empty() ? "false" : "true";
    if (operation == "gudsocid") return Found(Find(arguments.Text(0)).json);
    if (operation == "guduid")
        return FindForMakers("SELECT json FROM profiles WHERE user_id = ? AND json IS NOT NULL", arguments.EncodedNumber(0));
    if (operation == "gudun") return FindForMakers("SELECT json FROM profiles WHERE team_name = ? AND json IS NOT NULL", arguments.Text(0));
    throw Refusal("Unknown operation");
}

UserData::Copy UserData::Find(const std::string& socialId) const {
    if (socialId.empty() || socialId.size() > kNameLimit) throw Refusal("Such a social id owns nothing");
    const auto rows = database.Run("SELECT revision, json FROM profiles WHERE social_id = ?", {socialId});
    if (rows.empty()) return {};
    const auto* json = std::get_if<std::string>(&rows[0][1]);
    return {.revision = std::get<std::int64_t>(rows[0][0]), .json = json ? *json : std::string()};
}

std::string UserData::Found(std::string json) {
    if (json.empty()) throw Refusal("Item not found");
    return json;
}

std::string UserData::FindForMakers(std::string_view statement, const DatabaseValue& value) const {
    if (!settings.developer) throw Refusal("Not allowed");
    const auto rows = database.Run(statement, {value});
    return Found(rows.empty() ? std::string() : std::get<std::string>(rows[0][0]));
}

// Whoever signs in gets a salt of his own. The others stay: another device may be in the middle of a game.
std::string UserData::Login(const std::string& socialId) {
    const std::int64_t salt = NewSalt(), now = Clock::UtcNow().Ticks();
    std::string json;
    database.QuickTransaction([&] {
        json = Find(socialId).json;
        // Who has no profile yet counts as long unused, until his first one comes.
        const std::int64_t used = json.empty() ? now - kSaltLife.ticks + kVisitorLife.ticks : now;
        database.Run("INSERT INTO salts VALUES (?, ?, ?)", {socialId, salt, used});
        database.Run(
            "DELETE FROM salts WHERE social_id = ?1 AND salt NOT IN "
            "(SELECT salt FROM salts WHERE social_id = ?1 ORDER BY used DESC LIMIT ?2)",
            {socialId, kSaltsKept});
        database.Run("DELETE FROM salts WHERE used < ?", {now - kSaltLife.ticks});
    });
    if (json.empty()) throw Refusal("Item not found." + ToText(salt));
    return ToText(salt) + "." + json;
}

void UserData::ForgetVisitors() {
    const std::int64_t ofPlayers = Clock::UtcNow().Ticks() - kSaltLife.ticks + kVisitorLife.ticks;
    database.Run("DELETE FROM salts WHERE rowid IN (SELECT rowid FROM salts WHERE used <= ? ORDER BY used DESC LIMIT -1 OFFSET ?)",
                 {ofPlayers, kVisitors});
}

// Each club that is kept may grow to the limit, also those that strangers have made small at first.
bool UserData::HasRoom() const {
    std::error_code unknown;
    const auto disk = std::filesystem::space(settings.data, unknown);
    return unknown || (disk.available >= settings.reserve && disk.available - settings.reserve >= clubs * kRoomOfClub);
}

void UserData::CheckToken(std::int64_t token, std::int64_t userId, const std::string& socialId) {
    for (const auto& row : database.Run("SELECT salt FROM salts WHERE social_id = ?", {socialId})) {
        const auto salt = std::get<std::int64_t>(row[0]);
        const auto seconds = static_cast<std::uint64_t>(token) + static_cast<std::uint64_t>(salt) - TokenHelper::UpperPart(userId);
        // The seconds are those of the device's clock, which may be wrong by years. The salt is the secret.
        if (seconds >> 32 != 0) continue;
        database.Run("UPDATE salts SET used = ? WHERE social_id = ? AND salt = ?", {Clock::UtcNow().Ticks(), socialId, salt});
        return;
    }
    throw Refusal("Invalid token");
}

void UserData::CheckToken(std::int64_t token, const std::string& socialId) {
    const auto rows = database.Run("SELECT user_id FROM profiles WHERE social_id = ? AND json IS NOT NULL", {socialId});
    if (rows.empty()) throw Refusal("Item not found");
    CheckToken(token, std::get<std::int64_t>(rows[0][0]), socialId);
}

std::string UserData::Update(std::int64_t token, std::int64_t userId, const Json& sent) {
    Json copy = Checked(sent);
    const std::string& socialId = sent["socId"].AsText();
    const std::int64_t base = copy["baseRevision"].AsInteger();
    if (copy["userId"].AsInteger() != userId || base < 0 || base > kHighestRevision) throw Refusal("Invalid argument");
    std::int64_t revision = 0;
    database.Transaction([&] {
        CheckToken(token, userId, socialId);
        const Copy kept = Find(socialId);
        revision = kept.revision;
        if (!kept.json.empty()) {
            // Its first answer was lost on the way.
            if (IsSameUpload(*Json::Parse(kept.json), copy)) return;
            if (base != kept.revision && !sent["forceUpdate"].AsBool()) throw Refusal("Base Revision did not match");
        } else if (!HasRoom()) {
            throw Refusal("No room for new players");
        }
        // Above 1, on which every new profile is based; and above the device's, should this server have lost its memory.
        revision = std::max({std::int64_t{1}, kept.revision, base}) + 1;
        copy.Set("baseRevision", revision);
        std::string json = ToSafeText(copy);
        if (json.size() > kCopyLimit) throw Refusal("No club is so large");
        database.Run("INSERT OR REPLACE INTO profiles VALUES (?, ?, ?, ?, ?)",
                     {socialId, revision, userId, copy["teamName"].AsText(), std::move(json)});
        clubs += kept.revision == 0;
    });
    return ToText(revision) + "." + ToText(copy["commitHash"].AsInteger());
}

std::string UserData::Remove(std::int64_t token, std::int64_t userId, const std::string& socialId) {
    database.Transaction([&] {
        CheckToken(token, userId, socialId);
        database.Run("UPDATE profiles SET json = NULL, user_id = NULL, team_name = NULL WHERE social_id = ?", {socialId});
    });
    return "Removed";
}

}   // namespace korvanta::backend
