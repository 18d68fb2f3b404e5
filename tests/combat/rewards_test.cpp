/*
 * Tests what a won or lost fight pays and where the party stands afterwards, on the main road, in
 * the weekly challenge and in the dungeon. A Campaign is built from saved JSON and drives a real
 * Combat through win, start, pass and hurt. Rewards listens to the signals of that fight, so the
 * tests check both what was announced and what the game state holds. A listener has to be attached
 * before the event it should hear, and some tests attach it late on purpose, to miss what start
 * says.
 */
#include "tests/combat/campaign.h"

#include <gtest/gtest.h>

namespace {

// What a fight pays, as its signals tell.
struct Rewards {
    // The handlers capture this, so a Rewards has to stay where it was built: a copy or a moved
    // object would leave them writing into the old one. Build it after its Campaign, so that it is
    // destroyed first.
    explicit Rewards(Combat& fight)
        : heard{
              fight.relic_found.connect([this](RelicId) { ++relics; }),
              fight.item_dropped.connect([this](GearItem const&) { ++items; }),
              fight.wave_cleared.connect([this](int, double paid, double) { gold = paid; }),
              fight.boss_graded.connect([this](BossGrade const& given) { grade = given; }),
              fight.message.connect([this](Line const& line) { journal += line.str() + '\n'; }),
          }
    {}

    int relics = 0;
    int items = 0;
    // Overwritten by the latest cleared wave, while relics and items add up over the whole test.
    double gold = 0;
    BossGrade grade;
    std::string journal;
    // Declared last, so the handlers are connected after the members they write to exist and are
    // dropped before those are destroyed.
    std::array<Connection, 5> heard;
};

} // namespace

TEST(Waves, a_boss_who_has_no_new_relic_pays_double)
{
    Campaign game{R"({"wave": 20, "best_wave_run": 20})"};
    Rewards rewards{game.fight};
    game.win();
    EXPECT_EQ(rewards.relics, 2);
    EXPECT_EQ(rewards.items, 1);
    EXPECT_NEAR(rewards.gold, wave_gold(20), 1e-6);

    // The same boss again: the relics stay at 2, so none was new, the second item brings the count
    // to 2, and the pay is twice wave_gold(20).
    game.state.waves.stand_at(20);
    game.start();
    game.win();
    EXPECT_EQ(rewards.relics, 2);
    EXPECT_EQ(rewards.items, 2);
    EXPECT_NEAR(rewards.gold, 2 * wave_gold(20), 1e-6);
}

TEST(Waves, the_slain_drop_weapons)
{
    // The two rolls for common enemies close in on the chance: 0.04 still drops and 0.05 no longer
    // does. An elite drops even at 0.99, so its roll does not decide.
    struct Case {
        bool elite;
        double roll;
        int items;
    };
    for (Case const& each : {Case{false, 0.04, 1}, Case{false, 0.05, 0}, Case{true, 0.99, 1}}) {
        Campaign game{R"({"wave": 12, "best_wave_run": 12})"};
        Rewards rewards{game.fight};
        EnemyUnit& enemy = game.fight.enemies[0];
        // Read before the blow, so the lookup does not depend on an enemy that has been killed.
        FamilyId const family = find_enemy(enemy.id)->family;
        if (each.elite)
            enemy.traits.add(EliteTrait::hex);
        // Scripted right before the blow, so that the kill is what draws it.
        game.fight.random.script({each.roll});
        game.fight.hurt(enemy, 1e18, UnitId::none);
        EXPECT_EQ(rewards.items, each.items) << each.roll;
        EXPECT_EQ(game.state.bestiary.bestiary_count(family), 1);
    }
}

TEST(Waves, the_challenge_promises_no_loot)
{
    Campaign game{attempt_with(R"("wave": 12)")};
    ASSERT_TRUE(game.state.trial.resume_challenge());
    game.start();
    // Attached after start, so that the journal holds only what the kill says.
    Rewards rewards{game.fight};
    // An elite would surely drop on the main road, which makes the empty journal a strict check.
    // Gold is still paid.
    game.fight.enemies[0].traits.add(EliteTrait::hex);
    double const gold = game.state.purse->gold;
    game.fight.hurt(game.fight.enemies[0], 1e18, UnitId::none);
    EXPECT_GT(game.state.purse->gold, gold);
    EXPECT_EQ(rewards.journal, "");
}

