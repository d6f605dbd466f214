#pragma once
#include <string>

#include "engine/canvas/button.h"
#include "engine/canvas/image.h"
#include "engine/canvas/toggle.h"
#include "game/core/engine.h"

// What screens are put together from: most of them then need no code for it.
namespace korvanta {

// Clicks with a sound, and may lead to another screen.
class NorlUIButton final : public Button {
public:
    using OnTransition = Callback<>;
    static void Describe(Fields<NorlUIButton>& f);

    std::string GetFullName() const;       // by which the recorder knows it
    std::string ComputeFullName() const;   // "MainMenu.Panel.PlayButton": for tools that fill FullName

    OnTransition BeforeTransitionCallback, AfterTransitionCallback;
    std::string ScreenTransition;        // of the screen flow; may be empty
    std::string soundClip = "uiClick";   // by its name in the sound table; empty where nothing shall be heard
    bool Record = true;                  // the recorder may take it down
    std::string FullName;

protected:
    void OnClicked() override;
};

// Clicks when a player turns it, not when code does.
class NorlUIToggle final : public Toggle {
public:
    static void Describe(Fields<NorlUIToggle>& f);
    std::string soundClip = "uiClick";

protected:
    void OnTurned() override;
};

// Beside a button: held down, it clicks again and again.
class NorlUIButtonRepeat final : public Component, public PointerDownHandler, public PointerUpHandler, public PointerExitHandler {
public:
    static void Describe(Fields<NorlUIButtonRepeat>&) {}
    void OnFrame() override;
    void OnPointerDown(PointerEvent&) override { isHeld = true, heldSince = 0, clicks = 0; }
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerExit(PointerEvent&) override { isHeld = false; }

private:
    bool isHeld = false;
    float heldSince = 0;
    int clicks = 0;
};

// Opens a popup.
class NorlUIPopupButton final : public Component {
public:
    using OnPopup = Callback<>;
    static void Describe(Fields<NorlUIPopupButton>& f);
    void OnCreate() override;

    std::string popupToOpen;
    OnPopup BeforePopupCallback, AfterPopupCallback;

private:
    void Open();
};

// Beside a toggle: its page shows while it is on.
class NorlUITab : public Component {
public:
    using ValueChangeCallback = Callback<NorlUITab&>;
    static void Describe(Fields<NorlUITab>& f);
    void OnCreate() override;

    void SelectTab();
    bool IsActive() const { return isActive; }

    Ref<Object> tabObject;   // the page; may be absent
    std::string soundClip;
    ValueChangeCallback OnShowCallback, OnHideCallback;

protected:
    virtual void OnValueChange(bool value);

private:
    void Show();
    void Hide();
    Ref<Toggle> toggle;
    bool isActive = false;
};

// Shows 0 to 100 as the width of an image, or as the part of it that is seen.
class NorlUIProgressBar final : public Component {
public:
    enum class NorlUIProgressBarMode { Scale, Fill };
    static void Describe(Fields<NorlUIProgressBar>& f);
    void OnStart() override { Refresh(); }
    void OnFrame() override { Refresh(); }
    void Refresh();

    float progress = 0;
    Ref<Image> fillImage;
    NorlUIProgressBarMode mode = NorlUIProgressBarMode::Scale;

private:
    float lastRefreshProgress = -1;
};

// Upright rectangles of things on canvases, in the world's x and y.
struct NorlUIRectUtils {
    static Area GetWorldCornersRect(const Rect& rect);
    static Area WorldRectToLocalRect(const Rect& rect, const Area& worldRect);
};

struct RectAreaUtils {
    // How far the child's edges lie inside the viewport's.
    static void GetHeightDiff(const Rect& viewport, const Rect& child, float& bottomDiff, float& topDiff);
    static void GetWidthDiff(const Rect& viewport, const Rect& child, float& leftDiff, float& rightDiff);
    // Whether, in both directions, an edge of the second lies strictly between those of the first. One that encloses
    // the first has none there.
    static bool CheckOverlapping(const Rect& first, const Rect& second);
};

}   // namespace korvanta
