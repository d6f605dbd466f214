#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "game/core/engine.h"
#include "game/data/save/saved.h"
#include "game/progress/vocabulary.h"

// The small records that lie in lists of the profile.
namespace korvanta {

class ChallengesEntry;
class DailyMissionsEntry;
class MatchMissionsEntry;
struct MissionRestriction;

struct MatchResult {
    static void Describe(Fields<MatchResult>& f);
    std::int32_t userGoals = 0, rivalGoals = 0;
};

// Progress in one cup.
class TournamentsProgressData {
public:
    static void Describe(Fields<TournamentsProgressData>& f);
    explicit TournamentsProgressData(std::string tournamentId = {}) : tournamentId(std::move(tournamentId)) {}

    void SetMatchResult(int matchIndex, int userGoals, int rivalGoals);   // one past the stored results goes to their end
    void UnlockNextMatch();                                               // after the last one the cup is completed
    void UnlockNextDifficultyLevel();
    void UnlockTournament();
    void ResetAllMatchs();
    void UnlockAllMatchs();   // for developers

    SavedText tournamentId;
    std::int32_t lastMatchUnlocked = 0;
    bool tournamentUnlocked = false, tournamentCompleted = false;
    std::int32_t currentDifficultyLevel = 0, highestDifficultyLevel = 0;
    SavedList<MatchResult> matchResults;
};

// Progress of one match mission, daily mission or challenge that the player holds.
class MissionProgressData {
public:
    MissionProgressData() = default;
    explicit MissionProgressData(const MatchMissionsEntry& missionEntry);
    explicit MissionProgressData(const DailyMissionsEntry& missionEntry);
    explicit MissionProgressData(const ChallengesEntry& missionEntry);
    void CalculateTotalProgress(const MissionRestriction& firstRestriction);

    MissionType missionType = MissionType::MATCH_MISSION;
    SavedText entryId = SavedText::Absent();   // its catalog row
    std::int32_t previusProgress = 0;          // banked before the current match or action
    std::int32_t progress = 0;
    bool completed = false, claimed = false;
    std::int32_t progressRequired = -1;
    std::int32_t lastMilestone = -1;   // announced last; of this run alone
};

// One player on offer by the scouts.
class ScoutingItem {
public:
    static void Describe(Fields<ScoutingItem>& f);
    ScoutingItem() = default;
    ScoutingItem(std::string playerId, int minXP, int maxXP);   // with experience below the maximum

    SavedText playerId = SavedText::Absent();
    std::int32_t absXP = 0;
};

// Gems that a bought offer pays day by day.
class PackDailyGift {
public:
    static void Describe(Fields<PackDailyGift>& f);
    PackDailyGift() = default;
    PackDailyGift(int days, int amount);   // from now on

    std::int32_t daysLeft = 0, dailyAmount = 0;
    std::int64_t lastGiftTime = 0;   // of the last payment, or the purchase
};

// When a game was last played on one of its player's devices, by the clock of that device.
struct DeviceMark {
    std::int64_t device = 0, played = 0;
};

}   // namespace korvanta
