#pragma once
#include "engine/canvas/slider.h"
#include "game/ui/norl_ui_mesh_text.h"

namespace korvanta {

class PlayerDataProps;

// A card's level within its quality and how far the next one is; above that, what an upgrade would bring.
class PlayerLevelUI final : public Component {
public:
    static void Describe(Fields<PlayerLevelUI>& f);

    void SetData(const PlayerDataProps& card);
    void SetUpgradeBarXP(const PlayerDataProps& card, int newAbsLevel, int newAbsXP);

    Ref<NorlUIMeshText> levelText;
    Ref<ProgressBar> XPBar, upgradeXPBar;   // the second lies below the first
    Ref<Object> maxText;                    // at the highest level of his quality
};

}   // namespace korvanta
