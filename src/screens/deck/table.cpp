/*
 * Turns touches on the card table into moves of the run. A tap or a carry sets the chosen card,
 * look finds whom the finger aims at, and play or end_turn changes the run through rd_move and
 * hands the events to news. The names in hand must stay in step with the hand of the run: play and
 * end_turn take names away themselves, and follow_hand mends the length afterwards. A card is
 * chosen by its index, so let_go has to clear the choice whenever that index may no longer fit.
 */
#include "screens/deck/table.h"

#include "deck/cards.h"
#include "look/inks.h"
#include "player/game_state.h"
#include "screens/deck/week_board.h"
#include "screens/game.h"
#include "screens/popup.h"
#include "stage/sound.h"
#include "words/clicks.h"

namespace {

constexpr float FLIGHT = 0.26f;

// Called after every move: while the phase is still fight, nothing is queued.
void note_end(Game& game) // of a fight: each one that is won counts for the week's board
{
    if (run_of(game).phase != DeckPhase::fight)
        queue_deck_progress(game);
}

// The sets are asked from top to bottom, and a kind that none of them names gets the gold of the
// cards.
Paint light_of(DeckCard const& card) // where it lands
{
    using K = DeckCardKind;
    constexpr IdSet<K> HEALS{K::heal,    K::heal_all, K::hot,       K::hot_all,       K::potion,
                             K::cleanse, K::revive,   K::lifeblade, K::lifeblade_all, K::glyph};
    constexpr IdSet<K> SHIELDS{K::shield, K::shield_all, K::guard_all, K::stasis, K::dodge, K::reflect};
    constexpr IdSet<K> BLOWS{K::mark, K::stun, K::strike};
    K const kind = deck::base_kind(card);
    return HEALS.has(kind)  ? Paint{Ink::heal_fill}
        : SHIELDS.has(kind) ? Paint{Ink::shield_fill}
        : BLOWS.has(kind)   ? Paint{Ink::health_low}
        : kind == K::drain  ? Paint{rgb(0x8ff07a)}
                            : Paint{Ink::gold_card};
}

} // namespace

DeckRun const& run_of(Game const& game)
{
    return game.state.deck_week->rd_run;
}

bool flat_table(Game const& game)
{
    return game.room.wide && game.room.low;
}

void DeckTable::open(Game& game)
{
    hand.clear(); // all of it is dealt
    let_go();
    news.forget();
    // With the list empty, each card gets a number that was not used before, since named_ only
    // counts up.
    follow_hand(run_of(game));
}

void DeckTable::let_go()
{
    chosen = hero = enemy = -1;
    carries = false;
    refusal = {};
}

// Cuts surplus names off the end and adds new ones there: names 1 2 3 and a hand of five give 1 2
// 3 4 5. It cannot tell which card has left, so a card played from the middle must lose its own
// name first, as play sees to; otherwise the cards behind it would swap names.
void DeckTable::follow_hand(DeckRun const& run)
{
    hand.resize(std::min(hand.size(), run.fight.hand.size()));
    while (hand.size() < run.fight.hand.size())
        hand.push_back(++named_);
    // The choice is an index: past the end it would point at no card.
    if (chosen >= static_cast<int>(hand.size()))
        let_go();
}

void DeckTable::look(Game& game)
{
    DeckRun const& run = run_of(game);
    follow_hand(run);
    bool const points = carries || speaks_of_clicks(); // a finger that lifted rests on nobody
    // While a card is carried, the place comes from the last call of carry, not from the stage.
    Point const at = carries ? finger_ : game.stage.finger().at;
    hero = chosen >= 0 && points ? hero_at(at) : -1;
    enemy = chosen >= 0 && points ? enemy_at(at) : -1;
}

// Null also when the index lies beyond the run's hand, so a choice that outlived its card is
// harmless here. play does not test for null and needs a valid choice.
DeckCard const* DeckTable::chosen_card(DeckRun const& run) const
{
    bool const held = chosen >= 0 && chosen < static_cast<int>(run.fight.hand.size());
    return held ? find_deck_card(run.fight.hand[static_cast<std::size_t>(chosen)].id) : nullptr;
}

bool DeckTable::fits(DeckRun const& run, int target) const
{
    return chosen >= 0 && deck::card_blocker(run, chosen, target) == CardBlocker::none;
}

int DeckTable::hero_at(Point point) const
{
    constexpr std::size_t FROM_THE_FRONT[] = {1, 2, 4, 3, 0}; // the figures cover each other
    // All frames are tried before any figure, so a frame wins where it covers one.
    for (auto const* const places : {&news.frames, &news.figures})
        for (std::size_t const i : FROM_THE_FRONT)
            if (i < places->size() && DeckNews::rect_of((*places)[i]).contains(point))
                return static_cast<int>(i);
    return -1;
}

// Where two enemies overlap, the first in the list is hit.
int DeckTable::enemy_at(Point point) const
{
    for (std::size_t i = 0; i < news.enemies.size(); ++i)
        if (DeckNews::rect_of(news.enemies[i]).contains(point))
            return static_cast<int>(i);
    return -1;
}

// --- Touching ---

bool DeckTable::can_pay(Game& game, int card)
{
    // The index is not tested here, so callers check it against the hand first. On a refusal this
    // also sets the words and plays the sound, which makes it more than a question.
    DeckRun const& run = run_of(game);
    HeldCard const held = run.fight.hand[static_cast<std::size_t>(card)];
    DeckCard const& row = *find_deck_card(held.id);
    if (deck::card_cost(row, held.up) > run.fight.energy)
        refusal = "Pas assez d'énergie.";
    else if (deck::blood_cost(run, row) < 0)
        refusal = "Pas assez de PV pour cette carte.";
    else
        return true;
    game.sounds.play(SoundId::fail);
    return false;
}

