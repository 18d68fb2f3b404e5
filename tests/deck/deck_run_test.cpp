/*
 * Follows whole runs over the map, from deck::new_run through rooms, rewards, rests and events to
 * the end. make_a_move takes one step that suits the current phase, and reload sends a run through
 * its saved form. What happens next depends on the run alone, its dice included, so equal runs
 * given equal moves stay equal; the save test rests on that. Other tests set the phase or the
 * floor by hand to reach one rule directly.
 */
#include "deck/cards.h"
#include "deck/fight.h"
#include "tests/deck/test_run.h"

#include <gtest/gtest.h>
#include <set>

namespace {

TEST(DeckRun, begins_with_a_way_to_the_boss)
{
    for (std::uint32_t seed = 1; seed <= 200; ++seed) {
        DeckRun const run = deck::new_run(1, seed, ClassId::priest);
        ASSERT_EQ(run.map.size(), 13u);
        EXPECT_EQ(deck::available_rooms(run), (std::vector{0, 1}));
        EXPECT_EQ(std::set(run.talismans.begin(), run.talismans.end()).size(), 3u);
        // Stops before the last floor, as the boss has no rooms after him.
        for (std::size_t floor = 0; floor + 1 < run.map.size(); ++floor) {
            std::set<int> reached;
            for (MapRoom const& room : run.map[floor]) {
                EXPECT_FALSE(room.next.empty());
                EXPECT_LE(room.next.size(), 2u);
                reached.insert(room.next.begin(), room.next.end());
            }
            // As many different targets as the next floor has rooms: no room is left without a way
            // in.
            EXPECT_EQ(reached.size(), run.map[floor + 1].size()) << "seed " << seed << ", floor " << floor;
        }
        EXPECT_EQ(run.map[11].front().kind, DeckRoom::rest);
        EXPECT_EQ(run.map[12].front().kind, DeckRoom::boss);
    }
}

// Everybody goes on from a save as if nothing had happened.
TEST(DeckRun, is_the_same_after_each_save)
{
    // The largest 32-bit seed would come back changed if the save squeezed it into a signed
    // number.
    DeckRun run = deck::new_run(7, 4294967295u, ClassId::cartomancer);
    DeckRun saved = reload(run);
    for (int move = 0; move < 400; ++move) {
        make_a_move(run);
        make_a_move(saved);
        // Only this copy is saved and loaded between moves; the other plays straight through. A
        // field or a state of the dice lost in the save shows up as a difference a few moves later
        // at the latest when it matters.
        saved = reload(saved);
        ASSERT_EQ(as_text(run), as_text(saved)) << "move " << move;
    }
    // Makes sure that fights took place, since two runs that stand still would be equal too.
    EXPECT_GT(run.turns, 10);
}

TEST(DeckRun, whose_file_lacks_full_health_can_be_healed)
{
    DeckRun run = in_a_fight();
    // as_text gives a named field without braces, and the parser needs a whole object.
    std::string text = "{" + as_text(run) + "}";
    // Renames the key wherever it occurs, for heroes and enemies. The new name does not contain
    // the old one, so the loop ends.
    for (std::string const key = "max_hp"; text.find(key) != text.npos;)
        text.replace(text.find(key), key.size(), "lost");
    Json const damaged = Json::parse(text);
    DeckRun loaded;
    Fields::reader(damaged)("run", loaded);
    // The loop below reads both lists by one index and would run past a shorter one.
    ASSERT_EQ(loaded.heroes.size(), run.heroes.size());
    for (std::size_t i = 0; i < run.heroes.size(); ++i)
        EXPECT_EQ(loaded.heroes[i].max_hp, run.heroes[i].max_hp);
    ASSERT_EQ(loaded.fight.enemies.size(), 1u);
    EXPECT_EQ(loaded.fight.enemies.front().max_hp, run.fight.enemies.front().max_hp);
}

TEST(DeckRun, ways_lean_to_neither_side)
{
    // Dice of its own with a fixed seed, so the walks are the same at each run of the test.
    Random dice{7};
    int left = 0;
    int right = 0;
    for (std::uint32_t seed = 1; seed <= 1000; ++seed) {
        DeckMap const map = deck::new_run(1, seed, ClassId::priest).map;
        MapRoom const* room = &map[0][static_cast<std::size_t>(dice.pick(static_cast<int>(map[0].size())))];
        // Follows one random way up to the floor before the boss; there column 0 counts as left, 2
        // as right and the middle for neither.
        for (std::size_t floor = 1; floor + 1 < map.size(); ++floor)
            room = &map[floor][static_cast<std::size_t>(
                room->next[static_cast<std::size_t>(dice.pick(static_cast<int>(room->next.size())))])];
        left += room->col == 0;
        right += room->col == 2;
    }
    // With 1000 fair walks the difference strays by about 32 at the most as a standard deviation,
    // so 100 leaves three of them.
    EXPECT_NEAR(left, right, 100);
}

// Random players of every class get somewhere, and nothing breaks on the way.
TEST(DeckRun, can_be_played_to_its_end_by_every_class)
{
    int best = 0;
    for (ClassId const healer : all_ids<ClassId>())
        for (std::uint32_t seed = 1; seed <= 600; ++seed) {
            DeckRun run = deck::new_run(1, seed, healer);
            int moves = 0;
            // The limit turns a run that never ends into a failure instead of a test that hangs.
            for (; run.active() && moves < 5000; ++moves) {
                make_a_move(run);
                for (DeckHero const& hero : run.heroes) {
                    // Health and the alive flag are stored apart and must agree after each move;
                    // whoever sets one by hand must set the other.
                    ASSERT_EQ(hero.alive, hero.hp > 0);
                    // The small margin is for rounding.
                    ASSERT_LE(hero.hp, hero.max_hp * 1.0001);
                }
            }
            ASSERT_EQ(run.phase, DeckPhase::over) << to_text(healer) << " never ends";
            // The result kept at the end must equal a score worked out afresh from the run.
            EXPECT_EQ(run.result.floors, deck::score(run).floors);
            best = std::max(best, run.result.floors);
        }
    EXPECT_GT(best, 5);
}

TEST(DeckRun, counts_a_floor_once_its_fight_is_won)
{
    struct Case {
        int act;
        int floor;
        DeckRoom fight;
        int floors;
    };
    // Floors count from 0, and an act has 13. On floor 4 with the fight still open only floors 0
    // to 3 count, which is 4; once it is over, 5. In act 2 on floor 2 during a fight it is 13 + 2
    // = 15.
    for (Case const& one : {
             Case{1, -1, DeckRoom::none, 0},
             Case{1, 4, DeckRoom::fight, 4},
             Case{1, 4, DeckRoom::none, 5},
             Case{2, -1, DeckRoom::none, 13},
             Case{2, 2, DeckRoom::elite, 15},
         }) {
        DeckRun run;
        run.act = one.act;
        run.floor = one.floor;
        run.fight.kind = one.fight;
        EXPECT_EQ(deck::score(run).floors, one.floors);
    }
    // Here the floors count from 1 through all acts: 13 is the last of act 1, and 14 the first of
    // act 2.
    EXPECT_EQ(deck::act_of(13), 1);
    EXPECT_EQ(deck::act_of(14), 2);
    EXPECT_EQ(deck::floor_of(14), 1);
}

TEST(DeckRun, refuses_what_its_phase_does_not_allow)
{
    DeckRun run = deck::new_run(1, 3, ClassId::priest);
    EXPECT_FALSE(deck::enter_room(run, 0)) << "first a talisman";
    // Three talismans are offered, so index 3 is past the end.
    EXPECT_FALSE(deck::take_talisman(run, 3));
    EXPECT_FALSE(deck::take_offer(run, 0));
    EXPECT_TRUE(deck::take_talisman(run, 0));
    EXPECT_FALSE(deck::enter_room(run, 2)) << "there are two rooms";
    EXPECT_FALSE(deck::rest_heal(run));
    EXPECT_FALSE(deck::event_choice(run));

    run.phase = DeckPhase::rest;
    run.deck[0].up = true;
    // The refusal must not use up the rest: healing still works right after it.
    EXPECT_FALSE(deck::rest_upgrade(run, 0)) << "it is as good as it gets";
    run.heroes[2].alive = false;
    run.heroes[2].hp = 0;
    EXPECT_TRUE(deck::rest_heal(run));
    // A rest also raises the fallen, with three tenths of full health.
    EXPECT_DOUBLE_EQ(run.heroes[2].hp, run.heroes[2].max_hp * 0.3);

    run.phase = DeckPhase::event;
    run.event = DeckPlace::altar;
    // Cuts the deck down to its smallest size. The choice at the altar is still accepted, but
    // takes no card away.
    run.deck.resize(5);
    EXPECT_TRUE(deck::event_choice(run, 1));
    EXPECT_EQ(run.deck.size(), 5u) << "a deck keeps five cards";
}

TEST(DeckRun, finds_cards_of_its_class_and_never_one_twice)
{
    DeckRun run = deck::new_run(1, 5, ClassId::weaver);
    std::set<DeckCardId> seen;
    for (int i = 0; i < 500; ++i) {
        // Each call replaces the offer. 500 of them give even rare cards their turn, so w_web has
        // to turn up.
        deck::draw_offer(run, RD_TREASURE_WEIGHTS);
        EXPECT_EQ(std::set(run.offer.begin(), run.offer.end()).size(), 3u);
        seen.insert(run.offer.begin(), run.offer.end());
    }
    EXPECT_TRUE(seen.contains(DeckCardId::w_web));
    for (DeckCardId const card : seen) {
        EXPECT_TRUE(deck_card_class(card) == ClassId::none || deck_card_class(card) == ClassId::weaver);
        // Cards of tier 0 are not for finding, so none may appear in an offer.
        EXPECT_GT(find_deck_card(card)->tier, 0);
    }
}

} // namespace
