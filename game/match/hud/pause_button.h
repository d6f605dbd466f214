#pragma once
#include "game/core/singleton.h"

namespace korvanta {

// Seen while a match may be paused.
class PauseButton final : public SceneSingleton<PauseButton> {
public:
    static void Describe(Fields<PauseButton>& f);

    void Show() { button->SetActive(true); }
    void Hide() { button->SetActive(false); }

    Ref<Object> button;
};

// Opens the pause screen that fits the match, and leads back from it. The match stands still as long as it is there.
class PauseScreenManager {
public:
    static void ShowPauseScreen();
    static bool IsPauseActive();
    static void Resume();
    static void OnBackKey();   // closes what lies over the pause screen, else the match goes on
};

}   // namespace korvanta
