/*
 * Chooses the picture and the words for a prize. GetPrizeBasicUIData fills a whole record, large
 * for a screen of its own or small for a row, while GetRewardIcon answers just a small picture.
 * Both sort out packs and XP cans first, since those build their asset names by a common rule, and
 * leave the other kinds to a switch. What amountOrId means depends on the kind: an amount for
 * currencies, an id for players, balls and crest parts.
 */
#include "game/progress/rewards/prize_basic_ui_data.h"

#include "engine/base/enums.h"
#include "engine/base/text.h"
#include "engine/scene/resources.h"
#include "game/identity/crests/emblem_catalogs.h"
#include "game/identity/icon_factory.h"
#include "game/identity/players/players_resources_manager.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/progress/rewards/rewards_view_manager.h"
#include "game/squad/cards/player_properties.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/shown_number.h"

namespace korvanta {

static std::shared_ptr<Sprite> Icon(const std::string& name) { return Ask(&IconFactory::GetIcon, name); }

// 1 to 3; 0 for what is no can
static int CanNumber(PrizeItemType type) {
    // Relies on the three cans standing next to each other in the enum, in order: XP_CAN_2 lies
    // one after XP_CAN_1 and gives 1 + 1 = 2. The number becomes part of asset and text names such
    // as "XpCan2_Small".
    return type >= PrizeItemType::XP_CAN_1 && type <= PrizeItemType::XP_CAN_3
               ? static_cast<int>(type) - static_cast<int>(PrizeItemType::XP_CAN_1) + 1
               : 0;
}

// Exactly 1 takes the singular text; 0 and larger amounts take the plural one.
static std::string Drinks(std::int64_t amount) {
    return Format(Text("Currencies", amount == 1 ? "XpBoostOne" : "XpBoost"), ShownNumber(amount));
}

// For XP boosts the given name is thrown away and written anew with the amount, unless the amount
// is 0 or less. Cans get their count in front only from 2 on, so a single can keeps its bare name.
// Other kinds come back unchanged, whatever the amount.
std::string CountedName(PrizeItemType type, int amount, const std::string& name) {
    if (type == PrizeItemType::XP_BOOST && amount > 0) return Drinks(amount);
    return amount > 1 && CanNumber(type) > 0 ? Format("{0} × {1}", amount, name) : name;
}

// The kind is a piece of the asset name: "Coin" gives "CoinIcon" when small and "CoinsPack_02"
// when large. It is compared as a string_view, because == on two char pointers would compare
// addresses and not letters.
static PrizeBasicUIData Currency(const char* kind, const std::string& amount, bool smallIcon) {
    return {.iconSprite = Icon(Format(smallIcon ? "{0}Icon" : "{0}sPack_02", kind)),
            .name = smallIcon ? ShownNumber(amount)
                              : Format("{0} {1}", ShownNumber(amount),
                                       Text("Currencies", std::string_view(kind) == "Coin" ? "Skullies" : "Gems")),
            .amountOrId = amount};
}

static PrizeBasicUIData Player(const std::string& id, bool smallIcon) {
    // An empty or unknown id gives an empty record: no sprite, no name, quality COMMON. Callers
    // have to be ready for the null sprite.
    const auto player = id.empty() ? nullptr : PlayerPropertiesMasterList::Instance().GetEntryById(id);
    if (!player) return {};
    auto& pictures = PlayersResourcesManager::Instance();
    return {.iconSprite = smallIcon ? pictures.GetPortrait(player->appearanceId) : pictures.GetCard(player->appearanceId),
            .name = player->playerName,
            .playerQuality = player->playerQuality};
}

// The id is not the icon's name here; the label's row holds that in AssetName. The name stays
// empty, for the caller adds it with part.
static PrizeBasicUIData CrestLabel(const std::string& id) {
    const auto label = EmblemLabelsMasterList::Instance().GetEntryById(id);
    return {.iconSprite = label ? Icon(label->AssetName) : nullptr};
}

PrizeBasicUIData RewardsViewManager::GetPrizeBasicUIData(PrizeItemType prizeType, const std::string& amountOrId, bool smallIcon) {
    // Names a crest or shirt part by its kind and not by its id, so two different labels bear the
    // same name and only the picture tells them apart.
    const auto part = [&](PrizeBasicUIData data) {
        data.name = Text("BoosterPackCard", std::string(EnumName(prizeType)), "BAD TEXT");
        return data;
    };
    // boosterPackType is set in this branch alone. Elsewhere it stays None, and PrizeScreen tells
    // a pack from other prizes by that.
    if (RewardsDataManager::IsBoosterPack(prizeType)) {
        const auto pack = RewardsDataManager::ConvertPrizeItemTypeToBoosterPackType(prizeType);
        return {.iconSprite = Icon(Format(smallIcon ? "{0}_Small" : "{0}_Big", EnumName(pack))),
                .name = Text("BoosterPackNames", Format("{0}FullName", EnumName(pack)), "BAD TEXT"),
                .boosterPackType = pack};
    }
    // CanNumber answers 0 for what is no can, which skips this branch. XP_CAN_2 shown large takes
    // "XpCan2_Big" and the text "Can2Name"; shown small, it has the amount for its name.
    if (const int can = CanNumber(prizeType))
        return {.iconSprite = Icon(Format(smallIcon ? "XpCan{0}_Small" : "XpCan{0}_Big", can)),
                .name = smallIcon ? amountOrId : Text("XPCans", Format("Can{0}Name", can), "BAD TEXT")};
    switch (prizeType) {
        case PrizeItemType::PLAYER: return Player(amountOrId, smallIcon);
        case PrizeItemType::SKULLIES: return Currency("Coin", amountOrId, smallIcon);
        case PrizeItemType::GEMS: return Currency("Gem", amountOrId, smallIcon);
        case PrizeItemType::BALL:
            // A ball's id doubles as the name of its small icon, and the large one adds "Big" to
            // it.
            return {.iconSprite = Icon(smallIcon ? amountOrId : amountOrId + "Big"),
                    .name = Text("Balls", amountOrId, "BAD TEXT"),
                    .amountOrId = amountOrId};
        case PrizeItemType::XP_BOOST:
            // Large and small share one picture; only the text differs. A text that is no number
            // is shown as 0 drinks.
            return {.iconSprite = Icon("XPBoost_Big"),
                    .name = smallIcon ? amountOrId : Drinks(ParseInteger(amountOrId).value_or(0)),
                    .amountOrId = amountOrId};
        case PrizeItemType::LABEL_EMBLEM: return part(CrestLabel(amountOrId));
        case PrizeItemType::SHAPE_EMBLEM:
        case PrizeItemType::PATTERN_EMBLEM: return part({.iconSprite = Icon(amountOrId)});
        case PrizeItemType::DECORATION_EMBLEM: return part({.iconSprite = Resources::Load<Sprite>(Format(DECORATION_PATH, amountOrId))});
        case PrizeItemType::PLAYER_SHIRT_PATTERN: return part({.iconSprite = Icon("ShirtPattern" + amountOrId)});
        case PrizeItemType::GK_SHIRT_PATTERN: return part({.iconSprite = Icon("GKShirtPattern" + amountOrId)});
        // The bag's id plays no part in picture or name: which pack comes out is drawn only when
        // the match rewards are given.
        case PrizeItemType::DROP_BAG: return {.iconSprite = Icon("Mystery_Small"), .name = Text("ShopScreen", "BoosterPack")};
        default: return {};
    }
}

static std::string PlayerIconName(const std::string& id) {
    // Answers a card icon by the player's quality, not a portrait. An empty or unknown id and an
    // unlisted quality fall back to the same general icon.
    const auto player = id.empty() ? nullptr : PlayerPropertiesMasterList::Instance().GetEntryById(id);
    if (!player) return "XpBoost";
    switch (player->playerQuality) {
        case PlayerQuality::COMMON: return "CommonCardIcon";
        case PlayerQuality::RARE: return "RareCardIcon";
        case PlayerQuality::EPIC: return "EpicCardIcon";
        case PlayerQuality::LEGENDARY: return "LegendaryCardIcon";
        default: return "XpBoost";
    }
}

std::shared_ptr<Sprite> RewardsViewManager::GetRewardIcon(PrizeItemType prizeItemType, const std::string& rewardId) {
    if (const int can = CanNumber(prizeItemType)) return Icon(Format("XpCan{0}_Small", can));
    // The initial pack is kept out of this rule and falls through to the default icon of the
    // switch below, as do drop bags and crest parts.
    if (prizeItemType != PrizeItemType::BOOSTER_PACK_INITIAL && RewardsDataManager::IsBoosterPack(prizeItemType))
        return Icon(Format("{0}_Small", EnumName(RewardsDataManager::ConvertPrizeItemTypeToBoosterPackType(prizeItemType))));
    switch (prizeItemType) {
        case PrizeItemType::PLAYER: return Icon(PlayerIconName(rewardId));
        case PrizeItemType::SKULLIES: return Icon("CoinIcon");
        case PrizeItemType::GEMS: return Icon("GemIcon");
        case PrizeItemType::BALL: return Icon(rewardId);
        case PrizeItemType::XP_BOOST: return Icon("XPBoost");
        case PrizeItemType::PLAYER_SHIRT_PATTERN:
        case PrizeItemType::GK_SHIRT_PATTERN: return Icon("ShirtPattern" + rewardId);
        default: return Icon("XpBoost");
    }
}

}   // namespace korvanta
