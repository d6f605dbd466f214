#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <span>

#include "engine/base/maths.h"
#include "engine/render/camera.h"
#include "engine/render/material.h"

namespace engine {

// A corner of what canvases and the immediate GUI draw. `extra` belongs to the shader.
//
// "Text" reads lengths from it, in the units of `position`; they grow and shrink with the place given to Triangles:
//   x  reach: from a letter's edge to where its distance field ends (the font's spread × the text's size)
//   y  outline: its width outwards from the edge, at most x - z; drawn in color2 below the letter in color
//   z  weight: how far the letter's edge moves outwards (bold), or inwards when negative
//   w  softness: over how much the outermost edge fades; 0 is as sharp as the pixels allow
// The field's texture is grey: 0.5 on the edge, 1 at `reach` inside, 0 at `reach` outside. A hard drop shadow is a
// further quad before the letter's own, moved by the drop, with color = color2 = the shadow's and the same `extra`.
//
// All other shaders draw texture × color. Where their texture is read is the one of three places that lies between the
// others, along each axis for itself: uv, uv + extra.xy, uv + extra.zw. Pictures with fixed corners are made so.
struct PaintVertex {
    Vec3 position{0};
    Vec2 uv{0};
    std::array<std::uint8_t, 4> color{255, 255, 255, 255};
    std::array<std::uint8_t, 4> color2{0, 0, 0, 0};   // outline
    Vec4 extra{0};
};

// Draws flat triangles in the order given, over what is there. Neighbours with the same material share a call.
class Painter {
public:
    // The camera's matrices; targets and viewport are those of the camera that is drawing.
    virtual void Begin(const Mat4& viewProjection) = 0;
    virtual void Triangles(std::span<const PaintVertex> vertices, std::span<const std::uint16_t> indices, const Mat4& place,
                           const std::shared_ptr<Texture>& texture, const Material* material = nullptr) = 0;   // no material: "UI"
    // Nothing outside is drawn until the matching pop. In pixels of the target, from the bottom left.
    virtual void PushClip(const Area& pixels) = 0;
    virtual void PopClip() = 0;
    // Between the two calls shapes are drawn into the mask; until PopMask only what lies on them shows.
    virtual void BeginMask() = 0;
    virtual void EndMask() = 0;
    virtual void PopMask() = 0;
    virtual void End() = 0;
    virtual ~Painter() = default;
};

// Somebody who paints over what a camera has drawn, as canvases do.
class Overlay {
public:
    virtual ~Overlay() = default;
    virtual bool IsFor(const Camera& camera) const = 0;
    virtual int PaintOrder() const { return 0; }   // the lower goes first; equals in the order they were added
    virtual void Paint(const Camera& camera, Painter& painter) = 0;
};
void AddOverlay(Overlay& overlay);   // must outlive its removal
void RemoveOverlay(Overlay& overlay);

// What the immediate GUI lays over the whole screen, after all cameras.
void SetScreenOverlay(void (*paint)(Painter& painter));

}   // namespace engine
