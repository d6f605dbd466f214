#pragma once
#include "engine/scene/object.h"
#include "game/core/engine.h"
#include "game/store/vocabulary.h"

namespace korvanta {

class NorlUIMeshText;
enum class AdResult;

// The developers' main menu: each button changes the player's profile at once. Its toggles matter only while Cheats are on.
class CheatsMainMenuScreen final : public Component {
public:
    static constexpr const char* GUIName = "CHEATS_MainMenu";
    static void Describe(Fields<CheatsMainMenuScreen>& f);
    void OnStart() override;

    // Also for scripts
    static bool PutIntoSlot(BoosterPackType type);   // false when all are taken
    static bool CompleteEventMilestone();            // false when no event is open, or all its steps are done
    static void ShowRandomRewardPopup();

    static inline bool cheatBoosterPackTime = false;   // packs open after seconds
    static inline bool cheatXpBoostTime = false;       // energy drinks come back after seconds

    Ref<Object> timePanel, nodesMapPanel;
    Ref<Object> buttonsParent;   // one button for each stadium
    Ref<Object> toolsParent;     // and for each tool, by its name
    Ref<NorlUIMeshText> packTimeText, drinkTimeText;

private:
    void Close();
    void ShowTimes();
    void LoadStadium(int number);
    static void SwitchTool(const std::string& name);   // one that stays over all screens until it is switched off
    void ShowTextOrigins();
    void ShowStadiums();

    // Packs and cards
    void AddRandomBoosterPack();
    void ClearBoosterPackSlots();
    void SwitchPackTime() { cheatBoosterPackTime = !cheatBoosterPackTime, ShowTimes(); }
    void RemovePacks();
    void AddCards();
    void RemoveCards();

    // The squad
    void AddAllPlayers();
    void ResetPlayers();
    void RemoveReserves();

    // The player
    void ResetMoney();
    void LevelUp();
    void StartLevelsAnew();
    void ResetDrinks();
    void ConsumeDrinks();
    void SwitchDrinkTime() { cheatXpBoostTime = !cheatXpBoostTime, ShowTimes(); }
    void ShowAllShirts();
    void ResetTutorials();
    void ResetUser();

    // What comes by the day
    void GiveDailyReward();
    void ShowDailyReward();
    void CompleteMissions();
    void CompleteChallenge();
    void ShowAds();
    void OnAdEnd(AdResult result);
    void ShowTimePanel() { timePanel->SetActive(true); }
    void ShowNotifications();

    // Career and events
    void UnlockNextSetting();
    void ShowNodesMapPanel() { nodesMapPanel->SetActive(true); }
    void CompleteMilestone() { CompleteEventMilestone(); }
    void AddEventTicket();
    void ResetEvents();
};

}   // namespace korvanta
