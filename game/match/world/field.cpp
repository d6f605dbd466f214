/*
 * Works out where things lie on the pitch from its length, its width and shares of them. The two
 * ends mirror each other through the origin, so a place is often worked out for one team and
 * negated for the other. CalculateFieldMetrics stores the bounds and penalty spots and has to run
 * again after a size changes; the other questions read the settings on each call.
 */
#include "game/match/world/field.h"

#include "engine/scene/template.h"
#include "engine/scene/value_types.h"
#include "game/match/players/player_logic.h"
#include "game/match/world/ball.h"
#include "game/match/world/goal.h"

namespace korvanta {

void Field::Describe(Fields<Field>& f) {
    f("length", &Field::length).Range(1, 200);
    f("width", &Field::width).Range(1, 200);
    f("circleWidthPerc", &Field::circleWidthPerc);
    f("lineWidth", &Field::lineWidth);
    f("areaWidthPerc", &Field::areaWidthPerc);
    f("areaLengthPerc", &Field::areaLengthPerc);
    f("goalWidthPerc", &Field::goalWidthPerc);
    f("goalLengthPerc", &Field::goalLengthPerc);
    f("goalWidth", &Field::goalWidth);
    f("goalHeight", &Field::goalHeight);
    f("smallAreaWidthPerc", &Field::smallAreaWidthPerc);
    f("smallAreaLengthPerc", &Field::smallAreaLengthPerc);
    f("lineMaterial", &Field::lineMaterial);
    f("grassFriction", &Field::grassFriction);
    f("penaltyDistanceFromGoal", &Field::penaltyDistanceFromGoal);
}

void Field::OnCreate() {
    SceneSingleton::OnCreate();
    if (!team2Goal) {
        if (const Object* goal = FindObject("team2Goal")) team2Goal = goal->Get<Goal>();
        else Log::Error("The field has not team 2 goal");
    }
    CalculateFieldMetrics();
    CreateFieldMesh();
}

void Field::CalculateFieldMetrics() {
    const float areaWidth = width * areaWidthPerc, areaLength = length * areaLengthPerc;
    fieldBounds = {-width / 2, -length / 2, width, length};
    areaTeam1Bounds = {-areaWidth / 2, -length / 2, areaWidth, areaLength};
    areaTeam2Bounds = {-areaWidth / 2, length / 2 - areaLength, areaWidth, areaLength};
    centerPoint = {0, FieldYPos, 0};
    // With length 60 the area's front is at 30 - 18 = 12, so the spot lies at 17, which is 13
    // metres before the goal line.
    penaltyZPos = penaltyDistanceFromGoal + (length / 2 - areaLength);
    penaltyPoint1 = {0, FieldYPos, penaltyZPos};
    penaltyPoint2 = {0, FieldYPos, -penaltyZPos};
}

Vec3 Field::GetGoalKickPos(TeamSide ts) const {
    const Vec3 spot(-width * smallAreaWidthPerc / 2, 0, length / 2 - length * smallAreaLengthPerc);
    return ts == TeamSide::Team1 ? spot : -spot;
}

Vec3 Field::GetGoalPos(TeamSide ts) const { return {0, 0, ts == TeamSide::Team1 ? length / 2 : -length / 2}; }

Vec3 Field::GetLeftCornerPos(TeamSide ts) const {
    // Team1 attacks towards -z. Negating both x and z turns the corner half round, so left stays
    // left for the team that looks the other way.
    const Vec3 corner(width / 2, 0, -length / 2);
    return ts == TeamSide::Team1 ? corner : -corner;
}

Vec3 Field::GetRightCornerPos(TeamSide ts) const {
    const Vec3 corner(-width / 2, 0, -length / 2);
    return ts == TeamSide::Team1 ? corner : -corner;
}

Goal* Field::GetGoal(TeamSide ts) {
    const bool first = ts == TeamSide::Team1;
    // A reference, so a goal once found is kept in the member; one that is missing is searched for
    // and logged again on the next call.
    auto& goal = first ? team1Goal : team2Goal;
    if (!goal) {
        if (const Object* found = FindWithTag(first ? "team1Goal" : "team2Goal")) goal = found->Get<Goal>();
        else Log::Error(first ? "The field has not team 1 goal" : "The field has not team 2 goal");
    }
    return goal.Get();
}

Object* Field::GetGoalTransform(TeamSide ts) {
    const Goal* goal = GetGoal(ts);
    return goal ? &goal->Owner() : nullptr;
}

bool Field::IsPositionInField(Vec3 pos) const {
    return -width / 2 < pos.x && pos.x < width / 2 && -length / 2 < pos.z && pos.z < length / 2;
}

FieldLocation Field::GetPlayerFieldLocation(Vec3 pos) const {
    // The sides are tested before the ends, so a place past both is out at the side. A place
    // exactly on a line passes these tests and counts as half or area, though IsPositionInField
    // calls it outside.
    if (pos.x < -width / 2) return FieldLocation::OOBLeft;
    if (pos.x > width / 2) return FieldLocation::OOBRight;
    const bool betweenPosts = -goalWidth / 2 <= pos.x && pos.x <= goalWidth / 2;
    // With a goal 8 wide, x = 3 behind this line is a goal for Team1, the side that attacks here;
    // x = 5 is out.
    if (pos.z < -length / 2) return betweenPosts ? FieldLocation::GoalForTeam1 : FieldLocation::OOBUp;
    if (pos.z > length / 2) return betweenPosts ? FieldLocation::GoalForTeam2 : FieldLocation::OOBDown;
    return GetHalfOrArea(pos);
}

FieldLocation Field::GetHalfOrArea(Vec3 pos) const {
    if (pos.z == 0) return FieldLocation::Center;
    // With the default sizes these are 7.5 and 12, so x = 3, z = 13 is in Area1. The end line is
    // not tested: z = 40 gives Area1 too.
    const float halfArea = width * areaWidthPerc / 2, front = length / 2 - length * areaLengthPerc;
    const bool inArea = -halfArea < pos.x && pos.x < halfArea && std::abs(pos.z) > front;
    if (pos.z > 0) return inArea ? FieldLocation::Area1 : FieldLocation::Side1;
    return inArea ? FieldLocation::Area2 : FieldLocation::Side2;
}

// Between the posts the margin does not count and z may reach 31.5 on a pitch of 60. Elsewhere a
// margin of 0.1 leaves 27, and 9 for x at width 20.
Vec3 Field::ClampPositionToBeInsideField(Vec3 pos, float marginPercentage) const {
    // In front of a goal one may go a little way into it.
    if (-goalWidth / 2 < pos.x && pos.x < goalWidth / 2) return {pos.x, pos.y, Clamp(pos.z, -1.05f * length / 2, 1.05f * length / 2)};
    return {ClampPositionXToBeInsideField(pos.x, marginPercentage), pos.y, ClampPositionZToBeInsideField(pos.z, marginPercentage)};
}

float Field::ClampPositionXToBeInsideField(float posx, float marginPercentage) const {
    const float limit = (1 - marginPercentage) * width / 2;
    return Clamp(posx, -limit, limit);
}

float Field::ClampPositionZToBeInsideField(float posz, float marginPercentage) const {
    const float limit = (1 - marginPercentage) * length / 2;
    return Clamp(posz, -limit, limit);
}

bool Field::IsLeftOrRightToArea(TeamSide ts, Vec3 pos) const {
    // What is left are the strips beside the area, from its front on outwards, even off the pitch.
    if (std::abs(pos.x) < width * areaWidthPerc / 2) return false;
    const float front = length / 2 - length * areaLengthPerc;
    return ts == TeamSide::Team1 ? pos.z > front : pos.z < -front;
}

bool Field::IsInAttackingSubField(const PlayerLogic& player) const {
    const float z = player.Position().z;
    return player.GetTeamSide() == TeamSide::Team1 ? z < 0 : z > 0;
}

void Field::PlaceGoals() {
    PlaceGoal(TeamSide::Team1);
    PlaceGoal(TeamSide::Team2);
}

void Field::PlaceGoal(TeamSide side) {
    const bool first = side == TeamSide::Team1;
    const char* name = first ? "team1Goal" : "team2Goal";
    // Found by name, so placing the goals again moves them instead of adding more.
    Object* object = FindObject(name);
    if (!object) {
        const auto goalTemplate = Resources::Load<Template>("Stadiums/Goals/BasicGoal");
        if (!goalTemplate) return;
        object = &Clone(*goalTemplate);
        object->SetName(name);
        // GetGoal searches by tag, OnCreate and this method by name, so a new goal needs both.
        object->tag = name;
    }
    object->SetParent(&Owner(), true);
    object->SetPosition(GetGoalPos(side));
    object->SetLocalEuler({-90, first ? 0.0f : 180.0f, 0});   // goals are built lying
    auto& goal = first ? team1Goal : team2Goal;
    goal = object->Get<Goal>();
    if (!goal) return;
    goal->teamSide = side;
    if (Ball::IsAvailable()) goal->SetBallCollider(Ball::Instance()->GetCollider());
}

}   // namespace korvanta
