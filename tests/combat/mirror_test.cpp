/*
 * Checks the copy of a raid that one player sees at home while the real fight runs elsewhere. A
 * TestRaid plays the server: its fight is changed directly, RaidEvents gathers the signals it
 * raises, and snapshot() turns both into text. A Mirror applies that text to a Combat of its own
 * and notes the orders that leave it. RaidEvents is therefore built before the events it has to
 * report, and a change in the raid stays unseen until the next snapshot is shown. Seats are
 * renumbered for the viewer, who is healers[0] in her own mirror, while hero indices are the same
 * on both sides.
 */
#include "tests/combat/test_raid.h"

#include <gtest/gtest.h>

namespace {

using C = ClassId;

// One player's side of a raid. Its sink keeps a pointer to this object, so a Mirror must stay
// where it was built; the tests hold several of them in a deque or behind unique_ptr, where adding
// another moves none.
struct Mirror {
    Mirror(std::string const& name, ClassId id) : healer{RaidLoadout{id, 25}}
    {
        // An order becomes "action spell target". The text of SpellId::none is empty, so an order
        // without a spell shows two spaces in a row, as in "tap  2".
        auto const sink = [this](std::string_view action, SpellId spell, int target) {
            sent.push_back(std::string{action} + " " + std::string{to_text(spell)} + " " + std::to_string(target));
        };
        fight.begin_mirror(name, a_raid(), sink, &healer);
    }
    void show(std::string const& text) { fight.apply_mirror(Json::parse(text)); }

    // The state of her main game, to which the fight returns when the mirror ends. The healer
    // below is the one she plays in the raid, and may be of another class.
    GameState player{TEST_CLOCK};
    GameState healer;
    // Declared after player because it is built from it, and so also destroyed before it.
    Combat fight{player};
    std::vector<std::string> sent;
};

std::vector<std::string> names(Combat const& fight)
{
    std::vector<std::string> all;
    // The mark goes to the hero whose healer is seat 0, which checks the renumbering of seats
    // along with the order of the heroes.
    for (HeroUnit const& hero : fight.heroes)
        all.push_back(fill("%s", {name_of(hero)}) + (hero.healer == 0 ? " (me)" : ""));
    return all;
}

} // namespace

TEST(Mirror, a_late_snapshot_tells_what_was_said_and_shows_no_old_blows)
{
    TestRaid raid{{C::priest}};
    RaidEvents events{raid.fight};
    raid.fight.hero_damaged(0, 10);
    raid.fight.enemy_cast_resolved({EnemyId::colossus}, "Piétinement", false);
    raid.fight.quake_struck();
    raid.fight.say("Le Colosse vacille.");
    // The mirror has yet to hear of this wave, so the first snapshot brings a change of stage that
    // must not be announced as a new one.
    raid.fight.current_wave = 4;
    Json const told = Json::parse(snapshot(raid, events));
    Mirror mirror{"player1", C::priest};
    int blows = 0;
    int words = 0;
    Connection const seen[] = {
        mirror.fight.hero_damaged.connect([&](int, double) { ++blows; }),
        mirror.fight.enemy_cast_resolved.connect([&](EnemyName, Text, bool took_hold) { blows += !took_hold; }),
        mirror.fight.quake_struck.connect([&] { ++blows; }),
        mirror.fight.wave_started.connect([&](int) { ++blows; }), // a duo's next stage
    };
    Connection const reads = mirror.fight.message.connect([&](Line const&) { ++words; });
    // With false the snapshot counts as a late one: the line that was said is told, the three
    // blows and the change of wave are not.
    mirror.fight.apply_mirror(told, false);
    EXPECT_EQ(blows, 0);
    EXPECT_EQ(words, 1);
    // The same snapshot applied the usual way gives 3: the damage, the resolved cast and the
    // quake. The wave adds nothing, because the mirror already stands at 4.
    mirror.fight.apply_mirror(told);
    EXPECT_EQ(blows, 3);
}

