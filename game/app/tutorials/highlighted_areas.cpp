/*
 * Lends parts of the tutorial blocker screen to a lifted object and fetches them back. OnHighlight
 * hangs a part under the owner and keeps the parent it had; OnRestore hides the part and returns
 * it there. The team variant also reorders siblings to bring chosen portraits above the extra
 * blocker, and runs a drag gesture between positions that SetPortraitList must have noted first.
 */
#include "game/app/tutorials/highlighted_areas.h"

#include <algorithm>

#include "engine/scene/value_types.h"
#include "game/app/tutorials/tutorial_blocker_screen.h"
#include "game/squad/cards/player_portrait.h"

namespace korvanta {

// Lays a part of the blocker over all of a thing. Answers where it was.
static Ref<Object> StretchOver(Rect& part, Object& thing) {
    const Ref<Object> before = part.Owner().Parent();
    part.Owner().SetActive(true);
    part.Owner().SetParent(&thing, true);
    part.Owner().SetLocalScale(Vec3(1));
    // Anchors at 0 and 1 with zero offsets keep the part exactly as large as its new parent.
    part.SetAnchor({.min = Vec2(0), .max = Vec2(1)});
    part.SetPivot(Vec2(0.5f));
    part.SetOffsets(Vec2(0), Vec2(0));
    return before;
}

static void TakeBack(const Ref<Rect>& part, const Ref<Object>& before) {
    part->Owner().SetActive(false);
    if (before) part->Owner().SetParent(before.Get(), true);
}

void HighlightedArea::OnHighlight() {
    const auto& frame = TutorialBlockerScreen::Instance()->highlightArea;
    areaOriginalParent = StretchOver(*frame, Owner());
    frame->Owner().SetSiblingIndex(0);
}

void HighlightedArea::OnRestore() { TakeBack(TutorialBlockerScreen::Instance()->highlightArea, areaOriginalParent); }

void TeamHighlightedObject::OnHighlight() {
    extraBlockerOriginalParent = StretchOver(*TutorialBlockerScreen::Instance()->extraBlocker, Owner());
}

void TeamHighlightedObject::OnRestore() {
    TakeBack(TutorialBlockerScreen::Instance()->extraBlocker, extraBlockerOriginalParent);
    for (const auto& portrait : portraitList)
        if (portrait) portrait->canBeReplaced = true;
}

void TeamHighlightedObject::SetPortraitList(const std::vector<Ref<PlayerPortraitElement>>& list) {
    portraitList = list;
    portraitsPositions.clear();
    for (const auto& portrait : portraitList) portraitsPositions.push_back(portrait->Owner().Position());
}

void TeamHighlightedObject::HighlightPortraits(std::initializer_list<int> portraits) {
    Object& blocker = TutorialBlockerScreen::Instance()->extraBlocker->Owner();
    if (!portraitList.empty()) blocker.SetParent(portraitList.front()->Owner().Parent(), true);   // among them
    // Later siblings are drawn on top, so the blocker goes last and the chosen portraits then go
    // after it. With slots 6 and 9 the order ends as others, blocker, those two.
    blocker.ToLast();
    for (const auto& portrait : portraitList) {
        portrait->canBeReplaced = std::ranges::find(portraits, portrait->teamIndex) != portraits.end();
        if (portrait->canBeReplaced) portrait->Owner().ToLast();
    }
}

void TeamHighlightedObject::ShowDragGesture(int indexA, int indexB) {
    // The index is a place in the list, whereas HighlightPortraits goes by teamIndex: the list
    // must be in slot order for both to mean the same player. Outside the list at() throws.
    const auto place = [this](int index) { return portraitsPositions.at(static_cast<std::size_t>(index)); };
    TutorialBlockerScreen::Instance()->dragGesture->Move(place(indexA), place(indexB));
    gesture = {indexA, indexB};
}

void TeamHighlightedObject::HideDragGesture() {
    TutorialBlockerScreen::Instance()->dragGesture->Stop();
    gesture.reset();
}

// The line-up is as wide as the screen wherever it hangs, and moves its players itself.
void TeamHighlightedObject::Follow() {
    // The noted world positions are stale after a resize, so they are read again before the
    // gesture restarts.
    SetPortraitList(std::vector(portraitList));
    if (gesture) ShowDragGesture(gesture->first, gesture->second);
}

}   // namespace korvanta
