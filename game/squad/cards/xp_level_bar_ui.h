#pragma once
#include "engine/canvas/slider.h"
#include "game/core/timers.h"
#include "game/ui/flow/norl_ui_transition_pro.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

// A bar of experience with the number of its level. What was gained runs in while the bar blinks; a full one is celebrated
// before the next level begins.
class XpLevelBarUI : public Component {
public:
    static constexpr float FILL_TIME = 1, FLASH_TIME = 0.07f;   // seconds

    static void Describe(Fields<XpLevelBarUI>& f);
    void OnCreate() override;
    void OnFrame() override;

    void SetValues(float xpPercentage, int level);
    void InitXPAnim(float beginPercentage, float endPercentage, bool levelUp, int newLevel);
    void ResumeAnimation() { delayAnimation = false; }
    bool IsAnimating() const { return animate; }

    Ref<NorlUIMeshText> levelText;
    Ref<ProgressBar> XPBar;
    Ref<Object> XPBarComplete;                // while a new level is celebrated
    Ref<NorlUITransitionPro> transitionPro;   // how it is

protected:
    virtual bool IsLastLevel() const { return false; }
    virtual void OnAnimationEnd() {}
    void StopAnimation();

    bool delayAnimation = false;

private:
    void ShowFill(float share, bool flashes);
    void StartLevelUpTransition();
    void OnTransitionEnd(const NorlUIOnTransitionEndEvent&);

    float animBeginPercentage = 0, animEndPercentage = 0, currentPercentage = 0;
    CounterTimer fillTimer{0}, flashTimer{0};
    bool animate = false, justLevelUp = false, isFlashing = false;
    int newLevel = 0;
};

}   // namespace korvanta
