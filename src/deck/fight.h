// A fight of the card run, turn by turn: enemies announce what they will do, the player answers with cards, then
// everybody strikes. Each move tells what happened, in order, for whoever draws it.
#pragma once

#include "deck/run.h"

enum class DeckEventKind : std::uint8_t {
    // cards
    card,
    heal,
    shield,
    hot,
    draw,
    energy,
    rally,
    cleanse,
    mark,
    stun,
    divine,
    revive,
    oath,
    guard_all,
    rewind,
    stasis,
    link,
    web,
    lifeblade,
    lifeblade_all,
    dodge,
    reflect,
    glyph,
    rise,
    dragon,
    // blows and turns
    blow,
    enemy_died,
    fight_won,
    enemy_acts,
    damage,
    absorbed,
    dodged,
    poison,
    hero_died,
    glyph_fired,
    risen,
    rage,
    guard,
    summon,
    lost,
    turn
};

// An enemy is named by his place at that moment: the fallen leave the row at once.
struct DeckEvent {
    DeckEventKind kind{};
    int hero = -1;
    int enemy = -1;
    double amount = 0; // health, percent or cards; `absorbed` without one: the blow was stopped whole
    bool poison = false;
    DeckCardId card{};
    EnemyId name{};
};
using DeckEvents = std::vector<DeckEvent>;

enum class CardBlocker : std::uint8_t { none, phase, index, energy, blood, target };

struct Incoming {
    double damage = 0; // before shields
    bool poison = false;
};

namespace deck {

void start_fight(DeckRun& run, DeckRoom kind);
CardBlocker card_blocker(DeckRun const& run, int hand_index, int target);
DeckEvents play_card(DeckRun& run, int hand_index, int target = -1); // of a hero or an enemy, as the card asks
DeckEvents end_turn(DeckRun& run);

// For the screen
double blood_cost(DeckRun const& run, DeckCard const& card); // -1: she cannot pay it
Incoming incoming(DeckRun const& run, int hero);             // what the announced blows will do
DeckHero const* most_wounded_hero(DeckRun const& run);       // null: nobody is hurt
bool healer_fell(DeckRun const& run);

} // namespace deck
