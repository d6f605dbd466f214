#pragma once
#include "game/core/game_event.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

class NorlUIButton;
class NorlUILayout;
struct EvnCurrencyValueUpdate;

// The button that plays for energy drinks: shows what one play costs, and lets only those through who have a team and the
// drinks. It takes nothing itself: what it calls is told whether to charge.
class EnergyRequiredButton final : public Component {
public:
    static constexpr const char *ENABLED_LAYOUT = "EnergyDrink", *DISABLED_LAYOUT = "NoEnergyDrink";
    static void Describe(Fields<EnergyRequiredButton>& f);
    void OnCreate() override;

    // Free play ends with the click: what stands on the button is what the play costs.
    void Init(int energyRequiredAmount, Callback<bool> onClickCallback, bool allowFreePlay);
    bool AllowPlayingForFree() const { return allowFreePlay; }
    void OnClick();

    Ref<NorlUIMeshText> amountText;

private:
    void OnCurrencyChanged(const EvnCurrencyValueUpdate&) { Refresh(); }
    void Refresh();
    bool HasEnergy();   // else it offers some

    Ref<NorlUIButton> norlUIButton;
    Ref<NorlUILayout> buttonLayout;
    Callback<bool> onClickCallback;
    int requiredAmount = 0;
    bool hasEnergy = false, allowFreePlay = false;
};

}   // namespace korvanta
