/*
 * Tells which crest parts the club owns and picks a locked one for a booster pack. The parts owned
 * are numbers in four storages of the profile, one for each kind, while a single shuffled list
 * holds the visible parts of the four catalogs that are not given by default. Whether a listed
 * part is locked is looked up in the profile at the moment of asking, so unlocking needs no change
 * to the list. An update must have filled it before a draw or a count finds anything.
 */
#include "game/identity/crests/emblem_manager.h"

#include <algorithm>

#include "game/core/string_util.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/identity/crests/emblem_catalogs.h"
#include "game/store/booster_pack_content.h"

namespace korvanta {

namespace {

// Where the numbers of one kind of parts are kept.
struct Place {
    BitShiftStorage UserDataInfo::*owned;
    std::int32_t BoosterPackContent::*inPack;
};

// The dynamic type decides, and whatever is none of the first three counts as a shape, so a new
// kind of part needs its own line here.
Place PlaceOf(const EmblemPartEntry& part) {
    if (dynamic_cast<const EmblemPatternEntry*>(&part)) return {&UserDataInfo::patternEmblems, &BoosterPackContent::patternEmblem};
    if (dynamic_cast<const EmblemLabelEntry*>(&part)) return {&UserDataInfo::labelEmblems, &BoosterPackContent::labelEmblem};
    if (dynamic_cast<const EmblemDecorationEntry*>(&part)) return {&UserDataInfo::decorationEmblems, &BoosterPackContent::decorationEmblem};
    return {&UserDataInfo::shapeEmblems, &BoosterPackContent::shapeEmblem};
}

BitShiftStorage& OwnedOf(const EmblemPartEntry& part) { return (Profile()).*PlaceOf(part).owned; }
bool IsLocked(const std::shared_ptr<EmblemPartEntry>& part) { return !EmblemManager::HasPart(*part); }

}   // namespace

void EmblemManager::UpdateDefaultsToUserData() {
    entries.clear();
    const auto sort = [this](const auto& parts) {
        for (const auto& part : parts.Entries()) {
            // A hidden part is neither given nor listed, so it cannot be drawn for a pack or
            // counted as locked.
            if (!part->Visible) continue;
            if (part->Default) OwnedOf(*part).Add(part->Index);
            else entries.push_back(part);
        }
    };
    sort(EmblemPatternsMasterList::Instance());
    sort(EmblemLabelsMasterList::Instance());
    sort(EmblemDecorationsMasterList::Instance());
    sort(EmblemShapesMasterList::Instance());
    Shuffle(entries);
}

bool EmblemManager::GetRandomNotAvailableItem(BoosterPackContent& packContent) {
    const auto found = std::ranges::find_if(entries, IsLocked);
    if (found == entries.end()) return false;
    packContent.*PlaceOf(**found).inPack = (*found)->Index;
    return true;
}

int EmblemManager::GetNumberLockedItems() const { return static_cast<int>(std::ranges::count_if(entries, IsLocked)); }

// Makers, who have no club, have them all.
bool EmblemManager::HasPart(const EmblemPartEntry& part) {
    return !UserDataManager::Instance().UserDataInfo() || OwnedOf(part).Has(part.Index);
}

void EmblemManager::ResetAll() {
    UserDataInfo& profile = Profile();
    // The storages are emptied before the update, which adds the default parts; the other way
    // round those would be wiped as well.
    for (auto* parts : {&profile.labelEmblems, &profile.shapeEmblems, &profile.patternEmblems, &profile.decorationEmblems}) parts->Reset();
    UpdateDefaultsToUserData();
}

}   // namespace korvanta
