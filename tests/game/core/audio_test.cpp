/*
 * Checks the audio manager against the shipped content: that the sounds it knows have clips, that
 * sound names used in templates exist, and how channels, fades and volume settings behave. The
 * fixture opens a rendered sound device, puts the sound list and then the manager on one object,
 * and runs two frames before a test body starts. Most tests then step time by hand with Frames or
 * Seconds and read channel numbers, volumes or the log. Sound and settings are global state, so
 * they are closed again after each fixture test.
 */
#include "game/core/audio_manager.h"

#include "engine/base/clock.h"
#include "engine/base/enums.h"
#include "engine/base/files.h"
#include "engine/render/camera.h"
#include "engine/scene/scenes.h"
#include "engine/store/settings.h"
#include "tests/support/engine_test.h"

using namespace korvanta;

class AudioTest : public EngineTest {
protected:
    AudioTest() {
        SetDataFolder(folder / "data");
        UseShippedContent();
        Sound::Open(Sound::Device::Rendered);
        Object& owner = Object::Create("Audio");
        owner.Add<SoundListGame>();
        audio = owner.Add<AudioManager>();
        Frames(2);
    }
    void TearDown() override {
        EngineTest::TearDown();
        Sound::Close();
        Settings::Close();
    }
    Ref<AudioManager> audio;
};

TEST_F(AudioTest, EverySoundOfTheTableHasItsClip) {
    int id = 0;
    // Ids are walked from 0 until the first one without an enum name, so they must be contiguous
    // for the walk to reach them all.
    for (; !EnumName(static_cast<SndId>(id)).empty(); ++id) {
        const SoundProp* sound = audio->GetSoundProp(id);
        ASSERT_NE(sound, nullptr) << id;
        EXPECT_NE(sound->audioClip, nullptr) << "there is no file content/Audio/Sound/" << sound->name << ".ogg";
        // The pointers must match, so two rows that shared one name would fail here.
        EXPECT_EQ(audio->GetSoundPropByName(sound->name), sound);
    }
    EXPECT_EQ(audio->GetSoundProp(1000), nullptr);
}

using SoundContent = AudioTest;

TEST_F(SoundContent, HasWhateverAButtonAsksFor) {
    const std::string_view mark = "soundClip=\"";
    for (const auto& file : std::filesystem::recursive_directory_iterator(Resources::Root())) {
        if (file.path().extension() != ".xml") continue;
        const std::string text = ReadFile(file.path()).value_or("");
        for (auto at = text.find(mark); at != text.npos; at = text.find(mark, at)) {
            // Stepping past the mark puts the position on the name and keeps the next search from
            // finding the same mark. For soundClip="uiClick" it moves 11 characters, and the
            // closing quote is then 7 further on.
            at += mark.size();
            const std::string name = text.substr(at, text.find('"', at) - at);
            EXPECT_TRUE(name.empty() || audio->GetSoundPropByName(name)) << file.path() << " asks for " << name;
        }
    }
}

TEST_F(EngineTest, ASoundThatOnlyDataNamesIsPlayed) {
    std::filesystem::create_directories(folder / "content/Audio/Sound");
    std::filesystem::copy_file(kShippedContent / "Audio/Sound/uiClick.ogg", folder / "content/Audio/Sound/uiTea.ogg");
    Sound::Open(Sound::Device::Rendered);
    Object& owner = Object::Create("Audio");
    owner.Add<SoundListGame>();
    // Playing by name gives -1 without a camera, so this test has to make one.
    Make("<Object tag='MainCamera'><Camera/></Object>");
    AudioManager& audio = owner.Add<AudioManager>();
    Frames(2);
    EXPECT_GE(audio.PlaySound("uiTea"), 0);
    Sound::Close();
}

TEST_F(AudioTest, ChannelsAreTakenByTheirRule) {
    EXPECT_EQ(audio->PlaySound(SndId::Rainloop), 1);
    EXPECT_EQ(audio->PlaySound(SndId::Rainloop), 1) << "twice at once is only louder";
    for (int channel = 2; channel < AudioManager::Channels; ++channel) {
        // A repeat in the same frame shares channel 1. A few frames later the same sound counts as
        // a new one and takes the next free channel.
        Frames(4);
        EXPECT_EQ(audio->PlaySound(SndId::Rainloop), channel);
    }
    EXPECT_EQ(audio->PlaySound(SndId::Goal), 1) << "all are busy with sounds of the same weight";
    // The lookup hands out the row itself, so this write changes the priority of the goal sound
    // now on channel 1.
    audio->GetSoundPropByName("goal")->priority = 0;
    EXPECT_EQ(audio->PlaySound(SndId::WhistleLong), 1);
    ExpectLogged("SoundManager. Returning a used channel");
    EXPECT_EQ(audio->PlaySound(static_cast<int>(SndId::MusicMainMenu)), -1);
    ExpectLogged("SoundManager. Trying to play a sound that is not a FX (musicMainMenu)");
    EXPECT_EQ(audio->PlaySound("goal"), -1) << "a sound by name needs a camera, and says nothing";
    // A refused play returns -1, and a caller may hand that straight to StopSound.
    audio->StopSound(-1);
}