TEST(Mirror, everybody_sees_the_raid_from_her_own_seat)
{
    TestRaid raid{{C::priest, C::enchantress}};
    RaidEvents events{raid.fight};
    raid.calm();
    HeroUnit& duelist = raid.fight.heroes[0];
    duelist.hp = 50;
    // Chosen with two decimals to show that times are rounded on the way: 3.14 arrives as 3.1.
    duelist.ailments.poison_time = 3.14;
    // The enchantment is kept by the healer who laid it, on the server. In a mirror it is read
    // from the hero, as a set of blades, by whoever looks.
    raid.fight.healers[1].enchantress.enchants.add({duelist, Blade::echo, 12, 12});
    // The last argument is the seat that casts: 1, the enchantress, whose unit is hero 5 after
    // four fighters and the priest.
    EXPECT_TRUE(raid.fight.cast(SpellId::heal, 0, false, 1));
    std::string const text = snapshot(raid, events);

    Mirror first{"player1", C::priest};
    Mirror second{"player2", C::enchantress};
    first.show(text);
    second.show(text);
    using Names = std::vector<std::string>;
    EXPECT_EQ(
        names(first.fight), (Names{"Duelliste", "Bourreau", "Arbalétrier", "Rempart", "player1 (me)", "player2"}));
    EXPECT_EQ(
        names(second.fight), (Names{"Duelliste", "Bourreau", "Arbalétrier", "Rempart", "player1", "player2 (me)"}));
    for (Mirror* mirror : {&first, &second}) {
        HeroUnit const& shown = mirror->fight.heroes[0];
        EXPECT_EQ(shown.hp, 50);
        EXPECT_EQ(shown.ailments.poison_time, 3.1);
        EXPECT_EQ(shown.enchant, IdSet<Blade>{Blade::echo});
        EXPECT_EQ(mirror->fight.enemies[0].id, EnemyId::colossus);
    }
    // One cast, seen from two seats. To the priest it is the cast of a mate, tied to unit 5; to
    // the enchantress it is her own, in healers[0].casting, and must not appear among those of her
    // mates as well.
    ASSERT_EQ(first.fight.mate_casts.size(), 1u);
    EXPECT_EQ(first.fight.mate_casts[0].spell, SpellId::heal);
    EXPECT_EQ(first.fight.mate_casts[0].unit, 5);
    EXPECT_TRUE(second.fight.mate_casts.empty());
    EXPECT_EQ(second.fight.healers[0].casting.spell, SpellId::heal);
    // Seat 1 has become seat 0, but her unit keeps index 5, so a hero index in an order means the
    // same hero on both sides.
    EXPECT_EQ(second.fight.healers[0].unit->index, 5);
}

TEST(Mirror, an_order_goes_to_the_server_once_it_is_possible)
{
    TestRaid raid{{C::priest}};
    RaidEvents events{raid.fight};
    Mirror mirror{"player1", C::priest};
    mirror.show(snapshot(raid, events));
    // Refused at home from what the last snapshot showed. The list of sent orders below has no
    // trace of it.
    EXPECT_FALSE(mirror.fight.cast(SpellId::heal)); // nobody is wounded
    raid.fight.heroes[2].hp = 10;
    mirror.show(snapshot(raid, events));
    double const mana = mirror.fight.healers[0].mana;
    // There is no hero 77, so the order leaves with -1 as its target instead of a number the
    // server could not place.
    EXPECT_TRUE(mirror.fight.cast(SpellId::heal, 77));
    EXPECT_TRUE(mirror.fight.tap_hero(2));
    mirror.fight.cancel_cast();
    // A second passes at home without finishing a cast. Mana and health are compared below to show
    // that orders and time change nothing here by themselves; that is left to the next snapshot.
    mirror.fight.advance(1);
    EXPECT_EQ(mirror.sent, (std::vector<std::string>{"cast heal -1", "tap  2", "cancel  -1"}));
    EXPECT_EQ(mirror.fight.healers[0].mana, mana);
    EXPECT_EQ(mirror.fight.heroes[2].hp, 10);
}

TEST(Mirror, what_costs_nothing_is_not_refused_at_home)
{
    TestRaid raid{{C::hemomancer}};
    RaidEvents events{raid.fight};
    Mirror mirror{"player1", C::hemomancer};
    raid.fight.heroes[0].hp = 10;
    // With his own unit this low the heal is refused at home. After the server has taken
    // blood_pact and a new snapshot has come, the same mirror lets the heal through, so the effect
    // of the pact must travel with the snapshot.
    raid.fight.healers[0].unit->hp = 10;
    mirror.show(snapshot(raid, events));
    EXPECT_FALSE(mirror.fight.cast(SpellId::heal));
    ASSERT_TRUE(raid.fight.cast(SpellId::blood_pact));
    mirror.show(snapshot(raid, events));
    EXPECT_TRUE(mirror.fight.cast(SpellId::heal));
}

