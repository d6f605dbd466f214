#pragma once
#include <cstdint>

namespace korvanta {

// What time changes on screen is written anew now and then, often enough that no second is left out. It rests while the
// server is asked for the date. A new pace is due at once.
class CountdownPace {
public:
    static constexpr int FRAMES_TO_UPDATE = 30;

    bool IsDue();

private:
    std::int64_t last = 0;
};

}   // namespace korvanta
