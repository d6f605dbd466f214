#include "engine/loop/passes.h"

#include <array>
#include <exception>
#include <vector>

#include "engine/base/log.h"

namespace engine {

static std::vector<void (*)()>& PassList(Pass pass) {
    static std::array<std::vector<void (*)()>, static_cast<std::size_t>(Pass::Rest) + 1> lists;
    return lists[static_cast<std::size_t>(pass)];
}

void AddPass(Pass pass, void (*run)()) { PassList(pass).push_back(run); }

void RunPass(Pass pass) {
    for (auto* run : PassList(pass)) {
        try {
            run();
        } catch (const std::exception& error) {
            // Whoever calls hooks or listeners in a pass guards each of them; this saves the frame where one was forgotten.
            Log::Error("A pass failed: {0}", error.what());
        }
    }
}

}   // namespace engine