TEST(Mirror, fighters_can_do_what_they_can)
{
    TestRaid raid{{C::enchantress, C::monk}};
    RaidEvents events{raid.fight};
    Mirror mirror{"player1", C::enchantress};
    mirror.show(snapshot(raid, events));
    for (HeroUnit const& hero : mirror.fight.heroes) {
        // Looking the hero up by the mirror's index relies on both parties being in the same
        // order.
        HeroUnit const& there = raid.fight.heroes[hero.index];
        EXPECT_GT(hero.dps, 0); // or no blade would take him, and no monk stand in front
        EXPECT_EQ(hero.level, there.level);
    }
    EXPECT_TRUE(mirror.fight.cast(SpellId::blade_life, 1));
}

TEST(Mirror, shows_which_spell_comes_next)
{
    TestRaid raid{{C::priest}};
    RaidEvents events{raid.fight};
    Mirror mirror{"player1", C::priest};
    raid.calm();
    raid.fight.heroes[0].hp = 10;
    // Presses a spell on the server, then reads from the mirror what waits behind the current
    // cast. No time passes between calls, so the heal begun by the first press is still being cast
    // during the two that follow.
    auto const next_after = [&](SpellId pressed) {
        raid.fight.cast(pressed);
        mirror.show(snapshot(raid, events));
        return mirror.fight.healers[0].queued.spell;
    };
    // The first press starts at once and leaves the queue empty; the second, made during that
    // cast, has to wait.
    EXPECT_EQ(next_after(SpellId::heal), SpellId::none);
    EXPECT_EQ(next_after(SpellId::wave), SpellId::wave);
    EXPECT_EQ(next_after(SpellId::wave), SpellId::none) << "the same press takes it back";
}

// Her own game asks the same questions of a snapshot that the server asks of the fight.
TEST(Mirror, refuses_nothing_that_the_server_takes)
{
    // Taken from CLASS_RULES, so a class added there joins the test by itself, with a seat and a
    // mirror.
    std::vector<C> classes;
    for (ClassRules const* rules : CLASS_RULES)
        classes.push_back(rules->id);
    TestRaid raid{classes};
    RaidEvents events{raid.fight};
    // A deque, because emplace_back leaves the mirrors already built in place, and their sinks
    // point to them.
    std::deque<Mirror> mirrors;
    for (Seat const& seat : raid.fight.healers)
        mirrors.emplace_back(seat.id, seat.plays);

    // A fixed seed, so a failure comes back on the next run.
    Random whim{1};
    // Picks an element and returns it by reference, hence the auto&: the seat drawn below is the
    // one in the fight and not a copy.
    auto const any = [&](auto const& things) -> auto&
    {
        return things[static_cast<std::size_t>(whim.pick(static_cast<int>(things.size())))];
    };
    for (int round = 0; round < 15; ++round) {
        raid.pass(1);
        // Thirty random orders after each second bring the healers into states that few
        // hand-written cases would reach. Many are refused, which does no harm, since their result
        // is ignored.
        for (int i = 0; i < 30; ++i) {
            Seat const& seat = any(raid.fight.healers);
            raid.fight.cast(any(seat.loadout->spells.spells()).id, -1, false, seat.index);
        }
        // Once the raid is over there would be nothing left to compare, and the test would pass
        // without testing.
        ASSERT_FALSE(raid.fight.over());
        // Taken after the orders and shared by the mirrors, so each is asked about the very state
        // that the server is asked about below.
        std::string const text = snapshot(raid, events);
        for (Seat const& seat : raid.fight.healers) {
            Mirror& mirror = mirrors[static_cast<std::size_t>(seat.index)];
            mirror.show(text);
            for (Spell const& spell : seat.loadout->spells.spells())
                for (HeroUnit const& hero : raid.fight.heroes) {
                    // The server is asked without casting, so its fight stays as it was in the
                    // snapshot through all three loops.
                    bool const taken = raid.fight.can_cast(spell, seat.index) &&
                        !aim_of(order_for(seat, spell, &hero, false)).refused();
                    // Checked in one direction: what the server takes, the mirror must take too. A
                    // mirror that lets through an order the server would refuse does not fail
                    // here.
                    EXPECT_TRUE(!taken || mirror.fight.cast(spell.id, hero.index))
                        << spell.name.french() << " on " << hero.index;
                }
        }
    }
}

