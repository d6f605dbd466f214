/*
 * Checks where rectangles end up when data, code, a parent or the screen places them. Most tests
 * add objects to the canvas of the stage, 400 × 300 units at first, and compare their area,
 * counted from its lower left corner. The last test turns to the canvas itself and how its size
 * follows from that of the screen. Changes of the screen are followed by frames, while those made
 * on a Rect are measured at once.
 */
#include "engine/canvas/rect.h"

#include "tests/engine/canvas/canvas_stage.h"

namespace engine {
namespace {

class RectTest : public CanvasTest {};

// Compares part by part within 0.01, and shows the whole area on a failure, since one wrong number
// says little alone.
void ExpectNear(const Area& area, const Area& expected, std::string_view what) {
    for (const auto part : {&Area::x, &Area::y, &Area::width, &Area::height})
        EXPECT_NEAR(area.*part, expected.*part, 0.01f)
            << what << ": " << area.x << ' ' << area.y << ' ' << area.width << ' ' << area.height;
}

TEST_F(RectTest, HoldsOnToItsParentAsDataSays) {
    // Margins go left, bottom, right, top: "10 20 30 40" leaves 400 - 10 - 30 = 360 by 300 - 20 -
    // 40 = 240. Without a pivot, one follows from the anchor, so "top left" hangs inside the
    // corner at 300 - 24 - 50 = 226, while a pivot of 0.5 puts the centre on the upper edge. A
    // negative margin reaches beyond the parent: 400 + 12 - 8 = 404.
    const std::pair<std::string, Area> cases[] = {
        {R"(size="100 50")", {150, 125, 100, 50}},
        {R"(anchor="top left" at="24 -24" size="100 50")", {24, 226, 100, 50}},
        {R"(anchor="top" size="100 50" pivot="0.5")", {150, 275, 100, 50}},
        {R"(anchor="stretch" margins="10")", {10, 10, 380, 280}},
        {R"(anchor="stretch" margins="10 20 30 40")", {10, 20, 360, 240}},
        {R"(anchor="stretch top" margins="24 0 24 16" size="0 88")", {24, 196, 352, 88}},
        {R"(anchor="right stretch" margins="0 8 -12 8" size="8 0")", {404, 8, 8, 284}},
        {R"(anchor="0.25 0 0.75 0.5" size="10 0" pivot="0 0")", {100, 0, 210, 150}},
    };
    for (const auto& [attributes, expected] : cases)
        ExpectNear(AreaOf(Add("<Object name=\"A\" " + attributes + "/>")), expected, attributes);
}

TEST_F(RectTest, OffsetsSizesAndPlacesAreViewsOfOneRectangle) {
    Rect& rect = *Add(R"(<Object name="A" anchor="stretch" margins="10 20 30 40"/>)").Get<Rect>();
    EXPECT_EQ(rect.OffsetMin(), Vec2(10, 20));
    EXPECT_EQ(rect.OffsetMax(), Vec2(-30, -40));
    // The upper offset counts from the upper right corner, so the height is 300 - 20 - 55 = 225.
    rect.SetOffsets({0, 20}, {0, -55});
    ExpectNear(AreaOf(rect.Owner()), {0, 20, 400, 225}, "offsets");
    rect.SetWidth(100);
    rect.SetHeight(50);
    EXPECT_EQ(rect.Size(), Vec2(100, 50));
    // The anchors still stretch over the parent, so the delta is what is missing from its size:
    // 100 - 400 and 50 - 300.
    EXPECT_EQ(rect.SizeDelta(), Vec2(-300, -250));
    rect.SetAnchoredPosition({30, 5});
    // The middle moves to 230, 155, and half of the size goes off that.
    ExpectNear(AreaOf(rect.Owner()), {180, 130, 100, 50}, "placed");
    // Code may also move the object itself.
    rect.Owner().SetLocalPosition({-50, 0, 7});
    EXPECT_EQ(rect.AnchoredPosition3D(), Vec3(-50, 0, 7));
    // What is shown shifted is still where it was for everybody else.
    rect.SetNudge({0, -6});
    EXPECT_EQ(rect.AnchoredPosition(), Vec2(-50, 0));
    // Six lower than 125, though the position above does not tell of it.
    ExpectNear(AreaOf(rect.Owner()), {100, 119, 100, 50}, "nudged");
}

TEST_F(RectTest, FollowsItsParentAndTheScreen) {
    Object& panel =
        Add(R"(<Object name="Panel" anchor="stretch bottom" size="0 100"><Object name="Part" anchor="right" size="50 20"/></Object>)");
    const Object& part = *panel.Child("Part");
    ExpectNear(AreaOf(part), {350, 40, 50, 20}, "at first");
    // The panel stands on the lower edge and grows upwards, so its middle rises from 50 to 100 and
    // takes Part along.
    panel.Get<Rect>()->SetHeight(200);
    ExpectNear(AreaOf(part), {350, 90, 50, 20}, "in a higher parent");
    Graphics::SetScreenSize(600, 300);
    Frames();
    // World positions count from the middle of the canvas, so the right edge is at half of 600.
    EXPECT_FLOAT_EQ(part.Get<Rect>()->WorldCorners()[2].x, 300);

    // Lifted into another parent it stays where it is seen.
    Object& front = Add(R"(<Object name="Front" anchor="top left" size="80 80"/>)");
    // Fetched again because the reference above is const and cannot be moved to another parent.
    Object& lifted = *panel.Child("Part");
    const auto before = lifted.Get<Rect>()->WorldCorners();
    lifted.SetParent(&front, true);
    for (std::size_t i = 0; i < 4; ++i) EXPECT_LT(glm::length(lifted.Get<Rect>()->WorldCorners()[i] - before[i]), 0.01f) << i;
}

TEST_F(RectTest, ACanvasKeepsItsHeightOnEveryScreen) {
    // From here on sizes are units of the canvas and no longer pixels.
    canvas->Get<Canvas>()->scalesWithScreen = true;
    struct Case {
        int width, height;
        Vec2 size;
        float match = 1;
    };
    // With a match of 1 the height stays 1334 and the width follows: 1125 × 1334 / 2436 = 616.07.
    // With 0 the width stays 750 and the height becomes 2436 × 750 / 1125 = 1624.
    for (const Case& one :
         {Case{750, 1334, {750, 1334}}, Case{1125, 2436, {616.07f, 1334}}, Case{1125, 2436, {750, 1624}, 0}, Case{375, 667, {750, 1334}}}) {
        Graphics::SetScreenSize(one.width, one.height);
        canvas->Get<Canvas>()->match = one.match;
        Frames();
        const Vec2 size = canvas->Get<Rect>()->Size();
        EXPECT_NEAR(size.x, one.size.x, 0.1f);
        EXPECT_NEAR(size.y, one.size.y, 0.1f);
        // Its camera sees all of it and nothing else.
        const Canvas& shown = *canvas->Get<Canvas>();
        // Local places count from the middle, so half of the size is the upper right corner and
        // has to land on the screen's last pixel.
        const Vec2 corner = shown.LocalToScreen({size.x / 2, size.y / 2}, *canvas->Get<Rect>());
        EXPECT_NEAR(corner.x, one.width, 0.1f);
        EXPECT_NEAR(corner.y, one.height, 0.1f);
        // And back again, which shows that both ways use the same scale.
        EXPECT_LT(glm::length(shown.ScreenToLocal(corner, *canvas->Get<Rect>()) - size / 2.0f), 0.1f);
    }
    // Also after it was moved and measured while it was hidden.
    const Vec2 size = canvas->Get<Rect>()->Size();
    canvas->SetActive(false);
    canvas->SetParent(&Make(R"(<Object name="Screens"/>)"));
    // Called only for what it may leave behind: a size measured while hidden must not stick.
    canvas->Get<Rect>()->Size();
    canvas->SetActive(true);
    // No frame runs in between, so the size has to be right as soon as the canvas is shown.
    EXPECT_EQ(canvas->Get<Rect>()->Size(), size);
}

}   // namespace
}   // namespace engine
