/*
 * Plays the cartomancer's cards and wheel in small fights and checks the draw clock, the count
 * towards a grand card, the effects of talents and the ultimates. Her seat holds what the tests
 * steer by: the card in hand, whether it is grand, the clock until the next draw and a count for
 * each arcana. Most tests put a card in her hand through play and then read the units or the
 * meter; others script the rolls or write boosts and shields directly.
 */
#include "tests/combat/test_fight.h"

#include <gtest/gtest.h>

namespace {

using S = SpellId;
using T = TalentId;
using P = SpecId;

PlayerIs cartomancer_is(IdList<T> const& talents = {}, P path = P::none, int level = 16)
{
    return {.healer_class = ClassId::cartomancer, .level = level, .path = path, .talents = talents};
}

// A card can be cast only from the hand, so it is put there first. The wheel is no card and is
// turned with an empty hand, which keeps it from playing one along the way. hand_grand is left as
// it is, so a test can set it beforehand.
bool play(TestFight& fight, S spell, int target = -1)
{
    fight.healer(0).cartomancer.hand = spell == S::wheel ? S::none : spell;
    fight.healer(0).cooldowns = {};
    fight.healer(0).mana = 1000;
    return fight->cast(spell, target);
}

} // namespace

TEST(Cartomancer, draws_on_a_clock)
{
    TestFight fight{{.healers = {cartomancer_is()}, .heroes = {{.hp = 100}}}};
    Seat& seat = fight.healer(0);
    std::vector<S> played;
    Connection const told = fight->spell_cast.connect([&](S id, int, bool, Seat&) { played.push_back(id); });
    fight->enemies[0].clock = -100;               // no chance is spent on its blows
    // The script lists the rolls in the order in which the fight asks for them, and a single extra
    // roll would turn the chariot into another card.
    fight->random.script({0.3, 0.99, 0.99, 0.8}); // the sun, two heals that are not critical, the chariot
    fight.pass(1.5);
    EXPECT_EQ(seat.cartomancer.hand, S::none);
    // The first card comes after two seconds. The six that follow bring the next one, and the card
    // still in hand is played to make room.
    fight.pass(0.5);
    EXPECT_EQ(seat.cartomancer.hand, S::sun);
    EXPECT_FALSE(fight->cast(S::tower)); // it is not in her hand

    fight.pass(6); // the next card comes, and the sun plays itself
    EXPECT_EQ(played, (std::vector{S::sun}));
    EXPECT_EQ(seat.cartomancer.hand, S::chariot);
    EXPECT_EQ(seat.cartomancer.arcana_counts[Arcana::sun], 1);

    for (int i = 0; i < 12; ++i) { // too poor to play it: it is thrown away
        // Emptied again before each half second, so that what mana comes back does not add up to
        // the price. After twelve rounds, six seconds, the chariot's time is over, and a card
        // thrown away is not counted.
        seat.mana = 0;
        fight.pass(0.5);
    }
    EXPECT_EQ(seat.cartomancer.arcana_counts[Arcana::chariot], 0);
}

TEST(Cartomancer, the_third_card_of_an_arcana_is_grand)
{
    for (P path : {P::none, P::arcana}) {
        TestFight fight{{.healers = {cartomancer_is({}, path)}, .heroes = {{}, {}}}};
        // The grand card is the third of its arcana, or the second on the path of arcana, so the
        // loop plays two or one before it.
        int const every = path == P::arcana ? 2 : 3;
        for (int i = 1; i < every; ++i) {
            EXPECT_FALSE(cartomancer::will_be_grand(fight.healer(0), S::tower));
            ASSERT_TRUE(play(fight, S::tower, 0));
            ASSERT_TRUE(play(fight, S::strength)); // others may come in between
            // Takes the ordinary shield off again, so the grand tower meets a bare hero.
            fight.hero(0).shield = {};
        }
        EXPECT_TRUE(cartomancer::will_be_grand(fight.healer(0), S::tower));
        ASSERT_TRUE(play(fight, S::tower, 0));
        // The card was aimed at hero 0. That hero 1 has a shield of 140 shows that a grand tower
        // covers the others too.
        EXPECT_NEAR(fight.hero(1).shield.amount, 80 * 1.75, 1e-6);
        // Playing the grand card starts the count anew.
        EXPECT_FALSE(cartomancer::will_be_grand(fight.healer(0), S::tower));
    }
}

