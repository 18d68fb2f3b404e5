// Weapons: the page, the sheet of one of them, the card of a find. And the relics.
#include "screens/altar/relics_page.h"
#include "screens/rack/loot_card.h"
#include "screens/rack/weapon_sheet.h"
#include "tests/screens/test_game.h"
#include "words/numbers.h"

using H = HeroId;

namespace {

// The warrior and the paladin wield swords.
constexpr char const* TWO_SWORDSMEN = R"({"owned_heroes": ["paladin"], "party_slots": ["warrior", "paladin"],
    "equipment": {"warrior": 1}, "inventory": [{"uid": 1, "type": "sword", "rarity": 1},
    {"uid": 2, "type": "sword", "rarity": 2}, {"uid": 3, "type": "bow", "rarity": 2}]})";

} // namespace

// The verdict weighs a find against what each fitting hero of the party wears and names the one
// who gains most. Bram, the warrior, has a sword of rarity 1; Aldric, the paladin, has none.
TEST(Loot, names_whom_it_suits_best)
{
    struct Case {
        WeaponType type;
        int rarity;
        char const* verdict;
        HeroId hero;
    };
    for (Case const& one : {
             // Nobody in this party wields a staff, so even rarity 3 is only worth its price and
             // no hero is named.
             Case{WeaponType::staff, 3, "Personne ne la manie : à vendre", H::none},
             Case{WeaponType::sword, 2, "Aldric : meilleure arme", H::paladin}, // he wears nothing
             Case{WeaponType::sword, 0, "Aldric : meilleure arme", H::paladin},
         }) {
        ServerClock const clock;
        GameState state{clock};
        state.load(Json::parse(TWO_SWORDSMEN));
        LootVerdict const verdict = loot_verdict(state, {.type = one.type, .rarity = one.rarity});
        EXPECT_EQ(verdict.words, one.verdict);
        EXPECT_EQ(verdict.hero, one.hero);

        // Now Bram wears rarity 1 and Aldric rarity 2. A find of rarity 1 only equals the weaker
        // of them, which isn't enough to be called better, and the words name Bram because his
        // weapon is the nearest to be replaced.
        state.gear.equip_item(H::paladin, 2);
        EXPECT_EQ(
            loot_verdict(state, {.type = WeaponType::sword, .rarity = 1}).words, "Moins bonne que l'arme de Bram");
    }
}

TEST(Loot, is_worn_from_its_card_unless_it_has_gone)
{
    // The same touches are played twice, once with the sword sold behind the open card. The card
    // has to look into the bag again when it is pressed, not rely on what it showed.
    for (bool const gone : {false, true}) {
        TestGame game{{720, 1280}, TWO_SWORDSMEN};
        show_loot(game.game(), *game.state.gear.item(2));
        game.pass(0.5f);
        if (gone)
            game.state.gear.sell_item(2);
        game.tap("Équiper");
        // An empty hand is kept as uid 0, so a weapon that is gone must leave 0 and not its old
        // number.
        EXPECT_EQ(game.state.gear->equipment[H::paladin], gone ? 0 : 2);
        EXPECT_TRUE(game.stage.shows(gone ? "Plus dans le sac : rien à équiper" : "Équipée sur Aldric"));
        // The button goes in both cases: once worn or once gone, there is nothing left to press.
        EXPECT_FALSE(game.stage.shows("Équiper"));
    }
}

TEST(WeaponSheet, equips_locks_and_sells)
{
    TestGame game{{720, 1280}, TWO_SWORDSMEN};
    open_weapon(game.game(), 2);
    game.pass(0.4f);
    game.tap("Équiper sur Bram");
    EXPECT_EQ(game.state.gear->equipment[H::warrior], 2);
    EXPECT_FALSE(game.stage.shows("Fermer"));

    open_weapon(game.game(), 2);
    game.pass(0.4f);
    game.tap("lock");
    EXPECT_TRUE(game.stage.shows("Verrouillée"));
    // The second touch takes the lock off again, as the sale below needs a free weapon.
    game.tap("lock");
    // The price depends on the main wave, so the words of the button are computed and not written
    // down.
    std::string const price = short_number(sell_value(*game.state.gear.item(2), game.state.waves.main_wave()));
    game.tap("Vendre · " + price);
    // The question lapses by itself after about three seconds, and the button has to read "Vendre"
    // again, as the next line finds it by that word.
    game.pass(3.2f); // too late to confirm
    game.stage.tap("Vendre · " + price);
    // Both touches go straight to the stage with no time between them. The second hits a question
    // that has only just appeared and must not count as an answer; after 0.3 seconds the same
    // touch sells.
    game.stage.tap("Confirmer la vente · " + price); // a double click
    game.pass(0.3f);
    EXPECT_TRUE(game.state.gear.item(2));
    game.tap("Confirmer la vente · " + price);
    EXPECT_FALSE(game.state.gear.item(2));
    EXPECT_FALSE(game.stage.shows("Fermer"));
}

