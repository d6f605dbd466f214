#pragma once
#include <cstdint>

#include "engine/base/date_time.h"

namespace engine {

// What time it is, in every sense the game knows. The loop moves it; tests step it by hand.
class Clock {
public:
    static constexpr float kStep = 1.0f / 60;   // of physics, in scaled seconds

    // Scaled: stands still while the scale is 0. Inside a fixed step Delta() is the step.
    static float Delta();
    static double Now();
    static float SmoothDelta();
    // Unscaled: goes on while the match is paused.
    static float UnscaledDelta();
    static double UnscaledNow();
    // Real seconds since start-up, whatever scale, pause or a suspended process do to frames.
    static double RealNow();
    static std::int64_t Frame();
    static bool InFixedStep();
    // How many steps the present frame takes, and where between the last two of them its picture stands: 0 to 1.
    static int Steps();
    static float StepShare();

    static float Scale();
    static void SetScale(float scale);

    // The device's wall clock.
    static DateTime UtcNow();
    static DateTime LocalNow();

    // For the loop and tests.
    static void BeginFrame(double unscaledSeconds);   // moves all clocks; frames longer than 1/3 s are cut for Delta()
    static void BeginFixedStep();
    static void EndFixedStep();
    static void UseSimulated(DateTime utcStart);   // real and wall clock then follow the frames alone
    static bool IsSimulated();
    static void Skip(double seconds);             // simulated only: real time passes without a frame
    static void SetWallClock(double secondsOn);   // simulated only: somebody puts the device's clock on, or back
    static void Reset();
};

}   // namespace engine
