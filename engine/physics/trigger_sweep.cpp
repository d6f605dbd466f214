#include "engine/base/log.h"
#include "engine/physics/physics.h"
#include "engine/scene/value_types.h"
#include "engine/scene/world.h"

namespace engine {

void TriggerSweep::Describe(Fields<TriggerSweep>& f) { f("layers", &TriggerSweep::layers).type = &LayerMaskType(); }

void TriggerSweep::OnEnable() {
    inside.clear();
    Jump();
    if (!Owner().Get<Collider>()) Log::Error("{0} needs a collider beside it", ToText());
}

void TriggerSweep::Jump() { jumps = true; }

static void Tell(Collider& whom, Collider& about) {
    const auto components = whom.Owner().Components();   // hooks may change them
    for (Component* component : components)
        if (component->IsReady() && TypeOf(*component).Has(Hook::TriggerEnter))
            World::Guard(*component, "OnTriggerEnter", [&] { component->OnTriggerEnter(about); });
}

void TriggerSweep::OnFixedStep() {
    auto* mover = Owner().Get<Collider>();
    if (!mover || !mover->IsRunning()) return;
    const RoundedBox body = mover->Body();
    RoundedBox start = body;
    if (!jumps) start.center = lastPosition;
    lastPosition = body.center;
    jumps = false;

    std::array<Hit, 32> hits;
    const Vec3 way = body.center - start.center;
    const int count = Physics::SweepBodyAll(start, way, glm::length(way), layers, hits, StartOverlap::Reported, Triggers::Only);
    const auto hasLeft = [&](const Ref<Collider>& trigger) {
        return !trigger || !trigger->IsRunning() || trigger->Body().GrownBy(body).DistanceTo(body.center) > body.rounding + kTouch;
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
        if (!mover->IsRunning()) return;
        if (!hit.collider->IsRunning()) continue;
        Tell(*mover, *hit.collider);
        Tell(*hit.collider, *mover);
    }
}

}   // namespace engine
