/*
 * Keeps its object across scene loads if asked, puts it at a neutral place, then clones each
 * listed template whose root name no object bears yet.
 */
#include "game/app/managers_instantiator.h"

#include <algorithm>

#include "engine/scene/scenes.h"
#include "engine/scene/value_types.h"

namespace korvanta {

void ManagersInstantiator::Describe(Fields<ManagersInstantiator>& f) {
    f("DontDestroy", &ManagersInstantiator::DontDestroy);
    f("templatesToInstantiate", &ManagersInstantiator::templatesToInstantiate);
    f("templatesToNotNest", &ManagersInstantiator::templatesToNotNest);
}

void ManagersInstantiator::OnCreate() {
    if (DontDestroy) Scenes::Keep(Owner());
    // Nested clones hang below this object and would inherit its offset, turn and scale.
    Owner().SetLocalPlace(Vec3(0), kNoRotation, Vec3(1));
    for (const auto& manager : templatesToInstantiate) {
        if (!manager || FindObject(manager->Root().Name())) continue;
        // Compared by pointer: the same shared template must stand in both lists to be cloned
        // without a parent.
        const bool nested = std::ranges::find(templatesToNotNest, manager) == templatesToNotNest.end();
        Clone(*manager, nested ? &Owner() : nullptr);
    }
}

}   // namespace korvanta
