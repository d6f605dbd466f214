#pragma once
#include "game/ui/texts/norl_ui_localized_text.h"

namespace korvanta {

// A localised text that takes another font where a language needs one, and can be cut to one line.
class NorlUIText final : public Label, public NorlUILocalizedText {
public:
    static void Describe(Fields<NorlUIText>& f);
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    void SetText(std::string value) override;   // as it stands
    void SetText(std::string_view xml, std::string_view textId) { Localize(xml, textId); }
    void SetTextId(std::string_view textId) { Localize(GetLocaleXML(), textId); }
    void SetLanguageFont();

    void OnRefreshLanguage(std::string_view language) override;
    void OnInit(const std::shared_ptr<NorlUIScreenParameters>& parameters) override;
    void Init() override;
    float PreferredWidth() override;
    float PreferredHeight() override;

    std::string styleName;                 // that the tools applied last
    bool showEllipsisOnOverflow = false;   // one line that ends in "..."

protected:
    void Build(GraphicMesh& mesh) override;
    Label& Shown() override { return *this; }
    float ScaledSize(float size) const override { return std::trunc(size); }
    void ShowUnfilled(const std::string& text) override;
    void ReportTags(const std::string& problem) const override;

private:
    void CutToOneLine();
    std::shared_ptr<Font> defaultFont;   // as designed
    std::string textWithoutEllipsis;
};

// The look of a NorlUIText, to give to others.
struct NorlUITextStyle {
    enum class HorizontalOverflow { Wrap, Overflow };
    enum class VerticalOverflow { Truncate, Overflow };

    static void Describe(Fields<NorlUITextStyle>& f);
    void ApplyTo(NorlUIText& text) const;
    void CopyFrom(const NorlUIText& text);

    TextAlign alignment = TextAlign::UpperLeft;
    std::shared_ptr<Font> font;
    int fontSize = 0;
    FontStyle fontStyle = FontStyle::Normal;
    HorizontalOverflow horizontalOverflow = HorizontalOverflow::Wrap;
    VerticalOverflow verticalOverflow = VerticalOverflow::Truncate;
    float lineSpacing = 1;
    bool resizeTextForBestFit = false;
    int resizeTextMaxSize = 0, resizeTextMinSize = 0;
    bool supportRichText = true;
    Color color;
};

}   // namespace korvanta
