#pragma once
#include <cstdint>
#include <string>

#include "game/core/sound_table.h"
#include "game/data/catalog/master_list.h"
#include "game/progress/vocabulary.h"

namespace korvanta {

enum class DialogAlignment { LEFT = 0, RIGHT = 1, CENTER = 2, TOP = 3, BOTTOM = 4 };
enum class DialogSize { BIG = 0, SMALL = 1 };

// One line that somebody says. A dialog is a run of rows up to one that ends it; a line's id is also its text's.
class DialogsEntry final : public MasterListEntry {
public:
    bool skippable = false;
    std::string character;   // "Name_Pose"
    DialogAlignment alignment{};
    DialogSize size{};
    PrizeItemType rewardType{};   // NONE for most
    std::int32_t count = 0;
    bool endDialog = false;
    SndId blipSndId{};   // the speaker's voice

protected:
    void OnInitFromJson(const CatalogRow& row) override {
        skippable = row.GetBool("Skippable");
        character = row.GetString("Character");
        alignment = row.GetEnum<DialogAlignment>("Alignment");
        size = row.GetEnum<DialogSize>("Size");
        rewardType = row.GetEnum<PrizeItemType>("RewardType");
        count = row.GetInt32("Count");
        endDialog = row.GetBool("EndDialog");
        blipSndId = character.starts_with("ZobboCoach") ? SndId::DialogueBlip1 : SndId::DialogueBlip2;
    }
};

class DialogsMasterList final : public MasterList<DialogsMasterList, DialogsEntry> {
public:
    DialogsMasterList() : MasterList("dialogs") {}
};

}   // namespace korvanta
