/*
 * Checks the lights that an arena keeps in its effects list: brief ones set off by casts, and
 * lasting ones that Arena::show derives from the state of the fight. LitFight supplies a fight, a
 * stage and an arena. A typical test changes a unit directly, calls arena.show(-1) so that the
 * list catches up, and then counts or measures what the list holds. Passing time on the stage is
 * what lets lights fade and go, so the order of change, show and pass matters.
 */
#include "battle/attacks.h"
#include "battle/card_looks.h"
#include "battle/cast_looks.h"
#include "battle/looks.h"
#include "battle/totems.h"
#include "battle/zone_looks.h"
#include "look/inks.h"
#include "tests/combat/test_fight.h"
#include "tests/stage/test_stage.h"

namespace {

// The constructor's lambda captures this, so the object has to stay where it was built. The first
// 0.2 seconds pass before a test begins, with the arena already on the screen and 500 high.
struct LitFight {
    explicit LitFight(FightIs const& is = {.heroes = {{}, {}}, .enemies = {1e9, 1e9, 1e9}}) : fight{is}
    {
        stage.show([this](Box& screen) { screen.put(arena).height(500).show(-1); });
        stage.pass(0.2f);
    }

    // Returns copies, so a result stays usable after the next show or pass has changed the arena's
    // own list.
    std::vector<Effect> lights(Effect::Look look)
    {
        std::vector<Effect> found;
        for (Effect const& effect : arena.effects.all())
            if (effect.look == look)
                found.push_back(effect);
        return found;
    }
    // Asks for lasts() as well as the kind, because a light whose cause has ended can stay in the
    // list while it fades and must not count as showing.
    int showing(Lasting shows)
    {
        auto const& all = arena.effects.all();
        return static_cast<int>(std::count_if(all.begin(), all.end(), [shows](Effect const& effect) {
            return effect.shows == shows && effect.lasts();
        }));
    }

    // The order of these members matters: sprites needs the pictures of the stage, and arena needs
    // both the fight and sprites.
    TestFight fight;
    TestStage stage{{}, {720, 1280}, &night()};
    Sprites sprites{stage.pictures()};
    Arena arena{*fight, sprites};
};

} // namespace

TEST(Effects, lightning_goes_from_her_hands_through_all_enemies)
{
    LitFight drawn;
    cast_effect(drawn.arena, CastLook::chain_lightning, -1);
    std::vector<Effect> const bolts = drawn.lights(looks::bolt);
    // Must stop the test on failure, as the lines below index three bolts.
    ASSERT_EQ(bolts.size(), 3u);
    EXPECT_EQ(bolts[0].at.x, drawn.arena.own_healer()->hands().x);
    // Each bolt starts where the one before it ended, and bolt i ends at enemy i, so the chain
    // runs healer, enemy 0, enemy 1, enemy 2.
    for (std::size_t i = 1; i < 3; ++i) {
        EXPECT_EQ(bolts[i].at.x, bolts[i - 1].to.x);
        EXPECT_EQ(bolts[i].to.x, drawn.arena.enemy(static_cast<int>(i))->target().x);
    }
}

TEST(Effects, a_cast_without_its_target_leaves_the_ring_alone)
{
    struct Case {
        CastLook look;
        int target;
        std::size_t lights;
    };
    // With no enemy in the fight, target 0 names no enemy, and -1 names nobody. One light is the
    // ring itself; the sentence has two more.
    for (Case const& one : {
             Case{CastLook::none, 0, 1}, Case{CastLook::heal, -1, 1}, Case{CastLook::siphon, 0, 1},
             Case{CastLook::vial_acid, 0, 1}, Case{CastLook::sentence, 0, 3}, // the healing half of it
         }) {
        LitFight drawn{{.heroes = {{}}, .enemies = {}}};
        cast_effect(drawn.arena, one.look, one.target);
        EXPECT_EQ(drawn.arena.effects.all().size(), one.lights) << static_cast<int>(one.look);
    }
}

