/*
 * Tells how the machine is connected by walking the system's network interfaces. A pretended value
 * overrules that, and so does a server on this machine or in this process, which counts as the
 * local network without a look at the interfaces.
 */
#include "engine/net/reachability.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <netinet/in.h>

#include "engine/net/http.h"

namespace engine {

static std::optional<Reachability> pretended;
static bool hasServerHere = false;

static bool LeadsOut(const ifaddrs& interface) {
    constexpr unsigned kConnected = IFF_UP | IFF_RUNNING;
    // One comparison asks for up, running and not loopback. An entry may also come without an
    // address.
    if ((interface.ifa_flags & (kConnected | IFF_LOOPBACK)) != kConnected || !interface.ifa_addr) return false;
    // Every interface gives itself a link-local address, connected or not.
    if (interface.ifa_addr->sa_family == AF_INET6)
        return !IN6_IS_ADDR_LINKLOCAL(&reinterpret_cast<const sockaddr_in6*>(interface.ifa_addr)->sin6_addr);
    return interface.ifa_addr->sa_family == AF_INET;
}

Reachability CurrentReachability() {
    if (pretended) return *pretended;
    if (hasServerHere || Http::HasLocalServer()) return Reachability::LocalNetwork;

    ifaddrs* interfaces = nullptr;
    if (getifaddrs(&interfaces) != 0) return Reachability::LocalNetwork;   // unknown: let requests find out
    auto reached = Reachability::None;
    for (const ifaddrs* interface = interfaces; interface; interface = interface->ifa_next) {
        if (!LeadsOut(*interface)) continue;
        const std::string_view name = interface->ifa_name;
        // Linux uses such names as "wwan0" and "ppp0". They count only when nothing else leads
        // out, whatever the order: "ppp0" followed by "eth0" gives Other and then LocalNetwork.
        const bool isPhone = name.starts_with("ww") || name.starts_with("ppp");
        if (!isPhone) reached = Reachability::LocalNetwork;
        else if (reached == Reachability::None) reached = Reachability::Other;
    }
    freeifaddrs(interfaces);
    return reached;
}

bool IsOnThisMachine(std::string_view url) {
    const auto begin = url.find("://");
    if (begin == url.npos) return false;
    const auto host = url.substr(begin + 3);
    return host.starts_with("localhost") || host.starts_with("127.") || host.starts_with("[::1]");
}

// The latest call decides: an address elsewhere, or one without "://", takes the mark back.
void ExpectServerAt(std::string_view url) { hasServerHere = IsOnThisMachine(url); }

void PretendReachability(std::optional<Reachability> reachability) { pretended = reachability; }

}   // namespace engine
