#pragma once
#include <array>
#include <memory>
#include <string>
#include <string_view>

#include "engine/canvas/image.h"
#include "engine/canvas/label.h"
#include "game/core/engine.h"

namespace korvanta {

class WarpMeshText;

// Where a curved text lies and how far it bends.
struct LabelCurveConfig {
    static void Describe(Fields<LabelCurveConfig>& f);
    Vec2 anchoredPosition{0};
    float curveScale = 0;
};

// Bends a crest's text by the number of its letters.
class EmblemLabelCurveConfig final : public Component {
public:
    static void Describe(Fields<EmblemLabelCurveConfig>& f);
    void OnCreate() override;
    void ApplyCurve(int charsAmount);

    Ref<Rect> ownRect;
    Ref<WarpMeshText> warpText;
    std::array<LabelCurveConfig, 13> curveConfigArray;   // by the number of letters

private:
    LabelCurveConfig defaultCurve{Vec2(0), 1};   // for more of them
};

// A few letters on a plate, as part of a crest.
class EmblemLabel final : public Component {
public:
    enum class LabelType { ONE_LINE, TWO_LINES, INDIVIDUAL_LETTERS, MESH_TEXT, CURVED };

    static void Describe(Fields<EmblemLabel>& f);
    void OnCreate() override;

    void SetLabel(const std::string& lbl);
    const std::string& GetText() const { return labelText; }   // as given, however much of it is shown
    void SetLabelColor(const Color& col);
    Color GetLabelColor() const;
    void SetBackgrundColor(const Color& col);   // of the plate and the letters' outline
    const Color& GetBackgroundColor() const { return backgroundColor; }
    void SetFontSize(float fontSize);
    float GetFontScale() const;
    const std::string& GetEntryId() const { return entryId; }
    void SetEntryId(std::string id) { entryId = std::move(id); }

    std::shared_ptr<Texture> labelTex;   // the plate without colour
    LabelType lblType = LabelType::ONE_LINE;
    int maxChars = 4;
    Ref<MeshText> labelText1, labelText2, labelText3, labelText4;
    Ref<EmblemLabelCurveConfig> curveConfig;
    Ref<RawImage> image;   // the plate; unless named, that of its own object

private:
    std::array<MeshText*, 4> Texts() const { return {labelText1.Get(), labelText2.Get(), labelText3.Get(), labelText4.Get()}; }
    void Show(const std::array<std::string, 4>& texts);
    void MakeRoomForAccents(std::u16string_view letters);
    std::string entryId, labelText;
    Color backgroundColor;
};

}   // namespace korvanta
