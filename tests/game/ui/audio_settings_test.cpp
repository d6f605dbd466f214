/*
 * Runs the sound settings panel and the shipped pressable blocks against a live AudioManager. The
 * fixture opens a rendered sound device and creates the manager; the tests then build widgets from
 * markup, press them and read the outcome back from the manager. Slider, button and volume are
 * compared in both directions, since a change to one has to show in the others.
 */
#include "engine/base/files.h"
#include "engine/canvas/toggle.h"
#include "engine/store/settings.h"
#include "game/core/audio_manager.h"
#include "game/ui/widgets/audio_ui_controller.h"
#include "tests/game/ui/screens_stage.h"

using namespace korvanta;

class AudioSettingsTest : public ScreensTest {
protected:
    AudioSettingsTest() {
        SetDataFolder(folder / "data");
        Sound::Open(Sound::Device::Rendered);
        UseShippedContent();
        Object& owner = Object::Create("Audio");
        owner.Add<SoundListGame>();
        owner.Add<AudioManager>();
        Frames();
    }
    void TearDown() override {
        // The base class goes first, while sound and settings are still open for whatever it takes
        // down.
        ScreensTest::TearDown();
        Sound::Close();
        Settings::Close();
    }
};

TEST_F(AudioSettingsTest, SwitchesAndSlidersFollowEachOther) {
    AudioManager& audio = *AudioManager::Instance();
    // The first click below has to switch music off, so music must be on whatever state the
    // manager starts in.
    if (!audio.IsMusicOn()) audio.ToggleMusic();
    audio.SetMusicVolume(0.8f, false);
    auto& settings = *Make(
                          "<Object><AudioUIController toggleMusicButton='@m' musicSlider='@ms' musicOffGO='@mo' toggleSoundButton='@s' "
                          "soundSlider='@ss' soundOffGO='@so'/>"
                          "<Object><Button id='m'/></Object><Object><Slider id='ms'/></Object><Object id='mo'/>"
                          "<Object><Button id='s'/></Object><Object><Slider id='ss'/></Object><Object id='so'/></Object>")
                          .Get<AudioUIController>();
    EXPECT_FLOAT_EQ(settings.musicSlider->Value(), 0.8f);
    settings.musicSlider->SetValue(0.4f);
    EXPECT_FLOAT_EQ(audio.GetMusicVolume(), 0.4f);
    settings.toggleMusicButton->Click();
    // From here slider and volume differ: the slider rests at 0.4 while the manager reports 0, and
    // the second click brings the volume back to 0.4.
    EXPECT_TRUE(!audio.IsMusicOn() && settings.musicOffGO->IsActive() && !settings.musicSlider->IsInteractable());
    EXPECT_FLOAT_EQ(settings.musicSlider->Value(), 0.4f) << "where it was when music was on";
    EXPECT_EQ(audio.GetMusicVolume(), 0);
    settings.toggleMusicButton->Click();
    EXPECT_FLOAT_EQ(audio.GetMusicVolume(), 0.4f);
    EXPECT_FALSE(settings.musicOffGO->IsActive());
}

TEST_F(AudioSettingsTest, WhateverIsPressedIsHeard) {
    AudioManager& audio = *AudioManager::Instance();
    Make("<Object tag='MainCamera'><Camera/></Object>");
    for (const std::string block : {"Button", "ButtonBack", "Tile", "DockItem", "Counter", "Tab", "Switch", "CheckBox"}) {
        Object& made = *Make("<Object><Use template='Kit/" + block + "'/></Object>").Children()[0];
        // A block has to carry a Button or a Toggle, as the second lookup is used without a null
        // check.
        if (auto* button = made.Get<Button>()) button->Click();
        else made.Get<Toggle>()->Turn();
        EXPECT_TRUE(audio.IsPlayingSound(SndId::UiClick) || audio.IsPlayingSound(SndId::UiClose)) << block;
        // Without this, a sound still playing from one block could satisfy the check for the next.
        audio.StopAllSounds();
    }
}
