/*
 * Puts a text on the label of a crest, laid out by the kind of label: as one text, on a curve, in
 * separate letters or on two lines. SetLabel cuts the text to length, makes room for accents and
 * then chooses the layout. For curved labels EmblemLabelCurveConfig supplies a bend by number of
 * letters, which is then reduced for narrow texts. Colours and font size go to whichever of the
 * four text objects are set.
 */
#include "game/identity/crests/emblem_label.h"

#include <algorithm>

#include "engine/canvas/text_layout.h"
#include "engine/scene/value_types.h"
#include "game/identity/texture_util.h"
#include "game/ui/texts/warp_mesh_text.h"

namespace korvanta {

void LabelCurveConfig::Describe(Fields<LabelCurveConfig>& f) {
    f("anchoredPosition", &LabelCurveConfig::anchoredPosition);
    f("curveScale", &LabelCurveConfig::curveScale);
}

void EmblemLabelCurveConfig::Describe(Fields<EmblemLabelCurveConfig>& f) {
    f("ownRect", &EmblemLabelCurveConfig::ownRect);
    f("warpText", &EmblemLabelCurveConfig::warpText).Required();
    f("curveConfigArray", &EmblemLabelCurveConfig::curveConfigArray);
}

void EmblemLabelCurveConfig::OnCreate() {
    // Only the position is taken from the label's own place; the default bend stays as it was.
    if (ownRect) defaultCurve.anchoredPosition = ownRect->AnchoredPosition();
}

void EmblemLabelCurveConfig::ApplyCurve(int charsAmount) {
    const auto index = static_cast<std::size_t>(charsAmount);
    // The number of letters is the index itself, so entry 0 belongs to no letters and five letters
    // take entry 5. A count beyond the table gets the default bend.
    warpText->CurveScale = index < curveConfigArray.size() ? curveConfigArray[index].curveScale : defaultCurve.curveScale;
}

void EmblemLabel::Describe(Fields<EmblemLabel>& f) {
    f("labelTex", &EmblemLabel::labelTex);
    f("lblType", &EmblemLabel::lblType);
    f("maxChars", &EmblemLabel::maxChars).Range(1, 12);
    f("labelText1", &EmblemLabel::labelText1);
    f("labelText2", &EmblemLabel::labelText2);
    f("labelText3", &EmblemLabel::labelText3);
    f("labelText4", &EmblemLabel::labelText4);
    f("curveConfig", &EmblemLabel::curveConfig);
    f("image", &EmblemLabel::image);
}

void EmblemLabel::OnCreate() {
    if (!image) image = Owner().Get<RawImage>();
    const auto texts = Texts();
    // The first text is enabled for all kinds of label, the others only for kinds that come after
    // TWO_LINES in the enum, so the order of its values matters here.
    for (std::size_t i = 0; i < texts.size(); ++i)
        if (texts[i]) texts[i]->SetEnabled(i == 0 || lblType > LabelType::TWO_LINES);
}

void EmblemLabel::Show(const std::array<std::string, 4>& shown) {
    const auto texts = Texts();
    for (std::size_t i = 0; i < texts.size(); ++i)
        if (texts[i]) texts[i]->SetText(shown[i]);
}

// The plates are bent for letters of usual width. "1911" takes less of them, and would lean together.
static float ShareOfCurve(const std::string& shown, std::size_t letters, const MeshText& text) {
    // The usual width is that of as many letters E in the same settings.
    const float usual = MeasureText(std::string(letters, 'E'), text.Settings()).x;
    const float share = usual > 0 ? std::min(MeasureText(shown, text.Settings()).x / usual, 1.0f) : 1;
    // Squaring weakens the bend faster than the width shrinks: a text of 0.8 times the usual width
    // keeps 0.64 of it. Wide texts are capped at 1 and never bend more than the plate.
    return share * share;
}

// The plates are measured for bare capitals.
void EmblemLabel::MakeRoomForAccents(std::u16string_view letters) {
    const bool hasAccents = std::ranges::any_of(letters, [](char16_t letter) { return letter >= u'\u00C0' && letter <= u'\u017F'; });
    // The scale is set in both cases, so that a text without accents returns to full size after
    // one that had some.
    for (MeshText* text : Texts())
        if (text) text->Owner().SetLocalScale(Vec3(hasAccents ? 0.8f : 1));
}

void EmblemLabel::SetLabel(const std::string& lbl) {
    // The whole text is kept here, although only the cut one is shown.
    labelText = lbl;
    if (lbl.empty()) return Show({});
    const std::u16string units = ToUtf16(lbl).substr(0, static_cast<std::size_t>(maxChars));
    // The text is cut before it is escaped. Otherwise the added characters would count towards
    // maxChars, and an escape could be cut in two.
    const std::string cut = EscapeMarkup(ToUtf8(units));
    MakeRoomForAccents(units);
    if (lblType == LabelType::MESH_TEXT || lblType == LabelType::CURVED) {
        if (!labelText1) return;
        labelText1->SetText(cut);
        if (lblType != LabelType::CURVED || !curveConfig) return;
        // This counts the letters before escaping, which are those the player sees.
        curveConfig->ApplyCurve(static_cast<int>(units.size()));
        // ApplyCurve has just set the bend afresh, so the factor does not build up over repeated
        // calls. In the other order it would be overwritten.
        curveConfig->warpText->CurveScale *= ShareOfCurve(cut, units.size(), *labelText1);
        return;
    }
    std::vector<std::string> letters;
    for (const char16_t unit : units) letters.push_back(ToUtf8(std::u16string(1, unit)));
    if (lblType == LabelType::INDIVIDUAL_LETTERS) {
        // Few letters stand in the middle.
        if (letters.size() < 3) letters.insert(letters.begin(), "");
        if (letters.size() > 4) return;
        // The empty rest wipes letters of an earlier text. "AB" has become "", "A", "B" and now
        // gets a last "", while "ABC" starts in the first place.
        letters.resize(4);
        Show({letters[0], letters[1], letters[2], letters[3]});
    } else if (labelText1) {
        const bool wraps = lblType == LabelType::TWO_LINES;
        // Short texts are spread with spaces: "ABC" becomes "A B C". Four letters stay on one line
        // only if the label does not wrap; otherwise "ABCD" becomes "A B" above "C D".
        if (letters.size() <= 3 || (letters.size() == 4 && !wraps)) labelText1->SetText(Join(letters, " "));
        else if (letters.size() == 4) labelText1->SetText(Format("{0} {1}\n{2} {3}", letters[0], letters[1], letters[2], letters[3]));
        else if (!wraps) labelText1->SetText(cut);
    }
}

void EmblemLabel::SetLabelColor(const Color& col) {
    for (MeshText* text : Texts())
        if (text) text->SetColor(col);
}

Color EmblemLabel::GetLabelColor() const { return labelText1 ? labelText1->GetColor() : Color{0, 0, 0, 1}; }

void EmblemLabel::SetBackgrundColor(const Color& col) {
    backgroundColor = col;
    for (MeshText* text : Texts()) {
        if (!text) continue;
        text->outlineColor = col;
        text->MarkText();
    }
    // OnCreate fills image when it is unset; the second look lets a colour be set before that too.
    RawImage* plate = image ? image.Get() : Owner().Get<RawImage>();
    // The tint is worked out from the untouched labelTex each time, so one colour does not mix
    // with the next.
    if (plate) plate->SetTexture(TextureUtil::ColorizeMultiply(labelTex, col));
}

void EmblemLabel::SetFontSize(float fontSize) {
    for (MeshText* text : Texts()) {
        if (!text) continue;
        text->size = fontSize;
        text->MarkText();
    }
}

// Without a first text there is no size to read, and 28 is returned.
float EmblemLabel::GetFontScale() const { return labelText1 ? labelText1->Settings().size : 28; }

}   // namespace korvanta
