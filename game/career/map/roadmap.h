#pragma once
#include <vector>

#include "engine/canvas/rect.h"
#include "game/core/engine.h"

namespace korvanta {

class PooledObject;
class TournamentsProgressData;

// A cup's matches as a strip that ends in the cup, with the club's crest above the one that is looked at.
class Roadmap final : public Component {
public:
    static constexpr const char* ITEM = "MatchRoadmapItem";
    static void Describe(Fields<Roadmap>& f);
    void OnDisable() override;

    void LoadRoadmap(int amount, const TournamentsProgressData& tournamentProgress);
    void UpdateEmblemPosition(int currentIndex);
    void ReturnPoolObjects();

    Ref<Rect> firstItem, middleItems, cupItem, emblemIndicator;
    float emblemXOffsetItem = 0, emblemXOffsetCup = 0;

private:
    std::vector<Ref<PooledObject>> matchRoadmapList;
    void Fit();
    int matchsAmount = 0, lookedAt = 0;
};

}   // namespace korvanta
