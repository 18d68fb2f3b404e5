/*
 * Lays out the player's cards with the energy, the piles, the hint and the button that ends the
 * turn. Sizes are settled first, from the screen and the number of cards, and then the widgets are
 * built in the order in which they stand. A card can be tapped or carried; both report to the
 * table, whose choice, carrying and refusal decide how cards and hint look when they are next
 * built.
 */
#include "screens/deck/hand.h"

#include "deck/cards.h"
#include "look/styles.h"
#include "player/game_state.h"
#include "screens/deck/card_face.h"
#include "screens/game.h"
#include "stage/widgets.h"

namespace {

constexpr float WIDE_TABLE = 1000;

// A card that can be carried to its target.
class HandCard : public With<HandCard, Box> {
public:
    // The index is renewed at each show, since a card's position changes when others leave the
    // hand. Game and table are kept as pointers and must outlive the card.
    void show(Game& game, DeckTable& table, int index)
    {
        flow(Flow::column, {});
        game_ = &game;
        table_ = &table;
        index_ = index;
    }

protected:
    // A new touch clears the last refusal, so the hint can speak of the card again.
    void touched(Finger const&) override { table_->refusal = {}; }
    // A shorter way is not yet a drag: 12 across and 12 down are 17, while 15 and 10 are just over
    // 18.
    bool wants(Finger const& finger) const override
    {
        constexpr float START = 18;
        return std::hypot(finger.way().x, finger.way().y) >= START;
    }
    void drag(Finger const& finger) override
    {
        constexpr float LIFT = 40; // the finger does not cover it
        // The table decides first whether the card is carried; without its consent the card is not
        // moved. The shift puts the card's lower edge 40 above the finger.
        table_->carry(*game_, index_, finger);
        if (table_->carries)
            shift(finger.at - Point{rect().middle().x, rect().bottom() + LIFT});
    }
    void drop(Finger const& finger) override { table_->drop(*game_, index_, finger); }

private:
    Game* game_ = nullptr;
    DeckTable* table_ = nullptr;
    int index_ = 0;
};

Box& hand_card(Box& hand, Game& game, DeckTable& table, int index, float width, bool low)
{
    DeckRun const& run = run_of(game);
    HeldCard const held = run.fight.hand[static_cast<std::size_t>(index)];
    bool const chosen = table.chosen == index;
    // The card is looked up without a test for null, so the hand must hold known ids.
    bool const paid = deck::card_cost(*find_deck_card(held.id), held.up) <= run.fight.energy;
    // The key comes from table.hand and not from the position, so a card keeps its widget when its
    // neighbours are played. That list must be at least as long as the hand.
    HandCard& card = hand.key(table.hand[static_cast<std::size_t>(index)]).add<HandCard>();
    card.show(game, table, index);
    card.width(width).tint(!paid ? grey(0.6f) : chosen ? Colour{1.15f, 1.12f, 1, 1} : Colour{});
    bool const over = card.hovered() && !table.carries;
    card.zoom(chosen ? 1.1f : over ? 1.05f : 1.0f, 0.14f);
    card.depth(chosen ? (table.carries ? 30 : 5) : over ? 3 : 0).hand();
    // A carried card is moved by drag; setting its shift here would pull it back to the hand.
    if (!(chosen && table.carries))
        card.shift({0, chosen ? -10.0f : 0.0f}, 0.14f);
    card.on_press([&game, &table, index] { table.tap_card(game, index); }).sound(SoundId::none);
    deck_card_face(card, game, held, width, low);
    table.cards.push_back(card.handle());
    return card;
}

// A card counts as playable as soon as one of the tried targets meets no blocker.
bool any_playable(DeckRun const& run)
{
    for (int card = 0; card < static_cast<int>(run.fight.hand.size()); ++card)
        for (int target = 0; target < static_cast<int>(run.heroes.size()); ++target)
            if (deck::card_blocker(run, card, target) == CardBlocker::none)
                return true;
    return false;
}

void energy(Box& row, DeckRun const& run)
{
    Box& box = row.row().gap(6);
    box.picture({"icon_mana"}, 26);
    box.text(fill("%d/%d", {run.fight.energy, RD_ENERGY}), {Face::bold, 22, Ink::light, false, 3, Ink::dark})
        .ink(run.fight.energy > 0 ? Ink::light : Ink::health_low)
        .flashes();
}

void piles(Box& row, DeckRun const& run, Action const& see_deck)
{
    Words const words = fill(
        "Pioche %d · Défausse %d · Deck ›",
        {static_cast<int>(run.fight.draw.size()), static_cast<int>(run.fight.discard.size())});
    row.text(words, TABLE_PRINT).shrinks().on_press(see_deck).hand().reach(8, 12);
}

void end_button(Box& row, Game& game, DeckTable& table, float width)
{
    // The button changes its style once no card is found playable.
    ButtonStyle const& style = any_playable(run_of(game)) ? ACCENT_BUTTON : MAIN_BUTTON;
    row.button("Fin du tour", style, [&game, &table] { table.end_turn(game); }).width(width);
}

// The first that applies wins: a refusal, the call to choose a card, where to release a carried
// one, and last the chosen card's title and text with the next step.
Words hint(DeckRun const& run, DeckTable const& table)
{
    DeckCard const* const card = table.chosen_card(run);
    if (!table.refusal.empty())
        return table.refusal;
    if (!card)
        return "Touchez une carte pour la jouer.";
    if (table.carries)
        return card->target == DeckTarget::ally ? Text{"Relâchez sur l'allié visé."}
            : card->target == DeckTarget::enemy ? Text{"Relâchez sur l'ennemi visé."}
                                                : Text{"Relâchez sur le terrain pour la jouer."};
    // Revival is tested before the target, as its wording asks for a fallen companion and not for
    // just any ally.
    Text const ask = card->kind == DeckCardKind::revive ? Text{"Touchez un compagnon tombé."}
        : card->target == DeckTarget::ally              ? Text{"Touchez l'allié visé."}
        : card->target == DeckTarget::enemy             ? Text{"Touchez l'ennemi visé."}
                                                        : Text{"Touchez-la encore pour la jouer."};
    bool const up = run.fight.hand[static_cast<std::size_t>(table.chosen)].up;
    return fill("%s · %s %s", {deck::card_title(*card, up), deck::card_text(*card, up), ask});
}

} // namespace

