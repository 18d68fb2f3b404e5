/*
 * Tests what enemies do: casts, signatures, plain blows, boss phases, and the bombs and curses
 * they leave on heroes. Each test puts an enemy just before the moment in question by setting its
 * clocks and flags, scripts the random numbers where a target or a swing is drawn, and then runs
 * enemy_casts, enemy_turn, hurt or pass_ailments once or a few times. Results are read from
 * health, mana and ailments, or from signals that the fight sends while it works.
 */
#include "tests/combat/test_fight.h"

#include <gtest/gtest.h>

TEST(Enemies, a_cast_outlives_its_caster)
{
    // The same smash runs once as an ordinary cast and once flagged as a signature, since both
    // must survive the loss of the caster.
    for (bool signature : {false, true}) {
        TestFight fight{{.heroes = {{}, {}}, .enemies = {1, 1e9}}};
        // So many kills soften his hits below the plain ratio, which makes a hit reckoned with his
        // own knowledge recognisable.
        fight->player.bestiary.add_bestiary_kills(
            find_enemy(EnemyId::goblin)->family, 1000000); // his hits are well known
        EnemyRef const goblin = fight->enemies[0];
        goblin->ability = AbilityId::cast_smash;
        goblin->casting = true;
        goblin->sig_casting = signature;
        std::vector<double> hits;
        Connection const avenges = fight->hero_damaged.connect([&](int, double hit) {
            hits.push_back(hit);
            // The reference turns false once he is dead, so he is slain and replaced during the
            // first hit and not again at the later ones.
            if (!goblin)
                return;
            // He dies in the middle of his own cast, after the first hero is struck and before the
            // next.
            fight->hurt(goblin, 1e9, UnitId::none);
            EnemyUnit next;
            next.id = EnemyId::ogre;
            // With an ogre in his place, a second hit worked out from whoever stands there now
            // could differ from the first.
            add_enemy(*fight, next); // at the same place
        });
        enemy_casts(*fight, *goblin, 1);
        // Must hold before the second hit is read below, so it stops the test when it fails.
        ASSERT_GE(hits.size(), 2u);
        EXPECT_LT(hits[0], 1000 * CAST_SMASH_RATIO);
        // Equal hits show that the strength of the cast does not change when its caster is
        // replaced.
        EXPECT_EQ(hits[0], hits[1]);
    }
}

TEST(Enemies, a_cast_leaves_its_mark)
{
    using A = AbilityId;
    struct Case {
        A cast;
        // A pointer to the ailment's field, or null where the cast leaves no lasting mark. The
        // check then compares 0 with 0.
        double Ailments::*mark; // on the first hero
        double seconds;
        double first; // health that is left
        double healer;
        // Of her full mana, and untouched unless a row says otherwise: the drain takes four tenths
        // and 200 health from both.
        double mana = 1; // share
    };
    constexpr Case CASES[] = {
        {A::cast_smash, nullptr, 0, 400, 400},
        {A::cast_poison, &Ailments::poison_time, 6, 1000, 1000},
        {A::cast_roots, &Ailments::stun_time, 4, 600, 1000},
        {A::cast_wound, &Ailments::wound_time, 8, 1000, 1000},
        {A::cast_bomb, &Ailments::bomb_time, 8, 650, 1000},
        {A::cast_meteor, &Ailments::bomb_time, 8, 650, 650},
        {A::cast_mark, &Ailments::mark_time, 6, 1000, 1000},
        {A::cast_curse, &Ailments::curse_time, 12, 1000, 1000},
        {A::cast_charge, nullptr, 0, 1000, 300},
        {A::cast_drain, nullptr, 0, 800, 800, 0.6},
    };
    for (Case const& each : CASES) {
        TestFight fight{{}};
        EnemyUnit& enemy = fight->enemies[0];
        enemy.ability = each.cast;
        enemy.casting = true;
        // Zeros make the draw fall on the first hero, where the marks are looked for.
        fight->random.script({0, 0});
        enemy_casts(*fight, enemy, 1);
        SCOPED_TRACE(static_cast<int>(each.cast));
        EXPECT_EQ(each.mark ? fight.hero(0).ailments.*each.mark : 0, each.seconds);
        EXPECT_NEAR(fight.hero(0).hp, each.first, 1e-6);
        EXPECT_NEAR(fight.hero(1).hp, each.healer, 1e-6);
        EXPECT_NEAR(fight.healer(0).mana, fight->player.healer.max_mana() * each.mana, 1e-6);
        // The wait for the next cast starts over whatever the cast was, also when it did no
        // damage.
        EXPECT_EQ(enemy.cast_clock, CAST_INTERVAL);
    }
}

