#pragma once
#include <memory>

#include "engine/render/picture.h"
#include "engine/scene/resources.h"

namespace engine {

// A picture that can be drawn. Its pixels may be read and changed by code; changes are drawn after Apply().
// Held by shared_ptr: the graphics memory goes with the last holder.
class Texture : public Asset {
public:
    enum class Filter { Nearest, Linear };
    enum class Wrap { Clamp, Repeat };

    explicit Texture(Picture picture = {}, Filter filter = Filter::Linear, Wrap wrap = Wrap::Clamp);
    ~Texture() override;
    static std::shared_ptr<Texture> White();
    static std::shared_ptr<Texture> Missing();   // the checkered one, in place of a damaged file

    int Width() const { return width; }
    int Height() const { return height; }

    // Rows count from the bottom, as in textures; Picture counts from the top.
    Color GetPixel(int x, int y) const;
    void SetPixel(int x, int y, Color color);
    Picture& Pixels() { return picture; }
    const Picture& Pixels() const { return picture; }
    void Apply();

    Filter filter = Filter::Linear;
    Wrap wrap = Wrap::Clamp;

    unsigned Handle();   // for the render room: uploads when needed

protected:
    int width = 0, height = 0;
    unsigned handle = 0;
    Picture picture;
    bool changed = true;
};

// A texture that cameras draw into.
class RenderTexture final : public Texture {
public:
    RenderTexture(int width, int height, bool withDepth = true);
    ~RenderTexture() override;

    void Clear(Color color = {0, 0, 0, 0});
    // What was drawn, as a picture; the rectangle counts from the bottom left.
    Picture Read() const;
    Picture Read(int x, int y, int readWidth, int readHeight) const;

    unsigned Framebuffer();

private:
    unsigned framebuffer = 0, depth = 0;
    bool hasDepth;
};

// A part of a texture, as images and sprite renderers show it. Sheets list theirs in "<path>.sheet.xml";
// "Sprites/Kit/block8" names the sprite "block8" of the sheet "Sprites/Kit". A single picture is a sprite too.
class Sprite final : public Asset {
public:
    Sprite() = default;
    explicit Sprite(std::shared_ptr<Texture> texture);   // all of it, 100 pixels per unit

    std::shared_ptr<Texture> texture;
    Area rect;                      // in pixels, from the bottom left
    Vec4 border{0};                 // left, bottom, right, top, in pixels
    Vec2 pivot{0.5f, 0.5f};
    float pixelsPerUnit = 100;

    Vec2 Size() const { return rect.Size() / pixelsPerUnit; }   // in units
    Area Uv() const;
};

}   // namespace engine
