/*
 * Checks the rules of raids and duos on the fight that decides them: how strong the monster is,
 * whom its sweep and its brand strike, how a raid ends and what is counted. Most tests build a
 * TestRaid, set health and ailments by hand, let time pass and listen to the fight's signals.
 * Heroes 0 to 3 are the fighters and the healers' units follow in the order of their seats. The
 * last test sets the details aside and plays random raids, checking after each step that the fight
 * is still sound.
 */
#include "tests/combat/guild.h"
#include "tests/combat/test_raid.h"

namespace {

using C = ClassId;

} // namespace

TEST(Raid, the_monster_grows_with_healers_and_levels)
{
    // The two figures are factors. Two more healers raise the blows to 2.4 and leave the health
    // alone; level 15 raises both, to 1.2 and 1.4; level 3 gives no discount.
    struct Case {
        std::vector<ClassId> healers;
        int level;
        double hp; // against one healer and a monster of the team's level
        double dps;
    };
    for (Case const& is : {
             Case{{C::priest}, 10, 1, 1},
             Case{{C::priest, C::priest, C::priest}, 10, 1, 2.4},
             Case{{C::priest}, 15, 1.2, 1.4},
             Case{{C::priest}, 3, 1, 1},
         }) {
        TestRaid raid{is.healers, a_raid(is.level)};
        // What the party deals in a second, each hero weighted by what his skill is worth.
        double blows = 0;
        for (HeroUnit const& hero : raid.fight.heroes)
            blows += hero.dps * guild_fighter_worth(hero.skill);
        EnemyUnit const& monster = raid.fight.enemies[0];
        // At a factor of 1 the monster needs 72 seconds to deal the whole party's health, and the
        // party 140 seconds of its weighted blows to bring the monster down.
        EXPECT_NEAR(monster.dps, raid.party_hp() / 72 * is.dps, 1e-6);
        EXPECT_NEAR(monster.max_hp, blows * 140 * is.hp, 1e-6);
        EXPECT_EQ(monster.signature, Signature::none);
    }
}

TEST(Raid, the_sweep_strikes_the_weakest_fighter)
{
    TestRaid raid{{C::priest}, a_raid(15)};
    raid.calm();
    // Keeps each hero the sweep has chosen, so a second choice or a change of target would show in
    // the list.
    std::vector<int> eyed;
    Connection const told = raid.fight.sweep_started.connect([&](int hero) { eyed.push_back(hero); });
    HeroUnit& weakest = raid.fight.heroes[0]; // the duelist
    raid.pass(12.1);
    ASSERT_EQ(eyed, (std::vector{0}));
    // Set after he was chosen, so the blow to come is measured from a known health.
    weakest.hp = weakest.max_hp * 0.9;
    raid.pass(2.6);
    // The sweep takes 0.45 of his full health, times the 1.4 of a level 15 monster, less his
    // armor. Without armor that would be 0.9 - 0.63 = 0.27. The tolerance leaves room for what he
    // regains by himself.
    EXPECT_NEAR(weakest.health(), 0.9 - 0.45 * 1.4 * (1 - weakest.armor), 0.02);

    weakest.hp = 1;
    raid.pass(18.3); // he is eyed again, and falls before the blow
    raid.fight.hurt(weakest, {.amount = 1e9});
    raid.pass(5);
    EXPECT_EQ(eyed, (std::vector{0, 0}));
    // The blow meant for the fallen is lost; it does not pass to the next fighter.
    EXPECT_EQ(raid.fight.heroes[1].health(), 1);

    raid.fight.revive(weakest, 0.5);
    raid.pass(16);
    ASSERT_GT(weakest.ailments.sweep_time, 0);
    // Falls and rises again while he is eyed. The sweep neither spares him nor lands the moment he
    // is up: 0.3 seconds later he is whole, and 2.5 seconds after that he has been struck.
    raid.fight.hurt(weakest, {.amount = 1e9});
    raid.fight.revive(weakest, 1);
    raid.pass(0.3);
    EXPECT_EQ(weakest.health(), 1) << "there is still time to shield him";
    raid.pass(2.5);
    EXPECT_LT(weakest.health(), 0.7);
}

