#pragma once
#include "engine/canvas/rect.h"
#include "game/core/singleton.h"
#include "game/core/ui_effects.h"

namespace korvanta {

// Lies over everything while a lesson waits for one thing to be touched. HighlightedObject lifts that thing above it.
class TutorialBlockerScreen final : public SceneSingleton<TutorialBlockerScreen> {
public:
    static constexpr const char* GUIName = "TutorialBlocker";
    static void Describe(Fields<TutorialBlockerScreen>& f);

    static void Show();   // with the blocker on
    static void Hide();
    void ToggleBlocker(bool value) { blockerTransform->SetActive(value); }
    void CoverTop(float height);   // with the extra one

    // Points at a place of the world. Turned by 0 degrees the arrow points to the right, by 90 upwards.
    void ShowArrow(Vec3 newPosition, Vec3 localOffset, float zRotation);
    void ShowArrow(Object& newParent, Vec3 newPosition, Vec3 localOffset, float zRotation);   // drawn with that object
    void HideArrow();

    Ref<Object> blockerTransform;   // lifted things go below it
    Ref<Rect> extraBlocker;         // a second one, to lie over a part of what was lifted
    Ref<MoveBetweenPoints> dragGesture;
    Ref<Rect> highlightArea;   // a frame
    Ref<Rect> arrow;

private:
    Ref<Object> previousParent;
    bool parentChanged = false;
};

}   // namespace korvanta
