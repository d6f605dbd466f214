#pragma once
#include <memory>
#include <vector>

#include "engine/base/maths.h"
#include "engine/scene/component.h"
#include "game/core/engine.h"
#include "game/match/vocabulary.h"

namespace korvanta {

class PlayerLogic;
class TeamActionManager;

// One side of a match: its players, and who steers them.
class Team final : public Component {
public:
    static void Describe(Fields<Team>& f);
    static constexpr auto frameOrder = FrameOrder::Teams;

    TeamSide GetTeamSide() const { return teamSide; }
    TeamControlledBy GetControlledBy() const { return controlledBy; }
    void SetControlledBy(TeamControlledBy ctrlBy) { controlledBy = ctrlBy; }
    Vec3 GetDirectionToGoal() const { return teamSide == TeamSide::Team1 ? Vec3(0, 0, -1) : Vec3(0, 0, 1); }   // of attack
    const std::vector<Ref<PlayerLogic>>& GetPlayers() const { return players; }                                // without the keeper
    PlayerLogic* GetGoalKeeper() const;
    TeamActionManager* GetTeamActionManager() const { return teamActionManager.get(); }   // none in mini-games
    void ClearPassLockToAll();

    TeamSide teamSide = TeamSide::Team1;
    TeamControlledBy controlledBy = TeamControlledBy::CPU;
    std::vector<Ref<PlayerLogic>> players;
    Ref<PlayerLogic> goalKeeper;

private:
    std::shared_ptr<TeamActionManager> teamActionManager;
};

}   // namespace korvanta
