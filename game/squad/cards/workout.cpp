/*
 * Works out what a workout on a treadmill is worth in experience and gems, and books it on a card.
 * The functions that take only a card first look for its player in the profile's treadmill slots;
 * those given a treadmill number trust it. Ending a workout reads the gain, then teaches the
 * player, then frees his slot, and that order matters.
 */
#include "game/squad/cards/workout.h"

#include <algorithm>

#include "engine/base/text.h"
#include "engine/canvas/text_layout.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_level_progress.h"
#include "game/ui/popups/toast.h"
#include "game/ui/texts/shown_number.h"

namespace korvanta {

// The table is read with at(), which throws for a number outside it. A base of 100 at user level 3
// gives 300.
int GetWorkoutXP(int treadmill) { return GameConstants::TrainingSlotBaseXP.at(static_cast<std::size_t>(treadmill)) * Profile().userLevel; }

// The fraction is cut off: 250 XP at a cost of 0.25 each makes 62.5, so 62.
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

CardLevel GetLevelAfterWorkout(const PlayerDataProps& card, int treadmill) {
    return PlayerLevelProgressMasterList::Instance().GetCardLevel(card.quality, card.absXP + GetWorkoutXP(treadmill));
}

// With a workout of 300, a player whose total would rise by 120 gains 120, and one whose total
// would rise by 500 is still shown 300.
int GetWorkoutGain(const PlayerDataProps& card, int treadmill) {
    return std::min(GetWorkoutXP(treadmill), GetLevelAfterWorkout(card, treadmill).absXP - card.absXP);   // his last level comes as a whole
}

int GetWorkoutGain(const PlayerDataProps& card) {
    const int treadmill = TreadmillOf(card);
    return treadmill < 0 || card.workingOutXPApplied ? 0 : GetWorkoutGain(card, treadmill);
}

void LearnFromWorkout(PlayerDataProps& card) {
    const int treadmill = TreadmillOf(card);
    if (treadmill < 0 || card.workingOutXPApplied) return;
    const CardLevel after = GetLevelAfterWorkout(card, treadmill);
    card.ApplyWorkingOutXP(after.absLevel, after.absXP);
}

void LeaveGym(PlayerDataProps& card) {
    card.ClearWorkingOut();
    // The slot is emptied and not erased, because its index is the treadmill's number and the
    // others must keep theirs.
    if (const int treadmill = TreadmillOf(card); treadmill >= 0) Profile().workingOutSlots[treadmill] = std::string();
}

void EndWorkout(PlayerDataProps& card) {
    // Read before the next two steps, since it depends on the card's experience and on its slot,
    // and they change both.
    const int gain = GetWorkoutGain(card);
    LearnFromWorkout(card);
    LeaveGym(card);
    if (gain > 0) Toast::Show(Format("{0} +{1} XP", EscapeMarkup(card.GetName()), ShownNumber(gain)));
}

}   // namespace korvanta
