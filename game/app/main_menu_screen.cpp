#include "game/app/main_menu_screen.h"

#include <algorithm>

#include "engine/base/seam.h"
#include "engine/scene/value_types.h"
#include "game/career/cup_run.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/store/energy_drinks.h"
#include "game/ui/norl_ui_localization.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/norl_ui_mesh_text.h"
#include "game/ui/norl_ui_transition_manager.h"

namespace korvanta {

void MainMenuScreen::Describe(Fields<MainMenuScreen>& f) {
    f("teamName", &MainMenuScreen::teamName).Required();
    f("skullies", &MainMenuScreen::skullies).Required();
    f("gems", &MainMenuScreen::gems).Required();
    f("energy", &MainMenuScreen::energy).Required();
    f("cupName", &MainMenuScreen::cupName).Required();
    f("nextMatch", &MainMenuScreen::nextMatch).Required();
    f("playCost", &MainMenuScreen::playCost).Required();
    f.Operation("PlayButtonDown", &MainMenuScreen::PlayButtonDown);
    f.Operation("OpenTeam", &MainMenuScreen::OpenTeam);
    f.Operation("OpenCards", &MainMenuScreen::OpenCards);
    f.Operation("OpenPacks", &MainMenuScreen::OpenPacks);
    f.Operation("OpenCareer", &MainMenuScreen::OpenCareer);
    f.Operation("OpenShop", &MainMenuScreen::OpenShop);
    f.Operation("OpenPenalties", &MainMenuScreen::OpenPenalties);
    f.Operation("OpenGames", &MainMenuScreen::OpenGames);
    f.Operation("OpenDaily", &MainMenuScreen::OpenDaily);
    f.Operation("OpenEvents", &MainMenuScreen::OpenEvents);
    f.Operation("OpenSettings", &MainMenuScreen::OpenSettings);
}

void MainMenuScreen::InitCommon() {
    ScreenAfterLoading::InitCommon();
    Listen<&MainMenuScreen::OnClubChanged>(*this);
    Refresh();
}

void MainMenuScreen::Refresh() {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    if (!profile) return;
    const NorlUINumberFormatInfo format{.numberGroupSeparator = "\u00A0"};   // "12 450"
    const auto grouped = [&format](int amount) { return format.Format(amount, NorlUILocalizationNumberFormat::NumberNoDecimals); };
    auto& texts = NorlUILocalization::Instance();
    teamName->SetText(EscapeMarkup(profile->teamName.empty() ? texts.GetText("MainMenu", "YourTeam", UserDataInfo::DEFAULT_TEAM_NAME)
                                                             : profile->teamName));
    skullies->SetText(grouped(profile->softCurrency));
    gems->SetText(grouped(profile->hardCurrency));
    energy->SetText(Format("{0}/{1}", profile->energyDrinks, profile->energyDrinks + GetEnergyDrinksRest(*profile)));

    const auto& cups = TournamentMasterList::Instance().Entries();
    if (cups.empty()) return;
    const int playing = IsPlayingATournament(*profile) ? profile->currentTournamentPlayedIndex : profile->lastTournamentPlayedIndex;
    const auto& cup = *cups[static_cast<std::size_t>(Clamp(playing, 0, static_cast<int>(cups.size()) - 1))];
    cupName->SetText(texts.GetText("Cups", cup.Id, cup.CupName));
    auto& matches = TournamentsTeamsMasterList::Instance();
    nextMatch->SetTags({matches.GetRivalsCount(cup.Id)});
    const auto first = std::ranges::find(matches.Entries(), cup.Id, [](const auto& match) { return match->TournamentId; });
    playCost->SetTags({first == matches.Entries().end() ? 0 : (*first)->EnergyDrinkRequired});
}

void MainMenuScreen::PlayButtonDown() { SEAM("plays the next match of the career"); }

void MainMenuScreen::Open(const char* transition, const char* gui) {
    auto* ui = NorlUIManager::Instance();
    const auto screens = ui->GetNorlUIPrefabs();
    if (std::ranges::find(screens, gui) == screens.end()) {
        SEAM("opens the screen behind this button");
        return;
    }
    ui->ExecuteTransition(transition, false);
}

}   // namespace korvanta
