/*
 * Loads a design table from the settings store, the game's resources or the server, and builds its
 * rows and index. ReadMasterList first reads the local copy into the version and data fields, then
 * either builds from it or asks the server. Both ways end in Init, which parses and checks the new
 * rows before it replaces anything. An accepted answer is saved under a key of its server; a
 * refused or missing one leads back to the local data. Rows of one table may be checked against
 * the ids of others, so the tables are not independent.
 */
#include "game/data/catalog/master_list.h"

#include <algorithm>
#include <ranges>
#include <typeinfo>

#include "backend/table_rules.h"
#include "engine/base/bytes.h"
#include "engine/base/guard.h"
#include "engine/net/reachability.h"
#include "engine/scene/object.h"
#include "engine/scene/resources.h"
#include "game/core/frame_norl.h"
#include "game/data/catalog/catalog_file.h"
#include "game/data/catalog/project_config_constants.h"
#include "game/data/net/game_server.h"
#include "game/data/storage/local_storage.h"

namespace korvanta {

namespace {

// Asks the game server for a table. Start-up waits for the answer: whatever goes wrong, the table is built from what
// lies here, and the sender hears of it. The result says whether the answer could be used.
class CmdReadMasterList final : public GameServerCommand {
public:
    CmdReadMasterList(MasterListBase& masterList, bool lastest, std::int32_t version)
        : GameServerCommand("master_list_read"), masterList(masterList) {
        commandParameters.Set("masterListId", masterList.MasterListId());
        // -1 stands for no particular version, as ReadLastVersionFromServer passes it, and is not
        // sent.
        if (version != -1) commandParameters.Set("version", version);
        if (lastest) commandParameters.Set("lastest", true);   // so spelled by the server
    }
    std::any OnResponseOk(const Json& responseParameters) override {
        // The result tells of the answer alone: it stays false even if the local data then build a
        // good table. Saving must wait for TakeAnswer, since ToJson writes the fields that Init
        // has just set.
        const bool taken = masterList.TakeAnswer(responseParameters);
        if (taken) masterList.SaveToCache();
        else masterList.InitWithLocalData();
        return taken;
    }
    void OnResponseError(const GameServerCommandResponse& response, const std::string& errorDescription) override {
        // Built before the base class handles the error, so that the table stands by then.
        masterList.InitWithLocalData();
        GameServerCommand::OnResponseError(response, errorDescription);
    }
    void OnUnanswered() override {
        masterList.InitWithLocalData();
        onResponseErrorCallback(GameServerCommandResponseStatus::ServerError, "");
    }

private:
    MasterListBase& masterList;
};

}   // namespace

void MasterListEntry::InitFromJson(const CatalogRow& row) {
    // Id comes first, so a row class may rely on it in OnInitFromJson.
    Id = row.GetString("Id");
    OnInitFromJson(row);
}

void MasterListBase::ReadMasterList(const MasterListVersions* versionsToRead, bool forceLocal, Callback<bool> theEvent) {
    // Must come before any choice: the comparison below needs the local version and revision, and
    // a failed request falls back on these data.
    ReadLocalData();
    const auto* server = GameServer::IfAny();
    // This setting outranks forceLocal, but not a missing connection.
    if (server && server->alwaysDownloadFromServer && CurrentReachability() != Reachability::None)
        return ReadLastVersionFromServer(std::move(theEvent));
    if (versionsToRead && !forceLocal) {
        const auto current = versionsToRead->find(masterListId);
        if (current == versionsToRead->end()) {
            FrameNorl::Log(Format("--- Master List downloaded from server. id: {0} version: {1} revision: {2}", masterListId,
                                  masterListVersion, masterListRevision));
            return ReadLastVersionFromServer(std::move(theEvent));
        }
        // Any difference counts, not only a newer number: a local 12 with revision 3 against 12
        // with revision 4 asks for version 12 again.
        if (current->second.version != masterListVersion || current->second.revision != masterListRevision)
            return ReadFromServer(current->second.version, std::move(theEvent));
    }
    theEvent(InitWithLocalData());
}

void MasterListBase::ReadFromServer(std::int32_t version, Callback<bool> theEvent) { Ask(false, version, std::move(theEvent)); }
void MasterListBase::ReadLastVersionFromServer(Callback<bool> theEvent) { Ask(true, -1, std::move(theEvent)); }

void MasterListBase::Ask(bool lastest, std::int32_t version, Callback<bool> theEvent) {
    if (auto* server = GameServer::Instance()) {
        // A server that says it twice is heard once.
        const auto waiting = std::make_shared<Callback<bool>>(std::move(theEvent));
        // The exchange empties the shared callback before it is called, so it is used up by the
        // first answer. The caller hears true only if the request succeeded and its table was
        // taken.
        const Callback<bool, bool> answered = [waiting](bool answer, bool taken) { std::exchange(*waiting, {})(answer && taken); };
        return server->EnqueueCommand(std::make_shared<CmdReadMasterList>(*this, lastest, version), answered, false);
    }
    // Without a server the local table is still built, but the callback says false because nothing
    // was fetched.
    InitWithLocalData();
    theEvent(false);
}

bool MasterListBase::TakeAnswer(const Json& parameters) {
    // Checked before Init because a missing "data" would otherwise read as empty text and build a
    // table without rows.
    for (const char* needed : {"status", "data", "version", "revision"})
        if (parameters[needed].IsNull()) return false;
    return Init(MiniJSONUtils::GetInt32(parameters, "version", -1), MiniJSONUtils::GetInt32(parameters, "revision", -1),
                MiniJSONUtils::GetString(parameters, "data", ""), Slips::CostTheTable);
}

bool MasterListBase::Init(std::int32_t version, std::int32_t revision, std::optional<std::string> dataJson, Slips slips) {
    // Missing data are logged but not refused; they count as empty text and give an empty table.
    if (!dataJson) FrameNorl::LogError("Missing master list data when trying to init " + masterListId);
    auto rows = GetEntriesFromDataJson(dataJson.value_or(""), slips);
    if (!rows) return false;
    masterListVersion = version;
    masterListRevision = revision;
    masterListData = std::move(dataJson);
    // The index has to be built before the rows are moved away. Its keys are views into the Id
    // strings of the rows, which stay where they are when the shared pointers move into the
    // entries.
    RebuildIndexes(*rows);
    TakeEntries(std::move(*rows));
    // Runs last, so that OnInit finds index and entries already in step.
    Guard("Master list " + masterListId, [this] { OnInit(); });
    return true;
}

bool MasterListBase::InitWithLocalData() {
    auto& storage = LocalStorage::Instance();
    const auto key = GetCacheKey();
    // A stored copy counts as the server's, where one bad row refuses the whole table; the game's
    // own table only loses the row. This must be asked before the key is deleted.
    const bool isServers = storage.HasKey(key);
    if (Init(masterListVersion, masterListRevision, masterListData, isServers ? Slips::CostTheTable : Slips::CostTheRow)) return true;
    // A damaged copy must not come back at every start.
    storage.DeleteKey(key);
    // Kept for comparison: if the resources hold the very text that was just refused, it is not
    // built again.
    const auto tried = masterListData;
    return LoadFromResources() && masterListData != tried && Init(masterListVersion, masterListRevision, masterListData, Slips::CostTheRow);
}

std::string MasterListBase::ToJson() const {
    Json copy = Json::Object();
    MiniJSONUtils::SetInt32(copy, "masterListVersion", masterListVersion);
    MiniJSONUtils::SetInt32(copy, "masterListRevision", masterListRevision);
    MiniJSONUtils::SetString(copy, "masterListData", masterListData.value_or(""));
    return copy.ToText();
}

bool MasterListBase::FromJson(std::string_view json) {
    const auto copy = Json::Parse(json);
    // Text that is no object changes nothing; an object changes only the members it has.
    if (!copy || !copy->IsObject()) return false;
    masterListVersion = MiniJSONUtils::GetInt32(*copy, "masterListVersion", masterListVersion);
    masterListRevision = MiniJSONUtils::GetInt32(*copy, "masterListRevision", masterListRevision);
    if (copy->Find("masterListData")) masterListData = MiniJSONUtils::GetString(*copy, "masterListData", "");
    return true;
}

std::string MasterListBase::GetCacheKey() const {
    // The namespace is needed because the member function Ask would hide the free one.
    const std::string server = korvanta::Ask(&GameServer::GetURL);
    // The checksum is written as a signed number, so a key may show two hyphens in a row, as in
    // "ml-gameConstants--5".
    return Format("ml-{0}-{1}", masterListId, static_cast<std::int32_t>(engine::Crc32(AsBytes(server))));
}

bool MasterListBase::LoadFromCache() {
    const auto key = GetCacheKey();
    auto& storage = LocalStorage::Instance();
    std::optional<std::string> copy;
    // A copy that the secure read throws on is tried once more as plain text.
    try {
        copy = storage.GetStringSecure(key, "");
    } catch (const std::exception& failure) {
        FrameNorl::Log(Format("Cannot read master list secure. Trying normal. Exception Msg: {0}", failure.what()));
        copy = storage.GetString(key, "");
    }
    // Both reads give empty text for a missing key, so empty means no copy.
    return copy && !copy->empty() && FromJson(*copy);
}

void MasterListBase::SaveToCache() const {
    auto& storage = LocalStorage::Instance();
    storage.SetStringSecure(GetCacheKey(), ToJson());
    storage.Save();
}

bool MasterListBase::LoadFromResources() {
    auto rows = Resources::ReadText("Catalog/" + masterListId, ".json");
    if (rows.empty()) return false;
    masterListVersion = CatalogFile::version;
    // The revision is worked out from the text, so this must precede the move below.
    masterListRevision = CatalogFile::Revision(rows);
    masterListData = std::move(rows);
    return true;
}

void MasterListBase::ReadLocalData() {
    if (LoadFromCache() || LoadFromResources()) return;
    // Only the numbers are reset; masterListData keeps what it held.
    masterListVersion = masterListRevision = -1;
}

void MasterListBase::RebuildIndexes(const Rows& rows) {
    entryById.clear();
    entriesKeys.clear();
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const auto& id = rows[i]->Id;
        // The first row with an id wins: ids a, b, a give a at 0, b at 1 and the keys a, b. The
        // third row stays in the entries but cannot be found by id.
        if (entryById.try_emplace(id, i).second) entriesKeys.push_back(id);
        else FrameNorl::LogError(Format("Duplicated entry id {0} in {1}", id, PlainName(typeid(*this))));
    }
}

