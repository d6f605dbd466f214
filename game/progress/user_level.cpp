/*
 * Moves the user through the levels by absolute experience, a total that is not set back at a
 * level-up. AddXP raises the total, unlocks what a new level opens and hands the progress before
 * and after to ProgressManager. The percentage is the relative experience divided by what the
 * present level requires.
 */
#include "game/progress/user_level.h"

#include "game/core/cheats.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/catalog/user_level_progress.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/missions/held_missions.h"
#include "game/progress/progress_manager.h"
#include "game/progress/user_unlocks_data.h"

namespace korvanta {

static const UserLevelProgressEntry& LevelRow(int level) { return UserLevelProgressMasterList::Instance().GetLevel(level); }

void AddXP(UserDataInfo& profile, int xpAmount) {
    if (profile.userLevel >= GameConstants::maxUserLevel) return;
    const float before = GetXpPercentage(profile);
    profile.absUserXP += xpAmount;
    const int required = LevelRow(profile.userLevel).RequiredAbsXP;   // 0 where the table is damaged
    // With 100 required and 90 held, 15 more make 105 and the level rises. If the total reaches a
    // further level too, that one waits for the next call.
    const bool levelUp = required > 0 && profile.absUserXP >= required;
    if (levelUp) {
        ++profile.userLevel;
        UserUnlocksData::Instance().UnlockFeaturesByLevel(profile.userLevel);
        CheckNewChallenge(profile);
    }
    // The first value belongs to the old level, the second to the new one if the level rose;
    // levelUp tells the two cases apart.
    ProgressManager::Instance().SetUserXpProgress(before, GetXpPercentage(profile), levelUp);
}

float GetRelativeXP(const UserDataInfo& profile) {
    return static_cast<float>(UserLevelProgressMasterList::Instance().GetRelativeXP(profile.userLevel, profile.absUserXP));
}
float GetReqRelativeXPForLevelUp(const UserDataInfo& profile) { return static_cast<float>(LevelRow(profile.userLevel).RequiredRelativeXP); }
float GetReqRelativeXPForPreviousLevelUp(const UserDataInfo& profile) {
    return static_cast<float>(LevelRow(profile.userLevel - 1).RequiredRelativeXP);
}
float GetXpPercentage(const UserDataInfo& profile) { return GetRelativeXP(profile) / GetReqRelativeXPForLevelUp(profile); }

void CheckLevelCap(UserDataInfo& profile) {
    if (profile.userLevel <= GameConstants::maxUserLevel) return;
    profile.userLevel = GameConstants::maxUserLevel;
    // The total comes down to the figure of the top level, so that it fits the lowered level.
    profile.absUserXP = LevelRow(profile.userLevel).RequiredAbsXP;
}

void ResetLevel(UserDataInfo& profile) { profile.userLevel = 1, profile.absUserXP = 0; }

void AddXpToLevelUp(UserDataInfo& profile) {
    // Goes 10 beyond the threshold: with 1000 required and 940 held this adds 70.
    if (Cheats::IsCheatsOn()) AddXP(profile, LevelRow(profile.userLevel).RequiredAbsXP - profile.absUserXP + 10);
}

}   // namespace korvanta
