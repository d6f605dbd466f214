/*
 * Plays the clips of SoundSource components by mixing them in an OpenAL loopback device, which
 * hands out samples on request instead of driving hardware. Play borrows a Voice from the shared
 * Mixer and starts it, and Sound::Update then keeps it fed, lets stopped voices fade and takes
 * back those that have ended. The samples are drawn either by the speakers' thread through Render
 * or by Sound::Update itself, and a mutex keeps Close from pulling the device away meanwhile.
 * Without an open context, Play and Update do nothing.
 */
#include "engine/sound/sound.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <AL/efx.h>
#include <sndfile.h>

#include <atomic>
#include <cmath>
#include <mutex>

#include "engine/base/background.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/loop/passes.h"
#include "engine/scene/value_types.h"
#include "engine/sound/speakers.h"

namespace engine {

namespace {

constexpr int kRate = Speakers::kRate;
constexpr float kLongClip = 20;     // seconds; longer ones are read as they play
constexpr double kFadeOut = 0.05;   // what is stopped dies away that soon: cut off, it would click

struct SoundFile {
    explicit SoundFile(const std::filesystem::path& path) { file = sf_open(path.c_str(), SFM_READ, &info); }
    ~SoundFile() {
        if (file) sf_close(file);
    }
    SoundFile(const SoundFile&) = delete;
    SoundFile& operator=(const SoundFile&) = delete;
    // Must be zeroed before sf_open: libsndfile expects a cleared format field when it opens a
    // file for reading.
    SF_INFO info{};
    SNDFILE* file = nullptr;
};

// Samples are 16 bit throughout. Whatever is not stereo counts as mono, which holds because
// LoadClip turns away clips of more than two channels.
ALenum FormatOf(int channels) { return channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16; }

// One playing source of the device, and for a long clip the file it is fed from.
struct Voice {
    ALuint source = 0;
    // Empty once the source has let go, while `clip` stays until the fade is over. A voice is free
    // only when both are empty.
    Ref<SoundSource> user;
    std::shared_ptr<SoundClip> clip;
    std::unique_ptr<SoundFile> stream;
    // Made for the first long clip that this voice plays and then kept for later ones; a zero in
    // the first place means there are none yet.
    std::array<ALuint, 4> buffers{};
    double streamedTo = 0;   // seconds of the clip that have been queued
    double played = 0;       // and that have left the queue
    double fadeOut = 0;      // seconds that are left of it, when its user has stopped it
};

// Everything is mixed here, and then heard, kept or dropped: so a sound goes on whatever becomes of the speakers.
struct Mixer {
    Sound::Device kind = Sound::Device::Rendered;
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
    LPALCRENDERSAMPLESSOFT render = nullptr;
    std::mutex ending;   // held while samples are taken
    // Atomic because the speakers' thread reads it in Render while SetSilent writes it from
    // elsewhere.
    std::atomic<bool> silent = false;
    std::vector<Voice> voices;
    double owed = 0;   // samples to render, with their fraction
    std::vector<float> scratch, rendered;
    bool records = false;   // somebody has asked for what was played
};

// Never deleted, so that a clip destroyed while the program exits can still ask it for the
// context.
Mixer& TheMixer() {
    static auto* mixer = new Mixer;
    return *mixer;
}

// False if the loopback functions or the context cannot be had. A device may be left open then,
// without a context; Close deals with that case as well.
bool OpenLoopback(Mixer& mixer) {
    // OpenAL would greet all sound servers first, and wait for one that hangs.
    setenv("ALSOFT_DRIVERS", "null", 1);
    const auto open = reinterpret_cast<LPALCLOOPBACKOPENDEVICESOFT>(alcGetProcAddress(nullptr, "alcLoopbackOpenDeviceSOFT"));
    mixer.render = reinterpret_cast<LPALCRENDERSAMPLESSOFT>(alcGetProcAddress(nullptr, "alcRenderSamplesSOFT"));
    if (!open || !mixer.render) return false;
    mixer.device = open(nullptr);
    // Render and Sound::Update size their sample buffers by this same choice, two values per frame
    // for Real and one otherwise, so the three must change together.
    const ALCint channels = mixer.kind == Sound::Device::Real ? ALC_STEREO_SOFT : ALC_MONO_SOFT;
    // No sound echoes in a room here; being ready for it would take a megabyte.
    const ALCint format[] = {
        ALC_FORMAT_CHANNELS_SOFT, channels, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT, ALC_FREQUENCY, kRate, ALC_MAX_AUXILIARY_SENDS, 0, 0};
    if (mixer.device) mixer.context = alcCreateContext(mixer.device, format);
    return mixer.context != nullptr;
}

}   // namespace

struct SoundClip::Samples {
    // Filled by a background job that LoadClip starts, and taken out by BufferOf when the clip is
    // first played.
    std::future<std::vector<std::int16_t>> all;
};

// Keeps the sources of the device in step with the components that use them.
class SoundDevice {
public:
    // Sources hold an index, not a pointer, since the vector moves its voices when it grows. For
    // the same reason the pointer returned here is good only until Take adds a voice. An index of
    // -1 means no voice.
    static Voice* VoiceOf(const SoundSource& source) {
        auto& voices = TheMixer().voices;
        return source.voice >= 0 && source.voice < static_cast<int>(voices.size()) ? &voices[source.voice] : nullptr;
    }

