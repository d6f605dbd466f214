/*
 * Runs an experience bar frame by frame on unscaled time. InitXPAnim prepares a run, OnFrame moves
 * the fill and blinks its colour until the fill timer ends. After a level-up the celebration
 * follows, and its end starts a second run from zero up to what is left over. The flags animate
 * and justLevelUp say which stage is on, so clearing them cancels it.
 */
#include "game/squad/cards/xp_level_bar_ui.h"

#include <utility>

#include "engine/base/clock.h"
#include "engine/canvas/look.h"
#include "engine/scene/value_types.h"
#include "game/core/math_utils.h"

namespace korvanta {

void XpLevelBarUI::Describe(Fields<XpLevelBarUI>& f) {
    f("levelText", &XpLevelBarUI::levelText).Required();
    f("XPBar", &XpLevelBarUI::XPBar).Required();
    f("XPBarComplete", &XpLevelBarUI::XPBarComplete);
    f("transitionPro", &XpLevelBarUI::transitionPro);
}

void XpLevelBarUI::OnCreate() {
    if (transitionPro) transitionPro->TransitionEndEvent.Add(this, &XpLevelBarUI::OnTransitionEnd);
}

void XpLevelBarUI::SetValues(float xpPercentage, int level) {
    StopAnimation();
    XPBar->SetValue(xpPercentage);
    levelText->SetTags({level});
}

void XpLevelBarUI::StopAnimation() {
    animate = justLevelUp = false;
    // The fill stays where it stands and only gets its resting colour back.
    ShowFill(XPBar->Value(), false);
    SetActive(XPBarComplete, false);
}

void XpLevelBarUI::ShowFill(float share, bool flashes) {
    XPBar->SetValue(share);
    // The colour is set only when the flag really changes, not on each frame.
    if (flashes != std::exchange(isFlashing, flashes)) XPBar->fill->SetColor(LookColor(flashes ? "goodText" : "mint"));
}

void XpLevelBarUI::InitXPAnim(float beginPercentage, float endPercentage, bool levelUp, int level) {
    StopAnimation();
    animate = levelUp || beginPercentage != endPercentage;
    justLevelUp = levelUp;
    newLevel = level;
    currentPercentage = endPercentage;
    animBeginPercentage = beginPercentage;
    // On a level-up from 0.8 to 0.3 this run goes from 0.8 to 1, and currentPercentage keeps the
    // 0.3 for the run after it.
    animEndPercentage = levelUp ? 1 : endPercentage;
    fillTimer.Reset(FILL_TIME);
    flashTimer.Reset(FLASH_TIME);
    ShowFill(beginPercentage, false);
    XPBar->ShowAtOnce();
}

void XpLevelBarUI::OnFrame() {
    // While delayed, neither timer moves, yet IsAnimating already answers true.
    if (delayAnimation || !animate) return;
    fillTimer.Update(Clock::UnscaledDelta());
    flashTimer.Update(Clock::UnscaledDelta());
    const bool toggles = flashTimer.Finished();
    if (toggles) flashTimer.Reset();
    // The comparison works as an exclusive or: the colour flips when the flash timer has run out
    // and stays as it is otherwise.
    ShowFill(MathUtils::CircularEaseIn(fillTimer.NormalizedTime(), animEndPercentage - animBeginPercentage, animBeginPercentage, 1),
             toggles != isFlashing);
    XPBar->ShowAtOnce();
    if (!fillTimer.Finished()) return;
    // Cleared before the calls below, because without a transition they start the next run at once
    // and set it again.
    animate = false;
    ShowFill(animEndPercentage, false);
    if (justLevelUp) StartLevelUpTransition();
    else OnAnimationEnd();
}

void XpLevelBarUI::StartLevelUpTransition() {
    SetActive(XPBarComplete, true);
    if (!transitionPro) return OnTransitionEnd(NorlUIOnTransitionEndEvent());
    transitionPro->Reset();
    transitionPro->StartIntroTransition(true);
}

// The number changes, and the bar fills again from the start; at the top it stays full.
void XpLevelBarUI::OnTransitionEnd(const NorlUIOnTransitionEndEvent&) {
    // Taking the flag here makes each level-up count once; an end event after StopAnimation finds
    // it false and does nothing.
    if (!std::exchange(justLevelUp, false)) return;
    levelText->SetTags({newLevel});
    if (IsLastLevel()) OnAnimationEnd();
    else InitXPAnim(0, currentPercentage, false, newLevel);
}

}   // namespace korvanta
