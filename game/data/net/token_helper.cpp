#include "game/data/net/token_helper.h"

#include "engine/base/clock.h"

namespace korvanta {

using namespace engine;

std::int64_t TokenHelper::GetToken(std::int64_t userId, std::int64_t tokenSalt) {
    const std::int64_t seconds = (Clock::LocalNow() - DateTime(1970, 1, 1)).ticks / TimeSpan::kPerSecond;
    return static_cast<std::int64_t>(UpperPart(userId) + static_cast<std::uint64_t>(seconds) - static_cast<std::uint64_t>(tokenSalt));
}

}   // namespace korvanta
