/*
 * Shows and hides the screen that lies over the menus during a lesson, and places its arrow and
 * its cover for the top strip. The arrow may be lent to another parent; previousParent and
 * parentChanged remember that until HideArrow brings it home.
 */
#include "game/app/tutorials/tutorial_blocker_screen.h"

#include "engine/scene/value_types.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

void TutorialBlockerScreen::Describe(Fields<TutorialBlockerScreen>& f) {
    using T = TutorialBlockerScreen;
    f("blockerTransform", &T::blockerTransform).Required(), f("extraBlocker", &T::extraBlocker).Required();
    f("dragGesture", &T::dragGesture).Required(), f("highlightArea", &T::highlightArea).Required(), f("arrow", &T::arrow).Required();
}

void TutorialBlockerScreen::Show() {
    NorlUIManager::Instance()->ActivateGUI({.name = GUIName});
    Tell(&TutorialBlockerScreen::ToggleBlocker, true);
}

void TutorialBlockerScreen::Hide() { NorlUIManager::Instance()->DeactivateGUI(GUIName); }

void TutorialBlockerScreen::CoverTop(float height) {
    constexpr float kBehindTheNotch = 72;
    extraBlocker->Owner().SetActive(true);
    extraBlocker->SetAnchor({.min = {0, 1}, .max = {1, 1}});
    // Both anchors sit on the top edge, so offsets count from there: a height of 216 covers from
    // 216 below to 72 above it, 288 in all.
    extraBlocker->SetOffsets({0, -height}, {0, kBehindTheNotch});
}

void TutorialBlockerScreen::ShowArrow(Vec3 newPosition, Vec3 localOffset, float zRotation) {
    Object& object = arrow->Owner();
    auto* bobbing = object.Get<UIMoveOnSin>();
    // Rests while the arrow is moved, or it could shift the place being set.
    if (bobbing) bobbing->SetEnabled(false);
    parentChanged = false;
    object.SetActive(true);   // only then it has a place on the canvas
    object.ToLast();
    object.SetLocalScale(Vec3(1));
    object.SetPosition(newPosition);
    object.SetLocalEuler({0, 0, zRotation});
    // Added in the parent's axes, so the arrow's own turn does not turn the offset.
    object.SetLocalPosition(object.LocalPosition() + localOffset);
    if (bobbing) bobbing->SetEnabled(true);   // about the new place
}

void TutorialBlockerScreen::ShowArrow(Object& newParent, Vec3 newPosition, Vec3 localOffset, float zRotation) {
    // Brings a lent arrow home first, so that previousParent is not overwritten with a borrowed
    // parent.
    HideArrow();
    previousParent = arrow->Owner().Parent();
    arrow->Owner().SetParent(&newParent, true);
    ShowArrow(newPosition, localOffset, zRotation);
    // Set after the call, because the other ShowArrow clears it.
    parentChanged = true;
}

void TutorialBlockerScreen::HideArrow() {
    arrow->Owner().SetActive(false);
    if (parentChanged && previousParent) arrow->Owner().SetParent(previousParent.Get(), true);
    parentChanged = false;
}

}   // namespace korvanta
