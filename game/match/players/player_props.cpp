/*
 * Turns the base values of a card's catalog row, its level and its perks into skills from 0 to 1,
 * and blends those between the limits in PlayerConstants. Skill gives the plain value and Raised
 * adds a perk's share, either inside the skill getter or only in the figure that needs it. Stamina
 * is written to the shared card, while the ceiling for its recovery lives here, so InitStamina has
 * to set both before a match.
 */
#include "game/match/players/player_props.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/maths.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/data/catalog/game_constants.h"
#include "game/match/players/player_constants.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_properties.h"

namespace korvanta {

using engine::Clamp01;
using engine::Lerp;
using C = PlayerConstants;

PlayerProps::PlayerProps(std::shared_ptr<PlayerDataProps> card) : progressData(std::move(card)) {
    // Loads the row only if the card does not hold one yet.
    const auto& row = progressData->GetPropertiesDef() ? progressData->GetPropertiesDef() : progressData->LoadPlayerPropertiesDef();
    if (!row) {
        engine::Log::Warning("The player {0} is in no catalog: he plays with average skills", progressData->playerId);
        // The defaults of the fields stay in force, 0.5 for each base skill.
        return;
    }
    initialQuality = row->playerQuality;
    playerType = row->playerType;
    perks = {row->perk1, row->perk2, row->perk3, row->perk4};
    baseSpeed = row->baseSpeed, baseShoot = row->baseShoot, baseShootPrecision = row->baseShootPrecision;
    baseDefense = row->baseDefense, baseDribbleSkill = row->baseDribbleSkill, basePhysic = row->basePhysic;
}

int PlayerProps::Level() const { return progressData->absLevel; }

bool PlayerProps::HasPerk(PlayerPerks perk) const { return std::ranges::find(perks, perk) != perks.end(); }

// Half of a skill is given, the other half grows with the level, quickly at first.
static float Skill(float base, int absLevel) {
    // The logarithm of 0 is minus infinity, so levels below 1 end here.
    if (absLevel < 1) return 0;
    // At level 1 the logarithm is 0, so a base of 0.6 gives 0.3. Where it equals C::log54 the same
    // base gives (0.6 + 1) * 0.5 = 0.8.
    return Clamp01((base + std::log10(static_cast<float>(absLevel)) / C::log54) * 0.5f);
}

// The share is relative to the skill: 0.5 with a share of 0.2 becomes 0.6, and 0.9 stops at 1.
static float Raised(float skill, bool hasPerk, float share) { return hasPerk ? Clamp01(skill + skill * share) : skill; }

float PlayerProps::GetSpeedN(int absLevel) const { return Skill(baseSpeed, absLevel); }

float PlayerProps::GetShootForceN(int absLevel) const {
    return Raised(Skill(baseShoot, absLevel), HasPerk(PlayerPerks::SuperShooter), C::ForceShootBonus);
}

float PlayerProps::GetShootPrecisionN(int absLevel) const {
    return Raised(Skill(baseShootPrecision, absLevel), HasPerk(PlayerPerks::SharpShooter), C::PrecisionPerkBonus);
}

float PlayerProps::GetDribblingSkillN(int absLevel) const {
    // This constant is a factor, unlike the other bonuses, so 1 is taken off to get the share: a
    // factor of 1.2 would add 0.2 of the skill.
    return Raised(Skill(baseDribbleSkill, absLevel), HasPerk(PlayerPerks::Dribbler), C::DribblingSpecialistBonus - 1);
}

float PlayerProps::GetDefenseSkillN(int absLevel) const {
    return Raised(Skill(baseDefense, absLevel), HasPerk(PlayerPerks::Tackler), C::TacklerBonus);
}

float PlayerProps::GetPhysicSkillN(int absLevel) const { return Skill(basePhysic, absLevel); }

float PlayerProps::GetPenaltyShootSkillLevelNorm() const {
    // Starts from the plain skill, so SharpShooter does not count for penalties.
    return Raised(Skill(baseShootPrecision, Level()), HasPerk(PlayerPerks::PenaltyShooter), C::PenaltyShootBonus);
}

// Keepers are rated by the defense base, without the Tackler bonus that GetDefenseSkillN would
// add.
float PlayerProps::GetGoalKeeperSkillNorm() const { return Skill(baseDefense, Level()); }

float PlayerProps::GetGoalKeeperPenaltySkillNorm() const {
    return Raised(Skill(baseDefense, Level()), HasPerk(PlayerPerks::gkPenaltySpecialist), C::PenaltySpecialistBonus);
}

float PlayerProps::GetSpeed() const {
    // The Speeder bonus enters here and not in GetSpeedN, so the speed with the ball does not get
    // it.
    return Lerp(C::MinSpeed, C::MaxSpeed, Raised(GetSpeedN(), HasPerk(PlayerPerks::Speeder), C::SpeedPerkBonus));
}

float PlayerProps::GetSpeedWithBall() const {
    // With the perk he keeps the limits that apply without the ball.
    return HasPerk(PlayerPerks::PossessionSprinter) ? Lerp(C::MinSpeed, C::MaxSpeed, GetSpeedN())
                                                    : Lerp(C::MinSpeedWithBall, C::MaxSpeedWithBall, GetSpeedN());
}

float PlayerProps::GetSprintSpeedMultiplier() const {
    return Lerp(C::MinSprintSpeedMultiplier, C::MaxSprintSpeedMultiplier,
                Raised(GetPhysicSkillN(), HasPerk(PlayerPerks::Sprinter), C::SprintPerkBonus));
}

float PlayerProps::GetShootForce(float forceNormalized) const { return Lerp(C::MinShootForce, C::MaxShootForce, forceNormalized); }

float PlayerProps::GetShootPrecision() const { return Lerp(C::MinShootPrecision, C::MaxShootPrecision, GetShootPrecisionN()); }

float PlayerProps::GetDefenseSkillChance() const { return Lerp(C::MinTackleDefenseChance, C::MaxTackleDefenseChance, GetDefenseSkillN()); }

float PlayerProps::GetAttemptStealRecoverTime() const {
    // The worst time comes first, so more skill moves the result towards the best. Two perks can
    // stack, as GetDefenseSkillN already holds the Tackler bonus: 0.5 with shares of 0.1 and 0.2
    // becomes 0.55, then 0.66.
    return Lerp(C::WorstAttemptStealRecoverTime, C::BestAttemptStealRecoverTime,
                Raised(GetDefenseSkillN(), HasPerk(PlayerPerks::TackleRecovery), C::FastRecoverBonus));
}

int PlayerProps::GetGoalKeeperPenaltyIntuitionLevel() const {
    if (playerType != PlayerType::Gk) return 1;
    return HasPerk(PlayerPerks::gkPenaltySpecialist) ? 3 : 2;
}

float PlayerProps::GetGoalKeeperCatchBallProb() const { return HasPerk(PlayerPerks::gkCatcher) ? 1 : C::DefCatchProb; }

void PlayerProps::InitStamina() {
    progressData->matchStamina = progressData->GetStamina();
    // Lifts the ceiling that the sprints of an earlier match may have lowered.
    currentStaminaMaxRecovery = 1;
}

void PlayerProps::UpdateStaminaDuringMatch(bool isRunning, bool isSprinting) {
    // During a tutorial stamina neither falls nor recovers here.
    if (TutorialManager::IsAnyActive()) return;
    using G = GameConstants;
    const float dt = engine::Clock::Delta();
    const float physic = Raised(GetPhysicSkillN(), HasPerk(PlayerPerks::HighEndurance), C::SuperStaminaBonus);
    // Recovery is the default; sprinting or running replaces it, so a frame either gains or loses.
    float change = dt * Lerp(G::MinStaminaIncPerSecond, G::MaxStaminaIncPerSecond, physic);
    if (isSprinting) {
        const float lost = dt * Lerp(G::MinStaminaMatchDecPerSecond, G::MaxStaminaMatchDecPerSecond, physic);
        // Sprinting also lowers the ceiling, and only InitStamina raises it again. Once 0.2 has
        // been lost this way, rest brings him back to 0.8 at most.
        currentStaminaMaxRecovery = Clamp01(currentStaminaMaxRecovery - lost);
        change = -dt * Lerp(G::MinStaminaSprintDecPerSecond, G::MaxStaminaSprintDecPerSecond, physic);
    } else if (isRunning) {
        change = -dt * Lerp(G::MinStaminaRunDecPerSecond, G::MaxStaminaRunDecPerSecond, physic);
    }
    // The floor lies far below 0, so whoever runs on when empty builds up a debt that rest must
    // first make good.
    progressData->matchStamina = engine::Clamp(progressData->matchStamina + change, -1000.0f, currentStaminaMaxRecovery);
}

// Strictly more than the cost is needed; having exactly the cost is not enough.
bool PlayerProps::HasEnoughStaminaToDribble() const { return progressData->matchStamina > C::DribbleStaminaCost; }

bool PlayerProps::HasEnoughStaminaToTackle() const { return progressData->matchStamina > C::TackleStaminaCost; }

// Never below 0.
static void Spend(float& stamina, float cost) { stamina = engine::Clamp(stamina - cost, 0.0f, std::max(stamina, 0.0f)); }

void PlayerProps::UpdateStaminaByDribbling() { Spend(progressData->matchStamina, C::DribbleStaminaCost); }

void PlayerProps::UpdateStaminaByTackle() { Spend(progressData->matchStamina, C::TackleStaminaCost); }

}   // namespace korvanta