void deck_hint(Box& place, Game const& game, DeckTable const& table)
{
    constexpr float TWO_LINES = 40;
    place.text(hint(run_of(game), table), {Face::text, 16, Ink::light, true, 3, Ink::dark})
        .centred()
        .height(TWO_LINES)
        .grow(flat_table(game) ? 1.0f : 0.0f);
}

void deck_hand(Box& page, Game& game, DeckTable& table, Action const& see_deck)
{
    DeckRun const& run = run_of(game);
    Size const screen = game.stage.screen();
    bool const flat = flat_table(game);
    bool const wide = screen.width >= WIDE_TABLE && !flat; // energy and the turn's end stand beside the hand
    bool const large = wide && screen.height >= 1000;
    float const gap = wide ? 6 : 3;
    float const beside = screen.width >= 1500 ? 250 : 190;
    float const most = large ? 176.0f : 150.0f;
    Rect const free = game.stage.room();
    int const fewest = wide ? RD_HAND : 1; // what stands beside the hand keeps its place
    int const count = std::max(fewest, static_cast<int>(run.fight.hand.size()));
    // Rounded up, so five cards in two rows stand three abreast.
    auto const abreast = [count](int rows) { return (count + rows - 1) / rows; };
    // With 390 of room and five cards, one row gives (370 - 12) / 5, rounded down to 71, and two
    // rows give (370 - 6) / 3, rounded down to 121. On a wide table the columns on both sides are
    // taken off first.
    auto const width_in = [&](int rows) {
        auto const across = static_cast<float>(abreast(rows));
        float const row = free.width - 20 - (wide ? 2 * (beside + 18) : 0) - gap * (across - 1);
        return std::floor(std::min(row / across, most));
    };
    // A second row is opened on an upright screen when the cards of a single row would be too
    // narrow for their text.
    int const rows = screen.width < screen.height && !deck_card_has_text(game, width_in(1)) ? 2 : 1;
    float const width = width_in(rows);
    bool const low = rows > 1 || flat; // the fight above keeps its room

    // Without columns beside the hand, the status and the turn's end form a line above it. In both
    // layouts table.edge is the box that holds them.
    if (!wide) {
        Box& status = page.row().gap(10);
        table.edge = status.handle();
        energy(status, run);
        piles(status, run, see_deck);
        if (flat)
            deck_hint(status, game, table);
        else
            status.space();
        end_button(status, game, table, 150);
    }
    float const high = deck_card_height(game, width, low);
    Box& bottom =
        page.row().gap(18).pack(Align::centre).height(high * static_cast<float>(rows) + (flat ? 14.0f : 22.0f));
    if (wide) {
        table.edge = bottom.handle();
        Box& status = bottom.column().gap(10).width(beside);
        energy(status, run);
        piles(status, run, see_deck);
    }
    Box& hand = bottom.wrap().gap(gap).pack(Align::centre).name("deck_hand");
    // Exactly the width of a full row, so the wrapping breaks where it was reckoned: (121 + 3) * 3
    // - 3 = 369.
    hand.width((width + gap) * static_cast<float>(abreast(rows)) - gap);
    float delay = 0;
    for (int i = 0; i < static_cast<int>(run.fight.hand.size()); ++i) {
        Box& card = hand_card(hand, game, table, i, width, low);
        card.comes({.opacity = 0, .zoom = 0.7f, .seconds = 0.2f, .delay = delay});
        // New cards follow each other by 0.05 seconds, the third after 0.1; those already in the
        // hand add no delay.
        delay += card.is_new() ? 0.05f : 0; // one that is drawn alone comes at once
    }
    // Added after the hand, so that it stands on the right, as wide as the status on the left; the
    // hand stays in the middle.
    if (wide)
        end_button(bottom, game, table, beside);
}