TEST(Waves, a_lost_challenge_costs_the_main_party_nothing)
{
    Campaign game{attempt_with(R"("wave": 3)")};
    // The main party stands at wave 12 while the attempt is at wave 3, so the wave read at the end
    // tells which of the two goes on.
    game.state.waves.reach(12);
    game.state.waves.stand_at(12);
    ASSERT_TRUE(game.state.trial.resume_challenge());
    game.start();
    // Emptied so that the full mana at the end can only come from the return to the main fight.
    game.fight.healers[0].mana = 0;
    for (HeroUnit& hero : game.fight.heroes.now())
        game.fight.hurt(hero, {.amount = 1e18});
    game.pass(0.1);
    EXPECT_EQ(game.fight.current_wave, 12);
    EXPECT_EQ(game.fight.state, Combat::State::FIGHTING);
    EXPECT_EQ(game.fight.healers[0].mana, game.state.healer.max_mana());
    for (HeroUnit const& hero : game.fight.heroes)
        EXPECT_EQ(hero.hp, hero.max_hp);
}

TEST(Waves, a_retreat_names_the_wave_that_follows)
{
    Campaign game{R"({"wave": 12, "best_wave_run": 12})"};
    Rewards rewards{game.fight};
    // The handler moves the party from 12 to 11 while the wipe is being told. The message expected
    // below names 10, one below 11, so it has to follow the place the handler chose and not the
    // wave that was lost.
    Connection const led_back =
        game.fight.party_wiped.connect([&] { game.state.waves.travel_to_wave(game.state.waves->wave - 1); });
    for (HeroUnit& hero : game.fight.heroes.now())
        game.fight.hurt(hero, {.amount = 1e18});
    game.pass(0.1);
    EXPECT_NE(rewards.journal.find("retour à la vague 10."), std::string::npos) << rewards.journal;
}

TEST(Waves, what_a_full_bag_cannot_take_is_sold)
{
    Campaign game{R"({"wave": 20, "best_wave_run": 20, "relics_owned": ["staff_dawn"]})"};
    // Fills the bag until add_item refuses. The loop ends only because a full bag returns false.
    while (game.state.gear.add_item(game.state.gear.new_item(false))) {
    }
    Rewards rewards{game.fight};
    game.win();
    EXPECT_EQ(rewards.items, 0);
    EXPECT_NE(rewards.journal.find("Sac plein : "), std::string::npos) << rewards.journal;
    // The purse holds more than the pay of the wave, since the price of the sold item comes on
    // top.
    EXPECT_GT(game.state.purse->gold, rewards.gold);
}

TEST(Waves, a_boss_is_graded_by_deaths_waste_and_signatures)
{
    Campaign game{R"({"wave": 20, "best_wave_run": 20})"};
    Rewards rewards{game.fight};
    game.fight.wave_stats.deaths = 2;
    game.fight.wave_stats.sigs = 2;
    game.fight.wave_stats.sigs_held = 1;
    game.fight.wave_meter.healing[source_of(SpellId::heal)] = 70;
    game.fight.wave_meter.overheal[source_of(SpellId::heal)] = 30;
    // If regeneration counted, the waste would be 30 of 1000 and not 30 of 100, and the score
    // would differ.
    game.fight.wave_meter.healing[Source::regen] = 900; // nobody's work
    game.win();
    // The deductions of 40, 5 and 15 leave 40 points, which is a C and does not count as a top
    // grade.
    EXPECT_NEAR(rewards.grade.score, 100 - 40 - 5 - 15, 1e-6);
    EXPECT_EQ(rewards.grade.letter, Grade::C);
    EXPECT_EQ(game.state.stats[StatId::top_grades], 0);

    game.state.waves.stand_at(20);
    game.start();
    game.win();
    EXPECT_EQ(rewards.grade.letter, Grade::S);
    EXPECT_EQ(rewards.grade.previous, Grade::C);
    EXPECT_EQ(game.state.stats[StatId::top_grades], 1);

    // Time for the next wave to begin. Winning it brings no grade, and the S of the boss must not
    // linger in last_grade.
    game.pass(2);
    game.win();
    EXPECT_EQ(game.fight.last_grade.letter, Grade::none);
}

