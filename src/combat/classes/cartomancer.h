// The cartomancer holds one card at a time. A new one comes on a clock; the one still held then plays itself, or is
// thrown away.
#pragma once

#include "combat/rules.h"
#include "data/classes/cartomancer.h"

struct Cartomancer {
    SpellId hand{};          // none: no card
    bool hand_grand = false; // drawn as a grand arcana
    double draw_clock = CARD_FIRST_DRAW;
    PerId<Arcana, int> arcana_counts{}; // played since the last grand one
};

namespace cartomancer {

extern ClassRules const RULES;

// Stages
void chariot_guard(Hit& hit);
void tower(Hit& hit);
void trample(Blow& blow);
void leech(Blow& blow);

Text not_in_hand(Order const& order);
bool will_be_grand(Seat const& seat, SpellId card); // as the next play of that card
double draw_seconds(Combat const& fight);

} // namespace cartomancer
