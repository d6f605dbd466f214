#pragma once
#include "game/ui/norl_ui_screen.h"

namespace korvanta {

// An opened pack before the player's eyes: card by card, the best one last. What is in it is his whichever way he leaves.
class BoosterPackScreen final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "BoosterPackScreen";
    static void Describe(Fields<BoosterPackScreen>& f);
    static void ClearConsecutiveAdRerollaction() { consecutiveAdRerollaction = 0; }   // before each pack but those for a video

    void CloseAndContinueToMainMenu();

private:
    static inline int consecutiveAdRerollaction = 0;
};

}   // namespace korvanta
