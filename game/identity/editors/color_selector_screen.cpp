/*
 * Lets the player take one colour from the palette and hands it to whoever opened the screen. Open
 * packs the request into the screen's parameters, and InitCommon unpacks it and fills the palette
 * with pooled swatches. A pick, a cancel and the back key all end in Close, which gives the
 * answer, returns the swatches to the pool and closes the screen.
 */
#include "game/identity/editors/color_selector_screen.h"

#include "engine/base/text.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/size_watch.h"
#include "engine/scene/value_types.h"
#include "game/identity/color_palette_manager.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

namespace {

struct Params final : NorlUIScreenParameters {
    explicit Params(ColorRequest request) : request(std::move(request)) {}
    ColorRequest request;
};

}   // namespace

void ColorSelectorScreen::Describe(Fields<ColorSelectorScreen>& f) {
    using S = ColorSelectorScreen;
    f("colorsParent", &S::colorsParent).Required();
    f("colorSelector", &S::colorSelector).Required();
    f("icon", &S::icon).Required();
    f("picture", &S::picture).Required();
    f.Operation("CancelSelection", &S::CancelSelection);
}

void ColorSelectorScreen::Open(ColorRequest request) {
    NorlUIManager::Instance()->ActivateGUI({.name = GUIName, .parameters = std::make_shared<Params>(std::move(request))});
}

void ColorSelectorScreen::InitCommon() {
    const auto parameters = Parameters<Params>();
    // Close empties the list, so the next opening builds it again; the test keeps a second
    // InitCommon without a Close between them from doubling the palette.
    if (swatches.empty()) LoadColorsButtons();
    const ColorRequest request = parameters ? parameters->request : ColorRequest();
    onCloseCb = request.onClose;
    if (!request.icon.empty()) icon->SetSprite(Resources::Load<Sprite>(request.icon));
    lit = request.lit;
    picture->Owner().SetActive(lit != nullptr);
    // Light reckons from the parent's rect, so it is tied to the size of that one and not to the
    // picture's own.
    if (lit) SizeWatch::Follow(*picture->GetRect().ParentRect(), {this, &ColorSelectorScreen::Light});
    const auto current = static_cast<std::size_t>(ColorPaletteManager::Instance()->GetIndexFromColor(request.current));
    // The cast turns a negative index into a huge number, so this one comparison covers both ends
    // of the range; outside it the marker is left where it was.
    if (current < swatches.size()) colorSelector->SetParent(&swatches[current]->Owner());
}

void ColorSelectorScreen::LoadColorsButtons() {
    Pool* pool = PoolManager::Instance()->GetPool("ColorSwatch");
    for (const Color& color : ColorPaletteManager::Instance()->PatternColors()) {
        PooledObject* swatch = pool->Retrieve();
        swatch->Owner().SetParent(colorsParent.Get());
        swatch->Owner().SetName(Format("Swatch{0}", swatches.size()));
        auto& block = *swatch->Owner().Get<ColorButton>();
        block.image->SetColor(color);
        // The size before the swatch is added is its place in the palette: 0 for the first. It is
        // copied into the listener, since the size goes on growing.
        block.button->SetListener({this, [this, index = static_cast<int>(swatches.size())] { SelectColor(index); }});
        swatches.emplace_back(swatch);
    }
}

// In the same place of the screen.
void ColorSelectorScreen::Light() {
    if (!lit || !lit->GetCanvas() || !picture->GetCanvas()) return;   // either screen may be going
    picture->SetTexture(lit->MainTexture());
    Rect& own = picture->GetRect();
    const Rect& from = lit->GetRect();
    const Vec2 middle = lit->GetCanvas()->LocalToScreen(from.Local().Center(), from);
    own.SetSizeDelta(from.Size());
    // The two pictures may be on canvases of different scale, so the middle travels by way of the
    // screen. The parent's centre is taken off because the anchored position is counted from
    // there, which supposes a picture anchored to the middle of its parent.
    own.SetAnchoredPosition(picture->GetCanvas()->ScreenToLocal(middle, *own.ParentRect()) - own.ParentRect()->Local().Center());
}

void ColorSelectorScreen::SelectColor(int index) { Close(ColorPaletteManager::Instance()->GetColorFromIdx(index)); }

bool ColorSelectorScreen::OnBackKey() {
    CancelSelection();
    return true;
}

void ColorSelectorScreen::Close(std::optional<Color> picked) {
    // Moved out of the member before it is called, so the screen holds no answer of a finished
    // request.
    const auto answer = std::exchange(onCloseCb, {});
    answer(picked);
    colorSelector->SetParent(colorsParent.Get());   // it stays when the swatches go
    for (const auto& swatch : swatches) swatch->Return();
    swatches.clear();
    NorlUIManager::Instance()->DeactivateGUI(GUIName);
}

void ColorButton::Describe(Fields<ColorButton>& f) {
    f("button", &ColorButton::button).Required();
    f("image", &ColorButton::image).Required();
}

}   // namespace korvanta
