#pragma once
#include "engine/canvas/graphic.h"
#include "engine/canvas/text_layout.h"

namespace engine {

// A text on a canvas. Never catches the pointer.
class Label : public Graphic, public LayoutWish {
public:
    static void Describe(Fields<Label>& f);
    Label();

    const std::string& GetText() const { return text; }
    void SetText(std::string value);
    const TextLayout& Layout();                   // of what is shown now
    TextSettings Settings() const;
    float PreferredWidth() override;
    float PreferredHeight() override;

    std::string text;
    std::string style = "label";                  // of the look; `font` and `size` overrule it
    std::shared_ptr<Font> font;
    float size = 0;
    FontStyle fontStyle = FontStyle::Normal;
    TextAlign align = TextAlign::MiddleCenter;
    TextOverflow overflow = TextOverflow::Wrap;
    bool cutsBelow = false, markup = true, fits = false, tabularDigits = false;
    float fitMinimum = 0;                         // 0: 80 % of the size
    float lineSpacing = 1;
    Color outlineColor{0.102f, 0.059f, 0.18f, 1};
    float outline = 0;                            // in canvas units
    Vec2 drop{0};                                 // offset of a hard shadow in the outline's colour

protected:
    void Build(GraphicMesh& mesh) override;
    std::shared_ptr<Texture> MainTexture() const override;
};

// A text whose letters can be moved one by one: four vertices each, bottom left, top left, top right, bottom right.
class MeshText final : public Label {
public:
    static void Describe(Fields<MeshText>& f);

    struct Letter {
        int unit = 0;
        bool isVisible = false;
        int firstVertex = 0;
        float baseline = 0;                       // in the rect's space, like the two below
        Vec2 bottomLeft{0}, topRight{0};
    };
    void ForceBuild();                            // now, from the text; clears HasChanged
    const std::vector<Letter>& Letters() const { return letters; }
    std::vector<PaintVertex>& Vertices();         // write, then Upload
    void Upload();
    bool HasChanged() const { return changed; }   // text, size or look, since the last ForceBuild
    Area Bounds();

protected:
    void Build(GraphicMesh& mesh) override;

private:
    std::vector<Letter> letters;
    bool changed = true;
};

}   // namespace engine
