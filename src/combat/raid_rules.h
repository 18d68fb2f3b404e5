// What only raids and duos know: their clocks, their enemies, and what their fighters can do.
#pragma once

#include "combat/rules.h"

struct RaidConfig;

namespace raids {

// The fight
void load(Combat& fight, RaidConfig const& config); // an empty field under its rules, for the mirror, too
void begin(Combat& fight, RaidConfig const& config);
void pass(Combat& fight, double seconds); // the time that is left, the brand and the sweep
void stage_is_won(Combat& fight);
void finish(Combat& fight, bool won, bool held);

// Its enemies
double ramp(Combat const& fight);  // how much harder a duo's enemies strike by now; 1 in any other fight
double climb(Combat const& fight); // levels of a raid's monster above the team

// Its fighters
void banner(Hit& hit);
void skill(Blow& blow);
void burn(Combat& fight, EnemyRef enemy, double step);
HeroUnit* taunt(Combat& fight, HeroLineup const& front); // null: nobody draws the blow

// Its healers
void brand(Heal& heal); // nobody heals her own branded unit
void echo(Heal& heal);
bool is_branded(Seat const& seat, HeroUnit const& hero);

} // namespace raids
