#include "game/data/save/profile_records.h"

#include "engine/base/random.h"
#include "engine/base/text.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/cheats.h"
#include "game/data/net/date_time_manager.h"
#include "game/progress/missions/mission_master_lists.h"

namespace korvanta {

// --- cups ---

static int RivalsOf(const TournamentsProgressData& cup) { return TournamentsTeamsMasterList::Instance().GetRivalsCount(cup.tournamentId); }

void TournamentsProgressData::SetMatchResult(int matchIndex, int userGoals, int rivalGoals) {
    const MatchResult result{userGoals, rivalGoals};
    const auto index = static_cast<std::size_t>(matchIndex);
    if (index < matchResults.size()) matchResults[index] = result;
    else matchResults.push_back(result);
    if (userGoals > rivalGoals && !tournamentCompleted && matchIndex == lastMatchUnlocked) UnlockNextMatch();
}

void TournamentsProgressData::UnlockNextMatch() {
    if (lastMatchUnlocked < RivalsOf(*this) - 1) {
        ++lastMatchUnlocked;
        return;
    }
    tournamentCompleted = true;
    UnlockNextDifficultyLevel();
}

void TournamentsProgressData::UnlockNextDifficultyLevel() {
    if (currentDifficultyLevel == highestDifficultyLevel && highestDifficultyLevel <= 2)
        highestDifficultyLevel = currentDifficultyLevel + 1;
}

void TournamentsProgressData::UnlockTournament() {
    tournamentUnlocked = true;
    lastMatchUnlocked = 0;
}

void TournamentsProgressData::ResetAllMatchs() {
    lastMatchUnlocked = 0;
    matchResults = {};
    tournamentCompleted = false;
}

void TournamentsProgressData::UnlockAllMatchs() {
    if (Cheats::IsCheatsOn()) lastMatchUnlocked = RivalsOf(*this) - 1;
}

// --- missions ---

MissionProgressData::MissionProgressData(const MatchMissionsEntry& missionEntry)
    : missionType(MissionType::MATCH_MISSION), entryId(missionEntry.Id) {
    CalculateTotalProgress(missionEntry.restrictions[0]);
}
MissionProgressData::MissionProgressData(const DailyMissionsEntry& missionEntry)
    : missionType(MissionType::DAILY_MISSION), entryId(missionEntry.Id) {
    CalculateTotalProgress(missionEntry.restrictions[0]);
}
MissionProgressData::MissionProgressData(const ChallengesEntry& missionEntry)
    : missionType(MissionType::CHALLENGE), entryId(missionEntry.Id) {
    CalculateTotalProgress(missionEntry.restrictions[0]);
}

void MissionProgressData::CalculateTotalProgress(const MissionRestriction& firstRestriction) {
    if (firstRestriction.type == MissionRestrictionTypes::AMOUNT)
        progressRequired = static_cast<std::int32_t>(ParseInteger(firstRestriction.value).value_or(0));
    else progressRequired = 1;
}

// --- offers ---

ScoutingItem::ScoutingItem(std::string playerId, int minXP, int maxXP)
    : playerId(std::move(playerId)), absXP(Random::Range(minXP, maxXP)) {}

PackDailyGift::PackDailyGift(int days, int amount) : daysLeft(days), dailyAmount(amount), lastGiftTime(GameNow().Ticks()) {}

}   // namespace korvanta