TEST(WeaponSheet, asks_anew_before_it_sells_a_weapon_that_was_fused_or_locked_since)
{
    TestGame game{{720, 1280}, R"({"inventory": [{"uid": 1, "type": "sword", "rarity": 2},
        {"uid": 2, "type": "sword", "rarity": 2}, {"uid": 3, "type": "sword", "rarity": 2}]})"};
    // Made anew at each call, because fusing gives the sword a star and with it another value. A
    // text kept from before would look for an old price.
    auto const sale = [&game] {
        return "Vendre · " + short_number(sell_value(*game.state.gear.item(1), game.state.waves.main_wave()));
    };
    open_weapon(game.game(), 1);
    game.pass(0.4f);
    game.tap(sale());
    // The plain offer has given way to the question, so its return further down proves that the
    // question was dropped.
    EXPECT_FALSE(game.stage.shows(sale()));
    // Three alike become one with 1 of 5 stars. A yes that was meant for the plain sword must not
    // sell the better one.
    game.tap(fill("Fusionner %d identiques › %d/%d étoiles", {3, 1, 5}));
    EXPECT_TRUE(game.stage.shows(sale()));
    game.tap(sale());
    // Locked and unlocked, the sword is free as before, yet the question has to start from the
    // beginning.
    game.tap("lock");
    game.tap("lock");
    EXPECT_TRUE(game.stage.shows(sale()));
}

TEST(WeaponSheet, closes_by_a_touch_beside_it)
{
    TestGame game{{720, 1280}, TWO_SWORDSMEN};
    open_weapon(game.game(), 3);
    game.pass(0.4f);
    EXPECT_TRUE(game.stage.shows("Personne dans le groupe ne peut manier cette arme."));
    // A touch on the sheet's own words must not fall through to what lies behind it. Only the
    // second touch, at y = 40 and thus above the sheet, closes it.
    game.stage.tap(game.stage.at("Personne dans le groupe ne peut manier cette arme."));
    game.pass(0.3f);
    EXPECT_TRUE(game.stage.shows("Fermer"));
    game.stage.tap(Point{360, 40});
    game.pass(0.3f);
    EXPECT_FALSE(game.stage.shows("Fermer"));
}

TEST(Gear, twins_are_fused_one_by_one_or_all)
{
    std::string bag;
    // Writes nine equal swords with uids 1 to 9; a comma goes before each but the first, as JSON
    // allows none at the end.
    for (int uid = 1; uid <= 9; ++uid)
        bag += (uid > 1 ? "," : "") + (R"({"uid": )" + std::to_string(uid)) + R"(, "type": "sword"})";
    TestGame game{{720, 1280}, R"({"inventory": [)" + bag + "]}"};
    // Eight others are alike, but the count stops at the 2 that one fusion needs.
    EXPECT_EQ(twins_text(game.state, *game.state.gear.item(1)), "Armes identiques libres : 2 / 2");
    open_weapon(game.game(), 1);
    game.pass(0.4f);
    game.tap(fill("Fusionner %d identiques › %d/%d étoiles", {3, 1, 5}));
    EXPECT_EQ(game.state.gear.item(1)->stars, 1);
    // The sword now has a star and the six that are left have none, so it has no twin any more.
    // Stars are part of what makes two weapons identical.
    EXPECT_TRUE(game.stage.shows("Fusion : il faut 2 autres armes identiques libres"));
    game.stage.back();

    game.game().go.open(GEAR_PAGE);
    game.pass(0.5f);
    // Fusing all goes on with its own results. Six plain swords give two with one star, and these
    // with the sword from before give one with two stars: three fusions in all, which is the
    // number on the button.
    game.tap("Fusionner tout · 3");
    game.tap("Fusionner");
    ASSERT_EQ(game.state.gear->inventory.size(), 1u);
    EXPECT_EQ(game.state.gear->inventory[0].stars, 2);
}

TEST(Gear, the_page_equips_the_best_and_sells_the_rest)
{
    TestGame game{{720, 1280}, R"({"inventory": [{"uid": 1, "type": "sword", "rarity": 1},
        {"uid": 2, "type": "sword"}, {"uid": 3, "type": "axe"}]})"};
    game.game().go.open(GEAR_PAGE);
    game.pass(0.5f);
    game.tap("Équiper le meilleur (1)");
    EXPECT_EQ(game.state.gear->equipment[H::warrior], 1);
    // Read after the best sword is in Bram's hand, since what is worn isn't for sale and only the
    // plain sword and the axe may count.
    double const value = game.state.gear.common_items_value();
    game.tap(fill("Vendre %d commun%s · %s", {2, "s", Amount{value}}));
    EXPECT_EQ(game.state.gear->inventory.size(), 1u);
    EXPECT_TRUE(game.stage.shows(
        "Toutes vos armes sont portées : d'autres tombent pendant les combats, à coup sûr sur les boss."));
}

