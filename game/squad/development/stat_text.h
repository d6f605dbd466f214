#pragma once
#include "engine/canvas/slider.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

// One skill of a player: its number and its bar; and above them what an upgrade would add.
class StatText final : public Component {
public:
    static void Describe(Fields<StatText>& f);

    void OnStart() override;
    void SetStatValue(float normalizedValue);
    void SetUpgradeValue(float curValue, float newValueNorm);   // 0: no upgrade is prepared

    Ref<NorlUIMeshText> statText, upgradeText;
    Ref<ProgressBar> statBar, statUpgradeBar;
    Ref<Object> barRoom;   // left out on narrow phones

private:
    void FitBar();
};

}   // namespace korvanta
