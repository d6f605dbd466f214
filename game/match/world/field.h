#pragma once
#include <array>
#include <memory>

#include "engine/render/material.h"
#include "engine/render/mesh.h"
#include "game/core/singleton.h"
#include "game/match/vocabulary.h"

namespace korvanta {

class Goal;
class PlayerLogic;

// The pitch: lies flat around the origin, its goals at both ends of z. Team1 defends the one at +z. Everybody asks it
// where things are; heights are ignored.
class Field final : public SceneSingleton<Field> {
public:
    static constexpr float FieldYPos = 0.025f;   // of lines and spots

    static void Describe(Fields<Field>& f);
    void OnCreate() override;

    // Settings
    float length = 60, width = 20;
    float circleWidthPerc = 0.5f;   // the circle's radius, as a share of the width
    float lineWidth = 0.1f;
    float areaWidthPerc = 0.75f, areaLengthPerc = 0.3f;
    float goalWidthPerc = 0.3f, goalLengthPerc = 0.09f;   // nobody's
    float goalWidth = 8, goalHeight = 3.05f;
    float smallAreaWidthPerc = 0.5f, smallAreaLengthPerc = 0.1f;
    std::shared_ptr<Material> lineMaterial;
    float grassFriction = 0.94f;
    float penaltyDistanceFromGoal = 5;   // from the front of the area to the spot

    float GetLength() const { return length; }
    float GetWidth() const { return width; }
    float GetGoalWidth() const { return goalWidth; }
    float GetGoalHeight() const { return goalHeight; }

    // Areas of the ground: y and height run along z.
    const Area& FieldBounds() const { return fieldBounds; }
    const Area& AreaTeam1Bounds() const { return areaTeam1Bounds; }
    const Area& AreaTeam2Bounds() const { return areaTeam2Bounds; }
    const Area& GetAreaBounds(TeamSide teamSide) const { return teamSide == TeamSide::Team1 ? areaTeam1Bounds : areaTeam2Bounds; }

    // Places. Penalties and corners are taken at the goal that the side attacks, goal kicks at its own.
    Vec3 GetKickOffPos() const { return Vec3(0); }
    float GetPenaltyZPos() const { return penaltyZPos; }
    Vec3 GetPenaltyPos(TeamSide ts) const { return ts == TeamSide::Team1 ? penaltyPoint2 : penaltyPoint1; }
    Vec3 GetGoalKickPos(TeamSide ts) const;
    Vec3 GetGoalPos(TeamSide ts) const;
    Vec3 GetLeftCornerPos(TeamSide ts) const;
    Vec3 GetRightCornerPos(TeamSide ts) const;
    Goal* GetGoal(TeamSide ts);
    Object* GetGoalTransform(TeamSide ts);

    // Questions
    bool IsPositionInField(Vec3 pos) const;   // on a line is outside
    FieldLocation GetPlayerFieldLocation(Vec3 pos) const;
    FieldLocation GetHalfOrArea(Vec3 pos) const;   // the same as if the lines around the pitch were not there
    Vec3 ClampPositionToBeInsideField(Vec3 pos, float marginPercentage) const;
    float ClampPositionXToBeInsideField(float posx, float marginPercentage) const;
    float ClampPositionZToBeInsideField(float posz, float marginPercentage) const;
    bool IsLeftOrRightToArea(TeamSide ts, Vec3 pos) const;
    bool IsInAttackingSubField(const PlayerLogic& player) const;

    void CalculateFieldMetrics();
    void CreateFieldMesh();   // the white lines
    void Clear();
    void PlaceGoals();   // for whoever sets a scene up

private:
    struct Markings;
    Markings DrawField() const;
    Markings DrawCentralCircle() const;
    Markings DrawSemiCircle(float side) const;
    void PlaceGoal(TeamSide side);

    std::shared_ptr<Mesh> linesMesh;
    Vec3 centerPoint{0}, penaltyPoint1{0}, penaltyPoint2{0};
    Area fieldBounds, areaTeam1Bounds, areaTeam2Bounds;
    Ref<Goal> team1Goal, team2Goal;
    float penaltyZPos = 0;
};

}   // namespace korvanta
