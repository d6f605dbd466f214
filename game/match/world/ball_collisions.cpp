/*
 * Searches the way between the ball's last two places and turns what it finds into a bounce, a
 * goal or a new holder. CheckCollisions runs first in a step and fills collisionInfo: surfaces
 * come before the goal's inside, and that before players. CheckGoalCollision and
 * CheckPlayerCollision then act on that record, so they need a fresh search before them. The
 * search leaves place and speed alone, but it already sets fieldPosition, from which ReportGoal
 * tells a goal, and may end a shot or a pass.
 */
#include <optional>
#include <tuple>

#include "engine/base/random.h"
#include "engine/physics/collider.h"
#include "engine/scene/object.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/core/audio_manager.h"
#include "game/core/layer.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/field.h"
#include "game/match/world/force_field.h"

// What the ball's last way led into, and what comes of it.
namespace korvanta {

namespace {
constexpr float kFastestToStop = 20;   // by a player, metres a second
}

void Ball::CheckCollisions() {
    constexpr std::uint32_t kSurfaces = Layer::GoalInside | Layer::GoalNet | Layer::GoalPost | Layer::FieldBoundaries;
    constexpr std::uint32_t kBodies = Layer::PlayerTeam1 | Layer::PlayerTeam2 | Layer::GoalKeeperTeam1 | Layer::GoalKeeperTeam2;
    const Vec3 from = ballInfo.PrevPosition();
    Vec3 way = ballInfo.Position() - from;
    float length = glm::length(way);
    if (length <= 0.002f) {   // a ball at rest feels for what it lies on; after a bounce it would find the same bar again
        way = -kUp;
        length = justBounced ? 0 : 0.5f;
    }
    // Holds for one search; by the next the ball has moved on or may feel for the ground again.
    justBounced = false;
    way = Normalized(way);
    // Twice the ball's radius, 0.432 by default, so players get it a little before it touches
    // them.
    const float reach = 2 * GetScaledRadius();
    collisionInfo.collidedWith = BallCollidedWith::Nothing;

    Hit hit;
    if (Physics::Ray(from, way, length, kSurfaces, hit)) {
        shootingToGoal = false;
        // collidedWith stays Nothing here, so the surface gives neither a bounce nor a goal.
        if (TutorialManager::IsAnyActive() && !TutorialManager::Instance()->AllowsGoal()) return;
        if (hit.collider->Owner().layer == Layer::GoalInsideNum) TakeGoalInside(hit, from, way, length);
        else TakeSurroundings(hit);
        // A surface hides the players: bodies on the same way are not looked for in this step.
        return;
    }

    std::array<Collider*, 2> goals{};
    // The ray follows the ball's centre and can miss a goal that the ball only reaches with its
    // side.
    if (Physics::OverlapSphere(ballInfo.Position(), reach, Layer::GoalInside, goals) > 0) {
        collisionInfo.collidedWith = BallCollidedWith::GoalInside;
        collisionInfo.colPoint = ballInfo.Position();
        // No real direction; nothing bounces by it, as CheckGoalCollision passes over GoalInside.
        collisionInfo.colNormal = Vec3(1);
        fieldPosition = GoalByPlace();
        return;
    }

    std::array<Hit, 16> bodies;
    const int met = Physics::SweepSphereAll(from, reach, way, length, kBodies, bodies, StartOverlap::Reported);
    // Once a step meets no body, the passer may take the ball again. A guided pass keeps him,
    // because MoveGuided measures its way from him and frees the ball without him.
    if (met > 0) TakePlayer(std::span(bodies).first(static_cast<std::size_t>(met)), from);
    else if (movementMode != BallMovementMode::MagneticPass) sourcePassPlayer = nullptr;
}

// Asks only for the end of the pitch, so the ball must be known to be in a goal. At negative z the
// goal counts for Team1.
FieldLocation Ball::GoalByPlace() const { return ballInfo.Position().z < 0 ? FieldLocation::GoalForTeam1 : FieldLocation::GoalForTeam2; }

void Ball::TakeSurroundings(const Hit& hit) {
    const Object& surface = hit.collider->Owner();
    const auto* info = surface.Get<PhysicsTriggerInfo>();
    collisionInfo.colPoint = hit.point;
    collisionInfo.colNormal = hit.normal;
    // Without its own values a surface nearly kills the ball: at 20 metres a second and a
    // bounciness of 0.5 it leaves with 0.1.
    collisionInfo.att = info ? info->attenuation : 0.01f;
    collisionInfo.postMaterial = info ? info->postMaterial : PostMaterial::Wood;
    // Whatever is no post counts as net, the field's boundaries included.
    collisionInfo.collidedWith = surface.layer == Layer::GoalPostNum ? BallCollidedWith::GoalPost : BallCollidedWith::GoalNet;
    if (surface.layer != Layer::GoalPostNum)
        if (auto* field = surface.Get<ForceField>()) field->OnHit(hit.point, hit.normal, 5);
    // After a contact with a surface the shooter may have the ball again.
    playerShooter = nullptr;
}

// A ball that crosses the net behind the line in the same step is a goal and bounces off the net.
void Ball::TakeGoalInside(const Hit& hit, Vec3 from, Vec3 way, float length) {
    // Relies on the order of FieldLocation: from a place that sorts after Area2 the ball does not
    // enter the goal.
    if (fieldPosition > FieldLocation::Area2) return;
    collisionInfo.collidedWith = BallCollidedWith::GoalInside;
    collisionInfo.colPoint = hit.point;
    collisionInfo.colNormal = hit.normal;
    Hit net;
    if (Physics::Ray(from, way, length, Layer::GoalNet, net)) {
        collisionInfo.collidedWith = BallCollidedWith::GoalNet;
        collisionInfo.colPoint = net.point;
        collisionInfo.colNormal = net.normal;
        if (const auto* info = net.collider->Owner().Get<PhysicsTriggerInfo>()) {
            collisionInfo.att = info->attenuation;
            collisionInfo.postMaterial = info->postMaterial;
        }
    }
    // Set with or without the net. GoalInside alone causes no bounce, and the ball flies on.
    fieldPosition = GoalByPlace();
}

// Of several, the first on the ball's way counts, then the nearest to it. Chance decides a dead heat: who was created
// first has no better right. The shooter counts only when nobody else is there.
void Ball::TakePlayer(std::span<const Hit> bodies, Vec3 from) {
    using Rank = std::tuple<bool, float, float>;
    std::optional<Rank> best;
    int equals = 0;
    const bool isHard = glm::length(ballInfo.velocity) > kFastestToStop;
    for (const Hit& hit : bodies) {
        // Whoever stands close behind a kicker does not block his shot.
        if (isHard && glm::dot(ballInfo.velocity, hit.collider->Body().center - from) < 0) continue;
        auto* player = hit.collider->Owner().GetAbove<PlayerLogic>();
        if (!player || sourcePassPlayer == player || playerOwner == player || player->IsStunned()) continue;
        const bool isShooter = playerShooter == player;
        // Stands before the next test, so even a fallen player ends the shot to goal, though the
        // ball passes over him.
        if (!isShooter) shootingToGoal = false;
        if (player->IsFallDown()) continue;
        // Compared from left to right, and false sorts before true: a defender at 0.4 beats the
        // shooter at 0.
        const Rank rank(isShooter, hit.distance, hit.collider->Body().DistanceTo(from));
        if (best && *best < rank) continue;
        equals = best == rank ? equals + 1 : 1;
        // The first of a rank is taken for certain, a second equal one with a chance of 1/2, a
        // third with 1/3, which leaves each of three the same 1/3. A better rank starts again at
        // 1.
        if (Random::Range(0, equals) > 0) continue;
        best = rank;
        collisionInfo.playerCollision = player;
        collisionInfo.colPoint = hit.point;
        collisionInfo.colNormal = hit.normal;
    }
    if (!best) return;
    collisionInfo.collidedWith = BallCollidedWith::Player;
    if (auto* teams = TeamManager::Instance())
        for (Team* team : {teams->GetTeam1(), teams->GetTeam2()})
            if (team) team->ClearPassLockToAll();
}

bool Ball::CheckGoalCollision() {
    if (collisionInfo.collidedWith != BallCollidedWith::GoalNet && collisionInfo.collidedWith != BallCollidedWith::GoalPost) return false;
    // Set 5 millimetres off the surface, so that the next way does not start on it.
    Bounce(collisionInfo.colPoint + collisionInfo.colNormal * 0.005f, collisionInfo.colNormal, collisionInfo.att,
           collisionInfo.postMaterial);
    return true;
}

bool Ball::CheckPlayerCollision() {
    if (collisionInfo.collidedWith != BallCollidedWith::Player || !collisionInfo.playerCollision ||
        collisionInfo.playerCollision == playerShooter)
        return false;
    PlayerLogic& player = *collisionInfo.playerCollision;
    const bool isOwnPass = shootIsPass && passTeam == player.GetTeamSide();
    // At 18 metres a second anybody stops the ball; at 25 it bounces off, unless it is a pass from
    // his own side.
    if (glm::length(ballInfo.velocity) <= kFastestToStop || isOwnPass) {
        if (player.IsGoalKeeper()) GiveToKeeper(player);
        else SetPlayerOwner(&player, true);
        return true;
    }
    // It leaves where the player faces, not along the contact's normal: 25 metres a second become
    // 2.5 at a bounciness of 0.5.
    Bounce(collisionInfo.colPoint, player.Owner().Forward(), 0.2f, PostMaterial::None);
    // After Bounce, which clears the effects.
    ActivateFX(player.IsGoalKeeper() ? BallFX::BlueHit : BallFX::None);
    return false;
}

void Ball::GiveToKeeper(PlayerLogic& keeper) {
    if (!keeper.IsIdleOrPerformingBasicActions()) return;   // a dive deals with the ball itself
    Stop();
    // A keeper who may not use his hands passes to the closest mate; with none found, the ball
    // stays stopped before him.
    if (keeper.MayUseHands()) {
        keeper.StartAction_GoalKeeperCatchBall(true);
    } else if (const Team* team = keeper.GetTeam()) {
        if (auto* mate = PlayerLogicHelper::GetClosestPlayer(keeper, *team, {}, false))
            keeper.StartAction_PassBall(mate, PassType::Ground, true);
    }
}

void Ball::Bounce(Vec3 pos, Vec3 normal, float att, PostMaterial postMat) {
    const float before = glm::length(ballInfo.velocity);
    // A contact point of zero means that the bodies overlapped from the start.
    if (pos.x != 0 && pos.z != 0) {
        ballInfo.SetPosition(pos);
        ballInfo.ResetPrevPosition();   // the way that led through the surface is void: it would be met again from behind
        justBounced = true;
    }
    ballInfo.magnusN = 0;
    // The angle it came in at does not matter: the ball leaves straight along the normal with what
    // is left of its speed.
    ballInfo.velocity = normal * (before * att * bounciness);
    ballInfo.eulerAngles = {5, 0, 0};
    // Judged by the speed before the contact, so gentle touches make no sound.
    if (before > 5 && AudioManager::IsAvailable()) {
        if (postMat == PostMaterial::Wood || postMat == PostMaterial::Metal) PlaySound(SndId::BallHitPost);
        if (postMat == PostMaterial::ForceField) PlaySound(SndId::ForceFieldImpact);
    }
    DeactivateFX();
    FaceAlong(ballInfo.velocity);
}

}   // namespace korvanta
