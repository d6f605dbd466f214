/*
 * Tells the record codec which members of a card and of its customizations belong to a saved
 * record, and gives each a number. A member that is missing from its list is not part of the
 * record.
 */
#pragma once
#include "game/data/save/record_codec.h"
#include "game/squad/cards/player_data_props.h"

// What is saved of a card, one line a field.
namespace korvanta {

// clang-format off
template <> struct SavedFields<PlayerDataProps> {
    using P = PlayerDataProps;
    // The numbers run from 1 to 20 with no repeats, so the next new field takes 21. Giving a used
    // number to another member would pair values saved under it with the wrong field.
    static constexpr auto list = std::tuple(
        SavedField{1, &P::playerId},
        SavedField{2, &P::appearanceId},
        SavedField{3, &P::quality},
        SavedField{4, &P::playerType},
        SavedField{5, &P::previousQualityLevel},
        SavedField{6, &P::absLevel},
        SavedField{7, &P::absXP},
        SavedField{8, &P::stamina},
        SavedField{9, &P::matchStamina},
        SavedField{10, &P::staminaUpdateTimeStampTicks},
        SavedField{11, &P::injuryType},
        SavedField{12, &P::injureStartTimeTicks},
        SavedField{13, &P::injureDurationInSeconds},
        SavedField{14, &P::suspensionStartTimeTicks},
        SavedField{15, &P::suspensionDurationInSeconds},
        SavedField{16, &P::workingoutStartTimeTicks},
        SavedField{17, &P::workingoutDurationInSeconds},
        SavedField{18, &P::isWorkingOut},
        SavedField{19, &P::workingOutXPApplied},
        SavedField{20, &P::customizations});
};

// Numbers belong to one type's list, so they start at 1 again here.
template <> struct SavedFields<PlayerCustomization> {
    using P = PlayerCustomization;
    static constexpr auto list = std::tuple(
        SavedField{1, &P::id},
        SavedField{2, &P::value});
};

// clang-format on

}   // namespace korvanta
