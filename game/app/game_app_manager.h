#pragma once
#include "engine/base/clock.h"
#include "game/core/singleton.h"

namespace korvanta {

class NorlUIMsgBox;
enum class MsgBoxResult;

enum class GameAppStates {
    STARTING = 0,
    LOADING_GAME = 1,
    MANAGING = 2,   // menus and career map
    ON_MATCH = 3,
    UPDATING_PLAYER_SHIRT_PORTRAITS = 4
};

// The game as a whole: in which phase it is, what the back key does, and what is saved when it is paused or ended.
class GameAppManager final : public SceneSingleton<GameAppManager> {
public:
    static constexpr const char* PAUSE_KEY = "OnApplicationPause";   // set between a pause and the resume after it

    void OnFrame() override;
    void OnAppPause(bool paused) override;
    void OnAppFocus(bool focused) override;
    void OnAppQuit() override;

    GameAppStates CurrentState() const { return currentState; }
    void ChangeState(GameAppStates newState) { currentState = newState; }
    void StartLoadingGame();
    void RefreshPlayerShirtPortraits();
    void OnClubReplaced();   // by its game on another device: crest and kit are worn everywhere
    void GoToMenu();         // from wherever one is: popups go unanswered
    void CheckBackButton(bool mayPause = true);
    void OnExitPopupClosed(NorlUIMsgBox* popup, MsgBoxResult result);

protected:
    void Initialize() override;

private:
    void LeaveOldGame();
    bool IsBackIgnored() const;
    bool CloseTopGui();
    void TakePad();
    void GoBack(bool mayPause);
    void AskToExit();
    void SaveAll();

    GameAppStates currentState = GameAppStates::STARTING;
    bool hasFocus = true;
    DateTime lastSeen = Clock::UtcNow();   // the player
};

}   // namespace korvanta