    // Reuses the first voice with neither user nor clip, so one that is still fading out is passed
    // over. Null when the device grants no further source; Play then stays without sound.
    static Voice* Take(SoundSource& source) {
        auto& voices = TheMixer().voices;
        std::size_t index = 0;
        while (index < voices.size() && (voices[index].user || voices[index].clip)) ++index;
        if (index == voices.size()) {
            Voice voice;
            alGenSources(1, &voice.source);
            if (alGetError() != AL_NO_ERROR) return nullptr;
            // Placed relative to the listener and never moved from there, so no sound is panned or
            // weakened by distance.
            alSourcei(voice.source, AL_SOURCE_RELATIVE, AL_TRUE);
            voices.push_back(std::move(voice));
        }
        voices[index].user = source;
        source.voice = static_cast<int>(index);
        return &voices[index];
    }

    static void Begin(SoundSource& source, Voice& voice, float from) {
        voice.clip = source.clip;
        // The same test as in LoadClip: a longer clip never gets `samples`, so it has to be
        // streamed. A clip of exactly 20 seconds is still played whole.
        if (source.clip->length > kLongClip) {
            voice.stream = std::make_unique<SoundFile>(source.clip->file);
            if (!voice.stream->file) return;
            // libsndfile seeks in frames, not seconds: 2.5 seconds at a rate of 44100 is frame
            // 110250.
            sf_seek(voice.stream->file, static_cast<sf_count_t>(static_cast<double>(from) * source.clip->rate), SEEK_SET);
            voice.streamedTo = voice.played = from;
            if (voice.buffers[0] == 0) alGenBuffers(static_cast<ALsizei>(voice.buffers.size()), voice.buffers.data());
            for (const ALuint buffer : voice.buffers)
                if (Fill(voice, buffer, source.loops)) alSourceQueueBuffers(voice.source, 1, &buffer);
        } else {
            alSourcei(voice.source, AL_BUFFER, static_cast<ALint>(BufferOf(*source.clip)));
            alSourcei(voice.source, AL_LOOPING, source.loops);
            alSourcef(voice.source, AL_SEC_OFFSET, from);
        }
        // Volume and looping are passed on again by each Update while the source plays, but pitch
        // is read only here, so a new pitch takes hold at the next Play.
        alSourcef(voice.source, AL_GAIN, source.volume);
        alSourcef(voice.source, AL_PITCH, source.pitch);
        alSourcePlay(voice.source);
    }

    // The exchange makes the upload happen once; later calls return the same buffer. If the
    // background job is still decoding, get() holds up the caller until it is done.
    static ALuint BufferOf(SoundClip& clip) {
        if (const auto samples = std::exchange(clip.samples, nullptr)) {
            const auto all = samples->all.get();
            alGenBuffers(1, &clip.buffer);
            alBufferData(clip.buffer, FormatOf(clip.channels), all.data(), static_cast<ALsizei>(all.size() * 2), clip.rate);
        }
        return clip.buffer;
    }