TEST(Raid, nobody_heals_her_own_brand)
{
    // A raid with a single healer has no brand, since nobody would be left to heal it.
    TestRaid alone{{C::priest}};
    alone.calm();
    alone.pass(21);
    EXPECT_EQ(alone.fight.heroes[4].ailments.brand_time, 0);

    TestRaid raid{{C::priest, C::chronomancer}};
    raid.calm();
    raid.pass(20.1);
    HeroUnit& branded = raid.fight.heroes[5]; // the last one, by the highest roll
    EXPECT_GT(branded.ailments.brand_time, 7);
    raid.pass(3);
    // 1 - 0.165 = 0.835 after three seconds.
    EXPECT_NEAR(branded.health(), 1 - 3 * 0.055, 0.02); // 6 % a second, and everybody's own regrowth

    // Her own heal must leave the health exactly as it was; the same heal from the other seat
    // counts in full and is booked to that healer.
    double const before = branded.hp;
    raid.fight.healers[1].heal(branded, 10, source_of(SpellId::heal));
    EXPECT_EQ(branded.hp, before);
    raid.fight.healers[0].heal(branded, 10, source_of(SpellId::heal));
    EXPECT_NEAR(branded.hp, before + 10, 1e-6);
    EXPECT_NEAR(raid.fight.healers[0].raid_healing, 10, 1e-6);
}

TEST(Raid, a_branded_healer_still_heals_the_others)
{
    struct Way {
        C id;
        SpellId spell;
        bool reaches_her; // what heals over time does
    };
    constexpr Way WAYS[] = {
        {C::priest, SpellId::heal, false},   {C::priest, SpellId::renew, true},
        {C::druid, SpellId::bloom, true},    {C::chronomancer, SpellId::rewind, false},
        {C::monk, SpellId::chi_wave, false}, {C::scribe, SpellId::quill, false},
    };
    // Each spell is tried unaimed and aimed at herself, and both must end on the same hero.
    for (Way const& way : WAYS)
        for (bool const aimed_at_her : {false, true}) {
            TestRaid raid{{way.id, C::bard}};
            raid.calm();
            HeroUnit& self = *raid.fight.healers[0].unit;
            HeroUnit& fighter = raid.fight.heroes[1];
            self.ailments.brand_time = RAID_BRAND_SECONDS;
            // At 0.3 against the fighter's 0.5 she would be the natural choice of a spell without
            // a target, so only the brand can turn it away from her.
            self.hp = self.max_hp * 0.3; // the most wounded of all
            fighter.hp = fighter.max_hp * 0.5;
            int target = -1;
            Connection const told =
                raid.fight.spell_cast.connect([&](SpellId, int hero, bool, Seat&) { target = hero; });
            ASSERT_TRUE(raid.fight.cast(way.spell, aimed_at_her ? self.index : -1));
            // Time enough for a spell that has to be cast first; spell_cast then tells whom it
            // reached.
            raid.pass(2);
            // Two seconds on, a direct heal has gone to the fighter even if it was aimed at her,
            // while healing over time has gone to her even if it was not aimed.
            EXPECT_EQ(target, way.reaches_her ? self.index : fighter.index) << to_text(way.spell);
        }
}

