// The chronomancer undoes wounds. He brings heroes back to the health of some seconds ago, puts what they suffer in
// debt, and lifts them out of time. Hourglass, debt and stasis lie on the hero, and the whole fight honours them.
#pragma once

#include "combat/rules.h"
#include "data/classes/chronomancer.h"

#include <vector>

struct HealthTrail {
    HeroRef hero;
    List<double, TRAIL_SAMPLES> samples{}; // oldest first
};

struct QueuedEcho {
    double at = 0; // of the wave's fight time
    HeroRef hero;
    double amount = 0;
};

struct Chronomancer {
    List<HealthTrail, MAX_HEROES> hp_trail;
    double trail_clock = 0;
    std::vector<QueuedEcho> echoes;
    double echo_time = 0;
    double loop_time = 0;
};

namespace chronomancer {

extern ClassRules const RULES;

// Stages
void hourglass(Hit& hit);
void debt(Heal& heal);
void echoes(Heal& heal);

// Places of the step
void pass_time(Combat& fight, HeroUnit& hero, double step);
void pass_haste(Seat& seat, HeroUnit& hero, double step);

double cooldown_rate(Seat const& seat);
double cast_haste(Seat const& seat); // added to the pace of his own casts

void owe(HeroUnit& hero, double damage); // under an hourglass, instead of suffering it
void freeze(Combat& fight, EnemyUnit& enemy, double seconds);

} // namespace chronomancer
