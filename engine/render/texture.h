#pragma once
#include <filesystem>
#include <memory>
#include <vector>

#include "engine/render/gl/names.h"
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
    static std::shared_ptr<Texture> Missing();   // the checkered one, in place of what is damaged or not there
    static std::shared_ptr<Texture> Read(const std::filesystem::path& file);   // null when it is no picture; decoded at its first use

    int Width() const { return width; }
    int Height() const { return height; }

    // Rows count from the bottom, as in textures; Picture counts from the top.
    Color GetPixel(int x, int y) const;         // outside as `wrap` says
    void SetPixel(int x, int y, Color color);   // outside does nothing
    Picture& Pixels();
    const Picture& Pixels() const;
    void Apply();

    Filter filter = Filter::Linear;
    Wrap wrap = Wrap::Clamp;
    // Set before it is first drawn:
    bool hasSmallCopies = true;   // for drawing it small; distance fields lose by them
    bool isMask = false;          // only its red is ever read: a quarter of the memory
    bool isFinal = false;         // nobody reads its pixels any more: they are not kept beside those in graphics memory

    void Fetch() const;   // it will soon be drawn: decodes it meanwhile, beside the game's thread

    // For the render room: uploads when needed. Colours are multiplied by their opacity, as blending wants them;
    // a solid surface takes them as they are. What is only seen small, as sheets are on most screens, is kept at half its
    // size: nobody could tell.
    enum class Use { Blended, Small, Solid };
    virtual unsigned Handle(Use use = Use::Blended);
    static void ReleaseUnseen();   // once for each frame that is drawn: what comes from a file can be read again

protected:
    int width = 0, height = 0;
    gl::TextureName handle;

private:
    void Restore() const;
    void ReadAhead() const;   // beside the game's thread
    void Upload(gl::TextureName& to, bool multiplied);

    struct Coming;
    mutable Picture picture;
    mutable std::shared_ptr<Coming> coming;   // while it is decoded
    std::filesystem::path file;               // where the pixels can be read again: they are not kept beside those in graphics memory
    gl::TextureName solid;                    // only where it differs
    std::int64_t lastSeen = 0;                // frame
    bool hasOpacity = false, changed = true, isHalved = false;
    Filter sentFilter = Filter::Linear;
    Wrap sentWrap = Wrap::Clamp;
};

// A texture that cameras draw into.
class RenderTexture final : public Texture {
public:
    RenderTexture(int width, int height, bool withDepth = true);
    void Resize(int newWidth, int newHeight);   // what was drawn is lost if the size changes

    void Clear(Color color = {0, 0, 0, 0});
    // What was drawn, as a picture; the rectangle counts from the bottom left.
    Picture Read() const;
    Picture Read(int x, int y, int readWidth, int readHeight) const;

    unsigned Framebuffer();
    unsigned Handle(Use use = Use::Blended) override;

private:
    gl::FramebufferName framebuffer;
    gl::RenderbufferName depth;
    bool hasDepth;
    Color cleared{0, 0, 0, 0};   // all there is to read without a graphics context
};

// A part of a texture, as images and sprite renderers show it. Sheets list theirs in "<path>.sheet.xml";
// "Sprites/Kit/block8" names the sprite "block8" of the sheet "Sprites/Kit". A single picture is a sprite too.
class Sprite final : public Asset {
public:
    Sprite() = default;
    explicit Sprite(std::shared_ptr<Texture> texture);   // all of it, 100 pixels per unit
    static std::shared_ptr<Sprite> Missing();

    std::shared_ptr<Texture> texture;
    Area rect;        // in pixels, from the bottom left
    Vec4 border{0};   // left, bottom, right, top, in pixels
    Vec2 pivot{0.5f, 0.5f};
    float pixelsPerUnit = 100;

    Vec2 Size() const { return rect.Size() / pixelsPerUnit; }   // in units
    Area Uv() const;
};

// All sprites of "<path>.sheet.xml", in the file's order. The picture lies beside it.
//   <Sheet pixelsPerUnit="2"><Sprite name="coin" rect="4 500 96 96" border="0 0 0 0" pivot="0.5 0.5"/></Sheet>
// The rect is left, top, width and height, from the top left as picture editors show it.
class SpriteSheet final : public Asset {
public:
    std::vector<std::shared_ptr<Sprite>> sprites;
    std::shared_ptr<Sprite> Find(std::string_view name) const;
};

}   // namespace engine
