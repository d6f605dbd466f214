#pragma once
#include <cstdint>
#include <string>

#include "game/core/sound_table.h"
#include "game/data/catalog/master_list.h"
#include "game/progress/vocabulary.h"

namespace korvanta {

enum class DialogAlignment { LEFT, RIGHT, CENTER, TOP, BOTTOM };
enum class DialogSize { BIG, SMALL };

// One line that somebody of the club says. Its text has its id.
class DialogsEntry final : public MasterListEntry {
public:
    bool skippable = false;   // the whole dialog, from here on
    std::string character;    // "ZobboCoach_Happy": who, and in which mood
    DialogAlignment alignment = DialogAlignment::LEFT;
    DialogSize size = DialogSize::BIG;
    PrizeItemType rewardType = PrizeItemType::NONE;   // paid when the player goes on
    std::int32_t count = 0;
    bool endDialog = false;   // the last line
    SndId blipSndId = SndId::DialogueBlip2;

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};

// The lines of a dialog follow one another.
class DialogsMasterList final : public MasterList<DialogsMasterList, DialogsEntry> {
public:
    DialogsMasterList() : MasterList("dialogs") {}
};

}   // namespace korvanta
