#pragma once
#include <string>
#include <vector>

namespace engine {

// Shows a web page or starts a mail in the player's own program. False when the address is of another kind or
// nothing could be started. Without a window the address is only remembered.
bool OpenAddress(const std::string& address);
const std::vector<std::string>& RememberedAddresses();

}   // namespace engine