TEST(Gear, the_page_also_has_what_the_bench_wears)
{
    TestGame game{{720, 1280}, R"({"owned_heroes": ["paladin"], "party_slots": ["paladin"],
        "equipment": {"warrior": 1}, "inventory": [{"uid": 1, "type": "sword", "rarity": 3}]})"};
    game.game().go.open(GEAR_PAGE);
    game.pass(0.5f);
    // The warrior owns this sword but isn't in the party. It has to be offered all the same, and
    // putting it on Aldric takes it from the bench.
    game.tap("spare_weapon");
    game.tap("Équiper sur Aldric");
    EXPECT_EQ(game.state.gear->equipment[H::paladin], 1);
    EXPECT_TRUE(game.stage.shows("Chacun porte déjà sa meilleure arme."));
}

TEST(Gear, asks_before_a_weapon_is_sold_that_somebody_lacks)
{
    TestGame game{
        {720, 1280}, R"({"inventory": [{"uid": 1, "type": "sword", "stars": 1}, {"uid": 2, "type": "sword"}]})"};
    game.game().go.open(GEAR_PAGE);
    game.pass(0.6f);
    // Both texts are made before the first press, because the weapons they are taken from no
    // longer exist after the sale. The starred sword is common too and so among the two for sale,
    // although the party would be better off with it.
    std::string const sell = fill("Vendre %d commun%s · %s", {2, "s", Amount{game.state.gear.common_items_value()}});
    std::string const question =
        fill("Mieux que ce que porte le groupe : %s. Vendre quand même ?", {display_name(*game.state.gear.item(1))});
    // The refusal comes first. That the bag still holds two at the start of the second round
    // proves that it sold nothing.
    for (char const* answer : {"Annuler", "Oui"}) {
        EXPECT_EQ(game.state.gear->inventory.size(), 2u);
        game.tap(sell);
        EXPECT_TRUE(game.stage.shows(question));
        game.tap(answer);
    }
    EXPECT_TRUE(game.state.gear->inventory.empty());
}

TEST(Relics, say_what_a_press_does)
{
    struct Case {
        char const* save;
        RelicId relic;
        char const* value;
        char const* price;
        bool open;
    };
    // Each case moves one thing: not worn yet; worn with 1 shard against a price of 2; exactly the
    // 6 shards that the step after rank 4 costs; rank 5, where no wealth helps; and a relic that
    // does nothing for the healer's class, which can't be raised even with 99 shards.
    for (Case const& one : {
             Case{R"({"relics_owned": ["staff_dawn"]})", RelicId::staff_dawn, "", "Équiper", true},
             Case{
                 R"({"relics_owned": ["staff_dawn"], "relics_equipped": {"staff": "staff_dawn"}, "shards": 1})",
                 RelicId::staff_dawn, "Équipée", "2", false},
             Case{
                 R"({"relics_owned": ["staff_dawn"], "relics_equipped": {"staff": "staff_dawn"}, "shards": 6,
                      "relic_ranks": {"staff_dawn": 4}})",
                 RelicId::staff_dawn, "Équipée", "6", true},
             Case{
                 R"({"relics_owned": ["staff_dawn"], "relics_equipped": {"staff": "staff_dawn"}, "shards": 99,
                      "relic_ranks": {"staff_dawn": 5}})",
                 RelicId::staff_dawn, "Équipée", "Max", false},
             Case{
                 R"({"healer_class": "hemomancer", "shards": 99, "relics_owned": ["tome_clarity"],
                      "relics_equipped": {"tome": "tome_clarity"}})",
                 RelicId::tome_clarity, "Équipée", "Sans effet", false},
         }) {
        SCOPED_TRACE(one.save);
        ServerClock const clock;
        GameState state{clock};
        state.load(Json::parse(one.save));
        Offer const offer = relic_offer(state, one.relic);
        EXPECT_EQ(offer.value.str(), one.value);
        EXPECT_EQ(offer.price.words.str(), one.price);
        EXPECT_EQ(offer.price.open, one.open);
    }
}

TEST(Relics, are_worn_and_raised_by_touch)
{
    TestGame game{{720, 1280}, R"({"relics_owned": ["staff_dawn", "staff_zeal"], "shards": 7,
        "relics_equipped": {"staff": "staff_dawn"}})"};
    game.game().go.open(RELICS_PAGE);
    game.pass(0.5f);
    // A relic that isn't owned yet tells where it can be won.
    EXPECT_TRUE(game.stage.shows("Gardée par le boss de la vague 40."));
    game.tap("Équiper");
    EXPECT_TRUE(game.state.relics.has_relic(RelicId::staff_zeal));
    // The button of a worn relic is labelled with its bare price, so "2" finds it. Of the 7 shards
    // 5 remain, and the rank goes to the staff that was put on just now.
    game.tap("2");
    EXPECT_EQ(game.state.relics.relic_rank(RelicId::staff_zeal), 1);
    EXPECT_EQ(game.state.purse->shards, 5);
}
