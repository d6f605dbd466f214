#include "engine/base/log.h"
#include "engine/physics/physics.h"
#include "engine/scene/value_types.h"
#include "engine/scene/world.h"

namespace engine {

void TriggerSweep::Describe(Fields<TriggerSweep>& f) { f("layers", &TriggerSweep::layers).type = &LayerMaskType(); }

void TriggerSweep::OnEnable() {
    inside.clear();
    Jump();
    if (!Owner().Get<SphereCollider>()) Log::Error("{0} needs a SphereCollider beside it", ToText());
}

void TriggerSweep::Jump() { jumps = true; }

static void Tell(Collider& whom, Collider& about) {
    const auto components = whom.Owner().Components();   // hooks may change them
    for (Component* component : components)
        if (component->IsReady() && TypeOf(*component).Has(Hook::TriggerEnter))
            World::Guard(*component, "OnTriggerEnter", [&] { component->OnTriggerEnter(about); });
}

void TriggerSweep::OnFixedStep() {
    auto* ball = Owner().Get<SphereCollider>();
    if (!ball || !ball->IsRunning()) return;
    const Vec3 position = ball->Body().center, from = jumps ? position : lastPosition;
    const float radius = ball->Body().rounding;
    lastPosition = position;
    jumps = false;

    std::array<Hit, 32> hits;
    const int count = Physics::SweepSphereAll(from, radius, position - from, glm::distance(from, position), layers, hits,
                                              StartOverlap::Reported, Triggers::Only);
    const auto hasLeft = [&](const Ref<Collider>& trigger) {
        return !trigger || !trigger->IsRunning() || trigger->Body().DistanceTo(position) > radius + kTouch;
    };
    std::size_t entered = 0;
    for (const Hit& hit : std::span(hits).first(static_cast<std::size_t>(count)))
        if (&hit.collider->Owner() != &Owner() && std::find(inside.begin(), inside.end(), hit.collider) == inside.end())
            hits[entered++] = hit;
    std::erase_if(inside, hasLeft);
    for (const Hit& hit : std::span(hits).first(entered))
        if (!hasLeft(hit.collider)) inside.emplace_back(hit.collider);
    // Last, since those who are told may move or end anything.
    for (const Hit& hit : std::span(hits).first(entered)) {
        if (!ball->IsRunning()) return;
        if (!hit.collider->IsRunning()) continue;
        Tell(*ball, *hit.collider);
        Tell(*hit.collider, *ball);
    }
}

}   // namespace engine
