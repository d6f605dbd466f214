#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/event.h"
#include "game/data/catalog/catalog_row.h"
#include "game/data/net/master_list_version_data.h"

namespace korvanta {

// Base of all rows.
class MasterListEntry {
public:
    virtual ~MasterListEntry() = default;
    void InitFromJson(const CatalogRow& row);

    std::string Id;

protected:
    virtual void OnInitFromJson(const CatalogRow& row) = 0;
};

using MasterListVersions = std::unordered_map<std::string, MasterListVersionData>;   // by list id

// A read-only table of the game's design data. It comes with the game (content/Catalog) and may be replaced by a newer
// copy from the server, which is then kept in the settings store. Damaged copies are passed over.
class MasterListBase : public Tracked {
public:
    const std::string& MasterListId() const { return masterListId; }
    std::int32_t MasterListVersion() const { return masterListVersion; }   // -1 when unknown
    std::int32_t MasterListRevision() const { return masterListRevision; }
    const std::vector<std::string>& GetEntriesKeys() const { return entriesKeys; }   // in the order of their first rows

    // Loads the table from where it is current. The callback comes exactly once, at once for what lies here, and says
    // whether the table was built from what was asked for. No versions: the server did not answer.
    void ReadMasterList(const MasterListVersions* versionsToRead, bool forceLocal, Callback<bool> theEvent);
    void ReadFromServer(std::int32_t version, Callback<bool> theEvent);
    void ReadLastVersionFromServer(Callback<bool> theEvent);

    // What a row that would cheat players costs, once the log has named it. Our own table does without it, or without what
    // is of no use then; of a server's nothing is taken.
    enum class Slips { NotAsked, CostTheRow, CostTheTable };
    // Builds the table; false, with everything left as it was, when the rows cannot be read.
    bool Init(std::int32_t version, std::int32_t revision, std::optional<std::string> dataJson, Slips slips = Slips::NotAsked);
    bool InitWithLocalData();                  // from the copy read last, else from the one that came with the game
    bool TakeAnswer(const Json& parameters);   // of the server; one that cannot be used changes nothing

    // Copies: {"masterListVersion", "masterListRevision", "masterListData"}, the last being the rows as text.
    std::string ToJson() const;
    bool FromJson(std::string_view json);   // takes the members that are there
    std::string GetCacheKey() const;        // each server has its own
    bool LoadFromCache();
    void SaveToCache() const;
    bool LoadFromResources();
    void ReadLocalData();

protected:
    explicit MasterListBase(std::string masterListId) : masterListId(std::move(masterListId)) {}
    using Rows = std::vector<std::shared_ptr<MasterListEntry>>;

    virtual std::shared_ptr<MasterListEntry> CreateEntry(const CatalogRow& row) const = 0;
    virtual void TakeEntries(Rows rows) = 0;
    virtual void OnInit() {}   // after each build
    void RebuildIndexes(const Rows& rows);
    std::optional<std::size_t> FindEntry(std::string_view entryId) const;   // its first row

private:
    void Ask(bool lastest, std::int32_t version, Callback<bool> theEvent);
    std::optional<Rows> GetEntriesFromDataJson(const std::string& dataJson, Slips slips) const;
    bool LeaveOutSlips(JsonList& rows, Slips slips) const;   // false when the table cannot be used

    std::unordered_map<std::string_view, std::size_t> entryById;   // keys lie in the rows
    std::vector<std::string> entriesKeys;
    std::int32_t masterListVersion = -1, masterListRevision = -1;
    std::optional<std::string> masterListData;
    const std::string masterListId;
};

// One table: T is the deriving class, E its rows. Rows may outlive a newer build of the table in other hands.
template <class T, class E> class MasterList : public MasterListBase {
public:
    static T& Instance() {
        static T* const instance = new T;   // until the process ends
        return *instance;
    }

    const std::vector<std::shared_ptr<E>>& Entries() const { return entries; }   // in the table's order, doubles too
    std::shared_ptr<E> GetEntryById(std::string_view entryId) const {
        const auto index = FindEntry(entryId);
        return index ? entries[*index] : nullptr;
    }
    void AddEntries(const std::vector<std::shared_ptr<E>>& newEntries) {
        entries.insert(entries.end(), newEntries.begin(), newEntries.end());
        RebuildIndexes({entries.begin(), entries.end()});
    }

protected:
    using MasterListBase::MasterListBase;
    std::shared_ptr<MasterListEntry> CreateEntry(const CatalogRow& row) const override {
        auto entry = std::make_shared<E>();
        entry->InitFromJson(row);
        return entry;
    }
    void TakeEntries(Rows rows) override {
        entries.clear();
        for (auto& row : rows) entries.push_back(std::static_pointer_cast<E>(std::move(row)));
    }

private:
    std::vector<std::shared_ptr<E>> entries;
};

}   // namespace korvanta
