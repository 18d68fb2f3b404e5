/*
 * Checks the fighters' health, damage and armour, the gold spent on them and their experience. A
 * hero's figure starts from a base value that grows with level and upgrades, then takes the
 * weapon, perks, bonds and bonuses for the whole party. The healer is a special case: her blows
 * are usually derived from the fighters' average, so what strengthens them reaches her too.
 */
#include "tests/player/test_player.h"

#include <gtest/gtest.h>

using H = HeroId;
using U = HeroUpgradeId;

namespace {

void load(GameState& state, char const* record)
{
    state.load(Json::parse(record));
}

} // namespace

TEST(Heroes, levels_purchases_weapons_perks_and_ranks_work_together)
{
    GameState state{TEST_CLOCK};
    load(state, R"({
        "owned_heroes": ["paladin"], "party_slots": ["warrior", "paladin", "archer", "mage"],
        "hero_levels": {"warrior": {"level": 11}}, "hero_upgrades": {"warrior:hp": 2, "warrior:dmg": 1, "warrior:armor": 5},
        "hero_perks": {"warrior": ["colossus", "riposte"]}, "healer_upgrades": {"might": 3},
        "inventory": [{"uid": 4, "type": "sword", "rarity": 1}], "equipment": {"warrior": 4},
        "divine": {"party_hp": 40, "party_dps": 80}})");

    // Two guardians share 20 % of health; with the priest three of the kingdom share 6 % of armour.
    EXPECT_NEAR(state.heroes.hero_max_hp(H::warrior), 160 * 1.4 * 1.2544 * 1.125 * 1.4 * 1.1, 1e-6);
    EXPECT_NEAR(state.heroes.hero_dps(H::warrior), 6 * 1.4 * 1.12 * 1.25 * 1.25 * 1.2 * 1.259712, 1e-6);
    // Armour adds up: five ranks at 0.03, ten levels at 0.004 and the shared 0.06.
    EXPECT_NEAR(state.heroes.hero_armor(H::warrior), 0.15 + 0.04 + 0.06, 1e-9);
    EXPECT_NEAR(state.heroes.hero_armor(H::healer), 0.06, 1e-9);

    double const mean = state.heroes.average_fighter_dps();
    // The other three bring 7, 12 and 15 and share the party's factors. The sum is divided by the
    // four fighters, without the healer, who then strikes for 0.4 of that mean.
    EXPECT_NEAR(mean, (state.heroes.hero_dps(H::warrior) + (7 + 12 + 15) * 1.2 * 1.259712) / 4, 1e-6);
    EXPECT_NEAR(state.heroes.hero_dps(H::healer), 0.4 * mean, 1e-6);
}

TEST(Heroes, the_monk_strikes_with_his_fists_or_as_his_party_does)
{
    GameState state{TEST_CLOCK};
    load(state, R"({"healer_class": "monk", "healer_level": 26, "divine": {"party_dps": 40}})");
    EXPECT_NEAR(state.heroes.hero_dps(H::healer), 9 * 2 * 1.1, 1e-9);
    EXPECT_EQ(state.party.hero_row(H::healer), PartyRow::front);

    // Loading replaces the whole state: the party bonus of 1.1 is gone and the path's 1.5 takes
    // its place.
    load(state, R"({"healer_class": "monk", "healer_level": 26, "specialization": "tiger"})");
    EXPECT_NEAR(state.heroes.hero_dps(H::healer), 9 * 2 * 1.5, 1e-9);
    state.heroes.grant_party_xp(1e5);
    // The stronger party now carries him: 0.8 of the fighters' average has passed his fists, and
    // the path's factor still applies.
    EXPECT_NEAR(state.heroes.hero_dps(H::healer), 0.8 * state.heroes.average_fighter_dps() * 1.5, 1e-9);
}

TEST(Heroes, armour_is_complete_once_it_rounds_to_its_cap)
{
    GameState state{TEST_CLOCK};
    load(state, R"({"gold": 1e9, "hero_levels": {"rogue": {"level": 4}}, "hero_upgrades": {"rogue:armor": 19}})");
    // Nineteen ranks at 0.03 and three levels at 0.004 make 0.582. One more rank would reach
    // 0.612, so it may still be bought but is cut to 0.6, and then the sale ends.
    EXPECT_NEAR(state.heroes.hero_armor(H::rogue), 0.582, 1e-9);
    EXPECT_FALSE(state.heroes.is_hero_upgrade_maxed(H::rogue, U::armor));
    EXPECT_TRUE(state.heroes.hero_armor_capped(H::rogue, 1));

    EXPECT_TRUE(state.heroes.buy_hero_upgrade(H::rogue, U::armor));
    EXPECT_EQ(state.heroes.hero_armor(H::rogue), 0.6);
    EXPECT_FALSE(state.heroes.buy_hero_upgrade(H::rogue, U::armor));
}

TEST(Heroes, gold_buys_for_the_healer_and_whoever_was_recruited)
{
    GameState state{TEST_CLOCK};
    load(state, R"({"gold": 82.5})");
    EXPECT_FALSE(state.heroes.buy_hero_upgrade(H::healer, U::dmg)); // her blows follow the fighters'
    // The paladin was not recruited, so he is refused while there is gold enough.
    EXPECT_FALSE(state.heroes.buy_hero_upgrade(H::paladin, U::hp));
    EXPECT_TRUE(state.heroes.buy_hero_upgrade(H::healer, U::hp));   // 25
    EXPECT_TRUE(state.heroes.buy_hero_upgrade(H::warrior, U::dmg)); // 25
    EXPECT_TRUE(state.heroes.buy_hero_upgrade(H::warrior, U::dmg)); // 32.5
    // The gold is used up: 25 + 25 + 32.5 = 82.5.
    EXPECT_FALSE(state.heroes.buy_hero_upgrade(H::mage, U::hp));
    EXPECT_EQ(state.purse->gold, 0);

    EXPECT_NEAR(state.heroes.refund_hero_upgrades(), 57.5, 1e-9); // the healer keeps hers
    EXPECT_EQ(state.heroes.hero_upgrade_level(H::healer, U::hp), 1);
}

TEST(Heroes, experience_gives_several_levels_announced_once)
{
    GameState state{TEST_CLOCK};
    std::vector<std::pair<H, int>> told;
    Connection const hears = state.events.hero_level_up.connect([&](H hero, int level) {
        told.push_back({hero, level});
    });

    state.heroes.grant_hero_xp(H::mage, 100); // 40, then 47.2
    // The healer hears of each level, but a hero's gain is told once with the final level. After
    // 40 and 47.2 there remain 12.8 of the 100.
    EXPECT_EQ(told, (std::vector{std::pair{H::mage, 3}}));
    EXPECT_NEAR(state.heroes.hero_xp(H::mage), 12.8, 1e-9);
    EXPECT_NEAR(state.heroes.hero_xp_to_next(H::mage), 40 * 1.18 * 1.18, 1e-9);

    EXPECT_TRUE(state.heroes.take_over_level(H::rogue, H::mage));
    EXPECT_FALSE(state.heroes.take_over_level(H::rogue, H::mage)); // no longer above
    EXPECT_FALSE(state.heroes.take_over_level(H::archer, H::none));
    // Only the level is taken over, with no experience towards the next, and the mage keeps hers.
    EXPECT_EQ(state.heroes->hero_levels[H::rogue], (HeroLevel{.level = 3}));
    EXPECT_EQ(state.heroes.hero_level(H::mage), 3);
}
