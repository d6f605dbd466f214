#include "engine/base/clock.h"

#include <algorithm>
#include <chrono>
#include <cmath>

#include "engine/base/hitch.h"

namespace engine {

namespace {

constexpr double kLongestFrame = 1.0 / 3;   // what took longer was no play: a load, a window being dragged

// Steps keep pace with the picture. A screen shows its frames evenly, while their measured times tremble: where they
// last whole steps on average (60 or 30 a second), each takes just these. At other rates steps run ahead of the
// picture by less than one, and what moves in them is shown on its way.
struct Pace {
    double owed = 0;     // time that no step has covered yet, in steps; below 0: covered ahead
    double unrest = 0;   // by how much frames miss whole steps, on average
    double spread = 0;   // and how far each does, long or short
    double share = 1;
    int steps = 0;

    void Advance(double frame) {
        constexpr double kUnseen = 0.01;   // of a step: what may be forgotten in a frame
        const double whole = std::round(frame), miss = frame - whole;
        steps = 0;
        if (frame == 0) return;                                    // paused
        unrest += (std::clamp(miss, -0.1, 0.1) - unrest) * 0.03;   // a single long frame changes no pace
        spread += (std::abs(miss) - spread) * 0.03;
        owed += frame;
        const bool isEven = std::abs(unrest) < kUnseen && spread < 0.15 && std::abs(miss) < 0.3;
        if (isEven && whole > 0 && std::abs(owed - whole + 0.5) < 1) {
            steps = static_cast<int>(whole);
            owed -= whole;
            // The picture comes to rest on the nearer of the last two steps.
            const double goal = owed < -0.5 ? -1 : 0;
            owed += std::clamp(goal - owed, -kUnseen, kUnseen);
            share += std::clamp(goal + 1 - share, -kUnseen, kUnseen);
        } else {
            steps = std::max(0, static_cast<int>(std::ceil(owed - 1e-6)));
            owed -= steps;
            share = 1 + std::min(0.0, owed);
        }
    }
};

struct ClockState {
    float delta = 0, smoothDelta = 0, unscaledDelta = 0, scale = 1;
    float frameBefore = 0;   // unscaled
    double now = 0, unscaledNow = 0;
    std::int64_t frame = 0;
    bool inFixedStep = false;
    Pace pace;

    bool simulated = false;
    double simulatedNow = 0;
    DateTime simulatedStart;
};

constinit ClockState state;

// Sums of such parts are exact: a span is as long whenever it began, or the same match could come out differently.
double InParts(double seconds) {
    constexpr double kParts = 1LL << 36;   // of a second
    return std::floor(seconds * kParts) / kParts;
}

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
int Clock::Steps() { return state.pace.steps; }
float Clock::StepShare() { return static_cast<float>(state.pace.share); }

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
    state.frameBefore = state.unscaledDelta;
    state.unscaledDelta = static_cast<float>(unscaledSeconds);
    state.unscaledNow += InParts(unscaledSeconds);
    state.simulatedNow += InParts(unscaledSeconds);
    const double scaled = std::min(unscaledSeconds, kLongestFrame) * state.scale;
    state.delta = static_cast<float>(scaled);
    state.now += InParts(scaled);
    state.pace.Advance(scaled / kStep);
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
    if (state.simulated) state.simulatedNow += InParts(std::max(0.0, seconds));
}
void Clock::SetWallClock(double secondsOn) { state.simulatedStart = state.simulatedStart.AddSeconds(secondsOn); }

void Clock::Reset() { state = {}; }

float WithoutHitch(float seconds) { return std::min(seconds, std::clamp(state.frameBefore, 0.025f, 0.1f)); }

}   // namespace engine
