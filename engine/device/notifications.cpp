#include "engine/device/notifications.h"

#include "engine/base/clock.h"
#include "engine/device/device.h"
#include "engine/scene/fields.h"
#include "engine/scene/value_types.h"
#include "engine/store/key_store.h"

namespace engine {

static constexpr std::string_view kKey = "notifications";

void Notification::Describe(Fields<Notification>& f) {
    f("title", &Notification::title);
    f("message", &Notification::message);
    f("tint", &Notification::tint);
    f("smallIcon", &Notification::smallIcon);
    f("silent", &Notification::silent);
    f("dueTicks", &Notification::dueTicks);
}

void Notifications::Schedule(TimeSpan delay, Notification notification) {
    notification.dueTicks = (Clock::UtcNow() + delay).Ticks();
    Json list = Json::List();
    for (const auto& other : Scheduled()) list.Add(ToJson(other));
    list.Add(ToJson(notification));
    Device::Memory().SetText(kKey, list.ToText());
    Device::Memory().Save();
}

void Notifications::CancelAll() {
    Device::Memory().Delete(kKey);
    Device::Memory().Save();
}

std::vector<Notification> Notifications::Scheduled() {
    std::vector<Notification> scheduled;
    const auto kept = Json::Parse(Device::Memory().GetText(kKey, "[]"));
    if (!kept) return scheduled;
    for (const Json& item : kept->Items()) {
        Notification notification;
        FromJson(notification, item);
        if (notification.dueTicks > Clock::UtcNow().Ticks()) scheduled.push_back(std::move(notification));
    }
    return scheduled;
}

}   // namespace engine
