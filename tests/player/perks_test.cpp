/*
 * Checks the two sources of hero bonuses, chosen perks and party synergies, through the modifiers
 * that a GameState reports. Perks hang on a hero's level and on the one choice held in each tier.
 * Synergies are counted from the heroes placed in the party together with the healer, so the bench
 * adds nothing and gets nothing.
 */
#include "tests/player/test_player.h"

#include <gtest/gtest.h>

using H = HeroId;
using K = PerkKey;
using S = Synergy;

namespace {

void load(GameState& state, char const* record)
{
    state.load(Json::parse(record));
}

} // namespace

TEST(Perks, a_tier_opens_with_the_level_and_its_choice_is_free)
{
    GameState state{TEST_CLOCK};
    load(state, R"({"hero_levels": {"warrior": {"level": 10}, "mage": {"level": 25}}})");
    // Tiers open at levels 10 and 25, so level 10 leaves one choice to make and level 25 two.
    EXPECT_EQ(state.perks.pending_perk_count(H::warrior), 1);
    EXPECT_EQ(state.perks.pending_perk_count(H::mage), 2);

    EXPECT_TRUE(state.perks.choose_perk(H::warrior, 0, PerkId::guard));
    EXPECT_FALSE(state.perks.choose_perk(H::warrior, 0, PerkId::guard));
    EXPECT_FALSE(state.perks.choose_perk(H::warrior, 0, PerkId::riposte)); // of the next tier
    EXPECT_FALSE(state.perks.choose_perk(H::warrior, 1, PerkId::riposte)); // at level 25
    EXPECT_FALSE(state.perks.choose_perk(H::warrior, 2, PerkId::riposte));
    EXPECT_EQ(state.perks.perk_mod(H::warrior, K::armor), 0.08);
    // Another perk of the same tier replaces the first: its armor is gone, not added to the new
    // health.
    EXPECT_TRUE(state.perks.choose_perk(H::warrior, 0, PerkId::colossus));
    EXPECT_EQ(state.perks.perk_mod(H::warrior, K::armor), 0);
    EXPECT_EQ(state.perks.perk_mod(H::warrior, K::hp), 0.2);
}

TEST(Perks, an_origin_serves_everybody_and_a_role_its_own)
{
    GameState state{TEST_CLOCK};
    load(state, R"({"owned_heroes": ["paladin", "knife"], "party_slots": ["warrior", "paladin", "archer", "mage"]})");
    // Three of the kingdom wake its armor bonus for the whole party, the mage included, who is not
    // counted.
    EXPECT_EQ(state.perks.synergy_counts()[S::kingdom], 3); // with the priest
    for (H hero : {H::warrior, H::mage, H::healer})
        EXPECT_EQ(state.perks.synergy_mod(hero, K::armor), 0.06);
    EXPECT_EQ(state.perks.synergy_mod(H::rogue, K::armor), 0); // on the bench
    EXPECT_EQ(state.perks.synergy_mod(H::paladin, K::hp), 0.2);
    EXPECT_EQ(state.perks.synergy_mod(H::mage, K::hp), 0);

    // Only synergies that would newly wake are listed. The archer is placed already, so he adds
    // nothing.
    EXPECT_EQ(state.perks.synergies_woken_by(H::knife), (std::vector{S::marksman}));
    EXPECT_TRUE(state.perks.synergies_woken_by(H::archer).empty());
    EXPECT_EQ(state.perks.active_synergies().size(), 2u);

    GameState const mate{RaidLoadout{ClassId::priest, 20}};
    // Two are one too few, so the bonus stays at zero.
    EXPECT_EQ(mate.perks.synergy_counts()[S::kingdom], 2);
    EXPECT_EQ(mate.perks.synergy_mod(H::healer, K::armor), 0);
}