TEST(Raid, a_branded_healer_who_alone_is_wounded_hears_who_can_heal_her)
{
    TestRaid raid{{C::priest, C::bard}};
    raid.calm();
    HeroUnit& self = *raid.fight.healers[0].unit;
    self.hp = 10;
    self.ailments.brand_time = RAID_BRAND_SECONDS;
    std::vector<std::string_view> heard;
    Connection const told =
        raid.fight.cast_failed.connect([&](Line const& why, Seat&) { heard.push_back(why.french); });
    // She is the only one wounded, so there is nobody to turn the heal to. Both ways of ordering
    // it are refused with the same sentence, which tells her why.
    EXPECT_FALSE(raid.fight.cast(SpellId::heal));
    EXPECT_FALSE(raid.fight.tap_hero(self.index));
    EXPECT_EQ(heard, std::vector<std::string_view>(2, "Seul un autre soigneur peut vous soigner."));

    HeroUnit& fighter = raid.fight.heroes[1];
    fighter.hp = 10;
    // The same tap on herself works as soon as a fighter is wounded, and heals him instead.
    EXPECT_TRUE(raid.fight.tap_hero(self.index));
    EXPECT_GT(fighter.hp, 10);
}

TEST(Raid, a_brand_wastes_nothing_of_what_her_spells_heal_beside)
{
    struct Way {
        C id;
        std::vector<SpellId> spells;
        std::vector<int> healed;
    };
    for (Way const& way : {
             Way{C::templar, {SpellId::sentence}, {0}},
             Way{C::alchemist, {SpellId::vial_life, SpellId::vial_acid}, {0, 1}}, // the second by their recipe
             Way{C::monk, {SpellId::chi_wave}, {0, 1, 2}},
         }) {
        TestRaid raid{{way.id, C::bard}};
        raid.calm();
        HeroUnit& self = *raid.fight.healers[0].unit;
        self.dps = 1;
        self.ailments.brand_time = RAID_BRAND_SECONDS;
        // The lowest of all at 0.1; the fighters follow with 0.2, 0.4 and 0.6. A spell that looks
        // for the most wounded would thus spend its first share on her, where the brand lets it do
        // nothing.
        self.hp = self.max_hp * 0.1;
        for (int place : {0, 1, 2})
            raid.fight.heroes[place].hp = raid.fight.heroes[place].max_hp * (0.2 + 0.2 * place);
        std::vector<int> healed;
        Connection const told =
            raid.fight.hero_healed.connect([&](int hero, double, bool, Seat&) { healed.push_back(hero); });
        for (SpellId spell : way.spells) {
            ASSERT_TRUE(raid.fight.cast(spell));
            raid.pass(1.5);
        }
        // The list is compared whole: her own index must not be in it, and the fighters must come
        // in order, the most wounded first.
        EXPECT_EQ(healed, way.healed) << to_text(way.id);
    }
}

TEST(Raid, a_branded_healer_is_promised_only_what_reaches_her)
{
    TestRaid raid{{C::priest, C::bard}};
    HeroUnit& self = *raid.fight.healers[0].unit;
    self.hp = 10;
    for (bool const branded : {false, true}) {
        self.ailments.brand_time = branded ? RAID_BRAND_SECONDS : 0;
        // The wave heals directly, so its preview for her falls to nothing under the brand. The
        // promise of renew stays, because healing over time still reaches her.
        EXPECT_EQ(raid.fight.heal_preview(SpellId::wave)[self].amount > 0, !branded);
        EXPECT_GT(raid.fight.heal_preview(SpellId::renew)[self].amount, 0);
    }
}

