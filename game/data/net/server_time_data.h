#pragma once
#include <cstdint>

#include "engine/base/date_time.h"
#include "game/core/engine.h"

namespace korvanta {

// A server's clock in milliseconds that never runs backwards.
class ServerTimeData {
public:
    void Init(DateTime serverTime);
    std::int64_t GetServerTimeNow();
    double GetServerTimeNowDouble() const;
    DateTime GetLocalTimeFromServerTime(std::int64_t serverTime) const;

    TimeSpan clientToServerOffset;
    std::int64_t lastReturnedServerTime = 0;
};

}   // namespace korvanta
