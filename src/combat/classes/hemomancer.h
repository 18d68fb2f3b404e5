// The hemomancer pays her spells with her own health, which never heals by them. Wounding gives it back, and a part
// of it flows on to whoever is linked to her.
#pragma once

#include "combat/rules.h"

struct Hemomancer {
    HeroRef link_target{};
    HeroRef link_second{};
    double pact_time = 0;
    double tide_time = 0;
    double mist_clock = 0;  // toward the next bite of a hungry mist
    double blood_drawn = 0; // lately, as a share of her health
    bool bleeding = false;  // what she deals right now comes from a bleed
};

namespace hemomancer {

extern ClassRules const RULES;

// Stages
void blood_ward(Hit& hit);
void no_self_heal(Heal& heal);

// Places of the fight
void feed(Combat& fight, UnitId source, double dealt); // after each damage to an enemy
void pass_bleed(Combat& fight, EnemyRef enemy, double step);
void begin_mist(Seat& seat);

// Blood as a resource
bool is_her_blood(Seat const& seat, HeroUnit const* hero); // her own unit, whose health pays
bool can_bleed(Seat const& seat, double cost);
void pay(Cast& cast);
void bleed_for(Seat& seat, double cost); // never deadly

double party_damage(Seat const& seat);
double boil(Combat const& fight, HeroUnit const& hero); // of a hero's might
bool is_free(Seat const& seat);                         // nothing costs blood in a pact
HeroLinks blood_links(Combat const& fight);

} // namespace hemomancer
