#include "game/data/net/token_helper.h"

#include "engine/base/clock.h"

namespace korvanta {

using namespace engine;

// Which bits of the user's id a token carries. The server applies the same.
constexpr std::int64_t kIdMask = 0x5BD1E995;

std::int64_t TokenHelper::GetToken(std::int64_t userId, std::int64_t tokenSalt) {
    const std::int64_t seconds = (Clock::LocalNow() - DateTime(1970, 1, 1)).ticks / TimeSpan::kPerSecond;
    const auto upper = static_cast<std::uint64_t>(userId & kIdMask) << 32;
    return static_cast<std::int64_t>(upper + static_cast<std::uint64_t>(seconds) - static_cast<std::uint64_t>(tokenSalt));
}

}   // namespace korvanta
