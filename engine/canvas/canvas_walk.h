#pragma once
#include <optional>

#include "engine/canvas/canvas.h"

namespace engine {

// What a camera makes of a canvas: between pixels and points on things.
class CanvasView {
public:
    explicit CanvasView(const Camera& camera);
    std::optional<Vec2> PointOn(const Object& object, Vec2 pixels) const;   // in its own space; none when seen from the edge
    Vec2 ToPixels(Vec3 worldPoint) const;

protected:
    Mat4 viewProjection;
    Area view;   // in pixels
};

// Draws a canvas once, from its object down, siblings in order.
class CanvasPainting : private CanvasView {
public:
    CanvasPainting(const Canvas& canvas, const Camera& camera, Painter& painter) : CanvasView(camera), canvas(canvas), painter(painter) {}
    void Run();

private:
    void Tree(const Object& object, float alpha);
    void Draw(Graphic& graphic, float alpha);
    Area PixelsOf(const Object& object, const Area& shape) const;

    const Canvas& canvas;
    Painter& painter;
};

// Finds what lies under a pixel, in the opposite order.
class CanvasTouch : private CanvasView {
public:
    CanvasTouch(const Canvas& canvas, const Camera& camera, Vec2 pixels, std::vector<Graphic*>& hits)
        : CanvasView(camera), canvas(canvas), pixels(pixels), hits(hits) {}
    void Run() { Tree(canvas.Owner(), true); }

private:
    void Tree(const Object& object, bool catches);
    bool Contains(const Object& object, const Area& shape) const;

    const Canvas& canvas;
    const Vec2 pixels;
    std::vector<Graphic*>& hits;
};

}   // namespace engine
