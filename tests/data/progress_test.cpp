// Lasting strength: relics, the well, familiars, the cards of an attempt; and what the shop sells of it.
#include "data/artifacts.h"
#include "data/classes.h"
#include "data/deck.h"
#include "data/familiars.h"
#include "data/relics.h"
#include "data/shop.h"
#include "data/skins.h"
#include "data/trial_cards.h"

#include <gtest/gtest.h>

namespace {

// A percent or count threshold must stand exactly once in its list, so a value listed twice fails
// as well as one left out. For other conditions the threshold has no use and must be 0.
bool is_a_choice(GambitRule const& rule)
{
    // The row is used without a null check, so a rule passed in needs a condition that
    // find_condition knows.
    switch (find_condition(rule.condition)->threshold) {
    case Threshold::percent: return std::ranges::count(GAMBIT_PERCENTS, rule.threshold) == 1;
    case Threshold::count: return std::ranges::count(GAMBIT_COUNTS, rule.threshold) == 1;
    default: return rule.threshold == 0;
    }
}

} // namespace

TEST(Relics, values_by_rank)
{
    struct Case {
        RelicId relic;
        double first, last;
    };
    // The numbers are the values at rank 0 and at RELIC_MAX_RANK. A better rank may mean a smaller
    // number: relic_martyr goes down from 0.6 to 0.35. relic_ward begins at 0, so a value of 0
    // does not mean that the relic is missing.
    constexpr Case CASES[] = {
        {RelicId::staff_dawn, 0.25, 0.5},   {RelicId::staff_zeal, 2, 3.25}, {RelicId::staff_tides, 1.5, 2},
        {RelicId::tome_clarity, 1.3, 1.8},  {RelicId::tome_echo, 1.3, 1.8}, {RelicId::tome_haste, 0.1, 0.25},
        {RelicId::relic_martyr, 0.6, 0.35}, {RelicId::relic_ward, 0, 0.25}, {RelicId::relic_greed, 1.25, 1.75},
    };
    for (Case const& c : CASES) {
        EXPECT_NEAR(relic_value_at(*find_relic(c.relic), 0), c.first, 1e-9) << to_text(c.relic);
        EXPECT_NEAR(relic_value_at(*find_relic(c.relic), RELIC_MAX_RANK), c.last, 1e-9) << to_text(c.relic);
    }
}

TEST(Relics, each_lies_with_its_boss)
{
    // Goes there and back: the wave named by relic_boss_wave must list the relic in boss_relics,
    // so the two lookups cannot drift apart.
    for (RelicId id : all_ids<RelicId>()) {
        auto const left = boss_relics(relic_boss_wave(id));
        EXPECT_NE(std::ranges::find(left, id), left.end()) << to_text(id);
    }
    // A wave without relics answers with an empty list, and RelicId::none with wave 0.
    EXPECT_EQ(boss_relics(100).size(), 1u);
    EXPECT_TRUE(boss_relics(120).empty());
    EXPECT_TRUE(boss_relics(30).empty());
    EXPECT_EQ(relic_boss_wave(RelicId::none), 0);
}

TEST(Artifacts, tiers_and_stars)
{
    EXPECT_EQ(artifacts_of_tier(0).size(), 12u);
    EXPECT_EQ(artifacts_of_tier(2).front().id, BoonId::phoenix);
    EXPECT_TRUE(artifacts_of_tier(3).empty());
    EXPECT_EQ(artifact_rarity(7), 3);
    EXPECT_EQ(find_artifact(BoonId::cleave), nullptr); // only a trial card

    Artifact const& keys = *find_artifact(BoonId::keys);
    EXPECT_DOUBLE_EQ(artifact_value_at(keys, 0), 0);
    EXPECT_DOUBLE_EQ(artifact_value_at(keys, 9), 0.5);
}

TEST(Familiars, prices_and_figures_by_level)
{
    Familiar const& puppy = *find_familiar(FamiliarId::puppy);
    // The index is the level already held. The first purchase costs 900, the next 360, then 180
    // more each time up to 900 at level 4. At 5 and 6 the price is 0.
    constexpr int PRICES[] = {900, 360, 540, 720, 900, 0, 0};
    for (int level = 0; level < 7; ++level)
        EXPECT_EQ(familiar_price(puppy, level), PRICES[level]) << level;
    EXPECT_EQ(familiar_price(*find_familiar(FamiliarId::fox), 2), 300);

    // Level 9 lies past the last priced step, and the lookup must still answer, here with 0.25.
    EXPECT_DOUBLE_EQ(familiar_stat(puppy.chance, 0), 0.15);
    EXPECT_DOUBLE_EQ(familiar_stat(puppy.chance, 9), 0.25);
}

