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
    Ref<Object> follow, lookAt;   // an object with a TargetGroup counts as its middle
    Vec3 followOffset{0, 2, -5};
    Vec3 sway{1};   // its share in the target's way from the origin, along each axis
    bool offsetTurnsWithTarget = false;
    Vec3 reach{INFINITY};                       // how far from the origin it may go, along each axis
    bool staysInPlace = false;                  // only others move its object, whatever it follows
    float followDamping = 0, lookDamping = 0;   // seconds until a hundredth of the way is left; 0 keeps up at once
    float fieldOfView = 35;
    bool holdsWidth = false;        // narrow screens see farther up and down instead of less at the sides
    Vec2 screenPlace{0.5f, 0.5f};   // where on the screen the look target is held

    void Snap();   // the next frame takes its place without damping
    float FieldOfView(float aspect) const;

private:
    friend class CameraBrain;
    void Aim(float seconds, float aspect);   // moves its object to where it looks from

    // A point that hurries after another.
    struct Chaser {
        Vec3 position{0}, target{0};
        void Follow(Vec3 newTarget, float damping, float seconds);
    };
    Chaser place, look;
    bool snaps = true;
    std::uint64_t activated = 0;
};

struct CameraBlend {
    static void Describe(Fields<CameraBlend>& f);
    enum class Style { Cut, EaseInOut, Linear, Custom };
    Style style = Style::EaseInOut;
    float time = 1;
    Curve curve;   // of Custom
};

// On the real camera: moves it to where the shown virtual camera looks from.
class CameraBrain final : public Component {
public:
    static void Describe(Fields<CameraBrain>& f);
    void OnEnable() override;

    CameraBlend blend;   // used from the next switch on
    bool unscaledTime = false;
    VirtualCamera* Shown() const { return views.empty() ? nullptr : views.back().camera.Get(); }
    bool IsBlending() const { return views.size() > 1; }
    void Step(float seconds);   // the camera pass does this

private:
    // Each is blended over those before it, so that an interrupted blend goes on beneath the next.
    struct View {
        Ref<VirtualCamera> camera;
        CameraBlend blend;
        float clock = 0;
        Vec3 position{0};
        Quat rotation = kNoRotation;
        float fieldOfView = 60;

        bool IsOver() const { return blend.style == CameraBlend::Style::Cut || clock >= blend.time - 1e-4f; }
        float Share() const;
    };
    void Choose();

    std::vector<View> views;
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
