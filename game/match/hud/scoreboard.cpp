/*
 * Counts the goals of both sides and turns the real seconds of a match into the clock on show.
 * Goal events raise the counters and RefreshScore writes them out, while OnFrame lets time pass as
 * long as enableTimer is set and redraws the clock through ShowTime. ShowScoreboard has to run
 * before the clock does: it copies the match length that OnFrame and WarnOfTheEnd compare with,
 * and until then that length is 0. Reset brings score and clock back to zero.
 */
#include "game/match/hud/scoreboard.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/team_face.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_action_manager.h"
#include "game/match/players/teams/team_manager.h"

namespace korvanta {

namespace {

void Write(const Ref<NorlUIMeshText>& text, std::vector<NorlUITextValue> values) {
    if (text) text->SetTags(std::move(values));
}

}   // namespace

void Scoreboard::Describe(Fields<Scoreboard>& f) {
    using S = Scoreboard;
    f("panel", &S::panel), f("timeText", &S::timeText);
    f("teamAScore", &S::teamAScore), f("teamBScore", &S::teamBScore);
    f("teamAShortName", &S::teamAShortName), f("teamBShortName", &S::teamBShortName);
    f("teamAEmblem", &S::teamAEmblem), f("teamBEmblem", &S::teamBEmblem);
}

void Scoreboard::OnStart() {
    Listen<EvnStartMatch, &Scoreboard::OnStartMatch>(*this);
    Listen<&Scoreboard::OnGoal>(*this);
    Listen<&Scoreboard::OnPenaltyGoal>(*this);
    RefreshScore();
    ShowTime(0);
}

// --- goals ---

void Scoreboard::OnGoal(const EvnGoal& event) {
    const Team* team = Ask(&TeamManager::GetTeam, event.teamSide);
    const auto* meter = team ? team->GetTeamActionManager() : nullptr;
    // A goal counts 2 while the scoring side's GoalX2 action is active. Without a team or its
    // action manager it counts 1. Goals from penalties skip this test and add 1.
    ScoreOf(event.teamSide) += meter && meter->IsActionActive(SpecialActionType::GoalX2) ? 2 : 1;
    RefreshScore();
}

void Scoreboard::OnPenaltyGoal(const EvnPenaltyGoal& event) {
    ++ScoreOf(event.teamSide);
    RefreshScore();
}

void Scoreboard::SetScore(int team1Goals, int team2Goals) {
    // Has to come before the next line overwrites the old value. Only the first side's former
    // score is kept.
    team1OriginalScoreNum = team1ScoreNum;
    team1ScoreNum = team1Goals;
    team2ScoreNum = team2Goals;
    RefreshScore();
}

void Scoreboard::DebugScoreDec(TeamSide ts) {
    // A score of 0 stays 0, and one above 100 drops straight to 99.
    ScoreOf(ts) = std::clamp(ScoreOf(ts) - 1, 0, 99);
    RefreshScore();
}

void Scoreboard::RefreshScore() {
    Write(teamAScore, {team1ScoreNum});
    Write(teamBScore, {team2ScoreNum});
}

// --- the clock ---

void Scoreboard::OnStartMatch() {
    enableTimer = true;
    timeOver = false;
}

void Scoreboard::SetTimeOver() {
    timeOver = true;
    enableTimer = false;
}

void Scoreboard::Reset() {
    team1ScoreNum = team2ScoreNum = 0;
    realMatchSecAccum = accumTime = 0;
    timeOver = enableTimer = false;
    RefreshScore();
    ShowTime(0);
}

void Scoreboard::OnFrame() {
    if (!enableTimer || !MatchManager::IsReady()) return;   // it is seen for some frames after the match has gone
    const float delta = Clock::Delta();
    realMatchSecAccum += delta;
    accumTime += delta;
    MatchManager& match = *MatchManager::Instance();
    if (realMatchSecAccum > totalMatchTimeInSecs) {
        if (match.IsPaused()) return;   // since this very frame: it ends when it goes on, not behind the pause screen
        // Writes the exact final time, as the last regular redraw may have stopped a little short
        // of it.
        ShowTime(match.TotalScoreboardMatchTime);
        match.SetTimeOver();
    } else if (accumTime > 0.1f) {
        // Subtracting instead of zeroing keeps the surplus: 0.112 leaves 0.012 for the next tenth,
        // so short frames still average ten redraws a second.
        accumTime -= 0.1f;
        // Scales real seconds to shown ones: if 90 stand for 5400, then 45 give 2700, which reads
        // 45:00.
        ShowTime(realMatchSecAccum * match.TotalScoreboardMatchTime / match.TotalMatchTimeInSecs);
    }
    WarnOfTheEnd(delta);
}

void Scoreboard::ShowTime(float shownSeconds) {
    // Minutes are not split into hours: 3905 seconds give 65 and 5, shown as 65:05. matchMinutes
    // is kept up to date even without a text to write to.
    matchMinutes = static_cast<int>(shownSeconds / 60);
    const int seconds = static_cast<int>(std::fmod(shownSeconds, 60.0f));
    const auto digits = [](int number) { return (number < 10 ? "0" : "") + std::to_string(number); };
    if (timeText) timeText->SetText(digits(matchMinutes) + ":" + digits(seconds));   // ten times a second, without a list of values
}

void Scoreboard::WarnOfTheEnd(float delta) {
    // With a length of 90, counting starts once 85 seconds have passed, so from an empty counter
    // the first beep comes just after 86.
    if (realMatchSecAccum <= totalMatchTimeInSecs - 5) return;
    accumTimeLastSeconds += delta;
    if (accumTimeLastSeconds <= 1) return;
    accumTimeLastSeconds = 0;
    PlaySound(SndId::UiBeep);
}

// --- what is seen ---

void Scoreboard::ShowScoreboard() {
    totalMatchTimeInSecs = MatchManager::Instance()->TotalMatchTimeInSecs;
    SetActive(panel, true);
}

void Scoreboard::HideScoreboard() {
    // Showing the panel again does not restart the clock; that takes OnStartMatch or UnPauseTimer.
    enableTimer = false;
    SetActive(panel, false);
}

void Scoreboard::SetTeamsInfo() {
    // A side without data keeps the name and crest that it already had.
    if (const auto& own = StartMatchInfo::team1Def) {
        Write(teamAShortName, {ShortName(*own)});
        ShowCrest(teamAEmblem, *own);
    }
    if (const auto& rival = StartMatchInfo::team2Def) {
        Write(teamBShortName, {ShortName(*rival)});
        ShowCrest(teamBEmblem, *rival);
    }
}

}   // namespace korvanta
