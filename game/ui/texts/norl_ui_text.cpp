/*
 * Adds to the localised text a font for each language and a cut to one line with "...". The font
 * is set before the text is refreshed, on creation as on a change of language. SetText keeps the
 * whole text aside, and each Build cuts the shown one anew from it, so the cut follows the room.
 * NorlUITextStyle carries a look from one text to others.
 */
#include "game/ui/texts/norl_ui_text.h"

#include "engine/scene/value_types.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

void NorlUIText::Describe(Fields<NorlUIText>& f) {
    f.Base<Label>();
    f.Base<NorlUILocalizedText>();
    f("styleName", &NorlUIText::styleName);
    f("showEllipsisOnOverflow", &NorlUIText::showEllipsisOnOverflow);
}

void NorlUIText::OnCreate() {
    Label::OnCreate();
    // Both are taken before Init, which may replace text and font; later the designed ones could
    // not be told from the translated.
    textWithoutEllipsis = text;
    defaultFont = Settings().font;
    Init();
}

void NorlUIText::OnEnable() {
    Label::OnEnable();
    NorlUILocalization::Instance().AddActiveNorlUIText(*this);
    Enabled();
}

void NorlUIText::OnDisable() {
    Disabled();
    NorlUILocalization::Instance().RemoveActiveNorlUIText(*this);
    Label::OnDisable();
}

void NorlUIText::Init() {
    SetLanguageFont();
    NorlUILocalizedText::Init();
}

void NorlUIText::OnInit(const std::shared_ptr<NorlUIScreenParameters>& parameters) {
    SetLanguageFont();
    NorlUILocalizedText::OnInit(parameters);
}

void NorlUIText::OnRefreshLanguage(std::string_view language) {
    SetLanguageFont();
    NorlUILocalizedText::OnRefreshLanguage(language);
}

void NorlUIText::SetText(std::string value) {
    textWithoutEllipsis = value;
    Label::SetText(std::move(value));
}

void NorlUIText::SetLanguageFont() {
    if (!NorlUIManager::IsReady()) return;
    // Asks with the designed font, not the present one, so a switch back to an earlier language
    // starts from the same font.
    font = NorlUIManager::Instance()->GetLanguageFont(defaultFont);
    MarkText();
}

void NorlUIText::ShowUnfilled(const std::string& text) {
    const bool isOnUIFlowMode = Ask(&NorlUIManager::IsOnUIFlowMode);
    // The raw placeholders are shown only in UI flow mode; elsewhere a fixed notice takes their
    // place.
    SetText(isOnUIFlowMode ? text : "MISSING TAGS");
}

void NorlUIText::ReportTags(const std::string& problem) const { Log::Error("{0} ({1})", problem, ToText()); }

// What is seen may be cut already: the room it asks for is that of the whole.
float NorlUIText::PreferredWidth() {
    return showEllipsisOnOverflow ? MeasureText(textWithoutEllipsis, Settings()).x : Label::PreferredWidth();
}
// The height of one line, taken from a single digit, however long the text is.
float NorlUIText::PreferredHeight() { return showEllipsisOnOverflow ? MeasureText("8", Settings()).y : Label::PreferredHeight(); }

void NorlUIText::Build(GraphicMesh& mesh) {
    if (showEllipsisOnOverflow) CutToOneLine();
    Label::Build(mesh);
}

void NorlUIText::CutToOneLine() {
    TextSettings settings = Settings();
    // Fitting and cutting are turned off and wrapping on, so that a second line is the sign of too
    // little room.
    settings.fits = settings.cutsBelow = false;
    settings.overflow = TextOverflow::Wrap;
    const Vec2 room = GetRect().Size();
    // Lines then end between any two characters, not only between words.
    const auto measure = [&](std::string_view whole) { return LayOutText(Replace(whole, " ", "8"), settings, room); };

    // Starts from the whole text, so that letters cut earlier return when the room grows.
    text = textWithoutEllipsis;
    const TextLayout whole = measure(text);
    if (whole.lines.size() < 2) return;
    // Where the second line starts is also how many UTF-16 units the first one holds. With 20, the
    // loop tries 19 down to 10 units plus "..." and stops at the first that fits.
    const int fitting = whole.lines[1].firstUnit;
    const std::u16string units = ToUtf16(textWithoutEllipsis);
    for (int length = fitting - 1; length >= std::max(1, fitting - 10); --length) {
        // A cut right after a high surrogate would split a character in two, so that length is
        // passed over.
        const bool partsPair = (units[length - 1] & 0xFC00) == 0xD800;
        if (partsPair) continue;
        text = ToUtf8(units.substr(0, static_cast<std::size_t>(length))) + "...";
        if (measure(text).lines.size() < 2) return;
    }
}

void NorlUITextStyle::Describe(Fields<NorlUITextStyle>& f) {
    f("alignment", &NorlUITextStyle::alignment);
    f("font", &NorlUITextStyle::font);
    f("fontSize", &NorlUITextStyle::fontSize);
    f("fontStyle", &NorlUITextStyle::fontStyle);
    f("horizontalOverflow", &NorlUITextStyle::horizontalOverflow);
    f("verticalOverflow", &NorlUITextStyle::verticalOverflow);
    f("lineSpacing", &NorlUITextStyle::lineSpacing);
    f("resizeTextForBestFit", &NorlUITextStyle::resizeTextForBestFit);
    f("resizeTextMaxSize", &NorlUITextStyle::resizeTextMaxSize);
    f("resizeTextMinSize", &NorlUITextStyle::resizeTextMinSize);
    f("supportRichText", &NorlUITextStyle::supportRichText);
    f("color", &NorlUITextStyle::color);
}

void NorlUITextStyle::ApplyTo(NorlUIText& text) const {
    text.align = alignment;
    text.font = font;
    // With best fit the size is the upper limit: fontSize 20 and a maximum of 30 give 30. A
    // maximum of 0 falls back to fontSize.
    text.size = static_cast<float>(resizeTextForBestFit && resizeTextMaxSize > 0 ? resizeTextMaxSize : fontSize);
    text.fontStyle = fontStyle;
    text.overflow = horizontalOverflow == HorizontalOverflow::Wrap ? TextOverflow::Wrap : TextOverflow::Overflow;
    text.lineSpacing = lineSpacing;
    text.fits = resizeTextForBestFit;
    text.fitMinimum = static_cast<float>(resizeTextMinSize);
    text.markup = supportRichText;
    text.cutsBelow = verticalOverflow == VerticalOverflow::Truncate;
    text.SetColor(color);
    text.MarkText();
}

void NorlUITextStyle::CopyFrom(const NorlUIText& text) {
    // Font, size and smallest size come from the settings in force, the rest from the text's own
    // fields.
    const TextSettings settings = text.Settings();
    alignment = text.align;
    font = settings.font;
    fontSize = static_cast<int>(settings.size);
    fontStyle = text.fontStyle;
    horizontalOverflow = text.overflow == TextOverflow::Overflow ? HorizontalOverflow::Overflow : HorizontalOverflow::Wrap;
    lineSpacing = text.lineSpacing;
    resizeTextForBestFit = text.fits;
    // ApplyTo takes the maximum as size when best fit is on, so both must be equal for the copy to
    // look the same.
    resizeTextMaxSize = fontSize;
    resizeTextMinSize = static_cast<int>(settings.fitMinimum);
    supportRichText = text.markup;
    verticalOverflow = text.cutsBelow ? VerticalOverflow::Truncate : VerticalOverflow::Overflow;
    color = text.GetColor();
}

}   // namespace korvanta
