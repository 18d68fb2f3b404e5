/*
 * Checks what zone rules do to heroes and to spells, and when an event may strike in a wave. The
 * helper pulse chooses a rule by its wave number and sets it off through pass_zone alone, so
 * nothing else in the fight moves. After that pass_ailments runs down the marks on a single hero,
 * while fight.pass lets the whole fight go on. Outcomes hears only what happens after it is built,
 * so it has to stand before the first threat. The expected numbers rest on heroes who have 1000 hp
 * unless a case says otherwise.
 */
#include "tests/combat/test_fight.h"

#include <gtest/gtest.h>

namespace {

// The rule of that wave's zone strikes once. A roll of 0 picks the first hero who can be struck.
void pulse(TestFight& fight, int wave)
{
    fight->random.script({0});
    fight->current_wave = wave;
    // The clock is set to just as much as pass_zone is about to take, so it runs out in this one
    // call. Afterwards it goes back to 0, over whatever the strike has left in it.
    fight->inner->zone_clock = 0.1;
    pass_zone(*fight, 0.1);
    fight->inner->zone_clock = 0;
    // Puts the high rolls back, so that the rest of the test does not draw from the script with
    // the single 0.
    fight->random.script(std::vector<double>(10000, 0.99));
}

// How threats of the zone have ended, in order: avoided?
using Outcome = std::pair<Threat, bool>;
// The listener holds the address of this object, so it must stay where it was built. The list is
// declared before the connection: it exists when the first threat is heard, and it outlives the
// connection.
struct Outcomes {
    explicit Outcomes(Combat& fight)
        : heard{fight.zone_threat_resolved.connect(
              [this](Threat threat, int, bool avoided) { all.emplace_back(threat, avoided); })}
    {}

    std::vector<Outcome> all;
    Connection heard;
};

} // namespace

TEST(Zones, leave_their_mark_on_a_hero)
{
    struct Case {
        int wave;
        // A pointer to the field that the rule fills, so that one loop can read a different
        // ailment for each wave.
        double Ailments::*mark;
        double seconds;
        double health; // that is left after it has run out
    };
    // Poison and the plant take 240 in 6 seconds, which is 40 a second or 4 % of 1000. Lava,
    // scarabs and darkness cost 300 by the time they run out, the stun nothing.
    constexpr Case CASES[] = {
        {41, &Ailments::stun_time, 2, 1000},   {61, &Ailments::poison_time, 6, 1000 - 240},
        {121, &Ailments::lava_time, 3, 700},   {141, &Ailments::scarab_time, 10, 700},
        {161, &Ailments::dark_time, 20, 700},  {241, &Ailments::snap_time, 6, 1000 - 240},
        {261, &Ailments::hammer_time, 2, 900},
    };
    for (Case const& each : CASES) {
        TestFight fight{{.heroes = {{.row = PartyRow::front}}}};
        HeroUnit& hero = fight.hero(0);
        pulse(fight, each.wave);
        EXPECT_EQ(hero.ailments.*each.mark, each.seconds) << each.wave;
        // Halves are exact in binary, so left reaches 0 without a rest: 3 seconds of lava are six
        // steps, no more.
        for (double left = each.seconds; left > 0; left -= 0.5)
            pass_ailments(*fight, hero, 0.5);
        EXPECT_NEAR(hero.hp, each.health, 1e-6) << each.wave;
    }
}

TEST(Zones, thorns_can_fell_the_party)
{
    TestFight fight{{.heroes = {{.hp = 20}}}};
    for (HeroUnit& hero : fight->heroes)
        hero.hp = 1;
    // The fall of the last hero ends the fight within the pulse itself: no time passes before the
    // state is read.
    pulse(fight, 21);
    EXPECT_EQ(fight->state, Combat::State::RESTING);
}

TEST(Zones, a_shield_holds_the_lava_back)
{
    TestFight fight{{}};
    Outcomes const outcomes{*fight};
    // The same hero is struck twice. The first lava has to run out before the second pulse, or the
    // outcomes would not come one after the other. The shield of 400 is more than the 300 that
    // lava takes from an unshielded hero.
    for (double shield : {400.0, 0.0}) {
        fight.hero(0).shield.amount = shield;
        pulse(fight, 121);
        pass_ailments(*fight, fight.hero(0), LAVA_WARNING);
    }
    EXPECT_EQ(outcomes.all, (std::vector<Outcome>{{Threat::lava, true}, {Threat::lava, false}}));
}

