#pragma once
#include <memory>
#include <vector>

#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "game/core/singleton.h"
#include "game/match/vocabulary.h"

namespace engine {
class SphereCollider;
}

namespace korvanta {

class Field;
class Goal;

// The ground of a match scene: which turf lies in it, and whose goal is whose.
class Stadium final : public SceneSingleton<Stadium> {
public:
    static void Describe(Fields<Stadium>& f);
    void OnStart() override;
    void OnFrame() override;

    void ChangeField(int idx);   // by the stadium's location
    Goal* GetGoal(TeamSide ts) const;
    void SetBallCollider(SphereCollider* collider);   // both nets give way to this ball
    void ChangeFieldLightMapsVersion(int idx);        // the backyard's own light, whatever the index

    std::vector<std::shared_ptr<Template>> fieldTemplates;   // each with a goal named "team1…" and another
    Ref<Object> currentFieldGO;                              // the one that lies there
    Ref<Field> field;
    Ref<Goal> goalTeam1, goalTeam2;

private:
    Ref<SphereCollider> ballCollider;   // the nets of the next turf get it too
    Ref<Scene> fieldStadiumScene;
    bool fieldStadiumSceneIsActive = false;
};

}   // namespace korvanta
