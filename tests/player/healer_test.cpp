/*
 * Checks the healer's own numbers: experience, the multipliers that her purchases feed, the pools
 * of the different classes, and what attributes cost and give back. A number usually gathers
 * sources from several parts of the state, so the tests load them together and compare with the
 * product written out factor by factor. The class decides what the pool is, which attributes are
 * of use and how they are worded. Paying, refunding and loading must agree on the prices, or gold
 * would be lost or made.
 */
#include "tests/player/test_player.h"

#include <gtest/gtest.h>

namespace {

void load(GameState& state, char const* record)
{
    state.load(Json::parse(record));
}

} // namespace

TEST(Healer, much_experience_gives_several_levels_each_announced)
{
    GameState state{TEST_CLOCK};
    std::vector<int> levels;
    int changes = 0;
    Connection const hears_levels = state.events.level_up.connect([&](int level) { levels.push_back(level); });
    Connection const hears_changes = state.announcer.on(Change::upgrades).connect([&] { ++changes; });

    // The steps cost 50, 61 and 74.42, each 1.22 times the one before, so levels 2, 3 and 4 are
    // reached and 7 is left over.
    state.healer.add_xp(50 + 50 * 1.22 + 50 * 1.22 * 1.22 + 7, false);
    EXPECT_EQ(levels, (std::vector{2, 3, 4}));
    // Levels are announced one by one, but the change of upgrades once for the whole gain.
    EXPECT_EQ(changes, 1);
    EXPECT_NEAR(state.healer->healer_xp, 7, 1e-9);

    // Zero and negative amounts are ignored and announce nothing.
    state.healer.add_xp(-5);
    state.healer.add_xp(0);
    EXPECT_EQ(changes, 1);
    EXPECT_NEAR(state.healer->healer_xp, 7, 1e-9);
}

TEST(Healer, what_she_bought_wears_and_drew_works_together)
{
    GameState state{TEST_CLOCK};
    load(state, R"({
        "healer_level": 11, "healer_upgrades": {"efficiency": 5, "cdr": 25, "tap": 2, "mana": 3, "regen": 4},
        "divine": {"heal": 3, "eternal": 10, "party_heal": 40, "mana": 2, "xp": 1},
        "talents": ["tap_cheap", "tap_strong"], "purchases": ["xp_pack"],
        "relics_owned": ["staff_zeal", "tome_haste"], "relics_equipped": {"staff": "staff_zeal", "tome": "tome_haste"},
        "artifacts_unlocked": true, "artifacts": {"power": 0, "clarity": 0, "thrift": 0, "haste": 0}})");

    double const healing = 1.5 * 1.4 * 1.3 * 1.1 * 1.1 * 1.04;
    EXPECT_NEAR(state.healer.healing_multiplier(), healing, 1e-9);
    // Two ranks of tap multiply the base of 12 by 1.15 twice, and the whole healing multiplier
    // then applies to a tap as well.
    EXPECT_NEAR(state.healer.tap_power(), 12 * 1.15 * 1.15 * healing * 2 * 1.3, 1e-9);
    EXPECT_NEAR(state.healer.tap_mana_cost(), 3 * 0.96, 1e-9);
    // Reductions multiply the time that remains and do not add up: 0.4 * 0.96 * 0.9 leaves 0.3456,
    // a reduction of 65.44 %.
    EXPECT_NEAR(state.healer.cooldown_reduction(), 1 - 0.4 * 0.96 * 0.9, 1e-9); // attributes end at 60 %
    // Flat amounts are added before the percentage: 360 * 1.06 = 381.6. Three ranks of the mana
    // attribute bring 60 of them, and four of regen bring 2 of the 12 below.
    EXPECT_NEAR(state.healer.max_mana(), (140 + 100 + 60 + 60) * 1.06, 1e-9);
    EXPECT_NEAR(state.healer.mana_regen(), (7 + 3 + 2) * 1.06, 1e-9);
    EXPECT_NEAR(state.healer.xp_multiplier(), 1.2 * 1.2 * 1.5, 1e-9);

    ASSERT_TRUE(state.trial.start_challenge(ClassId::priest)); // nothing of it serves an attempt
    EXPECT_EQ(state.healer.healing_multiplier(), 1);
    EXPECT_NEAR(state.healer.cooldown_reduction(), 0, 1e-9);
    EXPECT_EQ(state.healer.xp_multiplier(), 1);
}

