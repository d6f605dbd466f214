#pragma once
#include "game/core/singleton.h"

namespace korvanta {

// Seen while a match may be paused.
class PauseButton final : public SceneSingleton<PauseButton> {
public:
    static void Describe(Fields<PauseButton>& f);

    void Show();
    void Hide();
};

// Opens the pause screen that fits the match.
class PauseScreenManager {
public:
    static void ShowPauseScreen();
    static bool IsPauseActive();
};

}   // namespace korvanta