    // Reads the next half second. False at the end of a clip that does not loop.
    static bool Fill(Voice& voice, ALuint buffer, bool loops) {
        const SF_INFO& info = voice.stream->info;
        // Half a second of interleaved values: 22050 frames, or 44100 values, for stereo at 44100.
        std::vector<std::int16_t> samples(static_cast<std::size_t>(info.samplerate / 2 * info.channels));
        sf_count_t read = 0;
        const auto wanted = static_cast<sf_count_t>(samples.size()) / info.channels;
        while (read < wanted) {
            const sf_count_t got = sf_readf_short(voice.stream->file, samples.data() + read * info.channels, wanted - read);
            // At the end of the file a looping clip rewinds and goes on filling the same buffer,
            // so the seam has no gap. The check for zero frames keeps an empty file from rewinding
            // for ever.
            if (got <= 0 && (!loops || sf_seek(voice.stream->file, 0, SEEK_SET) < 0 || info.frames == 0)) break;
            read += std::max<sf_count_t>(got, 0);
        }
        if (read == 0) return false;
        alBufferData(buffer, FormatOf(info.channels), samples.data(), static_cast<ALsizei>(read * info.channels * 2), info.samplerate);
        voice.streamedTo += static_cast<double>(read) / info.samplerate;
        return true;
    }

    // Swaps played buffers for fresh ones. It has to run more often than the queue lasts, which is
    // about two seconds when all four buffers are full.
    static void Feed(Voice& voice) {
        ALint done = 0;
        alGetSourcei(voice.source, AL_BUFFERS_PROCESSED, &done);
        for (; done > 0; --done) {
            ALuint buffer = 0;
            alSourceUnqueueBuffers(voice.source, 1, &buffer);
            ALint size = 0;
            alGetBufferi(buffer, AL_SIZE, &size);
            // Must be measured before Fill overwrites the buffer. Bytes become seconds: 88200
            // bytes of stereo at 44100 are 88200 / 2 / 2 / 44100 = 0.5.
            voice.played += static_cast<double>(size) / 2 / voice.stream->info.channels / voice.stream->info.samplerate;
            if (Fill(voice, buffer, voice.user && voice.user->loops)) alSourceQueueBuffers(voice.source, 1, &buffer);
        }
        // A frame that took long may have let the queue run dry.
        ALint state = 0, queued = 0;
        alGetSourcei(voice.source, AL_SOURCE_STATE, &state);
        alGetSourcei(voice.source, AL_BUFFERS_QUEUED, &queued);
        if (state == AL_STOPPED && queued > 0) alSourcePlay(voice.source);
    }

    // The order matters: OpenAL refuses to change the buffer of a playing source, and dropping the
    // clip may delete its buffer, which must be detached by then. The voice's own stream buffers
    // are kept for reuse.
    static void Halt(Voice& voice) {
        alSourceStop(voice.source);
        alSourcei(voice.source, AL_BUFFER, 0);   // also empties the queue
        voice.stream = nullptr;
        voice.clip = nullptr;
    }

    static bool IsPlaying(const Voice& voice) {
        ALint state = 0;
        alGetSourcei(voice.source, AL_SOURCE_STATE, &state);
        return state == AL_PLAYING;
    }

    static float Position(const Voice& voice) {
        ALfloat offset = 0;
        alGetSourcef(voice.source, AL_SEC_OFFSET, &offset);
        // For a stream the offset counts only from the oldest buffer still queued, so what has
        // left the queue is added. `played` runs on through loops: 61.75 seconds into a clip of 30
        // gives 1.75.
        if (!voice.stream || !voice.clip) return offset;
        return static_cast<float>(
            std::fmod(voice.played + static_cast<double>(offset), std::max(0.001, static_cast<double>(voice.clip->length))));
    }

    // A voice that still sounds keeps its clip and fades under Update, while a quiet one is freed
    // at once. Calling this for a source without a voice does no harm.
    static void Release(SoundSource& source) {
        if (Voice* voice = VoiceOf(source)) {
            if (IsPlaying(*voice)) voice->fadeOut = kFadeOut;
            else Halt(*voice);
            voice->user = nullptr;
        }
        source.voice = -1;
    }