TEST(Mirror, what_happened_is_told_again)
{
    TestRaid raid{{C::priest, C::druid}};
    RaidEvents events{raid.fight};
    Mirror mirror{"player2", C::druid};
    std::vector<std::string> heard;
    // The handlers write to one list, so the comparison at the end also checks the order in which
    // things are told.
    auto const hear = [&](std::string const& what) { heard.push_back(what); };
    Connection const all[] = {
        mirror.fight.hero_healed.connect(
            [&](int hero, double, bool, Seat& by) { hear("healed " + std::to_string(hero) + " by " + by.id); }),
        mirror.fight.spell_cast.connect([&](SpellId id, int, bool, Seat&) { hear(std::string{to_text(id)}); }),
        mirror.fight.enemy_cast_started.connect([&](EnemyName who, Text what) {
            hear(fill("%s: %s", {enemy_name(who), what}));
        }),
        mirror.fight.message.connect([&](Line const& line) { hear(line.str()); }),
    };
    raid.fight.heroes[0].hp = 10;
    raid.fight.healers[0].heal(raid.fight.heroes[0], 5, source_of(SpellId::heal));
    // Cast by the priest while the mirror is the druid's. It is missing from the expected list:
    // spell_cast is raised at home for her own bloom, not for the spell of a mate.
    raid.fight.spell_cast(SpellId::heal, 0, false, raid.fight.healers[0]);
    raid.fight.spell_cast(SpellId::bloom, 0, false, raid.fight.healers[1]);
    raid.fight.enemy_cast_started({EnemyId::colossus}, "Piétinement");
    // Name, word and figure travel as separate values and are put into the sentence at home, where
    // 1234 becomes "1,23K".
    raid.fight.say("%s est à terre (%s, %s) !", name_of(raid.fight.heroes[0]), "Poison", Amount{1234});
    mirror.show(snapshot(raid, events));
    EXPECT_EQ(
        heard,
        (std::vector<std::string>{
            "healed 0 by player1", "bloom", "Colosse: Piétinement", "Duelliste est à terre (Poison, 1,23K) !"}));
}

TEST(Mirror, what_befalls_one_healer_is_told_to_her)
{
    TestRaid raid{{C::priest, C::druid}};
    RaidEvents events{raid.fight};
    raid.calm();
    Seat& first = raid.fight.healers[0];
    // A name that is also a word must still arrive as a name. The message handler below adds "(as
    // she is called)" when the first value has the kind words, and both players are expected to
    // see that.
    first.unit->name = first.display_name = "Orage"; // which is a word, too
    std::deque<Mirror> mirrors;
    std::vector<std::string> heard[2];
    std::vector<Connection> all;
    for (int place : {0, 1}) {
        // Refers into heard, which outlives the loop, so the handlers may go on using it. The
        // fight below stays valid for a like reason: a deque does not move it when the second
        // mirror is added.
        std::vector<std::string>& hers = heard[place];
        Combat& fight =
            mirrors.emplace_back("player" + std::to_string(place + 1), place ? C::druid : C::priest).fight;
        all.push_back(fight.healer_struck.connect([&](StrikeId id, int, Seat&) { hers.emplace_back(to_text(id)); }));
        all.push_back(fight.hero_attacked.connect([&](int hero) { hers.push_back("blow " + std::to_string(hero)); }));
        all.push_back(fight.message.connect([&](Line const& line) {
            bool const named = line.values[0].kind == Value::Kind::words;
            hers.push_back(line.str() + (named ? " (as she is called)" : ""));
        }));
    }
    raid.fight.heroes[0].hp = 10;
    ASSERT_TRUE(raid.fight.cast(SpellId::heal, 0));
    // Stunned in the middle of her cast, she loses it in the next tenth of a second. The message
    // about it is for her and must not reach the other healer.
    first.unit->ailments.stun_time = 5;
    raid.pass(0.1);
    // With a full elan her blow becomes a smite. She hears of the strike itself, while the other
    // player sees a plain blow by hero 4, her unit.
    first.elan = ELAN_MAX;
    hero_blow(raid.fight, *first.unit);
    raid.fight.say("%s est à terre !", name_of(*first.unit));
    std::string const text = snapshot(raid, events);
    for (Mirror& mirror : mirrors)
        mirror.show(text);
    std::string const last = "Orage est à terre ! (as she is called)";
    EXPECT_EQ(heard[0], (std::vector<std::string>{"Incantation interrompue !", "smite", last}));
    EXPECT_EQ(heard[1], (std::vector<std::string>{"blow 4", last}));
}

