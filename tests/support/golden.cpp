#include "tests/support/golden.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "engine/base/text.h"

namespace engine {

namespace {

constexpr int kCell = 8;               // pixels that are averaged before the comparison, in each direction
constexpr float kMost = 20.0f / 255;   // of one cell: an edge between black and white may lie 0.6 pixels elsewhere
constexpr float kMostOverall = 2.5f / 255;

Vec4 Average(const Picture& picture, int x, int y) {
    Vec4 sum(0);
    const int right = std::min(x + kCell, picture.width), low = std::min(y + kCell, picture.height);
    for (int row = y; row < low; ++row)
        for (int column = x; column < right; ++column) {
            const Color c = picture.At(column, row);
            sum += Vec4(c.r * c.a, c.g * c.a, c.b * c.a, c.a);   // what is transparent has no colour
        }
    return sum / static_cast<float>((right - x) * (low - y));
}

}   // namespace

std::string FindDifference(const Picture& expected, const Picture& drawn) {
    if (expected.width != drawn.width || expected.height != drawn.height)
        return Format("{0} x {1} pixels instead of {2} x {3}", drawn.width, drawn.height, expected.width, expected.height);
    float worst = 0, sum = 0;
    int worstX = 0, worstY = 0, cells = 0;
    for (int y = 0; y < expected.height; y += kCell)
        for (int x = 0; x < expected.width; x += kCell, ++cells) {
            const Vec4 apart = glm::abs(Average(expected, x, y) - Average(drawn, x, y));
            const float most = std::max({apart.x, apart.y, apart.z, apart.w});
            sum += most;
            if (most > worst) worst = most, worstX = x, worstY = y;
        }
    if (worst > kMost)
        return Format("it differs most around {0}, {1} from the top left: by {2:0} of 255", worstX + kCell / 2, worstY + kCell / 2,
                      worst * 255);
    const float overall = cells ? sum / static_cast<float>(cells) : 0;
    return overall > kMostOverall ? Format("its colours differ overall by {0:0.0} of 255", overall * 255) : "";
}

void ExpectGolden(const Picture& drawn, std::string_view name) {
    const std::filesystem::path file = std::filesystem::path(KORVANTA_SOURCE "/tests/golden") / (std::string(name) + ".png");
    if (std::getenv("KORVANTA_UPDATE_GOLDEN")) {
        std::filesystem::create_directories(file.parent_path());
        EXPECT_TRUE(drawn.Write(file)) << file;
        return;
    }
    const auto expected = Picture::Read(file);
    const std::string difference = expected ? FindDifference(*expected, drawn) : "there is no such picture yet";
    if (difference.empty()) return;
    const std::filesystem::path instead = std::filesystem::path(KORVANTA_BUILD "/golden") / file.filename();
    std::filesystem::create_directories(instead.parent_path());
    drawn.Write(instead);
    ADD_FAILURE() << file.string() << ": " << difference << "\nDrawn instead: " << instead.string();
}

}   // namespace engine
