#pragma once
#include <cstdint>
#include <vector>

#include "game/core/game_event.h"
#include "game/ui/loading_screens.h"

namespace korvanta {

class BoosterPackSlot;
class MapModel;
class NorlUIButton;
class NorlUITransitionPro;
struct EvnBoosterPackSlotOpen;
struct EvnBoosterPackSlotUnlock;
struct EvnCurrencyValueUpdate;

// The club at home: what it has, what comes next, and the ways to everything else.
class MainMenuScreen final : public ScreenAfterLoading {
public:
    static constexpr const char* GUIName = "MainMenu";
    static void Describe(Fields<MainMenuScreen>& f);
    void OnEnable() override { frameNum = 0; }
    void OnFrame() override;
    void OnDisable() override;

    void PlayButtonDown();
    void RefreshSlots();   // shows the packs as the profile has them
    void OnPacksClick();   // to the one that can be opened first; without any, to where there are some

    // While the sign falls
    void Hide();
    void ShowWithTransition();

    // For lessons to point at
    Object& GetBoosterSlot(std::size_t index) const;   // the first for one that there is not
    Ref<NorlUIButton> playButton, teamButton;

    Ref<NorlUIMeshText> teamName, cupName, nextMatch;
    std::vector<Ref<BoosterPackSlot>> slotsList;
    Ref<Object> packsBadge;
    Ref<NorlUITransitionPro> transition;
    Ref<NorlUIMeshText> packsBadgeText;   // how many can be opened

protected:
    void InitCommon() override;
    void OnNorlUIRefresh() override { Refresh(); }
    void OnAboutToBeHidden() override;

private:
    void Refresh();
    void ShowChampion(const MapModel& map);
    void OnClubChanged(const EvnCurrencyValueUpdate&) { Refresh(); }
    void OnSlotChanged();
    void CheckCheatsKeys();   // for developers
    void OnBoosterPackUnlock(const EvnBoosterPackSlotUnlock&);
    void OnBoosterPackOpened(const EvnBoosterPackSlotOpen& opened);

    int frameNum = 0;                                 // since it opened after the play of an event
    static inline std::size_t packsSeen = SIZE_MAX;   // what comes later in this run drops into its slot
};

}   // namespace korvanta
