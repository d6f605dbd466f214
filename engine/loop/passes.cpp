#include "engine/loop/passes.h"

#include <array>
#include <vector>

namespace engine {

static std::vector<void (*)()>& PassList(Pass pass) {
    static std::array<std::vector<void (*)()>, static_cast<std::size_t>(Pass::Render) + 1> lists;
    return lists[static_cast<std::size_t>(pass)];
}

void AddPass(Pass pass, void (*run)()) { PassList(pass).push_back(run); }

void RunPass(Pass pass) {
    for (auto* run : PassList(pass)) run();
}

}   // namespace engine
