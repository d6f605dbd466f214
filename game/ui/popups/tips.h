#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "game/data/catalog/versions_master_list.h"

namespace korvanta {

class TipsEntry final : public MasterListEntry {
public:
    VersionPlatform platform = VersionPlatform::All;
    std::string icon;     // may be empty
    std::string textId;   // in the table "Tips"

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};

// What loading screens teach.
class TipsMasterList final : public MasterList<TipsMasterList, TipsEntry> {
public:
    TipsMasterList() : MasterList("tips") {}
    std::shared_ptr<TipsEntry> GetRandomEntry();   // null when none is for this device

private:
    std::optional<std::vector<std::shared_ptr<TipsEntry>>> platformEntries;   // that fit this device, from the first question on
};

}   // namespace korvanta
