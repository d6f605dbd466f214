/*
 * Checks what a label makes of its text: the room it asks for, the layers and textures of its
 * mesh, and how a mesh text keeps letters that code has moved. Each test creates its own object
 * with a rect and a label, changes fields or text, and reads the layout or the mesh again. The
 * vertex numbers in the tests follow from four corners for each visible letter and from the order
 * of the layers, drop, outline, face.
 */
#include "engine/canvas/label.h"
#include "tests/support/engine_test.h"

namespace engine {
namespace {

class LabelTest : public EngineTest {
protected:
    LabelTest() { UseShippedContent(); }

    template <class T = Label> T& Add(std::string_view text, Vec2 size = {400, 100}) {
        auto& object = Object::Create("Text");
        object.Add<Rect>().SetSizeDelta(size);
        auto& label = object.Add<T>();
        label.SetText(std::string(text));
        return label;
    }
};

TEST_F(LabelTest, AsksForTheRoomItsTextNeeds) {
    Label& label = Add("Lantern Town");
    const float width = label.PreferredWidth(), line = label.PreferredHeight();
    EXPECT_NEAR(line, 28 * 1.15f, 0.01f);
    label.GetRect().SetSizeDelta({width, line});
    EXPECT_EQ(label.Layout().lines.size(), 1u);
    // A tenth too narrow for the whole text, so it breaks at its blank and asks for twice the
    // height.
    label.GetRect().SetSizeDelta({width * 0.9f, line});
    EXPECT_EQ(label.Layout().lines.size(), 2u);
    EXPECT_NEAR(label.PreferredHeight(), 2 * line, 0.01f);
    // What shrinks a little to stay on one line asks for no second one.
    label.fits = true;
    EXPECT_NEAR(label.PreferredHeight(), line, 0.01f);
    // Staying on one line would now take 0.7 of the size, which is more shrinking than a label
    // allows, so it wraps in spite of fits.
    label.GetRect().SetSizeDelta({width * 0.7f, line});
    EXPECT_NEAR(label.PreferredHeight(), 2 * line, 0.01f);
    label.style = "title";
    // The preferred width does not depend on the rect, which is still too narrow here. It grows
    // with the size of the style, from 28 to 52.
    EXPECT_NEAR(label.PreferredWidth(), width * 52 / 28, 0.01f);
}

TEST_F(LabelTest, OutlineAndDropLieBelowAllLetters) {
    Label& label = Add("AV");
    // A copy, because the mesh is built anew further down and the old corners are compared with
    // the new ones.
    const auto plain = label.GetMesh().vertices;
    ASSERT_EQ(plain.size(), 8u);
    label.outline = 4;
    label.drop = {0, -5};
    // The fields above are plain members, so the label has to be told that its mesh is out of
    // date.
    label.MarkText();
    const auto& vertices = label.GetMesh().vertices;
    // Two letters of four corners in three layers: 0 to 7 are the drop, 8 to 15 the outline and 16
    // to 23 the face. What comes later is drawn over what came before, so no outline covers a
    // neighbour's face.
    ASSERT_EQ(vertices.size(), 24u);
    for (std::size_t i = 0; i < 8; ++i) {
        const PaintVertex &drop = vertices[i], &outline = vertices[8 + i], &face = vertices[16 + i];
        EXPECT_EQ(drop.position, face.position + Vec3(0, -5, 0));
        EXPECT_EQ(outline.position, face.position);
        EXPECT_EQ(drop.color, face.color2);
        EXPECT_EQ(outline.color, face.color2);
        EXPECT_EQ(outline.extra.y, 4);
        EXPECT_EQ(face.extra.y, 0);
    }
    // The letter itself has not moved: its quad has grown around it, and the part of the picture with it.
    const Vec3 middle = (vertices[16].position + vertices[18].position) / 2.0f, before = (plain[0].position + plain[2].position) / 2.0f;
    EXPECT_NEAR(glm::length(middle - before), 0, 1e-3f);
    // Texture width for each unit of the quad's width. If the quad grew without its part of the
    // picture growing alike, the letter would be stretched.
    const float scale = (plain[2].uv.x - plain[0].uv.x) / (plain[2].position.x - plain[0].position.x);
    EXPECT_NEAR((vertices[18].uv.x - vertices[16].uv.x) / (vertices[18].position.x - vertices[16].position.x), scale, scale * 1e-3f);
}

TEST_F(LabelTest, LettersAndPicturesFromElsewhereBringTheirTexture) {
    Label& label = Add("aạ<sprite=coin>b");
    const GraphicMesh& mesh = label.GetMesh();
    const auto font = label.Settings().font;
    // Four quads of six indices: a, the accented letter, the coin and b.
    ASSERT_EQ(mesh.indices.size(), 24u);
    ASSERT_EQ(mesh.parts.size(), 2u);
    EXPECT_EQ(label.MainTexture(), font->Page(0));
    // The quads are sorted by texture and not by their order in the text: a and b share the main
    // texture and take the indices 0 to 11, although b comes last.
    EXPECT_EQ(mesh.parts[0].firstIndex, 12u);   // after both letters of the first page
    EXPECT_EQ(mesh.parts[0].texture, font->Page(1));
    EXPECT_EQ(mesh.parts[0].material, label.GetMaterial());
    EXPECT_EQ(mesh.parts[1].texture, Resources::Load<Texture>("Sprites/Icons"));
    // The picture is no letter, so its part does without the text's material.
    EXPECT_FALSE(mesh.parts[1].material);
}

TEST_F(LabelTest, MovedLettersStayUntilTheTextChanges) {
    MeshText& text = Add<MeshText>("A b");
    // The drop goes sideways only, so a corner of the drop and the same corner of the face have
    // equal y and can be compared with one number below.
    text.drop = {3, 0};
    text.ForceBuild();
    EXPECT_FALSE(text.HasChanged());
    ASSERT_EQ(text.Letters().size(), 3u);
    EXPECT_FALSE(text.Letters()[1].isVisible);
    const auto& b = text.Letters()[2];
    // The blank between them takes no corners, so b follows the four of A.
    EXPECT_EQ(b.firstVertex, 4);
    EXPECT_NEAR(b.baseline, -0.33f * 28, 0.01f);
    EXPECT_NEAR(b.bottomLeft.y, b.baseline, 1);
    EXPECT_NEAR(text.Bounds().Right(), b.topRight.x, 0.01f);
    EXPECT_NEAR(text.Bounds().Center().x, 0, 1.5f);

    const float before = text.Vertices()[4].position.y;
    // These are the corners of b in the face alone. Upload carries the change into the drop as
    // well, where b has 4 to 7 in the mesh; its face has 12 to 15.
    for (std::size_t i = 4; i < 8; ++i) text.Vertices()[i].position.y += 10;
    text.Upload();
    for (int i = 0; i < 2; ++i) {
        const auto& vertices = text.GetMesh().vertices;
        EXPECT_EQ(vertices[4].position.y, before + 10);   // the drop's
        EXPECT_EQ(vertices[12].position.y, before + 10);
        // The mesh is built again on the next turn, and the moved corners must outlast that.
        text.MarkMesh();   // a layout pass, for example
    }
    EXPECT_FALSE(text.HasChanged());
    text.SetText("A d and more");
    EXPECT_TRUE(text.HasChanged());
    text.Layout();
    // The corners at hand were built for "A b", while the layout already holds the longer text.
    // Taking them would put old letters into the new mesh, so the call changes nothing and the
    // text still counts as changed.
    text.Upload();   // too late: these are the old letters
    EXPECT_TRUE(text.HasChanged());
    // Nine visible letters, four corners each, in the two layers drop and face.
    EXPECT_EQ(text.GetMesh().vertices.size(), 2 * 9 * 4u);
    text.SetText("A d");
    EXPECT_NEAR(text.GetMesh().vertices[12].position.y, before, 1);
    EXPECT_TRUE(text.HasChanged());   // until somebody has bent the new one
}

}   // namespace
}   // namespace engine
