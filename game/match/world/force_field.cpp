/*
 * Keeps a single copy of the flash, made and hidden in OnStart, which OnHit moves to the strike
 * and restarts and OnFrame hides once destroyAfterSecs have passed.
 */
#include "game/match/world/force_field.h"

#include "engine/base/clock.h"
#include "engine/render/particles.h"
#include "engine/scene/value_types.h"

namespace korvanta {

void ForceField::Describe(Fields<ForceField>& f) {
    f("fxTemplate", &ForceField::fxTemplate);
    f("normal", &ForceField::normal);
    f("destroyAfterSecs", &ForceField::destroyAfterSecs);
}

void ForceField::OnStart() {
    if (!fxTemplate) return;
    Object& made = Clone(*fxTemplate);
    fx = made;
    for (auto* system : made.GetAllBelow<ParticleSystem>(true)) ps.emplace_back(*system);
    made.SetActive(false);
}

void ForceField::OnHit(Vec3 hitPos, Vec3, float) {
    // Without a template OnStart makes no copy, and hits go unseen.
    if (!fx) return;
    fx->SetPosition(hitPos);
    fx->SetRotation(LookRotation(normal));
    fx->SetActive(true);
    for (const auto& system : ps) {
        if (!system) continue;
        if (system->IsAlive()) system->Clear();
        system->Play();
    }
    // A hit during a flash starts the count anew, so the flash lasts its full time after the
    // latest hit.
    accumTime = 0;
    isActive = true;
}

void ForceField::OnFrame() {
    if (!isActive) return;
    accumTime += Clock::Delta();
    if (accumTime <= destroyAfterSecs) return;
    SetActive(fx, false);
    isActive = false;
}

}   // namespace korvanta
