/*
 * Keeps one player card: its look, its quality and level, and its condition. Level and experience
 * are absolute figures measured against PlayerLevelProgressMasterList, and what is gained is
 * reported to ManagerActionsTracker for missions. Injury, suspension and training are stored as a
 * start and a duration, stamina as a value and its time, so nothing has to tick: each query works
 * out the present state from the clock.
 */
#include "game/squad/cards/player_data_props.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/base/maths.h"
#include "engine/scene/value_types.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/net/date_time_manager.h"
#include "game/identity/players/player_appearance.h"
#include "game/match/flow/injuries_master_list.h"
#include "game/progress/missions/manager_actions_tracker.h"
#include "game/squad/cards/player_level_progress.h"
#include "game/squad/cards/player_properties.h"

namespace korvanta {

static PlayerLevelProgressMasterList& Levels() { return PlayerLevelProgressMasterList::Instance(); }
// The clock gets a reference to the stored start and may write through it, so pass the field
// itself and not a copy.
static std::int64_t SecondsSince(std::int64_t& start) { return DateTimeManager::Instance()->SecondsSince(start); }

// previousAbsLevel, justLeveledUp and xpAdded are not listed. A card that has been read therefore
// has the previousAbsLevel that ResetXP gave it in the constructor, until AddXP or
// ClearJustLeveledUpFlag sets it.
void PlayerDataProps::Describe(Fields<PlayerDataProps>& f) {
    using P = PlayerDataProps;
    f("playerId", &P::playerId), f("appearanceId", &P::appearanceId);
    f("quality", &P::quality), f("playerType", &P::playerType);
    f("previousQualityLevel", &P::previousQualityLevel), f("absLevel", &P::absLevel), f("absXP", &P::absXP);
    f("stamina", &P::stamina), f("matchStamina", &P::matchStamina), f("staminaUpdateTimeStampTicks", &P::staminaUpdateTimeStampTicks);
    f("injuryType", &P::injuryType), f("injureStartTimeTicks", &P::injureStartTimeTicks),
        f("injureDurationInSeconds", &P::injureDurationInSeconds);
    f("suspensionStartTimeTicks", &P::suspensionStartTimeTicks), f("suspensionDurationInSeconds", &P::suspensionDurationInSeconds);
    f("workingoutStartTimeTicks", &P::workingoutStartTimeTicks), f("workingoutDurationInSeconds", &P::workingoutDurationInSeconds);
    f("isWorkingOut", &P::isWorkingOut), f("workingOutXPApplied", &P::workingOutXPApplied);
    f("customizations", &P::customizations);
}

void PlayerCustomization::Describe(Fields<PlayerCustomization>& f) {
    f("id", &PlayerCustomization::id), f("value", &PlayerCustomization::value);
}

std::shared_ptr<PlayerDataProps> PlayerDataProps::FromJson(const Json& json) {
    // The constructor needs both ids to look up the definition and set the starting values; the
    // stored fields are read over them afterwards.
    auto card = std::make_shared<PlayerDataProps>(json["playerId"].AsText(), json["appearanceId"].AsText());
    engine::FromJson(*card, json);
    return card;
}

PlayerDataProps::PlayerDataProps(std::string player, std::string appearance)
    : playerId(std::move(player)), appearanceId(std::move(appearance)) {
    // Quality has to be known before ResetXP, which looks up the base level by it. An unknown
    // player keeps the default quality and type.
    if (LoadPlayerPropertiesDef()) {
        quality = propertiesDefinition->playerQuality;
        playerType = propertiesDefinition->playerType;
    }
    ResetXP();
    // Called for its effect: it fills appearanceDefinition.
    AppearanceDefinition();
}

// --- look ---

void PlayerDataProps::InitDefinition(const std::shared_ptr<PlayerAppearance>& templateDefinition) {
    // A clone, so that a change to this card's look does not reach the template that others use.
    if (templateDefinition) appearanceDefinition = templateDefinition->GetClone();
}

std::shared_ptr<PlayerAppearance> PlayerDataProps::AppearanceDefinition() {
    // A look that was not found is not remembered as missing, so each later call searches again.
    if (!appearanceDefinition) InitDefinition(PlayerAppearanceMasterList::Instance().GetPlayerAppearanceDefinitionFromId(appearanceId));
    return appearanceDefinition;
}

const std::shared_ptr<PlayerPropertiesEntry>& PlayerDataProps::LoadPlayerPropertiesDef() {
    return propertiesDefinition = PlayerPropertiesMasterList::Instance().GetEntryById(playerId);
}

std::string PlayerDataProps::GetName() const { return propertiesDefinition ? propertiesDefinition->playerName : "Nonamed"; }

// --- level ---

int PlayerDataProps::GetQualityLevel(PlayerQuality quality, int level) {
    // The offsets are read only after the maximum levels have been set. An offset turns an
    // absolute level into one within the quality: with an offset of 4, absolute level 7 is level
    // 3.
    if (!Levels().HasMaximumLevels()) Levels().SetMaximumLevels();
    const auto& offsets = Levels().qualityLevelDiff;
    if (static_cast<std::size_t>(quality) < offsets.size()) return level - offsets[static_cast<std::size_t>(quality)];
    Log::Error("GetQualityLevel error. Index out of range. qualityLevelDiff.Length: {0} quality: {1}", offsets.size(),
               static_cast<int>(quality));
    return 1;
}

int PlayerDataProps::GetPreviousQualityLevel() const {
    // Here at() throws for a quality without an offset, where GetQualityLevel logs an error and
    // returns 1.
    return previousAbsLevel - Levels().qualityLevelDiff.at(static_cast<std::size_t>(quality));
}
bool PlayerDataProps::WouldReachedMaxLevel(int newAbsLevel) const { return newAbsLevel == Levels().GetMaxAbsLevelForQuality(quality); }

float PlayerDataProps::LevelXPNorm(PlayerQuality quality, int absLevel, int absXP) {
    const int base = Levels().GetBaseAbsXPForLevel(quality, absLevel), required = Levels().GetRequiredAbsXPForLevel(quality, absLevel);
    // With a base of 100 and 200 required, 150 gives 0.5. The test keeps a level without a span
    // from dividing by zero. The result is not clamped: experience below the base gives a negative
    // share.
    return base < required ? static_cast<float>(absXP - base) / static_cast<float>(required - base) : 0;
}

float PlayerDataProps::GetLevelXPNorm(PlayerQuality quality, int absLevel, int absXP) {
    const float value = LevelXPNorm(quality, absLevel, absXP);
    Log::Info("absLevel: {0} absXP: {1} baseAbsXPForLevel: {2} amountRequiredForNextLevel: {3} value: {4}", absLevel, absXP,
              Levels().GetBaseAbsXPForLevel(quality, absLevel), Levels().GetRequiredAbsXPForLevel(quality, absLevel), value);
    return value;
}

static void Report(MissionActionTypes action, const PlayerDataProps& card) {
    ManagerActionsTracker::Instance().TrackPlayerMission(action, card);
}

static void ReportLevelUp(const PlayerDataProps& card) {
    Report(MissionActionTypes::LEVEL_UP_PLAYER, card);
    Report(MissionActionTypes::REACH_PLAYER_LEVEL, card);
}

bool PlayerDataProps::AddXP(int xp) {
    // These are set before the early return, so that after a refused call they speak of this call
    // and not of the one before.
    justLeveledUp = false;
    previousQualityLevel = GetQualityLevel();
    previousAbsLevel = absLevel;
    xpAdded = xp != 0 && !HasReachedMaxLevel();
    if (!xpAdded) return false;

    const int required = Levels().GetRequiredAbsXPForLevel(quality, absLevel);
    // Taken before the experience is added; it is the point from which progress can be shown.
    lastXpPercentage = GetLevelXPNorm();
    absXP += xp;
    // With 200 required, 190 held and 30 added the total is 220 and the level rises by one, no
    // matter how large the gain. True means that experience was added; whether the level rose is
    // in justLeveledUp.
    if (required < 0 || absXP < required) return true;   // a damaged table has no levels
    ++absLevel;
    justLeveledUp = true;
    if (HasReachedMaxLevel()) {
        // At the top level the surplus is dropped and the total set to that level's figure; later
        // calls are refused above.
        absXP = Levels().GetRequiredAbsXPForLevel(quality, absLevel);
        Report(MissionActionTypes::MAXIMIZE_PLAYER, *this);
    }
    ReportLevelUp(*this);
    return true;
}

void PlayerDataProps::SetUpgradeData(int newAbsLevel, int newAbsXP) {
    // Must come before absLevel changes, as GetQualityLevel reads it.
    previousQualityLevel = GetQualityLevel();
    const bool changed = newAbsLevel != absLevel;
    absLevel = newAbsLevel, absXP = newAbsXP;
    if (changed) ReportLevelUp(*this);
    // Depends on the level reached and not on a change, so a card already at its maximum reports
    // this at each call.
    if (HasReachedMaxLevel()) Report(MissionActionTypes::MAXIMIZE_PLAYER, *this);
}

void PlayerDataProps::ResetXP() {
    // Quality gives the level, and the level gives the experience, so the order matters.
    absLevel = previousAbsLevel = Levels().GetBaseAbsLevelForQuality(quality);
    absXP = Levels().GetBaseAbsXPForLevel(quality, absLevel);
}

void PlayerDataProps::Evolve() {
    // Raises the quality alone; level and experience stay as they are, and a mythical card does
    // not change.
    if (quality < PlayerQuality::MYTHICAL) quality = static_cast<PlayerQuality>(static_cast<int>(quality) + 1);
}

void PlayerDataProps::RaiseRival(int levels, bool evolves) {
    // A rival gets its own npcAbsLevel on top. If common ended at 15 and rare at 24, a common card
    // at 10 raised by 8 would come to 18 and evolve once, to rare.
    absLevel += levels + (propertiesDefinition ? propertiesDefinition->npcAbsLevel : 0);
    while (evolves && quality < PlayerQuality::MYTHICAL && absLevel > Levels().GetMaxAbsLevelForQuality(quality)) Evolve();
    // Looked up last, because it depends on the quality after evolving.
    absXP = Levels().GetRequiredAbsXPForLevel(quality, absLevel);
}

void PlayerDataProps::ClearJustLeveledUpFlag() {
    // After this the previous and the present level agree, so the rise is no longer told.
    justLeveledUp = false;
    previousAbsLevel = absLevel;
}

PlayerQuality PlayerDataProps::GetMinQualityFromAbsLevel(int absLevel) {
    // The lowest quality whose range holds the level: 15 is common, 16 rare, 25 epic, 35
    // legendary. Levels below 1 come out as legendary too.
    if (absLevel < 1 || absLevel > 34) return PlayerQuality::LEGENDARY;
    return absLevel <= 15 ? PlayerQuality::COMMON : absLevel <= 24 ? PlayerQuality::RARE : PlayerQuality::EPIC;
}

bool PlayerDataProps::IsValidQualityForAbsLevel(PlayerQuality quality, int absLevel) {
    // The ranges overlap, both ends included: level 12 fits common, rare and epic, but not
    // legendary. Mythical has no range here and fits no level.
    const auto within = [&](int low, int high) { return absLevel >= low && absLevel <= high; };
    switch (quality) {
        case PlayerQuality::COMMON: return within(1, 15);
        case PlayerQuality::RARE: return within(5, 24);
        case PlayerQuality::EPIC: return within(10, 34);
        case PlayerQuality::LEGENDARY: return within(15, 44);
        default: return false;
    }
}

// A mythical card passes for common and mythical alone.
bool PlayerDataProps::IsMinQuality(PlayerQuality q) const {
    if (q <= PlayerQuality::COMMON || q > PlayerQuality::LEGENDARY) return true;
    return quality >= q && quality <= PlayerQuality::LEGENDARY;
}

int PlayerDataProps::GetSellingPrice() const {
    // Mythical cards share the row of the legendary ones.
    const char* row = quality == PlayerQuality::COMMON ? "SellValueCommon"
                      : quality == PlayerQuality::RARE ? "SellValueRare"
                      : quality == PlayerQuality::EPIC ? "SellValueEpic"
                                                       : "SellValueLegendary";
    const auto& constants = GameConstantsMasterList::Instance();
    // A fixed part and a part for each absolute level: with 100 and 10, a card at level 7 sells
    // for 170.
    return constants.GetInt32(row + std::string("Initial"), 0) + constants.GetInt32(row, 0) * absLevel;
}

// --- condition ---

float PlayerDataProps::GetStamina() const {
    // Without a recovery time a card is fully rested at once; this also keeps the division below
    // from a zero.
    if (GameConstants::recoverFullStaminaInSeconds <= 0) return 1;
    const float rate = 1.0f / static_cast<float>(GameConstants::recoverFullStaminaInSeconds);
    // The stored value is that of the time stamp and is not changed here. With 3600 seconds to
    // full, 0.4 stored 900 seconds ago is now 0.65; it stops at 1.
    return Clamp01(stamina + rate * static_cast<float>(SecondsSince(staminaUpdateTimeStampTicks)));
}

void PlayerDataProps::UpdateStaminaValue(float val) {
    // Value and time stamp must change together, or the time that has already been counted would
    // be added again.
    stamina = val;
    staminaUpdateTimeStampTicks = GameNow().Ticks();
}

float PlayerDataProps::GetStaminaRecoveryTimeInSecs() const {
    return (1 - GetStamina()) * static_cast<float>(GameConstants::recoverFullStaminaInSeconds);
}

static float Remaining(std::int32_t duration, std::int64_t& start) {
    // Of 600 seconds, 150 are left after 450; once the time is over it stays at 0.
    return static_cast<float>(std::max<std::int64_t>(duration - SecondsSince(start), 0));
}

void PlayerDataProps::SetInjury(int type) {
    injuryType = type;
    // The table's figure times 60 gives the seconds: 30 becomes 1800. It is fixed by the quality
    // at this moment, so evolving later does not shorten or lengthen the injury.
    injureDurationInSeconds = InjuriesMasterList::Instance().GetDurationByPlayerQuality(type, quality) * 60;
    injureStartTimeTicks = GameNow().Ticks();
}

float PlayerDataProps::GetInjuryRecoveryTimeInSecs() const { return Remaining(injureDurationInSeconds, injureStartTimeTicks); }

bool PlayerDataProps::IsInjured() {
    // Nothing else here ends an injury: the first query with less than a second left clears the
    // type, which is why this method and IsReadyToUse cannot be const.
    if (injuryType > 0 && GetInjuryRecoveryTimeInSecs() < 1) injuryType = 0;
    return injuryType != 0;
}

void PlayerDataProps::SetSuspension(int durationInSecs) {
    suspensionDurationInSeconds = durationInSecs;
    suspensionStartTimeTicks = GameNow().Ticks();
}

float PlayerDataProps::GetSuspensionRecoveryTimeInSecs() const { return Remaining(suspensionDurationInSeconds, suspensionStartTimeTicks); }

void PlayerDataProps::SetWorkingOut(int durationInSecs) {
    // The flag goes back to false, so that the experience of this training counts as not yet
    // given.
    isWorkingOut = true, workingOutXPApplied = false;
    workingoutDurationInSeconds = durationInSecs;
    workingoutStartTimeTicks = GameNow().Ticks();
}

// With a duration of 0 the time left is 0 as well, whatever start is stored.
void PlayerDataProps::ClearWorkingOut() { isWorkingOut = false, workingoutDurationInSeconds = 0; }
float PlayerDataProps::GetWorkingOutRecoveryTimeInSecs() const { return Remaining(workingoutDurationInSeconds, workingoutStartTimeTicks); }

void PlayerDataProps::ApplyWorkingOutXP(int newAbsLevel, int newAbsXP) {
    SetUpgradeData(newAbsLevel, newAbsXP);
    // Marks the experience as given but does not end the training; isWorkingOut stays until
    // ClearWorkingOut.
    workingOutXPApplied = true;
}

// An injury passes with the clock, but training blocks the card until ClearWorkingOut is called,
// even when its time is over.
bool PlayerDataProps::IsReadyToUse() { return !IsLowOnStamina() && !IsInjured() && !IsSuspended() && !isWorkingOut; }

}   // namespace korvanta
