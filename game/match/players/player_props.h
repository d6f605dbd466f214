#pragma once
#include <array>
#include <memory>

#include "game/squad/cards/player_perks.h"
#include "game/squad/vocabulary.h"

namespace korvanta {

class PlayerDataProps;

// What a card is worth on the pitch: its skills from 0 to 1, the speeds, forces and chances that follow from them,
// and how its stamina fares in a match. Card screens make one too; the forms with a level show what a card could become.
class PlayerProps {
public:
    explicit PlayerProps(std::shared_ptr<PlayerDataProps> card);

    PlayerQuality GetInitialQuality() const { return initialQuality; }
    bool HasPerk(PlayerPerks perk) const;
    void ClearPerks() { perks.fill(PlayerPerks::None); }

    // Skills
    float GetSpeedN() const { return GetSpeedN(Level()); }
    float GetSpeedN(int absLevel) const;
    float GetShootForceN() const { return GetShootForceN(Level()); }
    float GetShootForceN(int absLevel) const;
    float GetShootPrecisionN() const { return GetShootPrecisionN(Level()); }
    float GetShootPrecisionN(int absLevel) const;
    float GetDribblingSkillN() const { return GetDribblingSkillN(Level()); }
    float GetDribblingSkillN(int absLevel) const;
    float GetDefenseSkillN() const { return GetDefenseSkillN(Level()); }
    float GetDefenseSkillN(int absLevel) const;
    float GetPhysicSkillN() const { return GetPhysicSkillN(Level()); }
    float GetPhysicSkillN(int absLevel) const;
    float GetPenaltyShootSkillLevelNorm() const;
    float GetGoalKeeperSkillNorm() const;
    float GetGoalKeeperPenaltySkillNorm() const;

    // What follows from them: m/s, seconds, chances
    float GetSpeed() const;
    float GetSpeedWithBall() const;
    float GetSprintSpeedMultiplier() const;
    float GetLateralWalkSpeed() const { return 3; }
    float GetShootForce() const { return GetShootForce(GetShootForceN()); }
    float GetShootForce(float forceNormalized) const;
    float GetShootPrecision() const;
    float GetDefenseSkillChance() const;
    float GetAttemptStealRecoverTime() const;
    int GetGoalKeeperPenaltyIntuitionLevel() const;   // 1 to 3
    float GetGoalKeeperCatchBallProb() const;

    // Stamina of this match, kept on the card; it may fall below 0. What sprints cost does not all come back.
    void InitStamina();
    void UpdateStaminaDuringMatch(bool isRunning, bool isSprinting);   // each frame
    bool HasEnoughStaminaToDribble() const;
    bool HasEnoughStaminaToTackle() const;
    void UpdateStaminaByDribbling();
    void UpdateStaminaByTackle();

    int yellowCardCount = 0;   // in this match

private:
    int Level() const;

    std::shared_ptr<PlayerDataProps> progressData;
    PlayerQuality initialQuality = PlayerQuality::COMMON;
    PlayerType playerType = PlayerType::Gk;
    std::array<PlayerPerks, 4> perks{};
    float baseSpeed = 0.5f, baseShoot = 0.5f, baseShootPrecision = 0.5f, baseDefense = 0.5f, baseDribbleSkill = 0.5f, basePhysic = 0.5f;
    float currentStaminaMaxRecovery = 1;
};

}   // namespace korvanta
