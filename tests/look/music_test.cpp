/*
 * Checks which track Music picks and when it moves on to another. Each Jukebox builds an art
 * folder of its own with just the tracks a test names, so missing tracks can be tried too. Tests
 * call play_wave or play, let time go by with pass, and then compare current() and whether
 * anything sounds.
 */
#include "look/music.h"

#include "base/files.h"
#include "base/random.h"
#include "stage/sound.h"
#include "tests/base/test_folder.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace {

// A game with these tracks, a tenth of a second long.
struct Jukebox {
    explicit Jukebox(std::vector<std::string> const& tracks)
    {
        std::filesystem::create_directories(art + "/assets/music");
        for (std::string const& track : tracks)
            std::filesystem::copy_file("tests/stage/note.ogg", music_file(track));
    }
    std::string music_file(std::string const& track) const { return art + "/assets/music/" + track + ".ogg"; }

    void pass(float seconds)
    {
        // Two samples for each moment: 0.25 seconds ask for half of SOUND_RATE in all.
        Samples heard(static_cast<std::size_t>(seconds * SOUND_RATE) * 2);
        sounds.mix(heard);
        sounds.tick(seconds);
    }

    // The order matters: art needs folder, and music takes sounds, art and random, so it comes
    // last.
    TestFolder const folder;
    std::string const art = folder.path();
    Random random;
    Sounds sounds;
    Music music{sounds, art, random};
};

} // namespace

TEST(Jukebox, follows_the_game)
{
    std::vector<std::string> all;
    for (MusicTrack const& track : music_tracks())
        all.emplace_back(track.id);
    struct Case {
        MusicScene scene;
        char const* track;
        char const* with_few; // meadow, void, boss and challenge alone
    };
    Jukebox whole{all};
    std::vector<std::string> heard;
    std::vector<Case> const cases{
        {{.wave = 1}, "meadow", "meadow"},
        {{.wave = 20}, "boss", "boss"},
        {{.wave = 20, .challenge = true}, "challenge_boss", "challenge_boss"},
        {{.wave = 7, .challenge = true}, "challenge", "challenge"},
        {{.wave = 4, .dungeon = true}, "dungeon", "boss"},
        {{.wave = 5, .dungeon = true}, "dungeon_final", "boss"},
        {{.wave = 241}, "jungle", "void"},
        {{.wave = 1, .boss = true}, "boss", "boss"},
        {{.wave = 20, .deck_act = 1}, "deck", "challenge"},
        {{.wave = 1, .boss = true, .deck_act = 2}, "deck_boss2", "challenge_boss"},
        {{.wave = 1, .boss = true, .deck_act = 3}, "deck_boss", "challenge_boss"},
    };
    for (Case const& one : cases) {
        whole.music.play_wave(one.scene);
        EXPECT_EQ(whole.music.current(), one.track);
    }
    // A pinned track outweighs the scene, which would ask for "boss".
    whole.music.set_pinned("forest");
    whole.music.play_wave({.wave = 20});
    EXPECT_EQ(whole.music.current(), "forest");

    Jukebox few{{"meadow", "void", "boss", "challenge"}};
    for (Case const& one : cases) {
        few.music.play_wave(one.scene);
        EXPECT_EQ(few.music.current(), one.with_few);
    }
}

TEST(Jukebox, shuffles_on_from_a_track_that_repeated)
{
    Jukebox box{{"meadow", "forest"}};
    box.music.play_wave({.wave = 1});
    // Longer than two rounds of the track, so it must have begun again by itself.
    box.pass(0.25f);
    EXPECT_EQ(box.music.current(), "meadow");
    box.music.set_pinned(std::string{Music::SHUFFLE});
    box.music.play_wave({.wave = 1});
    // Long enough for the current round to end. With two tracks, the next can only be "forest".
    box.pass(0.2f);
    EXPECT_EQ(box.music.current(), "forest");
}

TEST(Jukebox, shuffles_on_only_after_what_is_still_fetched)
{
    Jukebox box{{}};
    // Empty files stand for tracks whose sound hasn't arrived.
    for (char const* const track : {"meadow", "forest", "cave"})
        store_file(box.music_file(track), "");
    box.music.set_pinned(std::string{Music::SHUFFLE});
    box.music.play_wave({.wave = 1});
    std::string const chosen{box.music.current()};
    // Asking again must not draw again, or the choice would wander among the three while it waits.
    for (int i = 0; i < 10; ++i)
        box.music.play_wave({.wave = 1});
    EXPECT_EQ(box.music.current(), chosen);
    std::filesystem::copy_file(
        "tests/stage/note.ogg", box.music_file(chosen), std::filesystem::copy_options::overwrite_existing);
    // Now the file has sound, and the same track starts without a new draw.
    box.music.try_again();
    EXPECT_EQ(box.music.current(), chosen);
    EXPECT_TRUE(box.sounds.music_plays());
}

TEST(Jukebox, shuffles_and_waits_while_it_is_off)
{
    Jukebox box{{"meadow", "forest"}};
    box.music.set_pinned(std::string{Music::SHUFFLE});
    box.music.play_wave({.wave = 1});
    for (int i = 0; i < 3; ++i) { // each ends by itself, and the other one follows
        std::string const before{box.music.current()};
        box.pass(0.2f);
        EXPECT_NE(box.music.current(), before);
        EXPECT_TRUE(box.sounds.music_plays());
    }
    box.music.set_pinned("");
    box.music.set_enabled(false);
    box.music.play_wave({.wave = 1});
    // Asked for while the music is off: nothing sounds, but the wish is kept and starts once it is
    // on again.
    box.music.play("forest");
    EXPECT_FALSE(box.sounds.music_plays());
    box.music.set_enabled(true);
    EXPECT_TRUE(box.sounds.music_plays());
    EXPECT_EQ(box.music.current(), "forest");
    // An unknown track brings silence; "forest" doesn't play on.
    box.music.play("no such track");
    EXPECT_FALSE(box.sounds.music_plays());
}
