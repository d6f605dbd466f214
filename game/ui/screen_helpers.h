#pragma once
#include <memory>

#include "engine/canvas/button.h"
#include "engine/canvas/image.h"
#include "engine/render/camera.h"
#include "engine/render/texture.h"
#include "game/core/engine.h"

// Small things that fit screens to the device.
namespace korvanta {

float UnitsPerPixel();   // the picture is 1334 units high in any window

// On phones with a notch these act once, when they are first switched on.

class iPhoneXEnabler final : public Component {   // shown only there
public:
    void OnStart() override;
};

class iPhoneXPanelMover final : public Component {
public:
    static void Describe(Fields<iPhoneXPanelMover>& f);
    void OnStart() override;
    float margin = -120;
};

class iPhoneXPanelResizer final : public Component {
public:
    static constexpr float IPHONE_X_TOP_MARGIN = 55, IPHONE_X_BOTTOM_MARGIN = 50;
    static void Describe(Fields<iPhoneXPanelResizer>& f);
    void OnStart() override { Resize(); }
    void Resize();   // at once, for screens that measure their panel when they come
    bool resizeBottom = true;
};

// Smaller on all screens more than twice as high as wide.
class iPhoneXRescaler final : public Component {
public:
    static void Describe(Fields<iPhoneXRescaler>& f);
    void OnStart() override;
    float scale = 0.82f;
};

// Draws a notch over everything while the game is being made.
class iPhoneXFakeNotch final : public Component {
public:
    static void Describe(Fields<iPhoneXFakeNotch>& f);
    void OnCreate() override;
    void OnGui() override;
    std::shared_ptr<Texture> notchTex;
};

// Keeps the width that its camera sees nearly the same on all screens.
class CameraSizeModifier final : public Component {
public:
    void OnStart() override;
    void OnFrame() override;
    void SetOrthographicSize();

private:
    Vec2 screenSize{0};
};

bool IsNarrow();   // less than 640 units wide: some things leave out what others have room for

struct ScreenEx {
    static float dpi();   // never 0
};

// The band of the screen from its lower edge upwards, where touches do not belong to the match.
class NoInputArea final : public Component {
public:
    void OnStart() override;
    bool IsMouseOverArea();

private:
    Ref<Camera> cam;
    float lowerEdge = 0;   // in the world, as it was at the first question
    Ref<Rect> ownRect;
};

// The device's back key presses this button, if a finger could.
class ButtonBack final : public Component {
public:
    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    Ref<Button> button;
    bool pressed = false;
};

class HideOnAndroid final : public Component {};   // a mark on objects of scenes

}   // namespace korvanta