TEST(Enemies, a_cast_tells_whether_it_took_hold)
{
    using A = AbilityId;
    using C = ClassId;
    struct Case {
        A cast;
        bool took_hold;
        // Seconds for which the party cannot be harmed. Poison, wound, roots, bomb, curse and
        // meteor then report failure, while a smash still reports success.
        double invuln_time = 0;
        // Counts the caster. With four there is room for a summoned one, with five there is not.
        std::size_t enemies = 1;
        // A drain takes hold on a priest and fails on a monk or a hemomancer.
        C healer = C::priest;
    };
    constexpr Case CASES[] = {
        {A::cast_poison, true},       {A::cast_poison, false, 5},
        {A::cast_wound, false, 5},    {A::cast_roots, false, 5},
        {A::cast_bomb, false, 5},     {A::cast_curse, false, 5},
        {A::cast_meteor, true},       {A::cast_meteor, false, 5},
        {A::cast_summon, true, 0, 4}, {A::cast_summon, false, 0, 5},
        {A::cast_drain, true},        {A::cast_drain, false, 0, 1, C::monk},
        {A::cast_smash, true, 5},     {A::cast_drain, false, 0, 1, C::hemomancer},
    };
    for (Case const& each : CASES) {
        // The parentheses matter: they ask for that many enemies of 1e9 health, where braces would
        // list the two numbers as two enemies.
        TestFight fight{{.healers = {{.healer_class = each.healer}}, .enemies = std::vector(each.enemies, 1e9)}};
        EnemyUnit& enemy = fight->enemies[0];
        enemy.id = EnemyId::necromancer;
        enemy.ability = each.cast;
        enemy.casting = true;
        fight->invuln_time = each.invuln_time;
        std::vector<bool> told;
        Connection const hears =
            fight->enemy_cast_resolved.connect([&](EnemyName, Text, bool took_hold) { told.push_back(took_hold); });
        enemy_casts(*fight, enemy, 1);
        // Compares the whole list, so a cast that reports twice or not at all fails too. The row's
        // index is printed, which works because the loop takes the rows by reference.
        EXPECT_EQ(told, std::vector{each.took_hold}) << &each - CASES;
    }
}

TEST(Enemies, a_signature_strikes_whom_its_kind_names)
{
    using S = Signature;
    struct Case {
        S kind;
        // The weakest starts at 450 and the others at 1000. A blast takes 400 from all three, a
        // crush 850 from the front, and a split 600 from two while sparing the weakest.
        std::array<double, 3> hp; // that is left: in front, of the weakest, of the healer
        bool held;
    };
    constexpr Case CASES[] = {
        {S::blast, {600, 50, 600}, false}, {S::crush, {150, 450, 1000}, false},  {S::execute, {1000, 0, 1000}, false},
        {S::split, {400, 450, 400}, true}, {S::silence, {750, 200, 750}, false},
    };
    for (Case const& each : CASES) {
        TestFight fight{{.heroes = {{.row = PartyRow::front}, {.hp = 450}}}};
        EnemyUnit& boss = fight->enemies[0];
        boss.signature = each.kind;
        boss.sig_clock = 1;
        // The clock runs out here and the signature begins. It lands in the second call, after its
        // full casting time.
        enemy_casts(*fight, boss, 1);
        // An interrupt must not stop a signature, so the expected damage below still falls.
        fight->interrupt(boss); // in vain
        enemy_casts(*fight, boss, SIGNATURE_CAST);
        SCOPED_TRACE(static_cast<int>(each.kind));
        for (int place = 0; place < 3; ++place)
            EXPECT_NEAR(fight.hero(place).hp, each.hp[static_cast<std::size_t>(place)], 1e-6) << place;
        EXPECT_EQ(fight->wave_stats.sigs, 1);
        // The count is 1 or 0, which the flag turns into when compared: of these kinds only the
        // split counts as held.
        EXPECT_EQ(fight->wave_stats.sigs_held, each.held);
        EXPECT_EQ(fight.healer(0).silenced.left(SpellId::heal), each.kind == S::silence ? 4 : 0);
        EXPECT_EQ(boss.sig_clock, SIGNATURE_INTERVAL);
    }
}

