#pragma once
#include "game/squad/cards/player_perks.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

// One of a player's four special talents. A touch tells what it does, for a while.
class PerkInfo final : public Component {
public:
    static constexpr float TOOLTIP_TIME = 3;   // seconds
    static void Describe(Fields<PerkInfo>& f);
    void OnFrame() override;

    void SetPerk(PlayerPerks newPerk);
    void ShowTooltip();
    void HideTooltip();

    Ref<Image> perkIcon;
    Ref<NorlUIMeshText> nameText, tooltipDesc;
    Ref<Object> available, locked, perkTooltip;
    Callback<> beforeTooltip;   // one speaks at a time

private:
    PlayerPerks perk = PlayerPerks::None;
    float accumTime = 0;
};

}   // namespace korvanta
