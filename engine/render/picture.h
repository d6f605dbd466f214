#pragma once
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/bytes.h"
#include "engine/base/maths.h"

namespace engine {

// Eight-bit colours with opacity, in memory only. Row 0 is the top one.
struct Picture {
    int width = 0, height = 0;
    std::vector<std::uint8_t> pixels;   // r, g, b, a

    Picture() = default;
    Picture(int width, int height, Color fill = {0, 0, 0, 0});
    bool IsEmpty() const { return pixels.empty(); }
    Color At(int x, int y) const;
    void Set(int x, int y, Color color);

    static std::optional<std::pair<int, int>> SizeOf(const std::filesystem::path& file);   // without reading the rest
    Picture Resized(int newWidth, int newHeight) const;

    static std::optional<Picture> Decode(ByteView png);
    static std::optional<Picture> Read(const std::filesystem::path& file);
    Bytes ToPng() const;
    bool Write(const std::filesystem::path& file) const;
};

}   // namespace engine