TEST(Zones, heals_chase_scarabs_break_the_darkness_and_free_from_the_plant)
{
    TestFight fight{{.heroes = {{.hp = 100}}}};
    Outcomes const outcomes{*fight};
    HeroUnit& hero = fight.hero(0);
    Seat& healer = fight.healer(0);
    Source const source = source_of(SpellId::heal);

    // Threats are laid on directly here, so neither the wave nor a roll has a say in them.
    fight->afflict(hero, Threat::scarab, SCARAB_DURATION);
    // A soothe gives health but does not chase scarabs; a heal of the same size does. Both count
    // in full, so the hero goes from 100 to 120.
    healer.soothe(hero, 10, source);
    EXPECT_GT(hero.ailments.scarab_time, 0);
    healer.heal(hero, 10, source);
    EXPECT_EQ(hero.ailments.scarab_time, 0);

    fight->afflict(hero, Threat::dark, DARKNESS_DURATION);
    // Darkness swallows 300 of healing before it breaks. The soothe of 250 vanishes whole and
    // leaves 120; of the heal of 80 the first 50 fill the 300, and 30 reach the hero: 150.
    healer.soothe(hero, 250, source);
    EXPECT_NEAR(hero.hp, 120, 1e-6);
    healer.heal(hero, 80, source);
    EXPECT_NEAR(hero.hp, 150, 1e-6);
    EXPECT_EQ(hero.ailments.dark_time, 0);

    fight->afflict(hero, Threat::snap, CARNIVORE_SECONDS);
    // A wound halves heals, as the resonance test shows, so 399 comes to 199.5 and 400 to 200. The
    // smaller one does not open the plant.
    hero.ailments.wound_time = 1;
    healer.heal(hero, 399, source);
    EXPECT_GT(hero.ailments.snap_time, 0);
    healer.heal(hero, 400, source);
    EXPECT_EQ(hero.ailments.snap_time, 0);
    EXPECT_EQ(
        outcomes.all, (std::vector<Outcome>{{Threat::scarab, true}, {Threat::dark, true}, {Threat::snap, true}}));
}

TEST(Zones, a_hero_in_the_plant_does_not_strike)
{
    TestFight fight{{}};
    fight.hero(0).dps = 100;
    fight.hero(0).ailments.snap_time = CARNIVORE_SECONDS;
    // The plant holds for 6 seconds in the table above, so 5.5 lie within its time and 3 more
    // reach well beyond it.
    fight.pass(5.5);
    EXPECT_EQ(fight->enemies[0].hp, 1e9);
    fight.pass(3);
    EXPECT_LT(fight->enemies[0].hp, 1e9);
}

TEST(Zones, the_hammer_spares_the_healthy_and_who_is_out_of_time)
{
    TestFight fight{{.heroes = {{.row = PartyRow::front}, {.hp = 800, .row = PartyRow::front}, {}}}};
    // Stasis takes the first hero in front out of the choice, so the roll of 0 falls on the second
    // one.
    fight.hero(0).ailments.stasis_time = 1;
    pulse(fight, 261);
    EXPECT_EQ(fight.hero(0).ailments.hammer_time, 0);
    EXPECT_GT(fight.hero(1).ailments.hammer_time, 0);
    EXPECT_EQ(fight.hero(2).ailments.hammer_time, 0);
    pass_ailments(*fight, fight.hero(1), STEAM_HAMMER_WARNING);
    EXPECT_NEAR(fight.hero(1).hp, 600, 1e-6); // 800 of 1000 is not above the line

    // Hero 0 is still in stasis, since only the ailments of hero 1 have been passed. With both out
    // of reach, the front row is empty.
    fight.hero(1).ailments.stasis_time = 1; // nobody in front: the back row
    pulse(fight, 261);
    EXPECT_GT(fight.hero(2).ailments.hammer_time, 0);
}

TEST(Zones, the_void_swallows_what_protects_a_hero)
{
    TestFight fight{{.heroes = {{}, {}}}};
    // The second hero on purpose: a roll of 0 would take the first, unless those who have
    // something to lose are preferred.
    HeroUnit& hero = fight.hero(1);
    hero.boosts.bark.lay(0.3, 5);
    hero.boosts.bloom_stacks = 2;
    hero.boosts.bloom_time = 8;
    fight.healer(0).lay_hot(hero, 10, 5, source_of(SpellId::renew));
    pulse(fight, 221);
    // One sum stands for four checks: it is 0 only when the bark, both parts of the bloom and the
    // hot are gone.
    EXPECT_EQ(hero.boosts.bark.time + hero.boosts.bloom_stacks + hero.boosts.bloom_time + hero.hot.time, 0);
    EXPECT_EQ(hero.hp, 1000);

    pulse(fight, 221); // nothing is left to swallow
    EXPECT_NEAR(fight.hero(0).hp, 900, 1e-6);
}

