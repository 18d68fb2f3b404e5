/*
 * Checks which statuses a hero's list names, in which order and in what words. Each case starts
 * from a healthy hero, lets before change it, and compares the whole list, so an extra or
 * misplaced entry fails as well as a lacking one. Ailments come ahead of shield and boosts, and
 * some states hide others.
 */
#include "battle/statuses.h"

#include <gtest/gtest.h>

namespace {

// The last two times are not part of the hero and are passed to statuses beside him; most rows
// leave them at 0.
struct Case {
    char const* what;
    void (*before)(HeroUnit&);
    std::vector<std::string> words;
    double invuln_left = 0;
    double party_hot_left = 0;
};

std::vector<std::string> words_of(std::vector<StatusEntry> const& entries)
{
    std::vector<std::string> words;
    for (StatusEntry const& entry : entries)
        words.push_back(entry.words.str());
    return words;
}

// The shield is left on purpose: a fallen hero must not be listed with it.
void fall(HeroUnit& hero)
{
    hero.alive = false;
    hero.hp = 0;
    hero.shield.amount = 500;
}

} // namespace

TEST(Statuses, name_what_lies_on_a_hero_the_most_important_first)
{
    for (Case const& one : {
             Case{"well", [](HeroUnit&) {}, {}},
             Case{
                 "harm, guard and help",
                 [](HeroUnit& hero) {
                     // Set in another order than the expected one, so the list has to sort them.
                     // Times are rounded up: 0.4 reads 1 s, 1.2 and the 1.5 of invulnerability
                     // read 2 s.
                     hero.boosts.force.time = 3;
                     hero.shield.amount = 12'500;
                     hero.ailments.wound_time = 1.2;
                     hero.ailments.stun_time = 0.4;
                     hero.ailments.bomb_time = 4;
                     hero.ailments.dark_absorb = 30;
                     hero.ailments.lava_time = 2;
                 },
                 {"Lave 2 s", "Bombe 4 s", "Étourdi 1 s", "Ténèbres 30", "Anti-soin 2 s", "Bouclier 12,5K",
                  "Force 3 s", "Divin 2 s"},
                 1.5},
             Case{"less than a point of shield", [](HeroUnit& hero) { hero.shield.amount = 0.6; }, {}},
             Case{
                 "an hourglass hides its debt",
                 [](HeroUnit& hero) {
                     hero.ailments.debt = 40;
                     hero.ailments.hourglass_time = 2;
                 },
                 {"Sablier 2 s"}},
             Case{"the debt after it", [](HeroUnit& hero) { hero.ailments.debt = 40; }, {"Dette 40"}},
             Case{
                 "his own renewal hides the party's",
                 [](HeroUnit& hero) { hero.hot.time = 2; },
                 {"Rénov. 2 s"},
                 0,
                 9},
             Case{"the party's", [](HeroUnit&) {}, {"Régén. 9 s"}, 0, 9},
             Case{
                 "the glyph that ends first",
                 [](HeroUnit& hero) {
                     // Of two glyphs of a kind only the one ending sooner is named, 7 and not 20.
                     // The kinds are not sorted by time, as the ward with 30 comes first.
                     hero.glyphs.add({.kind = GlyphKind::mend, .left = 20});
                     hero.glyphs.add({.kind = GlyphKind::mend, .left = 7});
                     hero.glyphs.add({.kind = GlyphKind::ward, .left = 30});
                 },
                 {"Glyphe de garde 30 s", "Glyphe de vie 7 s"}},
             Case{
                 "all blades at once",
                 [](HeroUnit& hero) {
                     // Three blades together make one entry instead of three.
                     hero.enchant = {Blade::life, Blade::guard, Blade::echo};
                     hero.enchant_time = 6;
                 },
                 {"Arsenal 6 s"}},
             Case{"just well enough", [](HeroUnit& hero) { hero.hp = 300; }, {}},
             Case{"in danger", [](HeroUnit& hero) { hero.hp = 299; }, {"En danger"}},
             Case{"down", fall, {"À terre"}},
             Case{
                 "felled by a foe",
                 [](HeroUnit& hero) {
                     fall(hero);
                     // The known foe and the size of his blow replace the plain words for a fallen
                     // hero; true makes him an elite.
                     hero.fell_to = {.from = {EnemyId::orc, true}, .amount = 1200};
                 },
                 {"Orc d'élite · 1,2K"}},
             Case{
                 "a specter",
                 [](HeroUnit& hero) {
                     fall(hero);
                     // A specter's remaining time takes the place of the fall, with 4.2 rounded up
                     // to 5.
                     hero.ghost_time = 4.2;
                 },
                 {"Spectre 5 s"}},
         }) {
        SCOPED_TRACE(one.what);
        HeroUnit hero;
        hero.hp = hero.max_hp = 1000;
        one.before(hero);
        EXPECT_EQ(words_of(statuses(hero, one.invuln_left, one.party_hot_left)), one.words);
    }
}
