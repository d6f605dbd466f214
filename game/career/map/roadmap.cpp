/*
 * Fills a strip with pooled items, one for each match before the cup, and keeps them evenly
 * spaced. LoadRoadmap swaps the items and hands Fit to SizeWatch; Fit spaces them and puts the
 * crest back above lookedAt, the index UpdateEmblemPosition stored last.
 */
#include "game/career/map/roadmap.h"

#include <algorithm>

#include "engine/canvas/size_watch.h"
#include "engine/scene/value_types.h"
#include "game/core/pool.h"
#include "game/data/save/profile_records.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

void Roadmap::Describe(Fields<Roadmap>& f) {
    f("firstItem", &Roadmap::firstItem).Required(), f("middleItems", &Roadmap::middleItems).Required();
    f("cupItem", &Roadmap::cupItem).Required(), f("emblemIndicator", &Roadmap::emblemIndicator).Required();
    f("emblemXOffsetItem", &Roadmap::emblemXOffsetItem), f("emblemXOffsetCup", &Roadmap::emblemXOffsetCup);
}

void Roadmap::OnDisable() { ReturnPoolObjects(); }

// The last match is the cup itself.
void Roadmap::LoadRoadmap(int amount, const TournamentsProgressData& tournamentProgress) {
    ReturnPoolObjects();
    matchsAmount = amount;
    for (int i = 0; i < amount - 1; ++i) {
        PooledObject* item = TakeFromPool(ITEM, (i == 0 ? firstItem : middleItems)->Owner());
        if (!item) return;
        const int next = tournamentProgress.lastMatchUnlocked;
        // With lastMatchUnlocked at 2, items 0 and 1 are won, 2 is the latest and 3 is locked.
        item->Owner().Get<NorlUILayout>()->LoadFromLayout(i < next ? "Won" : i == next ? "LatestUnlocked" : "Locked");
        matchRoadmapList.emplace_back(item);
    }
    SizeWatch::Follow(*middleItems->ParentRect(), {this, &Roadmap::Fit});
}

// All the same distance from each other and from the cup
void Roadmap::Fit() {
    // 5 matches in a width of 1000 with a cup of 200 give (1000 - 200) / 4 = 200 each. The max
    // keeps a single match from dividing by zero.
    const float cup = cupItem->Size().x,
                step = (middleItems->ParentRect()->Size().x - cup) / static_cast<float>(std::max(matchsAmount - 1, 1));
    middleItems->SetOffsets({step, 0}, {-cup, 0});
    UpdateEmblemPosition(lookedAt);
}

void Roadmap::UpdateEmblemPosition(int currentIndex) {
    lookedAt = currentIndex;
    const bool isCup = currentIndex == matchsAmount - 1;
    // A negative index becomes huge here and fails the size check below.
    const auto index = static_cast<std::size_t>(currentIndex);
    const Object* above = isCup ? &cupItem->Owner() : index < matchRoadmapList.size() ? &matchRoadmapList[index]->Owner() : nullptr;
    if (!above) return;
    Object& crest = emblemIndicator->Owner();
    crest.SetPosition({above->Position().x, crest.Position().y, crest.Position().z});
    // Comes after the world position, which would overwrite it, and so does not add up over
    // repeated calls.
    crest.SetLocalPosition(crest.LocalPosition() + Vec3(isCup ? emblemXOffsetCup : emblemXOffsetItem, 0, 0));
}

void Roadmap::ReturnPoolObjects() { ReturnToPool(matchRoadmapList); }

}   // namespace korvanta
