#pragma once
#include <optional>
#include <string_view>

namespace engine {

enum class Reachability {
    None,
    LocalNetwork,   // wired or wireless; also while a server runs in this process
    Other,          // a phone network, which may cost the player money
};

Reachability CurrentReachability();
void ExpectServerAt(std::string_view url);   // on this very machine it counts as the local network
bool IsOnThisMachine(std::string_view url);
void PretendReachability(std::optional<Reachability> reachability);   // none: back to the truth

}   // namespace engine
