/*
 * Plays single turns of a card fight and checks what is left of heroes, enemies and cards. A test
 * takes a fresh run from in_a_fight, sets the fields it needs by hand, plays its cards and calls
 * deck::end_turn. There the party strikes first and the enemies carry out their intents after it,
 * unless the fight is already won. The events come back in the order in which they happened, and
 * some tests rely on that order.
 */
#include "deck/cards.h"
#include "tests/deck/test_run.h"

#include <gtest/gtest.h>

namespace {

using Card = DeckCardId;
using Event = DeckEventKind;

constexpr int WARRIOR = 1;
constexpr int ARCHER = 2;

// Says only that such an event occurred, not when or how often.
bool tells(DeckEvents const& events, Event kind)
{
    return std::any_of(events.begin(), events.end(), [kind](DeckEvent const& event) { return event.kind == kind; });
}

// Overwrites whatever the first enemy had in mind. A test that goes on for several turns sets the
// intent again before each one.
void attack(DeckRun& run, int hero, double value)
{
    run.fight.enemies[0].intent = {DeckIntent::attack, value, hero};
}

// What each hero loses by one attack at the warrior, after the cards of a row. The preview says the same.
TEST(DeckFight, passes_blows_on_as_its_cards_say)
{
    struct Case {
        std::vector<Card> cards;
        std::array<double, 5> lost;
    };
    // The losses stand in the order of the heroes, the healer first. The web shares 100 among
    // five, 20 each. With oath and thread the oath goes first: the healer takes 50, and the thread
    // halves the other 50 into 25 and 25. The other way round it would be 25, 25 and 50.
    for (Case const& one : {
             Case{{}, {0, 100, 0, 0, 0}},
             Case{{Card::divine}, {}},
             Case{{Card::ch_stasis}, {}},
             Case{{Card::i_decoy}, {}},
             Case{{Card::dr_form}, {50, 0, 0, 0, 0}},
             Case{{Card::w_web}, {20, 20, 20, 20, 20}},
             Case{{Card::t_oath}, {50, 50, 0, 0, 0}},
             Case{{Card::w_thread}, {0, 50, 50, 0, 0}},
             Case{{Card::t_oath, Card::w_thread}, {50, 25, 25, 0, 0}},
         }) {
        DeckRun run = in_a_fight();
        attack(run, WARRIOR, 100);
        for (Card const card : one.cards)
            play(run, card, WARRIOR);
        // Guards the table: if the shares of the cards are changed, this line says so instead of a
        // row of odd losses. Both cards together give 0.5 + 0.5 = 1.
        double const shared = run.fight.now.oath_share + run.fight.now.link_share;
        bool const halves = shared == 0 || shared == 0.5 || shared == 1;
        ASSERT_TRUE(halves) << "the expected numbers are those of halves";
        std::array<double, 5> before{};
        for (std::size_t i = 0; i < before.size(); ++i) {
            before[i] = run.heroes[i].hp;
            // The preview has to be asked before the turn ends, while the effects of the cards and
            // the intent still stand.
            EXPECT_NEAR(deck::incoming(run, static_cast<int>(i)).damage, one.lost[i], 1e-9);
        }
        deck::end_turn(run);
        for (std::size_t i = 0; i < before.size(); ++i)
            EXPECT_NEAR(before[i] - run.heroes[i].hp, one.lost[i], 1e-9)
                << "hero " << i << " after " << (one.cards.empty() ? "" : to_text(one.cards[0]));
    }
}

TEST(DeckFight, shields_last_a_turn_and_reflections_bite)
{
    DeckRun run = in_a_fight();
    DeckHero& warrior = run.heroes[WARRIOR];
    warrior.shield = 60;
    warrior.now.reflect = 0.5;
    attack(run, WARRIOR, 100);
    DeckEvents const events = deck::end_turn(run);
    // The shield takes 60 of the 100 and the warrior the other 40; what is left of a shield is
    // gone after the turn.
    EXPECT_DOUBLE_EQ(warrior.hp, warrior.max_hp - 40);
    EXPECT_EQ(warrior.shield, 0);
    // Searches from the end, because the party's own strikes are blows too and come earlier in the
    // turn.
    auto const back = std::find_if(
        events.rbegin(), events.rend(), [](DeckEvent const& event) { return event.kind == Event::blow; });
    // Half of the full blow of 100, not of the 40 that got through the shield.
    EXPECT_DOUBLE_EQ(back->amount, 50);
}

TEST(DeckFight, the_party_strikes_the_weakest_and_harder_with_a_rally_and_a_mark)
{
    DeckRun run = in_a_fight(2);
    run.fight.enemies[1].hp = 900;
    // With the others at 0, the first event must be the strike of the archer.
    for (DeckHero& hero : run.heroes)
        hero.dps = hero.index == ARCHER ? 12 : 0;
    play(run, Card::rally);
    play(run, Card::mark, 1);
    run.fight.enemies[1].acid = 30;
    DeckEvents const events = deck::end_turn(run);
    // 12 * 3 = 36, times 1.5 for the rally, 1.5 for the mark and 1.3 for 30 acid: 105.3. The
    // bonuses multiply and are not added up.
    EXPECT_NEAR(events.front().amount, 12 * 3 * 1.5 * 1.5 * 1.3, 1e-9);
    EXPECT_EQ(events.front().enemy, 1);
}

TEST(DeckFight, a_won_fight_ends_before_the_enemies_act)
{
    DeckRun run = in_a_fight();
    run.fight.enemies[0].hp = 5;
    // Poison and a deadly attack both wait for this turn; either would leave a damage event if the
    // turn went on after the victory.
    run.heroes[WARRIOR].poison = 2;
    attack(run, 0, 1e6);
    DeckEvents const events = deck::end_turn(run);
    EXPECT_TRUE(tells(events, Event::fight_won));
    EXPECT_FALSE(tells(events, Event::damage));
    EXPECT_EQ(run.phase, DeckPhase::reward);
    EXPECT_EQ(run.offer.size(), 3u);
    EXPECT_EQ(run.kills, 1);
}

TEST(DeckFight, is_lost_with_the_healer_or_with_all_companions)
{
    for (bool const healer_falls : {true, false}) {
        DeckRun run = in_a_fight();
        // One comparison serves both rounds: first the healer alone is left with 1 health, then
        // everybody but her. The blow of 50 at all then fells just that side.
        for (DeckHero& hero : run.heroes)
            if (hero.is_healer() == healer_falls)
                hero.hp = 1;
        run.fight.enemies[0].intent = {DeckIntent::attack_all, 50};
        EXPECT_TRUE(tells(deck::end_turn(run), Event::lost));
        EXPECT_EQ(run.phase, DeckPhase::over);
        EXPECT_EQ(deck::healer_fell(run), healer_falls);
    }
}

TEST(DeckFight, a_companion_rises_once_and_a_glyph_heals_who_is_hurt)
{
    DeckRun run = in_a_fight();
    // Given in percent of full health, so the warrior comes back with 0.4 of it. The first deadly
    // blow uses it up, and the second one kills.
    run.fight.rise = 40;
    attack(run, WARRIOR, 1e6);
    EXPECT_TRUE(tells(deck::end_turn(run), Event::risen));
    EXPECT_DOUBLE_EQ(run.heroes[WARRIOR].hp, run.heroes[WARRIOR].max_hp * 0.4);
    attack(run, WARRIOR, 1e6);
    EXPECT_TRUE(tells(deck::end_turn(run), Event::hero_died));

    DeckHero& archer = run.heroes[ARCHER];
    archer.hp = archer.max_hp * 0.5;
    archer.glyph = 30;
    attack(run, ARCHER, archer.max_hp * 0.2);
    EXPECT_TRUE(tells(deck::end_turn(run), Event::glyph_fired));
    // The glyph fires after the blow: 0.5 - 0.2 + 0.3 = 0.6 of full health.
    EXPECT_NEAR(archer.hp, archer.max_hp * 0.6, 1e-9);
}

TEST(DeckFight, poison_burns_three_turns_and_a_shield_of_the_party_does_not_help)
{
    DeckRun run = in_a_fight();
    DeckHero& warrior = run.heroes[WARRIOR];
    run.fight.enemies[0].intent = {DeckIntent::poison, 0, WARRIOR};
    EXPECT_TRUE(deck::incoming(run, WARRIOR).poison);
    // Far more than the poison takes, so a shield that caught it would show at once.
    warrior.shield = 1000;
    for (int turn = 1; turn <= 4; ++turn) {
        deck::end_turn(run);
        // Clears the intent the enemy has chosen for the next turn, so that nothing but the poison
        // costs health.
        run.fight.enemies[0].intent = {};
        // The poison bites in the very turn it is laid: 0.92, 0.84, 0.76 of full health, and the
        // fourth turn takes nothing more.
        EXPECT_NEAR(warrior.hp, warrior.max_hp * (1 - 0.08 * std::min(3, turn)), 1e-9);
    }
}

TEST(DeckFight, tells_why_a_card_cannot_be_played)
{
    DeckRun run = in_a_fight(1, ClassId::hemomancer);
    auto const blocker = [&run](Card card, int target) {
        // The hand holds this one card, so index 0 is the card asked about.
        run.fight.hand = {{card}};
        return deck::card_blocker(run, 0, target);
    };
    EXPECT_EQ(blocker(Card::heal, WARRIOR), CardBlocker::none);
    // The heroes are 0 to 4, so 5 is one past the last.
    EXPECT_EQ(blocker(Card::heal, 5), CardBlocker::target);
    EXPECT_EQ(blocker(Card::revive, WARRIOR), CardBlocker::target) << "he stands";
    EXPECT_EQ(blocker(Card::t_oath, 0), CardBlocker::target) << "not the healer herself";
    // For a mark the target is an enemy, and the only one here has index 0.
    EXPECT_EQ(blocker(Card::mark, 1), CardBlocker::target);
    run.heroes[0].hp = run.heroes[0].max_hp * 0.08;
    EXPECT_EQ(blocker(Card::h_transfusion, WARRIOR), CardBlocker::blood) << "it would kill her";
    run.fight.energy = 0;
    // Both the energy and the target are wrong here; the energy is reported first.
    EXPECT_EQ(blocker(Card::heal, 5), CardBlocker::energy);
    // A refused card brings no events and stays in the hand.
    EXPECT_TRUE(deck::play_card(run, 0, WARRIOR).empty());
    EXPECT_EQ(run.fight.hand.size(), 1u);
}

TEST(DeckFight, cards_come_back_but_for_those_that_are_used_up)
{
    DeckRun run = in_a_fight();
    // With both piles empty, what can be drawn later is only what was played here.
    run.fight.draw.clear();
    run.fight.hand.clear();
    play(run, Card::potion, WARRIOR);
    EXPECT_EQ(run.fight.exhaust.size(), 1u);
    play(run, Card::bless);
    // Bless must reach the discard pile before its own draw; otherwise that pile would be empty
    // and nothing would come back. The potion is exhausted and stays away.
    EXPECT_EQ(run.fight.hand.size(), 1u) << "it drew itself again";
}

// Every card, plain and upgraded, changes something, and its class's healer can pay for it.
TEST(DeckFight, no_card_is_without_effect)
{
    for (DeckCard const& card : deck_cards())
        for (bool const up : {false, true}) {
            // Some cards need the resources of their class, so the healer is taken from the class
            // of the card.
            DeckRun run = in_a_fight(2, deck_card_class(card.id));
            for (DeckHero& hero : run.heroes)
                hero.hp = hero.max_hp * 0.6;
            run.heroes[ARCHER].hp = 0;
            run.heroes[ARCHER].alive = false;
            int const target = card.kind == DeckCardKind::revive ? ARCHER : WARRIOR;
            DeckEvents const events = play(run, card.id, card.target == DeckTarget::enemy ? 0 : target, up);
            // A single event is not enough: something must follow from the card.
            EXPECT_GT(events.size(), 1u) << to_text(card.id);
            EXPECT_FALSE(deck::card_text(card, up).empty());
        }
}

TEST(DeckFight, a_boss_opens_the_next_act)
{
    DeckRun run = in_a_fight();
    run.fight.kind = DeckRoom::boss;
    run.heroes[WARRIOR].alive = false;
    run.heroes[WARRIOR].hp = 0;
    // Read before the turn, because the victory raises full health by a fifth; the fallen warrior
    // rises with all of it.
    double const hp = run.heroes[WARRIOR].max_hp;
    run.fight.enemies[0].hp = 1;
    deck::end_turn(run);
    EXPECT_EQ(run.act, 2);
    // -1 means that no room of the new map has been entered yet.
    EXPECT_EQ(run.floor, -1);
    EXPECT_TRUE(run.act_won);
    EXPECT_DOUBLE_EQ(run.heroes[WARRIOR].hp, hp * 1.2);
    // -1 takes none of the offered cards. Until the offer is settled, the next room stays closed.
    EXPECT_TRUE(deck::take_offer(run, -1));
    EXPECT_FALSE(run.act_won);
    EXPECT_TRUE(deck::enter_room(run, 0));
    EXPECT_EQ(run.phase, DeckPhase::fight);
}

} // namespace
