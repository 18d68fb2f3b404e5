/*
 * Checks the worth of gear and the luck that brings it. Items come from weapon, which fixes all
 * but rarity and stars; drops come from rolled, which feeds scripted rolls to generate_item and
 * keeps only the rarity. Because the rolls are given, each limit between two rarities can be
 * tested from the number beside it.
 */
#include "data/gear.h"
#include "tests/data/plain.h"

#include <gtest/gtest.h>

namespace {

GearItem weapon(int rarity, int stars)
{
    return {.uid = 7, .type = WeaponType::sword, .rarity = rarity, .stars = stars};
}

// The rarity that one roll for the type and the rest for the rarity give.
int rolled(std::vector<double> rolls, std::vector<int> weights, double boost = 0, bool boss = false)
{
    Random random;
    random.script(std::move(rolls));
    return generate_item(1, boss, {}, weights, boost, random).rarity;
}

} // namespace

TEST(Gear, strength_price_and_description)
{
    struct Case {
        int rarity, stars;
        double power, score;
        int wave;
        double price;
        char const* text;
    };
    // Power grows by 15 % of its base for each star: 0.25 × 1.3 = 0.325 with two. From rarity 1
    // on, half of it is added as health, so the score is 1.5 times the power. The price is 15 ×
    // (rarity + 1)², tripled by each star: 15 × 4 × 243 = 14580. By wave 10 it has grown fourfold.
    constexpr Case CASES[] = {
        {0, 0, 0.1, 0.1, 0, 15, "Dégâts +10 %"},
        {1, 0, 0.25, 0.375, 1, 60, "Dégâts +25 % · PV max +13 %"},
        {1, 2, 0.325, 0.4875, 10, 2160, "Dégâts +33 % · PV max +16 %"},
        {2, 1, 0.575, 0.8625, 1, 405, "Dégâts +58 % · PV max +29 %"}, // 57.5 goes up
        {1, 5, 0.4375, 0.65625, 1, 14'580, "Dégâts +44 % · PV max +22 %"},
    };
    for (Case const& c : CASES) {
        GearItem const item = weapon(c.rarity, c.stars);
        EXPECT_NEAR(item_power(item), c.power, 1e-9) << c.text;
        EXPECT_NEAR(item_score(item), c.score, 1e-9) << c.text;
        EXPECT_NEAR(sell_value(item, c.wave), c.price, 1e-6) << c.text;
        EXPECT_EQ(plain(describe_item(item)), c.text);
    }
}

TEST(Gear, two_twins_give_a_star_or_the_next_rarity)
{
    EXPECT_EQ(fused(weapon(2, 4)), weapon(2, 5));
    // The sixth step leads to the next rarity and starts again without stars. At the top of the
    // last rarity the item stays as it is.
    EXPECT_EQ(fused(weapon(2, 5)), weapon(3, 0));
    EXPECT_EQ(fused(weapon(8, 5)), weapon(8, 5));
    EXPECT_TRUE(is_maxed(weapon(8, 5)));
    EXPECT_FALSE(is_maxed(weapon(8, 4)));
}

TEST(Gear, only_a_higher_score_is_better)
{
    GearItem const worn = weapon(1, 3);
    // An equal score is not better, so a twin does not replace what is worn. With nothing worn,
    // anything is.
    EXPECT_FALSE(is_better(weapon(1, 3), &worn));
    EXPECT_TRUE(is_better(weapon(2, 0), &worn));
    EXPECT_TRUE(is_better(weapon(0, 0), nullptr));
}

TEST(Gear, drops_follow_their_weights)
{
    EXPECT_EQ(rolled({0, 0.59}, {}), 0); // 60 of 100 are common
    EXPECT_EQ(rolled({0, 0.60}, {}), 1);
    EXPECT_EQ(rolled({0, 0.99}, {}), 3);
    EXPECT_EQ(rolled({0, 0.20}, {}, 0, true), 1); // a boss: 20 of 100
    // A roll of 0 must skip the weight of 0 in front and land on rarity 1.
    EXPECT_EQ(rolled({0, 0}, {0, 70, 25, 5}), 1);
    EXPECT_EQ(rolled({0, 0.999}, {0, 0, 0, 0, 0, 0, 0, 0, 1}), 8);
    EXPECT_EQ(rolled({0, 0.59}, {0, 0, 0}), 0);                      // no weight at all: the usual ones
    EXPECT_EQ(rolled({0, 0.59}, {0, 0, 0, 0, 0, 0, 0, 0, 0, 1}), 0); // and so for a list that is too long
    // Negative weights count as nothing, which leaves rarity 1 as the only choice.
    EXPECT_EQ(rolled({0, 0.7}, {-5, 1, -5}), 1);
}

TEST(Gear, a_boost_makes_common_drops_rarer)
{
    // The 40 above common grow by half to 60, and they now take the low end of the roll: 0.41 is
    // under 0.6 and comes out better, 0.61 is common.
    EXPECT_EQ(rolled({0, 0.41}, {}, 0.5), 1); // now 60 of 100 are better than common
    EXPECT_EQ(rolled({0, 0.61}, {}, 0.5), 0);
    EXPECT_EQ(rolled({0, 0.58}, {}, 0.5), 3); // 0.58 / 0.6 of 40 lies behind 28 + 10
    EXPECT_EQ(rolled({0, 0}, {1}, 5), 0);     // nothing better to be had
}

TEST(Gear, a_type_that_the_party_can_wield)
{
    std::vector<HeroId> const party{HeroId::mage, HeroId::warrior, HeroId::warlock, HeroId::healer};
    // The wielders come in the order of the party.
    EXPECT_EQ(wielders(WeaponType::staff, party), (std::vector{HeroId::mage, HeroId::warlock}));
    EXPECT_TRUE(wielders(WeaponType::none, party).empty());

    Random random;
    constexpr WeaponType BOWS[] = {WeaponType::bow};
    // No script here, so the checks must hold for any roll. An empty list of types leaves the
    // choice open.
    EXPECT_EQ(generate_item(1, false, BOWS, {}, 0, random).type, WeaponType::bow);
    EXPECT_NE(generate_item(1, false, {}, {}, 0, random).type, WeaponType::none);
}

TEST(Gear, names)
{
    EXPECT_EQ(display_name(weapon(0, 0)).french(), "Épée de fer");
    EXPECT_EQ(display_name({.type = WeaponType::dagger, .rarity = 8}).french(), "Dague des Origines");
}
