#pragma once
#include <vector>

#include "engine/base/date_time.h"
#include "game/core/pool.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

class NorlUIButton;
struct LocalNotificationInfo;

// The time machine: puts the game's clock on by whole hours, for every timer of the menus.
class CheatsTimePopup final : public Component {
public:
    static constexpr const char *SERVER_TIME_TEXT = "Real time:\n{0}", *CURRENT_TIME_TEXT = "Current Time:\n{0}",
                                *FUTURE_TIME_TEXT = "Time will be:\n{0}";
    static void Describe(Fields<CheatsTimePopup>& f);
    void OnStart() override { UpdateHourTexts(); }

    void ChangeHours(int change);   // chosen, not applied yet; never below 0
    void OnApplyButton();
    void OnResetButton();

    Ref<NorlUIMeshText> hoursText, serverDateText, currentDateText, futureSateText;

private:
    void OnCloseButton() { Owner().SetActive(false); }
    void AddHour() { ChangeHours(1); }
    void AddDay() { ChangeHours(24); }
    void TakeHour() { ChangeHours(-1); }
    void TakeDay() { ChangeHours(-24); }
    void UpdateHourTexts();

    int hoursToAdd = 0;
};

// A reminder: when the device will show it.
class LocalNotificationScheduleElement final : public Component {
public:
    static void Describe(Fields<LocalNotificationScheduleElement>& f);
    void Init(const LocalNotificationInfo& reminder, DateTime now);

    Ref<NorlUIMeshText> lnIdText, lnTypeText, lnDateText, lnInDaysText;
};

// All reminders that the device would get if the player left now.
class CheatsLocalNotificationsSchedule final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "CHEATS_LocalNotifications";
    static void Describe(Fields<CheatsLocalNotificationsSchedule>& f);
    void OnDisable() override { ReturnToPool(notificationElementList); }

    Ref<Object> elementContainer;

protected:
    void InitCommon() override;

private:
    void OnClose();
    std::vector<Ref<PooledObject>> notificationElementList;
};

// Steps through the first lessons, or past them, and decides their last match.
class CheatsTutorialScreen final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "CHEATS_Tutorial";
    static void Describe(Fields<CheatsTutorialScreen>& f);

    Ref<NorlUIButton> winMatchButton, tieMatchButton, loseMatchButton, skipMatchButton;   // in the last match alone

protected:
    void InitCommon() override;

private:
    void Close();
    void SkipStep();
    void SkipToMatch();
    void EndMatch(int ours, int theirs);
    void Win() { EndMatch(1, 0); }
    void Tie() { EndMatch(1, 1); }
    void Lose() { EndMatch(0, 1); }
    void SkipMatch();
    void SkipTutorial();
};

}   // namespace korvanta
