/*
 * Hands an address to the desktop's opener, or only remembers it when there is no window. An
 * address with another scheme or a forbidden character is logged and goes no further.
 */
#include "engine/device/open_address.h"

#include <algorithm>
#include <cstring>

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/device/launch.h"
#include "engine/device/platform.h"

namespace engine {

static std::vector<std::string> remembered;

static bool IsSafe(const std::string& address) {
    const std::string scheme = ToLower(address.substr(0, address.find(':') + 1));
    if (scheme != "https:" && scheme != "http:" && scheme != "mailto:") return false;
    // What no address may contain could mean something to the programs that pass it on.
    return std::all_of(address.begin(), address.end(), [](char c) { return c > ' ' && c < 127 && !std::strchr("\"'<>\\^`{|}", c); });
}

bool OpenAddress(const std::string& address) {
    if (!IsSafe(address)) {
        Log::Warning("This address is not opened: {0}", address);
        return false;
    }
    if (Platform::Current().hasWindow) return Launch("xdg-open", {address});
    remembered.push_back(address);
    return true;
}

const std::vector<std::string>& RememberedAddresses() { return remembered; }

}   // namespace engine
