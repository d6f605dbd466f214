#include "game/progress/missions/manager_actions_tracker.h"

#include <algorithm>
#include <cstdlib>

#include "game/app/tutorials/tutorial_manager.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/missions/held_missions.h"
#include "game/progress/missions/mission_checker.h"
#include "game/progress/missions/mission_master_lists.h"
#include "game/progress/missions/missions_notifications_manager.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

// --- what is told ---

void ManagerActionsTracker::TrackTeamSubstitution() { OnManagerAction(MissionActionTypes::TEAM_SUBSTITUTION, {}); }
void ManagerActionsTracker::TrackOpenBoosterPack(BoosterPackType boosterPackType) {
    OnManagerAction(MissionActionTypes::OPEN_BOOSTER_PACK, {.boosterPackType = boosterPackType});
}
void ManagerActionsTracker::TrackMiniGameScore(MiniGameType miniGameType, int score) {
    OnManagerAction(MissionActionTypes::MINI_GAME_SCORE, {.amount = score, .miniGameType = miniGameType});
}
void ManagerActionsTracker::TrackSacrificePlayerMission(int amount) {
    OnManagerAction(MissionActionTypes::SACRIFICE_PLAYER, {.amount = amount});
}
void ManagerActionsTracker::TrackPlayerMission(MissionActionTypes missionActionType, const PlayerDataProps& playerData) {
    OnManagerAction(missionActionType, {.playerData = &playerData});
}
void ManagerActionsTracker::TrackSoftCurrency(int amount) {
    OnManagerAction(amount >= 1 ? MissionActionTypes::GAIN_COINS : MissionActionTypes::SPEND_COINS, {.amount = std::abs(amount)});
}
void ManagerActionsTracker::TrackFillMissionBar() { OnManagerAction(MissionActionTypes::FILL_MISSIONS_METER, {}); }

// --- what counts ---

// What counted behind these is announced when the player has left them.
static bool IsInMatch() {
    auto* ui = NorlUIManager::IfAny();
    return ui &&
           std::ranges::any_of(std::array{"HUD", "VictoryScreen", "ResultScreen"}, [ui](const char* gui) { return ui->GetActiveGUI(gui); });
}

void ManagerActionsTracker::OnManagerAction(MissionActionTypes missionActionType, const ManagerActionData& managerActionData) {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    if (!profile || TutorialManager::IsAnyActive()) return;
    for (const auto& mission : profile->missionsData) {
        if (mission->missionType == MissionType::MATCH_MISSION) continue;
        const auto entry = MissionChecker::FindEntry(*mission);
        if (entry && entry->actionType == missionActionType) MissionChecker::CheckMissionOnManager(*mission, *entry, managerActionData);
    }
    SaveDailyMissionsAndChallengesProgress(*profile);
    if (!IsInMatch()) MissionsNotificationsManager::Instance().ShowNotifications(false);
}

}   // namespace korvanta
