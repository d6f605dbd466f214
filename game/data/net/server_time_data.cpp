#include "game/data/net/server_time_data.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "game/core/date_util.h"

namespace korvanta {

void ServerTimeData::Init(DateTime serverTime) {
    clientToServerOffset = serverTime - Clock::UtcNow();
    lastReturnedServerTime = 0;
    lastReturnedServerTime = GetServerTimeNow();
}

std::int64_t ServerTimeData::GetServerTimeNow() {
    return lastReturnedServerTime =
               std::max(lastReturnedServerTime, DateUtil::MillisecondsSinceEpoch(Clock::UtcNow() + clientToServerOffset));
}

double ServerTimeData::GetServerTimeNowDouble() const {
    return static_cast<double>(DateUtil::MillisecondsSinceEpoch(Clock::UtcNow() + clientToServerOffset));
}

DateTime ServerTimeData::GetLocalTimeFromServerTime(std::int64_t serverTime) const {
    return (DateUtil::ConvertToDateTime(serverTime) - clientToServerOffset).ToLocal();
}

}   // namespace korvanta
