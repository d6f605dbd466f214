/*
 * Switches the screen on and off by its name; without a NorlUIManager both calls do nothing.
 */
#include "game/ui/processing_screen.h"

#include "game/ui/norl_ui_manager.h"

namespace korvanta {

void ProcessingScreen::Show() {
    if (auto* guis = NorlUIManager::Instance()) guis->ActivateGUI(GUI_NAME);
}

void ProcessingScreen::Hide() {
    if (auto* guis = NorlUIManager::Instance()) guis->DeactivateGUI(GUI_NAME);
}

}   // namespace korvanta
