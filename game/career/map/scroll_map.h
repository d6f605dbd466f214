#pragma once
#include <vector>

#include "engine/render/camera.h"
#include "game/core/engine.h"

namespace engine {
class ParticleSystem;
class SpriteRenderer;
}   // namespace engine

namespace korvanta {

// A piece of the career map, as high as its ground: rests while nobody sees it.
class SegmentMapBehavior final : public Component {
public:
    static void Describe(Fields<SegmentMapBehavior>& f);
    void OnStart() override;
    void OnFrame() override;

    void MoveForegrounds(float speed);   // its child "Foreground", which passes by closer to the eye
    void PlayParticles();
    void StopParticles();
    bool IsRendering() const { return isRendering; }

    Ref<SpriteRenderer> ground;
    Ref<Object> buttons;   // all that is drawn on a canvas

private:
    void Show(bool on);
    Ref<Object> foreground;
    std::vector<Ref<ParticleSystem>> particleSystems;
    bool isRendering = true;
};

// Moves the career map's camera up and down under the player's finger, and lets it glide on.
class ScrollMap final : public Component {
public:
    static constexpr float RESET_DRAG_OFFSET_TIME = 0.05f;   // seconds
    static void Describe(Fields<ScrollMap>& f);
    void OnCreate() override;
    void OnFrame() override;

    void EndAt(float height);   // if the map is higher
    void ScrollTo(float posY);
    void GlideTo(float posY);                    // unless the player moves it himself
    bool IsMoving() const { return isMoving; }   // whoever lifts his finger now wants to press nothing
    float Height() const { return cameraPosition.y; }

    float foregroundMultiplier = 1, topLimit = 136, bottomLimitY = 4.5f;
    float SmoothTime = 1;   // of the longest glide, in seconds

private:
    void ReadHand();
    void Press(Vec2 pointer);
    void Drag(Vec2 pointer);
    void Release();
    void Move();
    void Place(float height);
    Vec3 PointBelow(Vec2 pointer) const;

    Ref<Camera> myCamera;
    std::vector<Ref<SegmentMapBehavior>> segmentBehaviors;
    int finger = 0;                                          // that holds the map
    Vec2 pressedAt{0};                                       // pixels
    Vec3 velocity{0}, startPosition{0}, cameraPosition{0};   // velocity: per frame
    float time = 0, endDragCounter = 0;
    float target = 0;   // of a glide that nobody has asked for with his finger
    bool follows = false, isHeld = false, isDragged = false, underInertia = false, isMoving = false, endDragging = false;
};

}   // namespace korvanta
