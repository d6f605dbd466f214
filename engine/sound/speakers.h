#pragma once

namespace engine {

// The player's loudspeakers. Sound servers hang, vanish and come back: a thread of its own opens, watches and closes
// them, so that nobody ever waits.
class Speakers {
public:
    static constexpr int kRate = 44100;
    using Fill = void (*)(float* samples, int frames);   // stereo; called on the device's own thread

    static void Open(Fill fill);
    static bool Ask();     // whether they have lately asked for samples; if not, somebody else has to keep time
    static void Close();   // waits a second at most
};

}   // namespace engine
