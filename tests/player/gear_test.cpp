/*
 * Checks the bag of weapons: its size, who wears what, selling, the party's set bonus, repair of
 * damaged records and fusion. Items are known by uid, and equipment stores that uid, so a worn
 * weapon must keep its uid through a fusion and leave its wearer's hands when sold. Fusion is
 * planned first and then carried out; the tests compare the plan, which changes nothing, with the
 * bag that results from it.
 */
#include "tests/player/test_player.h"

#include <gtest/gtest.h>

using H = HeroId;

namespace {

void load(GameState& state, char const* record)
{
    state.load(Json::parse(record));
}

using Plan = std::vector<std::array<int, 3>>; // the base and what it uses up

// Turns the steps into plain arrays of base and two fodder uids, so that whole plans can be
// compared with ==.
Plan plan_of(GameState const& state)
{
    Plan plan;
    for (FusionStep const& step : state.gear.fusion_plan())
        plan.push_back({step.base, step.fodder[0], step.fodder[1]});
    return plan;
}

constexpr WeaponType SWORD = WeaponType::sword;

} // namespace

TEST(GearBag, it_fills_and_grows)
{
    GameState state{TEST_CLOCK};
    load(state, R"({"shards": 24})");
    for (int i = 0; i < 40; ++i)
        ASSERT_TRUE(state.gear.add_item(state.gear.new_item(false)));
    EXPECT_FALSE(state.gear.add_item(state.gear.new_item(false)));
    // Numbering starts at 1 and 41 weapons were made, the refused one included, so the next uid is
    // 42. The loot statistic counts just the 40 that were accepted.
    EXPECT_EQ(state.gear->next_item_uid, 42); // also for what found no room
    EXPECT_EQ(state.stats[StatId::loot], 40);

    EXPECT_TRUE(state.gear.upgrade_bag()); // 10
    EXPECT_EQ(state.gear.bag_size(), 50);
    // The first enlargement leaves 24 - 10 = 14 shards, one short of the second price.
    EXPECT_FALSE(state.gear.upgrade_bag()); // 15
    EXPECT_EQ(state.purse->shards, 14);
    EXPECT_TRUE(state.gear.add_item(state.gear.new_item(false)));
}

TEST(GearBag, a_weapon_is_worn_by_one_hero_who_can_wield_it)
{
    GameState state{TEST_CLOCK};
    load(state, R"({"inventory": [{"uid": 1, "type": "dagger", "rarity": 1}, {"uid": 2, "type": "bow"}]})");
    EXPECT_FALSE(state.gear.equip_item(H::warrior, 2));
    // No weapon has uid 3, so this fails for another reason than the line before, where a warrior
    // cannot wield a bow.
    EXPECT_FALSE(state.gear.equip_item(H::archer, 3));
    EXPECT_TRUE(state.gear.equip_item(H::rogue, 1));
    EXPECT_EQ(state.gear.gear_bonus(H::rogue, GearStat::damage), 0.25);
    EXPECT_EQ(state.gear.gear_bonus(H::rogue, GearStat::health), 0.125);
    // Giving the dagger to a second hero takes it from the first, whose bonus falls back to 0.
    EXPECT_TRUE(state.gear.equip_item(H::knife, 1));
    EXPECT_EQ(state.gear.equipped_item(H::rogue), nullptr);
    EXPECT_EQ(state.gear.gear_bonus(H::rogue, GearStat::damage), 0);
    EXPECT_EQ(state.gear.better_item_for(H::rogue), nullptr); // somebody wears it
}

TEST(GearBag, selling_spares_what_is_locked_and_the_worn_commons)
{
    GameState state{TEST_CLOCK};
    load(state, R"({"wave": 1, "divine": {"gold": 10}, "equipment": {"warrior": 3}, "inventory": [
        {"uid": 1, "type": "sword"}, {"uid": 2, "type": "sword", "locked": true}, {"uid": 3, "type": "sword"},
        {"uid": 4, "type": "bow"}, {"uid": 5, "type": "bow", "rarity": 1}]})");
    double const bonus = state.purse.gold_multiplier();
    EXPECT_GT(bonus, 1);
    // Weapons 1 and 4 count, at 15 each. Number 2 is locked, 3 is worn and 5 is above common.
    EXPECT_EQ(state.gear.common_items_count(), 2);
    EXPECT_EQ(state.gear.common_items_value(), 30);
    EXPECT_EQ(state.gear.sell_common_items(), 30);
    // The sale returns the plain price, while the purse receives it times the gold bonus.
    EXPECT_NEAR(state.purse->gold, 30 * bonus, 1e-9);
    EXPECT_EQ(state.gear.sell_item(2), 0);
    EXPECT_EQ(state.gear.sell_item(3), 15); // by itself also what is worn
    EXPECT_EQ(state.gear.equipped_item(H::warrior), nullptr);
    EXPECT_EQ(state.gear->inventory.size(), 2u);
}

