/*
 * Makes a list of reminders from the profile and hands it to the device.
 * ReprogramDeviceNotifications is the whole path: it empties the list and the device, lets each
 * source add what it has, then schedules the entries one by one. The sources go through Add and
 * AddCustomNotification, which keep the list to one entry of a type. OnEnable must have run
 * before, because it fetches the title that Add gives to the entries.
 */
#include "game/app/local_notification_manager.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "engine/device/notifications.h"
#include "engine/device/platform.h"
#include "engine/scene/value_types.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/career/events/events_master_list.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/store/booster_packs_master_list.h"
#include "game/store/energy_drinks.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

void LocalNotificationManager::OnEnable() { notificationTitle = Text("Notification", "LocalNotificationTitle"); }

// --- the list ---

LocalNotificationInfo* LocalNotificationManager::GetNotificationByType(LocalNotificationType type) {
    // The pointer leads into the vector, so it must not be kept beyond the next change of the
    // list.
    const auto found = std::ranges::find(notificationList, type, &LocalNotificationInfo::notificationType);
    return found == notificationList.end() ? nullptr : &*found;
}

void LocalNotificationManager::ClearNotificationByType(LocalNotificationType type) {
    std::erase_if(notificationList, [type](const auto& one) { return one.notificationType == type; });
}

void LocalNotificationManager::AddCustomNotification(LocalNotificationType type, const std::string& title, const std::string& message,
                                                     std::int64_t ticks, const Color& color) {
    if (auto* there = GetNotificationByType(type)) there->locDateTicks = ticks;
    else notificationList.push_back({static_cast<int>(notificationList.size()) + 1, type, title, message, color, ticks});
}

// --- what there is to remind of ---

void LocalNotificationManager::AddAllNotifications() {
    // Comes first because the energy and pack reminders read the profile. Without user data not
    // even the come-back reminders are added.
    if (!UserDataManager::Instance().UserDataInfo()) return;
    AddEnergyDrinksFull();
    AddOpenBoosterPackNotification();
    Add(LocalNotificationType::ComeBack7, {"Notification", "ComeBack7Message"}, Clock::LocalNow() + TimeSpan::FromDays(7));
    Add(LocalNotificationType::ComeBack21, {"Notification", "ComeBack21Message"}, Clock::LocalNow() + TimeSpan::FromDays(21));
    AddNextEventNotification();
}

void LocalNotificationManager::Add(LocalNotificationType type, TextId message, DateTime due) {
    constexpr Color kOrange{1, 0.6f, 0, 1};
    AddCustomNotification(type, notificationTitle, Text(message), due.Ticks(), kOrange);
}

void LocalNotificationManager::AddEnergyDrinksFull() {
    constexpr int kWorthAReminder = 1801;   // seconds
    const auto& profile = Profile();
    // The charge time counts for each drink still to come. With 3 drinks at 600 seconds the wait
    // is 1800, just under the limit, and no reminder is made; at 601 seconds it is 1803, and one
    // is. Casting before the multiplication keeps the product out of integer overflow.
    const double wait = static_cast<double>(GetEnergyDrinksRest(profile)) * GameConstants::energyDrinksChargeTime;
    if (wait >= kWorthAReminder)
        Add(LocalNotificationType::EnergyDrinksFull, {"Notification", "EnergyDrinksFull"}, Clock::LocalNow().AddSeconds(wait));
}

void LocalNotificationManager::AddOpenBoosterPackNotification() {
    constexpr double kAtOnce = 10;   // seconds
    const auto& profile = Profile();
    // A negative slotActive turns into a huge number here, so the one comparison below catches it
    // together with an index past the end and an empty list.
    const auto slot = static_cast<std::size_t>(profile.slotActive);
    if (slot >= profile.boosterPackSlots.size()) return;
    const int hours = BoosterPacksMasterList::Instance().GetUnlockTimeInHoursByType(profile.boosterPackSlots[slot]);
    const DateTime due = DateTime(profile.slotActiveStartTime) + TimeSpan::FromHours(hours);
    // A pack of 3 hours begun at 10:00 is due at 13:00. At 12:59:55 only 5 seconds are left, and
    // no reminder is made; nor is there one for a pack that is already due.
    if ((due - Clock::LocalNow()).TotalSeconds() > kAtOnce)
        Add(LocalNotificationType::BoosterPackOpen, {"Notification", "BoosterPackReadyToOpen"}, due);
}

// Without one it is never due.
void LocalNotificationManager::AddNextEventNotification() {
    // Looks for the earliest start that is still ahead, whatever the order of the events. At
    // 10:00, with starts at 9:00, 15:00 and 12:00, the first is past, the second is taken and the
    // third replaces it.
    DateTime next = DateTime::Max();
    if (EventChallengeManager::IsAvailable())
        for (const auto& event : EventChallengeManager::Instance()->GetSoonEvents())
            if (event->entry->startDateTime.Ticks() > Clock::LocalNow().Ticks() && event->entry->startDateTime.Ticks() < next.Ticks())
                next = event->entry->startDateTime;
    Add(LocalNotificationType::NextEvent, {"Notification", "NextEvent"}, next);
}

// --- the device ---

void LocalNotificationManager::ClearAllDeviceNotifications() {
    Log::Info("[LocalNotifications] ClearAllDeviceNotifications");
    // The list has to go too: an entry left in it would keep its old title and message, since
    // adding the same type again changes only the time.
    notificationList.clear();
    Notifications::CancelAll();
}

void LocalNotificationManager::ReprogramDeviceNotifications() {
    ClearAllDeviceNotifications();
    AddAllNotifications();
    for (const auto& one : notificationList) {
        const DateTime due(one.locDateTicks);
        Log::Info("[LocalNotifications] Notification programmed: {0} date: {1}", one.locMessageId, due.ToText("yyyy-MM-dd HH:mm:ss"));
        // In the editor the entries are only logged. The loop goes on, so the log shows all of
        // them.
        if (Platform::Current().kind == PlatformKind::Editor) continue;
        // The device is given a delay, not a moment, so the time left is worked out afresh for
        // each entry.
        Notifications::Schedule(due - Clock::LocalNow(),
                                {.title = one.locTitleId, .message = one.locMessageId, .tint = one.locColor, .smallIcon = "korvanta"});
    }
}

}   // namespace korvanta
