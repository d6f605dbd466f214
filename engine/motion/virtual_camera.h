#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/object.h"

namespace engine {

// One way to look at the scene. The brain shows the active one of the highest priority; among equals the one
// that was activated last.
class VirtualCamera final : public Component {
public:
    static void Describe(Fields<VirtualCamera>& f);
    void OnEnable() override;
    void OnDisable() override;

    int priority = 10;
    Ref<Object> follow, lookAt;        // an object with a TargetGroup counts as its middle
    Vec3 followOffset{0, 2, -5};
    bool offsetTurnsWithTarget = false;
    float followDamping = 0, lookDamping = 0;   // seconds; 0 keeps up at once
    float fieldOfView = 35;
    Vec2 screenPlace{0.5f, 0.5f};      // where on the screen the look target is held

    void Snap();                       // the next frame takes its place without damping

private:
    friend class CameraBrain;
    Vec3 followVelocity{0}, lookVelocity{0}, lookPoint{0};
    bool snaps = true;
    std::uint64_t activated = 0;
};

struct CameraBlend {
    static void Describe(Fields<CameraBlend>& f);
    enum class Style { Cut, EaseInOut, Linear, Custom };
    Style style = Style::EaseInOut;
    float time = 1;
    Curve curve;                       // of Custom
};

// On the real camera: moves it to where the shown virtual camera looks from.
class CameraBrain final : public Component {
public:
    static void Describe(Fields<CameraBrain>& f);

    CameraBlend blend;                 // used from the next switch on
    VirtualCamera* Shown() const { return shown.Get(); }
    bool IsBlending() const;
    void Step(float seconds);          // the camera pass does this

private:
    struct View { Vec3 position{0}; Quat rotation = kNoRotation; float fieldOfView = 60; };
    View Compute(VirtualCamera& camera, float seconds);
    Ref<VirtualCamera> shown;
    View from, last;
    CameraBlend running;
    float blendClock = 0;
};

// A point between several objects, by their weights.
class TargetGroup final : public Component {
public:
    static void Describe(Fields<TargetGroup>& f);

    struct Member {
        static void Describe(Fields<Member>& f);
        Ref<Object> target;
        float weight = 1, radius = 0;
    };
    std::vector<Member> members;
    Vec3 Middle() const;
};

}   // namespace engine
