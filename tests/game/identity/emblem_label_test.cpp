/*
 * Checks how an EmblemLabel shares its letters among four text fields, and how it scales, bends
 * and tints them. Each test builds a small label from markup, sets its text or background and
 * reads the result from the fields, the curve or the plate.
 */
#include "game/identity/crests/emblem_label.h"
#include "game/identity/register.h"
#include "game/ui/texts/warp_mesh_text.h"
#include "tests/support/engine_test.h"

namespace korvanta {

class EmblemLabelTest : public EngineTest {
protected:
    EmblemLabelTest() {
        UseShippedContent();
        RegisterIdentity();
    }
    // The ids link the label to its four texts and to the curve settings, which in turn bend the
    // first text. The list of curves has four entries, and the last, at index 3, is the one with a
    // scale of 2.5.
    EmblemLabel& MakeLabel(const std::string& type) {
        return *Make(
                    R"(
            <Object name="Label" size="100 40">
              <EmblemLabel lblType=")" +
                    type +
                    R"(" labelTex="Emblems/Labels/labelDisc" labelText1="@one" labelText2="@two" labelText3="@three" labelText4="@four" curveConfig="@curve"/>
              <RawImage/>
              <Object name="One" id="one" size="80 20"><MeshText size="30"/><WarpMeshText id="warp"/>
                <EmblemLabelCurveConfig id="curve" ownRect="@one" warpText="@warp"><curveConfigArray><item/><item/><item/><item curveScale="2.5"/></curveConfigArray></EmblemLabelCurveConfig>
              </Object>
              <Object name="Two"><MeshText id="two"/></Object><Object name="Three"><MeshText id="three"/></Object><Object name="Four"><MeshText id="four"/></Object>
            </Object>)")
                    .Get<EmblemLabel>();
    }
};

TEST_F(EmblemLabelTest, LettersAreLaidOutByTheKindOfLabel) {
    // The expected strings join the four fields with bars. "|Ñ|B|" means that two letters use the
    // second and third fields, and "A B C|||" that three letters still fit one line, while a
    // fourth breaks them into two and two.
    const struct {
        const char *type, *text, *expected;
        // clang-format off
    } cases[] = {{"ONE_LINE", "A", "A|||"},          {"ONE_LINE", "ABCDE", "A B C D|||"},        {"TWO_LINES", "ABC", "A B C|||"},
                 {"TWO_LINES", "ABCD", "A B\nC D|||"}, {"INDIVIDUAL_LETTERS", "A", "|A||"},        {"INDIVIDUAL_LETTERS", "ÑB", "|Ñ|B|"},
                 {"INDIVIDUAL_LETTERS", "ABC", "A|B|C|"}, {"INDIVIDUAL_LETTERS", "ABCDE", "A|B|C|D"}, {"MESH_TEXT", "ABCDE", "ABCD|||"},
                 {"CURVED", "ABC", "ABC|||"},         {"CURVED", "", "|||"},                  {"CURVED", "<b>A", "<\u2060b>A|||"}};
    // clang-format on
    for (const auto& [type, text, expected] : cases) {
        EmblemLabel& label = MakeLabel(type);
        label.SetLabel(text);
        EXPECT_EQ(label.labelText1->GetText() + "|" + label.labelText2->GetText() + "|" + label.labelText3->GetText() + "|" +
                      label.labelText4->GetText(),
                  expected)
            << type;
        // The label gives back the full text, also where it shows just the first four letters. The
        // invisible U+2060 after "<", which keeps "<b>" from being read as markup, does not appear
        // in it either.
        EXPECT_EQ(label.GetText(), text);
        EXPECT_EQ(label.labelText2->IsEnabled(), std::string_view(type) != "ONE_LINE" && std::string_view(type) != "TWO_LINES");
    }
}

TEST_F(EmblemLabelTest, AccentsHaveRoomOnThePlate) {
    EmblemLabel& label = MakeLabel("MESH_TEXT");
    // The accented text comes first, so the plain one also proves that the height goes back to 1.
    // The reported font size stays 30 throughout.
    for (const auto& [text, size] : {std::pair{"ÑAND", 0.8f}, {"NAND", 1.0f}}) {
        label.SetLabel(text);
        EXPECT_EQ(label.labelText1->Owner().LocalScale().y, size) << text;
        EXPECT_EQ(label.GetFontScale(), 30) << "which is stored";
    }
}

TEST_F(EmblemLabelTest, TheCurveFollowsTheNumberOfLetters) {
    EmblemLabel& label = MakeLabel("CURVED");
    label.SetLabel("ABC");
    // Three letters pick entry 3 of the list. Three narrow digits are as many characters but bend
    // less, so width counts too.
    EXPECT_EQ(label.curveConfig->warpText->CurveScale, 2.5f);
    label.SetLabel("111");
    EXPECT_LT(label.curveConfig->warpText->CurveScale, 2) << "they take less of the plate";
    // 13 lies beyond the four entries and gives a scale of 1.
    label.curveConfig->ApplyCurve(13);
    EXPECT_EQ(label.curveConfig->warpText->CurveScale, 1);
}

TEST_F(EmblemLabelTest, TheBackgroundTintsPlateAndOutline) {
    EmblemLabel& label = MakeLabel("ONE_LINE");
    label.SetBackgrundColor(Color::FromHex(0xFF0000));
    EXPECT_EQ(label.labelText1->outlineColor, Color::FromHex(0xFF0000));
    const auto plate = label.image->MainTexture();
    ASSERT_TRUE(plate);
    // Pure red has no green in it, so a zero here shows that the colour went into the plate's
    // texture itself.
    EXPECT_EQ(plate->GetPixel(plate->Width() / 2, plate->Height() / 2).g, 0);
    EXPECT_EQ(label.GetFontScale(), 30);
    // Without a first text the label falls back to a size of 28 and to opaque black.
    label.labelText1 = nullptr;
    EXPECT_EQ(label.GetFontScale(), 28);
    EXPECT_EQ(label.GetLabelColor(), (Color{0, 0, 0, 1}));
}

}   // namespace korvanta
