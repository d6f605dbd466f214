#pragma once
#include "engine/base/event.h"
#include "engine/canvas/slider.h"
#include "game/core/engine.h"
#include "game/ui/flow/norl_ui_transition_pro.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

// The player's own level, and how far it is to the next. It fills in steps; a full bar is celebrated before the next begins.
class UserLevelUI final : public Component {
public:
    static void Describe(Fields<UserLevelUI>& f);
    void OnCreate() override;

    void SetValues(float xpPercentage, int level);
    void SetTextValue(float value);   // of experience within the level that the bar shows
    void SetEndFillData(float endPercentage, bool levelUp, int level);
    void IncreaseFillAmount(float value);
    void FinishIncreasing();
    float PreviousXPValue() const { return previousXPValue; }
    float CurrentPercentage() const { return bar->Value(); }
    bool IsCelebrating() const { return justLevelUp; }

    Callback<> onFillAnimationEnd;   // after a new level

    Ref<NorlUIMeshText> levelText, xpText;
    Ref<ProgressBar> bar;
    Ref<Object> levelMaxText;                     // in place of bar and numbers at the highest level
    Ref<NorlUITransitionPro> levelUpTransition;   // over a full bar

private:
    void OnTransitionEnd(const NorlUIOnTransitionEndEvent&);

    float endPercentage = 0, previousXPValue = 0;
    int newLevel = 1;
    bool justLevelUp = false;
};

}   // namespace korvanta
