// The druid heals ahead of time: her blooms stack on heroes, and a burst harvests them all at once. Druids share the
// blooms of a fight; the last one to lay a stack heals with all of them.
#pragma once

#include "combat/rules.h"

struct Druid {
    double shower_time = 0;
    double shower_power = 0; // per second
    double storm_clock = 0;
};

namespace druid {

extern ClassRules const RULES;

// Stages
void bark(Hit& hit);
void seed(Combat& fight, HeroUnit& hero); // after each loss of health

// Places of the step
void pass_shower(Seat& seat, HeroUnit& hero, double step);
void pass_blooms(Combat& fight, HeroUnit& hero, double step);
void pass_roots(Combat& fight, EnemyRef enemy, double step);

double vigor(Combat const& fight, HeroUnit const& hero); // of a hero's might
double bloom_left(HeroUnit const& hero);                 // what its blooms still hold
int clear_blooms(HeroUnit& hero);                        // how many there were

} // namespace druid