TEST(Mirror, words_over_the_figures_are_those_of_any_fight)
{
    TestRaid raid{{C::shaman, C::cartomancer}};
    RaidEvents events{raid.fight};
    std::deque<Mirror> mirrors;
    std::vector<std::string> heard[2];
    std::vector<Connection> all;
    for (int place : {0, 1}) {
        // The capture holds a reference to one of the two lists. The handlers below copy this
        // lambda, and the copies still write to that same list.
        auto const hear = [&hers = heard[place]](std::string_view what, int who, bool so = true) {
            hers.push_back(std::string{what} + " " + std::to_string(who) + (so ? "" : " not"));
        };
        Combat& fight =
            mirrors.emplace_back("player" + std::to_string(place + 1), place ? C::cartomancer : C::shaman).fight;
        all.push_back(fight.totem_pulsed.connect([=](int seat, Element what) { hear(to_text(what), seat); }));
        all.push_back(fight.card_played.connect(
            [=](int, Arcana what, int target, bool grand) { hear(to_text(what), target, grand); }));
        all.push_back(fight.enemy_held.connect([=](int enemy, bool held) { hear("held", enemy, held); }));
        all.push_back(fight.threat_applied.connect(
            [=](Threat threat, int hero) { hear(threat == Threat::mark ? "mark" : "?", hero); }));
    }
    // The signals are raised by hand, with no spell behind them, so what is tested is who hears
    // them. The totem's pulse is for its shaman and the card for its cartomancer; the held enemy
    // and the mark are for both.
    raid.fight.totem_pulsed(0, Element::rain);
    raid.fight.card_played(1, Arcana::sun, 2, true);
    raid.fight.enemy_held(0, false);
    raid.fight.threat_applied(Threat::mark, 3);
    std::string const text = snapshot(raid, events);
    for (Mirror& mirror : mirrors)
        mirror.show(text);
    EXPECT_EQ(heard[0], (std::vector<std::string>{"rain 0", "held 0 not", "mark 3"}));
    EXPECT_EQ(heard[1], (std::vector<std::string>{"sun 2", "held 0 not", "mark 3"}));
}

TEST(Mirror, shows_what_her_spells_have_laid_on_the_party)
{
    TestRaid raid{{C::druid, C::cartomancer, C::bard, C::hemomancer}};
    RaidEvents events{raid.fight};
    // Effects are written straight into the raid, so each has a known value and no spell has to be
    // cast for it.
    Boosts& laid = raid.fight.heroes[0].boosts;
    laid.bloom_stacks = 2;
    laid.bloom_time = 4;
    laid.bloom_power = 3;
    laid.force.time = 15;
    laid.chariot.time = 14;
    raid.fight.heroes[0].hot = {.time = 5, .power = 2};
    raid.fight.healers[0].party_hot = {.time = 6, .power = 1.5};
    raid.fight.healers[0].druid = {.shower_time = 8, .shower_power = 2.5};
    raid.fight.healers[2].bard.melody_seconds = 7;
    raid.fight.healers[3].party_hot = {.time = 5, .power = 3};
    raid.fight.invuln_time = 3;
    Mirror druid{"player1", C::druid};
    Mirror bard{"player3", C::bard};
    for (Mirror* mirror : {&druid, &bard}) {
        mirror->show(snapshot(raid, events));
        Boosts const& shown = mirror->fight.heroes[0].boosts;
        EXPECT_EQ(shown.bloom_time, 4);
        EXPECT_EQ(shown.force.time, 15);
        EXPECT_EQ(shown.chariot.time, 14);
        EXPECT_EQ(mirror->fight.invuln_time, 3);
    }
    // Without this the comparison below would also hold for two fights that have no healing left
    // at all.
    EXPECT_GT(raid.fight.hot_heal_left(0), 0);
    for (Mirror const* mirror : {&druid, &bard}) // whoever gives it
        for (HeroUnit const& hero : raid.fight.heroes)
            EXPECT_NEAR(mirror->fight.hot_heal_left(hero.index), raid.fight.hot_heal_left(hero.index), 1e-6);
    // She sits on seat 2 of the server and on seat 0 of her own mirror.
    EXPECT_EQ(bard.fight.healers[0].bard.melody_seconds, 7);
}

