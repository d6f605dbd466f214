/*
 * Gives the rest of the match one place to reach both teams and the steered player. InitMatch
 * fills it from a Setup, after which the formation and UI calls act on both sides, while OnFrame
 * lets them think.
 */
#pragma once
#include <memory>

#include "game/core/singleton.h"
#include "game/match/vocabulary.h"

namespace korvanta {

class PlayerLogic;
class Team;
class TeamData;

// Holds both teams, and the player whom the human steers.
class TeamManager final : public SceneSingleton<TeamManager> {
public:
    static void Describe(Fields<TeamManager>& f);
    static constexpr auto frameOrder = FrameOrder::Teams;
    void OnFrame() override;

    struct Setup {
        std::shared_ptr<TeamData> team1Def, team2Def;
        TeamControlledBy team1CtrlBy = TeamControlledBy::Human;
        // Both levels reach Team2 only, where they serve to raise a side played by the computer.
        int team2BaseLevel = 0;
        bool levelCap = true;
    };
    void InitMatch(const Setup& setup);

    Team* GetTeam1() const;
    Team* GetTeam2() const;
    // Any value other than Team2 yields Team1. The result is null until InitMatch has run.
    Team* GetTeam(TeamSide teamSide) const { return teamSide == TeamSide::Team2 ? GetTeam2() : GetTeam1(); }
    PlayerLogic* GetGoalKeeperOfTeam(TeamSide teamSide) const;
    PlayerLogic* GetControlledPlayer() const;   // none while the computer plays for Team1
    void SetControlledPlayer(PlayerLogic* player, bool attacking);

    void ResetPlayerValuesForKickOff();
    void InitFormation(TeamSide attacker);
    void InitIntroSceneFormation(TeamSide attacker);
    void ShowAllPlayerUI();   // when play goes on
    void HideAllPlayerUI();

    Ref<Team> team1, team2;

private:
    Ref<PlayerLogic> controlledPlayer;
};

}   // namespace korvanta
