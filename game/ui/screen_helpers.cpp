/*
 * Fits screens and input to the device. The notch helpers adjust their object once when they
 * start, while CameraSizeModifier compares the window size in every frame and follows its changes.
 * NoInputArea measures its edge when it is first asked, and ButtonBack splits a key press between
 * OnFrame and OnLateFrame.
 */
#include "game/ui/screen_helpers.h"

#include "engine/canvas/gui.h"
#include "engine/device/platform.h"
#include "engine/input/input.h"
#include "engine/render/graphics.h"
#include "engine/scene/scenes.h"
#include "engine/scene/value_types.h"
#include "game/data/catalog/game_constants.h"
#include "game/ui/widgets/norl_ui_button_recorder.h"

namespace korvanta {

// A window 667 pixels high gives 2 units per pixel. The height must not be 0.
float UnitsPerPixel() { return 1334 / Graphics::ScreenSize().y; }

bool IsNarrow() {
    // About 0.48: a screen of 1080 x 2340 is narrow, one of 1080 x 1920 is not.
    constexpr float kRoomy = 640.0f / 1334;
    const Vec2 screen = Graphics::ScreenSize();
    return screen.x < screen.y * kRoomy;
}

// --- screens with a notch ---

void iPhoneXEnabler::OnStart() { Owner().SetActive(GameConstants::IsIPhoneX()); }

void iPhoneXPanelMover::Describe(Fields<iPhoneXPanelMover>& f) { f("margin", &iPhoneXPanelMover::margin); }

void iPhoneXPanelMover::OnStart() {
    if (GameConstants::IsIPhoneX()) Owner().GetOrAdd<Rect>().SetAnchoredPosition({0, margin});
}

void iPhoneXPanelResizer::Describe(Fields<iPhoneXPanelResizer>& f) { f("resizeBottom", &iPhoneXPanelResizer::resizeBottom); }

void iPhoneXPanelResizer::Resize() {
    if (!GameConstants::IsIPhoneX()) return;
    Rect& rect = Owner().GetOrAdd<Rect>();
    Vec2 low = rect.OffsetMin(), high = rect.OffsetMax();
    // The top offset is negative and the bottom one positive, so both edges move inwards. The
    // values are fixed, not added, so OnStart may repeat an earlier Resize without moving them
    // further.
    high.y = -IPHONE_X_TOP_MARGIN;
    if (resizeBottom) low.y = IPHONE_X_BOTTOM_MARGIN;
    rect.SetOffsets(low, high);
}

void iPhoneXRescaler::Describe(Fields<iPhoneXRescaler>& f) { f("scale", &iPhoneXRescaler::scale); }

void iPhoneXRescaler::OnStart() {
    const Vec2 screen = Graphics::ScreenSize();
    // Goes by shape, not by model: 1125 x 2436 is about 0.46 and gets the scale, while exactly 0.5
    // keeps 1.
    Owner().SetLocalScale(Vec3(screen.x / screen.y < 0.5f ? scale : 1.0f));
}

void iPhoneXFakeNotch::Describe(Fields<iPhoneXFakeNotch>& f) { f("notchTex", &iPhoneXFakeNotch::notchTex); }

void iPhoneXFakeNotch::OnCreate() {
    if (Platform::Current().kind == PlatformKind::Editor) {
        Scenes::Keep(Owner().Root());
        return;
    }
    SetEnabled(false);
    Destroy(*this);
}

void iPhoneXFakeNotch::OnGui() {
    const Vec2 screen = Gui::ScreenSize();
    Gui::DrawTexture({0, 0, screen.x, screen.y}, notchTex);
}

// --- cameras and density ---

void CameraSizeModifier::OnStart() {
    screenSize = Graphics::ScreenSize();
    SetOrthographicSize();
}

void CameraSizeModifier::OnFrame() {
    // OnStart also stores the new size, so one change is handled once.
    if (screenSize != Graphics::ScreenSize()) OnStart();
}

void CameraSizeModifier::SetOrthographicSize() {
    const Vec2 screen = Graphics::ScreenSize();
    // The narrower the screen, the larger the size: 9:16 gives about 10.9 and 1:2 about 11.6. This
    // suits upright screens, as the result falls to 0 near a ratio of 1.61.
    if (auto* camera = Owner().Get<Camera>()) camera->orthographicSize = screen.x / screen.y * -10.41f + 16.8f;
}

float ScreenEx::dpi() {
    const float density = Platform::Current().density;
    return density == 0 ? 300 : density;
}

// --- input ---

void NoInputArea::OnStart() { ownRect = Owner().GetOrAdd<Rect>(); }

bool NoInputArea::IsMouseOverArea() {
    if (!cam) {
        // The panel's canvas, with its camera, stands two levels up.
        const Object* panel = Owner().Parent();
        const Object* canvas = panel ? panel->Parent() : nullptr;
        cam = canvas ? canvas->GetBelow<Camera>(true) : nullptr;
        // Nothing is measured yet, so the next call tries again.
        if (!cam || !ownRect) return false;
        lowerEdge = ownRect->WorldCorners()[0].y;
    }
    return cam->ScreenToWorld(Vec3(Input::PointerPosition(), 10)).y >= lowerEdge;
}

void ButtonBack::OnCreate() { button = Owner().Get<Button>(); }

void ButtonBack::OnFrame() {
    const PlatformKind platform = Platform::Current().kind;
    if (platform != PlatformKind::Android && platform != PlatformKind::Editor) return;
    // Only noted here. Other components may hide or cover the button in the same frame, so
    // OnLateFrame asks again before it clicks.
    pressed = Input::KeyUp(Key::Escape) && NorlUIClickSimulator::CanButtonBePressed(button.Get());
}

void ButtonBack::OnLateFrame() {
    if (pressed && NorlUIClickSimulator::CanButtonBePressed(button.Get())) NorlUIClickSimulator::ClickButton(*button);
    // Cleared even when the click was refused, or the press would count in a later frame.
    pressed = false;
}

}   // namespace korvanta
