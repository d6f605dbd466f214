#pragma once

// A workout on one of the gym's treadmills: it costs and brings the same wherever somebody ends it.
namespace korvanta {

class PlayerDataProps;

struct CardLevel;

int GetWorkoutXP(int treadmill);      // grows with the club's level
int GetWorkoutPrice(int treadmill);   // gems, to have all of it at once
int GetWorkoutPrice(const PlayerDataProps& card);
CardLevel GetLevelAfterWorkout(const PlayerDataProps& card, int treadmill);
int GetWorkoutGain(const PlayerDataProps& card, int treadmill);   // as much of its experience as he can learn
int GetWorkoutGain(const PlayerDataProps& card);                  // on the one where he runs

void LearnFromWorkout(PlayerDataProps& card);   // once for each workout
void LeaveGym(PlayerDataProps& card);           // with what he has learned so far
void EndWorkout(PlayerDataProps& card);         // both, and tells how much he has learned

}   // namespace korvanta