TEST(Waves, lead_through_the_dungeon_and_back)
{
    Campaign game{R"({"wave": 58, "best_wave_run": 60})"};
    Combat& fight = game.fight;
    Rewards rewards{fight};
    PerId<GuildBuff, TimedBonus> guild;
    // Ends so late that it cannot run out during the test. The health read below includes it and
    // is compared again after the dungeon.
    guild[GuildBuff::hp] = {.value = 0.2, .until = 1e12};
    game.state.buffs.set_guild_buffs(guild);
    double const health = fight.heroes[0].max_hp;
    ASSERT_TRUE(game.state.dungeon.start_dungeon());
    game.start();
    for (int floor = 1; floor <= DUNGEON_FLOOR_COUNT; ++floor) {
        ASSERT_EQ(fight.current_wave, floor);
        ASSERT_EQ(fight.enemies.size(), 1);
        EXPECT_EQ(fight.enemies[0].id, dungeon_boss(floor).id);
        EXPECT_EQ(fight.fight_level, game.state.dungeon.dungeon_floor_level(floor));
        game.win();
        EXPECT_EQ(fight.state, floor < DUNGEON_FLOOR_COUNT ? Combat::State::TRANSITION : Combat::State::RESTING);
        // Long enough for the transition to end and the next floor to begin. The last floor leads
        // to rest instead, so nothing is waited for there.
        if (floor < DUNGEON_FLOOR_COUNT)
            game.pass(1.6);
    }
    EXPECT_EQ(fight.heroes[0].max_hp, health) << "the guild helps again";
    EXPECT_EQ(rewards.gold, 0);
    EXPECT_GT(rewards.items, 0);
    EXPECT_EQ(fight.current_wave, 58); // shows while the party rests
    game.pass(5.1);
    EXPECT_EQ(fight.current_wave, 58);
}

TEST(Waves, a_dungeon_boss_grows_with_the_party_and_never_shrinks)
{
    Campaign game{R"({"wave": 58, "best_wave_run": 60})"};
    Combat& fight = game.fight;
    ASSERT_TRUE(game.state.dungeon.start_dungeon());
    game.start();
    double dps = 0;
    for (HeroUnit const& hero : fight.heroes)
        dps += hero.is_healer() ? 0 : hero.dps; // a priest strikes too little to count
    EnemyUnit& boss = fight.enemies[0];
    EXPECT_NEAR(boss.max_hp, dps * 40, 1e-3);

    // The wound has to survive the refit as a share. With a dps of 100 the boss has 4000 and is
    // cut to 2000; doubled dps makes that 8000 and 4000. The factor 0.25 then brings the dps to
    // 50, which would ask for only 2000, but the boss keeps 8000 and 4000.
    boss.hp /= 2;
    for (double change : {2.0, 0.25}) {
        for (HeroUnit& hero : fight.heroes)
            hero.dps *= change;
        refit_dungeon_boss(fight);
        EXPECT_NEAR(boss.max_hp, dps * 80, 1e-3);
        EXPECT_NEAR(boss.hp, dps * 40, 1e-3);
    }
}

