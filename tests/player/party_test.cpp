/*
 * Loads small JSON records into a GameState and checks who stands where in the party and what
 * follows from it. The places and rows decide how hits are shared out, recruiting fills an empty
 * place or the bench, and a contract carries a hero through a reset of the run. Loading is tested
 * as well, since a record may name heroes who are unknown, not owned or listed twice.
 */
#include "tests/player/test_player.h"

#include <gtest/gtest.h>

using H = HeroId;
using Places = std::array<H, PARTY_SLOTS>;

namespace {

void load(GameState& state, char const* record)
{
    state.load(Json::parse(record));
}

} // namespace

TEST(Party, rows_decide_who_is_struck)
{
    struct Case {
        char const* record;
        double warrior, archer, healer;
    };
    // The front row takes 0.7 of the hits and the back row 0.3, each split evenly among its
    // heroes. With the warrior alone in front, the four behind get 0.3 / 4 = 0.075 each. With two
    // in front each gets 0.35, and the healer alone behind gets 0.3. If nobody stands in front,
    // all five share alike: 1 / 5 = 0.2.
    constexpr Case CASES[] = {
        {R"({})", 0.7, 0.075, 0.075},
        {R"({"hero_rows": {"archer": "front"}, "party_slots": ["warrior", "archer"]})", 0.35, 0.35, 0.3},
        {R"({"hero_rows": {"warrior": "back"}})", 0.2, 0.2, 0.2},
    };
    for (Case const& c : CASES) {
        SCOPED_TRACE(c.record);
        GameState state{TEST_CLOCK};
        load(state, c.record);
        PerId<H, double> const shares = state.party.hit_shares();
        EXPECT_NEAR(shares[H::warrior], c.warrior, 1e-9);
        EXPECT_NEAR(shares[H::archer], c.archer, 1e-9);
        EXPECT_NEAR(shares[H::healer], c.healer, 1e-9);
    }
}

TEST(Party, recruits_wait_on_the_bench_until_there_is_a_place)
{
    GameState state{TEST_CLOCK};
    load(state, R"({"gold": 1400, "best_wave_ever": 12})");
    EXPECT_EQ(state.party.affordable_recruits(), (std::vector{H::paladin, H::berserker}));
    EXPECT_FALSE(state.party.recruit_hero(H::lancer)); // from wave 20 on
    ASSERT_TRUE(state.party.recruit_hero(H::paladin));
    EXPECT_EQ(state.party.benched_heroes(), (std::vector{H::paladin}));
    EXPECT_FALSE(state.party.has_empty_slot_with_benched_hero());

    ASSERT_TRUE(state.party.set_party_slot(1, H::none));
    EXPECT_TRUE(state.party.has_empty_slot_with_benched_hero());
    ASSERT_TRUE(state.party.recruit_hero(H::berserker));
    // The new recruit goes straight into the empty place, ahead of the paladin, who has been on
    // the bench for longer.
    EXPECT_EQ(state.party->party_slots, (Places{H::warrior, H::berserker, H::mage, H::rogue}));
    EXPECT_FALSE(state.party.has_affordable_recruit());
}

TEST(Party, placing_swaps_and_never_empties_the_party)
{
    GameState state{TEST_CLOCK};
    ASSERT_TRUE(state.party.set_party_slot(0, H::mage));
    // The mage came from place 2, so the warrior he displaces goes there; nobody is lost or
    // doubled.
    EXPECT_EQ(state.party->party_slots, (Places{H::mage, H::archer, H::warrior, H::rogue}));
    EXPECT_FALSE(state.party.set_party_slot(0, H::paladin)); // not recruited
    EXPECT_FALSE(state.party.set_party_slot(4, H::mage));    // the fifth place is closed

    for (int place : {0, 1, 2})
        ASSERT_TRUE(state.party.set_party_slot(place, H::none));
    // The rogue is the last one placed, and a party must keep at least one hero.
    EXPECT_FALSE(state.party.set_party_slot(3, H::none));
    EXPECT_EQ(state.party->party_slots, (Places{H::none, H::none, H::none, H::rogue}));
}

TEST(Party, whoever_has_a_contract_returns_to_his_place_after_an_ascension)
{
    GameState state{TEST_CLOCK};
    load(state, R"({"artifacts_unlocked": true, "pearls": 30, "best_wave_run": 60, "divine": {"fifth_slot": 1},
        "owned_heroes": ["paladin", "berserker"], "hero_rows": {"paladin": "back", "berserker": "back"},
        "party_slots": ["berserker", "archer", "mage", "paladin", "rogue"]})");
    EXPECT_FALSE(state.party.sign_hero_contract(H::warrior)); // he always returns
    EXPECT_TRUE(state.party.sign_hero_contract(H::paladin));
    EXPECT_FALSE(state.party.sign_hero_contract(H::paladin));
    EXPECT_FALSE(state.party.sign_hero_contract(H::berserker)); // 5 pearls are left

    // A copy, taken before the reset: keep_contracted needs the places and rows that reset_run
    // clears.
    Party::Data const before = *state.party;
    state.reset_run();
    state.party.keep_contracted(before);
    // The berserker had no contract, so the first place falls back to the warrior. The paladin
    // gets back his fourth place and his row.
    EXPECT_EQ(state.party->party_slots, (Places{H::warrior, H::archer, H::mage, H::paladin, H::rogue}));
    EXPECT_EQ(state.party.hero_row(H::paladin), PartyRow::back);
    EXPECT_FALSE(state.party->owned_heroes.has(H::berserker));
}

TEST(Party, a_saved_party_without_anybody_in_the_first_four_places_is_the_starting_one)
{
    GameState state{TEST_CLOCK};
    // The paladin is not owned and "nobody" is no hero, so the first four places are empty. The
    // warrior in the fifth does not count.
    load(state, R"({"party_slots": ["paladin", "nobody", "", "", "warrior"], "divine": {"fifth_slot": 1}})");
    EXPECT_EQ(state.party->party_slots, (Places{H::warrior, H::archer, H::mage, H::rogue}));
    load(state, R"({"party_slots": ["paladin", "rogue", "rogue"]})");
    // One valid hero is enough to keep the saved party. The second rogue is dropped, not moved.
    EXPECT_EQ(state.party->party_slots, (Places{H::none, H::rogue}));
}