TEST(Healer, a_blood_healer_pays_with_her_health)
{
    GameState state{TEST_CLOCK};
    become(state, {.healer_class = ClassId::hemomancer, .level = 5});
    double const health = state.heroes.hero_max_hp(HeroId::healer);
    // Her health is the pool itself, so costs become shares of it: a tap takes 2 %, and a spell's
    // mana figure is read as a percentage.
    EXPECT_EQ(state.healer.max_mana(), health);
    EXPECT_EQ(state.healer.mana_regen(), 0);
    EXPECT_NEAR(state.healer.tap_mana_cost(), health * 0.02, 1e-9);
    Spell const& heal = *state.spells.spell_def(SpellId::heal);
    EXPECT_NEAR(state.spells.spell_mana(heal), heal.mana * health / 100, 1e-9);

    // Plenty of gold, so that the refusals below cannot come from the price; the shards serve the
    // same end for the relic.
    state.purse.add_gold(1e6);
    EXPECT_FALSE(state.healer.buy_healer_upgrade(HealerUpgradeId::mana)); // neither serves her
    EXPECT_FALSE(state.healer.buy_healer_upgrade(HealerUpgradeId::regen));
    state.purse.grant_shards(2);
    state.relics.grant_relic(RelicId::tome_clarity);
    EXPECT_FALSE(state.relics.upgrade_relic(RelicId::tome_clarity));
    EXPECT_EQ(
        state.relics.relic_effect_text(RelicId::tome_clarity),
        "Sans effet pour vous : vos sorts coûtent des PV, pas du mana.");
}

TEST(Healer, a_monk_fills_his_chi_by_blows)
{
    GameState state{TEST_CLOCK};
    become(state, {.healer_class = ClassId::monk});
    EXPECT_EQ(state.healer.max_mana(), 100);
    EXPECT_EQ(state.healer.mana_regen(), 0);
    EXPECT_EQ(state.healer.pool_rise(), 6); // with each of them
    EXPECT_EQ(state.healer.healer_upgrade_name(HealerUpgradeId::regen).french(), "Chi par coup");
    EXPECT_EQ(state.healer.healer_upgrade_desc(HealerUpgradeId::mana), "+8 chi maximum.");
}

TEST(Healer, an_attribute_is_sold_when_it_is_open_and_has_levels_left)
{
    struct Case {
        char const* name;
        char const* record;
        HealerUpgradeId id;
        bool sold;
    };
    using U = HealerUpgradeId;
    // Pairs of cases stand on both sides of a limit: gold 50 against 49, and rank 7, from which
    // the eighth may be bought, against 8, where it ends. The hot attribute is closed at level 4
    // and open at 5. The other refusals have ample gold, so that price is not their reason.
    constexpr Case CASES[] = {
        {"exactly the price", R"({"gold": 50})", U::mana, true},
        {"too little gold", R"({"gold": 49})", U::mana, false},
        {"a closed one", R"({"gold": 1e9, "healer_level": 4})", U::hot, false},
        {"the last level", R"({"gold": 1e9, "healer_level": 5, "healer_upgrades": {"hot": 7}})", U::hot, true},
        {"one too many", R"({"gold": 1e9, "healer_level": 5, "healer_upgrades": {"hot": 8}})", U::hot, false},
        {"no use to a weaver", R"({"gold": 1e9, "healer_level": 5, "healer_class": "weaver"})", U::hot, false},
        {"of use to a druid", R"({"gold": 1e9, "healer_level": 5, "healer_class": "druid"})", U::hot, true},
        {"a withdrawn one", R"({"gold": 1e9})", U::aura, false},
    };
    for (Case const& c : CASES) {
        SCOPED_TRACE(c.name);
        GameState state{TEST_CLOCK};
        load(state, c.record);
        double const gold = state.purse->gold;
        int const level = state.healer.healer_upgrade_level(c.id);
        EXPECT_EQ(state.healer.buy_healer_upgrade(c.id), c.sold);
        // The bool counts as 0 or 1, so a refusal must leave the level as it was, and the gold
        // too.
        EXPECT_EQ(state.healer.healer_upgrade_level(c.id), level + c.sold);
        EXPECT_EQ(state.purse->gold < gold, c.sold);
    }
}