TEST(Waves, the_challenge_has_levels_rules_and_cards)
{
    // Keyed by rule, because the week decides the rule. The four weeks must bring horde, fury and
    // no_net between them, since operator[] would put 0 for a rule that was not met.
    std::map<ChallengeRule, double> health;
    std::map<ChallengeRule, double> hit;
    for (int week = 2974; week < 2978; ++week) {
        Campaign game{attempt_with(R"("wave": 5, "cards": {"purifier": 1})", week), week};
        ASSERT_TRUE(game.state.trial.resume_challenge());
        game.start();
        Combat& fight = game.fight;
        ChallengeRule const rule = game.state.trial.challenge_rule_id();
        health[rule] = fight.enemies[0].max_hp;
        hit[rule] = cast_hit(fight, fight.heroes[0], 0.5);
        // The sum is 2.864, which becomes level 3.
        EXPECT_EQ(fight.fight_level, 3); // 1 + 4 × 0.45 + 16 × 0.004

        game.win();
        game.pass(5);
        EXPECT_EQ(fight.state, Combat::State::TRANSITION); // the cards wait for a choice
        EXPECT_TRUE(game.state.trial_cards.take_trial_card(game.state.trial_cards->trial_offer[0]));
        game.pass(1.6);
        EXPECT_EQ(fight.current_wave, 6);
    }
    EXPECT_NEAR(health[ChallengeRule::horde], 1.4 * health[ChallengeRule::no_net], 1e-6);
    EXPECT_NEAR(hit[ChallengeRule::fury], 1.3 * hit[ChallengeRule::no_net], 1e-6);
}

TEST(Waves, the_party_of_the_challenge_grows_furious)
{
    Campaign game{attempt_with(R"("wave": 1)")};
    ASSERT_TRUE(game.state.trial.resume_challenge());
    game.start();
    Rewards rewards{game.fight};
    // Nobody may die in the 40 seconds, or the wave would end before the fury has grown.
    for (EnemyUnit& enemy : game.fight.enemies)
        enemy.hp = enemy.max_hp = 1e9;
    game.pass(40.05);
    EXPECT_NEAR(game.fight.fury_mult(), 2, 0.01);
    EXPECT_EQ(game.fight.enrage_in(), -1);
    EXPECT_NE(rewards.journal.find("(+5"), std::string::npos) << rewards.journal;
    EXPECT_NE(rewards.journal.find("dégâts du groupe ×2."), std::string::npos) << rewards.journal;

    double const before = game.fight.enemies[0].hp;
    game.fight.hurt(game.fight.enemies[0], 100, UnitId::none);
    // The blow of 100 takes 200 at double fury. The margin of 1 allows for the fury not being
    // exactly 2.
    EXPECT_NEAR(game.fight.enemies[0].hp, before - 200, 1);
    EXPECT_NEAR(game.state.tally->side_tally.sums[TallyKey::seconds], 40, 0.2);
}

TEST(Waves, a_resumed_attempt_goes_on_with_the_health_it_had)
{
    Campaign game{attempt_with(R"("wave": 3, "health": {"warrior": 0.3, "rogue": 0})")};
    ASSERT_TRUE(game.state.trial.resume_challenge());
    game.start();
    EXPECT_NEAR(game.fight.heroes[0].health(), 0.3, 1e-6);
    EXPECT_NEAR(game.fight.heroes[1].health(), 0.5, 1e-6); // had fallen
    // The saved health serves one start only; the next one begins with full health.
    game.start();
    EXPECT_EQ(game.fight.heroes[0].health(), 1);
}

TEST(Waves, whoever_rises_outside_the_party_is_no_specter_any_more)
{
    Campaign game{"{}"};
    HeroId const warrior = game.fight.heroes[0].hero;
    game.fight.hurt(game.fight.heroes[0], {.amount = 1e9});
    // Ghost time is left over when he leaves the party. He rises with the won wave while outside
    // it, and unless rising clears the rest, his second death would make him a ghost again.
    game.fight.heroes[0].ghost_time = 10;
    game.state.party.set_party_slot(0, HeroId::none);
    game.win();
    game.state.party.set_party_slot(0, warrior);
    HeroUnit& hero = game.fight.heroes[0];
    ASSERT_TRUE(hero.alive);
    game.pass(1.6);
    game.fight.hurt(hero, {.amount = 1e9});
    EXPECT_FALSE(hero.is_ghost());
}
