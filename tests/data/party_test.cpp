/*
 * Checks the tables behind the party: perks, synergies, upgrades, fighters, and the rules for
 * raids and duos. Tests that walk through a table guard its shape, such as two perks for each
 * choice; those with fixed cases pin the formulas, mostly at their edges, where levels are too
 * low, lists are empty or limits are reached.
 */
#include "data/classes.h"
#include "data/duo.h"
#include "data/heroes.h"
#include "data/perks.h"
#include "data/raid.h"
#include "data/upgrades.h"

#include <gtest/gtest.h>

#include <limits>
#include <set>

TEST(Perks, every_companion_chooses_twice_between_two)
{
    for (Hero const& hero : companions())
        for (int tier : {0, 1}) {
            std::span<HeroPerk const> const offers = perk_offers(hero.id, tier);
            ASSERT_EQ(offers.size(), 2u) << to_text(hero.id);
            for (HeroPerk const& offer : offers) {
                EXPECT_TRUE(offer.hero == hero.id && offer.tier == tier) << to_text(offer.id);
                // Compares addresses: the offers must be the entries of the table itself, not
                // copies of them.
                EXPECT_EQ(find_perk(hero.id, offer.id), &offer);
            }
        }
    EXPECT_TRUE(perk_offers(HeroId::healer, 0).empty());
    // A perk is found only for the hero it belongs to.
    EXPECT_EQ(find_perk(HeroId::mage, PerkId::colossus), nullptr);
    EXPECT_EQ(find_perk(HeroId::mage, PerkId::none), nullptr);
}

TEST(Synergies, wake_with_their_members)
{
    struct Case {
        Synergy id;
        int members;
        double value;
        // The number of members that the next tier asks for, or 0 when there is none left.
        int next;
    };
    constexpr Case CASES[] = {
        {Synergy::kingdom, 2, 0, 3},    {Synergy::kingdom, 3, 0.06, 4}, {Synergy::kingdom, 5, 0.12, 0},
        {Synergy::guardian, 0, 0, 2},   {Synergy::guardian, 2, 0.2, 3}, {Synergy::marksman, 0, 0, 2},
        {Synergy::marksman, 5, 0.2, 0}, {Synergy::none, 9, 0, 0},
    };
    for (Case const& c : CASES) {
        EXPECT_EQ(synergy_value(c.id, c.members), c.value) << to_text(c.id) << c.members;
        EXPECT_EQ(synergy_next(c.id, c.members), c.next) << to_text(c.id) << c.members;
    }
}

TEST(Synergies, a_healer_completes_each_origin)
{
    PerId<Synergy, int> members;
    for (Hero const& hero : companions()) {
        // Each companion counts twice, once for the origin and once for the role.
        ++members[hero.origin];
        ++members[hero.role];
    }
    // is_origin adds 1 for the healer. With her, the second tier of an origin must be within
    // reach; a role has to get there with the companions alone.
    for (SynergyDef const& synergy : synergies())
        EXPECT_GE(members[synergy.id] + synergy.is_origin, synergy.tiers[1].members) << to_text(synergy.id);
    for (ClassId healer_class : all_ids<ClassId>()) {
        SynergyDef const* const origin = find_synergy(healer_origin(healer_class));
        EXPECT_TRUE(origin && origin->is_origin) << to_text(healer_class);
    }
}

TEST(Upgrades, prices)
{
    Upgrade<HeroUpgradeId> const& armor = *find_upgrade(HeroUpgradeId::armor);
    EXPECT_EQ(upgrade_cost(armor, 0), 40);
    // Each level costs 30 % more than the one before: 40 × 1.3^9 is about 424.18.
    EXPECT_NEAR(upgrade_cost(armor, 9), 424.18, 0.01);
    // Adds up the levels already bought, here three at 1.5 times the last. The aura can still be
    // priced this way, although the search below no longer finds it.
    EXPECT_NEAR(price_paid(REMOVED_AURA_UPGRADE, 3), 120 + 180 + 270, 1e-9);
    EXPECT_EQ(price_paid(armor, 0), 0);
    EXPECT_EQ(find_upgrade(HealerUpgradeId::aura), nullptr);
    EXPECT_EQ(party_might_name(ClassId::none).french(), "Bénédiction de force");
}

