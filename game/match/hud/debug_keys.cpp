/*
 * Forces match moments from single keys: the end of time, penalties, a foul, an injury, an empty
 * pitch. ReadDebugKeys closes each frame of the input manager that gets that far and walks two
 * tables, letters before digits, running no more than one action from each. The actions keep
 * nothing between calls and reach the ball, the teams and the match through their singletons.
 */
#include "engine/input/input.h"
#include "game/core/cheats.h"
#include "game/match/flow/injuries_master_list.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/input_manager.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/modes/mini_game_scoreboard.h"
#include "game/tools/cheats/match_cheats.h"

// What the developers' mode does at a key: the moments that play itself rarely brings.
namespace korvanta {

namespace {

using Helper = PlayerLogicHelper;

Team& Side(TeamSide side) { return *TeamManager::Instance()->GetTeam(side); }

// A mini game has its total time cut to 1; any other match is declared over, though not while it
// is paused.
void EndTime() {
    if (StartMatchInfo::miniGameSelected) Tell(&MiniGameScoreboard::SetTotalTime, 1.0f);
    else if (!MatchManager::Instance()->IsPaused()) MatchManager::Instance()->SetTimeOver();
}

void HurtHolder() {
    PlayerLogic* holder = Ball::Instance()->GetBallPlayerOwner();
    // A foul needs both a holder and an opponent within 100 of him; if either is missing, nobody
    // is hurt at all.
    PlayerLogic* guilty = holder ? Helper::GetClosestOpponentTeamPlayer(*holder, {.maxDistance = 100}) : nullptr;
    if (!guilty) return;
    MatchManager::Instance()->SetPlayerInjury(*holder, *InjuriesMasterList::Instance().GetInjuriesEntryBy(1));
    MatchManager::Instance()->SetFoul(FoulSentence::FoulNoCard, *holder, *guilty);
}

void FoulOurs() {
    PlayerLogic* victim = Helper::GetClosestPlayerToBall(Side(TeamSide::Team1));
    if (!victim || Ball::Instance()->IsLoose()) return;
    victim->StartAction_Stunned(3, true);
    FoulNearBall(TeamSide::Team1);
}

void EmptyPitch() {
    // Team2 goes as a whole, while Team1 loses only its goalkeeper below.
    for (const auto& player : Side(TeamSide::Team2).GetPlayers())
        if (player) player->HidePlayer();
    for (const TeamSide side : {TeamSide::Team1, TeamSide::Team2})
        if (PlayerLogic* keeper = Side(side).GetGoalKeeper()) keeper->HidePlayer();
}

struct Shortcut {
    Key key;
    void (*action)();
};

// Lambdas without captures turn into plain function pointers, which lets both tables be constexpr.
constexpr Shortcut kLetters[] = {
    {Key::Q, EndTime},
    {Key::R, [] { MatchManager::Instance()->ResetToKickOff(TeamSide::Team1); }},
    {Key::Z, [] { FillActionMeter(TeamSide::Team1); }},
    {Key::X, [] { FillActionMeter(TeamSide::Team2); }},
};
constexpr Shortcut kDigits[] = {
    {Key::Digit1,
     [] {
         Ball::Instance()->TelePort({0, 1, -25});
     }},
    {Key::Digit2,
     [] {
         Ball::Instance()->TelePort({0, 1, 23});
     }},
    {Key::Digit3, [] { FillActionMeter(TeamSide::Team1); }},
    {Key::Digit4, [] { FillActionMeter(TeamSide::Team2); }},
    {Key::Digit5, [] { GivePenaltyTo(TeamSide::Team1); }},
    {Key::Digit6, [] { GivePenaltyTo(TeamSide::Team2); }},
    {Key::Digit7, HurtHolder},
    {Key::Digit8, FoulOurs},
    {Key::Digit9, EmptyPitch},
};

// Table order decides between keys pressed together: with Digit1 and Digit3 down, only Digit1
// acts.
template <class List> void RunFirst(const List& shortcuts) {
    for (const Shortcut& one : shortcuts)
        if (Cheats::KeyDown(one.key)) return one.action();
}

}   // namespace

// Q and Digit7 in one frame both act, since each table is searched on its own.
void ReadDebugKeys() {
    if (TrailerCheatsManager::isOn) return;
    RunFirst(kLetters);
    RunFirst(kDigits);
}

}   // namespace korvanta
