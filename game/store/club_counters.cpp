/*
 * Shows the club's skullies, gems and energy drinks as texts that follow the profile. While
 * enabled it listens for currency changes, and every such event writes all three texts anew.
 */
#include "game/store/club_counters.h"

#include "engine/scene/value_types.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/store/energy_drinks.h"
#include "game/ui/norl_ui_localization.h"
#include "game/ui/norl_ui_mesh_text.h"

namespace korvanta {

static constexpr float kRoomyWidth = 640;   // of the canvas

void ClubCounters::Describe(Fields<ClubCounters>& f) {
    f("skullies", &ClubCounters::skullies).Required();
    f("gems", &ClubCounters::gems).Required();
    f("energy", &ClubCounters::energy).Required();
}

void ClubCounters::OnEnable() {
    Listen<&ClubCounters::OnClubChanged>(*this);
    // Changes made while it was disabled went unheard, so the texts are brought up to date here.
    Refresh();
}

void ClubCounters::OnDisable() { StopListening<&ClubCounters::OnClubChanged>(*this); }

void ClubCounters::Refresh() {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    if (!profile) return;
    // Narrow phones have no room for all digits.
    const bool isNarrow = Owner().Get<Rect>()->Size().x < kRoomyWidth;
    const auto written = [isNarrow](int amount) {
        static const NorlUINumberFormatInfo format{.numberGroupSeparator = "\u00A0"};   // "12 450"
        // Cut, not rounded: 12999 shows as 12K, while 9999 keeps all its digits.
        return isNarrow && amount >= 10000 ? Format("{0}K", amount / 1000)
                                           : format.Format(amount, NorlUILocalizationNumberFormat::NumberNoDecimals);
    };
    skullies->SetText(written(profile->softCurrency));
    gems->SetText(written(profile->hardCurrency));
    energy->SetText(isNarrow ? std::to_string(profile->energyDrinks)
                             : Format("{0}/{1}", profile->energyDrinks, profile->energyDrinks + GetEnergyDrinksRest(*profile)));
}

}   // namespace korvanta
