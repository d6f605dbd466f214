#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/canvas/rect.h"
#include "engine/render/camera.h"
#include "engine/render/painter.h"

namespace engine {

class Graphic;

// A surface for graphics. Below it later siblings lie on top. It is drawn by its own camera only; in the world it
// lies where its object is and is drawn by every camera that sees its layer. One without a camera inside another
// canvas is a part of that.
class Canvas final : public Component, private Overlay {
public:
    static void Describe(Fields<Canvas>& f);
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    enum class Mode { Camera, World };
    Mode mode = Mode::Camera;
    // The screen is divided into canvas units before it. A camera that stands below the canvas is made to see just all
    // of it; before any other the canvas puts itself so that it fills the view.
    Ref<Camera> camera;
    float planeDistance = 100;
    int sortingOrder = 0;   // among the canvases of one camera

    // Scale with the screen: canvas size = screen / scale; match 0 follows the width, 1 the height.
    bool scalesWithScreen = true;
    Vec2 referenceSize{750, 1334};
    float match = 1;
    float Scale() const;   // pixels to one canvas unit
    Vec2 Size() const;

    Vec2 ScreenToLocal(Vec2 pixels, const Rect& rect) const;
    Vec2 LocalToScreen(Vec2 point, const Rect& rect) const;

    // Front to back, what a pointer at this pixel would touch on this canvas.
    void CollectHits(Vec2 pixels, std::vector<Graphic*>& hits) const;
    static const std::vector<Canvas*>& All();   // front to back

    static Canvas* Above(const Object& object);   // the one that the object is drawn on; may be null
    Camera* ViewCamera() const;                   // that pointers look through; in the world its own or the main one. May be null
    static void FitAll();                         // to their cameras and to the screen as they are now

    bool FillsView() const;   // its size comes from the screen, not from its rect

private:
    bool IsFor(const Camera& drawing) const override;
    int PaintOrder() const override { return sortingOrder; }
    void Paint(const Camera& drawing, Painter& painter) override;
    void Fit();
    Area ViewPixels() const;
    bool IsPartOfAnother() const;

    Vec2 fittedSize{0};
};

// Dims, or stops the input of, all that lies below its object.
class CanvasGroup final : public Component {
public:
    static void Describe(Fields<CanvasGroup>& f);
    void OnEnable() override;
    void OnDisable() override;
    float alpha = 1;
    bool interactable = true, blocksRaycasts = true, ignoresParentGroups = false;

    static bool IsInteractable(const Object& object);   // as far as the groups above it say
};

}   // namespace engine
