#include "game/progress/progress_manager.h"

#include "game/career/tournament_master_lists.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/storage/local_storage.h"

namespace korvanta {

void ProgressManager::SetUserXpProgress(float prevXpPercentage, float newXpPercentage, bool levelUp) {
    previousUserXpPercentage = prevXpPercentage, newUserXpPercentage = newXpPercentage;
    userJustLevelUp = levelUp;
    userXpChange = levelUp || prevXpPercentage < newXpPercentage;
}

void ProgressManager::SetMissionPointProgress(int prevMissionPointPercentage, int newMissionPointPercentage) {
    previousMissionPoints = prevMissionPointPercentage, newMissionPoints = newMissionPointPercentage;
    missionPointChange = prevMissionPointPercentage < newMissionPointPercentage;
}

std::shared_ptr<TournamentsProgressData> ProgressManager::GetTournamentProgress(std::string_view tournamentId) {
    const auto& users = UserDataManager::Instance();
    if (auto known = users.GetTournamentProgress(tournamentId)) return known;
    return users.UserDataInfo()->tournamentsProgress.emplace_back(std::make_shared<TournamentsProgressData>(std::string(tournamentId)));
}

void ProgressManager::UnlockTournament(std::string_view tournamentId) {
    const auto cup = GetTournamentProgress(tournamentId);
    UserDataManager::Instance().UserDataInfo()->lastTournamentUnlocked = std::string(tournamentId);
    cup->UnlockTournament();
}

void ProgressManager::ResetTournamentsProgress() {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    profile->tournamentsProgress.clear();
    profile->currentTournamentPlayedIndex = -1;
    const auto& cups = TournamentMasterList::Instance().Entries();
    for (const auto& cup : cups) profile->tournamentsProgress.push_back(std::make_shared<TournamentsProgressData>(cup->Id));
    if (cups.empty()) return Log::Error("[ProgressManager]. tournamentsList Count: {0}", 0);
    LocalStorage::Instance().SetInt(TOURNAMENT_TRANSITION_KEY_PREFIX + cups.front()->Id, 1);
    UnlockTournament(cups.front()->Id);
}

}   // namespace korvanta