TEST(Raid, ends_by_time_by_a_fall_or_by_the_monsters)
{
    // One way to end a raid and the result it must report. The function is a plain pointer, which
    // lambdas without captures turn into, so the table can be constexpr.
    struct Ending {
        void (*how)(TestRaid&);
        bool won;
        // True when the time has run out with fighters still standing: not won, but not lost to
        // the monster either.
        bool held;
        double monster_left;
        // Counts the fighters, not the two healers: 4 of a party of 6.
        int alive;
    };
    constexpr Ending ENDINGS[] = {
        {[](TestRaid& raid) { raid.fight.raid_left = 0.05, raid.pass(0.1); }, false, true, 0.25, 4},
        {[](TestRaid& raid) { raid.fight.hurt(raid.fight.enemies[0], 1e12, UnitId::healer); }, true, false, 0, 4},
        {[](TestRaid& raid) {
             for (HeroUnit& hero : raid.fight.heroes)
                 raid.fight.hurt(hero, {.amount = 1e9});
             raid.pass(0.1);
         },
         false, false, 0.25, 0},
    };
    for (Ending const& ending : ENDINGS) {
        TestRaid raid{{C::priest, C::druid}};
        raid.calm();
        // A quarter left, so monster_left has to be measured against the full health to come out
        // as 0.25.
        raid.fight.enemies[0].hp *= 0.25;
        std::vector<RaidResult> results;
        Connection const told =
            raid.fight.raid_finished.connect([&](RaidResult const& result) { results.push_back(result); });
        raid.fight.healers[1].heal(raid.fight.heroes[0], 5, source_of(SpellId::heal)); // nobody was wounded
        ending.how(raid);
        // One ending gives one result, however the raid came to it.
        ASSERT_EQ(results.size(), 1u);
        EXPECT_EQ(results[0].won, ending.won);
        EXPECT_EQ(results[0].held, ending.held);
        EXPECT_EQ(results[0].monster_left, ending.monster_left);
        EXPECT_EQ(results[0].fighters_alive, ending.alive);
        // An entry for each healer, also for the priest, who has healed nobody.
        EXPECT_EQ(results[0].healing.size(), 2u);
        EXPECT_EQ(raid.fight.state, Combat::State::IDLE);
        EXPECT_FALSE(raid.fight.raid_active());
        EXPECT_TRUE(raid.fight.enemies.empty());
    }
}

TEST(Raid, books_nothing_for_the_state_that_serves_all_raids)
{
    TestRaid raid{{C::priest}, a_duo(DuoRuleId::none)};
    // Wounded, so the heal has something to do and would count as a cast if this state kept count.
    raid.fight.heroes[0].hp = 1;
    EXPECT_TRUE(raid.fight.cast(SpellId::heal, 0));
    raid.pass(3);
    raid.fight.hurt(raid.fight.enemies[0], 1e12, UnitId::healer);
    // The raid's own state stays empty although a spell was cast and a monster felled, because it
    // belongs to no single player.
    EXPECT_EQ(raid.server.stats[StatId::casts], 0);
    EXPECT_EQ(raid.server.stats[StatId::kills], 0);
    EXPECT_EQ(raid.server.bestiary.bestiary_count(find_enemy(duo_enemies()[0].id)->family), 0);
}

TEST(Raid, spells_left_at_the_camp_stay_there)
{
    TestRaid raid{{C::cartomancer, C::shaman}};
    raid.calm();
    // The sun is the one card she has brought, so whatever is drawn for her must be that.
    raid.fight.healers[0].allowed_spells = {SpellId::heal, SpellId::sun};
    std::string failed;
    Connection const told = raid.fight.cast_failed.connect([&](Line const& line, Seat&) { failed = line.str(); });
    EXPECT_FALSE(raid.fight.cast(SpellId::wheel));
    EXPECT_EQ(failed, "Sort laissé au camp pour ce raid.");
    raid.pass(2.1);
    EXPECT_EQ(raid.fight.healers[0].cartomancer.hand, SpellId::sun);
    EXPECT_NEAR(raid.fight.healers[0].cartomancer.draw_clock, 12, 0.2);

    Seat& shaman = raid.fight.healers[1];
    // Just the rain is allowed. Both totems have half a second left, and after one second the rain
    // has been set anew while the stone has run out and was not replaced.
    shaman.allowed_spells = {SpellId::rain_totem};
    shaman.shaman.totems.add({Element::rain, 0.5});
    shaman.shaman.totems.add({Element::stone, 0.5});
    raid.pass(1);
    EXPECT_GT(shaman.shaman.totems.left(Element::rain), 1);
    EXPECT_EQ(shaman.shaman.totems.left(Element::stone), 0);
}