// Two wounded heroes and two enemies; her blow is 10, and her level makes heals 1.75 times as strong.
TEST(Cartomancer, what_sun_and_wheel_give)
{
    // Heals are the sum over both heroes: the plain sun gives 2 * 70 = 140. With sun_rise, 182
    // come at once and 0.4 of that, 72.8, within the five seconds, 254.8 in all.
    struct Case {
        char const* name;
        P path;
        IdList<T> talents;
        S spell;
        double seconds;
        double healed; // by that spell
        double dealt;  // to each enemy
    };
    // clang-format off
    Case const cases[] = {
        {"the sun",                  P::none,  {},                             S::sun,   0, 2 * 70, 0},
        {"a full sun of the stars",  P::stars, {T::sun_power},                 S::sun,   0, 2 * 70 * 1.3 * 1.25, 0},
        {"a rising sun",             P::none,  {T::sun_power, T::sun_rise},    S::sun,   5, 2 * 70 * 1.3 * 1.4, 0},
        {"a burning sun",            P::none,  {T::sun_power, T::sun_scorch},  S::sun,   0, 2 * 70 * 1.3, 20},
        {"a lucky wheel",            P::none,  {T::wheel_fast, T::wheel_luck}, S::wheel, 0, 2 * 15 * 1.75, 0},
        {"the wheel of fate",        P::none,  {T::wheel_fast, T::wheel_fate}, S::wheel, 0, 0, 30},
    };
    // clang-format on
    for (Case const& c : cases) {
        SCOPED_TRACE(c.name);
        HeroIs const wounded{.max_hp = 9000, .hp = 100};
        TestFight fight{{
            .healers = {cartomancer_is(c.talents, c.path)},
            .heroes = {wounded, wounded},
            .enemies = {1e6, 1e6},
        }};
        fight.give_blow(0, 10);
        fight.healer(0).cartomancer.draw_clock = 100; // no card comes in between
        ASSERT_TRUE(play(fight, c.spell));
        fight.pass(c.seconds);
        EXPECT_NEAR(fight.healed(c.spell), c.healed, 1e-6);
        // Read from the second enemy, since the damage has to reach both.
        EXPECT_NEAR(1e6 - fight->enemies[1].hp, c.dealt, 1e-6);
    }
}

TEST(Cartomancer, strength_goes_to_whoever_strikes_hardest)
{
    PlayerIs const healer = cartomancer_is({T::strength_long, T::strength_twin}, P::fate);
    TestFight fight{{.healers = {healer}, .heroes = {{}, {}, {}}}};
    // The two strongest stand behind hero 0, so a card that simply went by place would show.
    fight.hero(1).dps = fight.hero(2).dps = 50;
    ASSERT_TRUE(play(fight, S::strength));
    EXPECT_EQ(fight->hero_might(fight.hero(0)), 0);
    for (int place : {1, 2}) {
        EXPECT_NEAR(fight->hero_might(fight.hero(place)), 0.4, 1e-9);
        EXPECT_NEAR(fight.hero(place).boosts.force.time, 25, 1e-9);
    }
}

TEST(Cartomancer, a_strong_hero_feeds_on_the_blow_that_wins)
{
    TestFight fight{{
        .healers = {cartomancer_is({T::strength_long, T::strength_leech}), {.level = 1}},
        .heroes = {{.hp = 100}},
        .enemies = {1},
    }};
    fight.hero(0).dps = 100;
    fight.hero(0).boosts.force = {.time = 5, .ratio = 0.3};
    // The blow is 100 * 1.3 = 130, and a tenth of it feeds him. The enemy had a single hp, so the
    // 13 are reckoned from the blow and not from what the enemy lost; they also arrive although
    // the fight is already won.
    hero_blow(*fight, fight.hero(0));
    EXPECT_TRUE(fight->over());
    EXPECT_NEAR(fight.hero(0).hp, 100 + 13, 1e-6);
}

TEST(Cartomancer, a_chariot_guards_and_tramples)
{
    IdList<T> const guard{T::chariot_fast, T::chariot_guard};
    IdList<T> const trample{T::chariot_fast, T::chariot_trample};
    TestFight fight{{
        .healers = {cartomancer_is(guard), cartomancer_is(trample), {.healer_class = ClassId::bard, .level = 6}},
        .enemies = {1e6, 1e6},
    }};
    ASSERT_TRUE(play(fight, S::chariot, 0));
    EXPECT_NEAR(fight->hero_haste(fight.hero(0)), 0.4, 1e-9);

    fight.healer(2).bard.melody = S::march;
    // The two reductions multiply: 100 * 0.8 * 0.85 = 68, where adding them would leave 65.
    fight->hurt(fight.hero(0), {.amount = 100});
    EXPECT_NEAR(fight.hero(0).hp, 1000 - 100 * 0.8 * 0.85, 1e-6);

    fight.hero(0).dps = 100;
    // The second player has the trampling talent but played no card. It works on the chariot that
    // the first one gave, and a quarter of the blow of 100 reaches the second enemy.
    hero_blow(*fight, fight.hero(0));
    EXPECT_NEAR(fight->enemies[1].hp, 1e6 - 25, 1e-6);
}

