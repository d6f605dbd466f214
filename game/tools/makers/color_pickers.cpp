/*
 * Picks a colour from a picture and shows it in a popup. ColorPicker turns a pointer position into
 * a texel and keeps it in pickedColor; the popup polls that field each frame, paints newColor with
 * it, and OnOk hands the colour of newColor to the callback of the last Show.
 */
#include "game/tools/makers/color_pickers.h"

#include <cmath>

#include "engine/base/text.h"
#include "engine/input/input.h"

namespace korvanta {

void ColorPicker::Describe(Fields<ColorPicker>& f) {
    f("pickerObj", &ColorPicker::pickerObj).Required();
    f("alphaTolerancy", &ColorPicker::alphaTolerancy).Range(0, 255);
}

void ColorPicker::OnStart() {
    colorPickerImage = Owner().Get<Image>();
    Sample(Vec2(Owner().ToLocal(pickerObj->Position())));
}

void ColorPicker::OnClick() {
    if (!isDraggable) return;
    const Vec2 place = colorPickerImage->GetCanvas()->ScreenToLocal(Input::PointerPosition(), colorPickerImage->GetRect());
    Sample(place);
    pickerObj->SetPosition(Owner().ToWorld(Vec3(place, 0)));
}

void ColorPicker::Sample(Vec2 place) {
    const Area area = colorPickerImage->GetRect().Local();
    const auto texture = colorPickerImage->MainTexture();
    if (!texture || !area.Contains(place)) return;
    // From the rect's own units to a share from 0 to 1, then to a texel: with area.x -100 and a
    // width of 200, place.x 50 gives 0.75, which is column 384 of a texture 512 wide.
    const Vec2 share = (place - Vec2(area.x, area.y)) / area.Size();
    const Color texel = texture->GetPixel(static_cast<int>(share.x * static_cast<float>(texture->Width())),
                                          static_cast<int>(share.y * static_cast<float>(texture->Height())));
    // Too transparent a texel leaves the earlier colour in place. With a tolerance of 55 the limit
    // is 200: alpha 0.8 (204) is taken, 0.6 (153) is not.
    if (std::lround(texel.a * 255) >= 255 - alphaTolerancy) pickedColor = texel;
}

void PopupColorPicker::Describe(Fields<PopupColorPicker>& f) {
    using P = PopupColorPicker;
    f("currentColor", &P::currentColor).Required(), f("newColor", &P::newColor).Required();
    f("txtRed", &P::txtRed).Required(), f("txtGreen", &P::txtGreen).Required(), f("txtBlue", &P::txtBlue).Required();
    f("colPicker", &P::colPicker).Required();
    f.Operation("OnOk", &P::OnOk), f.Operation("OnCancel", &P::OnCancel);
}

void PopupColorPicker::OnFrame() {
    const Color& picked = colPicker->pickedColor;
    newColor->SetColor(picked);
    txtRed->SetQuietly(Format("{0:0.00}", picked.r));
    txtGreen->SetQuietly(Format("{0:0.00}", picked.g));
    txtBlue->SetQuietly(Format("{0:0.00}", picked.b));
}

// Replaces the callback of an earlier Show. OnCancel only hides the popup, so a caller hears
// nothing of a cancelled choice.
void PopupColorPicker::Show(Color col, PopupColorPickerOnOK callback) {
    onOkCb = std::move(callback);
    Owner().SetActive(true);
    currentColor->SetColor(col);
}

void PopupColorPicker::OnOk() {
    if (onOkCb) onOkCb(GetSelectedColor());
    Hide();
}

}   // namespace korvanta
