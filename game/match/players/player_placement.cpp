/*
 * Puts a player straight onto a spot or turns him about the vertical axis, by writing to his
 * object. Formation slots are found through Layout, and where the team, its formation or the
 * layout is null the player stays as he is. SetPositionFormation chains the most steps: slot,
 * offset along z, clamp to the field, search for a free spot, and facing the ball at the end,
 * because the direction is measured from where he then stands.
 */
#include <array>
#include <cmath>

#include "engine/physics/physics.h"
#include "game/core/layer.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/formation.h"
#include "game/match/players/teams/team.h"
#include "game/match/world/ball.h"
#include "game/match/world/field.h"

// Where a player is put, past his mover.
namespace korvanta {

namespace {
constexpr float kMargin = 0.1f;   // share of the pitch that stays free at its lines

const FormationPlayerStartingPositions* Layout(Team* team, FormationStartingPositionType type) {
    const Formation* formation = team ? team->GetFormation() : nullptr;
    return formation ? formation->GetStartingFormation(type) : nullptr;
}
}   // namespace

void PlayerLogic::SetPosition(Vec3 pos) { Owner().SetPosition({pos.x, Position().y, pos.z}); }

void PlayerLogic::ResetYPosition() { Owner().SetPosition({Position().x, 0, Position().z}); }

void PlayerLogic::MoveToPos(Vec3 newPos, bool lookAtPos, bool clampToField) {
    // Turns before the move, since FaceAt measures from the present position; after an unclamped
    // move the way would be zero and he would keep his old heading.
    if (lookAtPos) FaceAt(newPos);
    Owner().SetPosition(clampToField ? Field::Instance()->ClampPositionToBeInsideField(newPos, kMargin) : newPos);
}

void PlayerLogic::MoveToPosition(FormationStartingPositionType pt, bool attackTeam) {
    const auto* layout = Layout(GetTeam(), pt);
    if (!layout) return;
    const auto& slot = isGoalKeeper ? layout->GetGoalkeeperPosition(attackTeam) : layout->GetPlayerPosition(playerIdx, attackTeam);
    Owner().SetPosition(slot.GetWorldPosition(teamSide));
    Owner().SetEuler({0, layout->keeperPosition.GetWorldRotation(teamSide), 0});   // all look the same way
}

void PlayerLogic::SetPositionFormation(FormationStartingPositionType posType, bool isAttacking, float offsetZ) {
    const auto* layout = Layout(GetTeam(), posType);
    if (!layout) return;
    const Vec3 place = layout->GetPlayerPosition(playerIdx, isAttacking).GetWorldPosition(teamSide);
    // The heights of 0 do not reach the player: SetPosition keeps his present y.
    SetPosition(GetFreePosition(Field::Instance()->ClampPositionToBeInsideField({place.x, 0, place.z + offsetZ}, kMargin)));
    FaceAtBall();
}

Vec3 PlayerLogic::GetFreePosition(Vec3 pos) {
    const auto isFree = [](Vec3 spot) {
        // Room for one hit is enough, as only zero or not zero matters.
        std::array<Collider*, 1> found{};
        const auto players = Layer::PlayerTeam1 | Layer::PlayerTeam2 | Layer::GoalKeeperTeam1 | Layer::GoalKeeperTeam2;
        return Physics::OverlapSphere(spot, 1, players, found) == 0;
    };
    if (isFree(pos)) return pos;
    Vec3 spot = pos;
    // Tries eight neighbours, straight ones first, and clamps each again because a step may cross
    // the margin. From (10, 0, 5) the first is (11, 0, 5) and the last (9, 0, 4). If none is free,
    // that last one is returned.
    for (const Vec2 way : {Vec2(1, 0), Vec2(-1, 0), Vec2(0, 1), Vec2(0, -1), Vec2(1, 1), Vec2(1, -1), Vec2(-1, 1), Vec2(-1, -1)}) {
        spot = Field::Instance()->ClampPositionToBeInsideField({pos.x + way.x, 0, pos.z + way.y}, kMargin);
        if (isFree(spot)) break;
    }
    return spot;
}

void PlayerLogic::FaceAt(Vec3 position) {
    const Vec3 way(position.x - Position().x, 0, position.z - Position().z);
    // Without a direction he keeps his heading; atan2(0, 0) would turn him to 0 degrees.
    if (way == Vec3(0)) return;
    // With x first, 0 degrees is +z and 90 is +x.
    Owner().SetEuler({0, glm::degrees(std::atan2(way.x, way.z)), 0});
}

void PlayerLogic::FaceAtBall() {
    if (const auto* ball = Ball::Instance()) FaceAt(ball->Position());
}

}   // namespace korvanta