TEST(Healer, refunds_return_what_was_paid)
{
    GameState state{TEST_CLOCK};
    load(state, R"({"healer_upgrades": {"mana": 3, "tap": 2}, "spell_ranks": {"heal": 3, "renew": 1},
        "hero_upgrades": {"healer:hp": 1, "warrior:hp": 2}, "purchases": ["gold_pack"]})");

    // Three ranks of mana cost 50, 72.5 and 105.125, and the healer's own health 25. The warrior's
    // upgrades are not part of this refund.
    EXPECT_NEAR(state.healer.refund_healer_upgrades(), 50 + 72.5 + 105.125 + 25, 1e-9);
    EXPECT_NEAR(state.purse->gold, 252.625, 1e-9); // without the bonus on gold
    // Money returned is not income: it must not count as earned, nor grow by the gold pack, or
    // buying and refunding would yield a profit.
    EXPECT_EQ(state.stats[StatId::gold_earned], 0);
    EXPECT_EQ(state.healer.healer_upgrade_level(HealerUpgradeId::mana), 0);
    EXPECT_EQ(state.healer.healer_upgrade_level(HealerUpgradeId::tap), 2); // it goes with the spells
    EXPECT_EQ(state.heroes.hero_upgrade_level(HeroId::warrior, HeroUpgradeId::hp), 2);

    // Heal gives back 350 for three ranks, renew 150, and the two ranks of tap 30 + 42, together
    // 572.
    EXPECT_NEAR(state.spells.refund_spell_ranks(), 50 + 100 + 200 + 150 + 30 + 42, 1e-9);
    EXPECT_EQ(state.spells.spell_rank(SpellId::heal), 0);
    EXPECT_EQ(state.healer.healer_upgrade_level(HealerUpgradeId::tap), 0);
    EXPECT_EQ(state.spells.refund_spell_ranks(), 0);
}

TEST(Healer, withdrawn_upgrades_are_paid_back_on_loading)
{
    GameState state{TEST_CLOCK};
    load(state, R"({"gold": 1, "healer_upgrades": {"aura": 2}, "spell_ranks": {"lullaby": 2, "heal": 1}})");
    // The two ranks of aura return 300 and those of lullaby 1200, on top of the 1 already there.
    EXPECT_NEAR(state.purse->gold, 1 + 120 + 180 + 400 + 800, 1e-9);
    EXPECT_EQ(state.spells.spell_rank(SpellId::heal), 1);
    // The withdrawn upgrade must be gone from the record, or the next load would pay for it again.
    EXPECT_EQ(state.record().find("aura"), std::string::npos);
}

TEST(Healer, attributes_speak_in_the_words_of_the_class)
{
    GameState state{TEST_CLOCK};
    EXPECT_EQ(state.healer.healer_upgrade_name(HealerUpgradeId::mana).french(), "Mana maximum");
    EXPECT_EQ(state.healer.healer_upgrade_desc(HealerUpgradeId::mana), "+20 mana.");
    // Numbers in these texts follow French usage, with a comma before the decimals.
    EXPECT_EQ(state.healer.healer_upgrade_desc(HealerUpgradeId::regen), "+0,5 mana par seconde.");

    become(state, {.healer_class = ClassId::bard});
    EXPECT_EQ(state.healer.healer_upgrade_name(HealerUpgradeId::might).french(), "Chant de bataille");
}
