/*
 * Holds the tables of enemies, waves, hints and dungeon floors against each other and against
 * fixed numbers. Some tests walk through whole tables and ask that entries agree, so a new enemy
 * or family is checked as soon as it is listed. Others pin what is worked out from the tables:
 * spawn chances, boss waves, levels and the French sentences of the bestiary. A change of balance
 * therefore also shows up here as a changed text.
 */
#include "data/bestiary.h"
#include "data/dungeon.h"
#include "data/hints.h"
#include "data/waves.h"
#include "tests/data/plain.h"

#include <gtest/gtest.h>

#include <set>

TEST(Enemies, each_has_what_its_tricks_need)
{
    for (EnemyId id : all_ids<EnemyId>()) {
        Enemy const& enemy = *find_enemy(id);
        EXPECT_TRUE(find_family(enemy.family)) << to_text(id);
        // Comparing two truths checks both directions: a summoner needs someone to summon, and
        // nobody else may name one. The signature and its name are tied in the same way. The cast
        // name is asked for in one direction only, so a name without a cast would pass.
        EXPECT_EQ(enemy.summons != EnemyId::none, enemy.ability == AbilityId::cast_summon) << to_text(id);
        EXPECT_EQ(enemy.signature == Signature::none, enemy.sig_name.empty()) << to_text(id);
        EXPECT_FALSE(is_cast(enemy.ability) && enemy.cast_name.empty()) << to_text(id);
    }
    for (std::span<Enemy const> led : {bosses(), dungeon_bosses()})
        for (Enemy const& boss : led)
            EXPECT_NE(boss.signature, Signature::none) << to_text(boss.id);
}

TEST(Enemies, natives_come_while_their_zone_lasts)
{
    for (Enemy const& enemy : enemies()) {
        EXPECT_GE(enemy.min_wave, 1) << to_text(enemy.id);
        // Only the first wave of a native is compared. The marsh hydra comes from wave 75, so
        // zone_for_wave(75) has to be the marsh.
        EXPECT_TRUE(enemy.zone == ZoneId::none || enemy.zone == zone_for_wave(enemy.min_wave).id)
            << to_text(enemy.id);
    }
}

TEST(Enemies, elites_bear_a_name_of_their_own)
{
    EXPECT_EQ(fill("%s explose !", {enemy_name({EnemyId::goblin, true})}), "Gobelin d'élite explose !");
    EXPECT_EQ(fill("%s explose !", {enemy_name({EnemyId::goblin})}), "Gobelin explose !");
}

TEST(Enemies, bosses_by_wave)
{
    using enum EnemyId;
    // Late bosses return after 60 waves: the wyrm at 300 and 360, the serpent at 320 and 380.
    for (auto [wave, boss] :
         {std::pair{20, scarecrow},
          {120, fallen_king},
          {300, crystal_wyrm},
          {320, crowned_serpent},
          {360, crystal_wyrm},
          {380, crowned_serpent},
          {400, titan_smith}})
        EXPECT_EQ(boss_for_wave(wave).id, boss) << wave;
    // The way back from boss to waves. Someone who leads no wave gets an empty list.
    EXPECT_EQ(boss_waves(scarecrow), std::vector{20});
    EXPECT_EQ(boss_waves(crowned_serpent), (std::vector{260, 320, 380}));
    EXPECT_TRUE(boss_waves(goblin).empty());
}

TEST(Enemies, chances_of_a_wave_add_up)
{
    for (int wave : {1, 3, 19, 41, 60, 215, 300}) {
        double sum = 0;
        for (SpawnChance const& entry : spawn_chances(wave))
            sum += entry.chance;
        // The chances are sums of fractions such as 0.4 / 20, which binary cannot hold exactly,
        // hence the margin.
        EXPECT_NEAR(sum, 1, 1e-9) << wave;
    }
}

TEST(Enemies, natives_take_more_than_half_of_the_places)
{
    // Wave 45: eighteen who come anywhere, and the bat and the spider of the cave.
    SpawnChances const cave = spawn_chances(45);
    EXPECT_EQ(cave.size(), 20);
    // Four tenths are shared by all twenty, six tenths by the two natives alone. A native has 0.02
    // + 0.3 = 0.32, anyone else 0.02, and 2 × 0.32 + 18 × 0.02 = 1.
    for (SpawnChance const& entry : cave)
        EXPECT_NEAR(entry.chance, entry.enemy->zone == ZoneId::cave ? 0.4 / 20 + 0.6 / 2 : 0.4 / 20, 1e-9)
            << to_text(entry.enemy->id);
    // A zone that is given overrides the one of the wave: bat and spider drop out, and the
    // eighteen remain.
    EXPECT_EQ(spawn_chances(45, ZoneId::forest).size(), 18);
}

TEST(Enemies, what_a_signature_takes)
{
    // A split blow of 1.2 is shared by those who take it: among three it is 0.4 each. Nobody
    // counts as one, which keeps the division from meeting a 0. Without a signature the ratio is
    // 0.4, and the number of heroes does not matter.
    EXPECT_EQ(signature_ratio(Signature::split, 0), 1.2);
    EXPECT_NEAR(signature_ratio(Signature::split, 3), 0.4, 1e-9);
    EXPECT_EQ(signature_ratio(Signature::none, 5), 0.4);
    EXPECT_EQ(signature_effect(Signature::none).french(), "imparable · tout le groupe");
}

TEST(Enemies, what_a_cast_has_done)
{
    using enum EnemyId;
    // Sapper and phoenix have an outcome of their own. The others, and no enemy at all, fall back
    // on the sentence about the group.
    for (auto [enemy, told] :
         {std::pair{goblin_sapper, "Salve : une bombe est posée"},
          {ash_phoenix, "Salve : 2 héros brûlent"},
          {ogre, "Salve frappe le groupe"},
          {goblin, "Salve frappe le groupe"},
          {none, "Salve frappe le groupe"}})
        EXPECT_EQ(cast_outcome_text(enemy, "Salve"), told);
}

