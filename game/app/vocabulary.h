#pragma once

// Words of start-up, menus and tutorials that other rooms need to speak of them.
namespace korvanta {

enum class TutorialType {
    NONE = -1,
    MOVEMENT = 0,
    PASS = 1,
    SHOOT = 2,
    DEFENSE = 3,
    GOTO_MATCH = 4,
    UI_BOOSTER_PACK = 5,
    UI_TEAM_MANAGEMENT = 6,
    UI_EDIT_TEAM = 7,
    UI_PLAY_CUP = 8,
    TOTAL_AMOUNT = 9
};
enum class TutorialManagerStates { STOPPED = 0, PREPARING_PLAYERS = 1, ON_DIALOG = 2, RUNNING_ON_MATCH = 3, RUNNING_ON_UI = 4 };
enum class QualitySetting { QualityLow = 0, QualityMed = 1, QualityHigh = 2 };
enum class SocialPlatformType { None = 0, Editor = 1, GameCenter = 2, GPGS = 3, Unknown = 99 };   // stored in profiles

}   // namespace korvanta
