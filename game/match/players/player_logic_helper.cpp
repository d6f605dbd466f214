/*
 * Picks a player out of a team: by role, by nearness to the ball, a point or another player, by
 * direction, or as receiver of a pass. Many searches hand Best a test and a measure, where the
 * smallest measure wins, or First a test alone, where the order of the team's list decides. Both
 * go through the field players only, so several methods compare the team's keeper separately.
 * Nothing is stored between calls: positions, the ball's holder and current actions are read anew,
 * and null means that nobody was found.
 */
#include "game/match/players/player_logic_helper.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <initializer_list>
#include <limits>

#include "engine/base/log.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "game/core/layer.h"
#include "game/core/math_utils.h"
#include "game/core/random_table.h"
#include "game/identity/players/player_appearance.h"
#include "game/match/hud/input_manager.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/world/ball.h"
#include "game/match/world/field.h"
#include "game/squad/cards/player_data_props.h"

namespace korvanta {

namespace {

constexpr float kFar = std::numeric_limits<float>::max();

bool IsIn(PlayerLogicHelper::Excluded list, const PlayerLogic& player) {
    return std::ranges::any_of(list, [&](const Ref<PlayerLogic>& one) { return one == &player; });
}

// Lessons hide those whom they do not need.
bool TakesPart(const PlayerLogic& player) { return player.IsPlayingInField() && player.Owner().IsActive(); }

// The field player with the smallest measure; an equal one does not push the first aside.
template <class Fits, class Measure> PlayerLogic* Best(const Team* team, Fits fits, Measure measure, float below = kFar) {
    // The parameter below starts as the limit and then holds the best measure so far. With a limit
    // of 5 and measures 7, 4, 4 the first is refused, the second taken and the third, not smaller
    // than 4, passed over. Farthest searches use the negated distance with a limit of 0.
    PlayerLogic* best = nullptr;
    if (!team) return best;
    for (const auto& player : team->GetPlayers()) {
        if (!player || !fits(*player)) continue;
        const float value = measure(*player);
        if (value >= below) continue;
        below = value;
        best = player.Get();
    }
    return best;
}

template <class Fits> PlayerLogic* First(const Team& team, Fits fits) {
    for (const auto& player : team.GetPlayers())
        if (player && fits(*player)) return player.Get();
    return nullptr;
}

auto Available(PlayerLogicHelper::Excluded excludeList) {
    return [excludeList](const PlayerLogic& player) { return TakesPart(player) && !IsIn(excludeList, player); };
}

auto DistanceTo(Vec3 point) {
    return [point](const PlayerLogic& player) { return glm::distance(player.Position(), point); };
}

Vec3 BallPlace() { return Ball::Instance()->Owner().Position(); }

// Just above, so that "at most" includes the border itself.
float UpTo(float most) { return std::nextafter(most, kFar); }

// Ahead is where his side attacks.
float Ahead(const PlayerLogic& player, Vec3 from) {
    // Team1 attacks towards smaller z. From z 2, a player at z -3 is 5 m ahead for Team1, (-5) *
    // -1, and 5 m behind for Team2.
    return (player.Position().z - from.z) * (player.GetTeamSide() == TeamSide::Team1 ? -1.0f : 1.0f);
}

std::uint32_t OpponentsOf(const PlayerLogic& player) {
    return player.GetTeamSide() == TeamSide::Team1 ? Layer::PlayerTeam2 : Layer::PlayerTeam1;
}

// Keepers are never in the way.
bool HasClearLineOfPass(const PlayerLogic& from, const PlayerLogic& to) {
    // The sweep starts at the ball but takes its direction and length from the two players, so it
    // fits a pass only while the ball is near the passer. Its radius is that of the ball, which
    // makes a gap narrower than the ball count as closed.
    Hit hit;
    const Vec3 way = to.Position() - from.Position();
    const Ball& ball = *Ball::Instance();
    return !Physics::SweepSphere(ball.Position(), ball.GetScaledRadius(), Normalized(way), glm::length(way), OpponentsOf(to), hit);
}

float Angle(Vec2 from, Vec2 to) {   // counter-clockwise, -180 to 180
    // From (0, 1) to (1, 0) the cross product is -1 and the dot product 0, which gives -90: a turn
    // to the right is negative.
    return glm::degrees(std::atan2(from.x * to.y - from.y * to.x, glm::dot(from, to)));
}

float AngleAside(const PlayerLogic& player, const PlayerLogic& other) {   // 0 straight ahead
    return Vector3Ex::Angle(player.Owner().Forward(), Normalized(other.Position() - player.Position()));
}

bool IsFree(const PlayerLogic& player, const PlayerLogicHelper::Wanted& wanted) { return !wanted.mustBeIdle || player.IsActionFinished(); }

}   // namespace

// By role

PlayerLogic* PlayerLogicHelper::FindPlayer(const Team& team, PlayerLogicType plt, Excluded excludeList) {
    switch (plt) {
        case PlayerLogicType::Attacker: return GetAttacker(team, excludeList);
        case PlayerLogicType::Defender: return GetDefender(team, excludeList);
        case PlayerLogicType::GoalKeeper: return team.GetGoalKeeper();
        case PlayerLogicType::RandomFieldPlayer: return GetRandomPlayer(team, excludeList);
        case PlayerLogicType::ClosestPlayerToBall: return GetClosestPlayerToBall(team, excludeList);
        case PlayerLogicType::FarthestPlayerToBall: return GetFarthestPlayerToBall(team, excludeList);
    }
    return nullptr;
}

static PlayerLogic* OfType(const Team& team, PlayerType type, PlayerLogicHelper::Excluded excludeList) {
    const auto available = Available(excludeList);
    return First(team, [&](const PlayerLogic& player) { return player.GetPlayerType() == type && available(player); });
}

PlayerLogic* PlayerLogicHelper::GetAttacker(const Team& team, Excluded excludeList) { return OfType(team, PlayerType::Fwd, excludeList); }

PlayerLogic* PlayerLogicHelper::GetDefender(const Team& team, Excluded excludeList) { return OfType(team, PlayerType::Def, excludeList); }

PlayerLogic* PlayerLogicHelper::GetRandomPlayer(const Team& team, Excluded excludeList) {
    const auto available = Available(excludeList);
    const auto count = static_cast<std::int32_t>(team.GetPlayers().size());
    // Up to ten draws keep the choice random; when all of them hit somebody excluded or absent,
    // the first available player is taken, so that null means nobody is available at all.
    for (int i = 0; i < 10 && count > 0; ++i)
        if (PlayerLogic* drawn = team.GetPlayerByIdx(RandomTable::GetRandom(0, count)); drawn && available(*drawn)) return drawn;
    PlayerLogic* first = First(team, available);
    if (!first) Log::Warning("GetRandomPlayer is returning null");
    return first;
}

PlayerLogic* PlayerLogicHelper::GetRandomForwardPlayer(const Team& team, Excluded excludeList) {
    const auto available = Available(excludeList);
    const auto& players = team.GetPlayers();
    // Searches from the back of the list, so it gives the last available player, and the same one
    // again while nobody drops out. GetRandomDefenderPlayer gives the first.
    const auto last = std::find_if(players.rbegin(), players.rend(), [&](const auto& player) { return player && available(*player); });
    return last == players.rend() ? nullptr : last->Get();
}

PlayerLogic* PlayerLogicHelper::GetRandomDefenderPlayer(const Team& team, Excluded excludeList) {
    return First(team, Available(excludeList));
}

PlayerLogic* PlayerLogicHelper::GetBestPenaltyShooterInField(const Team& team) {
    // Forwards come before midfielders and these before defenders, the first of the list within
    // each. If none takes part, the last player of the list is given without that test, and the
    // keeper when the list is empty.
    for (const PlayerType type : {PlayerType::Fwd, PlayerType::Mid, PlayerType::Def})
        if (PlayerLogic* found = OfType(team, type, {})) return found;
    return team.GetPlayers().empty() ? team.GetGoalKeeper() : team.GetPlayers().back().Get();
}

PlayerLogic* PlayerLogicHelper::GetPlayerCloseToFieldPosition(const Team& team, FieldPosition ppt, Excluded excludeList) {
    using F = FieldPosition;
    using Sets = std::initializer_list<std::initializer_list<F>>;
    const auto available = Available(excludeList);
    const auto search = [&](Sets sets) {
        // Sets are tried in turn, and positions within one set count the same. For MD an MF is
        // looked for first; failing him, an LF or RF, whichever comes first in the team's list.
        for (const auto& set : sets)
            if (PlayerLogic* found = First(team, [&](const PlayerLogic& player) {
                    const auto look = player.GetPlayerData() ? player.GetPlayerData()->GetPlayerAppearanceDef() : nullptr;
                    return available(player) && look && std::ranges::find(set, look->fieldPos) != set.end();
                }))
                return found;
        return First(team, available);
    };
    switch (ppt) {
        // The D places ask for F places and the reverse, with L and R crossed: LD begins with RF,
        // RF with LD.
        case F::LD: return search({{F::RF}, {F::MF}, {F::LF}});
        case F::MD: return search({{F::MF}, {F::LF, F::RF}});
        case F::RD: return search({{F::LF}, {F::MF}, {F::RF}});
        case F::LF: return search({{F::RD}, {F::MD}, {F::LD}, {F::RF}});
        case F::MF: return search({{F::MD}, {F::LD, F::RD}, {F::MF}});
        case F::RF: return search({{F::LD}, {F::MD}, {F::RD}, {F::LF}});
        default: return search({{F::LD}, {F::MD}, {F::RD}, {F::LF}});
    }
}

// By the ball

PlayerLogic* PlayerLogicHelper::GetClosestPlayerToBall(const Team& team, Excluded excludeList) {
    // The holder needs no measuring and is not asked whether he takes part; only the exclusion can
    // pass him over.
    if (PlayerLogic* holder = team.GetPlayerWithBall(); holder && !IsIn(excludeList, *holder)) return holder;
    return Best(&team, Available(excludeList), DistanceTo(BallPlace()));
}

PlayerLogic* PlayerLogicHelper::GetClosestPlayerToBall(const Team& team, const PlayerLogic* excludePlayer, bool includeGK) {
    PlayerLogic* holder = team.GetPlayerWithBall();
    if (holder && holder != excludePlayer && (includeGK || !holder->IsGoalKeeper())) return holder;
    const auto distance = DistanceTo(BallPlace());
    PlayerLogic* closest = Best(
        &team, [&](const PlayerLogic& player) { return TakesPart(player) && &player != excludePlayer; }, distance);
    // The keeper is not among the field players that Best goes through, so he is compared
    // afterwards; at equal distance the field player stays.
    PlayerLogic* keeper = includeGK ? team.GetGoalKeeper() : nullptr;
    return keeper && keeper != excludePlayer && (!closest || distance(*keeper) < distance(*closest)) ? keeper : closest;
}

PlayerLogic* PlayerLogicHelper::GetClosestPlayerToBallToAssignAction(const Team& team, Excluded excludeList) {
    if (PlayerLogic* holder = team.GetPlayerWithBall(); holder && !IsIn(excludeList, *holder)) return holder;
    const auto available = Available(excludeList);
    return Best(
        &team, [&](const PlayerLogic& player) { return available(player) && player.CanReceiveNewAction(); }, DistanceTo(BallPlace()));
}

PlayerLogic* PlayerLogicHelper::GetClosestPlayerToBallInDefense(const Team& team, Excluded excludeList) {
    const Vec3 ball = BallPlace();
    const auto available = Available(excludeList);
    // Below 0 means on his own goal's side of the ball, the place to stop an attack from. If all
    // are past the ball, the plain nearest one is taken.
    PlayerLogic* behind = Best(
        &team, [&](const PlayerLogic& player) { return available(player) && Ahead(player, ball) < 0; }, DistanceTo(ball));
    return behind ? behind : GetClosestPlayerToBall(team, excludeList);
}

PlayerLogic* PlayerLogicHelper::GetClosestPlayerToBallInDefense(const Team& team, const PlayerLogic* excludePlayer) {
    const Vec3 ball = BallPlace();
    const auto defends = [&](const PlayerLogic& player) {
        return TakesPart(player) && &player != excludePlayer && player.IsIdleOrPerformingBasicActions() && Ahead(player, ball) < 5;
    };
    PlayerLogic* near = Best(&team, defends, DistanceTo(ball));
    return near ? near : GetClosestPlayerToBall(team, excludePlayer, false);
}

static bool IsInPicture(const PlayerLogic& player) {
    const Camera* camera = Camera::Main();
    if (!camera) return true;
    // Measured 1 m up, at half of PLAYER_HEIGHT, so his middle has to be in view. In viewport
    // terms the picture runs from 0 to 1, and z above 0 means in front of the camera.
    const Vec3 at = camera->WorldToViewport(player.Position() + Vec3(0, 1, 0));
    return at.z > 0 && at.x > 0 && at.x < 1 && at.y > 0 && at.y < 1;
}

PlayerLogic* PlayerLogicHelper::GetNextToSteer(const Team& team, const PlayerLogic* steered) {
    PlayerLogic* next = GetClosestPlayerToBallInDefense(team, steered);
    if (!next || IsInPicture(*next)) return next;
    const auto distance = DistanceTo(BallPlace());
    const auto stands = [steered](const PlayerLogic& player) {
        // Whoever has just been beaten is not kept.
        const bool isFree = &player == steered ? player.IsIdleOrPerformingBasicActions() : !player.IsFallDown();
        return TakesPart(player) && isFree && IsInPicture(player);
    };
    // The distance of next is the limit: if he is 12 m from the ball and out of the picture, a
    // visible player at 9 m is preferred and one at 15 m is not. The steered player may win here,
    // though the first search left him out.
    PlayerLogic* seen = Best(&team, stands, distance, distance(*next));
    return seen ? seen : next;
}

PlayerLogic* PlayerLogicHelper::GetFarthestPlayerToBall(const Team& team, Excluded excludeList) {
    const auto distance = DistanceTo(BallPlace());
    // Negated, so that the smallest measure is the greatest distance: -10 beats -4. The limit of 0
    // leaves out only somebody exactly on the ball.
    return Best(
        &team, Available(excludeList), [&](const PlayerLogic& player) { return -distance(player); }, 0);
}

PlayerLogic* PlayerLogicHelper::GetLatestPlayerThatHadTheBall(const Team& team) {
    const PlayerLogic* holder = team.GetPlayerWithBall();
    if (!holder) return nullptr;
    // No touches are recorded; the team-mate nearest to the holder now stands in for the last one
    // who had it. Without a holder in this team there is no answer.
    return Best(
        &team, [&](const PlayerLogic& player) { return &player != holder; }, DistanceTo(holder->Position()));
}

// By a point or a player

PlayerLogic* PlayerLogicHelper::GetClosestPlayerToPoint(const Team& team, Vec3 point, float maxDistance, Excluded excludeList) {
    // UpTo makes maxDistance inclusive here, unlike Wanted::maxDistance, which is passed to Best
    // as it is.
    return Best(&team, Available(excludeList), DistanceTo(point), UpTo(maxDistance));
}

PlayerLogic* PlayerLogicHelper::GetClosestPlayer(const Team& team, Vec3 pos, bool includeGoalKeeper, float maxDistance) {
    const auto fits = [&](const PlayerLogic& player) { return includeGoalKeeper || player.GetPlayerType() != PlayerType::Gk; };
    return Best(&team, fits, DistanceTo(pos), UpTo(maxDistance));
}

PlayerLogic* PlayerLogicHelper::GetClosestPlayer(const PlayerLogic& playerRef, const Team& team, Excluded excludeList,
                                                 bool includeGoalKeeper) {
    const auto distance = DistanceTo(playerRef.Position());
    PlayerLogic* closest = GetClosestPlayerToPlayer(team, &playerRef, excludeList);
    PlayerLogic* keeper = includeGoalKeeper ? team.GetGoalKeeper() : nullptr;
    // The keeper must pass the same test as the others, which Best has not applied to him, and is
    // never returned as closest to himself.
    if (!keeper || keeper == &playerRef || !Available(excludeList)(*keeper)) return closest;
    return !closest || distance(*keeper) < distance(*closest) ? keeper : closest;
}

PlayerLogic* PlayerLogicHelper::GetPlayerCloserToMousePos(const Team& team, float maxDistance) {
    const Vec3 point = InputManager::GetFieldPositionBelowMouse();
    return point.x == kFar ? nullptr : GetClosestPlayer(team, point, true, maxDistance);
}

PlayerLogic* PlayerLogicHelper::GetClosestPlayerToPlayer(const Team& team, const PlayerLogic* playerRef, Excluded excludeList) {
    if (!playerRef) return nullptr;
    const auto available = Available(excludeList);
    return Best(
        &team, [&](const PlayerLogic& player) { return &player != playerRef && available(player); }, DistanceTo(playerRef->Position()));
}

PlayerLogic* PlayerLogicHelper::GetFarthestPlayerToPlayer(const Team& team, const PlayerLogic* playerRef) {
    if (!playerRef) return nullptr;
    const auto distance = DistanceTo(playerRef->Position());
    return Best(
        &team, [&](const PlayerLogic& player) { return &player != playerRef && TakesPart(player); },
        [&](const PlayerLogic& player) { return -distance(player); }, 0);
}

PlayerLogic* PlayerLogicHelper::GetClosestPlayerToPlayerOtherTeam(const PlayerLogic& playerRef) {
    return Best(
        playerRef.GetOpposingTeam(), [](const PlayerLogic&) { return true; }, DistanceTo(playerRef.Position()));
}

PlayerLogic* PlayerLogicHelper::GetClosestPlayerInFrontOfPlayerOtherTeam(const PlayerLogic& playerRef) {
    // True when the player is behind the opponent in his own direction of attack. For Team2 at z 0
    // and an opponent at z 6: (0 - 6) * 1 = -6, so in front. If nobody is, the nearest opponent on
    // either side is taken.
    const auto inFront = [&](const PlayerLogic& opponent) { return Ahead(playerRef, opponent.Position()) < 0; };
    PlayerLogic* found = Best(playerRef.GetOpposingTeam(), inFront, DistanceTo(playerRef.Position()));
    return found ? found : GetClosestPlayerToPlayerOtherTeam(playerRef);
}

float PlayerLogicHelper::GetDistanceToOpponentGoal(const PlayerLogic& playerFrom) {
    // Only the length of the pitch counts: a player at the touchline is as near as one in the
    // middle at the same z.
    return std::abs(Field::Instance()->GetGoalPos(playerFrom.GetOpposingTeamSide()).z - playerFrom.Position().z);
}

// Team-mates to pass to, opponents to press

static bool FitsAsReceiver(const PlayerLogic& player, const PlayerLogic& mate, const PlayerLogicHelper::Wanted& wanted) {
    // The sphere sweep stands last: && stops at the first failure, so the physics are asked only
    // about mates who pass the cheaper tests.
    return &mate != &player && TakesPart(mate) && Field::Instance()->IsPositionInField(mate.Position()) &&
           (!wanted.checkIfCanReceivePass || mate.CanReceivePass()) && IsFree(mate, wanted) && &mate != wanted.excludePlayer &&
           !IsIn(wanted.excludeList, mate) && (!wanted.checkClearLineOfPass || HasClearLineOfPass(player, mate));
}

PlayerLogic* PlayerLogicHelper::GetClosestTeamPlayer(const PlayerLogic& player, const Wanted& wanted) {
    const auto fits = [&](const PlayerLogic& mate) { return FitsAsReceiver(player, mate, wanted); };
    return Best(player.GetTeam(), fits, DistanceTo(player.Position()), wanted.maxDistance);
}

PlayerLogic* PlayerLogicHelper::GetClosestTeamPlayerInFrontOfMe(const PlayerLogic& player, const Wanted& wanted) {
    // Team1 wants him two metres ahead, Team2 takes him up to two metres behind.
    const float least = player.GetTeamSide() == TeamSide::Team1 ? 2 : -2;
    const auto fits = [&](const PlayerLogic& mate) {
        return Ahead(mate, player.Position()) >= least && mate.CanReceiveNewAction() && FitsAsReceiver(player, mate, wanted);
    };
    return Best(player.GetTeam(), fits, DistanceTo(player.Position()), wanted.maxDistance);
}

PlayerLogic* PlayerLogicHelper::GetClosestTeamPlayerInDirection(const PlayerLogic& player, Vec2 dir, const Wanted& wanted) {
    // A swipe upwards, (0, 1), belongs to a mate towards smaller z, hence the two reference
    // directions. A swipe to the right, (1, 0), gives -90, and so does a mate at way (-4, 0, 0):
    // the difference is 0, the best there is.
    const float swipe = Angle({0, 1}, dir);
    const auto distance = DistanceTo(player.Position());
    const auto fits = [&](const PlayerLogic& mate) {
        return &mate != &player && TakesPart(mate) && IsFree(mate, wanted) && distance(mate) < wanted.maxDistance;
    };
    return Best(player.GetTeam(), fits, [&](const PlayerLogic& mate) {
        const Vec3 way = mate.Position() - player.Position();
        return std::abs(swipe - Angle({0, -1}, {way.x, way.z}));
    });
}

PlayerLogic* PlayerLogicHelper::GetClosestTeamPlayerWithoutNearOpponent(const PlayerLogic& player, const Wanted& wanted) {
    const auto distance = DistanceTo(player.Position());
    const auto fits = [&](const PlayerLogic& mate) {
        return &mate != &player && IsFree(mate, wanted) && distance(mate) < wanted.maxDistance;
    };
    return Best(player.GetTeam(), fits, [&](const PlayerLogic& mate) {
        const PlayerLogic* opponent = GetClosestOpponentTeamPlayer(mate, {.maxDistance = wanted.maxDistance});
        // Up to 10 m are added for an opponent close to the mate, less the farther off he is. With
        // one 2 m away: 10 * (1 - 2 / 5) = 6, so a mate at 8 m costs 14 and loses to a mate at 12
        // m with no opponent found.
        return distance(mate) + (opponent ? Lerp(10.0f, 0.0f, glm::distance(mate.Position(), opponent->Position()) / 5) : 0);
    });
}

PlayerLogic* PlayerLogicHelper::GetCloserLookingAtPlayer(const PlayerLogic& playerFrom, bool includeGoalKeeper) {
    // Only the angle counts, so a mate 10 degrees aside at 30 m comes before one 25 degrees aside
    // at 5 m.
    const auto aside = [&](const PlayerLogic& mate) { return AngleAside(playerFrom, mate); };
    PlayerLogic* best = Best(
        playerFrom.GetTeam(), [&](const PlayerLogic& mate) { return &mate != &playerFrom && TakesPart(mate); }, aside);
    PlayerLogic* keeper = includeGoalKeeper ? playerFrom.GetTeam()->GetGoalKeeper() : nullptr;
    return keeper && keeper != &playerFrom && (!best || aside(*keeper) < aside(*best)) ? keeper : best;
}

PlayerLogic* PlayerLogicHelper::GetClosestOpponentTeamPlayer(const PlayerLogic& player, const Wanted& wanted) {
    return Best(
        player.GetOpposingTeam(), [&](const PlayerLogic& opponent) { return IsFree(opponent, wanted); }, DistanceTo(player.Position()),
        wanted.maxDistance);
}

PlayerLogic* PlayerLogicHelper::GetClosestOpponentTeamPlayerInLineOfSight(const PlayerLogic& player, const Wanted& wanted, float maxAngle) {
    // The angle only decides who is considered; among those the nearest wins, even if another
    // stands straighter ahead.
    const auto fits = [&](const PlayerLogic& opponent) { return IsFree(opponent, wanted) && AngleAside(player, opponent) < maxAngle; };
    return Best(player.GetOpposingTeam(), fits, DistanceTo(player.Position()), wanted.maxDistance);
}

std::vector<Ref<PlayerLogic>> PlayerLogicHelper::GetPlayersWithClearVis(const PlayerLogic& playerSource) {
    std::vector<Ref<PlayerLogic>> seen;
    for (const auto& mate : playerSource.GetTeam()->GetPlayers())
        if (mate && mate != &playerSource && HasPlayerClearVis(playerSource, *mate)) seen.push_back(mate);
    return seen;
}

bool PlayerLogicHelper::HasPlayerClearVis(const PlayerLogic& playerSource, const PlayerLogic& playerTarget) {
    if (!TakesPart(playerTarget)) return false;
    // Both ends are put at a height of 0.5, so the ray runs level and differences in the heights
    // of the two do not matter.
    const Vec3 from = playerSource.Position(), to = playerTarget.Position(), eyes(from.x, 0.5f, from.z);
    Hit hit;
    return !Physics::Ray(eyes, Normalized(Vec3(to.x, 0.5f, to.z) - eyes), kFar, OpponentsOf(playerSource), hit);
}

}   // namespace korvanta
