/*
 * Follows one saved build through its life: saved, named, written to a record and read back, then
 * loaded into a state that has lost part of what it needs. Loading restores what is still possible
 * and reports the number of things it had to leave out, so one missing weapon does not block the
 * rest.
 */
#include "tests/player/test_player.h"

#include <gtest/gtest.h>

using H = HeroId;

TEST(Builds, an_arrangement_comes_back_without_what_was_lost)
{
    GameState state{TEST_CLOCK};
    state.load(Json::parse(R"({"healer_level": 10, "specialization": "sacred", "talents": ["heal_chain", "heal_crit"],
        "relics_owned": ["staff_dawn"], "relics_equipped": {"staff": "staff_dawn"}, "owned_heroes": ["paladin"],
        "party_slots": ["paladin", "", "mage", "rogue"], "hero_rows": {"mage": "front"},
        "inventory": [{"uid": 1, "type": "staff"}, {"uid": 2, "type": "sword"}], "equipment": {"mage": 1, "paladin": 2}})"));
    state.builds.rename_build(0, "nothing is there");
    ASSERT_TRUE(state.builds.save_build(0));
    EXPECT_FALSE(state.builds.save_build(3));
    // The outer spaces go and 18 characters remain, which are 22 bytes in UTF-8 because of four
    // accented letters. The limit must not split one of them.
    state.builds.rename_build(0, "  Épée et bâton, à jamais  ");
    ASSERT_TRUE(state.builds.save_build(0)); // keeps the name

    std::string const record = state.record();
    state.load(Json::parse(record));
    Build const build = state.builds.build_slots()[0];
    EXPECT_EQ(build.name, "Épée et bâton, à j");
    EXPECT_EQ(state.builds.build_summary(build), "Sacré · 2 talents · 1 règle · 1 relique · 2 armes");
    EXPECT_EQ(state.record(), record);

    state.gear.sell_item(1);
    state.talents.reset_talents();
    state.relics.equip_relic(RelicSlot::staff, RelicId::none);
    ASSERT_TRUE(state.path.choose_specialization(SpecId::divine));
    ASSERT_TRUE(state.party.set_party_slot(0, H::warrior));
    state.party.set_hero_row(H::mage, PartyRow::back);
    state.party.set_hero_row(H::paladin, PartyRow::back); // whom nobody had moved
    // Comes last because the path chosen above is not open at level 4.
    state.healer.become(ClassId::priest, 4);              // one point, and no path yet

    // One point pays for heal_chain but not heal_crit, and the mage's staff was sold: hence one
    // talent and one weapon. The paladin returns with sword 2.
    BuildReport const refused = state.builds.load_build(0);
    EXPECT_EQ(refused.talents, 1);
    EXPECT_EQ(refused.weapons, 1);
    EXPECT_EQ(refused.relics + refused.heroes, 0);
    EXPECT_EQ(state.talents->talents, IdList{TalentId::heal_chain});
    EXPECT_TRUE(state.relics.has_relic(RelicId::staff_dawn));
    EXPECT_EQ(state.party->party_slots, (std::array<H, PARTY_SLOTS>{H::paladin, H::none, H::mage, H::rogue}));
    EXPECT_EQ(state.party.hero_row(H::mage), PartyRow::front);
    EXPECT_EQ(state.party.hero_row(H::paladin), PartyRow::front);
    EXPECT_EQ(state.gear->equipment[H::paladin], 2);

    ASSERT_TRUE(state.trial.start_challenge(ClassId::priest));
    EXPECT_FALSE(state.builds.save_build(1));
}
