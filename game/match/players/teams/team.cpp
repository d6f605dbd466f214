#include "game/match/players/teams/team.h"

#include "engine/scene/value_types.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team_action_manager.h"

namespace korvanta {

void Team::Describe(Fields<Team>& f) {
    f("teamSide", &Team::teamSide);
    f("controlledBy", &Team::controlledBy);
    f("players", &Team::players);
    f("goalKeeper", &Team::goalKeeper);
}

PlayerLogic* Team::GetGoalKeeper() const { return goalKeeper.Get(); }

void Team::ClearPassLockToAll() {
    for (const auto& player : players)
        if (player) player->ClearPassLock();
    if (goalKeeper) goalKeeper->ClearPassLock();
}

}   // namespace korvanta
