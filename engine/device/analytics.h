#pragma once
#include <deque>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/event.h"
#include "engine/device/device.h"

namespace engine {

struct AnalyticsEvent {
    std::string name;
    std::vector<std::pair<std::string, std::string>> parameters;
};

// Named events about how the game is used. The stand-in remembers the latest ones until the game ends, and
// nothing leaves the device.
class Analytics {
public:
    static void Send(std::string name, std::vector<std::pair<std::string, std::string>> parameters = {});

    static constexpr std::size_t kMost = 1000;
    static const std::deque<AnalyticsEvent>& Sent();   // the oldest first

    // The page on which players see and delete what is known of them: its address, or why there is none.
    static void AskPrivacyPage(Callback<const std::string&> found, Callback<const std::string&> failed);
    static inline std::string privacyPage;
    static inline Answering answering;
};

}   // namespace engine
