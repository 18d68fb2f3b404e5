// The templar takes blows for others. What she and her shields bear becomes faith, which pays her strongest spells.
#pragma once

#include "combat/rules.h"

struct Templar {
    double faith = 0;
    HeroRef oath_target;
    double consecration_clock = 0; // toward the next poison that it lifts
    double rampart_time = 0;
    double vow_time = 0; // bound to everybody
};

namespace templar {

extern ClassRules const RULES;

// Stages
void oath(Hit& hit);
void consecration(Hit& hit);
void rampart(Hit& hit);
void faith(Hit& hit);
void burn(Hit& hit);
void vow_floor(Hit& hit);
void sworn_heal(Heal& heal);

Text faith_short(Order const& order);
void spend_faith(Cast& cast);

double consecration_left(Seat const& seat);
HeroLinks oath_links(Combat const& fight);

} // namespace templar