TEST(Zones, silence_takes_one_spell)
{
    TestFight fight{{.healers = {{.level = 2}}, .heroes = {{.hp = 100}}}};
    // The cast must be under way before the first pulse, because the test also wants to see it
    // broken off.
    ASSERT_TRUE(fight->cast(SpellId::heal));
    std::vector<SpellId> silenced;
    Connection const told =
        fight->zone_pulse.connect([&](ZoneRule, int, SpellId spell) { silenced.push_back(spell); });
    // Twenty pulses are more than she has spells. Once the last one is silenced, further pulses
    // must report nothing, or a spell would be counted twice below.
    for (int i = 0; i < 20; ++i)
        pulse(fight, 81);
    ASSERT_FALSE(silenced.empty()); // once for each spell that she knows
    EXPECT_EQ(silenced[0], SpellId::heal);
    EXPECT_FALSE(fight.healer(0).is_casting());
    for (SpellId spell : silenced)
        EXPECT_EQ(std::count(silenced.begin(), silenced.end(), spell), 1);
}

TEST(Zones, thin_air_and_blizzard_weigh_on_spells)
{
    TestFight fight{{.healers = {{.level = 16}}, .heroes = {{.hp = 100}}}};
    Spell const& heal = *fight.healer(0).loadout->spells.spell_def(SpellId::heal);
    double const cost = fight->spell_cost_now(heal);
    pulse(fight, 181);
    EXPECT_NEAR(fight->spell_cost_now(heal), cost * 1.5, 1e-6);
    fight.pass(4);
    EXPECT_NEAR(fight->spell_cost_now(heal), cost, 1e-6);

    pulse(fight, 201);
    fight.healer(0).cooldowns.set(SpellId::shield, 10);
    fight.pass(1);
    // In a blizzard a second takes only 0.7 from a cooldown: 10 - 0.7 = 9.3.
    EXPECT_NEAR(fight.healer(0).cooldowns.left(SpellId::shield), 9.3, 1e-6);
}

TEST(Zones, in_a_resonance_a_single_heal_bounces_once)
{
    TestFight fight{{.healers = {{.level = 16}}, .heroes = {{.hp = 100}, {.hp = 300}, {.hp = 400}}}};
    Seat& healer = fight.healer(0);
    double const power = healer.power_of(SpellId::heal);
    pulse(fight, 281);
    fight.hero(0).ailments.wound_time = 1; // it halves the heal, not what bounces off
    // No target is given: the heal lands on hero 0, and its bounce goes to the one at 300, not to
    // the one at 400.
    land_spell(healer, SpellId::heal, nullptr, false);
    EXPECT_NEAR(fight.hero(0).hp, 100 + power / 2, 1e-6);
    EXPECT_NEAR(fight.hero(1).hp, 300 + power / 2, 1e-6);
    EXPECT_EQ(fight.hero(2).hp, 400);

    land_spell(healer, SpellId::wave, nullptr, false); // heals everybody: nothing bounces
    // The meter still shows the one bounce of the heal, so the wave has added nothing to it.
    EXPECT_NEAR(fight->wave_meter.healing[Source::resonance], power / 2, 1e-6);
    // A tenth of 1000 would be 100; while the resonance lasts, a cast hits a quarter harder.
    EXPECT_NEAR(cast_hit(*fight, fight.hero(0), 0.1), 125, 1e-6);
}

TEST(Zones, an_event_strikes_once_in_a_wave)
{
    struct Case {
        double pick;
        double EnemyUnit::*mark;
    };
    for (Case const& each : {Case{0, &EnemyUnit::enraged}, Case{0.4, &EnemyUnit::focus}, Case{0.9, nullptr}}) {
        TestFight fight{{}};
        int events = 0;
        Connection const told = fight->event_started.connect([&](FightEvent, int) { ++events; });
        fight->current_wave = 9;
        // The first roll lets an event come at all, and the second picks which one: rage, focus or
        // poison.
        fight->random.script({0.34, each.pick, 0, 0});
        schedule_event(*fight);
        // The event is due about 3 seconds in: nothing at 2.9, there at 3.1. The 100 seconds after
        // that show that no second one follows.
        pass_event(*fight, 2.9);
        EXPECT_EQ(events, 0);
        pass_event(*fight, 0.2);
        pass_event(*fight, 100);
        EXPECT_EQ(events, 1);
        EXPECT_GT(each.mark ? fight->enemies[0].*each.mark : fight.hero(0).ailments.poison_time, 0) << each.pick;

        fight->current_wave = 20; // a boss brings enough
        // Even rolls of 0, the most willing there are, bring no event in a boss wave, so the count
        // stays at 1.
        fight->random.script({0, 0, 0, 0});
        schedule_event(*fight);
        pass_event(*fight, 100);
        EXPECT_EQ(events, 1);
    }
}
