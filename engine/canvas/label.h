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
    virtual void SetText(std::string value);
    virtual void MarkText();      // after a change of the fields below: shows it, and asks for the room it needs
    const TextLayout& Layout();   // of what is shown now
    TextSettings Settings() const;
    float PreferredWidth() override;
    float PreferredHeight() override;
    std::shared_ptr<Texture> MainTexture() const override;   // of the mesh built last
    bool Catches(Vec2) const override { return false; }

    std::string text;
    std::string style = "label";   // of the look; `font` and `size` overrule it
    std::shared_ptr<Font> font;
    float size = 0;
    FontStyle fontStyle = FontStyle::Normal;
    TextAlign align = TextAlign::MiddleCenter;
    TextOverflow overflow = TextOverflow::Wrap;
    bool cutsBelow = false, markup = true, fits = false, tabularDigits = false;
    float fitMinimum = 0;   // 0: 80 % of the size
    float lineSpacing = 1;
    Color outlineColor{0.102f, 0.059f, 0.18f, 1};
    float outline = 0;   // in canvas units
    Vec2 drop{0};        // offset of a hard shadow in the outline's colour

protected:
    void Build(GraphicMesh& mesh) override;

    std::vector<PaintVertex> LetterCorners();                                   // four for each visible character
    void AddLetters(GraphicMesh& mesh, std::span<const PaintVertex> corners);   // with the outline and the drop below them

    bool IsLaidOut() const;   // as it is now
    int layoutNumber = 0;     // grows with each new layout

private:
    // All that what is shown was made from, but for the text.
    struct Ground {
        TextSettings settings;
        Area room;
        Vec2 drop{0};
        Color outlineColor;
        float outline = 0;
        bool operator==(const Ground&) const = default;
    };
    Ground Now() const;
    Ground laidOut;
    std::string laidOutText;
    TextLayout layout;
};

// A text whose letters can be moved one by one: four vertices each, bottom left, top left, top right, bottom right.
// They stay where they were put until something about the text changes.
class MeshText : public Label {
public:
    static void Describe(Fields<MeshText>& f);

    struct Letter {
        int unit = 0;
        bool isVisible = false;
        int firstVertex = 0;
        float baseline = 0;                // in the rect's space, like the two below
        Vec2 bottomLeft{0}, topRight{0};   // of what is seen of it
    };
    void MarkText() override;
    void ForceBuild();   // now, from the text; clears HasChanged
    const std::vector<Letter>& Letters() const { return letters; }
    std::vector<PaintVertex>& Vertices() { return vertices; }   // write, then Upload: outline and drop follow
    void Upload();
    bool HasChanged() const;   // text, size or look, since the last ForceBuild
    Area Bounds() const;       // of the visible letters, where the text has put them

protected:
    void Build(GraphicMesh& mesh) override;

private:
    void PlaceLetters();
    std::vector<Letter> letters;
    std::vector<PaintVertex> vertices;
    int placedFor = 0;   // the number of the layout that the vertices belong to
    bool changed = true;
};

}   // namespace engine
