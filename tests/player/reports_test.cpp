/*
 * Checks the two summaries drawn from a GameState and a Profile: the progress entry and the
 * snapshot for reminders. Both are taken while a challenge is running as well, when the live state
 * belongs to the challenge and the main game's figures have to come from what was set aside.
 */
#include "player/reports.h"
#include "tests/base/test_folder.h"
#include "tests/player/test_player.h"

#include <gtest/gtest.h>

namespace {

TEST(Reports, tell_of_the_main_game_also_during_the_challenge)
{
    GameState state{TEST_CLOCK};
    state.load(Json::parse(R"({"healer_class": "druid", "healer_level": 20, "ascensions": 2, "ascended_waves": 90,
        "wave": 41, "best_wave_run": 42, "talents": ["bloom_long"], "stats": {"kills": 30}, "spell_casts": {"bloom": 1},
        "equipment": {"warrior": 3},
        "inventory": [{"uid": 3, "type": "sword", "rarity": 4, "stars": 2}]})"));
    ASSERT_TRUE(state.trial.start_challenge(ClassId::priest));
    // Kills and casts of the challenge must stay out of the entry: kills remain 30, and bloom with
    // one cast remains the favorite although renew was cast twice.
    state.stats.add(StatId::kills, 9);
    state.achievements.note_cast(SpellId::renew);
    state.achievements.note_cast(SpellId::renew);
    TestFolder const folder;
    UserFiles const files{folder.path()};
    ProgressEntry const entry = progress_entry(state, Profile{files});
    EXPECT_EQ(entry.class_id, ClassId::druid);
    EXPECT_EQ(entry.level, 20);
    // Waves of past ascensions plus the best of this run: 90 + 42 = 132. The current wave, 41, is
    // told separately.
    EXPECT_EQ(entry.waves, 132);
    EXPECT_EQ(entry.wave, 41);
    EXPECT_TRUE(entry.profile.talents.has(TalentId::bloom_long));
    // The warrior's equipment names uid 3, which leads to the sword in the inventory; the rank
    // told is its rarity, not its stars.
    ASSERT_EQ(entry.profile.weapons.size(), 1u);
    EXPECT_EQ(entry.profile.weapons[0].rank, 4);
    EXPECT_EQ(entry.stats.kills, 30);
    EXPECT_EQ(entry.stats.favorite.spell, SpellId::bloom);
}

TEST(Reports, remind_of_a_challenge_that_was_not_played)
{
    TestFolder const folder;
    UserFiles const files{folder.path()};
    Profile const profile{files};
    struct Case {
        char const* record;
        TrialLeft left;
    };
    // Wave 20 is the first that opens the challenge, so 19 and 20 stand on either side of the
    // limit.
    for (Case const& each :
         {Case{R"({"best_wave_ever": 19})", TrialLeft::nothing},
          Case{R"({"best_wave_ever": 20})", TrialLeft::unplayed}}) {
        GameState state{TEST_CLOCK};
        state.load(Json::parse(each.record));
        EXPECT_EQ(notify_snapshot(state, profile).trial_left, each.left) << each.record;
        if (each.left == TrialLeft::nothing)
            continue;
        state.trial.start_challenge(ClassId::priest);
        // A challenge begun and not ended counts as paused, no longer as unplayed.
        EXPECT_EQ(notify_snapshot(state, profile).trial_left, TrialLeft::paused);
    }
}

} // namespace
