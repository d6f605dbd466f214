/*
 * Builds the scene that the match tests share: a pitch with a goal at either end, a match already
 * in play, two teams, and helpers that add a ball, players, cards and running actions. The
 * constructor lays out the pitch; a test then adds whom it needs. MakePlayer gives a bare figure
 * without a card, Toy a full character from the shipped prefab, and both enter him in his team. Do
 * starts an action that the fixture itself keeps alive.
 */
#pragma once
#include "engine/graph/graph_owner.h"
#include "engine/physics/collider.h"
#include "engine/scene/object.h"
#include "engine/scene/template.h"
#include "game/core/layer.h"
#include "game/core/register.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/players/player_action.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/register.h"
#include "game/match/world/ball.h"
#include "game/match/world/field.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_properties.h"
#include "tests/support/engine_test.h"

namespace korvanta {

// A pitch with two teams that hold no players yet.
class MatchTest : public EngineTest {
protected:
    // The types are registered before the first Make, because its markup names them. Team1 keeps
    // the goal at z 30 and so attacks towards -z, Team2 the other way round.
    MatchTest() {
        UseShippedContent();
        RegisterCore();
        RegisterMatch();
        Make(R"(<Object name="Bus"><GameEventDispatcher/></Object>)");
        Make(R"(<Object name="team1Goal" tag="team1Goal" position="0 0 30"><Goal teamSide="Team1"/></Object>)");
        Make(R"(<Object name="team2Goal" tag="team2Goal" position="0 0 -30"><Goal teamSide="Team2"/></Object>)");
        Make(R"(<Object name="Field"><Field/></Object>)");
        StartMatchInfo::team1Def = StartMatchInfo::team2Def = nullptr;   // of another test: they would begin a match
        StartMatchInfo::gameModeType = MatchModeType::Classic7vs7;
        Make(R"(<Object name="Match"><MatchManager currentStateType="Playing"/></Object>)");
        Make(R"(<Object name="Trail"><BallTrail curve="0 0; 1 1"/><MeshRenderer/></Object>)");
        teams = Make(R"(<Object name="Teams"><TeamManager/></Object>)").Get<TeamManager>();
        teams->team1 = Make(R"(<Object name="Team1"><Team teamSide="Team1"/></Object>)").Get<Team>();
        teams->team2 = Make(R"(<Object name="Team2"><Team teamSide="Team2"/></Object>)").Get<Team>();
    }

    // 0.216 is the scaled radius, 0.18 * 1.2, so a ball at that height lies on the ground.
    Ball& MakeBall(Vec3 at = {0, 0.216f, 0}) {
        Object& object = Make(R"(<Object name="Ball" layer="Ball" scale="1.2"><Ball/><SphereCollider radius="0.18"/></Object>)");
        object.SetPosition(at);
        auto& ball = *object.Get<Ball>();
        ball.InitMatch();
        return ball;
    }

    // He has no card yet, so a test that needs his skills calls SetPlayerData again. A keeper goes
    // into the team's goalKeeper and not into its players; a second one would take the place of
    // the first.
    PlayerLogic& MakePlayer(TeamSide side, Vec3 at, bool keepsGoal = false) {
        Object& object =
            Make(R"(<Object name="Player"><PlayerLogic/><Object name="Body"><CapsuleCollider radius="0.3" height="2" center="0 1 0"/>
            <Object name="ExtraBone_Ball" position="0 0.2 0.5"/></Object></Object>)");
        object.SetPosition(at);
        // The collider sits on the Body child, so the layer has to reach the children too.
        object.SetLayerDeep(side == TeamSide::Team1 ? Layer::PlayerTeam1Num : Layer::PlayerTeam2Num);
        auto& player = *object.Get<PlayerLogic>();
        Team& team = *teams->GetTeam(side);
        player.SetPlayerData(nullptr, team, keepsGoal);
        if (keepsGoal) team.goalKeeper = player;
        else team.players.emplace_back(player);
        return player;
    }

    // As the match has them: they move as they will be seen.
    PlayerLogic& Toy(TeamSide side, Vec3 at, bool keepsGoal = false) {
        Object& object =
            Clone(*Resources::Load<Template>(std::string("PlayerParts/Characters/Prefabs/") + (keepsGoal ? "Goalkeeper" : "Player")));
        object.SetPosition(at);
        object.layer = side == TeamSide::Team1 ? Layer::PlayerTeam1Num : Layer::PlayerTeam2Num;
        DestroyNow(*object.Get<BehaviourTreeOwner>());   // they do as the test says
        auto& player = *object.Get<PlayerLogic>();
        Team& team = *teams->GetTeam(side);
        player.SetPlayerData(Card(0.5f, 20, PlayerPerks::None, keepsGoal ? PlayerType::Gk : PlayerType::Fwd), team, keepsGoal);
        if (keepsGoal) team.goalKeeper = player;
        else team.players.emplace_back(player);
        return player;
    }
    // A card whose skills are all the same.
    static std::shared_ptr<PlayerDataProps> Card(float base, int level, PlayerPerks perk = PlayerPerks::None,
                                                 PlayerType type = PlayerType::Fwd) {
        // Each call makes its own row and card, so a test may change one player's level without
        // touching another's.
        auto row = std::make_shared<PlayerPropertiesEntry>();
        row->playerType = type;
        row->baseSpeed = row->baseShoot = row->baseShootPrecision = row->baseDefense = row->baseDribbleSkill = row->basePhysic = base;
        row->perk4 = perk;   // a perk counts in any place
        auto card = std::make_shared<PlayerDataProps>("somebody", "");
        card->SetPlayerPropertiesDef(row);
        card->absLevel = level;
        return card;
    }

    // Something he does until it is cancelled.
    struct Doing final : PlayerAction {
        Doing(PlayerLogic& who, PlayerActionType type) : PlayerAction(who, type, false) {}
        std::string GetName() const override { return "Doing"; }
    };
    void Do(PlayerLogic& player, PlayerActionType type) {
        // StartAction gets a bare pointer, so the action has to stay alive here. The list holds
        // pointers, so its growth does not move the actions themselves.
        actions.push_back(std::make_unique<Doing>(player, type));
        player.StartAction(actions.back().get(), true);
    }

    Ref<TeamManager> teams;
    // Nothing is taken out before the fixture ends, even when an action is over.
    std::vector<std::unique_ptr<PlayerAction>> actions;
};

}   // namespace korvanta
