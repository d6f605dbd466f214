/*
 * Plays generated tones and judges them by the state of the source, its position and the samples
 * that come out. The fixture opens a device that renders into memory, and TakeRendered hands over
 * what has gathered since the last call; a test that wants just the next stretch calls it once
 * beforehand and drops the result. The last test stands apart: it opens the real device against a
 * sound server that never answers, and checks that nothing waits for it.
 */
#include "engine/sound/sound.h"

#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <cmath>
#include <cstring>

#include "tests/support/engine_test.h"

// The thread that a hanging server holds is left behind at the end, with what it had begun.
extern "C" const char* __lsan_default_suppressions() { return "leak:libSDL2"; }

using namespace engine;

namespace {

// A tone as a wave file.
std::string Tone(float seconds, int channels = 1) {
    // Two bytes per sample and channel: half a second in mono is 22050 frames and 44100 bytes.
    const int rate = 44100, frames = static_cast<int>(seconds * 44100), bytes = frames * channels * 2;
    std::string file;
    // Appends the bytes as they lie in memory, so the type of each argument sets the width of its
    // field, and the host has to be little-endian as the format is.
    const auto put = [&file](auto value) { file.append(reinterpret_cast<const char*>(&value), sizeof value); };
    // The RIFF size leaves out its own first 8 bytes: the header has 44, so 36 are added to the
    // data.
    file += "RIFF", put(bytes + 36), file += "WAVEfmt ", put(16), put(std::int16_t{1}), put(static_cast<std::int16_t>(channels));
    put(rate), put(rate * channels * 2), put(static_cast<std::int16_t>(channels * 2)), put(std::int16_t{16}), file += "data", put(bytes);
    // The whole-number division gives both channels of a frame the same value. The peak of 8000 is
    // about a quarter of full scale.
    for (int i = 0; i < frames * channels; ++i) put(static_cast<std::int16_t>(8000 * std::sin(static_cast<float>(i / channels) * 0.06f)));
    return file;
}

// The peak, not an average; an empty list counts as silence.
float Loudness(const std::vector<float>& samples) {
    float loudest = 0;
    for (const float sample : samples) loudest = std::max(loudest, std::fabs(sample));
    return loudest;
}

class SoundTest : public EngineTest {
protected:
    SoundTest() {
        Sound::Open(Sound::Device::Rendered);
        Sound::TakeRendered();
        Content("Beep.wav", Tone(0.5f));
        Content("Tune.wav", Tone(21, 2));
        source = Object::Create("Speaker").Add<SoundSource>();
    }
    void TearDown() override {
        EngineTest::TearDown();
        Sound::Close();
    }
    Ref<SoundSource> source;
};

}   // namespace

TEST_F(SoundTest, APauseKeepsThePlaceAndTheEndGivesItUp) {
    source->Play();
    EXPECT_FALSE(source->IsPlaying()) << "there is no clip";
    source->clip = Resources::Load<SoundClip>("Beep");
    source->Play();
    Seconds(0.25);
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_NEAR(source->Position(), 0.25f, 0.05f);
    source->Pause();
    const float paused = source->Position();
    Seconds(1);
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_EQ(source->Position(), paused);
    source->Play();
    Seconds(0.1);
    EXPECT_NEAR(source->Position(), paused + 0.1f, 0.05f);
    // 0.25, 0.1 and 0.5 seconds make 0.85, well past the end of a clip of half a second.
    Seconds(0.5);
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_EQ(source->Position(), 0);
    source->loops = true;
    source->Play();
    Seconds(1.2);
    // 1.2 seconds are two full rounds of 0.5 and 0.2 of the third.
    EXPECT_NEAR(source->Position(), 0.2f, 0.06f);
    source->Stop();
    EXPECT_EQ(source->Position(), 0);
}

