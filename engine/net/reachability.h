#pragma once
#include <optional>

namespace engine {

enum class Reachability {
    None,
    LocalNetwork,   // wired or wireless; also while a server runs in this process
    Other,          // a phone network, which may cost the player money
};

Reachability CurrentReachability();
void PretendReachability(std::optional<Reachability> reachability);   // none: back to the truth

}   // namespace engine
