#pragma once
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>

#include "engine/base/maths.h"
#include "engine/render/gl/names.h"

// What the render room asks of the graphics library, within what OpenGL 3.3 and OpenGL ES 3.0 share.
namespace engine::gl {

void ForgetState();   // after somebody else has used the context

struct Pixels {   // a rectangle from the bottom left
    int x = 0, y = 0, width = 0, height = 0;
    bool operator==(const Pixels&) const = default;
};

// ---- Textures: four bytes a pixel, the bottom row first
struct Sampling {
    bool smooth = true, repeats = false;
    bool shrinks = false;   // has smaller copies for when it is seen from afar, each half as wide and high as the one before
    bool operator==(const Sampling&) const = default;
};
void FillTexture(unsigned texture, int width, int height, const std::uint8_t* pixels, Sampling sampling);   // copies follow; null: any
void FillMask(unsigned texture, int width, int height, const std::uint8_t* shares, Sampling sampling);      // one byte a pixel, read as red
void SetSampling(unsigned texture, Sampling sampling);
void BindTexture(int unit, unsigned texture);

// ---- What is drawn into
void BuildTarget(unsigned framebuffer, unsigned texture, unsigned depthAndStencil, int width, int height);   // the last may be 0
void BuildSampledTarget(unsigned framebuffer, unsigned color, unsigned depth, int width, int height, int samples);
void BuildShadowTarget(unsigned framebuffer, unsigned texture, int size);   // its texture compares when sampled
void DrawInto(unsigned framebuffer, const Pixels& viewport);
const Pixels& Viewport();
void ClearColor(const Color& color, const Pixels* part = nullptr);   // as it is written, premultiplied
void ClearDepth(const Pixels* part = nullptr);                       // and stencil
void Copy(unsigned from, const Pixels& source, unsigned to, const Pixels& target);
void Read(unsigned framebuffer, const Pixels& part, std::uint8_t* pixels);

// ---- Geometry
void FillBuffer(unsigned buffer, std::span<const std::byte> bytes, bool often);
template <class T> void FillBuffer(unsigned buffer, std::span<const T> items, bool often) {
    FillBuffer(buffer, std::as_bytes(items), often);
}

enum class Input { Position, Uv, Color, Normal, GlowAndBob, Bones, Weights, Color2, Extra };   // as the shaders number them
enum class Number { Float, Byte, ByteShare };                                                  // shares: 255 is 1
struct Attribute {
    Input input;
    int count;
    Number format;
    std::size_t offset;
};
void AddAttributes(unsigned vertexArray, unsigned buffer, std::size_t stride, std::span<const Attribute> attributes);
void SetIndices(unsigned vertexArray, unsigned buffer);
void DrawTriangles(unsigned vertexArray, std::size_t firstIndex, std::size_t count, bool wideIndices);

// ---- How it is drawn. Colours that blend come premultiplied.
enum class Stencil { Off, Inside, Enter, Leave };   // Enter and Leave change the level, Inside shows only where it is reached
struct State {
    bool blends = false, testsDepth = true, writesDepth = true, writesColor = true;
    bool showsBacks = false, isMirrored = false;
    Stencil stencil = Stencil::Off;
    int stencilLevel = 0;
    bool operator==(const State&) const = default;
};
void SetState(const State& state);
void SetClip(const Pixels* area);   // null: none

// For who has to draw elsewhere in the middle of somebody's drawing, and then goes on there.
struct Place {
    std::optional<unsigned> framebuffer;
    Pixels viewport;
    std::optional<State> state;
    std::optional<Pixels> clip;
};
Place Leave();
void ComeBack(const Place& place);

}   // namespace engine::gl