TEST(GearBag, what_one_hero_puts_down_serves_the_next)
{
    GameState state{TEST_CLOCK};
    load(state, R"({"owned_heroes": ["paladin"], "party_slots": ["warrior", "paladin"], "equipment": {"warrior": 1},
        "inventory": [{"uid": 1, "type": "sword", "rarity": 1}, {"uid": 2, "type": "sword", "rarity": 2},
        {"uid": 3, "type": "bow", "rarity": 3}]})");
    EXPECT_TRUE(state.gear.has_better_gear());
    EXPECT_EQ(state.gear.better_item_for(H::paladin)->uid, 2);
    // Both heroes want sword 2. The warrior takes it and puts down sword 1, which then serves the
    // unarmed paladin, so the count has to follow the exchange and gives 2 rather than 1.
    EXPECT_EQ(state.gear.better_gear_count(), 2);
    EXPECT_EQ(state.gear.auto_equip(), 2);
    EXPECT_EQ(state.gear->equipment[H::warrior], 2);
    EXPECT_EQ(state.gear->equipment[H::paladin], 1);
    EXPECT_EQ(state.gear.auto_equip(), 0);
    EXPECT_FALSE(state.gear.has_better_gear()); // the archer is not in the party
    EXPECT_EQ(state.gear.gift_weapon_type(), SWORD);
}

TEST(GearBag, three_weapons_of_a_rarity_strengthen_the_party)
{
    struct Case {
        std::array<int, 4> rarities; // of warrior, archer, mage and rogue; -1: unarmed
        int tier, count;
    };
    // The third best rarity decides: 4, 4, 2 gives tier 2 with three weapons that reach it.
    // Commons form no set, so 1, 1, 0 has tier 0 and still counts the two of rarity 1.
    constexpr Case CASES[] = {
        {{4, 4, 2, -1}, 2, 3}, {{1, 1, 0, -1}, 0, 2}, {{8, 8, 8, 8}, 8, 4}, {{-1, -1, -1, -1}, 0, 0}};
    for (Case const& c : CASES) {
        GameState state{TEST_CLOCK};
        HeroRoll const party = state.party.active_party();
        for (int i = 0; i < party.size(); ++i)
            if (int const rarity = c.rarities[static_cast<std::size_t>(i)]; rarity >= 0) {
                // The weapon type is taken from the hero, since equip_item would refuse one the
                // hero cannot wield.
                state.gear.add_item({.uid = i + 1, .type = hero_weapon(party[i]), .rarity = rarity});
                ASSERT_TRUE(state.gear.equip_item(party[i], i + 1));
            }
        EXPECT_EQ(state.gear.set_bonus().tier, c.tier) << c.tier << ", " << c.count;
        EXPECT_EQ(state.gear.set_bonus().count, c.count) << c.tier << ", " << c.count;
    }
}

TEST(GearBag, a_damaged_bag_keeps_what_is_sound)
{
    GameState state{TEST_CLOCK};
    load(state, R"({"next_item_uid": 3, "inventory": [{"uid": 9, "type": "sword", "rarity": 99, "stars": "x"},
        {"uid": 9, "type": "bow"}, {"uid": 0, "type": "bow"}, {"uid": 4, "type": "spoon"}, 7, {"uid": 5, "type": "axe"}],
        "equipment": {"warrior": 9, "paladin": 9, "archer": 5, "mage": 77}})");
    // Sword 9 and axe 5 remain. The second uid 9, uid 0, the unknown type and the bare number are
    // dropped; rarity 99 is cut to 8 and the unreadable stars become 0.
    ASSERT_EQ(state.gear->inventory.size(), 2u);
    EXPECT_EQ(state.gear->inventory[0], (GearItem{.uid = 9, .type = SWORD, .rarity = 8}));
    // The stored 3 lies below a uid in use, so numbering resumes after the highest, 9, and cannot
    // give out a duplicate.
    EXPECT_EQ(state.gear->next_item_uid, 10);
    EXPECT_EQ(state.gear->equipment[H::warrior], 9);
    // The paladin claims a sword the warrior already has, the archer cannot wield an axe, and no
    // weapon 77 exists.
    for (H hero : {H::paladin, H::archer, H::mage})
        EXPECT_EQ(state.gear->equipment[hero], 0);
}