TEST(Bestiary, tiers)
{
    // A tier begins with its very number of kills: 4 is still tier 0, 5 is tier 1, 60 is tier 2.
    // Beyond the third there is nothing more, however many fall.
    for (auto [kills, tier] : {std::pair{0, 0}, {4, 0}, {5, 1}, {59, 1}, {60, 2}, {600, 3}, {1'000'000, 3}})
        EXPECT_EQ(bestiary_tier_for(FamilyId::orcs, kills), tier) << kills;
    EXPECT_EQ(bestiary_tier_for(FamilyId::none, 9999), 0);
}

TEST(Bestiary, tells_every_trick)
{
    std::vector<std::string> beasts;
    for (std::string const& line : bestiary_mechanics(FamilyId::beasts))
        beasts.push_back(plain(line));
    // Stops the test if the count is off, since the lines below are read by their index, up to 13.
    ASSERT_EQ(beasts.size(), 14u);
    EXPECT_EQ(beasts[0], "Loup gris (dès la vague 4) : PV ×0,9, dégâts ×1,3, coups simples.");
    EXPECT_EQ(
        beasts[1],
        "Champignon marcheur (dès la vague 12) : PV ×1,2, dégâts ×0,8 ; 50 % de ses coups "
        "empoisonnent (4 % des PV max par seconde pendant 6 s).");
    EXPECT_EQ(
        beasts[5],
        "Hydre des marais (Marais, dès la vague 75) : PV ×2,8, dégâts ×1,2 ; incante Triple morsure "
        "(4 s) toutes les 12 s : tout le groupe est empoisonné 6 s.");
    // A boss fills two lines, one for his strength and his cast, the next for his signature blow.
    // Only the beginnings are compared here.
    EXPECT_TRUE(beasts[7].starts_with("Araignée-reine (boss de la vague 40) : PV ×5,5, dégâts ×1,44 ; incante "));
    EXPECT_TRUE(beasts[8].starts_with("Coup signature Morsure de la reine, imparable, annoncé 5 s à l'avance toutes "
                                      "les 30 s : le héros de devant le plus solide perd 85 % "));
    EXPECT_EQ(
        beasts[9],
        "Roi des rats (boss du donjon, étage 1) : PV ×4,2, dégâts ×1,44 ; incante Appel des égouts "
        "(4 s) toutes les 12 s : appelle 2 × Chauve-souris géante en renfort (5 ennemis au plus).");
    EXPECT_EQ(
        beasts[13],
        "Boss : sous 50 % de PV, il frappe 40 % plus fort, incante deux fois plus souvent et appelle "
        "2 renforts.");
}

TEST(Bestiary, fills_all_its_sentences)
{
    for (BestiaryFamily const& family : bestiary()) {
        std::vector<std::string> const lines = bestiary_mechanics(family.id);
        EXPECT_FALSE(lines.empty()) << to_text(family.id);
        for (std::string const& line : lines) {
            // A placeholder left in the text means that a sentence got fewer values than it asks
            // for; a double percent sign means that it was never filled at all.
            EXPECT_EQ(line.find("%d"), line.npos) << line;
            EXPECT_EQ(line.find("%s"), line.npos) << line;
            EXPECT_EQ(line.find("%%"), line.npos) << line;
            EXPECT_TRUE(line.ends_with('.')) << line;
        }
    }
}

TEST(Hints, have_a_title_and_meet_their_danger)
{
    for (ThreatHint const& hint : threat_hints())
        EXPECT_NE(hint.text.french().find(" : "), std::string_view::npos) << to_text(hint.id);
    for (EliteTrait trait : all_ids<EliteTrait>())
        EXPECT_TRUE(threat_hint(elite_hint(trait)).french().starts_with(elite_trait_name(trait).french()));
    // Split has a hint of its own, while crush shares the general one.
    EXPECT_EQ(signature_hint(Signature::split), HintId::sig_split);
    EXPECT_EQ(signature_hint(Signature::crush), HintId::signature);
}

TEST(Dungeon, floors)
{
    // Floors out of range are drawn to the nearest end: -3 gives the boss of the first floor, 9
    // that of the fifth.
    EXPECT_EQ(dungeon_floor_def(-3).boss, EnemyId::rat_king);
    EXPECT_EQ(dungeon_floor_def(9).boss, EnemyId::basilisk);
    EXPECT_EQ(dungeon_zone(5).rule, ZoneRule::royal_guard);
    // Backdrops go round in threes instead: 4 is 1 again, and 0 and -3 both land on 3, so the
    // remainder must not turn negative.
    for (auto [floor, backdrop] :
         {std::pair{-3, "dungeon_3"}, {0, "dungeon_3"}, {1, "dungeon_1"}, {3, "dungeon_3"}, {4, "dungeon_1"}})
        EXPECT_EQ(dungeon_backdrop(floor), backdrop) << floor;
    EXPECT_EQ(dungeon_floor_of(EnemyId::basilisk), 5);
    EXPECT_EQ(dungeon_floor_of(EnemyId::kraken), 0);
    // Ten levels below the base, two more for each floor after the first, and at least 1: 20 - 10
    // + 2 × 4 = 18, while 3 - 10 is raised to 1.
    for (auto [base, floor, level] : {std::tuple{20, 1, 10}, {20, 5, 18}, {150, 1, 140}, {150, 5, 148}, {3, 1, 1}})
        EXPECT_EQ(dungeon_level(base, floor), level);
}