TEST(Fighters, grow_with_their_level)
{
    struct Case {
        FighterId id;
        int level;
        double hp;
        double dps;
        double armor;
    };
    // Health and damage gain 6 % of their base with each level after the first: 220 × 1.6 = 352 at
    // level 11. Armor gains 0.003, so level 118 would have 0.601 and is held at 0.6. Levels below
    // 1 count as 1, and an unknown fighter gets the same values as rempart.
    constexpr Case CASES[] = {
        {FighterId::rempart, 1, 220, 5, 0.25},        {FighterId::rempart, -4, 220, 5, 0.25},
        {FighterId::rempart, 11, 352, 8, 0.28},       {FighterId::sun_guard, 11, 352, 8, 0.28},
        {FighterId::rempart, 118, 1764.4, 40.1, 0.6}, {FighterId::none, 1, 220, 5, 0.25},
    };
    for (Case const& c : CASES) {
        FighterStats const stats = guild_fighter_stats(c.id, c.level);
        EXPECT_NEAR(stats.hp, c.hp, 1e-6) << c.level;
        EXPECT_NEAR(stats.dps, c.dps, 1e-6) << c.level;
        EXPECT_NEAR(stats.armor, c.armor, 1e-6) << c.level;
    }
}

TEST(Fighters, what_their_traits_are_worth)
{
    EXPECT_EQ(guild_fighter_worth(FighterTrait::taunt), 1);
    EXPECT_EQ(guild_fighter_worth(FighterTrait::duelist), 1.25);
    EXPECT_NEAR(guild_fighter_worth(FighterTrait::executioner), 4.0 / 3, 1e-9);
    EXPECT_NEAR(guild_fighter_worth(FighterTrait::burn), 19.0 / 7, 1e-9);
}

TEST(Raid, levels_of_team_and_healers)
{
    EXPECT_EQ(raid_team_level({}), 1);
    // A mean of 10.5 is rounded up.
    EXPECT_EQ(raid_team_level(std::array{10, 11}), 11);
    // Counted as 1, the -50 gives 5 / 3, rounded to 2. Taken as it stands, it would drag the mean
    // below zero.
    EXPECT_EQ(raid_team_level(std::array{-50, 2, 2}), 2);
    EXPECT_EQ(raid_healer_level(11), 26);
    EXPECT_EQ(raid_healer_level(-20), 1);
    // Healers are 15 levels above the team. Added to the largest int that would overflow, and a
    // result turned negative and raised to 1 would fail here.
    EXPECT_GT(raid_healer_level(std::numeric_limits<int>::max()), 1);
}

TEST(Raid, suggests_spells_that_the_class_has)
{
    for (ClassId healer_class : all_ids<ClassId>())
        for (SpellId spell : raid_suggested_spells(healer_class))
            EXPECT_TRUE(!find_class(healer_class) || find_class_spell(healer_class, spell)) << to_text(spell);

    using enum SpellId;
    SpellPicks const unknown = raid_suggested_spells(ClassId::none);
    EXPECT_TRUE(std::ranges::equal(unknown, std::array{heal, renew, cleanse, wave, shield, interrupt}));
}

TEST(Duo, stages)
{
    // Bosses stand at 4, 8 and 12, but 0 and -4 do not count, though they divide by four as well.
    for (int stage : {-4, 0, 1, 6})
        EXPECT_FALSE(duo_boss_stage(stage)) << stage;

    // Everybody meets the same; the three bosses take turns.
    std::span<Enemy const> const all = duo_bosses();
    for (char const* day : {"2026-01-05", "2026-01-06", "2027-11-30"}) {
        // The distance from the start of the table is the number of the boss. This works only
        // because a stage points into the table of duo_bosses.
        auto const first = duo_stage(day, 4)[0] - all.data();
        EXPECT_EQ(duo_stage(day, 8)[0] - all.data(), (first + 1) % 3) << day;
        // The extra enemy asked for by the last argument is not added to a boss.
        EXPECT_EQ(duo_stage(day, 12, 1).size(), 1) << day;
    }
    std::set<int> counts;
    for (int stage : {1, 2, 3, 5, 6, 7, 9, 10, 11, 13, 14, 15}) {
        counts.insert(duo_stage("2026-01-05", stage).size());
        EXPECT_EQ(duo_stage("2026-01-05", stage, 1).size(), duo_stage("2026-01-05", stage).size() + 1) << stage;
    }
    // Both sizes must turn up among these stages, so the number of enemies does vary within a day.
    EXPECT_EQ(counts, (std::set{2, 3}));
}

TEST(Duo, enemies_grow_with_time)
{
    // Enemies gain 0.012 a second: 1 + 100 × 0.012 = 2.2. Under the tide they gain 1.3 times as
    // much, 1 + 1.56. Time before the start counts as none.
    EXPECT_NEAR(duo_ramp(100), 2.2, 1e-9);
    EXPECT_NEAR(duo_ramp(100, duo_rule(DuoRuleId::tide)), 2.56, 1e-9);
    EXPECT_EQ(duo_ramp(-10), 1);
}
