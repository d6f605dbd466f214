/*
 * Moves pictures between their files, main memory and graphics memory as they are drawn. Handle()
 * is the centre: it notes the frame, chooses full or half size, uploads when something differs,
 * then drops pixels that it can do without. Upload() takes what ReadAhead() decoded in the
 * background, or has Restore() read the file on the spot. ReleaseUnseen() counts the frames and
 * frees what came from files and was not asked for lately. Render textures go their own way: they
 * build their target at first use and remember their clear colour.
 */
#include "engine/render/texture.h"

#include "engine/base/background.h"
#include "engine/base/log.h"
#include "engine/render/gl/context.h"
#include "engine/render/gl/device.h"
#include "engine/render/graphics.h"

namespace engine {

// The sizes are declared before the picture in the class, so they are taken from the parameter
// before it is moved away.
Texture::Texture(Picture picture, Filter filter, Wrap wrap)
    : filter(filter), wrap(wrap), width(picture.width), height(picture.height), picture(std::move(picture)) {}

// Those from files that are in graphics memory now.
static std::vector<Texture*>& Sent() {
    // Plain pointers that keep nothing alive, so a texture must leave the list before it dies. The
    // list itself is never freed: textures may still be destroyed while the process ends.
    static auto* sent = new std::vector<Texture*>;
    return *sent;
}
static std::int64_t drawnFrames = 0;

Texture::~Texture() {
    if (!file.empty()) std::erase(Sent(), this);
}

// Both live until the end of the process: others may hold them while all else is being taken down.
std::shared_ptr<Texture> Texture::White() {
    static auto* const white = new std::shared_ptr<Texture>(std::make_shared<Texture>(Picture(1, 1, {}), Filter::Nearest));
    return *white;
}

static Picture Checkered(int width, int height) {
    Picture picture(width, height, Color::FromHex(0xFF00FF));
    // Squares of four pixels: (5, 2) gives 1 + 0, odd, so black; (5, 6) gives 1 + 1, even, and
    // keeps the first colour.
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            if ((x / 4 + y / 4) % 2) picture.Set(x, y, Color::FromHex(0x000000));
    return picture;
}

std::shared_ptr<Texture> Texture::Missing() {
    static auto* const missing = new std::shared_ptr<Texture>(std::make_shared<Texture>(Checkered(16, 16), Filter::Nearest, Wrap::Repeat));
    return *missing;
}

// Screens name many more pictures than they ever show: only the size is read until one is looked at.
std::shared_ptr<Texture> Texture::Read(const std::filesystem::path& file) {
    const auto size = Picture::SizeOf(file);
    if (!size) return nullptr;
    // A file name with an empty picture means "not decoded yet"; Restore() and ReadAhead() go by
    // that.
    auto texture = std::make_shared<Texture>();
    texture->width = size->first;
    texture->height = size->second;
    texture->file = file;
    return texture;
}

namespace {

// Bytes at four per pixel, widened before multiplying so that big pictures do not overflow an int.
std::size_t SizeOf(int width, int height) { return static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * 4; }

// Each pixel from two by two. Of an odd row, the one in the middle is left out.
void Halve(const std::uint8_t* from, int width, int height, std::uint8_t* to) {
    const int toWidth = std::max(1, width / 2), toHeight = std::max(1, height / 2);
    // The lower of the two source pixels. Five become two: i = 0 takes 0 and 1, i = 1 takes 3 and
    // 4, and 2 is left out.
    const auto first = [](int i, int all, int half) { return 2 * i + (all % 2 && 2 * i >= half); };
    // A side of one pixel has no neighbour, so a step of 0 reads the same pixel twice instead of
    // running past the end.
    const std::size_t right = width > 1 ? 4 : 0, up = height > 1 ? SizeOf(width, 1) : 0;
    for (int y = 0; y < toHeight; ++y)
        for (int x = 0; x < toWidth; ++x) {
            const std::uint8_t* low = from + SizeOf(width, first(y, height, toHeight)) + SizeOf(first(x, width, toWidth), 1);
            for (int k = 0; k < 4; ++k, ++low) *to++ = static_cast<std::uint8_t>((low[0] + low[right] + low[up] + low[up + right] + 2) / 4);
        }
}

// As graphics memory wants it: the bottom row first, colours multiplied by their opacity, smaller copies behind; or a mask's
// red alone. The graphics library could make the copies too, but drivers without a graphics card keep whatever they draw with
// for many frames.
struct Prepared {
    std::unique_ptr<std::uint8_t[]> bytes;
    bool hasOpacity = false;
};

Prepared Prepare(const Picture& picture, bool multiplied, bool isMask) {
    int width = picture.width, height = picture.height;
    const std::size_t size = picture.pixels.size();
    // A mask needs one byte per pixel. Otherwise the second half is room for the copies: 4 by 4
    // takes 64 bytes, its copies 16 + 4, in all 84 of 128.
    Prepared made{std::make_unique_for_overwrite<std::uint8_t[]>(isMask ? size / 4 : 2 * size)};   // the copies together are no larger
    std::uint8_t* to = made.bytes.get();
    const auto row = SizeOf(width, 1);
    // Picture starts with the top row, so the rows are taken from the end backwards.
    for (std::size_t end = size; end > 0; end -= row)
        for (std::size_t i = end - row; i < end; i += 4) {
            const std::uint8_t* from = &picture.pixels[i];
            if (isMask) {
                *to++ = from[0];
                continue;
            }
            const unsigned opacity = from[3];
            made.hasOpacity |= opacity != 255;
            // Adding 127 rounds to the nearest: 200 at opacity 128 gives (25600 + 127) / 255 =
            // 100.
            for (int k = 0; k < 3; ++k)
                *to++ = opacity == 255 || !multiplied ? from[k] : static_cast<std::uint8_t>((from[k] * opacity + 127) / 255);
            *to++ = from[3];
        }
    while (!isMask && (width > 1 || height > 1)) {
        // `to` stands just behind the latest copy, so stepping back by its size finds its start.
        // The sizes may shrink only after this call, and `to` moves on by the new ones, down to a
        // copy of 1 by 1.
        Halve(to - SizeOf(width, height), width, height, to);
        width = std::max(1, width / 2), height = std::max(1, height / 2);
        to += SizeOf(width, height);
    }
    return made;
}

}   // namespace

using Awaited = std::future<std::optional<Prepared>>;
struct Texture::Coming {
    Awaited prepared;   // none when nobody came for it
};
// Weak, so an entry dies with its Coming once the texture has used it or is gone.
static std::vector<std::pair<std::int64_t, std::weak_ptr<Awaited>>> awaited;   // and since which frame

void Texture::ReleaseUnseen() {
    constexpr int kPatience = 200;   // frames: screens that come again soon find their pictures
    ++drawnFrames;
    bool gives = false;
    std::erase_if(awaited, [&gives](const auto& one) {
        // Asked for in frame 10, it is kept through frame 209 and given up in 210.
        if (one.first + kPatience > drawnFrames) return false;
        // Emptying the future frees the decoded bytes while the texture still holds its Coming. As
        // it is no longer valid, ReadAhead() may start anew.
        if (const auto prepared = one.second.lock()) *prepared = {}, gives = true;
        return true;
    });
    std::erase_if(Sent(), [&gives](Texture* texture) {
        if (texture->lastSeen + kPatience > drawnFrames) return false;
        // With its handle gone, the next Handle() uploads again from the file and puts the texture
        // back on the list.
        texture->handle.Free();
        texture->solid.Free();
        return gives = true;
    });
    if (gives) gl::ReturnMemory();
}

void Texture::Fetch() const {
    if (!handle.Get()) ReadAhead();
}

void Texture::ReadAhead() const {
    // Nothing to do while one is on its way, when the pixels are here already or when there is no
    // file to read them from.
    if ((coming && coming->prepared.valid()) || !picture.IsEmpty() || file.empty() || !Graphics::IsOpen() || !Graphics::IsScreenDrawn())
        return;
    coming = std::make_shared<Coming>();
    // Captures copies and not `this`, since the texture may be gone before the work is done.
    coming->prepared = InBackground([file = file, isMask = isMask, width = width, height = height]() -> std::optional<Prepared> {
        const auto read = Picture::Read(file);
        // The file may have changed since its size was read. With nothing returned, Upload() turns
        // to Restore(), which reports it.
        if (!read || read->width != width || read->height != height) return std::nullopt;
        return Prepare(*read, true, isMask);
    });
    // Points at the future but shares ownership of the whole Coming.
    awaited.emplace_back(drawnFrames, std::shared_ptr<Awaited>(coming, &coming->prepared));
}

void Texture::Restore() const {
    if (!picture.IsEmpty() || file.empty()) return;
    if (auto read = Picture::Read(file); read && read->width == width && read->height == height) {
        picture = std::move(*read);
    } else {
        ReportContent(file.string(), 0, "this picture is damaged");
        // In the size promised by Width() and Height(), so that sprite rects made for it still
        // fit.
        picture = Checkered(width, height);
    }
}

Color Texture::GetPixel(int x, int y) const {
    Restore();
    if (picture.IsEmpty()) return {0, 0, 0, 0};
    // C++ remainders keep the sign, hence the second one: -1 in a width of 16 gives -1 + 16 = 15.
    const auto inside = [this](int at, int size) { return wrap == Wrap::Clamp ? Clamp(at, 0, size - 1) : (at % size + size) % size; };
    return picture.At(inside(x, picture.width), picture.height - 1 - inside(y, picture.height));
}

void Texture::SetPixel(int x, int y, Color color) {
    Picture& own = Pixels();
    if (x >= 0 && y >= 0 && x < own.width && y < own.height) own.Set(x, own.height - 1 - y, color);
}

Picture& Texture::Pixels() {
    // The order matters: the pixels must be read while the file is known, and the texture must
    // leave the list before the name is cleared, because the destructor looks there only for
    // textures with a file.
    Restore();
    std::erase(Sent(), this);
    file.clear();   // from now on they are not what the file says
    return picture;
}

// Unlike the other Pixels(), this keeps the tie to the file, so the next Handle() that gets to its
// end empties the picture referred to.
const Picture& Texture::Pixels() const {
    Restore();
    return picture;
}

void Texture::Apply() {
    Restore();
    // Pixels() lets callers replace the whole picture, so its size may be new. The upload itself
    // waits for Handle().
    width = picture.width;
    height = picture.height;
    changed = true;
}

void Texture::Upload(gl::TextureName& to, bool multiplied) {
    std::optional<Prepared> prepared;
    // Taken out in any case, so it serves once at most. It is used only if no pixels are here,
    // which might be newer, and only for multiplied colours, the one form ReadAhead() makes. get()
    // waits if decoding is not finished.
    if (const auto fetched = std::exchange(coming, nullptr); fetched && fetched->prepared.valid() && picture.IsEmpty() && multiplied)
        prepared = fetched->prepared.get();
    if (!prepared) {
        Restore();
        prepared = Prepare(picture, multiplied, isMask);
    }
    hasOpacity = prepared->hasOpacity;
    const bool hasCopies = !isMask && hasSmallCopies && filter == Filter::Linear, half = isHalved && multiplied;
    const auto fill = isMask ? gl::FillMask : gl::FillTexture;
    // Half size needs no work of its own: it starts at the first small copy. For 512 by 512 that
    // is 256 by 256, from byte 1048576 on.
    fill(to.Make(), half ? std::max(1, width / 2) : width, half ? std::max(1, height / 2) : height,
         prepared->bytes.get() + (half ? SizeOf(width, height) : 0), {filter == Filter::Linear, wrap == Wrap::Repeat, hasCopies});
}

unsigned Texture::Handle(Use use) {
    if (!gl::ContextNumber() || width < 1 || height < 1) return 0;
    lastSeen = drawnFrames;
    // Only without a handle, which the upload below then makes: so no texture is listed twice.
    if (!file.empty() && !handle.Get()) Sent().push_back(this);
    // Its pixels were dropped for good, so there is nothing to upload from, whatever changes.
    const bool isGivenUp = isFinal && file.empty() && picture.IsEmpty();
    const bool canBeHalved = !file.empty() && !isMask && hasSmallCopies && filter == Filter::Linear;
    const bool half = canBeHalved && use == Use::Small && (isHalved || !handle.Get());   // once seen closely, it stays whole
    if (isHalved && use == Use::Blended && handle.Get() && gl::HasWindow()) {
        // Nobody waits for the rest of it: until that is read, it is shown as it is.
        ReadAhead();
        // Asks without waiting. If ReadAhead() did not start, nothing is valid here and the full
        // size is uploaded at once.
        if (coming && coming->prepared.valid() && coming->prepared.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
            return handle.Get();
    }
    // Added to `changed`, not assigned, or a pending Apply() would be lost.
    changed |= isHalved != half;
    isHalved = half;
    if (!isGivenUp && (changed || filter != sentFilter || wrap != sentWrap || !handle.Get())) {
        Upload(handle, true);
        // It was made from the former pixels; it is made again below if a solid surface asks.
        solid.Free();
        changed = false;
        sentFilter = filter, sentWrap = wrap;
    }
    // Known only after the upload above. Without opacity both forms are the same, and one is
    // enough.
    const bool needsSolid = use == Use::Solid && hasOpacity;
    if (needsSolid && !solid.Get()) Upload(solid, false);
    // Only after both uploads, which need the pixels. A final texture with opacity keeps them, as
    // a solid use may still come.
    if (!file.empty() || (isFinal && !hasOpacity)) picture.pixels = std::vector<std::uint8_t>();   // = {} would keep the memory
    return needsSolid ? solid.Get() : handle.Get();
}

RenderTexture::RenderTexture(int width, int height, bool withDepth) : hasDepth(withDepth) {
    this->width = std::max(1, width);
    this->height = std::max(1, height);
}

void RenderTexture::Resize(int newWidth, int newHeight) {
    newWidth = std::max(1, newWidth), newHeight = std::max(1, newHeight);
    if (newWidth == width && newHeight == height) return;
    width = newWidth, height = newHeight;
    // Enough to have Framebuffer() build everything anew in the new size.
    framebuffer.Free();
}

unsigned RenderTexture::Framebuffer() {
    if (!gl::ContextNumber()) return 0;
    if (!framebuffer.Get()) {
        const auto place = gl::Leave();   // it may be shown before anybody has drawn into it: in the middle of other drawing
        gl::FillTexture(handle.Make(), width, height, nullptr, {filter == Filter::Linear, wrap == Wrap::Repeat, false});
        gl::BuildTarget(framebuffer.Make(), handle.Get(), hasDepth ? depth.Make() : 0, width, height);
        // Clear() calls Framebuffer() again, but the name exists by now, so it goes no deeper.
        Clear(cleared);
        gl::ComeBack(place);
    }
    return framebuffer.Get();
}

unsigned RenderTexture::Handle(Use) {
    Framebuffer();
    return handle.Get();
}

void RenderTexture::Clear(Color color) {
    // Noted first: the call to Framebuffer() below may build the target and clear it with this
    // colour.
    cleared = color;
    if (!gl::ContextNumber()) return;
    gl::DrawInto(Framebuffer(), {0, 0, width, height});
    gl::ClearColor({color.r * color.a, color.g * color.a, color.b * color.a, color.a});
    if (hasDepth) gl::ClearDepth();
}

Picture RenderTexture::Read() const { return Read(0, 0, width, height); }

// The picture has the size asked for even where the rectangle leaves the texture; those parts stay
// transparent. Before there is a framebuffer, all of it has the clear colour.
Picture RenderTexture::Read(int x, int y, int readWidth, int readHeight) const {
    // Beyond the edge there is nothing to read.
    const int left = Clamp(x, 0, width), low = Clamp(y, 0, height);
    // For x = -10 and a width of 30, columns 0 to 19 are read and land from column 10 on, which is
    // left - x.
    const int right = Clamp(x + readWidth, left, width), high = Clamp(y + readHeight, low, height);
    Picture picture(readWidth, readHeight, framebuffer.Get() ? Color{0, 0, 0, 0} : cleared);
    if (!framebuffer.Get() || left == right || low == high) return picture;

    std::vector<std::uint8_t> pixels(static_cast<std::size_t>(right - left) * static_cast<std::size_t>(high - low) * 4);
    gl::Read(framebuffer.Get(), {left, low, right - left, high - low}, pixels.data());
    for (int line = low; line < high; ++line) {
        const std::uint8_t* from = &pixels[static_cast<std::size_t>(line - low) * static_cast<std::size_t>(right - left) * 4];
        std::uint8_t* to = &picture.pixels[(static_cast<std::size_t>(y + readHeight - 1 - line) * static_cast<std::size_t>(readWidth) +
                                            static_cast<std::size_t>(left - x)) *
                                           4];
        for (int i = 0; i < right - left; ++i, from += 4, to += 4) {
            // Colours are kept multiplied by their opacity while they are drawn.
            const unsigned opacity = from[3];
            // Undoes the multiplication: 100 at opacity 128 gives (25500 + 64) / 128 = 199. The
            // limit catches colours brighter than their opacity; opacity 0 would divide by zero.
            for (int k = 0; k < 3; ++k)
                to[k] = opacity ? static_cast<std::uint8_t>(std::min(255u, (from[k] * 255 + opacity / 2) / opacity)) : 0;
            to[3] = from[3];
        }
    }
    return picture;
}

}   // namespace engine
