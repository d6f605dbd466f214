/*
 * Checks the parts that decorate or lay out other UI: pictures over text, text shadows, bent
 * letters, meshes, tabs, progress bars and overlap tests. Most tests build a small object from
 * markup, let a frame pass so that the component can react, and then compare vertices or sizes
 * with numbers worked out by hand. Later steps often change the same object again, to show that
 * the component follows changes and not only its first state.
 */
#include "game/ui/texts/norl_ui_images_over_text.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/texts/register_texts.h"
#include "game/ui/texts/warp_mesh_text.h"
#include "game/ui/widgets/norl_ui_button.h"
#include "game/ui/widgets/ui_mesh_graphic.h"
#include "tests/support/engine_test.h"

namespace korvanta {

class DecorationsTest : public EngineTest {
protected:
    DecorationsTest() {
        UseShippedContent();
        RegisterTexts();
    }
};

TEST_F(DecorationsTest, PicturesLieOverTheirPlaceholdersAlsoAfterAWrap) {
    Object& object = Make(R"(
        <Object name="Text" size="240 200">
          <Label size="40" align="UpperLeft" text="Win ⬜ and a big shiny ⬜"/>
          <Object name="Pictures" anchor="stretch"><NorlUIImagesOverText/></Object>
        </Object>)");
    auto& text = *object.Get<Label>();
    auto& pictures = *object.Child("Pictures")->Get<NorlUIImagesOverText>();
    // Three pictures are given for two placeholders. The third has nowhere to go, so 8 vertices
    // come out, four for each picture that is placed.
    pictures.SetImagesInfo({{Color(), {0, 0, 0.5f, 1}}, {Color(), {0.5f, 0, 0.5f, 1}}, {Color(), {}}});
    const auto& quads = pictures.GetMesh().vertices;
    ASSERT_EQ(quads.size(), 8u);
    std::size_t corner = 0;
    for (const auto& character : text.Layout().characters) {
        if (character.code != NorlUIImagesOverText::IMAGE_ESCAPE_CHAR) continue;
        // Pen positions count from the corner of the 240 by 200 text, mesh vertices from its
        // centre, hence the shift by 120 and 100. Corner 0 must lie below the pen and corner 1
        // above it, so the picture straddles the baseline.
        EXPECT_NEAR(quads[corner].position.x, character.pen.x - 120, 0.01f);
        EXPECT_LT(quads[corner].position.y, character.pen.y - 100);
        EXPECT_GT(quads[corner + 1].position.y, character.pen.y - 100);
        corner += 4;
    }
    EXPECT_LT(quads[4].position.y, quads[0].position.y - 30) << "the second one stands on another line";

    // Now the shortage is on the other side: one picture for two placeholders gives a single quad,
    // and the second placeholder stays bare.
    pictures.SetImagesInfo({{Color(), {}}});
    text.SetText("⬜⬜");
    Frames();
    EXPECT_EQ(pictures.GetMesh().vertices.size(), 4u);
}

TEST_F(DecorationsTest, AShadowIsAsWideAsItsTextIsLong) {
    Object& object = Make(
        R"(<Object name="T" size="9 9"><NorlUIMeshText text="Twelve signs"/><TextCharacterShadow widthByChar="20" shadowImage="@shadow"/>
                             <Object name="Shadow" id="shadow" size="1 7"><Image/></Object></Object>)");
    Frames(2);
    // The text has 12 characters with its space, and 12 times 20 is 240. The height of 7 is left
    // as it was.
    EXPECT_EQ(object.Child("Shadow")->Get<Rect>()->Size(), Vec2(240, 7));
}

TEST_F(DecorationsTest, LettersFollowTheCurve) {
    Object& object = Make(
        R"(<Object name="T" size="600 100"><NorlUIMeshText size="50" text="KORVANTA"/><WarpMeshText VertexCurve="0 0; 0.5 40; 1 0"/></Object>)");
    auto& text = *object.Get<NorlUIMeshText>();
    auto& warp = *object.Get<WarpMeshText>();
    Frames();
    const auto heightOf = [&text](std::size_t letter) {
        // Corners 0 and 2 are opposite each other, so their mean height is the middle of the
        // letter even when it is tilted.
        const auto* corners = &text.Vertices()[text.Letters()[letter].firstVertex];
        return (corners[0].position.y + corners[2].position.y) / 2;
    };
    // The curve rises from 0 to 40 at the middle and falls back to 0. Letter 3 of 8 is near the
    // top, letters 0 and 7 are at the two low ends.
    EXPECT_GT(heightOf(3), heightOf(0) + 20);
    EXPECT_NEAR(heightOf(0), heightOf(7), 5);
    const auto* first = &text.Vertices()[0];
    EXPECT_LT(first[1].position.x, first[0].position.x) << "the first letter leans back, up the slope";

    // Only the scale changes here, not the text, so the warp has to notice its own fields as well.
    warp.CurveScale = 0;
    Frames();
    EXPECT_NEAR(heightOf(3), heightOf(0), 3);
    warp.CurveScale = 1;
    text.SetText("OTHER");
    Frames();
    EXPECT_GT(heightOf(2), heightOf(0) + 20) << "new letters are bent, too";
    // Nothing is expected afterwards; a text of nothing but spaces just has to get through a frame
    // of bending.
    text.SetText("   ");
    Frames();
}

TEST_F(DecorationsTest, AMeshFillsItsRect) {
    Object& object = Make(R"(<Object name="Model" size="200 100"><MeshRenderer/><UIMeshGraphic/></Object>)");
    // A renderer without a mesh gives an empty drawing.
    EXPECT_TRUE(object.Get<UIMeshGraphic>()->GetMesh().vertices.empty());
    DestroyNow(object);

    auto mesh = std::make_shared<Mesh>();
    mesh->vertices = {{.position = {-1, -0.5f, 0}}, {.position = {-1, 0.5f, 0}}, {.position = {1, 0.5f, 0}}};
    mesh->triangles = {0, 1, 2};
    mesh->RecomputeBounds();
    Object& sleeping =
        Make(R"(<Object name="Model" size="200 100" active="false"><MeshRenderer/><UIMeshGraphic color="#FF0000"/></Object>)");
    // The mesh is set while the object is still inactive, so the graphic finds it in place when it
    // wakes.
    sleeping.Get<MeshRenderer>()->mesh = mesh;
    sleeping.SetActive(true);
    const auto& drawn = sleeping.Get<UIMeshGraphic>()->GetMesh();
    ASSERT_EQ(drawn.indices.size(), 3u);
    // The corner at (1, 0.5) comes out at (50, 25): both axes are scaled by 50, so the shape keeps
    // its proportions.
    EXPECT_EQ(drawn.vertices[2].position, Vec3(50, 25, 0));
    // Channel 1 is green, which the red tint takes to 0.
    EXPECT_EQ(drawn.vertices[2].color[1], 0);
}

TEST_F(DecorationsTest, ATabShowsItsPageWhileItIsOn) {
    Object& tabs = Make(R"(<Object name="Tabs"><ToggleGroup/>
        <Object name="One"><Toggle isOn="true"/><NorlUITab tabObject="@first"/></Object>
        <Object name="Two"><Toggle/><NorlUITab tabObject="@second"/></Object>
        <Object name="First" id="first"/><Object name="Second" id="second"/></Object>)");
    auto& two = *tabs.Child("Two")->Get<NorlUITab>();
    EXPECT_TRUE(tabs.Child("First")->IsActiveSelf());
    EXPECT_FALSE(tabs.Child("Second")->IsActiveSelf());
    int shown = 0;
    two.OnShowCallback = Callback<NorlUITab&>([&shown](NorlUITab&) { ++shown; });
    two.SelectTab();
    // Two is already on, so selecting it again must not call back a second time; shown stays at 1.
    two.SelectTab();
    EXPECT_EQ(shown, 1);
    EXPECT_FALSE(tabs.Child("First")->IsActiveSelf());
    EXPECT_TRUE(tabs.Child("Second")->IsActiveSelf());
}

TEST_F(DecorationsTest, AProgressBarStretchesOrFills) {
    Object& object = Make(
        R"(<Object name="Bar" size="300 20"><NorlUIProgressBar fillImage="@fill" progress="150"/><Object name="Fill" id="fill" size="10 20"><Image/></Object></Object>)");
    auto& bar = *object.Get<NorlUIProgressBar>();
    Frames();
    // A progress of 150 is held at the full 300 of the bar, and the fill does not run on to 450.
    // Its own width of 10 is overwritten.
    EXPECT_EQ(bar.fillImage->GetRect().Size(), Vec2(300, 20));
    bar.mode = NorlUIProgressBar::NorlUIProgressBarMode::Fill;
    // Progress counts in percent: 40 becomes a fill amount of 0.4. The new mode and value take
    // effect with the next frame.
    bar.progress = 40;
    Frames();
    EXPECT_FLOAT_EQ(bar.fillImage->FillAmount(), 0.4f);
}

TEST_F(DecorationsTest, RectanglesOverlapWhenEdgesLieInside) {
    Object& object = Make(R"(<Object name="All"><Object name="First" size="100 100"/><Object name="Second" size="100 100"/></Object>)");
    const Rect& first = *object.Child("First")->Get<Rect>();
    Rect& second = *object.Child("Second")->Get<Rect>();
    const struct {
        Vec2 at;
        bool expected;
    } cases[] = {{{0, 0}, false}, {{50, 50}, true}, {{50, 0}, false}, {{100, 50}, false}};
    for (const auto& [at, expected] : cases) {
        second.SetAnchoredPosition(at);
        EXPECT_EQ(RectAreaUtils::CheckOverlapping(first, second), expected) << at.x;
    }
    // The second rectangle still stands at (100, 50) from the last case. Its height range is 0 to
    // 100 against -50 to 50, so the bottoms differ by 50 and the tops by -50.
    float bottom = 0, top = 0;
    RectAreaUtils::GetHeightDiff(first, second, bottom, top);
    EXPECT_EQ(Vec2(bottom, top), Vec2(50, -50));
}

}   // namespace korvanta