TEST(Effects, auras_follow_what_lies_on_a_hero)
{
    struct Case {
        // A plain function pointer is enough since the lambdas capture nothing, and it lets the
        // table be constexpr.
        void (*lay)(HeroUnit&);
        Lasting shows;
        int lights;
    };
    // The rows hold the limits: a shield of 0.9 shows nothing while 1 does, an hourglass hides the
    // debt, a glyph with no time left is skipped, and a fallen hero loses his poison light. Three
    // blades give three lights, not one.
    constexpr Case CASES[] = {
        {[](HeroUnit& hero) { hero.shield.amount = 0.9; }, Lasting::shield, 0},
        {[](HeroUnit& hero) { hero.shield.amount = 1; }, Lasting::shield, 1},
        {[](HeroUnit& hero) { hero.ailments.debt = 5; }, Lasting::debt, 1},
        {[](HeroUnit& hero) { hero.ailments.debt = hero.ailments.hourglass_time = 5; }, Lasting::debt, 0},
        {[](HeroUnit& hero) {
             hero.enchant = {Blade::life, Blade::guard, Blade::echo};
         },
         Lasting::blade, 3},
        {[](HeroUnit& hero) {
             hero.glyphs.add({.kind = GlyphKind::mend, .left = 5});
             hero.glyphs.add({.kind = GlyphKind::ward, .left = 0});
         },
         Lasting::glyph, 1},
        {[](HeroUnit& hero) {
             hero.ailments.poison_time = 5;
             hero.alive = false;
         },
         Lasting::poison, 0},
    };
    // A fresh fight for each row keeps lights of one row out of the next. Iterating by reference
    // is needed for the message, where the address minus CASES gives the index of the failing row.
    for (Case const& one : CASES) {
        LitFight drawn;
        one.lay(drawn.fight.hero(1));
        drawn.arena.show(-1);
        EXPECT_EQ(drawn.showing(one.shows), one.lights) << &one - CASES;
    }
}

TEST(Effects, the_ring_around_her_goes_with_her_cast)
{
    LitFight drawn{{.heroes = {{.hp = 10}}}};
    drawn.fight->cast(SpellId::heal);
    drawn.arena.show(-1);
    EXPECT_EQ(drawn.showing(Lasting::cast), 1);
    // The blow alone does not change the list: the ring stops lasting at the next show, which
    // finds that the cast is over.
    drawn.fight->hurt(*drawn.fight.healer(0).unit, {1e9});
    drawn.arena.show(-1);
    EXPECT_EQ(drawn.showing(Lasting::cast), 0);
}

TEST(Effects, a_web_ties_everybody_to_everybody)
{
    LitFight drawn;
    Weaver& weaver = drawn.fight.healer(0).weaver;
    weaver.threads.add({.a = drawn.fight.hero(0), .b = drawn.fight.hero(1)});
    drawn.arena.show(-1);
    EXPECT_EQ(drawn.showing(Lasting::link), 1);
    // The web links every pair among three people, 3 * 2 / 2 = 3, so the pair already tied by a
    // thread is not linked twice.
    weaver.web_time = 8;
    drawn.arena.show(-1);
    EXPECT_EQ(drawn.showing(Lasting::link), 3); // two heroes and the healer
}

TEST(Effects, what_no_longer_lasts_fades_and_is_gone)
{
    LitFight drawn;
    drawn.fight.hero(0).ailments.stun_time = 5;
    drawn.stage.pass(1);
    // Ending the stun does not remove the stars at once. They start fading at full strength, are
    // near one half after 0.15 seconds, and are gone after 0.35 in all.
    drawn.fight.hero(0).ailments.stun_time = 0;
    drawn.arena.show(-1);
    ASSERT_EQ(drawn.lights(looks::stars).size(), 1u);
    EXPECT_NEAR(drawn.lights(looks::stars)[0].strength(0.15f), 1, 0.001);
    drawn.stage.pass(0.15f);
    EXPECT_NEAR(drawn.lights(looks::stars)[0].strength(0.15f), 0.5, 0.1);
    drawn.stage.pass(0.2f);
    EXPECT_TRUE(drawn.lights(looks::stars).empty());
}

TEST(Effects, a_struck_decoy_lights_up)
{
    LitFight drawn;
    List<Decoy, MAX_HEROES>& decoys = drawn.fight.healer(0).illusionist.decoys;
    decoys.add({.hero = drawn.fight.hero(0), .hp = 10, .max = 10, .left = 0.5, .full = 8});
    drawn.arena.show(-1);
    ASSERT_EQ(drawn.lights(looks::decoy).size(), 1u);
    EXPECT_NEAR(night().colour(drawn.lights(looks::decoy)[0].colour).alpha, 0.225, 0.001); // it ends soon
    // The arena has already shown the decoy with 10 points, so the next show can notice the drop
    // to 5 and add a second, brief light. A quarter of a second later just the lasting one is
    // left.
    decoys[0].hp = 5;
    drawn.arena.show(-1);
    EXPECT_EQ(drawn.lights(looks::decoy).size(), 2u);
    drawn.stage.pass(0.25f);
    EXPECT_EQ(drawn.lights(looks::decoy).size(), 1u);
}

