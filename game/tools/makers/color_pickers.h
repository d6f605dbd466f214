#pragma once
#include <string_view>
#include <vector>

#include "engine/base/random.h"
#include "engine/canvas/button.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/canvas/input_field.h"
#include "engine/canvas/pointer.h"
#include "engine/scene/value_types.h"
#include "game/core/singleton.h"

namespace korvanta {

// On a picture of many colours: a press or a drag takes the one below it.
class ColorPicker final : public Component,
                          public PointerEnterHandler,
                          public PointerExitHandler,
                          public PointerDownHandler,
                          public DragHandler {
public:
    static void Describe(Fields<ColorPicker>& f);
    void OnStart() override;

    void OnEnter() { isDraggable = true; }
    void OnExit() { isDraggable = false; }
    void OnClick();   // takes what lies under the pointer
    void OnPointerEnter(PointerEvent&) override { OnEnter(); }
    void OnPointerExit(PointerEvent&) override { OnExit(); }
    void OnPointerDown(PointerEvent&) override { OnClick(); }
    void OnDrag(PointerEvent&) override { OnClick(); }

    Color pickedColor;
    Ref<Object> pickerObj;    // marks the place
    int alphaTolerancy = 0;   // how much opacity, of 255, a place may lack and still count

private:
    void Sample(Vec2 place);   // on the picture's rect

    Ref<Image> colorPickerImage;
    bool isDraggable = false;   // the pointer is over the picture
};

// Any colour. It begins where the last choice has ended.
using PopupColorPickerOnOK = Callback<Color>;
class PopupColorPicker final : public SceneSingleton<PopupColorPicker> {
public:
    static void Describe(Fields<PopupColorPicker>& f);
    void OnFrame() override;

    void Show(Color col, PopupColorPickerOnOK callback);
    void Hide() { Owner().SetActive(false); }
    void OnOk();
    void OnCancel() { Hide(); }
    Color GetSelectedColor() const { return newColor->GetColor(); }

private:
    Ref<Image> currentColor, newColor;
    Ref<InputField> txtRed, txtGreen, txtBlue;
    Ref<ColorPicker> colPicker;
    PopupColorPickerOnOK onOkCb;
};

// One of a few colours. T is the deriving class.
template <class T> class PopupPalette : public SceneSingleton<T> {
public:
    using OnClose = Callback<int, Color>;   // its place in the palette too
    void OnStart() override {
        for (int i = 0; i < Amount(); ++i) At(i).Owner().template Get<Button>()->SetListener({this, [this, i] { SelectColor(i); }});
    }

    void Show(int color, OnClose callback) {
        onCloseCb = std::move(callback);
        this->Owner().SetActive(true);
        SelectColor(color);
    }
    void Hide() { this->Owner().SetActive(false); }
    void SelectColor(int colorIdx) {
        selectedColor = colorIdx;
        colorSelector->Owner().SetPosition(At(colorIdx).Owner().Position());
    }
    void OnOk() {
        if (onCloseCb) onCloseCb(selectedColor, GetColorFromIdx(selectedColor));
        Hide();
    }
    void OnCancel() { Hide(); }

    Color GetColorFromIdx(int colorIdx) const { return At(colorIdx).GetColor(); }
    Color GetColorRandom() const { return GetColorFromIdx(Random::Range(0, Amount())); }

protected:
    static void DescribePalette(Fields<T>& f, std::string_view paletteName) {
        f("colorSelector", &PopupPalette::colorSelector).Required();
        f(paletteName, &PopupPalette::palette).Required();
        f.Operation("OnOk", &PopupPalette::OnOk), f.Operation("OnCancel", &PopupPalette::OnCancel);
    }

private:
    int Amount() const { return static_cast<int>(palette.size()); }
    Image& At(int colorIdx) const { return *palette.at(static_cast<std::size_t>(colorIdx)); }

    Ref<Image> colorSelector;   // around the chosen one
    std::vector<Ref<Image>> palette;
    int selectedColor = 0;
    OnClose onCloseCb;
};

class PopupHairColorPicker final : public PopupPalette<PopupHairColorPicker> {
public:
    static void Describe(Fields<PopupHairColorPicker>& f) { DescribePalette(f, "skinColors"); }
};
class PopupEyeColorPicker final : public PopupPalette<PopupEyeColorPicker> {
public:
    static void Describe(Fields<PopupEyeColorPicker>& f) { DescribePalette(f, "eyeColors"); }
};
class PopupSkinColorPicker final : public PopupPalette<PopupSkinColorPicker> {
public:
    static void Describe(Fields<PopupSkinColorPicker>& f) { DescribePalette(f, "skinColors"); }
};

}   // namespace korvanta
