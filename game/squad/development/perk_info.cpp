/*
 * Shows one perk with icon, name and description, or a locked place when there is none. SetPerk
 * takes one name from a table by the perk's number, and that name serves as the icon's id and as
 * the key of both texts. A tooltip opens on ShowTooltip, and OnFrame closes it when its time is
 * up.
 */
#include "game/squad/development/perk_info.h"

#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "engine/scene/value_types.h"
#include "game/identity/icon_factory.h"

namespace korvanta {

namespace {

// Indexed by the number of PlayerPerks, so both must keep the same order; a new perk needs its
// name at the matching place. The empty first entry stands for None.
constexpr const char* kPerks[] = {"",
                                  "Dribbler",
                                  "PenaltyShooter",
                                  "Tackler",
                                  "FinesseTackler",
                                  "Speeder",
                                  "PossessionSprinter",
                                  "Sprinter",
                                  "TackleRecovery",
                                  "SuperShooter",
                                  "SharpShooter",
                                  "MagnusMaster",
                                  "HighEndurance",
                                  "FastMetabolism",
                                  "SteadyUnderPressure",
                                  "gkCatcher",
                                  "gkSpringFeet",
                                  "gkSideStepper",
                                  "gkTornadoCatcher",
                                  "gkPenaltySpecialist"};

}   // namespace

void PerkInfo::Describe(Fields<PerkInfo>& f) {
    f("perkIcon", &PerkInfo::perkIcon).Required();
    f("nameText", &PerkInfo::nameText).Required();
    f("tooltipDesc", &PerkInfo::tooltipDesc).Required();
    f("available", &PerkInfo::available).Required();
    f("locked", &PerkInfo::locked).Required();
    f("perkTooltip", &PerkInfo::perkTooltip).Required();
    f.Operation("ShowTooltip", &PerkInfo::ShowTooltip);
}

void PerkInfo::SetPerk(PlayerPerks newPerk) {
    // The table has 20 entries: number 19 is kept, while 20 falls back to None and shows as
    // locked. A negative number would become a huge size_t and fall back as well.
    const auto index = static_cast<std::size_t>(newPerk);
    perk = index < std::size(kPerks) ? newPerk : PlayerPerks::None;   // a table may know more than we do
    // A tooltip still open would belong to the former perk.
    HideTooltip();
    available->SetActive(perk != PlayerPerks::None);
    locked->SetActive(perk == PlayerPerks::None);
    if (perk == PlayerPerks::None) return;
    perkIcon->SetSprite(IconFactory::Instance()->GetIcon(kPerks[index]));
    nameText->SetMeshText("CharacterScreen", kPerks[index]);
    // The description's key is the name with a suffix, as in "DribblerDesc".
    tooltipDesc->SetMeshText("CharacterScreen", Format("{0}Desc", kPerks[index]));
}

void PerkInfo::ShowTooltip() {
    // Must run before the tooltip is switched on, because the callback may hide this one together
    // with its neighbours.
    beforeTooltip();
    // A second touch starts the full time again.
    accumTime = 0;
    perkTooltip->SetActive(true);
}

void PerkInfo::HideTooltip() { perkTooltip->SetActive(false); }

void PerkInfo::OnFrame() {
    // The time is added only while the tooltip is active, because the second condition isn't
    // evaluated otherwise.
    if (perkTooltip->IsActiveSelf() && (accumTime += Clock::Delta()) > TOOLTIP_TIME) HideTooltip();
}

}   // namespace korvanta
