#include "game/progress/missions/daily_missions_manager.h"

#include <algorithm>

#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/missions/challenges_manager.h"
#include "game/progress/missions/held_missions.h"
#include "game/progress/missions/mission_checker.h"
#include "game/progress/missions/mission_master_lists.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/progress/user_level.h"
#include "game/store/wallet.h"

namespace korvanta {

static bool IsDaily(const std::shared_ptr<MissionProgressData>& mission) { return mission->missionType == MissionType::DAILY_MISSION; }

// --- the day's three ---

void DailyMissionsManager::LoadDailyMissions() {
    FollowMissionTables(Profile());
    // They stay a second longer than the countdown shows.
    const auto age = DateTimeManager::Instance()->SecondsSince(Profile().missionAssignTimestamp);
    if (HasDailyMissions(Profile()) && age <= DAILY_MISSION_ACTIVE_TIME) return;
    ClearDailyMissions();
    SetNewDailyMissions();
}

void DailyMissionsManager::ClearDailyMissions() {
    std::erase_if(Profile().missionsData,
                  [](const auto& mission) { return IsDaily(mission) && (!mission->completed || mission->claimed); });
}

// Without those that the player holds.
static auto Draw() {
    std::vector<std::string> held;
    for (const auto& mission : Profile().missionsData)
        if (IsDaily(mission)) held.push_back(mission->entryId);
    return DailyMissionsMasterList::Instance().GetThreeRandomMissionsForLevel(Profile().userLevel, held);
}

static void Assign(const std::vector<std::shared_ptr<DailyMissionsEntry>>& rows) {
    for (const auto& row : rows) Profile().missionsData.push_back(std::make_shared<MissionProgressData>(*row));
    Profile().missionAssignTimestamp = GameNow().Ticks();
}

void DailyMissionsManager::SetNewDailyMissions() { Assign(Draw()); }

bool DailyMissionsManager::HasRoomForNewMissions() const { return GetMissionsReadyToClaim() == 0; }

bool DailyMissionsManager::BuyNewMissions() {
    const auto others = HasRoomForNewMissions() ? Draw() : decltype(Draw())();   // also than those that go
    if (others.size() < A_DAY || !Pay(Profile(), {.gems = GameConstants::refreshMissionsCost})) return false;
    ClearDailyMissions();
    Assign(others);
    return true;
}

void DailyMissionsManager::CheckMissions() {
    for (const auto& mission : Profile().missionsData)
        if (IsDaily(mission) && !mission->completed) MissionChecker::CheckMissionOnMatch(*mission);
}

void DailyMissionsManager::CompleteDailyMissions() {
    for (const auto& mission : Profile().missionsData)
        if (IsDaily(mission)) mission->completed = true, mission->claimed = false;
}

int DailyMissionsManager::GetMissionsReadyToClaim() const {
    return static_cast<int>(std::ranges::count_if(
        Profile().missionsData, [](const auto& mission) { return IsDaily(mission) && mission->completed && !mission->claimed; }));
}

// --- claiming ---

bool DailyMissionsManager::ClaimMission(std::string_view id) {
    UserDataInfo& profile = Profile();
    const auto mission = GetMissionProgressData(profile, id);
    if (!mission || !mission->completed || mission->claimed) return false;
    const auto row = std::dynamic_pointer_cast<const LevelMissionEntry>(MissionChecker::FindEntry(*mission));
    if (!row || IsPackReady()) return false;   // its points would be lost
    mission->claimed = true;                   // first: what follows tells others, who may ask again
    AddMissionPoint(profile, row->missionPoints);
    AddXP(profile, row->xp);
    auto& held = profile.missionsData;
    const auto place = std::ranges::find(held, mission);
    if (mission->missionType == MissionType::CHALLENGE) {
        held.erase(place);
        profile.challengesCompleted.push_back(row->Id);
        ChallengesManager::Instance().SetNewChallenge();
    } else TryDeleteDailyMission(profile, static_cast<int>(place - held.begin()));
    return true;
}

bool DailyMissionsManager::IsPackReady() const { return Profile().missionGlobalProgress >= GLOBAL_POINTS; }

bool DailyMissionsManager::ClaimMeter() {
    if (!IsPackReady()) return false;
    Profile().missionGlobalProgress = 0;
    RewardsDataManager::Instance().OpenBoosterPack(BoosterPackType::Gold, false);
    return true;
}

}   // namespace korvanta