std::optional<std::size_t> MasterListBase::FindEntry(std::string_view entryId) const {
    const auto found = entryById.find(entryId);
    return found == entryById.end() ? std::nullopt : std::optional(found->second);
}

std::optional<MasterListBase::Rows> MasterListBase::GetEntriesFromDataJson(const std::string& dataJson, Slips slips) const {
    if (dataJson.empty()) return Rows();
    Json::Problem problem;
    const auto list = Json::Parse(dataJson, &problem);
    if (!list || !list->IsList()) {
        FrameNorl::LogError(list ? "No arraylist found in " + masterListId + " json:\n" + dataJson.substr(0, 200)
                                 : Format("{0}.json, line {1}: {2}", masterListId, problem.line, problem.text));
        return std::nullopt;
    }
    JsonList items = list->Items();
    // Works on the raw items, so a row left out here never becomes an entry.
    if (!LeaveOutSlips(items, slips)) return std::nullopt;
    Rows rows;
    for (const Json& item : items) {
        if (!item.IsObject()) continue;
        try {
            rows.push_back(CreateEntry(CatalogRow(item, masterListId)));
        } catch (const std::exception& failure) {
            FrameNorl::LogError(
                Format("Error loading master list {0}\n{1} in {2}", masterListId, failure.what(), item.ToText().substr(0, 200)));
            // One row that throws refuses the whole table, whatever slips says.
            return std::nullopt;
        }
    }
    return rows;
}

