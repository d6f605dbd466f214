#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "game/data/catalog/master_list.h"

namespace korvanta {

// One part that crests are made of. The digits of its id are its flag in the profile.
class EmblemPartEntry : public MasterListEntry {
public:
    std::int32_t Index = 0;
    std::string AssetName;
    bool Visible = true;   // takes part in unlocking
    bool Default = true;   // everybody has it

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};
class EmblemShapeEntry final : public EmblemPartEntry {};
class EmblemPatternEntry final : public EmblemPartEntry {};
class EmblemLabelEntry final : public EmblemPartEntry {};
class EmblemDecorationEntry final : public EmblemPartEntry {};

class EmblemShapesMasterList final : public MasterList<EmblemShapesMasterList, EmblemShapeEntry> {
public:
    EmblemShapesMasterList() : MasterList("emblemShapes") {}
};
class EmblemPatternsMasterList final : public MasterList<EmblemPatternsMasterList, EmblemPatternEntry> {
public:
    EmblemPatternsMasterList() : MasterList("emblemPatterns") {}
};
class EmblemLabelsMasterList final : public MasterList<EmblemLabelsMasterList, EmblemLabelEntry> {
public:
    EmblemLabelsMasterList() : MasterList("emblemLabels") {}
    std::shared_ptr<EmblemLabelEntry> GetEntryByName(std::string_view name) const;   // by its asset
};
class EmblemDecorationsMasterList final : public MasterList<EmblemDecorationsMasterList, EmblemDecorationEntry> {
public:
    EmblemDecorationsMasterList() : MasterList("emblemDecorations") {}
};

// The crest of a team that the computer plays.
class EmblemEntry final : public MasterListEntry {
public:
    bool emblemPregenerated = false;   // not drawn ahead of a cup
    std::string emblemJsonB64;         // its definition

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};
class EmblemsMasterList final : public MasterList<EmblemsMasterList, EmblemEntry> {
public:
    EmblemsMasterList() : MasterList("emblems") {}
};

}   // namespace korvanta