TEST(GearFusion, the_whole_bag_by_a_plan)
{
    struct Case {
        char const* name;
        char const* bag; // letters: free, locked, worn; digits: stars of the one before
        Plan plan;
    };
    // A fusion needs three equal weapons and leaves the base with one star more under its old uid.
    // Nine therefore give bases 1, 4 and 7, which fuse once again. Worn and locked weapons may be
    // a base but not fodder, so two locked and one free make nothing.
    Case const cases[] = {
        {"nine make one of two stars", "fffffffff", {{1, 2, 3}, {4, 5, 6}, {7, 8, 9}, {1, 4, 7}}},
        {"the new ones serve in the same pass", "fffffff1", {{1, 2, 3}, {4, 5, 6}, {7, 1, 4}}},
        {"a worn one is the base", "ffw", {{3, 1, 2}}},
        {"a worn one before a locked one", "lffw", {{4, 2, 3}}},
        {"kept ones never serve", "llf", {}},
        {"twins only", "ff1f", {}},
    };
    for (Case const& c : cases) {
        std::vector<GearItem> bag;
        int worn = 0;
        for (char const* at = c.bag; *at; ++at) {
            // A digit changes the weapon before it, so a bag string must begin with a letter. In
            // "ff1f" the middle one gets a star and leaves just two twins.
            if (*at >= '0' && *at <= '9') {
                bag.back().stars = *at - '0';
                continue;
            }
            bag.push_back({.uid = static_cast<int>(bag.size()) + 1, .type = SWORD, .locked = *at == 'l'});
            worn = *at == 'w' ? bag.back().uid : worn;
        }
        GameState state{TEST_CLOCK};
        for (GearItem const& item : bag)
            state.gear.add_item(item);
        if (worn)
            state.gear.equip_item(H::warrior, worn);

        // Read the plan before fuse_all, which uses the weapons up.
        EXPECT_EQ(plan_of(state), c.plan) << c.name;
        EXPECT_EQ(state.gear.fuse_all().fusions, static_cast<int>(c.plan.size())) << c.name;
        // Each fusion removes its two fodder weapons: nine with four steps leave 9 - 2 * 4 = 1.
        EXPECT_EQ(state.gear->inventory.size(), bag.size() - 2 * c.plan.size()) << c.name;
    }
}

TEST(GearFusion, the_oldest_twins_serve_and_five_stars_become_a_rarity)
{
    GameState state{TEST_CLOCK};
    load(state, R"({"equipment": {"warrior": 8}, "inventory": [
        {"uid": 9, "type": "sword", "rarity": 2, "stars": 5}, {"uid": 3, "type": "sword", "rarity": 2, "stars": 5},
        {"uid": 8, "type": "sword", "rarity": 2, "stars": 5}, {"uid": 6, "type": "sword", "rarity": 2, "stars": 5}]})");
    EXPECT_EQ(state.gear.useful_fusion_for(H::warrior).base, 9);
    // The same uid twice is not two weapons. A refused fusion must leave the bag and the statistic
    // untouched.
    EXPECT_EQ(state.gear.fuse_items({9, {3, 3}}), nullptr);
    EXPECT_EQ(state.gear.fuse_items({9, {3, 8}}), nullptr); // somebody wears it
    EXPECT_EQ(state.gear->inventory.size(), 4u);

    ASSERT_TRUE(state.gear.fuse_item(8)); // with 3 and 6
    // Five stars do not become six: rarity goes from 2 to 3 and the stars return to 0. The uid
    // stays 8, so the warrior still holds it.
    EXPECT_EQ(*state.gear.equipped_item(H::warrior), (GearItem{.uid = 8, .type = SWORD, .rarity = 3}));
    EXPECT_TRUE(state.gear.item(9));
    // Weapon 8 has no twins at its new rarity.
    EXPECT_FALSE(state.gear.fuse_item(8));
    EXPECT_EQ(state.stats[StatId::fusions], 1);
}
