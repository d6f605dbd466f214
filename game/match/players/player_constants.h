#pragma once

namespace korvanta {

// How strong, quick and lasting players can be. The first of a pair belongs to a skill of 0, the second to 1.
struct PlayerConstants {
    static constexpr float log54 = 1.7323938f;   // of the highest level, to base 10
    static constexpr int MaxAbsPlayerLevelValue = 54;
    static constexpr int MinAbsLevelToPerformPassToKick = 5;

    static constexpr float MinSpeed = 4, MaxSpeed = 8;   // m/s
    static constexpr float MinSpeedWithBall = 3, MaxSpeedWithBall = 6;
    static constexpr float MinSprintSpeedMultiplier = 1.6f, MaxSprintSpeedMultiplier = 2.1f;
    static constexpr float MinShootForce = 20, MaxShootForce = 60;
    static constexpr float MinShootPrecision = 0.6f, MaxShootPrecision = 1;
    static constexpr float WorstAttemptStealRecoverTime = 1.2f, BestAttemptStealRecoverTime = 0.2f;   // seconds
    static constexpr float MinTackleDefenseChance = 0.25f, MaxTackleDefenseChance = 0.5f;
    static constexpr float DefCatchProb = 0.25f;
    static constexpr float TackleStaminaCost = 0.1f, DribbleStaminaCost = 0.1f;

    // What perks add to a skill, as a share of it
    static constexpr float SpeedPerkBonus = 0.1f, SprintPerkBonus = 0.1f, TacklerBonus = 0.1f, ForceShootBonus = 0.1f;
    static constexpr float FastRecoverBonus = 0.1f, SuperStaminaBonus = 0.1f;
    static constexpr float PenaltyShootBonus = 0.25f, PenaltySpecialistBonus = 0.25f, PrecisionPerkBonus = 0.25f;
    static constexpr float DribblingSpecialistBonus = 1.2f;   // a factor
};

}   // namespace korvanta
