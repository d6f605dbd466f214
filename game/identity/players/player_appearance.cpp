/*
 * Turns the catalog's rows into looks and hands them out by id or at random. Describe ties each
 * member to its key, and FromJson fills a new look from the row's record through it. Entries hold
 * looks by shared pointer, so a change made through a returned pointer is seen by everybody who
 * asks for the same id.
 */
#include "game/identity/players/player_appearance.h"

#include <stdexcept>

#include "engine/base/random.h"
#include "engine/scene/value_types.h"

namespace korvanta {

void PlayerAppearance::Describe(Fields<PlayerAppearance>& f) {
    using P = PlayerAppearance;
    // The quoted names are the keys in stored and sent data: a member can be renamed freely, a key
    // can't without losing touch with existing records.
    f("pid", &P::pid);
    f("hairNum", &P::hairNum);
    f("hairColor", &P::hairColor);
    f("beardNum", &P::beardNum);
    f("beardColor", &P::beardColor);
    f("eyeColor", &P::eyeColor);
    f("skinColor", &P::skinColor);
    f("shirtPattern", &P::shirtPattern);
    f("shirtColor1", &P::shirtColor1);
    f("shirtColor2", &P::shirtColor2);
    f("playerNum", &P::playerNum);
    f("eyebrowsNum", &P::eyebrowsNum);
    f("eyebrowsColor", &P::eyebrowsColor);
    f("shortsColor", &P::shortsColor);
    f("socksColor", &P::socksColor);
    f("shoesColor", &P::shoesColor);
    f("isGoalKeeper", &P::isGoalKeeper);
    f("attachNum", &P::attachNum);
    f("attachColor", &P::attachColor);
    f("hasTeeth", &P::hasTeeth);
    f("glovesColor", &P::glovesColor);
    f("fieldPos", &P::fieldPos);
    f("playerType", &P::playerType);
    f("isCollectible", &P::isCollectible);
    f("isFemale", &P::isFemale);
}

void PlayerAppearanceEntry::OnInitFromJson(const CatalogRow& row) {
    const Json look = row.GetRecord("playerData");
    // Checked before anything is created; the message still uses the Id from before the look's pid
    // replaces it below.
    if (!look.IsObject()) throw std::invalid_argument("the look of \"" + Id + "\" cannot be read");
    playerAppearanceDefinition = std::make_shared<PlayerAppearance>();
    FromJson(*playerAppearanceDefinition, look);
    Id = playerAppearanceDefinition->pid;
}

std::shared_ptr<PlayerAppearance> PlayerAppearanceMasterList::GetPlayerAppearanceDefinitionFromId(std::string_view appearanceId) const {
    const auto entry = GetEntryById(appearanceId);
    return entry ? entry->playerAppearanceDefinition : nullptr;
}

std::shared_ptr<PlayerAppearance> PlayerAppearanceMasterList::GetRandomPlayerDataDefinition() const {
    const auto& ids = GetEntriesKeys();
    // An empty catalog gives null, so Pick always has something to choose from.
    if (ids.empty()) return nullptr;
    return GetPlayerAppearanceDefinitionFromId(Random::Pick(ids));
}

}   // namespace korvanta
