#pragma once
#include <memory>
#include <vector>

#include "engine/render/texture.h"
#include "game/core/singleton.h"
#include "game/identity/editors/color_selector_screen.h"

namespace korvanta {

class KitShirtPatternButton;
struct KitData;

// The four colours of the kit that is being edited. A press on one opens the colour picker.
class ColorSelector final : public SceneSingleton<ColorSelector> {
public:
    static void Describe(Fields<ColorSelector>& f);
    void ShowColors(const KitData& kit);   // shorts and socks also on the figure

    Ref<ColorButton> shirtColor1, shirtColor2, shortColor, socksColor;

protected:
    void Initialize() override;

private:
    void Bind(ColorButton& swatch, Color KitData::*color);
};

// The shirts' patterns, and the figure's shirt made from all that belongs to it.
class PatternSelector final : public SceneSingleton<PatternSelector> {
public:
    static void Describe(Fields<PatternSelector>& f);
    void SelectPattern(int patternIndex);   // one that does not exist changes nothing
    std::shared_ptr<Texture> GetTexture() const { return texture; }

    static inline int currentPattern = 0;
    std::shared_ptr<Template> buttonPrefab;
    Ref<Object> buttonsParent;

private:
    void CreateButtons();

    std::vector<Ref<KitShirtPatternButton>> patternButtons;
    std::shared_ptr<Texture> texture;   // the figure's body
};

}   // namespace korvanta
