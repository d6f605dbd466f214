/*
 * Holds the goals, the clock and the two flags that govern it. Time passes only while enableTimer
 * is set, and timeOver marks a match that has run out. Other code steers the clock through the
 * public methods, while goals and the start of a match arrive as events at the private ones.
 */
#pragma once
#include "engine/canvas/image.h"
#include "game/core/events/match_events.h"
#include "game/core/singleton.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

class TeamData;

// Goals, names and crests of both sides, and the clock: a match's 90 s are shown as 90 minutes.
class Scoreboard final : public SceneSingleton<Scoreboard> {
public:
    static void Describe(Fields<Scoreboard>& f);
    static constexpr auto frameOrder = FrameOrder::Hud;
    void OnStart() override;
    void OnFrame() override;

    int GetTeam1Score() const { return team1ScoreNum; }
    int GetTeam2Score() const { return team2ScoreNum; }
    int GetTeam1OriginalScore() const { return team1OriginalScoreNum; }   // before the last SetScore
    int MatchMinutes() const { return matchMinutes; }
    bool IsTimeOver() const { return timeOver; }
    void SetTimeOver();   // the clock stands still from now on
    void PauseTimer() { enableTimer = false; }
    // Once time is over the clock stays stopped, so closing a pause cannot revive it.
    void UnPauseTimer() { enableTimer = !timeOver; }
    void ShowScoreboard();
    void HideScoreboard();
    void SetScore(int team1Goals, int team2Goals);
    void Reset();
    void SetTeamsInfo();
    void DebugScoreDec(TeamSide ts);

    Ref<Object> panel;
    Ref<NorlUIMeshText> teamAShortName, teamBShortName, teamAScore, teamBScore, timeText;
    Ref<RawImage> teamAEmblem, teamBEmblem;

private:
    void OnStartMatch();
    void OnGoal(const EvnGoal& event);
    void OnPenaltyGoal(const EvnPenaltyGoal& event);
    // Gives a reference, so that callers change the counter in place. Any side but Team1 counts as
    // the second.
    int& ScoreOf(TeamSide side) { return side == TeamSide::Team1 ? team1ScoreNum : team2ScoreNum; }
    void RefreshScore();
    void ShowTime(float shownSeconds);
    void WarnOfTheEnd(float delta);

    // All in real seconds: time played, time since the last redraw, time since the last beep, and
    // the length copied by ShowScoreboard.
    float realMatchSecAccum = 0, accumTime = 0, accumTimeLastSeconds = 0, totalMatchTimeInSecs = 0;
    int team1ScoreNum = 0, team1OriginalScoreNum = 0, team2ScoreNum = 0, matchMinutes = 0;
    bool enableTimer = false, timeOver = false;
};

}   // namespace korvanta