bool MasterListBase::LeaveOutSlips(JsonList& rows, Slips slips) const {
    if (slips == Slips::NotAsked) return true;
    // Only a table that is listed and has data can deny an id; it is then looked up in the index
    // of that table's last build.
    const auto knows = [](std::string_view table, std::string_view id) {
        const auto& lists = ProjectConfigConstants::MasterLists();
        const auto list = std::ranges::find(lists, table, &MasterListBase::MasterListId);
        return list == lists.end() || !(*list)->masterListData || (*list)->FindEntry(id);   // makers' tools read few tables
    };
    const auto wrong = backend::FindSlips(masterListId, rows, knows);
    const auto leftOut = backend::LeftOutFor(masterListId);
    if (wrong.empty()) return true;
    // Even for the game's own table the rules may say that it is of no use without the row.
    if (slips == Slips::CostTheTable || leftOut == backend::LeftOut::Table) return false;
    if (leftOut == backend::LeftOut::Nothing) return true;
    // Erased from the back, so that the positions still to come stay valid: with 1 and 3 wrong,
    // removing 3 leaves 1 in place. This needs the positions in ascending order.
    for (const std::size_t row : std::views::reverse(wrong)) rows.erase(rows.begin() + static_cast<std::ptrdiff_t>(row));
    // Each round removes at least one row, so this comes to an end.
    return LeaveOutSlips(rows, slips);   // another may have lost what it speaks of
}

}   // namespace korvanta
