#pragma once
#include <memory>
#include <vector>

#include "game/core/singleton.h"
#include "game/store/vocabulary.h"

namespace korvanta {

class ShirtPatternEntry;

// Which shirt patterns there are to choose from, and which of them the club still has to find in packs.
class ShirtPatternManager final : public SceneSingleton<ShirtPatternManager>, public ICustomizableItemGetter {
public:
    void UpdateDefaultsToUserData();   // lists the patterns, and gives the profile those that everybody has
    bool GetRandomNotAvailableItem(BoosterPackContent& packContent) override;   // the same one until it is unlocked
    int GetNumberLockedItems() const;
    int GetMaxPlayerShirtPatternsCount() const { return static_cast<int>(playerEntries.size()); }
    int GetMaxGoalkeeperShirtPatternsCount() const { return static_cast<int>(gkEntries.size()); }
    void ResetAll();    // back to those of a new club
    void EnableAll();   // a cheat

private:
    std::vector<std::shared_ptr<ShirtPatternEntry>> playerEntries, gkEntries;   // in a random order; empty before the first update
};

}   // namespace korvanta
