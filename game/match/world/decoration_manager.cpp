/*
 * Swaps the scenery around the pitch: the old decoration is destroyed, the new one is loaded by
 * path and cloned under this object, and Stadium is given the same index.
 */
#include "game/match/world/decoration_manager.h"

#include "engine/base/log.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"
#include "game/match/world/stadium.h"

namespace korvanta {

void DecorationManager::Describe(Fields<DecorationManager>& f) {
    f("decorationPrefabs", &DecorationManager::decorationPrefabs);
    f("currentDecoration", &DecorationManager::currentDecoration);
}

void DecorationManager::ChangeDecoration(int idx) {
    currentLocId = idx;
    if (idx < 0 || idx >= static_cast<int>(decorationPrefabs.size())) {
        Log::Error("There is no decoration with index {0}", idx);
        // Decoration and field fall back together; an empty list then clones nothing but still
        // changes the field.
        idx = 0;
    }
    Clear();
    if (!decorationPrefabs.empty())
        if (const auto chosen = Resources::Load<Template>(decorationPrefabs[idx])) currentDecoration = Clone(*chosen, &Owner());
    Stadium::Instance()->ChangeField(idx);
}

void DecorationManager::Clear() {
    DestroyNow(currentDecoration);
    currentDecoration = nullptr;
}

void DecorationManager::Hide() { SetActive(currentDecoration, false); }

void DecorationManager::Show() { SetActive(currentDecoration, true); }

}   // namespace korvanta
