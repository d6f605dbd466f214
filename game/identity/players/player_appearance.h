#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "engine/scene/fields.h"
#include "game/core/engine.h"
#include "game/data/catalog/master_list.h"
#include "game/identity/vocabulary.h"
#include "game/squad/vocabulary.h"

namespace korvanta {

// The look of one player: which parts he wears, and their colours as 0xRRGGBB. Numbers of parts begin at 1; 0 is none.
class PlayerAppearance {
public:
    static void Describe(Fields<PlayerAppearance>& f);   // as it travels and is stored
    std::shared_ptr<PlayerAppearance> GetClone() const { return std::make_shared<PlayerAppearance>(*this); }

    std::string pid;
    std::int32_t hairNum = 0, hairColor = 0, beardNum = 0, beardColor = 0, eyeColor = 0, skinColor = 0;
    std::int32_t shirtPattern = 0;   // from 0
    std::int32_t shirtColor1 = 0, shirtColor2 = 0;
    std::int32_t playerNum = 0;   // on the shirt, 0 to 99
    std::int32_t eyebrowsNum = 0, eyebrowsColor = 0, shortsColor = 0, socksColor = 0, shoesColor = 0;
    bool isGoalKeeper = false;
    std::int32_t attachNum = 0, attachColor = 0;
    bool hasTeeth = false;
    std::int32_t glovesColor = 0;
    FieldPosition fieldPos = FieldPosition::GK;
    PlayerType playerType = PlayerType::Gk;
    bool isCollectible = false;
    bool isFemale = false;
};

// Its row is known by the id inside the look.
class PlayerAppearanceEntry final : public MasterListEntry {
public:
    std::shared_ptr<PlayerAppearance> playerAppearanceDefinition;

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};

class PlayerAppearanceMasterList final : public MasterList<PlayerAppearanceMasterList, PlayerAppearanceEntry> {
public:
    PlayerAppearanceMasterList() : MasterList("PlayerCatalog") {}
    // The table's own record, or null; who dresses it for a match works on a clone.
    std::shared_ptr<PlayerAppearance> GetPlayerAppearanceDefinitionFromId(std::string_view appearanceId) const;
    std::shared_ptr<PlayerAppearance> GetRandomPlayerDataDefinition() const;
};

}   // namespace korvanta
