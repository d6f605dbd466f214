/*
 * Ties two buttons and two sliders to the audio manager, which holds the real state. A click flips
 * that state, and the manager's answer redraws the row; a moved slider passes its value on only
 * while its kind of audio is on.
 */
#include "game/ui/widgets/audio_ui_controller.h"

#include "engine/canvas/canvas.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"

namespace korvanta {

void AudioUIController::Describe(Fields<AudioUIController>& f) {
    f("toggleMusicButton", &AudioUIController::toggleMusicButton).Required();
    f("musicSlider", &AudioUIController::musicSlider).Required();
    f("musicOffGO", &AudioUIController::musicOffGO).Required();
    f("toggleSoundButton", &AudioUIController::toggleSoundButton).Required();
    f("soundSlider", &AudioUIController::soundSlider).Required();
    f("soundOffGO", &AudioUIController::soundOffGO).Required();
}

void AudioUIController::OnCreate() {
    audioManager = AudioManager::Instance();
    toggleMusicButton->onClick.Add(this, &AudioUIController::ToggleMusic);
    musicSlider->onValueChanged.Add(this, &AudioUIController::MusicVolumeChange);
    toggleSoundButton->onClick.Add(this, &AudioUIController::ToggleSound);
    soundSlider->onValueChanged.Add(this, &AudioUIController::SoundVolumeChange);
    // The handlers wait for the player, so the first look has to be drawn here from the manager's
    // state.
    RefreshMusicUI(audioManager->IsMusicOn());
    RefreshSoundUI(audioManager->IsSoundOn());
}

// An adjustable slider is fully opaque; a locked one stays visible at half strength. The group
// that dims it is added where the object has none.
static void Switch(const Ref<Slider>& slider, bool on) {
    slider->SetInteractable(on);
    slider->Owner().GetOrAdd<CanvasGroup>().alpha = on ? 1 : 0.5f;
}

void AudioUIController::RefreshMusicUI(bool active) {
    musicOffGO->SetActive(!active);
    Switch(musicSlider, active);
    // While music is off, the slider shows the previous volume instead of the current one. It is
    // set quietly because this is no change by the player.
    musicSlider->SetQuietly(active ? audioManager->GetMusicVolume() : audioManager->GetPreviousMusicVolume());
}

void AudioUIController::RefreshSoundUI(bool active) {
    soundOffGO->SetActive(!active);
    Switch(soundSlider, active);
    soundSlider->SetQuietly(active ? audioManager->GetSoundVolume() : audioManager->GetPreviousSoundVolume());
}

void AudioUIController::ToggleMusic() { RefreshMusicUI(audioManager->ToggleMusic()); }
void AudioUIController::ToggleSound() { RefreshSoundUI(audioManager->ToggleSound()); }

void AudioUIController::MusicVolumeChange(float value) {
    // A value that arrives while music is off is dropped, so it cannot replace the manager's
    // volume.
    if (audioManager->IsMusicOn()) audioManager->SetMusicVolume(value, false);
}

void AudioUIController::SoundVolumeChange(float value) {
    if (audioManager->IsSoundOn()) audioManager->SetSoundVolume(value, false);
}

}   // namespace korvanta
