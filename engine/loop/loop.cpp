#include "engine/loop/loop.h"

#include <SDL.h>
#include <malloc.h>

#include <thread>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/device/clipboard.h"
#include "engine/device/notifications.h"
#include "engine/device/platform.h"
#include "engine/input/input.h"
#include "engine/loop/frame.h"
#include "engine/loop/script.h"
#include "engine/loop/window.h"
#include "engine/net/http.h"
#include "engine/render/graphics.h"
#include "engine/scene/scenes.h"
#include "engine/scene/world.h"
#include "engine/sound/sound.h"
#include "engine/store/settings.h"

namespace engine {

namespace {

struct State {
    bool quits = false;
    bool offscreen = false;
    float frameRate = 60;
};

State& TheState() {
    static State state;
    return state;
}

constexpr double kSleep = 10;        // seconds without a frame: the computer has slept, or the game was stopped
constexpr float kLastRequests = 2;   // seconds that a silent server may hold up the end

// Every run of a script sees the same day.
const DateTime kScriptStart(2026, 3, 14, 18, 30, 0, DateTime::Kind::Utc);

void TellPlatform(int width, int height) {
    Platform::Current().screenWidth = width;
    Platform::Current().screenHeight = height;
}

void Shutdown() {
    World::RunAppQuit();
    Http::Finish(kLastRequests, RunEngineAtRest);   // a profile may be on its way, and the next wait for its answer
    Scenes::Clear();
    Settings::Close();
    Sound::Close();
}

int RunOffscreen(const LoopSettings& settings, const std::function<void()>& start, Script* script) {
    std::string problem;
    if (settings.draws && !Graphics::OpenOffscreen(settings.width, settings.height, problem)) {
        std::fprintf(stderr, "%s\n", problem.c_str());
        return 1;
    }
    if (!settings.draws) Graphics::SetScreenSize(settings.width, settings.height);
    Graphics::SetScreenDrawn(false);
    TellPlatform(settings.width, settings.height);
    Clock::UseSimulated(kScriptStart);
    Random::Seed(1);
    Sound::Open(Sound::Device::Rendered);
    start();
    while (!TheState().quits && (!script || script->Step())) {
        const double seconds = 1.0 / TheState().frameRate;
        RunEngineFrame(seconds);
        // A server outside this process lives in real time.
        if (Http::IsBusy()) std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
    }
    Shutdown();
    return script && script->HasFailed() ? 1 : 0;
}

// A frame that stands for whole refreshes of the screen is as long as the next. As many refreshes as still give the wanted
// frames, or hardly fewer: 75 on a screen of 75 Hz, 72 on 144, 90 on 90.
double SecondsPerFrame(float wanted, float refreshRate) {
    const double refreshes = std::floor(refreshRate / (0.95 * wanted));
    return refreshes > 0 ? refreshes / refreshRate : 1.0 / wanted;
}

int RunInWindow(const LoopSettings& settings, const std::function<void()>& start, Script* script) {
    std::string problem;
    const auto window = Window::Open(settings.title, settings.width, settings.height, problem);
    if (!window) {
        std::fprintf(stderr, "%s\n", problem.c_str());
        return 1;
    }
    TellPlatform(static_cast<int>(Graphics::ScreenSize().x), static_cast<int>(Graphics::ScreenSize().y));
    Platform::Current().hasWindow = true;
    Sound::Open(Sound::Device::Real);
    Random::Seed(static_cast<std::uint64_t>(Clock::UtcNow().Ticks()));
    start();
    using Time = std::chrono::steady_clock;
    auto last = Time::now(), due = last;
    DateTime lastWall = Clock::UtcNow();   // the other clock sleeps, too
    while (!TheState().quits && window->TakeEvents() && (!script || script->Step())) {
        const auto now = Time::now();
        const double seconds = std::chrono::duration<double>(now - last).count();
        last = now;
        const DateTime wall = Clock::UtcNow();
        if ((wall - std::exchange(lastWall, wall)).TotalSeconds() > kSleep) LookAway(window->HasFocus());
        Sound::SetSilent(window->IsMinimized());
        if (window->IsMinimized()) {
            RunEngineAtRest();
            Notifications::ShowDue();
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
            continue;
        }
        RunEngineFrame(seconds);
        window->Show();
        // Who woke late wakes sooner the next time; and always before the screen that it has just waited for is ready again.
        const std::chrono::duration<double> wanted(SecondsPerFrame(TheState().frameRate, window->RefreshRate()));
        const auto frame = std::chrono::duration_cast<Time::duration>(wanted);
        due = std::clamp(due + frame, now + frame - std::chrono::milliseconds(1), now + frame - std::chrono::microseconds(200));
        std::this_thread::sleep_until(due);
    }
    Shutdown();
    return script && script->HasFailed() ? 1 : 0;
}

}   // namespace

int RunLoop(const LoopSettings& settings, const std::function<void()>& start) {
    // One heap for all threads, before the first begins: those that decode pictures would each keep as much again.
    mallopt(M_ARENA_MAX, 1);
    RegisterEngine();
    TheState() = {false, settings.offscreen, settings.frameRate};
    std::unique_ptr<Script> script;
    if (!settings.script.empty()) {
        std::string problem;
        script = Script::Read(settings.script, settings.pictures, problem);
        if (!script) {
            std::fprintf(stderr, "%s\n", problem.c_str());
            return 1;
        }
    }
    return settings.offscreen ? RunOffscreen(settings, start, script.get()) : RunInWindow(settings, start, script.get());
}

void LookAway(bool comesBack) {
    Input::Feed({.kind = Input::Signal::Kind::LoseAll});
    World::RunAppFocus(false);
    if (comesBack) World::RunAppFocus(true);
}

void Quit() { TheState().quits = true; }
void SetFrameRate(float framesPerSecond) { TheState().frameRate = Clamp(framesPerSecond, 1, 240); }
float FrameRate() { return TheState().frameRate; }
bool IsOffscreen() { return TheState().offscreen; }

}   // namespace engine
