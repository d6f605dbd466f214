#include "game/data/save/user_data_info.h"

#include <algorithm>

#include "engine/base/text.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/mini_json_utils.h"
#include "game/core/string_util.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/catalog/user_level_progress.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/section_codecs.h"
#include "game/progress/challenges_manager.h"
#include "game/progress/manager_actions_tracker.h"
#include "game/progress/progress_manager.h"
#include "game/progress/user_unlocks_data.h"
#include "game/squad/cards/player_properties.h"
#include "game/tools/cheats.h"

namespace korvanta {

// A profile may be older than the table of levels: beyond its ends the nearest row counts.
static const UserLevelProgressEntry& LevelRow(int level) {
    static const UserLevelProgressEntry none;
    const auto& rows = UserLevelProgressMasterList::Instance().Entries();
    if (rows.empty()) return none;
    return *rows[static_cast<std::size_t>(Clamp(level, 1, static_cast<int>(rows.size())) - 1)];
}

UserDataInfo::UserDataInfo(std::int64_t userId, std::string_view socialId, std::string_view socName)
    : userId(userId), userSocId(std::string(socialId)), teamName(socName.empty() ? DEFAULT_TEAM_NAME : std::string(socName)) {
    energyDrinks = GetEnergyMaxForLevelUp();
}

// --- storage ---

bool UserDataInfo::SaveToLocal() {
    return Store(UserDataManager::USERDATA_INFO_BIN, "UserDataInfo", [this] { return UserDataInfoWriter::WriteToStream(*this); });
}

std::shared_ptr<UserDataInfo> UserDataInfo::ReadFromLocal() {
    Log::Info("[UserDataManager] UserDataInfo.ReadFromLocal -----------");
    const auto record = Load(UserDataManager::USERDATA_INFO_BIN, "UserDataInfo");
    return record ? UserDataInfoReader::ReadFromStream(*record) : nullptr;
}

void UserDataInfo::MendLimits() {
    const auto within = [](std::int32_t& index, const auto& list) {
        if (index < -1 || index >= static_cast<std::int32_t>(list.size())) index = -1;
    };
    const auto rows = static_cast<std::int32_t>(UserLevelProgressMasterList::Instance().Entries().size());
    if (rows > 0) userLevel = Clamp(userLevel, 1, rows);   // a table that failed to load costs nobody his level
    missionGlobalProgress = Clamp(missionGlobalProgress, 0, 100);
    lastEnergyDrinksCharge = Clamp(lastEnergyDrinksCharge, -1, DateTime::kMaxTicks);
    if (!xpCans.empty()) xpCans.resize(MAX_XP_CANS);
    if (boosterPackSlots.size() > MAX_BOOSTER_PACK_SLOTS) boosterPackSlots.resize(MAX_BOOSTER_PACK_SLOTS);
    within(slotActive, boosterPackSlots);
    within(currentTournamentPlayedIndex, tournamentsProgress);
    within(lastTournamentPlayedIndex, tournamentsProgress);
    kickToTargetsHighScore.resize(MINI_GAME_DIFFICULTIES);
    kickBallsHighScore.resize(MINI_GAME_DIFFICULTIES);
    workingOutSlots.resize(MAX_WORKING_OUT_SLOTS, SavedText::Absent());
    if (!userSessionData) userSessionData = std::make_shared<UserSessionData>();
    userSessionData->currentRewardIndex = std::max(userSessionData->currentRewardIndex, 0);
}

// --- currencies ---

static void TellCurrencyChanged(UserDataInfo& profile) { Post(EvnCurrencyValueUpdate::notifier, &profile); }

void UserDataInfo::ChangeSoftCurrency(int change, bool) {
    softCurrency += change;
    TellCurrencyChanged(*this);
    ManagerActionsTracker::Instance().TrackSoftCurrency(change);
}

void UserDataInfo::ChangeHardCurrency(int change, bool) {
    hardCurrency += change;
    TellCurrencyChanged(*this);
}

void UserDataInfo::ChangeSoftAndHardCurrency(int softCurrencyChange, int hardCurrencyChange, bool) {
    softCurrency += softCurrencyChange;
    hardCurrency += hardCurrencyChange;
    TellCurrencyChanged(*this);
    ManagerActionsTracker::Instance().TrackSoftCurrency(softCurrencyChange);
}

// --- experience ---

void UserDataInfo::AddXP(int xpAmount) {
    if (userLevel >= GameConstants::maxUserLevel) return;
    const float before = GetXpPercentage();
    absUserXP += xpAmount;
    const bool levelUp = absUserXP >= LevelRow(userLevel).RequiredAbsXP;
    if (levelUp) {
        ++userLevel;
        UserUnlocksData::Instance().UnlockFeaturesByLevel(userLevel);
        CheckNewChallenge();
    }
    ProgressManager::Instance().SetUserXpProgress(before, GetXpPercentage(), levelUp);
}

float UserDataInfo::GetRelativeXP() const {
    return static_cast<float>(UserLevelProgressMasterList::Instance().GetRelativeXP(userLevel, absUserXP));
}
float UserDataInfo::GetReqRelativeXPForLevelUp() const { return static_cast<float>(LevelRow(userLevel).RequiredRelativeXP); }
float UserDataInfo::GetReqRelativeXPForPreviousLevelUp() const { return static_cast<float>(LevelRow(userLevel - 1).RequiredRelativeXP); }
float UserDataInfo::GetXpPercentage() const { return GetRelativeXP() / GetReqRelativeXPForLevelUp(); }
int UserDataInfo::GetEnergyMaxForLevelUp() const { return LevelRow(userLevel).MaxEnergy; }

void UserDataInfo::CheckLevelCap() {
    if (userLevel <= GameConstants::maxUserLevel) return;
    userLevel = GameConstants::maxUserLevel;
    absUserXP = LevelRow(userLevel).RequiredAbsXP;
}

void UserDataInfo::AddXpToLevelUp() {
    if (Cheats::IsCheatsOn()) AddXP(LevelRow(userLevel).RequiredAbsXP - absUserXP + 10);
}

void UserDataInfo::CheckNewChallenge() {
    if (!HasChallenge()) ChallengesManager::Instance().SetNewChallenge();
}

int UserDataInfo::GetXpCanAmount(int index) const {
    return static_cast<std::size_t>(index) < xpCans.size() ? xpCans[static_cast<std::size_t>(index)] : 0;
}

void UserDataInfo::ChangeXPCan(int index, int change) {
    if (xpCans.empty()) xpCans.resize(MAX_XP_CANS);
    if (static_cast<std::size_t>(index) >= xpCans.size()) return Log::Error("No XP CAN for index " + ToText(std::int64_t{index}));
    auto& amount = xpCans[static_cast<std::size_t>(index)];
    amount += change;
    if (change < 0) amount = std::max(amount, 0);
}

// --- packs ---

void UserDataInfo::SetBoosterPackSlotActive(int slotIndex, std::int64_t dateTimeTicks, std::int64_t) {
    slotActive = slotIndex;
    slotActiveStartTime = dateTimeTicks;
}

void UserDataInfo::OnOpenSlot(int slotIndex) {
    boosterPackSlots.erase(boosterPackSlots.begin() + slotIndex);
    RemoveSlotReadyToOpen(slotIndex);
}

void UserDataInfo::ResetAllBoosterPackSlots() {
    boosterPackSlots.clear();
    slotsReadyToOpen = 0;
    ResetBoosterPackSlotActive();
}

// --- the album ---

bool UserDataInfo::HasCard(std::string_view playerId) const { return std::ranges::find(playersCards, playerId) != playersCards.end(); }

void UserDataInfo::AddAllCards() {
    if (!Cheats::IsCheatsOn()) return;
    for (const auto& player : PlayerPropertiesMasterList::Instance().Entries())
        if (MiniJSONUtils::GetInt32(player->playerPropsDic, "CollectablePack", 0) != 0 && !HasCard(player->Id))
            playersCards.push_back(player->Id);
}

void UserDataInfo::RemoveAllCards() {
    if (Cheats::IsCheatsOn()) playersCards.clear();
}

// --- cups ---

void UserDataInfo::SetCurrentTournament(int tournamentIndex, int difficultyLevel) {
    const auto cup = tournamentsProgress.at(static_cast<std::size_t>(tournamentIndex));
    cup->currentDifficultyLevel = difficultyLevel;
    if (currentTournamentPlayedIndex != tournamentIndex || currentTournamentPlayedDifficulty != difficultyLevel) {
        currentTournamentPlayedIndex = lastTournamentPlayedIndex = tournamentIndex;
        currentTournamentPlayedDifficulty = difficultyLevel;
        cup->ResetAllMatchs();
    }
    UserDataManager::Instance().Save(false);
}

void UserDataInfo::LeaveCurrentTournament() {
    if (!IsPlayingATournament()) return;
    tournamentsProgress.at(static_cast<std::size_t>(currentTournamentPlayedIndex))->ResetAllMatchs();
    currentTournamentPlayedIndex = -1;
}

void UserDataInfo::SetLastTournamentUnlocked() {
    if (tournamentsProgress.empty()) return;
    // The first is open whatever its flag says.
    const auto locked =
        std::find_if(tournamentsProgress.begin() + 1, tournamentsProgress.end(), [](const auto& cup) { return !cup->tournamentUnlocked; });
    lastTournamentUnlocked = (*std::prev(locked))->tournamentId;
}

// --- missions ---

void UserDataInfo::AddMissionPoint(int amount) {
    const int before = missionGlobalProgress;
    missionGlobalProgress = Clamp(before + amount, 0, 100);
    ProgressManager::Instance().SetMissionPointProgress(before, missionGlobalProgress);
    if (missionGlobalProgress > 99) ManagerActionsTracker::Instance().TrackFillMissionBar();
}

bool UserDataInfo::HasMission(MissionType type) const {
    return std::ranges::any_of(missionsData, [&](const auto& mission) { return mission->missionType == type; });
}

void UserDataInfo::TryDeleteDailyMission(int index) {
    if (std::ranges::count(missionsData, MissionType::DAILY_MISSION, [](const auto& mission) { return mission->missionType; }) > 3)
        missionsData.erase(missionsData.begin() + index);
}

void UserDataInfo::SaveDailyMissionsAndChallengesProgress() {
    for (const auto& mission : UserDataManager::Instance().UserDataInfo()->missionsData)
        if (mission->missionType != MissionType::MATCH_MISSION) mission->previusProgress = mission->progress;
}

std::shared_ptr<MissionProgressData> UserDataInfo::GetMissionProgressData(std::string_view id) const {
    const auto found =
        std::ranges::find_if(missionsData, [&](const auto& mission) { return StringUtil::Compare(mission->entryId, id) == 0; });
    return found == missionsData.end() ? nullptr : *found;
}

bool UserDataInfo::IsChallengeCompleted(std::string_view id) const {
    return std::ranges::any_of(challengesCompleted, [&](const auto& done) { return StringUtil::Compare(done, id) == 0; });
}

bool UserDataInfo::WasOneTimeRewardClaimed(std::string_view matchId) const {
    return std::ranges::find(oneTimeRewardsClaimed, matchId) != oneTimeRewardsClaimed.end();
}

}   // namespace korvanta
