/*
 * Renders one page of labels in many styles, with outlines, drops, markup, accents, fitting and
 * cutting, and compares the screen with the stored picture "texts". The page comes from markup;
 * the test then adds nine labels in code, one for each alignment, and bends one mesh text by
 * moving its vertices. Frames have to run before the bending, to settle the page, and again after
 * it, so that the moved letters are on the screen when it is read.
 */
#include "engine/base/enums.h"
#include "engine/canvas/label.h"
#include "engine/canvas/look.h"
#include "tests/engine/render/drawn_test.h"
#include "tests/support/golden.h"

namespace engine {
namespace {

class GoldenTexts : public DrawnTest {
protected:
    GoldenTexts() : DrawnTest(750, 1334) {
        UseShippedContent();
        ReadLook();
    }
};

// The test looks up "Places" and "Curve" by name, so these two must keep theirs. Entities are
// resolved when the page is read: &lt;b>250&lt;/b> reaches the label as a bold tag around 250,
// while &lt;x> and 3 &lt; 4 are no known markup and show as typed. Clock and Later hold different
// digits in boxes of one width, to show that equal digits keep the colon in place.
constexpr auto kPage = R"(
<Object name="Page">
  <Canvas camera="@camera"/>
  <Object name="Camera" position="0 0 -100"><Camera id="camera" isOrthographic="true" background="plum"/></Object>

  <Object name="Score" at="0 575" size="700 120"><Label text="Score 3-1" style="score" color="sun"/></Object>
  <Object name="Shout" at="0 475" size="700 84"><Label text="Shout it out!" style="shout" color="paper"/></Object>
  <Object name="Title" at="-180 400" size="340 52"><Label text="Title text" style="title" color="paper" align="MiddleLeft"/></Object>
  <Object name="Head" at="180 400" size="340 52"><Label text="Head line, 38" style="head" color="lilac" align="MiddleRight"/></Object>
  <Object name="Button" at="-180 320" size="320 88"><Image color="sun"/>
    <Object name="Text" anchor="stretch" size="0"><Label text="Play match" style="button" color="ink"/></Object></Object>
  <Object name="Row" at="180 320" size="320 88"><Image color="paper"/>
    <Object name="Name" at="0 18" size="296 28"><Label text="Lantern Town" color="ink" align="MiddleLeft"/></Object>
    <Object name="State" at="0 -16" size="296 24"><Label text="Ready in 12 minutes" style="small" color="inkSoft" align="MiddleLeft"/></Object></Object>
  <Object name="Text" at="0 238" size="700 60"><Label style="text" color="paper"
    text="¿Quién marcó? ¡Qué golazo, señor Núñez! Y en Łódź, Dvořák también."/></Object>

  <Object name="Picture" at="0 112" size="700 160"><Image color="sky"/>
    <Object name="Goal" at="-170 0" size="330 150"><Label text="GOAL! 4:2" style="shout" color="paper" outline="5" drop="0 -5" fits="true"/></Object>
    <Object name="Wave" at="180 25" size="320 40"><Label text="AVATAR Toy Wave" style="button" color="sun" outline="5" drop="0 -5"/></Object>
    <Object name="Small" at="180 -30" size="320 40"><Label text="small, with accents: ágil" style="small" color="paper" outline="5" drop="0 -5"/></Object></Object>
  <Object name="Curve" at="0 -40" size="600 60"><MeshText text="Curved champions" style="title" color="paper" outline="5" drop="0 -5" outlineColor="coral"/></Object>

