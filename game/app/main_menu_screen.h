#pragma once
#include "game/core/game_event.h"
#include "game/ui/loading_screens.h"

namespace korvanta {

struct EvnCurrencyValueUpdate;

// The club at home: what it has, what comes next, and the ways to everything else.
class MainMenuScreen final : public ScreenAfterLoading {
public:
    static constexpr const char* GUIName = "MainMenu";
    static void Describe(Fields<MainMenuScreen>& f);

    void PlayButtonDown();
    // Ways to screens by the name of their transition
    void OpenTeam() { Open("teamscreen", "TeamScreen"); }
    void OpenCards() { Open("cardsscreen", "CardsScreen"); }
    void OpenPacks() { Open("boosterpackscreen", "BoosterPackScreen"); }
    void OpenCareer() { Open("nodesmapscreen", "NodesMapScreen"); }
    void OpenShop() { Open("shopscreen", "ShopScreen"); }
    void OpenPenalties() { Open("minigamescreen", "MiniGameScreen"); }
    void OpenGames() { Open("minigamescreen", "MiniGameScreen"); }
    void OpenDaily() { Open("missionsscreen", "MissionsScreen"); }
    void OpenEvents() { Open("eventsscreen", "EventsScreen"); }
    void OpenSettings() { Open("settingsscreen", "SettingsScreen"); }

    Ref<NorlUIMeshText> teamName, skullies, gems, energy, cupName, nextMatch, playCost;

protected:
    void InitCommon() override;
    void OnNorlUIRefresh() override { Refresh(); }

private:
    void Open(const char* transition, const char* gui);
    void Refresh();
    void OnClubChanged(const EvnCurrencyValueUpdate&) { Refresh(); }
};

}   // namespace korvanta
