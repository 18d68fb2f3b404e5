/*
 * Checks synthesized sounds sample by sample, and which sounds need a recording.
 */
#include "look/sound_effects.h"

#include "base/random.h"

#include <gtest/gtest.h>

TEST(SoundEffects, steps_follow_each_other)
{
    Random random;
    SoundStep const revive[] = {
        {{523.25f}, 0.1f, 8}, {{659.25f}, 0.1f, 8}, {{783.99f}, 0.1f, 8}, {{1046.5f, 1318.5f}, 0.4f, 5}};
    Samples const samples = synthesize(revive, 0.35f, random);
    // At 22050 samples a second, 0.1 seconds make 2205 and 0.4 make 8820.
    ASSERT_EQ(samples.size(), 2205u * 3 + 8820);
    EXPECT_EQ(samples[2205], 0); // each begins anew
    // Eight samples into the second step: volume times sine times decay, with time counted from
    // that step's start.
    EXPECT_NEAR(
        samples[2205 + 8], 0.35 * std::sin(2 * 3.14159265 * 659.25 * 8 / 22050) * std::exp(-8.0 * 8 / 22050), 1e-4);
    SoundStep const tap[] = {{{1046.5f}, 0.07f, 30}};
    // 0.07 * 22050 is 1543.5, and the half sample is dropped.
    EXPECT_EQ(synthesize(tap, 0.25f, random).size(), 1543u);
}

TEST(SoundEffects, without_files_most_are_heard_all_the_same)
{
    Random random;
    Sounds sounds;
    learn_sounds(sounds, "no folder", random);
    for (SoundId id : {SoundId::tap, SoundId::heal, SoundId::familiar, SoundId::ascend})
        EXPECT_TRUE(sounds.knows(id)) << to_text(id);
    for (SoundId id : {SoundId::equip, SoundId::poison}) // these exist as recordings only
        EXPECT_FALSE(sounds.knows(id)) << to_text(id);
}
