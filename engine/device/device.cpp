/*
 * Holds answers back until they are due: Later sorts them into one list by time, and Update gives
 * those whose time has come. The device's own key store is opened at its first use.
 */
#include "engine/device/device.h"

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/guard.h"
#include "engine/store/key_store.h"

namespace engine {

namespace {

struct Answer {
    double dueAt;
    std::function<void()> give;
};

std::vector<Answer>& Answers() {
    static std::vector<Answer> answers;   // by the time they are due
    return answers;
}

}   // namespace

void Device::Update() {
    auto& answers = Answers();
    const double now = Clock::RealNow();
    const auto due = std::find_if(answers.begin(), answers.end(), [=](const Answer& answer) { return answer.dueAt > now; });
    if (due == answers.begin()) return;
    // Answers lead to new questions: those wait for a later frame.
    const std::vector<Answer> current(std::make_move_iterator(answers.begin()), std::make_move_iterator(due));
    // Taken out before any answer runs, since an answer may call Later, which inserts into this
    // same list.
    answers.erase(answers.begin(), due);
    for (const auto& answer : current) Guard("The receiver of a device's answer", answer.give);
}

void Device::Later(float seconds, std::function<void()> answer) {
    const double dueAt = Clock::RealNow() + seconds;
    auto& answers = Answers();
    // Goes behind answers due at the same moment, so equal times keep the order of asking. An
    // infinite dueAt stays at the end and is never reached.
    const auto place = std::find_if(answers.begin(), answers.end(), [&](const Answer& other) { return other.dueAt > dueAt; });
    answers.insert(place, {dueAt, std::move(answer)});
}

KeyStore& Device::Memory() {
    static auto* memory = new KeyStore(DataFolder() / "device.db");   // not destroyed at exit
    return *memory;
}

}   // namespace engine