TEST_F(AudioTest, FadesRunWhileTheGameIsPausedAndEndOneAFrame) {
    Clock::SetScale(0);
    std::string ended;
    audio->PlaySoundFadeIn(static_cast<int>(SndId::Rainloop), 0.5f, [&] { ended += "a"; });
    audio->PlaySoundFadeIn(static_cast<int>(SndId::Rainloop), 0.5f, [&] { ended += "b"; });
    Seconds(0.25);
    EXPECT_NEAR(audio->GetChannelById(1)->volume, 0.5f, 0.05f);
    // At 0.45 of 0.5 seconds both fades are still running. The loop then steps frame by frame, to
    // stop on the very frame in which the first one ends.
    Seconds(0.2);
    while (ended.empty()) Frames();
    EXPECT_EQ(ended, "a");
    Frames();
    EXPECT_EQ(ended, "ab");
    int all = 0;
    audio->FadeOutAll(0.1f, [&] { ++all; });
    Seconds(0.5);
    // The callback comes once for the whole fade, not once per channel.
    EXPECT_EQ(all, 1);
    EXPECT_EQ(audio->GetChannelById(1)->volume, 0);
}

TEST_F(AudioTest, ASettingHoldsWhileItsSoundFadesIn) {
    const auto volume = [this] { return audio->Owner().Get<SoundSource>()->volume; };   // the first source plays the music
    audio->PlayMusicFadeIn(0, 1);
    Seconds(0.5);
    const float half = volume();
    audio->ToggleMusic();
    Seconds(0.1);
    EXPECT_EQ(volume(), 0);
    audio->ToggleMusic();
    Seconds(1);
    // Halfway through a one second fade the volume is half the target, so the full volume is twice
    // that. Muting in between must not lose the target.
    EXPECT_NEAR(volume(), half * 2, 0.05f);
    audio->FadeOutMusic(0.5f);
    audio->SetMasterVolume(0.5f, false);
    Seconds(1);
    EXPECT_EQ(volume(), 0) << "what fades out stays out";
}

TEST_F(AudioTest, TheNextManagerDoesNotPlayFromTheOldTable) {
    audio->PlayMusic(0, false);
    Scenes::Clear();
    Object& owner = Object::Create("Audio");
    owner.Add<SoundListGame>();
    AudioManager& next = owner.Add<AudioManager>();
    Frames(2);
    next.SetMusicVolume(0.5f, false);
    // This manager was never told what to play, so the choice of music has to outlast the first
    // manager.
    next.PlayMusicAfterFadeOut();
    EXPECT_TRUE(next.IsMusicPlaying()) << "the same music goes on";
}

TEST_F(AudioTest, MusicChangesAfterTheOldHasFaded) {
    audio->PlayMusic(0, true);
    EXPECT_TRUE(audio->IsMusicPlaying());
    audio->SetMusicVolume(0.6f, false);
    EXPECT_FALSE(audio->ToggleMusic());
    EXPECT_TRUE(audio->ToggleMusic());
    EXPECT_EQ(audio->GetMusicVolume(), 0.6f);
    // Closing drops the settings in memory, so the 0.6 read below must come from what was stored.
    Settings::Close();
    SoundConfigParams::Load();
    EXPECT_EQ(audio->GetMusicVolume(), 0.6f) << "toggles save";
    Seconds(0.2);
    audio->PauseMusic(true);
    Seconds(1);
    audio->PauseMusic(false);
    EXPECT_TRUE(audio->IsMusicPlaying());
    Seconds(1);
    audio->PauseMusic(false);
    // 0.2 seconds before the pause and 1 second after it make about 1.2. Had the second resume
    // restarted the music, the position would be near 0.
    EXPECT_GT(audio->Owner().Get<SoundSource>()->Position(), 1) << "what plays does not begin anew";
}