TEST(Enemies, an_execute_finds_another_when_its_hero_has_fallen)
{
    TestFight fight{{.heroes = {{.hp = 900}, {.hp = 100}}}};
    EnemyUnit& boss = fight->enemies[0];
    boss.signature = Signature::execute;
    boss.sig_clock = 0;
    // The execute begins while hero 1, with 100 health, is the weakest.
    enemy_casts(*fight, boss, 1);
    fight->hurt(fight.hero(1), {.amount = 1e9});
    enemy_casts(*fight, boss, SIGNATURE_CAST);
    // With hero 1 gone, hero 0 at 900 is lower than the healer and takes the 600.
    EXPECT_NEAR(fight.hero(0).hp, 300, 1e-6);
}

TEST(Enemies, moods_and_traits_shape_a_blow)
{
    struct Case {
        // Changes one thing on an otherwise equal enemy. The first row changes nothing and gives
        // the measure: a blow of 150.
        void (*prepare)(EnemyUnit&);
        double front; // health that is left
        double healer;
        // Vampirism returns 45, three tenths of the 150 dealt.
        double regained = 0; // by the enemy
        double mana = 1;     // share
    };
    constexpr Case CASES[] = {
        {[](EnemyUnit&) {}, 850, 1000},
        {[](EnemyUnit& enemy) { enemy.enraged = 5; }, 700, 1000},
        {[](EnemyUnit& enemy) { enemy.phase2 = true; }, 790, 1000},
        {[](EnemyUnit& enemy) { enemy.focus = 5; }, 1000, 850},
        {[](EnemyUnit& enemy) { enemy.traits.add(EliteTrait::vampirism); }, 850, 1000, 45},
        {[](EnemyUnit& enemy) { enemy.traits.add(EliteTrait::siphon); }, 850, 1000, 0, 0.97},
        {[](EnemyUnit& enemy) { enemy.freeze_time = 5; }, 1000, 1000},
        {[](EnemyUnit& enemy) { enemy.casting = true, enemy.cast_time = 3; }, 1000, 1000},
    };
    for (Case const& each : CASES) {
        TestFight fight{{.heroes = {{.row = PartyRow::front}}}};
        EnemyUnit& enemy = fight->enemies[0];
        enemy.dps = 100;
        // A full clock makes one blow due at once, and the turn below adds no time, so exactly one
        // can fall.
        enemy.clock = ENEMY_ATTACK_INTERVAL;
        // Leaves a gap in his health, without which regained health could not show.
        enemy.hp -= 1000;
        each.prepare(enemy);
        fight->random.script({0.5, 0.5, 0.5, 0.5}); // the front row, and an average swing
        enemy_turn(*fight, enemy, 0);
        SCOPED_TRACE(&each - CASES);
        EXPECT_NEAR(fight.hero(0).hp, each.front, 1e-6);
        EXPECT_NEAR(fight.hero(1).hp, each.healer, 1e-6);
        EXPECT_NEAR(enemy.hp, 1e9 - 1000 + each.regained, 1e-3);
        EXPECT_NEAR(fight.healer(0).mana, fight->player.healer.max_mana() * each.mana, 1e-6);
    }
}

