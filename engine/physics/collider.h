#pragma once
#include "engine/base/maths.h"
#include "engine/scene/component.h"

namespace engine {

// A solid or a trigger volume on its object's layer. Nothing moves by itself: code moves objects and asks.
class Collider : public Component {
public:
    static void Describe(Fields<Collider>& f);
    void OnEnable() override;
    void OnDisable() override;

    bool isTrigger = false;
    Vec3 center{0};   // in the object's space
};

class BoxCollider final : public Collider {
public:
    static void Describe(Fields<BoxCollider>& f);
    Vec3 size{1};
};

class SphereCollider final : public Collider {
public:
    static void Describe(Fields<SphereCollider>& f);
    float radius = 0.5f;
};

// Upright in its object's space.
class CapsuleCollider final : public Collider {
public:
    static void Describe(Fields<CapsuleCollider>& f);
    float radius = 0.5f, height = 2;   // from end to end
};

// Swept against the triggers that its object's moves cross, once each fixed step: both sides are told by
// OnTriggerEnter, also when the way passes through a thin one. Needs a SphereCollider beside it.
class TriggerSweep final : public Component {
public:
    static void Describe(Fields<TriggerSweep>& f);
    static constexpr auto frameOrder = FrameOrder::Hud;   // after all that moved in the step
    void OnEnable() override;
    void OnFixedStep() override;
    void Jump();   // the next move is no way: nothing on it is entered

    std::uint32_t layers = 0xFFFFFFFF;

private:
    Vec3 lastPosition{0};
    std::vector<Ref<Collider>> inside;
};

}   // namespace engine
