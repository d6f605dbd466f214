#pragma once
#include "game/core/singleton.h"
#include "game/match/vocabulary.h"

namespace korvanta {

class PlayerLogic;
class Team;

// Holds both teams, and the player whom the human steers.
class TeamManager final : public SceneSingleton<TeamManager> {
public:
    static void Describe(Fields<TeamManager>& f);
    static constexpr auto frameOrder = FrameOrder::Teams;

    Team* GetTeam1() const;
    Team* GetTeam2() const;
    Team* GetTeam(TeamSide teamSide) const { return teamSide == TeamSide::Team2 ? GetTeam2() : GetTeam1(); }
    PlayerLogic* GetGoalKeeperOfTeam(TeamSide teamSide) const;
    PlayerLogic* GetControlledPlayer() const;   // none while the computer plays for Team1
    void SetControlledPlayer(PlayerLogic* player, bool attacking);

    Ref<Team> team1, team2;

private:
    Ref<PlayerLogic> controlledPlayer;
};

}   // namespace korvanta
