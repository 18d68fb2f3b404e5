// What the device would hear.
#include "base/files.h"
#include "stage/sound.h"
#include "tests/base/test_folder.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

namespace {

constexpr char const* NOTE = "tests/stage/note.ogg"; // a tenth of a second

// Stands in for the device: time passes for the sounds only when a test listens.
class Listener {
public:
    Sounds sounds;

    Samples hear(float seconds)
    {
        // Two channels, hence twice the rate. Zero seconds give an empty buffer, which the tests
        // use to play without waiting.
        Samples all(static_cast<std::size_t>(seconds * SOUND_RATE) * 2);
        sounds.mix(all);
        sounds.tick(seconds);
        return all;
    }
    // Listening takes its time here too, so each call moves the sounds on. It needs at least one
    // sample to look at.
    float loudest(float seconds)
    {
        Samples const heard = hear(seconds);
        return std::abs(*std::max_element(
            heard.begin(), heard.end(), [](float a, float b) { return std::abs(a) < std::abs(b); }));
    }
};

constexpr SoundId TAP{1};
constexpr SoundId BANG{2};
// Its level is the same throughout, so voices can be counted by adding: three together give 0.6.
Samples const TICK(SOUND_RATE, 0.2f); // a second long

} // namespace

TEST(Sounds, a_repeat_at_once_is_dropped_and_a_fourth_voice_ends_the_first)
{
    struct Case {
        char const* what;
        std::vector<float> gaps; // seconds after each play
        float voices;
    };
    // One play for each gap. In the third row the plays come at 0, 0.03 and 0.05 seconds: the
    // second is dropped, and the third is measured from the first, so it sounds. In the last row
    // five plays overlap, since each lasts a second, and three are left.
    for (Case const& one : {
             Case{"too soon", {0.03f, 0}, 1},
             Case{"late enough", {0.05f, 0}, 2},
             Case{"a dropped one does not count", {0.03f, 0.02f, 0}, 2},
             Case{"three at most", {0.05f, 0.05f, 0.05f, 0.05f, 0}, 3},
         }) {
        SCOPED_TRACE(one.what);
        Listener ear;
        ear.hear(0.02f); // for the levels
        ear.sounds.learn(TAP, TICK);
        for (float const gap : one.gaps) {
            ear.sounds.play(TAP);
            ear.hear(gap);
        }
        EXPECT_NEAR(ear.hear(0.01f).back(), 0.2f * one.voices, 0.001f);
    }
}

TEST(Sounds, levels_and_the_limiter)
{
    Listener ear;
    ear.sounds.learn(TAP, TICK);
    ear.sounds.learn(BANG, Samples(SOUND_RATE, 3.0f));
    ear.sounds.play(TAP);
    // Nothing was learned under this number, so it must add nothing to the 0.2 expected below.
    ear.sounds.play(SoundId{3});
    for (auto const& [level, heard] : {std::pair{1.0f, 0.2f}, {0.5f, 0.1f}, {0.0005f, 0.0f}}) {
        ear.sounds.set_level(Bus::effects, level);
        // Gives the level time to settle before it is measured.
        ear.hear(0.02f);
        EXPECT_NEAR(ear.loudest(0.02f), heard, 0.001f);
    }
    ear.sounds.set_level(Bus::effects, 1);
    ear.sounds.play(BANG);
    // 10^(-0.5/20) is 0.9441. Without the limiter the bang alone would reach 3.
    EXPECT_LE(ear.loudest(0.2f), 0.9441f); // half a decibel below the top
    ear.sounds.switch_effects(false);
    // As long as the longest sound, so that what is measured next can come from the new play
    // alone.
    ear.hear(1);
    ear.sounds.play(TAP);
    EXPECT_EQ(ear.loudest(0.1f), 0);
}

TEST(Music, fades_in_repeats_and_tells_its_end)
{
    Listener ear;
    int ends = 0;
    Connection const end = ear.sounds.music_ended.connect([&ends] { ++ends; });
    ASSERT_TRUE(ear.sounds.load_music(NOTE));
    EXPECT_EQ(ear.loudest(0.05f), 0); // it waits

    ear.sounds.start_music(1);
    float const soft = ear.loudest(0.1f);
    // Lets the fade of one second run out. The note lasts a tenth of that, so it has to repeat to
    // be heard afterwards.
    ear.hear(1);
    // 10^(-9/20) is about 0.355.
    EXPECT_NEAR(ear.loudest(0.1f), 0.5f * 0.355f, 0.02f); // 9 decibels below the recording
    EXPECT_LT(soft, 0.05f);
    EXPECT_TRUE(ear.sounds.music_plays());

    ear.sounds.repeat_music(false);
    // Longer than the note, so it surely comes to its end, which must be told once and not again
    // later.
    ear.hear(0.2f);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(ear.sounds.music_plays());
    ear.hear(0.1f);
    EXPECT_EQ(ear.loudest(0.1f), 0);
    EXPECT_EQ(ends, 1);
}

TEST(Music, missing_or_damaged_tracks_leave_silence)
{
    TestFolder const folder;
    std::string const broken = folder.path() + "/broken.ogg";
    store_file(broken, "OggS but nothing else");
    Listener ear;
    for (std::string const& file : {broken, std::string{"tests/none.ogg"}}) {
        // A good track plays first, so a failed load has something to silence: neither the old
        // track nor the broken one may sound after the next start.
        ear.sounds.load_music(NOTE);
        ear.sounds.start_music();
        ear.hear(0.1f);
        EXPECT_FALSE(ear.sounds.load_music(file));
        ear.sounds.start_music();
        ear.hear(0.1f); // the old one goes
        EXPECT_EQ(ear.loudest(0.1f), 0);
    }
    std::string const wave = folder.path() + "/broken.wav";
    // Ends right after the name of the format block, so there is nothing to tell how samples would
    // be stored.
    store_file(wave, "RIFF....WAVEfmt ");
    EXPECT_TRUE(read_sound(wave).empty());
}