TEST(Cartomancer, a_falling_tower_mends_and_strikes)
{
    IdList<T> const refuge{T::tower_strong, T::tower_refuge};
    IdList<T> const bolt{T::tower_strong, T::tower_bolt};
    TestFight fight{{.healers = {cartomancer_is(refuge), cartomancer_is(bolt)}, .heroes = {{.hp = 500}}}};
    fight.give_blow(1, 10);
    fight.healer(0).shield(fight.hero(0), 50, source_of(S::tower));
    // The shield of 50 breaks under 60 and lets 10 through, then its fall heals 200. The bolt of
    // 30, three blows of 10, comes from the talent of the second player, who did not lay the
    // shield.
    fight->hurt(fight.hero(0), {.amount = 60, .announced = true});
    EXPECT_NEAR(fight.hero(0).hp, 500 + 200 - 10, 1e-6);
    EXPECT_NEAR(fight->enemies[0].max_hp - fight->enemies[0].hp, 30, 1e-6);
}

TEST(Cartomancer, the_wheel_must_stay_within_her_means)
{
    for (bool rich : {true, false}) {
        TestFight fight{{.healers = {cartomancer_is()}, .heroes = {{.hp = 100}}}};
        Seat& seat = fight.healer(0);
        seat.cartomancer.hand = S::sun; // 30 mana, and 40 for the wheel
        // With 70 the wheel plays the sun as well and nothing is left. With 69 it would lack one
        // mana for both, so it takes only its own 40 and leaves 29. Either way a new, grand card
        // is in her hand.
        seat.mana = rich ? 70 : 69;
        ASSERT_TRUE(fight->cast(S::wheel));
        EXPECT_EQ(fight.healed(S::sun) > 0, rich);
        EXPECT_EQ(seat.mana, rich ? 0 : 29);
        EXPECT_NE(seat.cartomancer.hand, S::none);
        EXPECT_TRUE(seat.cartomancer.hand_grand);
    }
}

TEST(Cartomancer, a_grand_card_from_the_wheel_counts_for_nothing)
{
    TestFight fight{{.healers = {cartomancer_is()}, .heroes = {{.hp = 100}, {.hp = 100}}}};
    // Marks the coming card as one from the wheel. It heals twice the usual 70, yet the sun's
    // count stays at 0, so such cards bring no other grand card nearer.
    fight.healer(0).cartomancer.hand_grand = true;
    ASSERT_TRUE(play(fight, S::sun));
    EXPECT_NEAR(fight.hero(1).hp, 100 + 2 * 70, 1e-6);
    EXPECT_EQ(fight.healer(0).cartomancer.arcana_counts[Arcana::sun], 0);
}

TEST(Cartomancer, ultimates)
{
    TestFight world{{.healers = {cartomancer_is({}, P::fate, 21)}, .heroes = {{}, {}}}};
    // Cast directly and not through play, since the wheel needs no card in hand. It gives strength
    // and chariot to the whole party at once.
    ASSERT_TRUE(world->cast(S::wheel));
    EXPECT_NEAR(world->hero_might(world.hero(1)), 0.4, 1e-9);
    EXPECT_NEAR(world->hero_haste(world.hero(1)), 0.4, 1e-9);
    EXPECT_EQ(world.hero(1).boosts.chariot.time, 10);

    TestFight magician{{.healers = {cartomancer_is({}, P::arcana, 21)}, .heroes = {{.hp = 100}, {.hp = 100}}}};
    std::vector<Arcana> played;
    Connection const told =
        magician->card_played.connect([&](int, Arcana arcana, int, bool) { played.push_back(arcana); });
    ASSERT_TRUE(magician->cast(S::wheel));
    // One turn plays the four arcana in this order. The doubled values, 2 * 80 healed and a shield
    // of 160 on the second hero, show that they come as grand cards.
    EXPECT_EQ(played, (std::vector{Arcana::strength, Arcana::sun, Arcana::tower, Arcana::chariot}));
    EXPECT_NEAR(magician.hero(1).hp, 100 + 2 * 80, 1e-6);
    EXPECT_NEAR(magician.hero(1).shield.amount, 160, 1e-6);
}
