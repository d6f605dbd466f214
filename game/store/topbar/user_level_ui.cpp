/*
 * Shows level and experience and plays the step from one level to the next. A gain goes through
 * SetEndFillData, then the IncreaseFillAmount steps, then FinishIncreasing. If a level was gained,
 * that starts the transition, whose end sets the final values and calls onFillAnimationEnd;
 * otherwise the bar stays where the steps left it and no callback comes.
 */
#include "game/store/topbar/user_level_ui.h"

#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/progress_manager.h"
#include "game/progress/user_level.h"

namespace korvanta {

void UserLevelUI::Describe(Fields<UserLevelUI>& f) {
    using U = UserLevelUI;
    f("levelText", &U::levelText).Required(), f("xpText", &U::xpText).Required();
    f("bar", &U::bar).Required();
    f("levelMaxText", &U::levelMaxText).Required();
    f("levelUpTransition", &U::levelUpTransition).Required();
}

void UserLevelUI::OnCreate() { levelUpTransition->TransitionEndEvent.Add(this, &UserLevelUI::OnTransitionEnd); }

void UserLevelUI::SetValues(float xpPercentage, int level) {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    // The highest level is judged by the profile, not by the level passed in. Without a profile
    // the bar stays visible and the experience text is left as it was.
    const bool isHighest = profile && profile->userLevel >= GameConstants::maxUserLevel;
    bar->SetValue(xpPercentage);
    levelText->SetTags({level});
    levelUpTransition->Owner().SetActive(false);
    bar->Owner().SetActive(!isHighest);
    xpText->Owner().SetActive(!isHighest);
    levelMaxText->SetActive(isHighest);
    if (profile && !isHighest) SetTextValue(GetRelativeXP(*profile));
}

void UserLevelUI::SetTextValue(float value) {
    previousXPValue = value;
    const auto& profile = Profile();
    const bool isBehind = ProgressManager::Instance().UserJustLevelUp();   // the bar still shows the level before
    const float required = isBehind ? GetReqRelativeXPForPreviousLevelUp(profile) : GetReqRelativeXPForLevelUp(profile);
    xpText->SetTags({static_cast<int>(value), static_cast<int>(required)});
}

void UserLevelUI::SetEndFillData(float newEndPercentage, bool levelUp, int level) {
    endPercentage = newEndPercentage, justLevelUp = levelUp, newLevel = level;
}

void UserLevelUI::IncreaseFillAmount(float value) { bar->SetValue(bar->Value() + value); }

void UserLevelUI::FinishIncreasing() {
    if (!justLevelUp) return;
    PlaySound(SndId::FillEnd);
    levelUpTransition->Owner().SetActive(true);
    levelUpTransition->Reset();
    levelUpTransition->StartIntroTransition(true);
}

void UserLevelUI::OnTransitionEnd(const NorlUIOnTransitionEndEvent&) {
    // Ends that follow no new level are ignored. The flag is cleared first, so IsCelebrating is
    // already false when onFillAnimationEnd runs, and SetValues has put the new level on show by
    // then.
    if (!std::exchange(justLevelUp, false)) return;
    SetValues(endPercentage, newLevel);
    onFillAnimationEnd();
}

}   // namespace korvanta
