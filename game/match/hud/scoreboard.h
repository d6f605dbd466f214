#pragma once
#include "game/core/singleton.h"

namespace korvanta {

// Owns the goals and the clock of the match.
class Scoreboard final : public SceneSingleton<Scoreboard> {
public:
    int GetTeam1Score() const { return team1ScoreNum; }
    int GetTeam2Score() const { return team2ScoreNum; }
    void SetScore(int team1Goals, int team2Goals) { team1ScoreNum = team1Goals, team2ScoreNum = team2Goals; }
    float MatchMinutes() const { return matchMinutes; }   // whole ones, as shown
    void SetMatchMinutes(float minutes) { matchMinutes = minutes; }

private:
    int team1ScoreNum = 0, team2ScoreNum = 0;
    float matchMinutes = 0;
};

}   // namespace korvanta
