/*
 * Guards a play button behind a team check and an energy check. Init stores the price and the
 * callback, Refresh compares the price with the profile's drinks and picks the layout, and OnClick
 * calls back with true once both checks pass.
 */
#include "game/career/energy_required_button.h"

#include "engine/scene/value_types.h"
#include "game/career/recharge_or_video_ad_screen.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/match/flow/start_match_info.h"
#include "game/squad/lineup/needs_substitution_screen.h"
#include "game/ui/widgets/norl_ui_button.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

void EnergyRequiredButton::Describe(Fields<EnergyRequiredButton>& f) { f("amountText", &EnergyRequiredButton::amountText).Required(); }

void EnergyRequiredButton::OnCreate() {
    norlUIButton = Owner().Get<NorlUIButton>();
    buttonLayout = Owner().Get<NorlUILayout>();
    Listen<&EnergyRequiredButton::OnCurrencyChanged>(*this);
}

void EnergyRequiredButton::Init(int energyRequiredAmount, Callback<bool> onClick, bool allowsFreePlay) {
    requiredAmount = energyRequiredAmount;
    onClickCallback = std::move(onClick);
    allowFreePlay = allowsFreePlay;
    norlUIButton->SetListener({this, &EnergyRequiredButton::OnClick});
    amountText->SetTags({requiredAmount});
    Refresh();
}

void EnergyRequiredButton::Refresh() {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    // Without a profile the button counts as lacking energy. Having exactly the required amount is
    // enough.
    hasEnergy = profile && profile->energyDrinks >= requiredAmount;
    buttonLayout->LoadFromLayout(hasEnergy ? ENABLED_LAYOUT : DISABLED_LAYOUT);
}

void EnergyRequiredButton::OnClick() {
    const bool isMatch = StartMatchInfo::gameModeType == MatchModeType::Classic7vs7;
    // The team comes first and only matters for a classic match. HasEnergy runs only after that,
    // so the recharge screen is not offered to a team that is not fit.
    if ((isMatch && !NeedsSubstitutionScreen::IsTeamFit({this, &EnergyRequiredButton::OnClick})) || !HasEnergy()) return;
    allowFreePlay = false;
    onClickCallback(true);
}

bool EnergyRequiredButton::HasEnergy() {
    Refresh();   // drinks may have come back quietly
    // The screen receives the callback itself, not OnClick.
    if (!hasEnergy) RechargeOrVideoAdScreen::Show(onClickCallback);
    return hasEnergy;
}

}   // namespace korvanta
