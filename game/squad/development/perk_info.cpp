#include "game/squad/development/perk_info.h"

#include <array>

#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "engine/scene/resources.h"
#include "engine/scene/value_types.h"

namespace korvanta {

namespace {

struct Perk {
    const char *name, *icon;
};
constexpr std::array<Perk, 20> kPerks{{{"", ""},
                                       {"Dribbler", "dribble"},
                                       {"PenaltyShooter", "goal"},
                                       {"Tackler", "tackle"},
                                       {"FinesseTackler", "tackle"},
                                       {"Speeder", "bolt"},
                                       {"PossessionSprinter", "ball"},
                                       {"Sprinter", "bolt"},
                                       {"TackleRecovery", "retry"},
                                       {"SuperShooter", "flame"},
                                       {"SharpShooter", "target"},
                                       {"MagnusMaster", "lob"},
                                       {"HighEndurance", "stamina4"},
                                       {"FastMetabolism", "heart"},
                                       {"SteadyUnderPressure", "medal"},
                                       {"gkCatcher", "keeper"},
                                       {"gkSpringFeet", "up"},
                                       {"gkSideStepper", "swap"},
                                       {"gkTornadoCatcher", "turn"},
                                       {"gkPenaltySpecialist", "goal"}}};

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
    const auto index = static_cast<std::size_t>(newPerk);
    perk = index < kPerks.size() ? newPerk : PlayerPerks::None;   // a table may know more than we do
    HideTooltip();
    available->SetActive(perk != PlayerPerks::None);
    locked->SetActive(perk == PlayerPerks::None);
    if (perk == PlayerPerks::None) return;
    perkIcon->SetSprite(Resources::Load<Sprite>(Format("Sprites/Icons/{0}", kPerks[index].icon)));
    nameText->SetMeshText("CharacterScreen", kPerks[index].name);
    tooltipDesc->SetMeshText("CharacterScreen", Format("{0}Desc", kPerks[index].name));
}

void PerkInfo::ShowTooltip() {
    beforeTooltip();
    accumTime = 0;
    perkTooltip->SetActive(true);
}

void PerkInfo::HideTooltip() { perkTooltip->SetActive(false); }

void PerkInfo::OnFrame() {
    if (perkTooltip->IsActiveSelf() && (accumTime += Clock::Delta()) > TOOLTIP_TIME) HideTooltip();
}

}   // namespace korvanta
