#include "game/match/players/teams/team_manager.h"

#include "engine/scene/value_types.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"

namespace korvanta {

void TeamManager::Describe(Fields<TeamManager>& f) {
    f("team1", &TeamManager::team1);
    f("team2", &TeamManager::team2);
}

void TeamManager::OnFrame() {
    if (team1) team1->Think();
    if (team2) team2->Think();
}

Team* TeamManager::GetTeam1() const { return team1.Get(); }

Team* TeamManager::GetTeam2() const { return team2.Get(); }

PlayerLogic* TeamManager::GetGoalKeeperOfTeam(TeamSide teamSide) const {
    const Team* team = GetTeam(teamSide);
    return team ? team->GetGoalKeeper() : nullptr;
}

PlayerLogic* TeamManager::GetControlledPlayer() const {
    return team1 && team1->GetControlledBy() == TeamControlledBy::CPU ? nullptr : controlledPlayer.Get();
}

void TeamManager::SetControlledPlayer(PlayerLogic* player, bool attacking) {
    if (controlledPlayer && controlledPlayer != player) controlledPlayer->SetControlledPlayer(false, false);
    controlledPlayer = player;
    if (player) player->SetControlledPlayer(true, attacking);
    Post(EvnControlledPlayerChanged(player), this);
}

}   // namespace korvanta
