// The pages by the fire: perks, formation, synergies, recruits, contracts; and the wardrobe.
#include "screens/fire/perk_block.h"
#include "screens/fire/recruit_offer.h"
#include "screens/fire/synergies.h"
#include "screens/hero_header.h"
#include "screens/wardrobe.h"
#include "tests/screens/test_game.h"
#include "words/numbers.h"

using H = HeroId;

TEST(Perks, tell_what_was_chosen_and_when_the_next_ones_come)
{
    struct Case {
        char const* perks;
        char const* summary;
    };
    // The warrior is at level 30 in each case, past both 10 and 25. The line still names the level
    // of the next free choice, so it goes by the perks chosen and not by the level reached.
    for (Case const& one : {
             Case{"", "premier au niveau 10"},
             Case{R"("colossus")", "Colosse · prochain au niveau 25"},
             Case{R"("colossus", "riposte")", "Colosse · Riposte"},
         }) {
        ServerClock const clock;
        GameState state{clock};
        state.load(Json::parse(
            R"({"hero_levels": {"warrior": {"level": 30}}, "hero_perks": {"warrior": [)" + std::string{one.perks} +
            "]}}"));
        EXPECT_EQ(perk_summary(state, H::warrior), one.summary);
    }
}

TEST(Perks, are_chosen_by_touch_and_can_be_changed)
{
    // Level 12 lies between the two choices: the one for level 10 is index 0 and open, the one for
    // level 25 is index 1 and still closed, so touching "Riposte" leaves it at none.
    TestGame game{{720, 1280}, R"({"hero_levels": {"warrior": {"level": 12}}})"};
    game.game().go.open(COMPANIONS_PAGE);
    game.pass(0.5f);
    EXPECT_TRUE(game.stage.shows("Atouts de Bram"));
    game.tap("Riposte"); // for level 25
    EXPECT_EQ(game.state.perks.hero_perk(H::warrior, 1), PerkId::none);
    game.tap("Colosse");
    EXPECT_EQ(game.state.perks.hero_perk(H::warrior, 0), PerkId::colossus);
    // Once a perk is chosen, the others of its level fold away. "Voir" brings them back, and
    // touching another one replaces the choice at the same index.
    EXPECT_FALSE(game.stage.shows("Garde"));
    game.tap("Voir");
    game.tap("Garde");
    EXPECT_EQ(game.state.perks.hero_perk(H::warrior, 0), PerkId::guard);
}

TEST(Synergies, tell_members_goal_and_bonus)
{
    struct Case {
        Synergy type;
        int members;
        char const* text;
    };
    // The count is told against the goal, also while it is not reached, as in 3/4 and 2/3. The
    // bonus is written out either way, so a player sees what one more member would bring.
    for (Case const& one : {
             Case{Synergy::arcane, 3, "Arcane 3/4 · Tout le groupe régénère 0,3 % de ses PV par seconde."},
             Case{Synergy::guardian, 2, "Gardien 2/3 · Les Gardiens ont 20 % de PV en plus."},
             Case{Synergy::marksman, 3, "Tireur 3/3 · Les Tireurs infligent 20 % de dégâts en plus."},
         }) {
        std::string text = synergy_text(*find_synergy(one.type), one.members);
        // The game's text has no-break spaces, for instance before a percent sign. They are turned
        // into plain ones so that the expected texts above can be typed as usual.
        replace_all(text, NO_BREAK_SPACE, " ");
        EXPECT_EQ(text, one.text);
    }
}

TEST(HeroSheet, steps_by_sideways_swipes_and_goes_around)
{
    TestGame game;
    auto const focus = [&game] { return game.game().go.hero(); };
    game.game().go.open(COMPANIONS_PAGE, H::warrior);
    game.pass(0.5f);
    // The drag starts on "Vitalité", a place on the hero's card, because where a swipe starts
    // decides whether it steps. The 0.4 s let the change finish before the focus is read.
    auto const swipe = [&game](Point way) {
        game.stage.drag(game.stage.at("Vitalité"), way);
        game.pass(0.4f);
    };
    // To the left goes on, to the right goes back: warrior to archer, back to warrior, then around
    // the end to the rogue. A drag that is mostly vertical changes nobody.
    swipe({-90, 10});
    EXPECT_EQ(focus(), H::archer);
    swipe({90, 10});
    swipe({90, 10});
    EXPECT_EQ(focus(), H::rogue);
    swipe({10, 90});
    EXPECT_EQ(focus(), H::rogue);
    // The rogue is the last one, so a single step forward from him leads around to the warrior.
    game.stage.drag(game.stage.at("›"), {-120, 5}); // beside the card it turns no page either
    game.pass(0.4f);
    EXPECT_EQ(focus(), H::warrior);
    game.tap("Tout le groupe");
    EXPECT_TRUE(game.stage.shows("Bram · Guerrier"));
    game.pass(1);
    EXPECT_LT(dynamic_cast<Scroll&>(game.stage.widget("page_list")).offset(), 13); // from its beginning
}

TEST(Formation, rows_change_and_share_the_blows)
{
    // With the warrior in front, the mage and the healer behind him get 15 % of the blows each.
    // When he steps back nobody stands in front, so all three share alike, a third each.
    TestGame game{{720, 1280}, R"({"party_slots": ["warrior", "mage"]})"};
    game.game().go.open(FORMATION_PAGE);
    game.pass(0.5f);
    EXPECT_TRUE(game.stage.shows(fill("%s des coups", {percent_fine_text(0.15)}))); // the mage, the healer
    game.tap("Reculer");
    EXPECT_EQ(game.state.party.hero_row(H::warrior), PartyRow::back);
    EXPECT_TRUE(game.stage.shows("Personne devant : les ennemis frappent tout le monde."));
    EXPECT_TRUE(game.stage.shows(fill("%s des coups", {percent_fine_text(1.0 / 3)})));
}

