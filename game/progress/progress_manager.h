#pragma once
#include <memory>
#include <string_view>

#include "game/core/singleton.h"

namespace korvanta {

class TournamentsProgressData;
enum class ClassicMatchResult;

// Settles what a finished match means, and remembers what it or a mission has moved: level bar and mission bar before and
// after, for the screens that animate them, and the progress of each cup.
class ProgressManager final : public Singleton<ProgressManager> {
public:
    static constexpr const char* TOURNAMENT_TRANSITION_KEY_PREFIX = "DoTournamentTransition_";

    void OnMatchOver();                                           // once; the rewards come after it
    static int CalculateXPGain(ClassicMatchResult matchResult);   // of each card in the line-up
    static bool AddPlayersXP(int matchXP);                        // whether anybody could still learn

    // Told by the profile: shares of the level, and points of the mission bar.
    void SetUserXpProgress(float prevXpPercentage, float newXpPercentage, bool levelUp);
    void SetMissionPointProgress(int prevMissionPointPercentage, int newMissionPointPercentage);
    float PreviousUserXpPercentage() const { return previousUserXpPercentage; }
    float NewUserXpPercentage() const { return newUserXpPercentage; }
    bool UserJustLevelUp() const { return userJustLevelUp; }
    void SetUserJustLevelUp(bool value) { userJustLevelUp = value; }
    int PreviousMissionPoints() const { return previousMissionPoints; }
    int NewMissionPoints() const { return newMissionPoints; }

    // The current profile's cups: all locked but the first.
    void ResetTournamentsProgress();
    void UnlockTournament(std::string_view tournamentId);
    std::shared_ptr<TournamentsProgressData> GetTournamentProgress(std::string_view tournamentId);   // made when missing

    void OnKnockoutOver(ClassicMatchResult result, int ours, int theirs);   // a match of the cup that is being played
    void CheckTournamentsProgress(ClassicMatchResult matchResult);          // the knockout cups: who loses is out

    bool userXpChange = false, missionPointChange = false;   // still to be animated
    int lastXpGain = 0;                                      // of each card in the last match that could still learn; 0 when none could
    bool matchAbandoned = false;                             // from the pause screen: then even a draw is lost
    bool eliminatedFromCup = false;                          // the cups screen tells the player,
    int difficultyOpened = 0;                                // and this by a cup that was won; behind EXPERT there is none
    bool showIntroSign = false;

private:
    void OnEventMatchOver();

    float previousUserXpPercentage = 0, newUserXpPercentage = 0;
    bool userJustLevelUp = false;
    int previousMissionPoints = 0, newMissionPoints = 0;
};

}   // namespace korvanta
