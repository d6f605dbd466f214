/*
 * Drives three developer screens. The time popup gathers whole hours in hoursToAdd and, on apply,
 * moves them into an offset kept in LocalStorage, apart from the popup itself. The reminder screen
 * has the notification manager fill its list anew and shows the entries in pooled rows. The
 * lessons screen passes its orders on to the tutorial, match and menu code, then closes itself.
 */
#include "game/tools/cheats/cheats_time_screens.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/enums.h"
#include "engine/scene/value_types.h"
#include "game/app/local_notification_manager.h"
#include "game/app/scene_loader.h"
#include "game/app/tutorials/tutorial_blocker_screen.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/app/tutorials/tutorial_ui.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/storage/local_storage.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/scoreboard.h"
#include "game/progress/progress_manager.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/dialog_manager.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

// --- the time machine ---

void CheatsTimePopup::Describe(Fields<CheatsTimePopup>& f) {
    using T = CheatsTimePopup;
    f("hoursText", &T::hoursText).Required(), f("serverDateText", &T::serverDateText).Required();
    f("currentDateText", &T::currentDateText).Required(), f("futureSateText", &T::futureSateText).Required();
    f.Operation("AddHour", &T::AddHour), f.Operation("AddDay", &T::AddDay);
    f.Operation("TakeHour", &T::TakeHour), f.Operation("TakeDay", &T::TakeDay);
    f.Operation("OnApplyButton", &T::OnApplyButton);
    f.Operation("OnResetButton", &T::OnResetButton);
    f.Operation("OnCloseButton", &T::OnCloseButton);
}

void CheatsTimePopup::ChangeHours(int change) {
    // The choice stops at 0: with 5 hours chosen, TakeDay gives 5 - 24 = -19, which becomes 0.
    // Hours already applied are out of reach of the take buttons.
    hoursToAdd = std::max(hoursToAdd + change, 0);
    UpdateHourTexts();
}

void CheatsTimePopup::OnApplyButton() {
    auto& settings = LocalStorage::Instance();
    // The choice is added to the stored hours and doesn't replace them: 24 stored and 3 chosen
    // give 27. The exchange empties the choice in the same step, so a second press adds 0, not 3
    // again.
    settings.SetInt(DateTimeManager::CHEATS_TIME_KEY, settings.GetInt(DateTimeManager::CHEATS_TIME_KEY, 0) + std::exchange(hoursToAdd, 0));
    UpdateHourTexts();
}

// Drops the choice and the stored offset together. Since the choice is never negative, applying
// can't lower the offset; this is the popup's way back.
void CheatsTimePopup::OnResetButton() {
    hoursToAdd = 0;
    LocalStorage::Instance().SetInt(DateTimeManager::CHEATS_TIME_KEY, 0);
    UpdateHourTexts();
}

void CheatsTimePopup::UpdateHourTexts() {
    const auto& clock = *DateTimeManager::Instance();
    // One reading serves both dates, so the future text is ahead of the current one by exactly
    // hoursToAdd. After an apply or a reset that is 0, and the two agree.
    const DateTime now = clock.GetLocalDateTime();
    hoursText->SetText(Format("{0}", hoursToAdd));
    serverDateText->SetText(Format(SERVER_TIME_TEXT, clock.GetLocalDateTimeNoCheats().ToText()));
    currentDateText->SetText(Format(CURRENT_TIME_TEXT, now.ToText()));
    futureSateText->SetText(Format(FUTURE_TIME_TEXT, now.AddHours(hoursToAdd).ToText()));
}

// --- reminders ---

void LocalNotificationScheduleElement::Describe(Fields<LocalNotificationScheduleElement>& f) {
    using T = LocalNotificationScheduleElement;
    f("lnIdText", &T::lnIdText).Required(), f("lnTypeText", &T::lnTypeText).Required();
    f("lnDateText", &T::lnDateText).Required(), f("lnInDaysText", &T::lnInDaysText).Required();
}

// The caller's now must be on the same clock as locDateTicks, or the time left is wrong by the
// difference. InitCommon passes the local time.
void LocalNotificationScheduleElement::Init(const LocalNotificationInfo& reminder, DateTime now) {
    const DateTime due(reminder.locDateTicks);
    const TimeSpan left = due - now;
    lnIdText->SetText(Format("{0}", reminder.id));
    lnTypeText->SetText(std::string(EnumName(reminder.notificationType)));
    lnDateText->SetText(Format("{0}/{1}/{2}", due.Day(), due.Month(), due.Year()));
    // The time left is split into parts, not given as totals: 26 hours and 5 minutes read 1d 2h 5m
    // 0s.
    lnInDaysText->SetText(Format("{0}d {1}h {2}m {3}s", left.Days(), left.Hours(), left.Minutes(), left.Seconds()));
}

