#pragma once
#include <functional>

namespace engine {

class KeyStore;

// The services of a phone, played by stand-ins: they answer as the real ones do, late and not always well.

// How a service answers from now on.
struct Answering {
    float delay = 0.1f;   // real seconds; INFINITY: never
    bool fails = false;
};

class Device {
public:
    static void Update();   // once a frame: services answer here and nowhere else

    // For the services themselves.
    static void Later(float seconds, std::function<void()> answer);
    static KeyStore& Memory();   // what a device remembers even when the game's own settings are deleted
};

}   // namespace engine