  <Object name="Markup" at="0 -100" size="700 40"><Label style="text" color="paper"
    text="Win &lt;b>250&lt;/b> &lt;sprite=coin> and &lt;color=mint>one &lt;i>rare&lt;/i> card&lt;/color> &lt;size=40>now&lt;/size> &lt;x> 3 &lt; 4"/></Object>
  <Object name="Cut" at="-250 -165" size="200 40"><Image color="plumUp"/>
    <Object name="Text" anchor="stretch" size="0"><Label color="paper" overflow="Ellipsis" text="Lantern Town United"/></Object></Object>
  <Object name="Shrunk" at="-20 -165" size="200 40"><Image color="plumUp"/>
    <Object name="Text" anchor="stretch" size="0"><Label color="paper" overflow="Ellipsis" fits="true" text="Fits at 80 % yes"/></Object></Object>
  <Object name="Wrapped" at="230 -165" size="240 72"><Image color="plumUp"/>
    <Object name="Text" anchor="stretch" size="0"><Label color="paper" overflow="Ellipsis" fits="true" text="Shrinks, then wraps, then is cut where it must"/></Object></Object>
  <Object name="Clock" at="-250 -235" size="200 40"><Label style="head" color="sun" tabularDigits="true" text="01:11"/></Object>
  <Object name="Later" at="-250 -275" size="200 40"><Label style="head" color="sun" tabularDigits="true" text="08:48"/></Object>
  <Object name="Names" at="80 -255" size="420 60"><Label style="text" color="lilac" text="e&#x301; n&#x303; E&#x301; a&#x328; Ạnh &#x7403;&#x5458; ⚽"/></Object>

  <Object name="Places" at="0 -480" size="700 320"><Image color="paperIn"/></Object>
</Object>)";

// Lays a line of letters over an arc, each turned by its slope.
void Bend(MeshText& text, float height) {
    // Letters, bounds and vertices are read below, so they must belong to the present text first.
    text.ForceBuild();
    const Area bounds = text.Bounds();
    auto& vertices = text.Vertices();
    for (const auto& letter : text.Letters()) {
        // A blank has no corners of its own, so its firstVertex must not be used.
        if (!letter.isVisible) continue;
        PaintVertex* corners = &vertices[letter.firstVertex];
        // Corners 0 and 2 lie opposite each other, so their mean is the middle across. The height
        // is the baseline's, so that letters of different heights turn about the same line.
        const Vec3 middle((corners[0].position.x + corners[2].position.x) / 2, letter.baseline, 0);
        const float share = (middle.x - bounds.x) / bounds.width;
        // This is the slope of the arc 4 * height * share * (1 - share), taken by x. With height
        // 40 and a width of 400 it is 0.4 at the left end, about 22 degrees, 0 in the middle and
        // -0.4 at the right end.
        const Quat turn = AngleAxis(glm::degrees(std::atan(4 * height * (1 - 2 * share) / bounds.width)), kForward);
        for (int i = 0; i < 4; ++i)
            corners[i].position = middle + Vec3(0, 4 * height * share * (1 - share), 0) + turn * (corners[i].position - middle);
    }
    // Without this the moved corners would stay in the text's own list and not reach the mesh that
    // is drawn.
    text.Upload();
}

TEST_F(GoldenTexts, EveryStylePlaceAndShape) {
    Object& page = Make(kPage);
    Object& places = *page.Child("Places");
    // The nine labels share one box size and place, and their alignments keep them apart. The
    // number counts rows from the top and columns from the left: 5 is row 5 / 3 = 1 and column 5 %
    // 3 = 2, the middle right.
    for (int i = 0; i < 9; ++i) {
        Object& place = Object::Create("Place", &places);
        place.Add<Rect>().SetSizeDelta({680, 310});
        auto& label = place.Add<Label>();
        label.align = static_cast<TextAlign>(i);
        label.style = "small";
        label.SetColor(*ParseColor("ink"));
        label.SetText(std::string(EnumName(label.align)) + "\nof two lines");
    }
    Frames();
    Bend(*page.Child("Curve")->Get<MeshText>(), 40);
    // Draws the page once more, now with the bent line.
    Frames();
    ExpectGolden(Graphics::ReadScreen(), "texts");
}

}   // namespace
}   // namespace engine
