#pragma once
#include <string>

// Words of missions, prizes and gifts that other rooms need to speak of them.
namespace korvanta {

enum class MissionType { MATCH_MISSION = 0, DAILY_MISSION = 1, CHALLENGE = 2 };

enum class PrizeItemType {
    PLAYER = 0,
    SKULLIES = 1,
    GEMS = 2,
    BOOSTER_PACK_COMMON = 3,
    BOOSTER_PACK_FREE = 4,
    BOOSTER_PACK_BRONZE = 5,
    BOOSTER_PACK_SILVER = 6,
    BOOSTER_PACK_GOLD = 7,
    BOOSTER_PACK_PLATINUM = 8,
    BALL = 9,
    XP_BOOST = 10,
    BOOSTER_PACK_INITIAL = 11,
    LABEL_EMBLEM = 12,
    SHAPE_EMBLEM = 13,
    DECORATION_EMBLEM = 14,
    PATTERN_EMBLEM = 15,
    PLAYER_SHIRT_PATTERN = 16,
    GK_SHIRT_PATTERN = 17,
    NONE = 18,
    CHEAT_CONSOLE = 19,
    XP_CAN_1 = 20,
    XP_CAN_2 = 21,
    XP_CAN_3 = 22,
    COLOR = 23,
    DROP_BAG = 24
};

// Where a prize comes from.
enum class RewardType {
    DAILY_REWARD = 0,
    DIALOG_REWARD = 1,
    GIFT_CODE = 2,
    START_UP_GIFT = 3,
    STARTER_PACK_REWARD = 4,
    PURCHASE = 5,
    EVENT_PRIZE = 6,
    GENERIC = 7
};

struct Prize {
    PrizeItemType type = PrizeItemType::PLAYER;
    std::string id;
    int amount = 0;
};

}   // namespace korvanta
