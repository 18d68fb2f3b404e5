// The monk heals by fighting: every blow of his unit gives chi, and his palms make blows heal. He can take the blows
// that fall on an ally.
#pragma once

#include "combat/rules.h"

struct Monk {
    double palm_time = 0;
    HeroRef guard_target;
    double guard_time = 0;
    double guard_ratio = 0; // share that he is spared
    double meditation_time = 0;
    double meditation_total = 1;
    double meditation_ratio = 0; // of his health, in all
    double fists_time = 0;
    double fists_power = 0;
    double shell_time = 0;
    double wake_time = 0;
};

namespace monk {

extern ClassRules const RULES;

// Stages
void guard(Hit& hit);
void shell(Hit& hit);
void chi(Blow& blow);

double pace(Seat const& seat);                          // of her own unit's blows; 0: it does not strike
double fire(Combat const& fight, HeroUnit const& hero); // of a hero's might

} // namespace monk
