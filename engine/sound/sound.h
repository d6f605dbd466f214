#pragma once
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/resources.h"

namespace engine {

// A recorded sound. Short ones are decoded whole, long music is read as it plays.
class SoundClip final : public Asset {
public:
    ~SoundClip() override;

    float length = 0;   // seconds
    int channels = 1, rate = 44100;
    std::filesystem::path file;

    // For the sound room
    struct Samples;
    std::shared_ptr<Samples> samples;   // while it is decoded, and until it is first played
    unsigned buffer = 0;
};

// Plays one clip at a time.
class SoundSource final : public Component {
public:
    static void Describe(Fields<SoundSource>& f);
    void OnDisable() override;
    void OnDestroy() override;

    void Play();   // after a pause: from where it stood. Without a clip nothing happens
    void Stop();   // back to the start
    void Pause();
    bool IsPlaying() const;
    float Position() const;   // seconds; 0 after a stop and after the clip's own end
    void SetPosition(float seconds);

    std::shared_ptr<SoundClip> clip;
    float volume = 1;   // read each frame
    float pitch = 1;    // read when it begins; a clip at twice its pitch is half as long
    bool loops = false;

private:
    friend class SoundDevice;
    int voice = -1;
    float pausedAt = -1;   // seconds; below 0 when it is not paused
};

// What the player hears. Sounds run their time also while there is no device, so that nothing waits for one in vain.
class Sound {
public:
    enum class Device { Real, Rendered };   // Rendered: frame by frame, by the simulated clock
    static void Open(Device device);
    static void Close();
    static void Update(double seconds);   // unscaled; the engine does this once a frame
    static void SetMasterVolume(float volume);
    static void SetSilent(bool silent);   // all sounds stand still and go on later
    // What a Rendered device has played since the last call: mono samples at 44,100 a second. The first call begins
    // to keep them.
    static std::vector<float> TakeRendered();
};

void RegisterSound();

}   // namespace engine
