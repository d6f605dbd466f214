#pragma once
#include <functional>
#include <limits>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/maths.h"
#include "engine/scene/object.h"
#include "game/core/engine.h"
#include "game/match/players/teams/formation.h"
#include "game/match/vocabulary.h"

namespace engine {
class Template;
class Texture;
}   // namespace engine

namespace korvanta {

class Goal;
class PlayerDataProps;
class PlayerLogic;
class TeamActionManager;
class TeamData;

enum class TeamStrategy { Normal = 0, Pressing = 1, Passes = 2, KickToGoal = 3 };

// One side of a match: its players, who steers them, and what they all need to know.
class Team final : public Component {
public:
    static void Describe(Fields<Team>& f);
    static constexpr auto frameOrder = FrameOrder::Teams;

    struct Setup {
        std::shared_ptr<TeamData> teamDef;
        TeamSide side = TeamSide::Team1;
        TeamControlledBy controlledBy = TeamControlledBy::CPU;
        bool isAttacker = false;
        int baseLevel = 0;      // raises the cards of a side that the computer plays
        bool capLevel = true;   // within their quality
    };
    void Init(const Setup& setup);
    void InitMatch();
    void Think();   // once a frame: somebody's turn to decide

    // Who plays
    TeamSide GetTeamSide() const { return teamSide; }
    std::string GetTeamName() const;
    const std::shared_ptr<TeamData>& GetTeamData() const { return teamDef; }
    TeamControlledBy GetControlledBy() const { return controlledBy; }
    void SetControlledBy(TeamControlledBy ctrlBy);
    Team* GetOpposingTeam() const;
    const std::vector<Ref<PlayerLogic>>& GetPlayers() const { return players; }                     // without the keeper
    const std::vector<Ref<PlayerLogic>>& GetAlternatePlayers() const { return alternatePlayers; }   // the bench
    PlayerLogic* GetGoalKeeper() const;
    PlayerLogic* GetPlayerByIdx(int idx) const;   // null outside
    PlayerLogic* GetPlayerById(std::string_view playerId) const;
    template <class F> void ForAll(F call) const {         // the field players, then the keeper
        for (std::size_t i = 0; i < players.size(); ++i)   // the call may change the line-up
            if (PlayerLogic* player = players[i].Get()) call(*player);
        if (PlayerLogic* keeper = GetGoalKeeper()) call(*keeper);
    }

    // Facts of the game
    Vec3 GetDirectionToGoal() const { return teamSide == TeamSide::Team1 ? Vec3(0, 0, -1) : Vec3(0, 0, 1); }   // of attack
    Goal* GetGoal() const;                                                                                     // that it defends
    PlayerLogic* GetPlayerWithBall() const;
    bool HasBall() const { return GetPlayerWithBall(); }
    int GetBallTeamOwner() const;   // 0 nobody, 1 this side, 2 the other
    PlayerLogic* GetClosestPlayerToBall() const;
    PlayerLogic* GetSecondClosestPlayerToBall() const;
    PlayerLogic* GetPlayerWithMinTimeToReachBall(float* minTimeToReachBall = nullptr) const;
    TeamActionManager* GetTeamActionManager() const { return teamActionManager.get(); }   // none in mini-games
    int GetScore() const { return score; }
    void SetScorePlusOne() { ++score; }

    // Tactics
    TeamStrategy GetTeamStrategy() const { return teamStrategy; }
    void SetStrategy(TeamStrategy strategy) { teamStrategy = strategy; }
    void SetChaserToOpponent(PlayerLogic* chaser, PlayerLogic* target);   // the first of a frame counts
    PlayerLogic* GetChaserToOpponent() const;
    PlayerLogic* GetChasedPlayer() const;
    void UpdatePassTimeStamp();
    double SecondsSinceLastPass() const;   // of the real clock

    // Places
    AlignmentType GetAlignmentType() const;
    const Formation* GetFormation();
    void ChangeFormationAlignment(AlignmentType alignmentType);
    void MoveToPositions(FormationStartingPositionType pt, bool hasBall, bool includeGK);
    void ResetFormationToKickoff(bool isAttacker) { MoveToPositions(FormationStartingPositionType::KickOff, isAttacker, true); }
    void ResetFormationToIntroScene(bool isAttacker);

    // Changes of the line-up, by ids
    void ChangeFieldPlayersIndexes(const std::vector<std::string>& playersLineUp, AlignmentType alignmentType);
    void SubstitutePlayers(const std::vector<std::string>& fieldIds, const std::vector<std::string>& benchIds, std::string_view keeperId);
    std::pair<std::string, std::string> AutoSubstitutePlayers();   // who came in and who went; empty when nobody did

    // All of them
    void ForceCancelAllActions();
    void StopAll();
    void ResetAnimator();
    void ResetAnimParameters();
    void ShowAllPlayerUI();
    void HideAllPlayerUI();
    void ClearPassLockToAll();
    void StunAll(float time);
    const std::shared_ptr<Template>& GetStunnedEffectTemplateRef() const { return stunnedEffectTemplate; }

    TeamSide teamSide = TeamSide::Team1;
    TeamControlledBy controlledBy = TeamControlledBy::CPU;
    std::vector<Ref<PlayerLogic>> players;   // in the order of their places
    Ref<PlayerLogic> goalKeeper;

private:
    enum class Body { ByCard, FieldPlayer, Keeper };
    PlayerLogic& CreatePlayerLogic(const std::shared_ptr<PlayerDataProps>& card, Body body, int index);
    PlayerLogic& Rebuild(PlayerLogic& player, Body body);
    void TakeGoal(PlayerLogic& player);
    void PutAt(PlayerLogic& player, Vec3 place) const;
    void LineUpForPicture(PlayerLogic& player, Vec3 place, int variation) const;
    void UpdateClosestPlayerToBallRef();

    std::shared_ptr<TeamData> teamDef;
    std::vector<Ref<PlayerLogic>> alternatePlayers;
    Ref<PlayerLogic> closestPlayerToBall, secondPlayerClosestToBall;
    const Formation* formation = nullptr;
    std::shared_ptr<TeamActionManager> teamActionManager;
    int score = 0;
    std::shared_ptr<Texture> shirtTex, gkShirtTex;
    std::shared_ptr<Template> stunnedEffectTemplate;
    TeamStrategy teamStrategy = TeamStrategy::Normal;
    float thinkAccumTime = 0;   // of real time
    int currentThinkPlayerIdx = 0;
    double lastPassTimeStamp = std::numeric_limits<double>::lowest();   // of the real clock
    Ref<PlayerLogic> playerChaser, targetPlayer;
    std::int64_t chaserFrameNum = -1;
};

}   // namespace korvanta
