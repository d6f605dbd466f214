#pragma once
#include <initializer_list>
#include <optional>
#include <utility>
#include <vector>

#include "game/app/tutorials/highlighted_object.h"

namespace korvanta {

class PlayerPortraitElement;

// Lifted with a frame about it.
class HighlightedArea final : public HighlightedObject {
public:
    static void Describe(Fields<HighlightedArea>& f) { f.Base<HighlightedObject>(); }

protected:
    void OnHighlight() override;
    void OnRestore() override;

private:
    Ref<Object> areaOriginalParent;
};

// The line-up, on which only some players can be seen clearly and dragged.
class TeamHighlightedObject final : public HighlightedObject {
public:
    static void Describe(Fields<TeamHighlightedObject>& f) { f.Base<HighlightedObject>(); }

    void SetPortraitList(const std::vector<Ref<PlayerPortraitElement>>& list);
    void HighlightPortraits(std::initializer_list<int> portraits);   // by their slots in the team
    void ShowDragGesture(int indexA, int indexB);                    // from one place to another, over and over
    void HideDragGesture();

protected:
    void Follow() override;
    void OnHighlight() override;
    void OnRestore() override;

private:
    Ref<Object> extraBlockerOriginalParent;
    std::vector<Ref<PlayerPortraitElement>> portraitList;
    std::vector<Vec3> portraitsPositions;         // as they were at first
    std::optional<std::pair<int, int>> gesture;   // that is shown
};

}   // namespace korvanta
