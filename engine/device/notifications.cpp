/*
 * Keeps reminders as a JSON list under one key of the device's store, each with the UTC tick at
 * which it is due. Schedule and ShowDue write a new list and save it at once, while CancelAll
 * drops the key.
 */
#include "engine/device/notifications.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/device/device.h"
#include "engine/device/launch.h"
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

static std::vector<Notification> Kept() {
    std::vector<Notification> all;
    // A missing key reads as an empty list, and text that does not parse gives no reminders.
    const auto kept = Json::Parse(Device::Memory().GetText(kKey, "[]"));
    if (!kept) return all;
    for (const Json& item : kept->Items()) FromJson(all.emplace_back(), item);
    return all;
}

// The exact tick counts as due. ShowDue and Scheduled share this test, so at a given moment a
// reminder belongs to one of them only.
static bool IsDue(const Notification& notification) { return notification.dueTicks <= Clock::UtcNow().Ticks(); }

void Notifications::ShowDue() {
    const auto all = Kept();
    // Spares the store a write when nothing is due.
    if (std::ranges::none_of(all, IsDue)) return;
    Json rest = Json::List();
    for (const auto& one : all) {
        // The bare -- ends the options, so a title that begins with a dash is still read as text.
        if (IsDue(one)) Launch("notify-send", {"--app-name=" + one.title, "--", one.title, one.message});
        else rest.Add(ToJson(one));
    }
    Device::Memory().SetText(kKey, rest.ToText());
    Device::Memory().Save();
}

std::vector<Notification> Notifications::Scheduled() {
    auto scheduled = Kept();
    std::erase_if(scheduled, IsDue);
    return scheduled;
}

}   // namespace engine
