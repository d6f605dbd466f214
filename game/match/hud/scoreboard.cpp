#include "game/match/hud/scoreboard.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/identity/emblem_cache.h"
#include "game/identity/icon_factory.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_action_manager.h"
#include "game/match/players/teams/team_manager.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/cards/team_master_list.h"

namespace korvanta {

namespace {

void Write(const Ref<NorlUIMeshText>& text, std::vector<NorlUITextValue> values) {
    if (text) text->SetTags(std::move(values));
}

std::string ShortName(const TeamData& team) { return ToUtf8(ToUtf16(team.teamName).substr(0, 3)); }

std::shared_ptr<Texture> IconTexture(const std::string& name) {
    const auto icon = IconFactory::IsAvailable() ? IconFactory::Instance()->GetIcon(name) : nullptr;
    return icon ? icon->texture : nullptr;
}

// The user's own is drawn anew whenever he changes it; others have theirs by name.
std::shared_ptr<Texture> CrestOf(const TeamData& team, const std::string& emblemId) {
    if (auto crest = EmblemCache::IsAvailable() ? EmblemCache::Instance()->GetEmblemTexture(emblemId) : nullptr) return crest;
    return team.emblemId.empty() ? nullptr : IconTexture(team.emblemId);
}

}   // namespace

void Scoreboard::Describe(Fields<Scoreboard>& f) {
    using S = Scoreboard;
    f("panel", &S::panel), f("scoreText", &S::scoreText), f("timeText", &S::timeText);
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
    const Team* team = TeamManager::IsAvailable() ? TeamManager::Instance()->GetTeam(event.teamSide) : nullptr;
    const auto* meter = team ? team->GetTeamActionManager() : nullptr;
    ScoreOf(event.teamSide) += meter && meter->IsActionActive(SpecialActionType::GoalX2) ? 2 : 1;
    RefreshScore();
}

void Scoreboard::OnPenaltyGoal(const EvnPenaltyGoal& event) {
    ++ScoreOf(event.teamSide);
    RefreshScore();
}

void Scoreboard::SetScore(int team1Goals, int team2Goals) {
    team1OriginalScoreNum = team1ScoreNum;
    team1ScoreNum = team1Goals;
    team2ScoreNum = team2Goals;
    RefreshScore();
}

void Scoreboard::DebugScoreDec(TeamSide ts) {
    ScoreOf(ts) = std::clamp(ScoreOf(ts) - 1, 0, 99);
    RefreshScore();
}

void Scoreboard::RefreshScore() { Write(scoreText, {team1ScoreNum, team2ScoreNum}); }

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
    Write(timeText, {"00:00"});
}

void Scoreboard::OnFrame() {
    if (!enableTimer) return;
    const float delta = Clock::Delta();
    realMatchSecAccum += delta;
    accumTime += delta;
    MatchManager& match = *MatchManager::Instance();
    if (realMatchSecAccum > totalMatchTimeInSecs) {
        ShowTime(match.TotalScoreboardMatchTime);
        match.SetTimeOver();
    } else if (accumTime > 0.1f) {
        accumTime -= 0.1f;
        ShowTime(realMatchSecAccum * match.TotalScoreboardMatchTime / match.TotalMatchTimeInSecs);
    }
    WarnOfTheEnd(delta);
}

void Scoreboard::ShowTime(float shownSeconds) {
    matchMinutes = static_cast<int>(shownSeconds / 60);
    const int seconds = static_cast<int>(std::fmod(shownSeconds, 60.0f));
    const auto digits = [](int number) { return (number < 10 ? "0" : "") + std::to_string(number); };
    Write(timeText, {digits(matchMinutes) + ":" + digits(seconds)});
}

void Scoreboard::WarnOfTheEnd(float delta) {
    if (realMatchSecAccum <= totalMatchTimeInSecs - 5) return;
    accumTimeLastSeconds += delta;
    if (accumTimeLastSeconds <= 1) return;
    accumTimeLastSeconds = 0;
    AudioManager::Instance()->PlaySound(SndId::UiBeep);
}

// --- what is seen ---

void Scoreboard::ShowScoreboard() {
    totalMatchTimeInSecs = MatchManager::Instance()->TotalMatchTimeInSecs;
    if (panel) panel->SetActive(true);
}

void Scoreboard::HideScoreboard() {
    enableTimer = false;
    if (panel) panel->SetActive(false);
}

void Scoreboard::SetTeamsInfo() {
    const auto& own = StartMatchInfo::team1Def;
    if (!own) return;
    Write(teamAShortName, {ShortName(*own)});
    const bool isFinalLesson = StartMatchInfo::gameModeType == MatchModeType::TutorialFinalMatch;
    const auto profile = UserDataManager::Instance().UserDataInfo();
    if (teamAEmblem)
        teamAEmblem->SetTexture(isFinalLesson || !profile ? IconTexture(own->emblemId) : CrestOf(*own, std::to_string(profile->userId)));
    const auto& other = StartMatchInfo::team2Def;
    if (!other) return;
    Write(teamBShortName, {ShortName(*other)});
    const auto team = StartMatchInfo::isMultiplayerMatch ? other : TeamMasterList::Instance().GetTeamData(other);
    if (teamBEmblem && team) teamBEmblem->SetTexture(CrestOf(*team, team->emblemId));
}

}   // namespace korvanta
