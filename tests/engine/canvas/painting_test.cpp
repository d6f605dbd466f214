/*
 * Draws small scenes described in XML and compares single pixels of the screen with the colours
 * expected there. The fixture writes its pictures and a sheet, then makes one canvas with a camera
 * that all cases share. Each case hangs a page under that canvas, runs frames so that it is drawn,
 * reads the screen back once and destroys the page again, so that the next case starts on black. A
 * new case needs only its XML and a few points.
 */
#include "engine/canvas/canvas.h"
#include "engine/canvas/graphic.h"
#include "tests/engine/render/drawn_test.h"

namespace engine {
namespace {

// A canvas of 100 × 100 pixels on black, and three pictures of 20 × 20.
class PaintingTest : public DrawnTest {
protected:
    PaintingTest() : DrawnTest(100, 100) {
        // Picture::Write below puts its files in here, so the folder has to exist first.
        std::filesystem::create_directories(folder / "content");
        Picture half(20, 20, Color::FromHex(0xFFFFFF)), frame(20, 20, Color::FromHex(0xFF0000));
        for (int y = 0; y < 20; ++y)
            for (int x = 0; x < 20; ++x) {
                // The left ten columns are white with an alpha of 0, so whatever uses this picture
                // as a mask shows only its right half.
                if (x < 10) half.Set(x, y, {1, 1, 1, 0});
                // Columns and rows 5 to 14 turn green, which leaves a red edge of five pixels, as
                // wide as the border that the sheet below declares.
                if (x >= 5 && x < 15 && y >= 5 && y < 15) frame.Set(x, y, Color::FromHex(0x00FF00));
            }
        half.Write(folder / "content/Half.png");
        frame.Write(folder / "content/Frame.png");
        // Gives the picture a sprite with a border. Cases that name "Frame/framed" get it, while
        // plain "Frame" stands for the picture as a whole.
        Content("Frame.sheet.xml", R"(<Sheet pixelsPerUnit="1"><Sprite name="framed" rect="0 0 20 20" border="5 5 5 5"/></Sheet>)");
        // Without scaling, one unit of the canvas is one pixel of the screen, so sizes in the
        // cases can be read as pixels: a size of 80 in the middle reaches from 10 to 90.
        canvas = Make(R"(<Object name="Canvas"><Canvas camera="@camera" scalesWithScreen="false"/>
            <Object name="Camera" position="0 0 -10"><Camera id="camera" isOrthographic="true"/></Object></Object>)");
    }
    Ref<Object> canvas;
};

TEST_F(PaintingTest, ShowsWhatDataDescribes) {
    struct Point {
        int x, y;   // from the top left
        std::uint32_t color;
    };
    // One scene and the pixels that tell right from wrong in it, mostly taken on both sides of an
    // edge.
    struct Case {
        std::string xml;
        std::vector<Point> points;
    };
    constexpr std::uint32_t kRed = 0xFF0000, kGreen = 0x00FF00, kBlue = 0x0000FF;
    // In the XML "at" counts upwards from the middle, while points count down from the top: "0
    // -40" has its centre in row 90. A border of 5 on a size of 80 ends at 15, so 12 is red and 18
    // green, but in "Simple" mode all grows fourfold and red reaches to 30. Faded by 0.4, red is
    // 0x66; black at 0.4 × 0.5 = 0.2 over it leaves 0x66 × 0.8 = 0x52. A radial fill of 0.3 ends
    // 108 degrees clockwise from the top.
    const Case cases[] = {
        // What comes later lies on top; a switched off picture shows nothing.
        {R"(<Object name="A" size="60"><Image color="#FF0000"/><Object name="B" size="20"><Image color="#00FF00"/></Object>
             <Object name="C" at="10 0" size="20"><Image color="#0000FF"/></Object><Object name="D" size="60"><Image enabled="false"/></Object></Object>)",
         {{30, 30, kRed}, {45, 50, kGreen}, {55, 50, kBlue}, {10, 10, 0}}},
        // A border keeps its size, and the rest stretches.
        {R"(<Object name="A" size="80"><Image sprite="Frame/framed"/></Object>)",
         {{12, 50, kRed}, {18, 50, kGreen}, {78, 78, kGreen}, {88, 88, kRed}}},
        {R"(<Object name="A" size="14"><Image sprite="Frame/framed"/></Object>)", {{46, 46, kRed}, {50, 50, kGreen}, {54, 50, kRed}}},
        {R"(<Object name="A" size="80 8"><Image sprite="Frame/framed"/></Object>)",
         {{50, 47, kRed}, {50, 52, kRed}, {88, 51, kRed}, {50, 55, 0}}},
        {R"(<Object name="A" size="80"><Image sprite="Frame/framed" mode="Simple"/></Object>)", {{26, 50, kRed}, {34, 50, kGreen}}},
        {R"(<Object name="A" size="100 40"><Image sprite="Frame" preserveAspect="true"/></Object>)",
         {{25, 50, 0}, {32, 50, kRed}, {50, 50, kGreen}}},
        // Filled from the left, from above, and as a clock's hand goes.
        {R"(<Object name="A" size="100"><Image color="#FF0000" mode="Filled" fillAmount="0.25"/></Object>)", {{20, 50, kRed}, {30, 50, 0}}},
        {R"(<Object name="A" size="100"><Image color="#FF0000" mode="Filled" fill="Vertical" fillReversed="true" fillAmount="0.25"/></Object>)",
         {{50, 20, kRed}, {50, 30, 0}, {50, 90, 0}}},
        {R"(<Object name="A" size="100"><Image color="#FF0000" mode="Filled" fill="Radial" fillAmount="0.3"/></Object>)",
         {{60, 10, kRed}, {90, 40, kRed}, {95, 55, kRed}, {60, 90, 0}, {40, 10, 0}}},
        {R"(<Object name="A" size="100"><Image color="#FF0000" mode="Filled" fillAmount="7"/></Object>)", {{98, 50, kRed}}},
        // Groups fade all below them, but for those who ignore it.
        {R"(<Object name="A" size="100"><CanvasGroup alpha="0.4"/><Image color="#FF0000"/>
             <Object name="B" at="25 0" size="50 100"><CanvasGroup alpha="0.5"/><Image color="#000000"/></Object>
             <Object name="C" at="0 -40" size="100 20"><CanvasGroup ignoresParentGroups="true"/><Image color="#0000FF"/></Object></Object>)",
         {{20, 50, 0x660000}, {80, 50, 0x520000}, {20, 90, kBlue}}},
        // Rectangles clip, each within those around it.
        {R"(<Object name="A" size="60"><RectMask/><Object name="B" at="40 0" size="60"><RectMask padding="0 20"/>
             <Object name="C" size="200"><Image color="#FF0000"/></Object></Object></Object>)",
         {{70, 50, kRed}, {70, 35, 0}, {85, 50, 0}, {55, 50, 0}}},
        // A mask has its picture's shape, also within another.
        {R"(<Object name="A" size="100"><Mask/><Image sprite="Half" color="#FF0000"/>
             <Object name="B" at="0 25" size="100 50"><Image color="#00FF00"/></Object></Object>)",
         {{40, 25, 0}, {60, 25, kGreen}, {60, 75, kRed}}},
        {R"(<Object name="A" size="100"><Mask showsGraphic="false"/><Image sprite="Half"/>
             <Object name="B" at="0 25" size="100 50"><Mask/><Image color="#00FF00"/><Object name="C" at="25 -25" size="20"><Image color="#0000FF"/></Object></Object>
             <Object name="D" at="40 -40" size="10"><Image color="#FF0000"/></Object></Object>)",
         {{60, 75, 0}, {60, 25, kGreen}, {40, 25, 0}, {75, 45, kBlue}, {75, 55, 0}, {90, 90, kRed}}},
        {R"(<Object name="A" size="40"><Image color="#FF0000"/><Shadow offset="20 -20" color="#0000FF"/></Object>)",
         {{50, 50, kRed}, {80, 80, kBlue}}},
        // On a canvas of its own, turned in the world and seen by every camera.
        {R"(<Object name="A" size="40 10" rotation="0 0 90"><Canvas mode="World"/><Image color="#FF0000"/></Object>)",
         {{50, 35, kRed}, {35, 50, 0}}},
    };
    for (const Case& one : cases) {
        // The page stretches over the whole canvas, so that a case's own anchors and offsets count
        // from the screen's middle.
        Object& page = Make("<Object name=\"Page\" anchor=\"stretch\" size=\"0\">" + one.xml + "</Object>", canvas.Get());
        Frames();
        // Read only after the frames above, as before them the screen does not show this page yet.
        const Picture screen = Graphics::ReadScreen();
        for (const Point& point : one.points)
            EXPECT_EQ(screen.At(point.x, point.y).ToHex(), point.color) << point.x << ", " << point.y << " of " << one.xml;
        // The canvas stays for the next case, and a page left on it would shine through there.
        DestroyNow(page);
    }
}

}   // namespace
}   // namespace engine
