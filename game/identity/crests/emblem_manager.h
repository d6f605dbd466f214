#pragma once
#include <memory>
#include <vector>

#include "game/core/singleton.h"
#include "game/store/vocabulary.h"

namespace korvanta {

class EmblemPartEntry;

// Which crest parts the club has, and which it still has to find in packs.
class EmblemManager final : public SceneSingleton<EmblemManager>, public ICustomizableItemGetter {
public:
    void UpdateDefaultsToUserData();   // gives the profile the parts that everybody has, and lists the others
    bool GetRandomNotAvailableItem(BoosterPackContent& packContent) override;   // the same one until it is unlocked
    int GetNumberLockedItems() const;
    static bool HasPart(const EmblemPartEntry& part);
    void ResetAll();   // back to the parts of a new club

private:
    std::vector<std::shared_ptr<EmblemPartEntry>> entries;   // of all kinds, in a random order; empty before the first update
};

}   // namespace korvanta
