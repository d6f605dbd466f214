#pragma once
#include <exception>
#include <string_view>
#include <type_traits>

#include "engine/base/log.h"

namespace engine {

// Runs somebody's code: `report` hears what it throws, and the caller goes on. False when it threw.
template <class Report, class F>
requires std::is_invocable_v<Report&, const char*>
bool Guard(Report&& report, F&& code) {
    try {
        code();
        return true;
    } catch (const std::exception& error) {
        report(error.what());
        return false;
    }
}

template <class F> bool Guard(std::string_view doing, F&& code) {
    return Guard([doing](const char* what) { Log::Error("{0} failed: {1}", doing, what); }, code);
}

}   // namespace engine
