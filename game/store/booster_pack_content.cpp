/*
 * Turns the content of a pack into JSON and back, and treats its seven customisation numbers as
 * one group. Describe names the plain fields, while FromJson and ToJson handle the cards
 * themselves under a key of their own. Counting and removing parts both go through one table of
 * members, so a new kind of part needs an entry there as well as in Describe.
 */
#include "game/store/booster_pack_content.h"

#include <algorithm>

#include "engine/scene/value_types.h"
#include "game/squad/cards/player_data_props.h"

namespace korvanta {

void BoosterPackContent::Describe(Fields<BoosterPackContent>& f) {
    using B = BoosterPackContent;
    // Packs wait in the profile as this JSON, so a renamed key would no longer match what was
    // stored before.
    f("playerIdList", &B::playerIdList);
    f("totalCommon", &B::totalCommon), f("totalRare", &B::totalRare), f("totalEpic", &B::totalEpic),
        f("totalLegendary", &B::totalLegendary);
    f("totalSoftCurrency", &B::totalSoftCurrency), f("totalHardCurrency", &B::totalHardCurrency), f("totalEnergy", &B::totalEnergy);
    f("xpCan1", &B::xpCan1), f("xpCan2", &B::xpCan2), f("xpCan3", &B::xpCan3), f("totalCustomItems", &B::totalCustomItems);
    f("shapeEmblem", &B::shapeEmblem), f("patternEmblem", &B::patternEmblem), f("labelEmblem", &B::labelEmblem),
        f("decorationEmblem", &B::decorationEmblem);
    f("ball", &B::ball), f("playerShirtPattern", &B::playerShirtPattern), f("gkShirtPattern", &B::gkShirtPattern),
        f("boosterPackType", &B::boosterPackType);
}

static constexpr std::int32_t BoosterPackContent::*kParts[] = {&BoosterPackContent::shapeEmblem,   &BoosterPackContent::patternEmblem,
                                                               &BoosterPackContent::labelEmblem,   &BoosterPackContent::decorationEmblem,
                                                               &BoosterPackContent::ball,          &BoosterPackContent::playerShirtPattern,
                                                               &BoosterPackContent::gkShirtPattern};

int BoosterPackContent::GetTotalParts() const {
    // Counts the kinds that are set, whatever totalCustomItems says: shapeEmblem 7 and ball 3 make
    // 2.
    return static_cast<int>(std::ranges::count_if(kParts, [this](auto part) { return this->*part > 0; }));
}

void BoosterPackContent::TakeOutPartsOf(const BoosterPackContent& pack) {
    // Only the same number in the same field is removed: ball 3 goes if the other pack has ball 3,
    // but stays if it has ball 4. Two zeros match as well, which changes nothing.
    for (const auto part : kParts)
        if (this->*part == pack.*part) this->*part = 0;
}

BoosterPackContent BoosterPackContent::FromJson(const Json& json) {
    BoosterPackContent content;
    engine::FromJson(content, json);
    // A card without an entry in the catalog is dropped here, but its id stays in playerIdList, so
    // the two lists can differ in length.
    for (const Json& item : json["playerDatas"].Items())
        if (auto card = PlayerDataProps::FromJson(item); card->GetPropertiesDef()) content.playerDatas.push_back(std::move(card));
    return content;
}

Json BoosterPackContent::ToJson() const {
    Json json = engine::ToJson(*this), cards = Json::List();
    // Empty pointers are skipped, so the written list can be shorter than playerDatas.
    for (const auto& card : playerDatas)
        if (card) cards.Add(engine::ToJson(*card));
    json.Set("playerDatas", std::move(cards));
    return json;
}

}   // namespace korvanta
