#pragma once
#include <string>

namespace korvanta {

// What missions count. A new kind also needs its counting (mission_checker.cpp), its icon (mission_item.cpp), a sentence by
// its name in MissionsActions.xml of each language, and a row of KINDS in art/catalog/make.mjs, which gives it to players.
enum class MissionActionTypes {
    NONE = 0,
    DRIBBLE_STEAL = 1,
    DRIBBLE_FUN = 2,
    GOAL = 3,
    GOAL_DIFFERENCE = 4,
    GOAL_SHOTS = 5,
    INTERRUPT_SKILL_SHOT = 6,
    MAKE_PASSES = 7,
    MAKE_PASSES_UNINTERRUPTED = 8,
    RECEIVE_PASSES = 9,
    INTERCEPT_PASSES = 10,
    NO_GOAL = 11,
    NO_INJURIES = 12,
    NO_OPPONENT_GOAL = 13,
    MATCH_SUBSTITUTION = 14,
    NO_MATCH_SUBSTITUTION = 15,
    PLAY_MATCH = 16,
    SKILL_SHOTS = 17,
    STEAL_BALL = 18,
    KNOCK_DOWN = 19,
    AVOID_KNOCK_DOWN = 20,
    TACKLE_SWEEP = 21,
    DONT_LOSE_BALL = 22,
    TEAM_SUBSTITUTION = 23,
    LOSE_MATCH = 24,
    DRAW_MATCH = 25,
    OPEN_BOOSTER_PACK = 26,
    MINI_GAME_SCORE = 27,
    LEVEL_UP_PLAYER = 28,
    MAXIMIZE_PLAYER = 29,
    REACH_PLAYER_LEVEL = 30,
    SACRIFICE_PLAYER = 31,
    HEAL_PLAYER = 32,
    UPGRADE_PLAYER = 33,
    EVOLVE_PLAYER = 34,
    COLLECT_PLAYERS = 35,
    COMPLETE_CATEGORY = 36,
    GAIN_COINS = 37,
    SPEND_COINS = 38,
    COMPLETE_DAILY_MISSSION = 39,
    FILL_MISSIONS_METER = 40
};

enum class MissionRestrictionTypes {
    NONE = 0,
    AMOUNT = 1,
    MATCH_TIME = 2,
    PASSES = 3,
    PLAYER_QUALITY = 4,
    WIN = 5,
    NO_OPPONENT_STEAL = 6,
    PLAYERS = 7,
    BENCH_PLAYERS = 8,
    ROMANCE_PLAYERS = 9,
    BOOSTER_PACK_TYPE = 10,
    MINI_GAME_TYPE = 11,
    GOALS = 12
};
enum class MissionRestrictionOperators {
    NONE = 0,
    ALL_PLAYERS = 1,
    ANY = 2,
    SPECIFIC_AMOUNT = 3,
    SPECIFIC = 4,
    EQUAL = 5,
    LESS = 6,
    LESS_OR_EQUAL = 7,
    MORE = 8,
    MORE_OR_EQUAL = 9
};

// One condition of a mission. The first one, when it is an AMOUNT, is the mission's target.
struct MissionRestriction {
    MissionRestrictionTypes type = MissionRestrictionTypes::NONE;
    MissionRestrictionOperators operators = MissionRestrictionOperators::NONE;
    std::string value;
};

}   // namespace korvanta
