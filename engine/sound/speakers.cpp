/*
 * A background thread opens the default output device, looks after it and opens it again once it
 * has stopped. The device's own callback passes each buffer to the fill function and notes the
 * time, from which Ask tells whether samples are still being fetched. Open and Close steer the
 * thread through two flags under one mutex and one condition variable. What the callback touches
 * is atomic, so it takes no lock.
 */
#include "engine/sound/speakers.h"

#include <SDL_audio.h>

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <cstdlib>
#include <filesystem>
#include <mutex>
#include <thread>

#include "engine/base/log.h"

namespace engine {

namespace {

using Time = std::chrono::steady_clock;
using namespace std::chrono_literals;

// Not destroyed at exit: a server that hangs may hold the thread for longer than the game lives.
struct State {
    std::mutex mutex;
    std::condition_variable changed;
    bool wanted = false, running = false;
    std::thread thread;
    std::atomic<Speakers::Fill> fill = nullptr;
    std::atomic<Time::rep> lastAsked = 0;
};

State& TheState() {
    static auto* state = new State;
    return *state;
}

// Asked first: sound systems fill the log with their own complaints when there is nothing to open.
bool HasSoundCard() {
    // With an error code exists answers false instead of throwing; an exception that left the
    // thread would end the program.
    std::error_code error;
    const char* runtime = std::getenv("XDG_RUNTIME_DIR");
    const std::filesystem::path sockets = runtime ? runtime : "/nowhere";
    return std::getenv("PULSE_SERVER") || std::filesystem::exists("/dev/snd", error) || std::filesystem::exists(sockets / "pulse", error) ||
           std::filesystem::exists(sockets / "pipewire-0", error);
}

void Serve(void*, Uint8* bytes, int size) {
    auto& state = TheState();
    state.lastAsked = Time::now().time_since_epoch().count();
    // A frame is two floats, so 8192 bytes make 1024 frames.
    state.fill.load()(reinterpret_cast<float*>(bytes), size / static_cast<int>(2 * sizeof(float)));
}

SDL_AudioDeviceID OpenDevice() {
    if (!HasSoundCard() || SDL_AudioInit(nullptr) != 0) return 0;
    SDL_AudioSpec wanted{};
    wanted.freq = Speakers::kRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.callback = Serve;
    // The last 0 allows no other format: SDL converts where the hardware differs, and Serve can
    // count on stereo floats at kRate.
    const SDL_AudioDeviceID device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    // SDL opens a device paused, and Serve is not called before this.
    if (device) SDL_PauseAudioDevice(device, 0);
    else SDL_AudioQuit();
    return device;
}

void CloseDevice(SDL_AudioDeviceID device) {
    if (!device) return;
    SDL_CloseAudioDevice(device);
    SDL_AudioQuit();   // what comes next may be another kind of server
}

void Watch() {
    auto& state = TheState();
    SDL_AudioDeviceID device = OpenDevice();
    if (!device) Log::Warning("No sound device: the game plays silently");
    std::unique_lock lock(state.mutex);
    // A time-out runs the body, wanted turning false ends the loop. The body gives up the lock,
    // since device calls can take long and Open and Close need it.
    while (!state.changed.wait_for(lock, device ? 1s : 3s, [&] { return !state.wanted; })) {
        lock.unlock();
        if (device && SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_STOPPED) CloseDevice(std::exchange(device, 0));
        if (!device) device = OpenDevice();
        lock.lock();
    }
    lock.unlock();
    CloseDevice(device);
    lock.lock();
    state.running = false;
    state.changed.notify_all();
}

}   // namespace

void Speakers::Open(Fill fill) {
    auto& state = TheState();
    const std::lock_guard lock(state.mutex);
    state.fill = fill;
    state.wanted = true;
    // While a watcher runs, another Open swaps the fill function and starts no second thread.
    if (std::exchange(state.running, true)) return;
    state.thread = std::thread(Watch);
}

bool Speakers::Ask() {
    const Time::time_point last{Time::duration{TheState().lastAsked.load()}};
    // A buffer of 1024 frames lasts about 23 ms, so roughly a dozen must fail to be fetched before
    // this turns false.
    return Time::now() - last < 300ms;
}

void Speakers::Close() {
    auto& state = TheState();
    if (!state.thread.joinable()) return;
    std::unique_lock lock(state.mutex);
    state.wanted = false;
    state.changed.notify_all();
    const bool ended = state.changed.wait_for(lock, 1s, [&] { return !state.running; });
    lock.unlock();
    if (ended) state.thread.join();
    else state.thread.detach();
}

}   // namespace engine
