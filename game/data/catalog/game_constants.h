#pragma once
#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "game/data/catalog/master_list.h"
#include "game/squad/vocabulary.h"

namespace korvanta {

// The game's tuning values, as the table "gameConstants" sets them.
class GameConstants {
public:
    static constexpr float IPHONE_X_MARGIN = 50.0f;   // at the edges of screens with a notch
    static constexpr float IPHONE_X_PLAYER_PORTRAIT_SCALE = 0.8f;
    static constexpr int MAX_DIFFICULTY_LEVEL = 3;
    static bool IsIPhoneX();   // whether the screen has a notch

    // Applies one row of the table. Unknown codes do nothing; a value that is no number throws.
    static void SetValue(std::string_view code, std::string_view value);

    static inline std::string defaultEmblem;

    // Experience of matches outside a cup
    static inline std::int32_t exhibitionLoseXP = 0, exhibitionWinXP = 0, exhibitionTieXP = 0;

    static inline std::int32_t energyDrinksChargeTime = 480;    // seconds a drink
    static inline std::int32_t energyDrinksModifier = 0;        // factor on the experience a match gives
    static inline std::int32_t energyDrinksRechargePrice = 2;   // gems a drink

    // Cards
    static inline std::map<PlayerQuality, float> qualityXpModifierDict;
    static inline std::map<PlayerQuality, std::int32_t> qualityXpBaseDict;
    static inline std::map<PlayerQuality, std::int32_t> repeatedXPBonusDict;   // experience of a duplicate
    static int GetRepeatedXPBonus(PlayerQuality quality);                      // 0 for one without a row
    static inline float playerPropsBaseModifier = 0;

    // Daily rewards: hours, and how many make a calendar
    static inline std::int32_t minTimeBetweenRewards = 0, maxTimeBetweenRewards = 0, maxRewardsNumber = 0;

    // Stamina in a match, 0 to 1 a second, for the fittest and the least fit
    static inline float MinStaminaSprintDecPerSecond = 0, MaxStaminaSprintDecPerSecond = 0;
    static inline float MinStaminaRunDecPerSecond = 0, MaxStaminaRunDecPerSecond = 0;
    static inline float MinStaminaIncPerSecond = 0, MaxStaminaIncPerSecond = 0;
    static inline float MinStaminaMatchDecPerSecond = 0, MaxStaminaMatchDecPerSecond = 0;

    static inline std::int32_t PlayerIsInjuredProbability = 20;    // percent, of a tackle
    static inline std::int32_t MaximumPlayersInjuredInMatch = 3;   // in a team
    static inline std::int32_t recoverFullStaminaInSeconds = 0;    // then nobody tires
    static inline bool SubstitutionsOnCup = true;

    // Training
    static inline std::array<float, 3> TrainingSlotTime{900, 3600, 14400};       // seconds
    static inline std::array<std::int32_t, 3> TrainingSlotBaseXP{30, 90, 260};   // for each level of the user
    static inline std::int32_t TrainingCost = 5;                                 // for each point of experience
    static inline float InstantTrainingCost = 0.2f;                              // the same, to end a training at once
    static inline std::array<std::int32_t, 3> xpCanContent{60, 250, 1000};

    static inline std::int32_t maxUserLevel = 10;
    static inline std::int32_t refreshMissionsCost = 15;   // gems

    // What fills the meter of special actions
    static inline float actionPointsPerStealBall = 0, actionPointsPerCatchedBall = 0, actionPointsPerDribble = 0;
    static inline float actionPointsPerTackle = 0, actionPointsPerPass = 0;
};

class GameConstantsEntry final : public MasterListEntry {
public:
    std::string Value;

protected:
    void OnInitFromJson(const CatalogRow& row) override { Value = row.GetString("Value"); }
};

// Values without a field in GameConstants are read from here by their id.
class GameConstantsMasterList final : public MasterList<GameConstantsMasterList, GameConstantsEntry> {
public:
    GameConstantsMasterList() : MasterList("gameConstants") {}
    std::int32_t GetInt32(std::string_view id, std::int32_t otherwise) const;   // also for what is no number
    float GetFloat(std::string_view id, float otherwise) const;

protected:
    void OnInit() override;
};

}   // namespace korvanta
