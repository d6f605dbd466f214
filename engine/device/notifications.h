#pragma once
#include <string>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/base/maths.h"

namespace engine {

template <class T> class Fields;

// A reminder that the device shows while the game is not running.
struct Notification {
    static void Describe(Fields<Notification>& f);

    std::string title;
    std::string message;
    Color tint;   // of the small icon
    std::string smallIcon;
    bool silent = false;
    std::int64_t dueTicks = 0;   // UTC; filled in by Schedule
};

// The device's list of reminders, which outlives the game. A desktop shows them only while the game rests in the background.
class Notifications {
public:
    static void Schedule(TimeSpan delay, Notification notification);
    static void CancelAll();
    static void ShowDue();                          // each once; for the loop, while the game rests
    static std::vector<Notification> Scheduled();   // those still to come, in the order of their scheduling
};

}   // namespace engine
