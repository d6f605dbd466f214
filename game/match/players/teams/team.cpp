#include "game/match/players/teams/team.h"

#include "engine/scene/value_types.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team_action_manager.h"
#include "game/match/players/teams/team_manager.h"

namespace korvanta {

void Team::Describe(Fields<Team>& f) {
    f("teamSide", &Team::teamSide);
    f("controlledBy", &Team::controlledBy);
    f("players", &Team::players);
    f("goalKeeper", &Team::goalKeeper);
}

void Team::OnDestroy() {}

PlayerLogic* Team::GetGoalKeeper() const { return goalKeeper.Get(); }

void Team::ClearPassLockToAll() {
    ForAll([](PlayerLogic& player) { player.ClearPassLock(); });
}

}   // namespace korvanta