    static void Update(Mixer& mixer, double seconds) {
        for (Voice& voice : mixer.voices) {
            SoundSource* user = voice.user.Get();
            if (!voice.clip) continue;
            if (!user) {
                alSourcef(voice.source, AL_GAIN, 0);   // which it reaches by and by
                // Tested before the subtraction, so even after a long frame the zero gain gets one
                // round of mixing before the halt. With frames of 0.02 seconds, 0.05 falls to
                // 0.03, 0.01 and -0.01, and the fourth pass halts.
                if (voice.fadeOut <= 0) Halt(voice);
                voice.fadeOut -= seconds;
                continue;
            }
            alSourcef(voice.source, AL_GAIN, std::max(0.0f, user->volume));
            if (voice.stream) Feed(voice);
            else alSourcei(voice.source, AL_LOOPING, user->loops);
            // Comes after Feed, which restarts a queue that ran dry; a stream that is silent here
            // has nothing left to play.
            if (user->pausedAt < 0 && !IsPlaying(voice)) Release(*user);   // it has come to its own end
        }
    }
};

// --- sources ---

void SoundSource::Describe(Fields<SoundSource>& f) {
    f("clip", &SoundSource::clip);
    f("volume", &SoundSource::volume).Range(0, 1);
    f("loops", &SoundSource::loops);
}

void SoundSource::OnDisable() { Stop(); }
// Needed besides OnDisable, because Play does not ask whether the component is enabled.
void SoundSource::OnDestroy() { Stop(); }

void SoundSource::Play() {
    if (!clip || !TheMixer().context) return;
    // Resumes where Pause or SetPosition left off; otherwise pausedAt is -1 and this gives 0, so
    // Play on a sounding source starts it over. The old voice fades out while a different one
    // begins.
    const float from = std::max(0.0f, pausedAt);
    SoundDevice::Release(*this);
    Voice* voice = SoundDevice::Take(*this);
    pausedAt = -1;
    if (voice) SoundDevice::Begin(*this, *voice, from);
}

void SoundSource::Stop() {
    SoundDevice::Release(*this);
    pausedAt = -1;
}

void SoundSource::Pause() {
    if (!IsPlaying()) return;
    // Read before Release, which takes away the voice that knows the position. A paused source
    // holds no voice, and Play has to find one again.
    pausedAt = Position();
    SoundDevice::Release(*this);
}

bool SoundSource::IsPlaying() const {
    const Voice* voice = SoundDevice::VoiceOf(*this);
    return voice && voice->clip && SoundDevice::IsPlaying(*voice);
}

float SoundSource::Position() const {
    if (pausedAt >= 0) return pausedAt;
    const Voice* voice = SoundDevice::VoiceOf(*this);
    return voice && voice->clip ? SoundDevice::Position(*voice) : 0;
}

// A sounding source is restarted at the new place; for a silent one the position waits in pausedAt
// for the next Play.
void SoundSource::SetPosition(float seconds) {
    const bool plays = IsPlaying();
    pausedAt = std::max(0.0f, seconds);
    if (plays) Play();
}

SoundClip::~SoundClip() {
    // No voice can be using the buffer now, since each one shares ownership of its clip until
    // Halt. Zero means that the clip was never uploaded.
    if (buffer && TheMixer().context) alDeleteBuffers(1, &buffer);
}

static std::shared_ptr<SoundClip> LoadClip(const ResourceFile& resource) {
    SoundFile file(resource.file);
    if (!file.file) {
        ReportContent(resource.path, 0, std::string("not a sound that can be played: ") + sf_strerror(nullptr));
        return nullptr;
    }
    auto clip = std::make_shared<SoundClip>();
    clip->file = resource.file;
    clip->channels = file.info.channels;
    clip->rate = file.info.samplerate;
    clip->length = static_cast<float>(file.info.frames) / static_cast<float>(file.info.samplerate);
    if (clip->channels > 2) {
        ReportContent(resource.path, 0, "a sound has one or two channels");
        return nullptr;
    }
    if (clip->length > kLongClip || !TheMixer().context) return clip;
    clip->samples = std::make_shared<SoundClip::Samples>();
    // Opens the file anew, because the handle above closes when LoadClip returns. The path is
    // copied for the same reason.
    clip->samples->all = InBackground([path = resource.file] {
        const SoundFile whole(path);
        std::vector<std::int16_t> samples(static_cast<std::size_t>(whole.info.frames * whole.info.channels));
        if (whole.file) sf_readf_short(whole.file, samples.data(), whole.info.frames);
        return samples;
    });
    return clip;
}

// --- the device ---

// For the speakers, on their thread.
static void Render(float* samples, int frames) {
    auto& mixer = TheMixer();
    // Close takes the same lock, so the device cannot vanish during a call, and a call that comes
    // later finds it null and writes silence. Frames are stereo here, hence two values for each.
    const std::lock_guard lock(mixer.ending);
    if (mixer.device && !mixer.silent) mixer.render(mixer.device, samples, frames);
    else std::fill_n(samples, 2 * frames, 0.0f);
}

void Sound::Open(Device kind) {
    Close();
    auto& mixer = TheMixer();
    // Set after Close, which resets it, and before OpenLoopback, which picks the channels by it.
    mixer.kind = kind;
    if (!OpenLoopback(mixer)) Log::Error("OpenAL cannot mix: no sound will run");
    if (mixer.context) alcMakeContextCurrent(mixer.context);
    if (mixer.context && kind == Device::Real) Speakers::Open(Render);
}

void Sound::Close() {
    auto& mixer = TheMixer();
    // Done before locking: Render wants the same lock, so waiting here for the speakers' thread
    // while holding it could block both.
    if (mixer.kind == Device::Real) Speakers::Close();
    const std::lock_guard lock(mixer.ending);
    if (mixer.context) {
        for (Voice& voice : mixer.voices) {
            // Buffers still attached to a source cannot be deleted, so each voice is halted first.
            // Context and device follow only when their sources are gone.
            SoundDevice::Halt(voice);
            alDeleteSources(1, &voice.source);
            if (voice.buffers[0]) alDeleteBuffers(static_cast<ALsizei>(voice.buffers.size()), voice.buffers.data());
        }
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(mixer.context);
    }
    if (mixer.device) alcCloseDevice(mixer.device);
    mixer.device = nullptr;
    mixer.context = nullptr;
    mixer.kind = Device::Rendered;
    mixer.voices.clear();
    mixer.rendered.clear();
    mixer.records = false;
}

void Sound::SetSilent(bool silent) { TheMixer().silent = silent; }

void Sound::Update(double seconds) {
    auto& mixer = TheMixer();
    if (!mixer.context) return;
    SoundDevice::Update(mixer, seconds);
    // Either the speakers draw the samples or the lines below do; doing both would run the sounds
    // too fast.
    if (mixer.kind == Device::Real && Speakers::Ask()) return;
    // Without ears to reach, sounds still run their time: the samples are made and dropped.
    mixer.owed += std::min(seconds, 1.0) * kRate;   // after a long absence nobody waits for what would have been heard
    // Only whole samples can be rendered: of 800.4 owed, 800 are made now and 0.4 is carried to
    // the next frame, so no time is lost over many frames.
    const auto count = static_cast<std::size_t>(mixer.owed);
    mixer.owed -= static_cast<double>(count);
    mixer.scratch.resize(count * (mixer.kind == Device::Real ? 2 : 1));
    {
        const std::lock_guard lock(mixer.ending);   // the speakers may come back at this moment
        mixer.render(mixer.device, mixer.scratch.data(), static_cast<ALCsizei>(count));
    }
    if (mixer.records) mixer.rendered.insert(mixer.rendered.end(), mixer.scratch.begin(), mixer.scratch.end());
}

void Sound::SetMasterVolume(float volume) {
    // The gain belongs to the context: without one the call has no effect, and a newly opened
    // context starts at full volume.
    if (TheMixer().context) alListenerf(AL_GAIN, std::max(0.0f, volume));
}
std::vector<float> Sound::TakeRendered() {
    // Recording starts with the first call, which therefore returns nothing; each later one
    // returns what Sound::Update has rendered since the call before. Close switches it off again.
    TheMixer().records = true;
    return std::exchange(TheMixer().rendered, {});
}

void RegisterSound() {
    ComponentType::Register<SoundSource>();
    Resources::AddLoader<SoundClip>({".ogg", ".wav", ".flac"}, LoadClip);
    AddPass(Pass::Render, [] { Sound::Update(Clock::UnscaledDelta()); });
}

}   // namespace engine
