/*
 * Plays music and effects through sources that all sit on the manager's own object, so that moving
 * it moves them together. A sound is looked up by id or name in the sound lists; an effect then
 * gets a channel, while music has a source to itself. Volumes are products of the configured
 * levels and the sound's own. Gradual changes wait in asFades, which OnFrame moves on and whose
 * callbacks start what comes next. The state is static, but the sources are made anew in OnCreate,
 * which has to run before the rest.
 */
#include "game/core/audio_manager.h"

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/sound/sound.h"

namespace korvanta {

// --- life ---

void AudioManager::OnCreate() {
    SceneSingleton::OnCreate();
    // Replaces the references that an earlier manager left in the static fields.
    musicAS = Owner().Add<SoundSource>();
    musicIntroAS = Owner().Add<SoundSource>();
    for (auto& channel : fxASList) channel = Owner().Add<SoundSource>();
    GetSoundList();
}

void AudioManager::OnStart() {
    SoundConfigParams::Load();
    musicAS->volume = musicIntroAS->volume = SoundConfigParams::musicVolume * SoundConfigParams::masterVolume;
    fadingAllSounds = false;
    // The flag outlives the manager, so a later start sets the volumes again but does not call
    // back twice.
    if (std::exchange(initialized, true)) return;
    callbackOnInitialized();
}

void AudioManager::OnDisable() { StopAllSounds(); }

void AudioManager::OnFrame() {
    if (playingIntro && !musicIntroAS->IsPlaying()) {
        playingIntro = false;
        musicAS->Play();
    }
    // Looks again in each frame as long as no list has been found.
    if (soundASList.empty()) GetSoundList();
    MoveToCamera();
    RunFades();
}

void AudioManager::GetSoundList() {
    const auto lists = Owner().GetAll<SoundList>();
    if (lists.empty()) Log::Error("SoundManager. No sound lists found!");
    soundASList.assign(lists.size(), nullptr);
    // A list's number is its slot, and the slots give the order of every search. Slots that no
    // list takes stay null, which the searches test for.
    for (SoundList* list : lists)
        if (list->GetFirstIdNum() < static_cast<int>(lists.size())) soundASList[list->GetFirstIdNum()] = list;
}

SoundProp* AudioManager::GetSoundProp(int sndId) {
    if (soundASList.empty()) GetSoundList();
    for (const auto& list : soundASList)
        if (SoundProp* sound = list ? list->GetSoundPropById(sndId) : nullptr) return sound;
    return nullptr;
}

SoundProp* AudioManager::GetSoundPropByName(std::string_view sndName) {
    if (soundASList.empty()) GetSoundList();
    for (const auto& list : soundASList)
        if (SoundProp* sound = list ? list->GetSoundPropByName(sndName) : nullptr) return sound;
    return nullptr;
}

// Looked up anew at each call, by id; -1 means that no music was chosen yet.
SoundProp* AudioManager::CurrentMusic() { return currentMusicId < 0 ? nullptr : GetSoundProp(currentMusicId); }
// A source knows only its clip, so the sound is found by the clip's name: the two names have to be
// equal. Otherwise the channel counts as playing nothing known, and neither priorities nor volume
// changes reach it.
SoundProp* AudioManager::SoundOn(const SoundSource& source) { return source.clip ? GetSoundPropByName(source.clip->Name()) : nullptr; }

void AudioManager::MoveToCamera() {
    if (const Camera* camera = Camera::Main()) Owner().SetPosition(camera->Owner().Position());
}

// --- effects ---

int AudioManager::GetChannelIdx(const SoundProp& sp) {
    // A free channel comes first. Channel 0 is left out here.
    for (int i = 1; i < Channels; ++i)
        if (!GetChannelById(i)->clip || !GetChannelById(i)->IsPlaying()) return i;
    // None is free: the first channel with a less important sound is taken, not the least
    // important one. For a sound of priority 5, channels at 5, 4 and 3 give up the one at 4.
    for (int i = 0; i < Channels; ++i) {
        const SoundProp* playing = SoundOn(*GetChannelById(i));
        if (!playing || playing->priority >= sp.priority) continue;
        Log::Warning("SoundManager. Returning a used channel");
        return i;
    }
    // Then an equal one gives way. When all that play are more important, the answer is -1 and the
    // new sound is dropped.
    for (int i = 0; i < Channels; ++i)
        if (const SoundProp* playing = SoundOn(*GetChannelById(i)); playing && playing->priority == sp.priority) return i;
    return -1;
}

// The channel on which the same sound has just begun: another one would not be heard, only make it louder.
int AudioManager::FindBegun(const SoundProp& sound) {
    constexpr float kAtOnce = 0.045f;   // seconds
    for (int i = 1; i < Channels; ++i)
        if (const auto& source = fxASList[i]; source->clip == sound.audioClip && source->IsPlaying() && source->Position() < kAtOnce)
            return i;
    return -1;
}

// Neighbours lie far apart. Not drawn: the match alone draws from its chance.
static float NextPitch(float sway) {
    // With a sway of 0.1 the pitches run 1, 1.07, 0.94, 1.03, 0.9, 1.1, 0.97 and then over again.
    // All sounds share the counter; a sway of 0 leaves the pitch at 1.
    static constexpr std::array kSteps{0.0f, 0.7f, -0.6f, 0.3f, -1.0f, 1.0f, -0.3f};
    static std::size_t next = 0;
    return 1 + sway * kSteps[next++ % kSteps.size()];
}

int AudioManager::PlaySound(int sndId) {
    const Camera* camera = Camera::Main();
    return PlaySound(camera ? camera->Owner().Position() : Vec3(0), sndId);
}

int AudioManager::PlaySound(Vec3 position, int sndId) {
    // OnCreate fills all channels together, so the first one tells whether there are any.
    if (!fxASList[0]) return -1;
    SoundProp* sound = GetSoundProp(sndId);
    if (!sound) {
        Log::Warning("SoundManager. Cannot find the sound id {0} in the list of sounds", sndId);
        return -1;
    }
    if (sound->type != SndType::SndFX) {
        Log::Warning("SoundManager. Trying to play a sound that is not a FX ({0})", sound->name);
        return -1;
    }
    // The caller gets a channel that an earlier call got too: stopping it stops the sound for
    // both.
    if (const int begun = FindBegun(*sound); begun >= 0) return begun;
    const int channel = GetChannelIdx(*sound);
    if (channel < 0) Log::Warning("SoundManager. All audiosource are busy. Cannot play sound {0}", sound->name);
    else PlayThisSoundOnSource(*GetChannelById(channel), *sound, position);
    return channel;
}

// Needs a main camera, while the same sound asked for by id plays at the origin without one.
int AudioManager::PlaySound(std::string_view sndName) {
    if (!Camera::Main()) return -1;
    if (const SoundProp* sound = GetSoundPropByName(sndName)) return PlaySound(sound->id);
    Log::Warning("SoundManager. Cannot find the sound {0} in the list of sounds", sndName);
    return -1;
}

void AudioManager::PlayThisSoundOnSource(SoundSource& source, SoundProp& sound, Vec3 position) {
    source.Stop();
    source.clip = sound.audioClip;
    source.loops = sound.loop;
    source.volume = SoundLevel(sound);
    source.pitch = NextPitch(sound.sway);
    Owner().SetPosition(position);
    source.Play();
}

void AudioManager::PlaySoundFadeIn(std::string_view sndName, float fadeInTime, SoundManagerCallback cbfn) {
    if (const SoundProp* sound = GetSoundPropByName(sndName)) PlaySoundFadeIn(sound->id, fadeInTime, std::move(cbfn));
    else Log::Warning("SoundManager. Cannot find sound name: {0}", sndName);
}

// The callback runs when the fade ends; without a sound or a free channel it is never called. The
// source starts at volume 0, and RunFades brings it up to SoundLevel.
void AudioManager::PlaySoundFadeIn(int sndId, float fadeInTime, SoundManagerCallback cbfn) {
    SoundProp* sound = GetSoundProp(sndId);
    const int channel = sound ? GetChannelIdx(*sound) : -1;
    if (channel < 0) return;
    SoundSource& source = *GetChannelById(channel);
    source.Stop();
    source.clip = sound->audioClip;
    source.loops = sound->loop;
    source.volume = 0;
    source.pitch = NextPitch(sound->sway);
    MoveToCamera();
    source.Play();
    AddFade({&source, 0, SoundLevel(*sound), fadeInTime, std::move(cbfn)});
}

bool AudioManager::IsPlayingSound(SndId id) {
    const SoundProp* sound = GetSoundProp(static_cast<int>(id));
    for (int i = 1; sound && i < Channels; ++i) {
        const SoundSource* source = GetChannelById(i);
        if (source && source->clip && source->IsPlaying() && source->clip->Name() == sound->name) return true;
    }
    return false;
}

void AudioManager::StopSound(int channelIdx) {
    // The range is tested first, since GetChannelById indexes the array without a test.
    if (channelIdx >= 0 && channelIdx < Channels && GetChannelById(channelIdx) && GetChannelById(channelIdx)->clip)
        GetChannelById(channelIdx)->Stop();
}

SoundSource* AudioManager::GetChannelById(int id) { return fxASList[id].Get(); }

// Expects a channel from 0 to 15. The fade only lowers the volume, stopping the source is not part
// of it. The last argument marks it as fading out, so that SetLevel leaves its target at 0.
void AudioManager::FadeOutSound(int channelIdx, float inSecs, SoundManagerCallback cbfn) {
    SoundSource* source = GetChannelById(channelIdx);
    AddFade({source, source->volume, 0, inSecs, std::move(cbfn), true});
}

// --- music ---

void AudioManager::PlayMusic(int sndID, bool fadeOutCurrent) { PlayMusic(GetSoundProp(sndID), fadeOutCurrent); }
void AudioManager::PlayMusic(std::string_view sndName, bool fadeOutCurrent) { PlayMusic(GetSoundPropByName(sndName), fadeOutCurrent); }

void AudioManager::PlayMusic(SoundProp* sp, bool fadeOutCurrent) {
    if (!sp) return;
    // Set before the fade, because PlayMusicAfterFadeOut takes no argument: it starts whatever
    // this id names a second later.
    currentMusicId = sp->id;
    if (fadeOutCurrent && musicAS->IsPlaying()) FadeOutMusic(1, {this, &AudioManager::PlayMusicAfterFadeOut});
    else PlayMusicAfterFadeOut();
}

void AudioManager::StartMusic(float volume) {
    const SoundProp* music = CurrentMusic();
    if (!music) return;
    MoveToCamera();
    musicAS->Stop();
    musicAS->clip = music->audioClip;
    musicAS->loops = music->loop;
    musicAS->volume = volume;
    musicAS->Play();
}

void AudioManager::PlayMusicAfterFadeOut() { StartMusic(MusicLevel()); }

void AudioManager::PlayMusicFadeIn(std::string_view sndName, float fadeInTime, SoundManagerCallback cbfn) {
    if (const SoundProp* sound = GetSoundPropByName(sndName)) PlayMusicFadeIn(sound->id, fadeInTime, std::move(cbfn));
    else Log::Warning("SoundManager. Cannot find sound name: {0}", sndName);
}

void AudioManager::PlayMusicFadeIn(int sndId, float fadeInTime, SoundManagerCallback cbfn) {
    SoundProp* sound = GetSoundProp(sndId);
    if (!sound) return;
    // Has to come first: StartMusic and MusicLevel both find the music through this id.
    currentMusicId = sndId;
    StartMusic(0);
    AddFade({musicAS, 0, MusicLevel(), fadeInTime, std::move(cbfn)});
}

void AudioManager::FadeOutMusic(float inSecs, SoundManagerCallback cbfn) {
    const Ref<SoundSource> source = playingIntro ? musicIntroAS : musicAS;
    AddFade({source, source->volume, 0, inSecs, std::move(cbfn), true});
}

void AudioManager::StopMusic() {
    playingIntro = false;
    musicAS->Stop();
    musicIntroAS->Stop();
}

bool AudioManager::IsMusicPlaying() { return musicAS && musicAS->IsPlaying(); }

// --- everything ---

void AudioManager::StopAllSounds() {
    if (musicAS) musicAS->Stop();
    if (musicIntroAS) musicIntroAS->Stop();
    for (const auto& channel : fxASList)
        if (channel) channel->Stop();
    // Their callbacks are dropped with them. Those given to FadeOutAll are kept elsewhere and
    // still run from RunFades while fadingAllSounds is set.
    asFades.clear();
}

void AudioManager::FadeOutAll(float inSecs, SoundManagerCallback cbfn) {
    // Leaves one fade to a source: a fade in that stood at 0.2 on its way to 0.8 jumps to 0.8 and
    // falls from there.
    EndFadesNow();
    FadeOutMusic(inSecs);
    for (int i = 0; i < Channels; ++i)
        if (GetChannelById(i)->IsPlaying()) FadeOutSound(i, inSecs);
    fadingAllSounds = true;
    // Held apart from the single fades, since it waits for the last of them. Callbacks of several
    // calls add up.
    if (cbfn) fadeOutAllSoundsCallback.Add(std::move(cbfn));
}

// What was not paused goes on: played again it would begin anew.
static void Resume(SoundSource& source) {
    if (!source.IsPlaying()) source.Play();
}

void AudioManager::PauseMusic(bool pauseThem) {
    if (pauseThem) {
        musicAS->Pause();
        musicIntroAS->Pause();
    } else if (musicIntroAS->Position() > 0) {
        Resume(*musicIntroAS);
    } else if (musicAS->Position() > 0) {
        Resume(*musicAS);
    }
}

void AudioManager::PauseAll(bool pauseThem) {
    PauseMusic(pauseThem);
    for (const auto& channel : fxASList) {
        // A position above 0 tells a channel that had begun from one with nothing to go on with.
        if (pauseThem) channel->Pause();
        else if (channel->Position() > 0) Resume(*channel);
    }
    // Fades follow the real clock and would run on during the pause, so they are brought to their
    // end volumes at once, without their callbacks.
    if (pauseThem) EndFadesNow();
}

// --- fades ---

void AudioManager::AddFade(FadeAudioSource fade) {
    fade.initialTime = Clock::RealNow();
    asFades.push_back(std::move(fade));
}

void AudioManager::EndFadesNow() {
    for (const FadeAudioSource& fade : asFades)
        if (fade.audioSrc) fade.audioSrc->volume = fade.targetVolume;
    asFades.clear();
}

// Volumes move in a straight line: from 0 to 0.8 in 2 seconds, 0.5 seconds give 0.2. A fade of 0
// seconds ends at once and never reaches the division. Only one fade ends in a frame.
void AudioManager::RunFades() {
    for (std::size_t i = 0; i < asFades.size(); ++i) {
        const FadeAudioSource& fade = asFades[i];
        const auto accumTime = static_cast<float>(Clock::RealNow() - fade.initialTime);
        if (accumTime < fade.fadeInSecs) {
            if (fade.audioSrc)
                fade.audioSrc->volume = (fade.targetVolume - fade.initialVolume) * (accumTime / fade.fadeInSecs) + fade.initialVolume;
            continue;
        }
        if (fade.audioSrc) fade.audioSrc->volume = fade.targetVolume;
        // Copied, and the entry erased, before the call: the callback may add or clear fades,
        // after which the reference and the index mean nothing.
        const SoundManagerCallback done = fade.fnCb;
        asFades.erase(asFades.begin() + static_cast<std::ptrdiff_t>(i));
        done();
        return;   // what it started or stopped counts from the next frame on
    }
    // Emptied before it runs, so that each callback runs once and may itself call FadeOutAll.
    if (fadingAllSounds && asFades.empty()) std::exchange(fadeOutAllSoundsCallback, {})();
}

// --- volumes ---

float AudioManager::SoundLevel(const SoundProp& sound) const {
    // The sound's own volume is in percent: 50, with levels of 0.8 and 0.5, gives 0.2.
    return SoundConfigParams::soundVolume * SoundConfigParams::masterVolume * static_cast<float>(sound.volume) / 100;
}

float AudioManager::MusicLevel() {
    const SoundProp* music = CurrentMusic();
    const float own = music ? static_cast<float>(music->volume) / 100 : 1;
    return SoundConfigParams::musicVolume * SoundConfigParams::masterVolume * own;
}

// Setting the volume of a fading source would last only until the next RunFades. So a fade in gets
// a new target instead, say 0.4 for 0.8, and a fade out goes on to silence untouched.
void AudioManager::SetLevel(SoundSource& source, float level) {
    bool fades = false;
    for (FadeAudioSource& fade : asFades) {
        if (!(fade.audioSrc == &source)) continue;
        fades = true;
        if (!fade.fadesOut) fade.targetVolume = level;
    }
    if (!fades) source.volume = level;
}

void AudioManager::RefreshSoundVolume() {
    for (const auto& channel : fxASList)
        if (const SoundProp* sound = channel ? SoundOn(*channel) : nullptr) SetLevel(*channel, SoundLevel(*sound));
}

void AudioManager::RefreshMusicVolume() {
    for (const auto& source : {musicAS, musicIntroAS}) SetLevel(*source, MusicLevel());
}

// The master level is a factor in both SoundLevel and MusicLevel, so both kinds are refreshed.
void AudioManager::SetMasterVolume(float volume, bool save) {
    SoundConfigParams::masterVolume = volume;
    RefreshSoundVolume();
    RefreshMusicVolume();
    if (save) SoundConfigParams::Save();
}

void AudioManager::SetSoundVolume(float volume, bool save) {
    SoundConfigParams::soundVolume = volume;
    RefreshSoundVolume();
    if (save) SoundConfigParams::Save();
}

void AudioManager::SetMusicVolume(float volume, bool save) {
    SoundConfigParams::musicVolume = volume;
    RefreshMusicVolume();
    if (save) SoundConfigParams::Save();
}

bool AudioManager::ToggleMusic() {
    using Config = SoundConfigParams;
    Config::musicOn = !Config::musicOn;
    // Kept before SetMusicVolume overwrites it with 0: music at 0.6 goes to 0 and comes back at
    // 0.6.
    if (!Config::musicOn) Config::previousMusicVolume = Config::musicVolume;
    SetMusicVolume(Config::musicOn ? Config::previousMusicVolume : 0, true);
    return Config::musicOn;
}

// Works as ToggleMusic does, on fields of its own, so music and effects are switched apart.
bool AudioManager::ToggleSound() {
    using Config = SoundConfigParams;
    Config::soundOn = !Config::soundOn;
    if (!Config::soundOn) Config::previousSoundVolume = Config::soundVolume;
    SetSoundVolume(Config::soundOn ? Config::previousSoundVolume : 0, true);
    return Config::soundOn;
}

}   // namespace korvanta
