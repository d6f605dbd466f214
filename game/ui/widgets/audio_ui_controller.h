#pragma once
#include "engine/canvas/button.h"
#include "engine/canvas/slider.h"
#include "game/core/engine.h"

namespace korvanta {

class AudioManager;

// The sound settings: on, off and how loud, for music and for sounds. The screen that shows them saves them.
class AudioUIController final : public Component {
public:
    static void Describe(Fields<AudioUIController>& f);
    void OnCreate() override;

    Ref<Button> toggleMusicButton;
    Ref<Slider> musicSlider;
    Ref<Object> musicOffGO;
    Ref<Button> toggleSoundButton;
    Ref<Slider> soundSlider;
    Ref<Object> soundOffGO;

    void RefreshMusicUI(bool active);
    void RefreshSoundUI(bool active);
    void ToggleMusic();
    void ToggleSound();
    void MusicVolumeChange(float value);
    void SoundVolumeChange(float value);

private:
    Ref<AudioManager> audioManager;
};

}   // namespace korvanta
