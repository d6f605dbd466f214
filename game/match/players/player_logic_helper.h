#pragma once
#include <span>
#include <vector>

#include "engine/base/maths.h"
#include "engine/base/ref.h"
#include "game/core/engine.h"
#include "game/identity/vocabulary.h"
#include "game/match/vocabulary.h"

namespace korvanta {

class PlayerLogic;
class Team;

// Whom to look for, where a graph or a tool says it in words.
enum class PlayerLogicType {
    Attacker = 0,
    Defender = 1,
    GoalKeeper = 2,
    RandomFieldPlayer = 3,
    ClosestPlayerToBall = 4,
    FarthestPlayerToBall = 5
};

// Questions about who stands where. Null when nobody fits; of two who fit alike the first of the line-up wins.
class PlayerLogicHelper {
public:
    using Excluded = std::span<const Ref<PlayerLogic>>;

    // By role
    static PlayerLogic* FindPlayer(const Team& team, PlayerLogicType plt, Excluded excludeList = {});
    static PlayerLogic* GetAttacker(const Team& team, Excluded excludeList = {});
    static PlayerLogic* GetDefender(const Team& team, Excluded excludeList = {});
    static PlayerLogic* GetRandomPlayer(const Team& team, Excluded excludeList = {});
    static PlayerLogic* GetRandomForwardPlayer(const Team& team, Excluded excludeList = {});
    static PlayerLogic* GetRandomDefenderPlayer(const Team& team, Excluded excludeList = {});
    static PlayerLogic* GetBestPenaltyShooterInField(const Team& team);
    static PlayerLogic* GetPlayerCloseToFieldPosition(const Team& team, FieldPosition ppt, Excluded excludeList = {});   // who faces it

    // By the ball. The team's holder comes first, wherever he is.
    static PlayerLogic* GetClosestPlayerToBall(const Team& team, Excluded excludeList = {});
    static PlayerLogic* GetClosestPlayerToBall(const Team& team, const PlayerLogic* excludePlayer, bool includeGK);
    static PlayerLogic* GetClosestPlayerToBallToAssignAction(const Team& team, Excluded excludeList = {});
    static PlayerLogic* GetClosestPlayerToBallInDefense(const Team& team, Excluded excludeList = {});
    static PlayerLogic* GetClosestPlayerToBallInDefense(const Team& team, const PlayerLogic* excludePlayer);
    // The same, but nobody out of the picture while somebody nearer to the ball stands in it: if need be he who is steered.
    static PlayerLogic* GetNextToSteer(const Team& team, const PlayerLogic* steered);
    static PlayerLogic* GetFarthestPlayerToBall(const Team& team, Excluded excludeList = {});
    static PlayerLogic* GetLatestPlayerThatHadTheBall(const Team& team);

    // By a point or a player
    static PlayerLogic* GetClosestPlayerToPoint(const Team& team, Vec3 point, float maxDistance, Excluded excludeList = {});
    static PlayerLogic* GetClosestPlayer(const Team& team, Vec3 pos, bool includeGoalKeeper, float maxDistance);
    static PlayerLogic* GetClosestPlayer(const PlayerLogic& playerRef, const Team& team, Excluded excludeList, bool includeGoalKeeper);
    static PlayerLogic* GetPlayerCloserToMousePos(const Team& team, float maxDistance);
    static PlayerLogic* GetClosestPlayerToPlayer(const Team& team, const PlayerLogic* playerRef, Excluded excludeList = {});
    static PlayerLogic* GetFarthestPlayerToPlayer(const Team& team, const PlayerLogic* playerRef);
    static PlayerLogic* GetClosestPlayerToPlayerOtherTeam(const PlayerLogic& playerRef);
    static PlayerLogic* GetClosestPlayerInFrontOfPlayerOtherTeam(const PlayerLogic& playerRef);
    static float GetDistanceToOpponentGoal(const PlayerLogic& playerFrom);   // along the pitch

    // Team-mates to pass to, opponents to press
    struct Wanted {
        float maxDistance = 0;
        bool mustBeIdle = false;   // no action, or a finished one
        bool checkIfCanReceivePass = false;
        bool checkClearLineOfPass = false;
        const PlayerLogic* excludePlayer = nullptr;
        Excluded excludeList = {};
    };
    static PlayerLogic* GetClosestTeamPlayer(const PlayerLogic& player, const Wanted& wanted);
    static PlayerLogic* GetClosestTeamPlayerInFrontOfMe(const PlayerLogic& player, const Wanted& wanted);
    static PlayerLogic* GetClosestTeamPlayerInDirection(const PlayerLogic& player, Vec2 dir, const Wanted& wanted);   // of a swipe
    static PlayerLogic* GetClosestTeamPlayerWithoutNearOpponent(const PlayerLogic& player, const Wanted& wanted);
    static PlayerLogic* GetCloserLookingAtPlayer(const PlayerLogic& playerFrom, bool includeGoalKeeper);
    static PlayerLogic* GetClosestOpponentTeamPlayer(const PlayerLogic& player, const Wanted& wanted);
    static PlayerLogic* GetClosestOpponentTeamPlayerInLineOfSight(const PlayerLogic& player, const Wanted& wanted, float maxAngle);
    static std::vector<Ref<PlayerLogic>> GetPlayersWithClearVis(const PlayerLogic& playerSource);
    static bool HasPlayerClearVis(const PlayerLogic& playerSource, const PlayerLogic& playerTarget);
};

}   // namespace korvanta
