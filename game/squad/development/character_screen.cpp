#include "game/squad/development/character_screen.h"

#include "game/ui/norl_ui_manager.h"

namespace korvanta {

void CharacterScreen::Open(const std::string& playerId, bool showUpgradeTab) {
    currentPlayerSelected = playerId;
    NorlUIManager::Instance()->ExecuteTransition(
        {.name = "characterscreen", .parameters = std::make_shared<CharacterScreenParams>(showUpgradeTab)});
}

}   // namespace korvanta
