// What the player's perks, trial cards and artifacts add to a fight. No healer class knows them.
#pragma once

#include "combat/rules.h"

namespace boons {

double perk(Combat const& fight, HeroUnit const& hero, PerkKey key);

// Damage to a hero
void stoneskin(Hit& hit);
void rampart(Hit& hit); // the front row
void second_wind(Hit& hit);
void phoenix(Hit& hit); // who falls will rise

// A hero's blow
double rally(Combat const& fight, HeroUnit const& hero); // added to what strengthens his blows
void strike(Blow& blow);
void cleave(Blow& blow);
void lifesteal(Blow& blow);

// Healing
void overflow(Heal& heal);
void regrow(Combat& fight, HeroUnit& hero, double seconds);
void splash(Cast& cast, double power); // of a single heal, onto the next hero
double font(Seat const& seat);         // factor of what refills her pool

void echo(Cast& cast);
void dawn(Combat& fight);                             // as a wave begins
void harvest(Combat& fight);                          // for each enemy slain
void refill(Seat& seat, double share, Source source); // of what she pays with, be it her blood
void purify(Combat& fight, double seconds);
bool rise(Combat& fight, HeroUnit& hero, double seconds); // true: the fallen hero waits for the phoenix

} // namespace boons
