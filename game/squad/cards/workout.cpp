#include "game/squad/cards/workout.h"

#include <algorithm>

#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_level_progress.h"

namespace korvanta {

int GetWorkoutXP(int treadmill) { return GameConstants::TrainingSlotBaseXP.at(static_cast<std::size_t>(treadmill)) * Profile().userLevel; }

int GetWorkoutPrice(int treadmill) {
    return static_cast<int>(static_cast<float>(GetWorkoutXP(treadmill)) * GameConstants::InstantTrainingCost);
}

// None when he is on no treadmill.
static int TreadmillOf(const PlayerDataProps& card) {
    const auto& runners = Profile().workingOutSlots;
    const auto place = std::ranges::find(runners, card.playerId);
    return place == runners.end() ? -1 : static_cast<int>(place - runners.begin());
}

int GetWorkoutPrice(const PlayerDataProps& card) {
    const int treadmill = TreadmillOf(card);
    return treadmill < 0 || card.HasReachedMaxLevel() ? 0 : GetWorkoutPrice(treadmill);   // else there is nothing to buy
}

// What is beyond the highest level of his quality is lost.
CardLevel GetLevelAfterWorkout(const PlayerDataProps& card, int treadmill) {
    auto& levels = PlayerLevelProgressMasterList::Instance();
    const int absXP = card.absXP + GetWorkoutXP(treadmill), absLevel = levels.GetAbsLevelFromAbsXP(card.quality, absXP);
    return {absLevel, card.WouldReachedMaxLevel(absLevel) ? levels.GetRequiredAbsXPForLevel(card.quality, absLevel) : absXP};
}

void LearnFromWorkout(PlayerDataProps& card) {
    const int treadmill = TreadmillOf(card);
    if (treadmill < 0 || card.workingOutXPApplied) return;
    const CardLevel after = GetLevelAfterWorkout(card, treadmill);
    card.ApplyWorkingOutXP(after.absLevel, after.absXP);
}

void LeaveGym(PlayerDataProps& card) {
    card.ClearWorkingOut();
    if (const int treadmill = TreadmillOf(card); treadmill >= 0) Profile().workingOutSlots[treadmill] = std::string();
}

}   // namespace korvanta
