#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/json.h"
#include "game/core/engine.h"
#include "game/squad/vocabulary.h"

namespace korvanta {

class PlayerAppearance;
class PlayerPropertiesEntry;

// One player card: a catalog player as the user owns him, with his level and the conditions that heal with time.
// Squad, line-up and match share the same card. Times are ticks of the game clock.
class PlayerDataProps {
public:
    static void Describe(Fields<PlayerDataProps>& f);   // as JSON carries it
    static std::shared_ptr<PlayerDataProps> FromJson(const Json& json);
    PlayerDataProps(std::string playerId, std::string appearanceId);   // at the first level of its quality, fit

    // The look is the card's own copy: a match dresses it in the team's colours.
    void InitDefinition(const std::shared_ptr<PlayerAppearance>& templateDefinition);
    std::shared_ptr<PlayerAppearance> AppearanceDefinition();
    const std::shared_ptr<PlayerAppearance>& GetPlayerAppearanceDef() const { return appearanceDefinition; }
    void SetPlayerAppearanceDef(std::shared_ptr<PlayerAppearance> pa) { appearanceDefinition = std::move(pa); }
    const std::shared_ptr<PlayerPropertiesEntry>& GetPropertiesDef() const { return propertiesDefinition; }
    void SetPlayerPropertiesDef(std::shared_ptr<PlayerPropertiesEntry> ppe) { propertiesDefinition = std::move(ppe); }
    const std::shared_ptr<PlayerPropertiesEntry>& LoadPlayerPropertiesDef();
    std::string GetName() const;

    // Level and experience. The level a card shows is the one within its quality.
    PlayerQuality GetQuality() const { return quality; }
    std::int32_t GetAbsXP() const { return absXP; }
    int GetQualityLevel() const { return GetQualityLevel(quality, absLevel); }
    static int GetQualityLevel(PlayerQuality quality, int level);
    int GetPreviousQualityLevel() const;
    bool HasReachedMaxLevel() const { return WouldReachedMaxLevel(absLevel); }
    bool ReachedMaxAbsLevelForQuality() const { return HasReachedMaxLevel(); }
    bool WouldReachedMaxLevel(int newAbsLevel) const;
    float GetLevelXPNorm() const { return LevelXPNorm(quality, absLevel, absXP); }   // share of the current level
    static float GetLevelXPNorm(PlayerQuality quality, int absLevel, int absXP);
    bool AddXP(int xp);   // one level at most; what is left over counts at the next call
    void SetUpgradeData(int newAbsLevel, int newAbsXP);
    void ResetXP();
    void Evolve();                               // raises the quality alone
    void RaiseRival(int levels, bool evolves);   // as a match does; who evolves passes the ceiling of his quality
    float LastXpPercentage() const { return lastXpPercentage; }
    int PreviousAbsLevel() const { return previousAbsLevel; }
    bool JustLeveledUp() const { return justLeveledUp; }
    void ClearJustLeveledUpFlag();
    static PlayerQuality GetMinQualityFromAbsLevel(int absLevel);
    static bool IsValidQualityForAbsLevel(PlayerQuality quality, int absLevel);
    bool IsMinQuality(PlayerQuality q) const;
    int GetSellingPrice() const;   // soft currency

    // Condition
    float GetStamina() const;   // 0 to 1, refilled since it was stored
    void UpdateStaminaValue(float val);
    bool IsLowOnStamina() const { return GetStamina() < 0.25f; }
    bool IsFullOnStamina() const { return GetStamina() > 0.99f; }
    float GetStaminaRecoveryTimeInSecs() const;
    float GetMatchStamina() const { return matchStamina; }
    void SetInjury(int injuryType);
    void ClearInjury() { injuryType = 0; }
    bool IsInjured();   // forgets an injury that has healed
    float GetInjuryRecoveryTimeInSecs() const;
    void SetSuspension(int durationInSecs);
    void ClearSuspension() { suspensionDurationInSeconds = 0; }
    bool IsSuspended() const { return GetSuspensionRecoveryTimeInSecs() > 0; }
    float GetSuspensionRecoveryTimeInSecs() const;
    void SetWorkingOut(int durationInSecs);
    void ClearWorkingOut();
    bool IsWorkingOut() const { return isWorkingOut; }   // until somebody collects him
    bool IsTrainingTimeFinished() const { return GetWorkingOutRecoveryTimeInSecs() <= 0; }
    float GetWorkingOutRecoveryTimeInSecs() const;
    void ApplyWorkingOutXP(int newAbsLevel, int newAbsXP);
    bool IsReadyToUse();

    // Saved with the profile
    std::string playerId, appearanceId;
    PlayerQuality quality = PlayerQuality::COMMON;
    PlayerType playerType = PlayerType::Gk;
    std::int32_t previousQualityLevel = 1, absLevel = 1, absXP = 0;
    float stamina = 1, matchStamina = 1;
    mutable std::int64_t staminaUpdateTimeStampTicks = 0;   // no start stays in the future
    std::int32_t injuryType = 0;                            // 0 for none, else a row number of the injuries table, from 1
    mutable std::int64_t injureStartTimeTicks = 0;
    std::int32_t injureDurationInSeconds = 0;
    mutable std::int64_t suspensionStartTimeTicks = 0;
    std::int32_t suspensionDurationInSeconds = 0;
    mutable std::int64_t workingoutStartTimeTicks = 0;
    std::int32_t workingoutDurationInSeconds = 0;
    bool isWorkingOut = false, workingOutXPApplied = false;
    std::vector<PlayerCustomization> customizations;

    // Of this run alone
    bool justAdded = false;   // has just joined the squad; the pack's card clears it
    bool xpAdded = false;

private:
    static float LevelXPNorm(PlayerQuality quality, int absLevel, int absXP);

    std::shared_ptr<PlayerPropertiesEntry> propertiesDefinition;
    std::shared_ptr<PlayerAppearance> appearanceDefinition;
    float lastXpPercentage = 0;
    std::int32_t previousAbsLevel = 0;
    bool justLeveledUp = false;
};

}   // namespace korvanta