TEST(Effects, totems_stand_beside_each_other)
{
    LitFight drawn;
    for (Element const element : {Element::rain, Element::stone, Element::wind, Element::fire})
        drawn.fight.healer(0).shaman.totems.add({.element = element, .left = 20});
    drawn.arena.show(-1);
    std::vector<Rect> places;
    // The size is multiplied by the healer's scale because the places are compared as they appear
    // on the screen.
    for (Effect const& effect : drawn.arena.effects.all())
        if (effect.shows == Lasting::totem)
            places.push_back(around(effect.at, 29 * drawn.arena.own_healer()->scale, 1));
    ASSERT_EQ(places.size(), 4u);
    // With j below i each pair is compared once and no place with itself: six pairs for four
    // totems.
    for (std::size_t i = 0; i < places.size(); ++i)
        for (std::size_t j = 0; j < i; ++j)
            EXPECT_FALSE(overlap(places[i], places[j]));
}

TEST(Effects, a_totem_stays_where_it_is_when_the_one_beside_it_comes_or_ends)
{
    LitFight drawn;
    auto& totems = drawn.fight.healer(0).shaman.totems;
    // Shows first, so that the list knows the totems of this moment, then looks the light up by
    // its element. The result is dereferenced unchecked, so ask only for a totem that stands.
    auto const place = [&drawn](Element element) {
        drawn.arena.show(-1);
        return drawn.arena.effects.kept(Lasting::totem, static_cast<int>(element))->at.x;
    };
    totems.add({.element = Element::stone, .left = 20});
    float const stone = place(Element::stone);
    totems.add({.element = Element::rain, .left = 20});
    float const rain = place(Element::rain);
    EXPECT_EQ(place(Element::stone), stone);
    // Rain leaves and returns while stone stays. The exact comparisons hold only if neither place
    // is worked out from how many totems stand there.
    totems.remove_if([](Totem const& one) { return one.element == Element::rain; });
    EXPECT_EQ(place(Element::stone), stone);
    totems.add({.element = Element::rain, .left = 20});
    EXPECT_EQ(place(Element::rain), rain);
    EXPECT_EQ(place(Element::stone), stone);
}

TEST(Effects, saving_the_battery_thins_sparks)
{
    struct Case {
        int usual;
        int thin;
    };
    // Thinning is no plain ratio: 14 sparks become 4, but the same share of 3 would be less than
    // one, and 2 are kept.
    for (Case const& one : {Case{14, 4}, Case{3, 2}}) {
        Effects effects;
        effects.lite = true;
        effects.spark(motes(one.usual, 1, Way::up), {}, {}, {});
        EXPECT_EQ(effects.all()[0].sparks.count(), one.thin);
    }
}

TEST(Effects, nothing_is_left_of_a_long_fight)
{
    LitFight drawn;
    std::size_t most = 0;
    // 3000 turns of 0.2 seconds make 600 seconds. The remainders walk through all looks, strikes
    // and threats in turn, and the poison goes on and off every ten turns.
    for (int turn = 0; turn < 3000; ++turn) { // ten minutes
        cast_effect(drawn.arena, static_cast<CastLook>(turn % static_cast<int>(CastLook::count)), turn % 2);
        healer_strike(drawn.arena, static_cast<StrikeId>(turn % static_cast<int>(StrikeId::count)), turn % 3);
        zone_threat_end(drawn.arena, static_cast<Threat>(turn % static_cast<int>(Threat::count)), 0, turn % 2);
        card_flight(drawn.arena, 0, Arcana::sun, -1, true);
        zone_tint(drawn.arena, {}, 4);
        coin_burst(drawn.arena);
        drawn.fight.hero(0).ailments.poison_time = turn % 20 < 10;
        drawn.arena.show(-1);
        drawn.arena.floaters.spawn(drawn.arena.hero(0), "1", {});
        drawn.stage.step(0.2f);
        most = std::max(most, drawn.arena.effects.all().size());
    }
    // Lights are added on every turn, so the peak stays under this bound only if old ones keep
    // leaving.
    EXPECT_LT(most, 300u);
    // A hero still poisoned would keep his lasting light and the list would never empty. The last
    // turn, 2999, already leaves the poison off as 2999 % 20 is 19; this line keeps that true for
    // another number of turns.
    drawn.fight.hero(0).ailments.poison_time = 0;
    drawn.stage.pass(5);
    EXPECT_TRUE(drawn.arena.effects.all().empty());
    EXPECT_EQ(drawn.arena.floaters.count_over(*drawn.arena.hero(0)), 0);
}
