#pragma once
#include "game/core/singleton.h"

namespace korvanta {

// Counts the frames of each second of real time.
class FpsMeter final : public SceneSingleton<FpsMeter> {
public:
    static void Describe(Fields<FpsMeter>&) {}
    void OnFrame() override;

    float GetFPS() const { return fps; }               // of the last whole second
    bool HasFPS() const { return gotIntervals > 2; }   // it has settled

private:
    double accumDeltaTime = 0;
    int frames = 0;
    float fps = 0;
    double lastSample = 0;
    int gotIntervals = 0;
};

}   // namespace korvanta
