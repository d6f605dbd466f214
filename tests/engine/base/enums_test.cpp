/*
 * Checks that enum values and their names convert both ways, with an empty name or empty result
 * for whatever has no match.
 */
#include "engine/base/enums.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {
enum class Foot { None = -1, Left, Right, Both = 127 };
enum Card { YELLOW = 1, RED = 2 };
enum class Wide { Low = 0, High = 300 };
}   // namespace
// Wide reaches 300, so it states its own range; a specialization must stand before the first use
// that would instantiate it.
template <> inline constexpr std::pair<int, int> engine::kEnumRange<Wide> = {0, 300};

TEST(Enums, NamesComeFromTheCode) {
    EXPECT_EQ(EnumName(Foot::None), "None");
    EXPECT_EQ(EnumName(Foot::Both), "Both");
    EXPECT_EQ(EnumName(RED), "RED");
    EXPECT_EQ(EnumName(Wide::High), "High");
    EXPECT_EQ(EnumName(static_cast<Foot>(5)), "");
    EXPECT_EQ(EnumName(static_cast<Foot>(1000)), "");

    EXPECT_EQ(EnumFromName<Foot>("Right"), Foot::Right);
    EXPECT_EQ(EnumFromName<Card>("YELLOW"), YELLOW);
    for (const char* unknown : {"", "right", "Foot::Right", "5", "(Foot)5"}) EXPECT_FALSE(EnumFromName<Foot>(unknown)) << unknown;
}
