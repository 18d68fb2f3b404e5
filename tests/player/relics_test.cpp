/*
 * Checks how relics are found, worn, upgraded and described, and that they change spell power by
 * the same factor for every healer class. A relic is first granted, which also puts it on if its
 * slot is empty; equipping and upgrading are refused until then. Ranks are paid from the purse and
 * can be refunded. The texts are compared with French sentences for given ranks.
 */
#include "tests/player/test_player.h"

#include <gtest/gtest.h>

using R = RelicId;
using S = RelicSlot;

TEST(Relics, a_found_relic_fills_an_empty_slot_only)
{
    GameState state{TEST_CLOCK};
    EXPECT_EQ(state.relics.next_relic(), R::staff_dawn);
    state.relics.grant_relic(R::staff_zeal);
    state.relics.grant_relic(R::staff_dawn);
    // has_relic asks whether a relic is worn, not whether it was found: the zeal staff took the
    // empty slot, and the dawn staff granted after it did not push it out.
    EXPECT_TRUE(state.relics.has_relic(R::staff_zeal));
    // Listed in a fixed order, not in the order found: zeal was granted first but comes second.
    EXPECT_EQ(state.relics.relics_for_slot(S::staff), (std::vector{R::staff_dawn, R::staff_zeal}));
    EXPECT_EQ(state.relics.next_relic(), R::staff_tides);

    EXPECT_FALSE(state.relics.equip_relic(S::tome, R::staff_dawn));   // of another slot
    EXPECT_FALSE(state.relics.equip_relic(S::staff, R::staff_tides)); // not found yet
    EXPECT_TRUE(state.relics.equip_relic(S::staff, R::staff_dawn));
    EXPECT_FALSE(state.relics.has_relic(R::staff_zeal));
    EXPECT_TRUE(state.relics.equip_relic(S::staff, R::none));
    EXPECT_FALSE(state.relics.has_relic(R::staff_dawn));
}

TEST(Relics, five_ranks_cost_twenty_shards_and_come_back)
{
    GameState state{TEST_CLOCK};
    state.purse.grant_shards(100);
    EXPECT_FALSE(state.relics.upgrade_relic(R::relic_martyr)); // not found yet
    state.relics.grant_relic(R::relic_greed);
    state.relics.grant_relic(R::relic_martyr); // not worn
    for (int rank = 0; rank < RELIC_MAX_RANK; ++rank)
        EXPECT_TRUE(state.relics.upgrade_relic(R::relic_martyr));
    EXPECT_FALSE(state.relics.upgrade_relic(R::relic_martyr));
    // All ranks together cost 20: 100 - 20 = 80.
    EXPECT_EQ(state.purse->shards, 80);
    EXPECT_NEAR(state.relics.relic_value(R::relic_martyr), 0.35, 1e-9);
    // With a rank given, the value is told for that rank instead of the one reached. Here the
    // value falls as the rank rises, from 0.6 to 0.35, because it is the part of the cooldown that
    // remains.
    EXPECT_NEAR(state.relics.relic_value(R::relic_martyr, 0), 0.6, 1e-9);

    EXPECT_EQ(state.relics.refund_relic_ranks(), 20);
    EXPECT_EQ(state.purse->shards, 100);
    EXPECT_EQ(state.stats[StatId::shards_earned], 100); // what comes back is not earned again
}

TEST(Relics, effects_are_told_for_each_rank)
{
    struct Case {
        R id;
        int rank;
        char const* effect;
        char const* gain;
    };
    // The ranks are given, not bought, so no relic has to be found first. The ward at rank 0
    // brings heroes back with 0 % of their health, and its sentence then leaves that half out; at
    // rank 2 it names the 10 %.
    constexpr Case CASES[] = {
        {R::staff_dawn, 1, "30 % des soins excédentaires deviennent un bouclier.", "30 %"},
        {R::staff_zeal, 1, "Petit soin ×2,25.", "×2,25"},
        {R::staff_tides, 0, "Rénovation +50 % de puissance.", "+50 %"},
        {R::tome_clarity, 5, "Régénération de mana +80 %.", "+80 %"},
        {R::tome_echo, 2, "Vague de lumière +50 % de puissance.", "+50 %"},
        {R::tome_haste, 5, "Temps de recharge -25 %.", "-25 %"},
        {R::relic_martyr, 0, "Résurrection : temps de recharge -40 %.", "-40 %"},
        {R::relic_ward, 0, "Chaque héros survit au premier coup fatal de chaque vague.",
         "chaque héros remonte à 0 % de ses PV"},
        {R::relic_ward, 2, "Chaque héros survit au premier coup fatal de chaque vague et remonte à 10 % de ses PV.",
         "chaque héros remonte à 10 % de ses PV"},
        {R::relic_greed, 3, "Or +55 %.", "+55 %"},
    };
    GameState state{TEST_CLOCK};
    auto const plain = [](std::string text) { // the signs that tie a number to its unit read as spaces
        for (std::string_view const tie : {"\u00A0", "\u202F"})
            for (std::size_t at; (at = text.find(tie)) != std::string::npos;)
                text.replace(at, tie.size(), " ");
        return text;
    };
    for (Case const& c : CASES) {
        SCOPED_TRACE(c.effect);
        EXPECT_EQ(plain(state.relics.relic_effect_text(c.id, c.rank)), c.effect);
        EXPECT_EQ(plain(state.relics.relic_rank_gain_text(c.id, c.rank)), c.gain);
    }
}

// Whatever a class makes of its two spells, the relics for them act once.
TEST(Relics, the_relics_for_a_spell_serve_every_class)
{
    for (ClassId healer_class : all_ids<ClassId>()) {
        // An id without a row in the class table has no spells to test.
        HealerClass const* const row = find_class(healer_class);
        if (!row)
            continue;
        for (SpecId path : {SpecId::none, row->paths[0].id, row->paths[1].id, row->paths[2].id}) {
            GameState state{TEST_CLOCK};
            become(state, {healer_class, 21, path});
            Spell const& tides = *state.spells.spell_def(row->tides_spell);
            Spell const& echo = *state.spells.spell_def(row->echo_spell);
            // Measured before the relics are granted, because class and path may already change
            // the power; only the factor added by the relic is compared.
            double const tides_before = state.spells.spell_power(tides);
            double const echo_before = state.spells.spell_power(echo);
            // The two relics belong to different slots, both empty in this new state, so both are
            // worn at once.
            state.relics.grant_relic(R::staff_tides);
            state.relics.grant_relic(R::tome_echo);
            EXPECT_NEAR(state.spells.spell_power(tides), tides_before * 1.5, 1e-9) << tides.name.french();
            EXPECT_NEAR(state.spells.spell_power(echo), echo_before * 1.3, 1e-9) << echo.name.french();
        }
    }
}
