/*
 * Checks that a callback following a rectangle is called when the size changes, but not for a mere
 * move or while the object is hidden. The callback notes the width it finds, so the list shows
 * both how often it was called and what it could measure by then.
 */
#include "engine/canvas/size_watch.h"

#include "tests/engine/canvas/canvas_stage.h"

namespace engine {
namespace {

class SizeWatchTest : public CanvasTest {};

TEST_F(SizeWatchTest, WhoHasMeasuredARectHearsOfAnotherSize) {
    Object& page = Add(R"(<Object name="Page" anchor="stretch"><Object name="Half" anchor="0 0 0.5 1"/></Object>)");
    Rect& half = *page.FindDeep("Half")->Get<Rect>();
    std::vector<float> heard;
    // Kept under a name, so that both calls below pass the same callback.
    const Callback<> fit([&] { heard.push_back(half.Size().x); });
    SizeWatch::Follow(half, fit);
    SizeWatch::Follow(half, fit);   // it is measured again, but by the same one
    Frames(2);
    EXPECT_EQ(heard, std::vector<float>({200, 200})) << "once each time, and not again while nothing changes";

    // Half of 300 is 150, noted once although Follow was called twice.
    Graphics::SetScreenSize(300, 300);
    Frames(3);
    half.SetAnchoredPosition({7, 0});
    Frames(2);
    EXPECT_EQ(heard, std::vector<float>({200, 200, 150}));

    page.SetActive(false);
    Graphics::SetScreenSize(100, 300);
    Frames(2);
    EXPECT_EQ(heard.size(), 3u) << "who is not seen rests";
    // Half of 100 is 50: the change missed while hidden is made up for with a single call.
    page.SetActive(true);
    Frames(2);
    EXPECT_EQ(heard.back(), 50);
    EXPECT_EQ(heard.size(), 4u);
}

}   // namespace
}   // namespace engine
