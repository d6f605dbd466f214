/*
 * Shows an object that moves in fixed steps at a blend of its last two step places, then restores
 * it. OnFixedStep records the places, OnMotion moves the object and lists it, and PutBack returns
 * the listed ones to the latest step's place, so that the next step goes on from there.
 */
#include "engine/motion/step_smoother.h"

#include "engine/base/clock.h"
#include "engine/scene/object.h"
#include "engine/scene/value_types.h"

namespace engine {

static std::vector<Ref<StepSmoother>>& Shifted() {
    static auto* shifted = new std::vector<Ref<StepSmoother>>;
    return *shifted;
}

void StepSmoother::Describe(Fields<StepSmoother>& f) { f("jump", &StepSmoother::jump).Range(0, 1000); }

void StepSmoother::OnEnable() { before = after = {Owner().Position(), Owner().Rotation()}; }

void StepSmoother::OnFixedStep() { before = std::exchange(after, {Owner().Position(), Owner().Rotation()}); }

void StepSmoother::OnMotion() {
    const float share = Clock::StepShare(), way = glm::distance(before.position, after.position);
    const bool isElsewhere = glm::distance(Owner().Position(), after.position) > 0.0001f;   // moved since by a frame hook
    // With steps at x = 0 and x = 1, share 0.25 shows it at 0.25.
    if (share == 1 || isElsewhere || way > jump) return;
    Owner().SetPosition(Lerp(before.position, after.position, share));
    Owner().SetRotation(glm::slerp(before.rotation, after.rotation, share));
    Shifted().push_back(*this);
}

void StepSmoother::PutBack() {
    for (const auto& one : Shifted()) {
        if (!one) continue;
        one->Owner().SetPosition(one->after.position);
        one->Owner().SetRotation(one->after.rotation);
    }
    Shifted().clear();
}

}   // namespace engine