TEST(TrialCards, values_by_level)
{
    struct Case {
        BoonId card;
        int level;
        double value;
    };
    // Level 0 is worth 0, but purifier gives 0 even at level 4, so a value of 0 does not prove
    // that a card is not held.
    constexpr Case CASES[] = {
        {BoonId::power, 0, 0},      {BoonId::power, 2, 5.25}, {BoonId::might, 4, 80},
        {BoonId::haste, 3, 0.45},   {BoonId::rally, 4, 15},   {BoonId::second_wind, 1, 0.4},
        {BoonId::phoenix, 4, 0.85}, {BoonId::phoenix, 0, 0},  {BoonId::purifier, 4, 0},
    };
    for (Case const& c : CASES)
        EXPECT_NEAR(trial_card_value(*find_trial_card(c.card), c.level), c.value, 1e-9) << to_text(c.card);

    // Rally gives 15 at level 4, which fits 3.75 a level; depth 2 doubles one level to 7.5. Haste
    // ignores the depth: 0.15 is a third of its 0.45 at level 3.
    EXPECT_DOUBLE_EQ(trial_card_value(*find_trial_card(BoonId::rally), 1, 2), 7.5);  // twice as deep
    EXPECT_DOUBLE_EQ(trial_card_value(*find_trial_card(BoonId::haste), 1, 2), 0.15); // a steady one
    EXPECT_EQ(find_trial_card(BoonId::loot), nullptr);                               // only an artifact
}

TEST(Deck, every_class_has_its_four_cards)
{
    for (ClassId id : all_ids<ClassId>()) {
        constexpr int TIERS[] = {0, 1, 1, 2};
        auto const cards = class_deck_cards(id);
        // Has to stop the test, as the loop below reads TIERS by the index of the card and a fifth
        // card would run past its end.
        ASSERT_EQ(cards.size(), std::size(TIERS));
        for (std::size_t i = 0; i < cards.size(); ++i) {
            EXPECT_EQ(cards[i].tier, TIERS[i]) << to_text(cards[i].id);
            // The way back from the card to its class must agree with the list it came from.
            EXPECT_EQ(deck_card_class(cards[i].id), id) << to_text(cards[i].id);
        }
    }
    EXPECT_TRUE(class_deck_cards(ClassId::none).empty());
}

TEST(Shop, sells_every_skin)
{
    for (HealerSkin const& skin : healer_skins()) {
        EXPECT_EQ(skin_class(skin.product), skin.id);
        Product const* const product = find_product(skin.product);
        // The product's French name closes with the name of the skin, so whoever renames one must
        // rename the other.
        EXPECT_TRUE(product->name.french().ends_with(skin.name.french())) << to_text(skin.product);
    }
    // A product that is no skin belongs to no class.
    EXPECT_EQ(skin_class(ProductId::offline_cap_pack), ClassId::none);
    EXPECT_EQ(skin_folder(ClassId::dragon, true), "hero_dragon_form_skin");
    EXPECT_EQ(skin_folder(ClassId::druid, true), "");
}

TEST(Gambits, suggested_rules_fit_their_class)
{
    for (ClassId id : all_ids<ClassId>()) {
        HealerClass const* const row = find_class(id);
        if (!row)
            continue;
        for (GambitRule const& rule : row->suggested_gambits) {
            // A suggestion may name only a spell of its own class, and its threshold must be one
            // that is_a_choice accepts.
            EXPECT_TRUE(find_class_spell(id, rule.spell)) << to_text(id) << ' ' << to_text(rule.spell);
            EXPECT_TRUE(is_a_choice(rule)) << to_text(id) << ' ' << to_text(rule.condition);
        }
    }
    // The default rules come without a class, so there is no spell list to hold them against;
    // their thresholds are checked alone.
    for (GambitRule const& rule : default_gambits())
        EXPECT_TRUE(is_a_choice(rule)) << to_text(rule.condition);
}
