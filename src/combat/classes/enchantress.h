// The enchantress enchants the fighters' weapons, and the party heals by striking. Each fighter carries one of her
// blades, or all three while her arsenal lasts.
#pragma once

#include "combat/rules.h"

struct Enchantment {
    HeroRef hero;
    Blade blade{};
    double left = 0; // seconds
    double full = 0;
    int blows = 0; // struck with it
};

struct Enchantress {
    List<Enchantment, 8> enchants; // one a fighter
    double empower_time = 0;
    double arsenal_time = 0;
    double forge_time = 0;
    double bastion_time = 0;
};

namespace enchantress {

extern ClassRules const RULES;

// Stages
void sharp_blade(Blow& blow);
void blades(Blow& blow);
void bastion(Hit& hit);
void bastion_keeps(Hit& hit);
void guard_blade(Hit& hit);

// Shares of what several classes add to
double haste(Combat const& fight, HeroUnit const& hero);
double might(Combat const& fight, HeroUnit const& hero);
double mana_regen(Seat const& seat);

void mark_blades(Combat& fight);                                       // which blades are seen on each hero
Enchantment const* enchant_of(Seat const& seat, HeroUnit const& hero); // null: none of hers

} // namespace enchantress
