#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/base/maths.h"
#include "game/core/singleton.h"
#include "game/ui/texts/text_id.h"

namespace korvanta {

enum class LocalNotificationType { BoosterPackOpen = 0, ComeBack7 = 1, ComeBack21 = 2, EnergyDrinksFull = 3, NextEvent = 4 };

struct LocalNotificationInfo {
    int id = 0;   // 1, 2, 3, … as they are made
    LocalNotificationType notificationType{};
    std::string locTitleId, locMessageId;   // texts in the player's language
    Color locColor;                         // of the small icon
    std::int64_t locDateTicks = 0;          // when it is due, on the device's clock
};

// What the device shall remind the player of while he is not here: one reminder of each kind at most. The list is made
// anew from the profile each time he leaves.
class LocalNotificationManager final : public SceneSingleton<LocalNotificationManager> {
public:
    void OnEnable() override;

    const std::vector<LocalNotificationInfo>& GetNotificationList() const { return notificationList; }
    LocalNotificationInfo* GetNotificationByType(LocalNotificationType type);
    void ClearNotificationByType(LocalNotificationType type);   // the device keeps what it has

    void AddAllNotifications();
    // Of a kind that is there already only the time changes.
    void AddCustomNotification(LocalNotificationType type, const std::string& title, const std::string& message, std::int64_t ticks,
                               const Color& color);

    void ClearAllDeviceNotifications();
    void ReprogramDeviceNotifications();

private:
    void Add(LocalNotificationType type, TextId message, DateTime due);
    void AddEnergyDrinksFull();
    void AddOpenBoosterPackNotification();
    void AddNextEventNotification();

    std::vector<LocalNotificationInfo> notificationList;
    std::string notificationTitle;
};

}   // namespace korvanta
