/*
 * Derives the result of a match from the scoreboard and passes it on to the map, the cup, the
 * missions and the cards. OnMatchOver is the entry: it leaves out the tutorial's final, sends
 * event matches to OnEventMatchOver, which gives the cards no XP, and takes the rest through a
 * fixed order with card XP after the missions. What moved stays in fields such as lastXpGain and
 * difficultyOpened for others to read. Cup progress lives in the profile and is reached through
 * GetTournamentProgress.
 */
#include "game/progress/progress_manager.h"

#include <utility>

#include "engine/base/log.h"
#include "game/app/scene_loader.h"
#include "game/career/cup_run.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/career/tournament_master_lists.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/storage/local_storage.h"
#include "game/match/flow/match_statistics.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/scoreboard.h"
#include "game/progress/missions/challenges_manager.h"
#include "game/progress/missions/daily_missions_manager.h"
#include "game/progress/missions/held_missions.h"
#include "game/progress/missions/match_missions_manager.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/team_data.h"

namespace korvanta {

// --- after a match ---

static ClassicMatchResult ResultOfMatch(bool wasAbandoned) {
    // Abandoning matters only without a lead: 1:1 left early has a lead of 0 and is LOSE, while
    // 2:1 left early stays WON.
    const int lead = Scoreboard::Instance()->GetTeam1Score() - Scoreboard::Instance()->GetTeam2Score();
    return lead > 0 ? ClassicMatchResult::WON : lead < 0 || wasAbandoned ? ClassicMatchResult::LOSE : ClassicMatchResult::TIE;
}

static void CountForMissions(ClassicMatchResult result) {
    // Set before the checks, since RestrictionChecker::CheckWin reads it from the statistics. Each
    // save follows its checks, so that it takes in what this match added.
    MatchStatistics::Instance().currentMatchResult = result;
    MatchMissionsManager::Instance().CheckMissions();
    MatchMissionsManager::Instance().SaveMatchMissionsToUserData();
    DailyMissionsManager::Instance().CheckMissions();
    ChallengesManager::Instance().CheckChallenge();
    SaveDailyMissionsAndChallengesProgress(Profile());
}

void ProgressManager::OnMatchOver() {
    const auto& cup = StartMatchInfo::tournamentSelected;
    if (cup && cup->MatchType == MatchModeType::TutorialFinalMatch) return;
    if (cup && cup->MatchType == MatchModeType::Classic7vs7Challenge) return OnEventMatchOver();
    // Reading and clearing in one step keeps the flag from reaching the next match.
    const bool wasAbandoned = std::exchange(matchAbandoned, false);
    const auto result = ResultOfMatch(wasAbandoned);
    const int matchXP = wasAbandoned ? 0 : CalculateXPGain(result);
    if (result == ClassicMatchResult::WON && cup && NodesMapManager::IsAvailable()) NodesMapManager::Instance()->CompleteMatch();
    if (cup && StartMatchInfo::isKnockout) OnKnockoutOver(result, StartMatchInfo::goalsTeam1, StartMatchInfo::goalsTeam2);
    CountForMissions(result);
    // Only now: a card's new level banks all missions, and the match would count twice.
    lastXpGain = AddPlayersXP(matchXP) ? matchXP : 0;
    // Drops a level change noted up to here; what SetUserXpProgress reports from now on can set
    // the flag again.
    userXpChange = false;
    if (StartMatchInfo::team1Def) StartMatchInfo::team1Def->ClearSubstitutedPlayers();
}

void ProgressManager::OnEventMatchOver() {
    auto& manager = *EventChallengeManager::Instance();
    const auto event = manager.currentOpenedEvent;
    CountForMissions(ResultOfMatch(false));   // whoever leaves an event's match does not get here
    const auto profile = UserDataManager::Instance().UserDataInfo();
    if (event) {
        const int own = Scoreboard::Instance()->GetTeam1Score(), rivals = Scoreboard::Instance()->GetTeam2Score();
        event->result.updatedInThisSession = true;
        event->result.SetScore(own, rivals);
        // With milestones the goals decide nothing here and the event's score is added in either
        // case; without them, a draw counts as lost.
        if (event->HasMilestones()) {
            // Milestone points are asked for only while the step is below the number of
            // milestones.
            if (profile->currentOpenedEventStep < event->GetNumMilestones())
                event->result.points = event->GetMiletonePoints(profile->currentOpenedEventStep);
            profile->currentOpenedEventPoints += event->definition.score;
            manager.CheckMilestonesCompletion();
        } else if (own > rivals) manager.SetOpenedEventWon();
        else manager.SetOpenedEventLost();
    }
    SceneLoader::Instance().LoadMenu("");
}

int ProgressManager::CalculateXPGain(ClassicMatchResult matchResult) {
    const auto& row = StartMatchInfo::tournamentTeamsEntry;
    const auto gain = [&] {
        switch (matchResult) {
            case ClassicMatchResult::WON: return row ? row->WinXP : GameConstants::exhibitionWinXP;
            case ClassicMatchResult::TIE: return row ? row->TieXP : GameConstants::exhibitionTieXP;
            case ClassicMatchResult::LOSE: return row ? row->LoseXP : GameConstants::exhibitionLoseXP;
            default: return 0;
        }
    }();
    // The log shows the gain before the modifier: with a WinXP of 50 and a modifier of 2 it says
    // 50, and 100 is returned.
    Log::Info("OnMatchOver.lastXpGain: {0}", gain);
    return gain * GameConstants::energyDrinksModifier;
}

bool ProgressManager::AddPlayersXP(int matchXP) {
    bool hasAnybodyLearned = false;
    // The |= calls AddXP on each card, even after one has learned; a short-circuiting || could
    // leave cards without their XP.
    if (StartMatchInfo::team1Def)
        for (const auto& card : StartMatchInfo::team1Def->playerDatas) hasAnybodyLearned |= card->AddXP(matchXP);
    return hasAnybodyLearned;
}

// --- what moved ---

void ProgressManager::SetUserXpProgress(float prevXpPercentage, float newXpPercentage, bool levelUp) {
    previousUserXpPercentage = prevXpPercentage, newUserXpPercentage = newXpPercentage;
    userJustLevelUp = userJustLevelUp || levelUp;   // until it has been shown, whatever else comes
    // A level gained can lower the share, as from 0.9 to 0.1, so levelUp counts as a change on its
    // own. An earlier change stays noted.
    userXpChange = userXpChange || levelUp || prevXpPercentage < newXpPercentage;
}

void ProgressManager::SetMissionPointProgress(int prevMissionPointPercentage, int newMissionPointPercentage) {
    previousMissionPoints = prevMissionPointPercentage, newMissionPoints = newMissionPointPercentage;
    // Unlike userXpChange this is set anew on each call, so a later call without a rise clears it.
    missionPointChange = prevMissionPointPercentage < newMissionPointPercentage;
}

// --- cups ---

void ProgressManager::OnKnockoutOver(ClassicMatchResult result, int ours, int theirs) {
    const auto cup = GetTournamentProgress(StartMatchInfo::tournamentSelected->Id);
    // Reset before the early return below, or the news of an earlier match would still stand.
    eliminatedFromCup = false, difficultyOpened = 0;
    // Another device's game may have come meanwhile, and be somewhere else.
    if (!IsComingNext(Profile(), *cup, StartMatchInfo::tournamentMatchIndex, StartMatchInfo::selectedDifficulty)) return;
    // Asked before SetMatchResult, after which the cup may be complete. Only a first win opens
    // something: with selectedDifficulty 1 it gives 2, a repeated win gives 0.
    const bool wasWon = HasWonCup(Profile(), *cup, StartMatchInfo::selectedDifficulty);
    cup->SetMatchResult(StartMatchInfo::tournamentMatchIndex, ours, theirs);
    difficultyOpened = cup->tournamentCompleted && !wasWon ? StartMatchInfo::selectedDifficulty + 1 : 0;
    CheckTournamentsProgress(result);
}

void ProgressManager::CheckTournamentsProgress(ClassicMatchResult matchResult) {
    if (!StartMatchInfo::tournamentSelected) return;
    const auto cup = GetTournamentProgress(StartMatchInfo::tournamentSelected->Id);
    // Needs the result stored first, because a completed cup rules out elimination. A draw puts
    // nobody out, nor does a loss while currentDifficultyLevel is below 1.
    eliminatedFromCup = !cup->tournamentCompleted && matchResult == ClassicMatchResult::LOSE && cup->currentDifficultyLevel >= 1;
    if (eliminatedFromCup || cup->tournamentCompleted) LeaveCurrentTournament(Profile());
}

std::shared_ptr<TournamentsProgressData> ProgressManager::GetTournamentProgress(std::string_view tournamentId) {
    const auto& users = UserDataManager::Instance();
    if (auto known = users.GetTournamentProgress(tournamentId)) return known;
    // The new entry is stored in the profile as well as returned, so even a mere lookup can add
    // one.
    return users.UserDataInfo()->tournamentsProgress.emplace_back(std::make_shared<TournamentsProgressData>(std::string(tournamentId)));
}

void ProgressManager::UnlockTournament(std::string_view tournamentId) {
    const auto cup = GetTournamentProgress(tournamentId);
    Profile().lastTournamentUnlocked = std::string(tournamentId);
    cup->UnlockTournament();
}

void ProgressManager::ResetTournamentsProgress() {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    profile->tournamentsProgress.clear();
    profile->currentTournamentPlayedIndex = -1;
    const auto& cups = TournamentMasterList::Instance().Entries();
    for (const auto& cup : cups) profile->tournamentsProgress.push_back(std::make_shared<TournamentsProgressData>(cup->Id));
    // Leaves before front(), which an empty list does not allow. The profile's old progress has
    // been cleared by then.
    if (cups.empty()) return Log::Error("[ProgressManager]. tournamentsList Count: {0}", 0);
    LocalStorage::Instance().SetInt(TOURNAMENT_TRANSITION_KEY_PREFIX + cups.front()->Id, 1);
    // Comes after the loop, when the first cup already has its entry to unlock.
    UnlockTournament(cups.front()->Id);
}

}   // namespace korvanta
