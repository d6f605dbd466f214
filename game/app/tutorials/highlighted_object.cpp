/*
 * Moves an object onto the blocker screen and later back to its old parent, sibling index, place
 * and button state. Highlight notes these before it moves anything, and Restore relies on them;
 * isLifted makes a second call of either do nothing. While lifted, OnFrame watches the screen size
 * and calls Follow, then onFollow, once the size has settled.
 */
#include "game/app/tutorials/highlighted_object.h"

#include "engine/canvas/layout_group.h"
#include "engine/canvas/selectable.h"
#include "engine/render/graphics.h"
#include "game/app/tutorials/tutorial_blocker_screen.h"

namespace korvanta {

void HighlightedObject::Highlight() {
    if (isLifted || !TutorialBlockerScreen::IsAvailable()) return;
    isLifted = true;
    screenSize = Graphics::ScreenSize();
    previousParent = Owner().Parent();
    prevSiblingIndex = Owner().SiblingIndex();
    if (const Rect* rect = Owner().Get<Rect>()) previousPlace = rect->AnchoredPosition3D();
    parentLayoutGroup = previousParent ? previousParent->Get<LayoutGroup>() : nullptr;
    // Must rest before the object leaves, or the group would close the gap and the old place would
    // no longer fit.
    if (parentLayoutGroup) parentLayoutGroup->SetEnabled(false);
    Owner().SetParent(TutorialBlockerScreen::Instance()->blockerTransform.Get(), true);
    Owner().SetLocalScale(Vec3(1));
    if (auto* button = Owner().Get<Selectable>()) breathed = std::exchange(button->breathes, true);
    OnHighlight();
}

void HighlightedObject::Restore() {
    if (!isLifted) return;
    isLifted = false;
    if (previousParent) {
        Owner().SetParent(previousParent.Get(), true);
        Owner().SetSiblingIndex(prevSiblingIndex);
        Owner().SetLocalScale(Vec3(1));
        if (Rect* rect = Owner().Get<Rect>()) rect->SetAnchoredPosition3D(previousPlace);   // the parent may have moved or grown
    }
    if (parentLayoutGroup) parentLayoutGroup->SetEnabled(true);
    if (auto* button = Owner().Get<Selectable>()) button->breathes = breathed;
    OnRestore();
    if (!previousParent) Destroy(Owner());   // its screen has gone meanwhile
}

// A window may be pulled wider or narrower at any time. In that frame the screens themselves follow.
void HighlightedObject::OnFrame() {
    const Vec2 size = Graphics::ScreenSize();
    if (!isLifted) return;
    // Widths of 1280, 1400, 1400 in three frames: the second sets isScreenNew, the third follows.
    // While the size still changes, following is put off.
    if (std::exchange(screenSize, size) != size) {
        isScreenNew = true;
    } else if (std::exchange(isScreenNew, false)) {
        Follow();
        onFollow();
    }
}

void HighlightedObject::Follow() {
    // Going home first lets the lift start from where the resized parent now puts the thing.
    Restore();
    Highlight();
}

Vec3 HighlightedObject::Middle() const {
    const Rect* rect = Owner().Get<Rect>();
    return rect ? Owner().ToWorld(Vec3(rect->Local().Center(), 0)) : Owner().Position();
}

}   // namespace korvanta
