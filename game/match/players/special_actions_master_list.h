/*
 * Reads the special actions from rows of the catalogue into typed entries and finds one of them by
 * its type. Each entry fills itself from its row by key, and the list it belongs to holds them all
 * for the whole game. Readers get entries they cannot change.
 */
#pragma once
#include <cstdint>
#include <string>

#include "game/data/catalog/master_list.h"
#include "game/match/vocabulary.h"

namespace korvanta {

// A special action that a full meter allows; super kicks are shots.
class SpecialActionsEntry final : public MasterListEntry {
public:
    SpecialActionType actionType{};
    bool isSuperKick = false;
    std::string defName;
    BallTrailType ballTrailType{};
    bool changeCam = true;
    bool freezeAction = true;   // time stands still before the kick
    float timeValue = 0;        // seconds that its effect lasts
    float precisionBonus = 0, shootSkillBonus = 0;

protected:
    void OnInitFromJson(const CatalogRow& row) override {
        actionType = row.GetEnum<SpecialActionType>("ActionType");
        isSuperKick = row.GetBool("IsSuperKick");
        defName = row.GetString("DefName");
        ballTrailType = row.GetEnum<BallTrailType>("Trail");
        // These two pass true as a second argument, in line with the fields' own defaults: an
        // action moves the camera and stops time unless its row says otherwise.
        changeCam = row.GetBool("ChangeCam", true);
        freezeAction = row.GetBool("FreezeAction", true);
        timeValue = row.GetThousandths("TimeValue");
        precisionBonus = row.GetThousandths("PrecisionBonus");
        shootSkillBonus = row.GetThousandths("ShootSkillBonus");
    }
};

class SpecialActionsMasterList final : public MasterList<SpecialActionsMasterList, SpecialActionsEntry> {
public:
    SpecialActionsMasterList() : MasterList("specialActions") {}
    static std::shared_ptr<const SpecialActionsEntry> Find(SpecialActionType type) {   // null without a row
        // The first row of a type wins if several share it.
        for (const auto& entry : Instance().Entries())
            if (entry->actionType == type) return entry;
        return nullptr;
    }
};

}   // namespace korvanta