TEST(Formation, a_newcomer_takes_the_place_and_the_level_of_another)
{
    TestGame game{{720, 1280}, R"({"gold": 1000, "best_wave_ever": 60,
        "hero_levels": {"warrior": {"level": 30}}})"};
    game.game().go.open(FORMATION_PAGE);
    game.pass(0.5f);
    // The recruit for 500 can be paid with 1000 gold, but the open page has already shown him, so
    // nothing is left to point at.
    EXPECT_FALSE(game.game().state.lessons.has_unseen_affordable_recruit());
    game.tap("500");
    EXPECT_TRUE(game.stage.shows("Aldric attend dans la Réserve : faites-le entrer."));
    game.tap("Faire entrer");
    // The newcomer takes over the slot and the level of the one he replaces: the paladin stands in
    // slot 0 at level 30, Bram's level. The exchange works the other way round too, so nobody is
    // lost on the bench.
    game.tap("À la place de Bram (Guerrier)");
    EXPECT_EQ(game.state.party->party_slots[0], H::paladin);
    EXPECT_EQ(game.state.heroes.hero_level(H::paladin), 30);
    game.tap("Faire entrer"); // the warrior, now on the bench
    game.tap("À la place d'Aldric (Paladin)");
    EXPECT_EQ(game.state.party->party_slots[0], H::warrior);
}

TEST(Formation, a_contract_is_signed_for_pearls)
{
    // 24 pearls are one short of the price, so the touch must not lead to the question. With one
    // more it does, and signing uses up all 25.
    TestGame game{{720, 1280}, R"({"artifacts_unlocked": true, "pearls": 24, "owned_heroes": ["paladin"],
        "party_slots": ["paladin", "mage"]})"};
    game.game().go.open(FORMATION_PAGE);
    game.pass(0.5f);
    game.tap("Contrat permanent · 25");
    EXPECT_FALSE(game.stage.shows("Oui"));
    game.stage.back();
    game.state.well.add_pearls(1);
    game.pass(0.3f);
    game.tap("Contrat permanent · 25");
    game.tap("Oui");
    EXPECT_TRUE(game.state.party.hero_contract_signed(H::paladin));
    EXPECT_EQ(game.state.well->pearls, 0);
}

TEST(Recruits, tell_who_they_are_and_from_when_they_come)
{
    struct Case {
        char const* save;
        HeroId hero;
        char const* price;
        bool open;
    };
    // The first two cases are one gold apart around the price of 500. For the rune guard the wave
    // comes first: a billion gold does not open the offer, and "Vague 50" stands where the price
    // would be until that wave has been reached.
    for (Case const& one : {
             Case{R"({"gold": 499, "best_wave_ever": 8})", H::paladin, "500", false},
             Case{R"({"gold": 500, "best_wave_ever": 8})", H::paladin, "500", true},
             Case{R"({"gold": 1e9})", H::rune_guard, "Vague 50", false},
             Case{R"({"gold": 1e9, "best_wave_ever": 50})", H::rune_guard, "72K", true},
         }) {
        SCOPED_TRACE(one.save);
        TestGame game{{720, 1280}, one.save};
        Offer const offer = recruit_offer(game.game(), one.hero);
        EXPECT_EQ(offer.price.open, one.open);
        EXPECT_EQ(offer.price.words.str(), one.price);
        EXPECT_NE(offer.detail.str().find("Gardien"), std::string::npos);
    }
}

TEST(Wardrobe, shows_every_colouring_and_lets_owners_wear_them)
{
    // Without the pack the colourings can be looked at, but the hero keeps skin 0. With it
    // "Colorisation 2" is worn as skin 1, since the skins are counted from 0 and their names from
    // 1.
    for (bool const owned : {false, true}) {
        TestGame game{{720, 1280}, owned ? R"({"purchases": ["wardrobe_pack"]})" : "{}"};
        open_wardrobe(game.game(), H::warrior);
        game.pass(0.4f);
        game.tap(owned ? "Colorisation 2" : "Colorisations");
        EXPECT_EQ(game.state.looks.hero_skin(H::warrior), owned ? 1 : 0);
        EXPECT_EQ(game.stage.shows("Colorisation 2 portée. Touchez-en une autre pour en changer."), owned);
        game.tap("Fermer");
        EXPECT_FALSE(game.stage.shows("Personnages"));
    }
}

TEST(Wardrobe, the_skin_of_the_class_is_bought_with_pearls_worn_and_taken_off)
{
    // The skin costs 300 of the 310 pearls. Choosing a colouring afterwards takes it off again, as
    // the two are not worn together.
    TestGame game{{720, 1280}, R"({"pearls": 310})"};
    open_wardrobe(game.game(), H::healer);
    game.pass(0.4f);
    game.tap("class_skin");
    game.tap("300 perles");
    EXPECT_TRUE(game.state.looks.wears_skin());
    EXPECT_EQ(game.state.well->pearls, 10);
    game.tap("Colorisation 1");
    EXPECT_FALSE(game.state.looks.wears_skin());
}
