/*
 * Keeps the latest events in a queue in memory and answers the question for the privacy page
 * later, with a page or a reason.
 */
#include "engine/device/analytics.h"

namespace engine {

static std::deque<AnalyticsEvent> sent;

void Analytics::Send(std::string name, std::vector<std::pair<std::string, std::string>> parameters) {
    sent.push_back({std::move(name), std::move(parameters)});
    // With 1000 events held, the next makes 1001 and the oldest goes.
    if (sent.size() > kMost) sent.pop_front();
}

const std::deque<AnalyticsEvent>& Analytics::Sent() { return sent; }

void Analytics::AskPrivacyPage(Callback<const std::string&> found, Callback<const std::string&> failed) {
    Device::Later(answering.delay, [found, failed, fails = answering.fails] {
        if (fails) failed("the service does not answer");
        else if (privacyPage.empty()) failed("no page is set");
        else found(privacyPage);
    });
}

}   // namespace engine