TEST(Duo, stage_follows_stage_and_a_boss_raises_the_fallen)
{
    TestRaid duo{{C::priest, C::druid}, a_duo(DuoRuleId::glass)};
    Combat& fight = duo.fight;
    // The figures of a level 10 fighter before the duo's rule; glass leaves him 0.7 of that
    // health.
    FighterStats const duelist = guild_fighter_stats(FighterId::duelliste, 10);
    EXPECT_NEAR(fight.heroes[0].max_hp, duelist.hp * 0.7, 1e-6);
    // He falls at the very start and must stay down through stages 1 to 4. Only the end of the
    // fourth, where a single enemy stands, brings him back, with half his health.
    fight.hurt(fight.heroes[0], {.amount = 1e9});
    for (int stage = 1; stage < 5; ++stage) {
        EXPECT_EQ(fight.current_wave, stage);
        EXPECT_EQ(fight.heroes[0].alive, false);
        EXPECT_EQ(fight.enemies.size() == 1, stage == 4);
        // Strikes until the wave number changes, so it clears a stage whatever the number of its
        // monsters.
        while (fight.current_wave == stage)
            fight.hurt(fight.enemies[0], 1e12, UnitId::healer);
    }
    EXPECT_EQ(fight.heroes[0].health(), 0.5);
    EXPECT_EQ(fight.state, Combat::State::FIGHTING);
    // A hundred seconds of 900 are gone.
    fight.raid_left = 900 - 100;
    EXPECT_NEAR(raids::ramp(fight), 2.2, 1e-9);
}

TEST(Duo, an_echo_halves_the_second_heal)
{
    TestRaid duo{{C::priest, C::druid}, a_duo(DuoRuleId::echo)};
    duo.calm();
    HeroUnit& hero = duo.fight.heroes[3];
    hero.hp = 100;
    // Heals the same hero by 10 from the given seat and returns what he really gained.
    auto const gained = [&](int seat) {
        return duo.fight.heal({.by = duo.fight.healers[static_cast<std::size_t>(seat)], .hero = hero, .amount = 10})
            .gained;
    };
    EXPECT_EQ(gained(0), 10);
    EXPECT_EQ(gained(0), 10);
    // The other healer comes right after the first and gets half. The first could repeat her own
    // heal without loss, so what counts is the change of healer. After 3.1 seconds the echo is
    // over and a heal is whole again.
    EXPECT_EQ(gained(1), 5);
    duo.pass(3.1);
    EXPECT_EQ(gained(0), 10);
}

TEST(Raid, stays_sound_with_every_class_under_any_orders)
{
    for (bool const is_duo : {false, true})
        for (std::uint64_t seed : {1, 2, 3}) {
            // The guild and the random orders share one seed, so a failing run can be repeated
            // exactly.
            Guild guild{seed};
            Random whim{seed};
            Combat& fight = *guild.fight;
            int ended = 0;
            Connection const counted = fight.raid_finished.connect([&](RaidResult const&) { ++ended; });
            // A raid is of level 10, 30 or 50; a duo has the brand rule added. The choice is made
            // once per seed and kept for its five fights.
            RaidConfig config = is_duo ? a_duo(DuoRuleId::brand) : a_raid(10 + 20 * whim.pick(3));
            for (RaidFighter& fighter : config.fighters)
                fighter.id = static_cast<FighterId>(1 + whim.pick(ID_COUNT<FighterId> - 1));
            while (ended < 5) {
                // Starts the next raid as soon as one is over, in the same fight, so anything left
                // behind by the last one would be found by the checks.
                if (!fight.raid_active())
                    fight.start_raid(config);
                // Uneven steps, between a hundredth and a tenth of a second, so nothing can rely
                // on a fixed rhythm.
                fight.advance(whim.between(0.01, 0.1));
                if (whim.chance(0.3))
                    any_order(fight, whim);
                expect_sound(fight);
            }
        }
}
