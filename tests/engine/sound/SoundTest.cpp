/*
 * Checks playback, loudness and missing clips without a sound device: SDL is pointed at a driver
 * that doesn't exist, so a sound's position follows the seconds given to Runtime::Frame. The clips
 * are written once into a temporary folder that all tests of the fixture share, and each test gets
 * its own runtime, mixer and source.
 */
#include "engine/base/Log.h"
#include "engine/content/Resources.h"
#include "engine/sound/AudioListener.h"
#include "engine/sound/AudioSource.h"

#include <fstream>
#include <gtest/gtest.h>

using namespace engine;

namespace
{

// A folder with a second of tone and a broken file, and no sound device.
struct Sounds : testing::Test
{
    static std::filesystem::path Folder()
    {
        // Made by the first call and kept for the whole process, whose number in the name keeps
        // parallel runs apart.
        static const std::filesystem::path folder = []
        {
            auto made = std::filesystem::temp_directory_path() / fmt::format("sounds-{}", getpid());
            std::filesystem::create_directories(made / "sounds");
            // Two bytes a sample: one second is 8000 samples, or 16000 bytes.
            constexpr uint32_t rate = 8000, bytes = 2 * rate;
            std::ofstream file(made / "sounds/tone.wav", std::ios::binary);
            auto put = [&](auto value) { file.write(reinterpret_cast<const char*>(&value), sizeof(value)); };
            file << "RIFF";
            // A RIFF size counts everything after its own eight leading bytes: 36 of headers plus
            // the samples, here 16036.
            put(36 + bytes);
            file << "WAVEfmt ";
            // put writes as many bytes as its argument's type has, so the types matter: a plain
            // int in place of a uint16_t would shift all that follows.
            put(16u), put(uint16_t(1)), put(uint16_t(1)), put(rate), put(bytes), put(uint16_t(2)), put(uint16_t(16));
            file << "data";
            put(bytes);
            // A sawtooth from 0 to 9500 that repeats every 20 samples, which is 400 Hz at this
            // rate.
            for (uint32_t i = 0; i < rate; i++)
                put(int16_t(i % 20 * 500));
            std::ofstream(made / "sounds/broken.ogg") << "OggS, but no more";
            return made;
        }();
        return folder;
    }

    Resources resources;
    Runtime runtime;
    // Declared after the runtime it is built on, so it is destroyed first.
    std::unique_ptr<Mixer> mixer;
    AudioSource* source = nullptr;
    SoundClip tone;

    Sounds()
    {
        setenv("SDL_AUDIODRIVER", "none that exists", 1);
        LogCapture log;
        resources.AddFolder(Folder());
        mixer = std::make_unique<Mixer>(runtime);
        source = &NewObject("source").Add<AudioSource>();
        tone = SoundClip::Find("tone");
    }
    static void TearDownTestSuite() { std::filesystem::remove_all(Folder()); }
};

} // namespace

TEST_F(Sounds, PlayAndEndByTheClock)
{
    ASSERT_TRUE(tone);
    EXPECT_NEAR(tone.seconds(), 1, 0.01);
    source->clip = tone;
    source->Play();
    runtime.Frame(0.5);
    EXPECT_NEAR(source->time(), 0.5, 0.01);
    source->PlayOnce(tone);
    source->PlayOnce(tone);
    EXPECT_EQ(mixer->playing(), 3);
    // The clip has now run 1.1 of its 1 second and is over, so its time is 0. The two played once
    // started half a second later and stand at 0.6, which keeps playing() true until the next
    // frame.
    runtime.Frame(0.6);
    EXPECT_TRUE(source->playing()); // those played once
    EXPECT_EQ(source->time(), 0);
    runtime.Frame(0.5);
    EXPECT_FALSE(source->playing());

    source->loop = true;
    source->Play();
    // Ten whole rounds of the one-second clip and a quarter of the next.
    runtime.Frame(10.25);
    EXPECT_NEAR(source->time(), 0.25, 0.01);
    source->object().active(false);
    EXPECT_FALSE(source->playing());
    EXPECT_EQ(mixer->playing(), 0);
    source->Play(); // refused: nobody would end it
    EXPECT_EQ(mixer->playing(), 0);
}

TEST_F(Sounds, FadeWithDistanceAndComeFromTheirSide)
{
    source->clip = tone;
    source->loop = true;
    source->Play();
    source->object().position({50, 0, 0});
    // Without spatial blend distance doesn't count. With full blend, the same 50 units make the
    // source silent.
    EXPECT_EQ(mixer->Loudness(*source), Vector2(1, 1));
    source->spatialBlend = 1;
    EXPECT_EQ(mixer->Loudness(*source), Vector2(0, 0));

    AudioListener& listener = NewObject("ears").Add<AudioListener>();
    listener.object().position({45, 0, 0});
    runtime.Frame(0.1);
    Vector2 loudness = mixer->Loudness(*source);
    // The source is now 5 units away along x, to the right of the listener, so y, the right side,
    // is louder, yet the left still hears something.
    EXPECT_GT(loudness.y, 2 * loudness.x);
    EXPECT_GT(loudness.x, 0);
    Destroy(&listener.object());
    runtime.Frame(0.1);
    EXPECT_EQ(mixer->ears(), Vector3(45, 0, 0)); // the ears stay where they were

    source->spatialBlend = 0;
    mixer->volume(SoundGroup::Ambient, -100);
    // Volumes are in decibels: 10^(-6.0206 / 20) is 0.5, and the -100 of the other group is
    // 0.00001, below the limit tested further down.
    mixer->volume(SoundGroup::Sounds, -6.0206f);
    EXPECT_NEAR(mixer->Loudness(*source).x, 0.5, 1e-3);
    source->group = SoundGroup::Ambient;
    EXPECT_LT(mixer->Loudness(*source).x, 1e-4);
    mixer->volume(SoundGroup::Ambient, 0);
    mixer->volume(SoundGroup::Master, -std::numeric_limits<float>::infinity());
    EXPECT_EQ(mixer->Loudness(*source).x, 0);
    // A frame must also get through with a volume of minus infinity.
    runtime.Frame(0.1);
}

TEST_F(Sounds, MissingOnesAreNoneAndDamagedOnesAreLogged)
{
    LogCapture log;
    EXPECT_FALSE(SoundClip::Find("../sounds/tone"));
    // A name that isn't found is an ordinary answer and logs nothing; a file that is there but
    // can't be decoded logs one line.
    EXPECT_EQ(log.lines().size(), 0u);
    EXPECT_FALSE(SoundClip::Find("broken"));
    EXPECT_EQ(log.lines().size(), 1u);
    source->PlaySound("broken");
    source->Play();
    EXPECT_FALSE(source->playing());

    source->PlayOnce(tone);
    // A source may outlive the mixer. Its calls then have to do nothing.
    mixer.reset();
    source->PlayOnce(tone);
    source->Play();
    EXPECT_FALSE(source->playing());
}
