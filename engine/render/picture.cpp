/*
 * Turns pictures into PNG data and back, and scales them, with the stb libraries. Read and Write
 * only add the file to Decode and ToPng. Failure shows in the result: nothing from SizeOf, Decode
 * and Read, no bytes from ToPng, false from Write.
 */
#include "engine/render/picture.h"

#include <stb_image.h>
#include <stb_image_resize.h>
#include <stb_image_write.h>

#include <fstream>

#include "engine/base/files.h"

namespace engine {

// Clamped first, so no value wraps around, then rounded: 0.5 gives 127.5 and so 128.
static std::uint8_t ToByte(float share) { return static_cast<std::uint8_t>(std::lround(Clamp01(share) * 255)); }

// Negative sizes become 0 and give an empty picture. The pixels are sized from the clamped
// members, so they must stay declared after width and height.
Picture::Picture(int width, int height, Color fill)
    : width(std::max(0, width)),
      height(std::max(0, height)),
      pixels(static_cast<std::size_t>(this->width) * static_cast<std::size_t>(this->height) * 4) {
    const std::array<std::uint8_t, 4> bytes{ToByte(fill.r), ToByte(fill.g), ToByte(fill.b), ToByte(fill.a)};
    for (std::size_t i = 0; i < pixels.size(); ++i) pixels[i] = bytes[i % 4];
}

// Neither At nor Set checks its place: x and y must lie inside the picture.
Color Picture::At(int x, int y) const {
    const std::uint8_t* p = &pixels[(static_cast<std::size_t>(y) * static_cast<std::size_t>(width) + static_cast<std::size_t>(x)) * 4];
    return {p[0] / 255.0f, p[1] / 255.0f, p[2] / 255.0f, p[3] / 255.0f};
}

void Picture::Set(int x, int y, Color color) {
    std::uint8_t* p = &pixels[(static_cast<std::size_t>(y) * static_cast<std::size_t>(width) + static_cast<std::size_t>(x)) * 4];
    p[0] = ToByte(color.r), p[1] = ToByte(color.g), p[2] = ToByte(color.b), p[3] = ToByte(color.a);
}

// More pixels mean a damaged header, not a picture of ours.
static bool IsSane(int width, int height) { return width >= 1 && height >= 1 && width <= 16384 * 4096 / height; }

std::optional<std::pair<int, int>> Picture::SizeOf(const std::filesystem::path& file) {
    int width = 0, height = 0, channels = 0;
    if (!stbi_info(file.c_str(), &width, &height, &channels) || !IsSane(width, height)) return std::nullopt;
    std::ifstream content(file, std::ios::binary);
    std::array<char, 4> end{};
    // A PNG ends with its IEND chunk, whose last eight bytes are the name and a checksum. Reading
    // them finds a file that stops early without decoding it.
    if (!content.seekg(-8, std::ios::end).read(end.data(), 4) || std::string_view(end.data(), 4) != "IEND")
        return std::nullopt;   // cut off
    return std::pair(width, height);
}

Picture Picture::Resized(int newWidth, int newHeight) const {
    // If either picture is empty, the result is transparent in the size asked for. Otherwise
    // channel 3 is named as opacity, so that colours are weighted by it and clear pixels do not
    // bleed into the edges.
    Picture resized(newWidth, newHeight);
    if (!IsEmpty() && !resized.IsEmpty())
        stbir_resize_uint8_generic(pixels.data(), width, height, 0, resized.pixels.data(), newWidth, newHeight, 0, 4, 3, 0, STBIR_EDGE_ZERO,
                                   STBIR_FILTER_TRIANGLE, STBIR_COLORSPACE_LINEAR, nullptr);
    return resized;
}

std::optional<Picture> Picture::Decode(ByteView png) {
    int width = 0, height = 0, channels = 0;
    const int size = static_cast<int>(png.size());
    // The header is judged before decoding, so an absurd size is refused before memory is taken
    // for it.
    if (!stbi_info_from_memory(png.data(), size, &width, &height, &channels) || !IsSane(width, height)) return std::nullopt;
    // The 4 asks for four channels whatever the file has, which the copy below relies on;
    // `channels` still reports the file's own number.
    const std::unique_ptr<stbi_uc, void (*)(void*)> decoded(stbi_load_from_memory(png.data(), size, &width, &height, &channels, 4),
                                                            stbi_image_free);
    if (!decoded) return std::nullopt;
    Picture picture;
    picture.width = width;
    picture.height = height;
    picture.pixels.assign(decoded.get(), decoded.get() + static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * 4);
    return picture;
}

std::optional<Picture> Picture::Read(const std::filesystem::path& file) {
    const auto content = ReadFile(file);
    return content ? Decode(AsBytes(*content)) : std::nullopt;
}

Bytes Picture::ToPng() const {
    Bytes png;
    const auto append = [](void* to, void* data, int size) {
        const auto* bytes = static_cast<const std::uint8_t*>(data);
        static_cast<Bytes*>(to)->insert(static_cast<Bytes*>(to)->end(), bytes, bytes + size);
    };
    if (!IsEmpty()) stbi_write_png_to_func(append, &png, width, height, 4, pixels.data(), width * 4);
    return png;
}

bool Picture::Write(const std::filesystem::path& file) const {
    const Bytes png = ToPng();
    // An empty picture gives no bytes, so no file is written and the answer is false.
    return !png.empty() && WriteFile(file, AsText(png));
}

}   // namespace engine
