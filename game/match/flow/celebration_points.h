#pragma once
#include <vector>

#include "engine/base/maths.h"
#include "game/core/singleton.h"
#include "game/match/vocabulary.h"

namespace korvanta {

// What a player does where he has run to celebrate.
struct CelebrationAnimInfo {
    bool celebrationWithMovement = false;   // it carries him on
    bool celebrationWithMovementHasFriction = false;
    float movCelebrationLen = 0, movCelebrationSpeed = 0;   // seconds, metres a second
};

class CelebrationAnims {
public:
    static CelebrationAnimInfo GetAnimInfo(int idx);   // by the "variation" of his controller
};

// Where scorers run to.
class CelebrationPointManager final : public SceneSingleton<CelebrationPointManager> {
public:
    static void Describe(Fields<CelebrationPointManager>& f);
    Vec3 GetClosestCelebrationPoint(Vec3 position, TeamSide side) const;

    std::vector<Vec3> team1CelebrationMainPoint, team2CelebrationMainPoint;
};

// Where the beaten stand about, one to a place. When all are taken they go to the centre spot.
class DefeatPointManager final : public SceneSingleton<DefeatPointManager> {
public:
    static void Describe(Fields<DefeatPointManager>& f);
    Vec3 GetDefeatPoint() { return taken < celebrationPoints.size() ? celebrationPoints[taken++] : Vec3(0); }

    std::vector<Vec3> celebrationPoints;

private:
    std::size_t taken = 0;
};

// A place beside the pitch for who was sent off.
class ExpulsionPoint final : public Component {
public:
    static void Describe(Fields<ExpulsionPoint>&) {}
    void OnStart() override;   // lifts itself to eye level
};

// Holds the points of its own object and of those below.
class ExpulsionPointManager final : public SceneSingleton<ExpulsionPointManager> {
public:
    static void Describe(Fields<ExpulsionPointManager>&) {}
    Vec3 GetClosestPoint(Vec3 position) const;

protected:
    void Initialize() override { points = Owner().GetAllBelow<ExpulsionPoint>(); }

private:
    std::vector<ExpulsionPoint*> points;
};

}   // namespace korvanta
