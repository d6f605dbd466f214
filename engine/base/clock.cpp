#include "engine/base/clock.h"

#include <algorithm>
#include <chrono>

namespace engine {

namespace {

constexpr double kLongestFrame = 1.0 / 3;   // what took longer was no play: a load, a window being dragged

struct State {
    float delta = 0, smoothDelta = 0, unscaledDelta = 0, scale = 1;
    double now = 0, unscaledNow = 0;
    std::int64_t frame = 0;
    bool inFixedStep = false;

    bool simulated = false;
    double simulatedNow = 0;
    DateTime simulatedStart;
};

constinit State state;

double SteadySeconds() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }
const double startUp = SteadySeconds();

}   // namespace

float Clock::Delta() { return state.inFixedStep ? kStep : state.delta; }
double Clock::Now() { return state.now; }
float Clock::SmoothDelta() { return state.smoothDelta; }
float Clock::UnscaledDelta() { return state.unscaledDelta; }
double Clock::UnscaledNow() { return state.unscaledNow; }
double Clock::RealNow() { return state.simulated ? state.simulatedNow : SteadySeconds() - startUp; }
std::int64_t Clock::Frame() { return state.frame; }
bool Clock::InFixedStep() { return state.inFixedStep; }

float Clock::Scale() { return state.scale; }
void Clock::SetScale(float scale) { state.scale = std::max(0.0f, scale); }

DateTime Clock::UtcNow() {
    if (state.simulated) return state.simulatedStart.AddSeconds(state.simulatedNow);
    const auto sinceUnix = std::chrono::system_clock::now().time_since_epoch();
    const auto ticks = std::chrono::duration_cast<std::chrono::duration<std::int64_t, std::ratio<1, TimeSpan::kPerSecond>>>(sinceUnix);
    return DateTime::FromUnixMilliseconds(0) + TimeSpan{ticks.count()};
}

DateTime Clock::LocalNow() { return UtcNow().ToLocal(); }

void Clock::BeginFrame(double unscaledSeconds) {
    unscaledSeconds = std::max(0.0, unscaledSeconds);
    ++state.frame;
    state.unscaledDelta = static_cast<float>(unscaledSeconds);
    state.unscaledNow += unscaledSeconds;
    state.simulatedNow += unscaledSeconds;
    const double scaled = std::min(unscaledSeconds, kLongestFrame) * state.scale;
    state.delta = static_cast<float>(scaled);
    state.now += scaled;
    state.smoothDelta = state.frame == 1 ? state.delta : state.smoothDelta + (state.delta - state.smoothDelta) * 0.2f;
}

void Clock::BeginFixedStep() { state.inFixedStep = true; }
void Clock::EndFixedStep() { state.inFixedStep = false; }

void Clock::UseSimulated(DateTime utcStart) {
    state.simulated = true;
    state.simulatedNow = 0;
    state.simulatedStart = utcStart.WithKind(DateTime::Kind::Utc);
}

bool Clock::IsSimulated() { return state.simulated; }

void Clock::Skip(double seconds) {
    if (state.simulated) state.simulatedNow += std::max(0.0, seconds);
}

void Clock::Reset() { state = {}; }

}   // namespace engine
