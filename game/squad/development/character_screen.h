#pragma once
#include <string>

#include "game/ui/norl_ui_screen.h"

namespace korvanta {

class CharacterScreenParams final : public NorlUIScreenParameters {
public:
    explicit CharacterScreenParams(bool showUpgradeTab) : showUpgradeTab(showUpgradeTab) {}
    bool showUpgradeTab;
};

// One card of the squad, grown large: who he is, what he can do, how he feels.
class CharacterScreen final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "CharacterScreen";
    static void Open(const std::string& playerId, bool showUpgradeTab = false);

private:
    static inline std::string currentPlayerSelected;
};

}   // namespace korvanta