TEST(Enemies, a_hex_wounds_with_every_third_blow)
{
    TestFight fight{{.heroes = {{.row = PartyRow::front}}}};
    EnemyUnit& enemy = fight->enemies[0];
    enemy.traits.add(EliteTrait::hex);
    enemy.dps = 1;
    // Focus turns his blows on the healer, so hero 1 is the one to watch.
    enemy.focus = 60; // always the same hero
    for (int blow = 1; blow <= 3; ++blow) {
        // Each turn needs the clock filled again, or no second or third blow would come.
        enemy.clock = ENEMY_ATTACK_INTERVAL;
        enemy_turn(*fight, enemy, 0);
        EXPECT_EQ(fight.hero(1).ailments.wound_time, blow == 3 ? WOUND_DURATION : 0);
    }
}

TEST(Enemies, a_boss_calls_for_help_at_half_his_health)
{
    for (bool slain : {false, true}) {
        TestFight fight{{.enemies = {1000, 1e9}}};
        int raging = 0;
        Connection const told = fight->boss_phase_started.connect([&](int) { ++raging; });
        EnemyUnit& boss = fight->enemies[0];
        boss.boss = true;
        boss.cast_clock = 9;
        fight->hurt(boss, 499, UnitId::none);
        EXPECT_EQ(raging, 0);
        // The boss has 501 left. One more point brings him to exactly half, which starts the
        // phase, while 501 kills him before he can call anyone.
        fight->hurt(boss, slain ? 501 : 1, UnitId::none);
        EXPECT_EQ(raging, !slain);
        // Slain, he leaves the other enemy alone. Otherwise both remain and the helpers join them.
        EXPECT_EQ(fight->enemies.size(), slain ? 1 : 2 + BOSS_PHASE_ADDS);
        EXPECT_EQ(boss.cast_clock, slain ? 9 : BOSS_PHASE_FIRST_CAST);
    }
}

TEST(Enemies, a_bomb_strikes_everybody_unless_its_hero_is_healed)
{
    for (bool healed : {false, true}) {
        TestFight fight{{.heroes = {{.hp = 500}}}};
        HeroUnit& hero = fight.hero(0);
        hero.ailments.bomb_time = BOMB_FUSE;
        // 400 healed is just enough to defuse the bomb, 399 just too little.
        fight.healer(0).soothe(hero, healed ? 400 : 399, Source::regen);
        pass_ailments(*fight, hero, BOMB_FUSE);
        // Defused, he keeps 500 + 400. Otherwise the bomb takes 300 from 899, and the healer loses
        // 300 as well.
        EXPECT_NEAR(hero.hp, healed ? 900 : 599, 1e-6);
        EXPECT_NEAR(fight.hero(1).hp, healed ? 1000 : 700, 1e-6);
    }
}

TEST(Enemies, a_curse_spreads_to_whoever_is_free_of_it)
{
    TestFight fight{{}};
    HeroUnit& hero = fight.hero(0);
    std::vector<std::pair<int, int>> spread;
    Connection const told = fight->curse_spread.connect([&](int from, int to) { spread.emplace_back(from, to); });
    fight->afflict(hero, Threat::curse, CURSE_DURATION);
    // Steps of one second let the curse spread as it would in play. The ailments of hero 1 are not
    // advanced, so only the first curse runs down.
    for (int second = 0; second < 12; ++second)
        pass_ailments(*fight, hero, 1);
    // One entry in twelve seconds: once the healer is cursed too, nobody free of it is left.
    EXPECT_EQ(spread, (std::vector<std::pair<int, int>>{{0, 1}}));
    EXPECT_NEAR(hero.hp, 1000 * (1 - 12 * CURSE_RATIO_PER_SECOND), 1e-6);
    EXPECT_EQ(hero.ailments.curse_time, 0);
}
