#pragma once
#include "engine/canvas/graphic.h"

namespace engine {

// A sprite on a canvas, tinted by its colour.
class Image : public Graphic, public LayoutWish {
public:
    static void Describe(Fields<Image>& f);

    enum class Mode {
        Sliced,   // corners keep their size, the middle stretches; without a border the whole sprite does
        Simple,   // the whole sprite stretches
        Filled,   // the part of it that `fillAmount` says
    };
    enum class Fill { Horizontal, Vertical, Radial };   // from the left, from below, clockwise from the top

    const std::shared_ptr<Sprite>& GetSprite() const { return sprite; }
    void SetSprite(std::shared_ptr<Sprite> value);
    float FillAmount() const { return fillAmount; }
    void SetFillAmount(float value);   // capped at 0 and 1 when drawn
    // What it shows meanwhile, for the states of buttons; its own sprite and colour may be set all the same. Null and
    // none: its own.
    void Override(std::shared_ptr<Sprite> otherSprite, std::optional<Color> otherColor);
    void SetNativeSize();
    Vec2 NativeSize() const;   // in canvas units

    std::shared_ptr<Texture> MainTexture() const override { return Shown() ? Shown()->texture : nullptr; }
    float PreferredWidth() override { return Wish().x; }
    float PreferredHeight() override { return Wish().y; }

protected:
    void Build(GraphicMesh& mesh) override;

private:
    Vec2 Wish() const;
    const std::shared_ptr<Sprite>& Shown() const { return overridingSprite ? overridingSprite : sprite; }
    Color ShownColor() const { return overridingColor.value_or(color); }
    void BuildSliced(GraphicMesh& mesh, const Area& area) const;
    void BuildRadial(GraphicMesh& mesh, const Area& area) const;

    std::shared_ptr<Sprite> sprite;   // none: a plain rectangle
    Mode mode = Mode::Sliced;
    Fill fill = Fill::Horizontal;
    float fillAmount = 1;
    bool fillReversed = false;
    bool preserveAspect = false;
    std::shared_ptr<Sprite> overridingSprite;
    std::optional<Color> overridingColor;
};

// A whole texture, or a part of it.
class RawImage final : public Graphic {
public:
    static void Describe(Fields<RawImage>& f);
    void SetTexture(std::shared_ptr<Texture> value);
    std::shared_ptr<Texture> MainTexture() const override { return texture; }

protected:
    void Build(GraphicMesh& mesh) override;

private:
    std::shared_ptr<Texture> texture;
    Area uv{0, 0, 1, 1};
};

// Catches the pointer and draws nothing.
class Touchable final : public Graphic {
public:
    static void Describe(Fields<Touchable>& f) { f.Base<Graphic>(); }

protected:
    void Build(GraphicMesh&) override {}
};

// Bands from the top down, like mown grass: the ground of every menu.
class Bands final : public Graphic {
public:
    static void Describe(Fields<Bands>& f);
    Color second;
    float height = 96;

protected:
    void Build(GraphicMesh& mesh) override;
};

// A hard copy of the graphic beneath it.
class Shadow final : public MeshEffect {
public:
    static void Describe(Fields<Shadow>& f);
    Vec2 offset{0, -4};
    Color color{0, 0, 0, 0.5f};
    void ChangeMesh(GraphicMesh& mesh) override;
};

// Shows sprites one after the other on its object's image, again and again.
class Flipbook final : public Component {
public:
    static void Describe(Fields<Flipbook>& f);
    void OnFrame() override;
    std::vector<std::shared_ptr<Sprite>> sprites;
    float secondsEach = 0.033f;

private:
    float clock = 0;
};

}   // namespace engine
