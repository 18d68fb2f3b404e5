/*
 * Drives a deck run through the deck:: functions and carries it through its saved form and back.
 * make_a_move reads the phase and makes one random move, leaving a fight to fight_on. The choices
 * are drawn from run.dice, so they belong to the run's own state.
 */
#include "tests/deck/test_run.h"

#include "data/enemies.h"
#include "deck/cards.h"

std::string as_text(DeckRun& run)
{
    std::string text;
    Fields fields = Fields::writer(text);
    fields("run", run);
    return text;
}

DeckRun reload(DeckRun& run)
{
    // as_text gives a named field without braces, so they are added here to make a whole JSON
    // object.
    Json const saved = Json::parse("{" + as_text(run) + "}");
    DeckRun loaded;
    Fields::reader(saved)("run", loaded);
    return loaded;
}

namespace {

void fight_on(DeckRun& run)
{
    // Plays the first unblocked pair of card and target that wins its coin toss. If none does, the
    // turn ends, even with playable cards left.
    for (int card = 0; card < static_cast<int>(run.fight.hand.size()); ++card)
        for (int target = 0; target < 5; ++target)
            if (deck::card_blocker(run, card, target) == CardBlocker::none && run.dice.chance(0.5)) {
                deck::play_card(run, card, target);
                return;
            }
    deck::end_turn(run);
}

} // namespace

void make_a_move(DeckRun& run)
{
    switch (run.phase) {
    case DeckPhase::talisman: deck::take_talisman(run, run.dice.pick(3)); break;
    case DeckPhase::map: {
        std::vector<int> const rooms = deck::available_rooms(run);
        // The index is drawn below rooms.size(), so the map must offer at least one room.
        deck::enter_room(run, rooms[static_cast<std::size_t>(run.dice.pick(static_cast<int>(rooms.size())))]);
        break;
    }
    case DeckPhase::fight: fight_on(run); break;
    case DeckPhase::rest:
        // A refused upgrade falls back to healing.
        if (run.dice.chance(0.5) || !deck::rest_upgrade(run, run.dice.pick(10)))
            deck::rest_heal(run);
        break;
    case DeckPhase::treasure:
    case DeckPhase::reward: deck::take_offer(run, run.dice.pick(4) - 1); break;
    case DeckPhase::event: deck::event_choice(run, run.dice.pick(10)); break;
    default: break;
    }
}

DeckRun in_a_fight(int enemies, ClassId healer)
{
    DeckRun run = deck::new_run(1, 11, healer);
    run.phase = DeckPhase::map;
    deck::enter_room(run, 0);
    DeckEnemy still;
    still.name = ::enemies().front().id;
    still.hp = still.max_hp = 1000;
    // Replaces whatever enemies the room brought.
    run.fight.enemies.assign(static_cast<std::size_t>(enemies), still);
    return run;
}

DeckEvents play(DeckRun& run, DeckCardId card, int target, bool up)
{
    // Energy is set again before each play, so earlier cards don't use it up.
    run.fight.energy = 9;
    run.fight.hand.push_back({card, up});
    return deck::play_card(run, static_cast<int>(run.fight.hand.size()) - 1, target);
}
