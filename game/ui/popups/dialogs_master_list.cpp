/*
 * Reads one line of a dialog from its catalog row and derives the speaker's blip sound from the
 * character name.
 */
#include "game/ui/popups/dialogs_master_list.h"

namespace korvanta {

void DialogsEntry::OnInitFromJson(const CatalogRow& row) {
    skippable = row.GetBool("Skippable");
    character = row.GetString("Character");
    alignment = row.GetEnum<DialogAlignment>("Alignment");
    size = row.GetEnum<DialogSize>("Size");
    rewardType = row.GetEnum("RewardType", PrizeItemType::NONE);
    count = row.GetInt32("Count");
    endDialog = row.GetBool("EndDialog");
    // Only the start is compared, so "ZobboCoach_Happy" and his other moods share DialogueBlip1.
    blipSndId = character.starts_with("ZobboCoach") ? SndId::DialogueBlip1 : SndId::DialogueBlip2;
}

}   // namespace korvanta
