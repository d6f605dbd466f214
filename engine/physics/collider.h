#pragma once
#include "engine/base/maths.h"
#include "engine/physics/rounded_box.h"
#include "engine/scene/component.h"

namespace engine {

// A solid or a trigger volume on its object's layer. Nothing moves by itself: code moves objects and asks.
class Collider : public Component {
public:
    static void Describe(Fields<Collider>& f);
    void OnEnable() override;
    void OnDisable() override;
    static const std::vector<Collider*>& All();   // active, the older first

    bool isTrigger = false;
    Vec3 center{0};   // in the object's space

    const RoundedBox& Body() const;   // in the world, as it stands now

protected:
    // Sizes in the world, for a body whose object is that much larger along its axes.
    virtual void Measure(Vec3 scale, Vec3& half, float& rounding) const = 0;

private:
    const std::uint64_t number;   // in the order they were made, so that every run of a scene asks them alike
    mutable RoundedBox body;
    mutable Vec3 scale{1}, origin{0};
    mutable std::uint32_t placeVersion = 0;

protected:
    Collider();
};

class BoxCollider final : public Collider {
public:
    static void Describe(Fields<BoxCollider>& f);
    Vec3 size{1};

private:
    void Measure(Vec3 scale, Vec3& half, float& rounding) const override;
};

class SphereCollider final : public Collider {
public:
    static void Describe(Fields<SphereCollider>& f);
    float radius = 0.5f;

private:
    void Measure(Vec3 scale, Vec3& half, float& rounding) const override;
};

// Upright in its object's space.
class CapsuleCollider final : public Collider {
public:
    static void Describe(Fields<CapsuleCollider>& f);
    float radius = 0.5f, height = 2;   // from end to end

private:
    void Measure(Vec3 scale, Vec3& half, float& rounding) const override;
};

// Swept against the triggers that its object's moves cross, once each fixed step: both sides are told by
// OnTriggerEnter, also when the way passes through a thin one. Needs a collider beside it: a ball's, or a player's.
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
    bool jumps = true;
    std::vector<Ref<Collider>> inside;
};

}   // namespace engine
