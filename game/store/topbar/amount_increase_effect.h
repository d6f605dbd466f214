#pragma once
#include <string>

#include "game/core/engine.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

// A number of the top bar: "12,450", or "12K" where a narrow phone has no room for all digits; "1.2M" on all.
std::string ShownAmount(int amount);

// Lets the number of a counter run to a new value.
class AmountIncreaseEffect : public Component {
public:
    static void Describe(Fields<AmountIncreaseEffect>& f);
    void OnStart() override;
    void OnFrame() override;

    void StartEffect(int from, int to);
    void StopAt(int value);
    bool Counting() const { return counting; }
    int CurrentValue() const { return currentValue; }

    Ref<NorlUIMeshText> text;
    float effectTimeMin = 0, effectTimeMax = 0.6f;   // for one more, and for twelve or more

protected:
    virtual std::string Written(int value) const { return ShownAmount(value); }

private:
    void UpdateValue(int value);
    void ShowAgain() { UpdateValue(currentValue); }

    float currentTime = 0, currentEffectTime = 0;
    int fromValue = 0, toValue = 0, currentValue = 0;
    bool counting = false;
};

// Shows the energy drinks with the most that the user's level allows.
class XPBoostAmountIncreaseEffect final : public AmountIncreaseEffect {
public:
    static void Describe(Fields<XPBoostAmountIncreaseEffect>& f) { f.Base<AmountIncreaseEffect>(); }

protected:
    std::string Written(int value) const override;
};

}   // namespace korvanta
