#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/canvas/button.h"
#include "game/core/pool.h"
#include "game/ui/back_key.h"
#include "game/ui/norl_ui_screen.h"

namespace korvanta {

struct ColorRequest {
    Color current;
    std::string icon;                         // of what will be painted
    Ref<RawImage> lit;                        // the picture of it, which stays bright above the scrim
    Callback<std::optional<Color>> onClose;   // once; none when the player wants no other
};

// The palette of crests and kits, to take one colour from.
class ColorSelectorScreen final : public NorlUIScreen, public BackKeyTarget {
public:
    static constexpr const char* GUIName = "ColorSelectorScreen";
    static void Describe(Fields<ColorSelectorScreen>& f);
    static void Open(ColorRequest request);

    void SelectColor(int index);
    void CancelSelection() { Close(std::nullopt); }
    bool OnBackKey() override;

protected:
    void InitCommon() override;

private:
    void LoadColorsButtons();
    void Light();
    void Close(std::optional<Color> picked);

    Ref<Object> colorsParent, colorSelector;
    Ref<Image> icon;
    Ref<RawImage> picture, lit;
    std::vector<Ref<PooledObject>> swatches;   // by their places in the palette
    Callback<std::optional<Color>> onCloseCb;
};

// A block with the colour that something has.
class ColorButton final : public Component {
public:
    static void Describe(Fields<ColorButton>& f);
    Ref<Button> button;
    Ref<Image> image;
};

}   // namespace korvanta
