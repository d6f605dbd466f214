#pragma once
#include <exception>
#include <string_view>

#include "engine/base/log.h"

namespace engine {

// Runs somebody's answer to an event: what it throws is logged, and the caller goes on.
template <class F> void Guard(std::string_view doing, F&& code) {
    try {
        code();
    } catch (const std::exception& error) {
        Log::Error("{0} failed: {1}", doing, error.what());
    }
}

}   // namespace engine
