#pragma once
#include <array>
#include <string_view>
#include <vector>

#include "engine/base/maths.h"
#include "engine/sound/sound.h"
#include "game/core/singleton.h"
#include "game/core/sound_table.h"

namespace korvanta {

using SoundManagerCallback = Callback<>;

// Plays every sound of the game: one music, and effects on sixteen channels. Fades run in real time, also while the
// match is paused; one ends in a frame.
class AudioManager final : public SceneSingleton<AudioManager> {
public:
    static constexpr int Channels = 16;

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override;

    // Effects: the channel they play on, -1 when nothing plays.
    int PlaySound(SndId id) { return PlaySound(static_cast<int>(id)); }
    int PlaySound(int sndId);
    int PlaySound(Vec3 position, int sndId);
    int PlaySound(std::string_view sndName);
    void PlaySoundFadeIn(std::string_view sndName, float fadeInTime, SoundManagerCallback cbfn = {});
    void PlaySoundFadeIn(int sndId, float fadeInTime, SoundManagerCallback cbfn = {});
    bool IsPlayingSound(SndId id);
    void StopSound(int channelIdx);   // any number may be given; -1 stops nothing
    void FadeOutSound(int channelIdx, float inSecs, SoundManagerCallback cbfn = {});
    SoundSource* GetChannelById(int id);

    void PlayMusic(int sndID, bool fadeOutCurrent);
    void PlayMusic(std::string_view sndName, bool fadeOutCurrent);
    void PlayMusic(SoundProp* sp, bool fadeOutCurrent);
    void PlayMusicAfterFadeOut();
    void PlayMusicFadeIn(std::string_view sndName, float fadeInTime, SoundManagerCallback cbfn = {});
    void PlayMusicFadeIn(int sndId, float fadeInTime, SoundManagerCallback cbfn = {});
    void FadeOutMusic(float inSecs, SoundManagerCallback cbfn = {});
    void StopMusic();
    bool IsMusicPlaying();

    void StopAllSounds();
    void FadeOutAll(float inSecs, SoundManagerCallback cbfn = {});
    void PauseMusic(bool pauseThem);
    void PauseAll(bool pauseThem);

    void SetMasterVolume(float volume, bool save);
    void SetSoundVolume(float volume, bool save);
    void SetMusicVolume(float volume, bool save);
    float GetMasterVolume() const { return SoundConfigParams::masterVolume; }
    float GetSoundVolume() const { return SoundConfigParams::soundVolume; }
    float GetPreviousSoundVolume() const { return SoundConfigParams::previousSoundVolume; }
    float GetMusicVolume() const { return SoundConfigParams::musicVolume; }
    float GetPreviousMusicVolume() const { return SoundConfigParams::previousMusicVolume; }
    bool IsMusicOn() const { return SoundConfigParams::musicOn; }
    bool IsSoundOn() const { return SoundConfigParams::soundOn; }
    bool ToggleMusic();   // answers whether it is on now
    bool ToggleSound();

    SoundProp* GetSoundProp(int sndId);
    SoundProp* GetSoundPropByName(std::string_view sndName);
    void GetSoundList();

    static inline Event<> callbackOnInitialized;   // once in the process

private:
    struct FadeAudioSource {
        Ref<SoundSource> audioSrc;
        float initialVolume, targetVolume, fadeInSecs;
        SoundManagerCallback fnCb;
        bool fadesOut = false;
        double initialTime = 0;
    };
    void AddFade(FadeAudioSource fade);
    static void SetLevel(SoundSource& source, float level);   // at once, or as the end of the fade that brings it in
    void RunFades();
    void EndFadesNow();
    int GetChannelIdx(const SoundProp& sp);
    static int FindBegun(const SoundProp& sound);
    void PlayThisSoundOnSource(SoundSource& source, SoundProp& sound, Vec3 position);
    void StartMusic(float volume);
    void MoveToCamera();
    float SoundLevel(const SoundProp& sound) const;
    float MusicLevel();
    void RefreshSoundVolume();
    void RefreshMusicVolume();
    SoundProp* SoundOn(const SoundSource& source);
    SoundProp* CurrentMusic();

    // One for the process: a second manager object goes on where the first stopped.
    static inline std::array<Ref<SoundSource>, Channels> fxASList;
    static inline Ref<SoundSource> musicAS, musicIntroAS;
    static inline std::vector<Ref<SoundList>> soundASList;
    static inline Event<> fadeOutAllSoundsCallback;
    static inline std::vector<FadeAudioSource> asFades;   // oldest first
    static inline int currentMusicId = -1;                // its table may end before the manager does
    static inline bool fadingAllSounds = false, playingIntro = false, initialized = false;
};

// Silent without a manager.
inline void PlaySound(SndId id) {
    if (auto* audio = AudioManager::IfAny()) audio->PlaySound(id);
}
inline void PlaySound(std::string_view name) {
    if (auto* audio = AudioManager::IfAny(); audio && !name.empty()) audio->PlaySound(name);
}

}   // namespace korvanta
