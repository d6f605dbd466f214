/*
 * Adds up real time frame by frame; at one second the count becomes fps and the remainder carries
 * over.
 */
#include "game/tools/overlays/fps_meter.h"

#include "engine/base/clock.h"

namespace korvanta {

void FpsMeter::OnFrame() {
    ++frames;
    const double now = Clock::RealNow();
    accumDeltaTime += now - std::exchange(lastSample, now);
    if (accumDeltaTime < 1) return;
    fps = static_cast<float>(std::exchange(frames, 0));
    accumDeltaTime -= 1;
    ++gotIntervals;
}

}   // namespace korvanta
