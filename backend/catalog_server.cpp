/*
 * Serves the catalogs of looks and crests in numbered versions, and passes gift questions on to
 * Gifts. The constructor loads the shipped records into memory, where they stay unchanged; changes
 * go to the database as rows that lie over them. All joins the two, and the reading operations go
 * through it, so a change is seen at the next request. Writing needs the developer setting and
 * ends in Store, except for new version numbers, which AddVersion writes.
 */
#include "backend/catalog_server.h"

#include <algorithm>

#include "backend/envelope.h"
#include "backend/gifts.h"
#include "engine/base/bytes.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/text.h"
#include "engine/store/database.h"
#include "game/data/catalog/catalog_file.h"

namespace korvanta::backend {

using namespace engine;

namespace {

// Indexed by Kind, so the order must follow that enum. The same numbers are stored in the `kind`
// column: swapping them would turn stored looks into crests.
constexpr const char* kIdNames[] = {"pid", "eid"};   // of looks and of crests

// A file that is missing or does not parse counts as an empty list, so the server still starts,
// without shipped records of that kind.
Json ReadRows(const std::filesystem::path& content, const char* list) {
    return Json::Parse(ReadFile(content / "Catalog" / list).value_or("")).value_or(Json::List());
}

}   // namespace

CatalogServer::CatalogServer(Database& database, const std::filesystem::path& content, Gifts& gifts, bool developer)
    : database(database), gifts(gifts), developer(developer) {
    // The primary key is what lets Store replace a row instead of adding a second one. `json` may
    // be null, which marks a record as removed.
    database.Run("CREATE TABLE IF NOT EXISTS catalog_versions (version INTEGER PRIMARY KEY)");
    database.Run("CREATE TABLE IF NOT EXISTS catalog (kind INTEGER, version INTEGER, id TEXT, json TEXT, PRIMARY KEY (kind, version, id))");
    const Json looks = ReadRows(content, "PlayerCatalog.json"), crests = ReadRows(content, "emblems.json");
    for (const Json& row : looks.Items()) {
        Json look = CatalogFile::Record(row["playerData"]);
        if (look.IsObject()) shipped[Looks].emplace_back(look["pid"].AsText(), std::move(look));
    }
    for (const Json& row : crests.Items()) {
        // The field may hold the record as Base64 or openly. Only a decoded text that is not empty
        // is used; otherwise the field goes to CatalogFile::Record as it is.
        const auto text = FromBase64(row["EmblemJsonB64"].AsText());
        Json crest = CatalogFile::Record(text && !text->empty() ? Json(AsText(*text)) : row["EmblemJsonB64"]);
        if (!crest.IsObject()) continue;
        // The id stands beside the crest in the file but inside it on the way out, where Replace
        // looks for it when a list comes back.
        crest.Set("eid", row["Id"]);
        shipped[Crests].emplace_back(row["Id"].AsText(), std::move(crest));
    }
}

std::string CatalogServer::Answer(std::string_view operation, std::string_view data) {
    if (operation == "getserverdate") return Clock::UtcNow().ToText("yyyyMMddHHmmss");
    if (operation == "checkForStartupGifts") return EncodedJson(gifts.ForStart());
    if (operation == "redeemGiftCode") return EncodedJson(gifts.Redeem(Arguments(data, 2).Text(1), ""));
    if (operation == "getplayerversions") return Encoded(Versions());
    if (operation == "addplayerversion") return Encoded(AddVersion());

    // The version is what stands before the first point, or everything if there is none: both
    // "100" and "100.YWJj" give 100. The operations above must stay above, as they take no version
    // and this line refuses data that does not begin with a number.
    const std::int64_t version = Arguments(data.substr(0, data.find('.')), 1).Number(0);
    if (operation == "getplayerlist") return EncodedJson(Ids(Looks, version));
    if (operation == "getemblemlist") return EncodedJson(Ids(Crests, version));
    if (operation == "getallplayerdata") return EncodedJson(Everything(Looks, version, "plist"));
    if (operation == "getallemblemdata") return EncodedJson(Everything(Crests, version, "elist"));
    if (operation == "getplayerdata") return EncodedJson(Find(Looks, version, Arguments(data, 2).Text(1)));
    if (operation == "getemblem") return EncodedJson(Find(Crests, version, Arguments(data, 2).Text(1)));

    // Whoever is no developer hears this for unknown operations too. AddVersion has a check of its
    // own because it is reached before this line.
    if (!developer) throw Refusal("Not allowed");
    return Change(operation, version, data);
}

// Added and updated records have their id in Base64, while "remplayer" has it plain. Record lets
// only JSON objects through, so All can parse again what is stored here.
std::string CatalogServer::Change(std::string_view operation, std::int64_t version, std::string_view data) {
    if (operation == "addplayer") Store(Looks, version, Arguments(data, 3).Text(1), Arguments(data, 3).Record(2).ToText());
    else if (operation == "updateemblem") Store(Crests, version, Arguments(data, 3).Text(1), Arguments(data, 3).Record(2).ToText());
    else if (operation == "remplayer") Store(Looks, version, Arguments(data, 2).Plain(1), {});
    else if (operation == "syncplayercatalog") Replace(Looks, version, Arguments(data, 2).Record(1));
    else if (operation == "syncemblemcatalog") Replace(Crests, version, Arguments(data, 2).Record(1));
    else throw Refusal("Unknown operation");
    return "OK";
}

std::string CatalogServer::AddVersion() {
    if (!developer) throw Refusal("Not allowed");
    // The first MAX compares two values, the inner one goes over the rows. An empty table gives
    // max(100, 0) + 1 = 101, the next call max(100, 101) + 1 = 102, so no new version takes the
    // shipped number.
    database.Run("INSERT INTO catalog_versions SELECT MAX(?, IFNULL(MAX(version), 0)) + 1 FROM catalog_versions", {kShipped});
    return Versions();
}

std::string CatalogServer::Versions() const {
    std::string versions = ToText(kShipped);
    for (const auto& row : database.Run("SELECT version FROM catalog_versions ORDER BY version"))
        versions += ";" + ToText(std::get<std::int64_t>(row[0]));
    return versions;
}

// Works on a copy of the shipped records, or on an empty list for other versions. A row with a
// known id replaces that record in its place, a null removes it, and a new id goes to the end.
// Shipped a and b with the rows "b: null" and "c" give a, c.
CatalogServer::Records CatalogServer::All(Kind kind, std::int64_t version) const {
    Records records = version == kShipped ? shipped[kind] : Records();
    for (const auto& row :
         database.Run("SELECT id, json FROM catalog WHERE kind = ? AND version = ? ORDER BY rowid", {std::int64_t{kind}, version})) {
        const auto& id = std::get<std::string>(row[0]);
        const auto found = std::find_if(records.begin(), records.end(), [&](const auto& record) { return record.first == id; });
        const auto* json = std::get_if<std::string>(&row[1]);
        if (!json) {
            if (found != records.end()) records.erase(found);
        } else if (found != records.end()) {
            found->second = *Json::Parse(*json);
        } else {
            records.emplace_back(id, *Json::Parse(*json));
        }
    }
    return records;
}

Json CatalogServer::Ids(Kind kind, std::int64_t version) const {
    Json list = Json::List();
    for (const auto& [id, record] : All(kind, version)) list.Add(Json::Object({{kIdNames[kind], id}}));
    return Json::Object({{"plist", std::move(list)}});
}

Json CatalogServer::Everything(Kind kind, std::int64_t version, const char* listName) const {
    Json list = Json::List();
    for (const auto& [id, record] : All(kind, version)) list.Add(record);
    return Json::Object({{listName, std::move(list)}});
}

Json CatalogServer::Find(Kind kind, std::int64_t version, const std::string& id) const {
    for (const auto& [recordId, record] : All(kind, version))
        if (recordId == id) return record;
    // Removed records end here too, since All has already left them out.
    throw Refusal("Item not found");
}

void CatalogServer::Store(Kind kind, std::int64_t version, const std::string& id, const DatabaseValue& json) {
    if (id.empty()) throw Refusal("Invalid argument");
    database.Run("INSERT OR REPLACE INTO catalog VALUES (?, ?, ?, ?)", {std::int64_t{kind}, version, id, json});
}

// An empty or missing list is refused, or a malformed request would wipe the catalog. With a and b
// present and b and c sent, a and b are first set to null, then b and c are written, which leaves
// b and c. If an id is sent twice, the last record stays.
void CatalogServer::Replace(Kind kind, std::int64_t version, const Json& list) {
    const Json& records = list[kind == Looks ? "plist" : "elist"];
    if (records.Size() == 0) throw Refusal("The list is empty");
    database.Transaction([&] {
        // Nulls rather than deleted rows: a shipped record would come back if no row covered it.
        // They must be written first, or they would cover the new records. Store can throw midway
        // on a record without an id, hence the transaction.
        for (const auto& [id, record] : All(kind, version)) Store(kind, version, id, {});
        for (const Json& record : records.Items()) Store(kind, version, record[kIdNames[kind]].AsText(), record.ToText());
    });
}

}   // namespace korvanta::backend