TEST_F(SoundTest, VolumeIsHeardWhileItPlays) {
    source->clip = Resources::Load<SoundClip>("Beep");
    source->loops = true;
    source->Play();
    Seconds(0.3);
    const float full = Loudness(Sound::TakeRendered());
    EXPECT_GT(full, 0.1f);
    source->volume = 0.25f;
    Seconds(0.2);
    // Throws away the stretch in which the volume changes, so that the next one holds the new
    // volume alone.
    Sound::TakeRendered();
    Seconds(0.3);
    EXPECT_NEAR(Loudness(Sound::TakeRendered()) / full, 0.25f, 0.03f);
    source->SetEnabled(false);
    Seconds(0.2);
    Sound::TakeRendered();
    Seconds(0.2);
    EXPECT_LT(Loudness(Sound::TakeRendered()), 0.001f);
}

TEST_F(SoundTest, AStopDoesNotClick) {
    source->clip = Resources::Load<SoundClip>("Beep");
    source->Play();
    Seconds(0.2);
    // Jumps back to the beginning in the middle of the wave, a second place where a click could
    // arise besides the stop.
    source->Play();   // anew
    Seconds(0.1);
    source->Stop();
    Seconds(0.2);
    const auto heard = Sound::TakeRendered();
    float sharpest = 0;
    // A cut at the peak would show as a step of the full loudness, ten times what is allowed.
    for (std::size_t i = 1; i < heard.size(); ++i) sharpest = std::max(sharpest, std::fabs(heard[i] - heard[i - 1]));
    EXPECT_LT(sharpest, 0.1f * Loudness(heard));   // the tone itself rises by a sixteenth
    EXPECT_LT(std::fabs(heard.back()), 0.001f);
}

TEST_F(SoundTest, LongMusicIsReadAsItPlaysAndLoopsWithoutAGap) {
    source->clip = Resources::Load<SoundClip>("Tune");
    source->loops = true;
    source->SetPosition(20);
    source->Play();
    EXPECT_NEAR(source->Position(), 20, 0.1f);
    Seconds(0.5);
    Sound::TakeRendered();
    Seconds(1);
    EXPECT_TRUE(source->IsPlaying());
    // From 20 seconds, 1.5 more lead to 21.5, which is 0.5 in the second round of a tune of 21.
    EXPECT_NEAR(source->Position(), 0.5f, 0.1f);
    int quiet = 0, longest = 0;
    // Counts the longest run of nearly silent samples. The tone passes zero within a few samples,
    // so a long run can only be a gap at the seam.
    for (const float sample : Sound::TakeRendered()) longest = std::max(longest, quiet = std::fabs(sample) < 0.01f ? quiet + 1 : 0);
    EXPECT_LT(longest, 200);
}

TEST_F(SoundTest, ADamagedFileIsNamedOnceAndSilent) {
    Content("Broken.ogg", "OggS and then nothing");
    EXPECT_EQ(Resources::Load<SoundClip>("Broken"), nullptr);
    EXPECT_EQ(Resources::Load<SoundClip>("Broken"), nullptr);
    ExpectLogged("Broken");
}

class SlowSoundServerTest : public EngineTest {};

// It takes every call and never says a word.
TEST_F(SlowSoundServerTest, OneThatHangsHoldsUpNobody) {
    const int server = socket(AF_UNIX, SOCK_STREAM, 0);
    sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
    std::strncpy(address.sun_path, (folder / "deaf").c_str(), sizeof address.sun_path - 1);
    ASSERT_EQ(bind(server, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
    // The system completes connections up to the backlog without any accept, so the client gets
    // through and then waits for an answer that never comes.
    ASSERT_EQ(listen(server, 5), 0);
    // Has to be set before the device is opened, as it decides which server is called.
    setenv("PULSE_SERVER", Format("unix:{0}", address.sun_path).c_str(), 1);
    alarm(20);   // ends the test that waits for it
    Sound::Open(Sound::Device::Real);
    Content("Beep.wav", Tone(0.5f));
    auto& source = Object::Create("Speaker").Add<SoundSource>();
    source.clip = Resources::Load<SoundClip>("Beep");
    source.Play();
    EXPECT_TRUE(source.IsPlaying());
    Frames(60);
    EXPECT_FALSE(source.IsPlaying()) << "sounds run their time all the same";
    Sound::Close();
    alarm(0);
    close(server);
}