TEST(Mirror, units_stay_who_they_are_until_the_party_changes)
{
    TestRaid raid{{C::priest}};
    RaidEvents events{raid.fight};
    Mirror mirror{"player1", C::priest};
    int rebuilt = 0;
    int changed = 0;
    Connection const party = mirror.fight.party_rebuilt.connect([&] { ++rebuilt; });
    Connection const enemies = mirror.fight.enemies_changed.connect([&] { ++changed; });
    mirror.show(snapshot(raid, events));
    // References that turn false when their unit is gone. They stay true below because a snapshot
    // updates the units in place; replacing them would break whatever holds on to one.
    HeroRef const fighter = mirror.fight.heroes[0];
    EnemyRef const monster = mirror.fight.enemies[0];
    raid.pass(1);
    mirror.show(snapshot(raid, events));
    EXPECT_TRUE(fighter && monster);
    // One change each, from the first snapshot. The second brought new values for the same party
    // and the same enemies.
    EXPECT_EQ(rebuilt, 1);
    EXPECT_EQ(changed, 1);

    // The raid's states own what a healer's seat is built from, so the new state is stored there
    // first. It is states[1], after the priest's.
    raid.states.push_back(std::make_unique<GameState>(RaidLoadout{C::bard, 25}));
    raid.fight.healers[static_cast<std::size_t>(raid.fight.add_healer(*raid.states[1]))].id = "late";
    raid.fight.rebuild_party();
    mirror.show(snapshot(raid, events));
    // Even a rebuilt party keeps the fighters who were in it: one more healer makes six heroes,
    // and the first is still the same object.
    EXPECT_TRUE(fighter);
    EXPECT_EQ(rebuilt, 2);
    EXPECT_EQ(mirror.fight.heroes.size(), 6);
}

TEST(Mirror, its_end_brings_the_main_game_back)
{
    TestRaid raid{{C::priest, C::bard}};
    RaidEvents events{raid.fight};
    Mirror mirror{"player2", C::bard};
    mirror.fight.start(); // not now
    mirror.show(snapshot(raid, events));
    ASSERT_TRUE(mirror.fight.raid_active());
    mirror.fight.stop();
    // A snapshot that arrives after she has left must not draw her back into the raid.
    mirror.show(snapshot(raid, events));
    EXPECT_FALSE(mirror.fight.raid_active());
    EXPECT_TRUE(mirror.fight.enemies.empty());
    // The same call was ignored before the raid and takes effect now. It builds the party of five
    // from player, whose healer is a priest, and not from the bard she played in the raid.
    mirror.fight.start();
    EXPECT_EQ(mirror.fight.heroes.size(), 5);
    EXPECT_TRUE(mirror.fight.healers[0].is(C::priest));
    EXPECT_EQ(mirror.fight.heroes[4].health(), 1);
}

namespace {

// Puts something else in the place of a few values.
void damage(Json& json, Random& whim)
{
    // Children come first, so a part that is replaced afterwards takes its damaged contents with
    // it.
    for (Json& item : json.items)
        damage(item, whim);
    // One chance in a hundred for each node, so most of a large snapshot stays readable and the
    // damage reaches deep into it instead of being refused at the door.
    if (!whim.chance(0.01))
        return;
    constexpr double NUMBERS[] = {-1, -1e300, 1e300, 31, 32, 1e9, 0.5};
    // Among them are texts with more placeholders than a line may have values, and the name of a
    // spell where something else may be expected.
    constexpr std::string_view TEXTS[] = {"", "healer", "healer:player9", "guild:99", "%s%s%s%d", "heal"};
    switch (whim.pick(4)) {
    case 0: json = Json{NUMBERS[whim.pick(std::size(NUMBERS))]}; return;
    case 1: json = Json{TEXTS[whim.pick(std::size(TEXTS))]}; return;
    case 2: json = Json::list(); return;
    default:
        json.items.insert(json.items.end(), json.items.begin(), json.items.end());
        json.keys.clear();
        return;
    }
}

// All that screens ask of a fight.
void look(Combat const& fight)
{
    // An ASSERT that fails leaves this function and not the test that called it, so the following
    // rounds still run.
    for (HeroUnit const& hero : fight.heroes) {
        // Both bounds are comparisons that fail for a value that is not a number, so such a health
        // is caught too.
        ASSERT_LE(hero.hp, hero.max_hp);
        ASSERT_GE(hero.hp, 0);
        ASSERT_TRUE(fight.heroes.has(hero.index));
    }
    for (DecoyEntry const& decoy : illusionist::decoy_list(fight))
        ASSERT_TRUE(fight.heroes.has(decoy.index));
    for (HeroLinks const& links :
         {weaver::thread_links(fight), hemomancer::blood_links(fight), templar::oath_links(fight)})
        for (HeroLink const& link : links)
            ASSERT_TRUE(link.from && link.to && fight.heroes.has(*link.from) && fight.heroes.has(*link.to));
    // The results are ignored: the questions just have to be answered without a crash in whatever
    // state the snapshot has left.
    for (Spell const& spell : fight.healers[0].loadout->spells.spells()) {
        fight.can_cast(spell);
        fight.heal_preview(spell.id);
    }
}

} // namespace

