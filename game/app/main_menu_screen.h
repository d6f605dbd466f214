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

    Ref<NorlUIMeshText> teamName, cupName, nextMatch, playCost;

protected:
    void InitCommon() override;
    void OnNorlUIRefresh() override { Refresh(); }

private:
    void Refresh();
    void OnClubChanged(const EvnCurrencyValueUpdate&) { Refresh(); }
};

}   // namespace korvanta
