/*
 * Declares the catalogs that crests are built from: one list each for shapes, patterns, labels and
 * decorations, and one for finished crests of teams. Each list hands the name of its catalog to
 * MasterList.
 */
#pragma once
#include <memory>
#include <string>

#include "game/data/catalog/unlockable_entry.h"

namespace korvanta {

// One part that crests are made of.
class EmblemPartEntry : public UnlockableEntry {};
// The four kinds of part add no fields. They are separate types so that an entry of one list
// cannot be passed where another kind is expected.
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
    // Only the choice of a cup's rivals looks at this; a batch that names such a crest still draws
    // it.
    bool emblemPregenerated = false;   // not drawn ahead of a cup
    // EmblemCache decodes it when the crest is about to be drawn. If it is empty, the cache has
    // nothing to draw from.
    std::string emblemJsonB64;         // its definition

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};
class EmblemsMasterList final : public MasterList<EmblemsMasterList, EmblemEntry> {
public:
    EmblemsMasterList() : MasterList("emblems") {}
};

}   // namespace korvanta