TEST(Mirror, a_hostile_server_is_not_followed)
{
    std::vector<ClassId> const classes{C::illusionist, C::weaver,       C::necromancer, C::enchantress, C::templar,
                                       C::hemomancer,  C::chronomancer, C::scribe,      C::shaman,      C::dragon};
    TestRaid raid{classes};
    RaidEvents events{raid.fight};
    Random whim{3};
    // Behind pointers, because a growing vector would move the mirrors, while the sinks and the
    // handlers below refer to them by address.
    std::vector<std::unique_ptr<Mirror>> mirrors;
    std::vector<Connection> watched;
    for (std::size_t seat = 0; seat < classes.size(); ++seat) {
        Combat& fight =
            mirrors.emplace_back(std::make_unique<Mirror>("player" + std::to_string(seat + 1), classes[seat]))->fight;
        watched.push_back(fight.hero_damaged.connect([&](int hero, double) { ASSERT_TRUE(fight.heroes.has(hero)); }));
        // The text is built and dropped, which is enough to put damaged templates and values
        // through the formatting.
        watched.push_back(fight.message.connect([](Line const& line) { line.str(); }));
    }
    // At most 300 steps of 0.3 seconds, 90 seconds of fight, and fewer if the raid ends before.
    for (int i = 0; i < 300 && raid.fight.raid_active(); ++i) {
        raid.pass(0.3);
        for (std::size_t seat = 0; seat < classes.size(); ++seat) {
            auto const spells = raid.fight.healers[seat].loadout->spells.spells();
            raid.fight.cast(
                spells[static_cast<std::size_t>(whim.pick(static_cast<int>(spells.size())))].id, -1, false,
                static_cast<int>(seat));
        }
        Json const sound = Json::parse(snapshot(raid, events));
        ASSERT_TRUE(sound.is(Json::Kind::object));
        for (auto& mirror : mirrors) {
            // A fresh copy for each mirror, so the damage differs between them and does not pile
            // up in the source. The mirrors themselves are never reset: each snapshot lands on
            // whatever the damaged ones before it have left.
            Json damaged = sound;
            damage(damaged, whim);
            mirror->fight.apply_mirror(damaged);
            look(mirror->fight);
        }
    }
}

TEST(Mirror, a_card_that_is_grand_by_count_is_seen_to_be)
{
    TestRaid raid{{C::cartomancer}};
    RaidEvents events{raid.fight};
    Cartomancer& hers = raid.fight.healers[0].cartomancer;
    hers.hand = SpellId::sun;
    Mirror mirror{"player1", C::cartomancer};
    for (bool const grand : {false, true}) {
        // One short of GRAND_ARCANA_EVERY, the next sun is a grand one; at 0 it is not. The mirror
        // has to work this out from the count, so the count must be in the snapshot.
        hers.arcana_counts[Arcana::sun] = grand ? GRAND_ARCANA_EVERY - 1 : 0;
        mirror.show(snapshot(raid, events));
        EXPECT_EQ(cartomancer::will_be_grand(mirror.fight.healers[0], SpellId::sun), grand);
    }
    EXPECT_FALSE(hers.hand_grand); // it still counts
}
