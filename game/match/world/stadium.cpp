/*
 * Keeps track of the turf in a match scene and of the goal on each side. ChangeField swaps the
 * turf for a clone of a template, finds the new goals and hands them the remembered ball collider.
 * Changing the light loads a further scene, which OnFrame makes the active one as soon as it can
 * be found.
 */
#include "game/match/world/stadium.h"

#include "engine/physics/collider.h"
#include "engine/scene/value_types.h"
#include "game/match/world/field.h"
#include "game/match/world/goal.h"

namespace korvanta {

namespace {
constexpr const char* kLightScene = "MatchScene_Level1_BackYard";

Goal* TaggedGoal(std::string_view tag) {
    const Object* object = FindWithTag(tag);
    return object ? object->Get<Goal>() : nullptr;
}
}   // namespace

void Stadium::Describe(Fields<Stadium>& f) {
    f("fieldTemplates", &Stadium::fieldTemplates);
    f("currentFieldGO", &Stadium::currentFieldGO);
    f("field", &Stadium::field);
    f("goalTeam1", &Stadium::goalTeam1);
    f("goalTeam2", &Stadium::goalTeam2);
}

void Stadium::OnStart() {
    // Goals that are already assigned win over tagged ones.
    if (!goalTeam1) goalTeam1 = TaggedGoal("team1Goal");
    if (!goalTeam2) goalTeam2 = TaggedGoal("team2Goal");
    // Nothing is waiting to be activated, so OnFrame stays idle until a light scene is asked for.
    fieldStadiumSceneIsActive = true;
}

void Stadium::ChangeField(int idx) {
    // At once: its goals must not be found below.
    DestroyNow(currentFieldGO);
    // An index out of range throws; a negative one turns into a huge number and throws as well.
    const auto& chosen = fieldTemplates.at(static_cast<std::size_t>(idx));
    const auto* pitch = Owner().GetBelow<Field>();
    Object& made = CloneAt(chosen->Root(), Vec3(0), kNoRotation, pitch ? &pitch->Owner() : nullptr);
    made.SetName(chosen->Root().Name());
    currentFieldGO = made;
    // The name's beginning decides: whatever does not start with "team1" becomes the goal of team
    // 2.
    for (Goal* goal : Owner().GetAllBelow<Goal>()) (goal->Owner().Name().starts_with("team1") ? goalTeam1 : goalTeam2) = goal;
    if (ballCollider) SetBallCollider(ballCollider.Get());
}

Goal* Stadium::GetGoal(TeamSide ts) const { return ts == TeamSide::Team1 ? goalTeam1.Get() : goalTeam2.Get(); }

void Stadium::SetBallCollider(SphereCollider* collider) {
    ballCollider = collider;
    for (const auto& goal : {goalTeam1, goalTeam2})
        if (goal) goal->SetBallCollider(collider);
}

void Stadium::ChangeFieldLightMapsVersion(int) {
    fieldStadiumSceneIsActive = false;
    // A scene that is already there is not loaded a second time.
    if (!Scenes::Find(kLightScene)) Scenes::LoadAdditive(kLightScene);
}

void Stadium::OnFrame() {
    if (fieldStadiumSceneIsActive) return;
    if (!fieldStadiumScene) fieldStadiumScene = Scenes::Find(kLightScene);
    if (!fieldStadiumScene) return;
    Scenes::SetActive(*fieldStadiumScene);
    fieldStadiumSceneIsActive = true;
}

}   // namespace korvanta