// The first tap chooses a card. A second tap on it plays it if it needs no target and lays it back
// if it does; a tap on another card moves the choice there.
void DeckTable::tap_card(Game& game, int card)
{
    DeckRun const& run = run_of(game);
    // can_pay stands last because it reads the hand at this index and makes a sound when it
    // refuses.
    if (run.phase != DeckPhase::fight || card >= static_cast<int>(run.fight.hand.size()) || !can_pay(game, card))
        return;
    if (chosen == card && chosen_card(run)->target == DeckTarget::none)
        return play(game, -1);
    // Kept before let_go, which sets chosen to -1 and would make every tap look like the first.
    bool const again = chosen == card;
    let_go();
    if (again)
        return;
    chosen = card;
    game.sounds.play(SoundId::tap);
}

bool DeckTable::lay_back()
{
    bool const was_chosen = chosen >= 0;
    let_go();
    return was_chosen;
}

// Only cards meant for an enemy are turned away: one without a target may be played by touching
// anybody.
void DeckTable::tap_hero(Game& game, int target)
{
    DeckCard const* const card = chosen_card(run_of(game));
    if (card && card->target != DeckTarget::enemy)
        play(game, target);
}

void DeckTable::tap_enemy(Game& game, int target)
{
    DeckCard const* const card = chosen_card(run_of(game));
    if (card && card->target != DeckTarget::ally)
        play(game, target);
}

void DeckTable::end_turn(Game& game)
{
    // A second tap within the time of a double click is ignored, so it cannot end the next turn as
    // well.
    if (run_of(game).phase != DeckPhase::fight || game.stage.time() <= ended_at_ + DOUBLE_CLICK)
        return;
    ended_at_ = game.stage.time();
    let_go();
    // Without the old names, every card in the hand after the move is named anew by follow_hand,
    // even one that was there before.
    hand.clear();
    news.tell(game.state.deck_week.rd_move([](DeckRun& run) { return deck::end_turn(run); }));
    note_end(game);
}

// --- Carrying ---

void DeckTable::carry(Game& game, int card, Finger const& finger)
{
    if (run_of(game).phase != DeckPhase::fight || card >= static_cast<int>(hand.size()))
        return;
    // Cost and choice are settled once, when the carry begins; later calls only move the point
    // that look aims with.
    if (!carries) {
        if (!refusal.empty() || !can_pay(game, card)) // told once, however far the finger goes on
            return game.stage.refresh();
        game.sounds.play(SoundId::tap);
        carries = true;
        chosen = card;
    }
    finger_ = finger.at;
    game.stage.refresh();
}

void DeckTable::drop(Game& game, int card, Finger const& finger)
{
    // Ends the carry in any case. A drop without a carry, as after a refused card, changes
    // nothing.
    if (!std::exchange(carries, false))
        return;
    DeckCard const* const dropped = chosen_card(run_of(game));
    // The card is laid back if the hand shrank, the choice moved to another card or the finger was
    // lost.
    if (!dropped || chosen != card || finger.lost)
        return let_go();
    bool const on_table = finger.at.y < DeckNews::rect_of(edge).y;
    int const target = dropped->target == DeckTarget::ally ? hero_at(finger.at)
        : dropped->target == DeckTarget::enemy             ? enemy_at(finger.at)
                                                           : -1;
    // A card without a target only has to be let go above the edge. The others need somebody under
    // the finger; a target of -1 sends them back to the hand.
    if (dropped->target == DeckTarget::none ? on_table : target >= 0)
        play(game, target);
    // play has let go already when it succeeded, but not when the move was refused.
    let_go();
}

// --- Playing ---

Point DeckTable::middle_of(DeckCard const& card, int target) const
{
    // A target of -1 becomes a huge number here, fails both size tests and ends at the middle of
    // the stage.
    auto const at = static_cast<std::size_t>(target);
    if (card.target == DeckTarget::ally && at < news.figures.size())
        return DeckNews::rect_of(news.figures[at]).middle();
    if (card.target == DeckTarget::enemy && at < news.enemies.size())
        return DeckNews::rect_of(news.enemies[at]).middle();
    return DeckNews::rect_of(news.stage).middle();
}

void DeckTable::play(Game& game, int target)
{
    DeckCard const& card = *chosen_card(run_of(game));
    DeckEvents const events = game.state.deck_week.rd_move(
        [card_index = chosen, target](DeckRun& run) { return deck::play_card(run, card_index, target); });
    // No events means that the move did not happen, so names and choice stay as they are.
    if (events.empty())
        return game.sounds.play(SoundId::fail);
    auto const at = static_cast<std::size_t>(chosen);
    // The widget may be gone or never have been shown; then only the flight is left out, and the
    // move still counts.
    if (auto const widget = at < cards.size() ? cards[at].lock() : nullptr; widget && *widget) {
        Point const way = middle_of(card, target) - (*widget)->rect().middle();
        Box& flying = static_cast<Box&>(**widget);
        flying.shift({}, FLIGHT); // from where it was carried
        flying.goes({.opacity = 0.4f, .zoom = 0.45f, .shift = way, .seconds = FLIGHT, .curve = Curve::in});
        news.ring(middle_of(card, target), game.stage.theme().colour(light_of(card)), FLIGHT);
    }
    // Taken out at its own index, so that the others keep their names: 1 2 3 without the middle
    // card leaves 1 3.
    hand.erase(hand.begin() + chosen);
    let_go();
    // 0.8 of 0.26 s is about 0.21 s, a little less than the flight takes.
    news.tell(events, 0.8f * FLIGHT);
    note_end(game);
}