void CheatsLocalNotificationsSchedule::Describe(Fields<CheatsLocalNotificationsSchedule>& f) {
    f("elementContainer", &CheatsLocalNotificationsSchedule::elementContainer).Required();
    f.Operation("OnClose", &CheatsLocalNotificationsSchedule::OnClose);
}

void CheatsLocalNotificationsSchedule::InitCommon() {
    // Old rows go back before the check below, so the list is empty, not stale, when no manager is
    // available.
    ReturnToPool(notificationElementList);
    if (!LocalNotificationManager::IsAvailable()) return;
    auto& manager = *LocalNotificationManager::Instance();
    // Filling the screen is more than a look: the manager clears and adds its notifications before
    // the list is read.
    manager.ClearAllDeviceNotifications();
    manager.AddAllNotifications();
    for (const auto& reminder : manager.GetNotificationList())
        if (PooledObject* row = TakeFromPool("LocalNotificationScheduleElement", *elementContainer)) {
            row->Owner().Get<LocalNotificationScheduleElement>()->Init(reminder, Clock::LocalNow());
            // Kept so that OnDisable or the next filling can give the row back to the pool.
            notificationElementList.emplace_back(*row);
        }
}

void CheatsLocalNotificationsSchedule::OnClose() { NorlUIManager::Instance()->DeactivateGUI(GUIName); }

// --- lessons ---

void CheatsTutorialScreen::Describe(Fields<CheatsTutorialScreen>& f) {
    using T = CheatsTutorialScreen;
    f("winMatchButton", &T::winMatchButton).Required(), f("tieMatchButton", &T::tieMatchButton).Required();
    f("loseMatchButton", &T::loseMatchButton).Required(), f("skipMatchButton", &T::skipMatchButton).Required();
    f.Operation("SkipStep", &T::SkipStep), f.Operation("SkipToMatch", &T::SkipToMatch);
    f.Operation("Win", &T::Win), f.Operation("Tie", &T::Tie), f.Operation("Lose", &T::Lose);
    f.Operation("SkipMatch", &T::SkipMatch), f.Operation("SkipTutorial", &T::SkipTutorial);
    f.Operation("Close", &T::Close);
}

void CheatsTutorialScreen::InitCommon() {
    const bool isLastMatch = StartMatchInfo::gameModeType == MatchModeType::TutorialFinalMatch;
    // Set in both directions, so buttons left usable by the last match are locked again in another
    // mode.
    for (const auto& button : {winMatchButton, tieMatchButton, loseMatchButton, skipMatchButton}) button->SetInteractable(isLastMatch);
}

void CheatsTutorialScreen::Close() { NorlUIManager::Instance()->DeactivateGUI(GUIName); }

void CheatsTutorialScreen::SkipStep() {
    Tell(&TutorialManager::SkipStep);
    Close();
}

void CheatsTutorialScreen::SkipToMatch() {
    Tell(&TutorialUI::ToggleRetryButton, false);
    Tell(&TutorialUI::ToggleSkipButton, false);
    Tell(&TutorialManager::SkipToMatch);
    Close();
}

void CheatsTutorialScreen::EndMatch(int ours, int theirs) {
    // The score is set first, so that it stands when time is called. Our goals come first: Lose
    // passes 0 and 1.
    Tell(&Scoreboard::SetScore, ours, theirs);
    Tell(&MatchManager::SetTimeOver);
    Close();
}

static void GoToMenu(bool showsIntroSign) {
    Tell(&DialogManager::EndDialog);
    TutorialBlockerScreen::Hide();   // the coach may have pointed at something
    // Set before the menu is asked for, so the flag is in place when it loads. SkipMatch passes
    // true, SkipTutorial false.
    ProgressManager::Instance().showIntroSign = showsIntroSign;
    SceneLoader::Instance().LoadMenu({});
}

void CheatsTutorialScreen::SkipMatch() {
    GoToMenu(true);
    Close();
}

void CheatsTutorialScreen::SkipTutorial() {
    GoToMenu(false);
    Tell(&TutorialManager::UninitTutorial);
    UserDataInfo& profile = Profile();
    // SkipMatch leaves the profile alone, but here both lessons count as done. The flags must be
    // set before Save, or the saved profile would lack them.
    profile.gameplayTutorialDone = profile.uiTutorialDone = true;
    UserDataManager::Instance().Save();
    Close();
}

}   // namespace korvanta
