/*
 * Creates the two teams of a match, passes calls on to both and keeps track of the controlled
 * player. InitMatch has to come first, since it clones the team objects and fills team1 and team2;
 * most other methods just skip a team that is not there. Each frame both teams think, unless the
 * match is paused. A change of control goes through SetControlledPlayer, which informs the old
 * player, the new one and the listeners, in that order.
 */
#include "game/match/players/teams/team_manager.h"

#include "engine/base/text.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/player_props.h"
#include "game/match/players/teams/team.h"
#include "game/squad/cards/team_data.h"

namespace korvanta {

void TeamManager::Describe(Fields<TeamManager>& f) {
    f("team1", &TeamManager::team1);
    f("team2", &TeamManager::team2);
}

void TeamManager::OnFrame() {
    if (Ask(&MatchManager::IsPaused)) return;   // nobody has ideas meanwhile
    if (team1) team1->Think();
    if (team2) team2->Think();
}

void TeamManager::InitMatch(const Setup& setup) {
    const bool isLesson = StartMatchInfo::gameModeType == MatchModeType::TutorialAction;
    const auto model =
        Resources::Load<Template>(isLesson ? "PlayerParts/Characters/Prefabs/TeamCPUTutorial" : "PlayerParts/Characters/Prefabs/TeamCPU");
    const auto enter = [&](Ref<Team>& team, const Team::Setup& side) {
        // The clone must carry a Team component, as it is used at once without a check. An object
        // for Team1 is named after its tag and its team, such as Team1-Rovers.
        Object& object = Clone(*model);
        object.tag = side.side == TeamSide::Team1 ? "Team1" : "Team2";
        object.SetName(Format("{0}-{1}", object.tag, side.teamDef->teamName));
        team = object.Get<Team>();
        team->Init(side);
    };
    // Team1 starts as the attacker. Base level and cap are passed on for Team2 only.
    enter(team1, {.teamDef = setup.team1Def, .side = TeamSide::Team1, .controlledBy = setup.team1CtrlBy, .isAttacker = true});
    enter(team2, {.teamDef = setup.team2Def, .side = TeamSide::Team2, .baseLevel = setup.team2BaseLevel, .capLevel = setup.levelCap});
    // Both teams are complete before either starts its own InitMatch.
    team1->InitMatch();
    team2->InitMatch();
    // Assigned directly, so at this point the player is not told and no event is posted.
    controlledPlayer = PlayerLogicHelper::GetClosestPlayerToBall(*team1);
    ResetPlayerValuesForKickOff();
}

void TeamManager::ResetPlayerValuesForKickOff() {
    for (const auto& team : {team1, team2}) {
        if (!team) continue;
        team->ForAll([](PlayerLogic& player) { player.GetProps().InitStamina(); });
        // The bench is gone through separately from ForAll, so substitutes also come on with their
        // stamina set.
        for (const auto& player : team->GetAlternatePlayers())
            if (player) player->GetProps().InitStamina();
    }
}

void TeamManager::InitFormation(TeamSide attacker) {
    if (team1) team1->ResetFormationToKickoff(attacker == TeamSide::Team1);
    if (team2) team2->ResetFormationToKickoff(attacker == TeamSide::Team2);
}

void TeamManager::InitIntroSceneFormation(TeamSide attacker) {
    if (team1) team1->ResetFormationToIntroScene(attacker == TeamSide::Team1);
    if (team2) team2->ResetFormationToIntroScene(attacker == TeamSide::Team2);
}

void TeamManager::ShowAllPlayerUI() {
    if (team1) team1->ShowAllPlayerUI();
    if (team2) team2->ShowAllPlayerUI();
}

void TeamManager::HideAllPlayerUI() {
    if (team1) team1->HideAllPlayerUI();
    if (team2) team2->HideAllPlayerUI();
}

Team* TeamManager::GetTeam1() const { return team1.Get(); }

Team* TeamManager::GetTeam2() const { return team2.Get(); }

PlayerLogic* TeamManager::GetGoalKeeperOfTeam(TeamSide teamSide) const {
    const Team* team = GetTeam(teamSide);
    return team ? team->GetGoalKeeper() : nullptr;
}

PlayerLogic* TeamManager::GetControlledPlayer() const {
    // The member may still hold a player while the computer steers Team1; callers get null all the
    // same.
    return team1 && team1->GetControlledBy() == TeamControlledBy::CPU ? nullptr : controlledPlayer.Get();
}

void TeamManager::SetControlledPlayer(PlayerLogic* player, bool attacking) {
    // The same player again is not released first. He only receives the new value of attacking,
    // and the event is posted once more. With null, the old player is released and nobody takes
    // over.
    if (controlledPlayer && controlledPlayer != player) controlledPlayer->SetControlledPlayer(false, false);
    controlledPlayer = player;
    if (player) player->SetControlledPlayer(true, attacking);
    Post(EvnControlledPlayerChanged{.player = player}, this);
}

}   // namespace korvanta
