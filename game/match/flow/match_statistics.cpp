/*
 * Keeps a log of the match's actions by type and, when user data is present, has the mission
 * managers look again after each new entry. Entries come from callers of RegisterMatchAction or
 * from the steal event, and both ways end in Register. Register also counts the first team's
 * passes in a row, a count it shares with the ball-owner event, which breaks the run when the
 * second team gets the ball.
 */
#include "game/match/flow/match_statistics.h"

#include <algorithm>

#include "game/app/tutorials/tutorial_manager.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/user_data_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/scoreboard.h"
#include "game/match/players/player_logic.h"
#include "game/progress/missions/challenges_manager.h"
#include "game/progress/missions/daily_missions_manager.h"
#include "game/progress/missions/match_missions_manager.h"
#include "game/progress/missions/missions_notifications_manager.h"
#include "game/squad/cards/player_data_props.h"

namespace korvanta {

static bool IsLesson() { return TutorialManager::IsAnyActive() || StartMatchInfo::gameModeType == MatchModeType::TutorialFinalMatch; }

void MatchStatistics::Initialize() {
    Listen<&MatchStatistics::OnBallChangeOwner>(*this);
    Listen<&MatchStatistics::OnSweepSteal>(*this);
}

void MatchStatistics::Reset() {
    currentMatchResult = ClassicMatchResult::IN_PROGRESS;
    maxUninterruptedPasses = uninterruptedPasses = 0;
    for (auto& actions : matchActions) actions.clear();
}

const std::vector<MatchActionData>& MatchStatistics::GetMatchActions(MatchActionTypes actionType) const {
    return matchActions.at(static_cast<std::size_t>(actionType));
}

// The entry is stored before the managers check, so their answer already includes it.
// Notifications come last, after all three checks have run.
void MatchStatistics::RegisterMatchAction(MatchActionTypes actionType, TeamSide teamSide, std::string_view currentPlayerId,
                                          std::string_view lastPlayerId) {
    if (IsLesson()) return;
    const int minute = Ask(&Scoreboard::MatchMinutes);
    Instance().Register(actionType, {static_cast<float>(minute), teamSide, 0, std::string(currentPlayerId), std::string(lastPlayerId)});
    if (!UserDataManager::Instance().UserDataInfo()) return;   // nobody's match
    MatchMissionsManager::Instance().CheckMissions();
    DailyMissionsManager::Instance().CheckMissions();
    ChallengesManager::Instance().CheckChallenge();
    MissionsNotificationsManager::Instance().ShowNotifications(false);
}

// Three passes of Team1 are stored with 1, 2 and 3, and a goal right after them also with 3. A
// pass of Team2 then sets the run to 0, while the maximum stays 3. The run is updated before it is
// copied, so a pass counts itself.
void MatchStatistics::Register(MatchActionTypes actionType, MatchActionData action) {
    if (actionType == MatchActionTypes::PASS) uninterruptedPasses = action.teamSide == TeamSide::Team1 ? uninterruptedPasses + 1 : 0;
    maxUninterruptedPasses = std::max(maxUninterruptedPasses, uninterruptedPasses);
    action.consecutivePases = uninterruptedPasses;
    matchActions.at(static_cast<std::size_t>(actionType)).push_back(std::move(action));
}

// A loose ball has no owner and leaves the run as it is; only an owner from Team2 ends it.
void MatchStatistics::OnBallChangeOwner(const EvnBallChangeOwner& event) {
    if (event.playerBallOwner && event.playerBallOwner->GetTeamSide() == TeamSide::Team2) uninterruptedPasses = 0;
}

void MatchStatistics::OnSweepSteal(const EvnSweepSteal& event) {
    RegisterMatchAction(MatchActionTypes::STEAL_BALL, event.teamSide, event.player ? event.player->playerId : "");
}

}   // namespace korvanta
