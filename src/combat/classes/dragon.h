// The dragon fills her breath by healing. Full, it turns her into a dragon: her spells reach the whole party, she
// stands in front, draws the blows and takes them on her scales.
#pragma once

#include "combat/rules.h"

struct Dragon {
    double breath = 0; // 0 to 100
    double form_time = 0;
    double form_full = 0;
    SpellKind form_kind{}; // none: she is no dragon now
    Timed roar;
};

namespace dragon {

extern ClassRules const RULES;

// Stages
void claws(Blow& blow);
void shelter(Hit& hit);
void scales(Hit& hit);
void scale_effects(Hit& hit);
void floor(Hit& hit);

// An enemy's blow
HeroUnit& taunt(Combat& fight, EnemyUnit const& enemy, HeroUnit& target);
double dodge(Combat const& fight); // added to everybody's chance
double roar(Combat const& fight);  // share of its damage
double enemy_pace(Combat const& fight);

// Casts
Text breath_short(Order const& order);
double power(Seat const& seat, Spell const& spell);              // factor on a spell in form
SpellRules const* in_form(Seat const& seat, Spell const& spell); // null: the spell stays what it is
double cast_time(Order const& order);
void after_cast(Cast& cast);
bool auto_form(Combat& fight); // true: a rule of hers made her a dragon

HeroLineup units(Combat const& fight); // healers in dragon form

} // namespace dragon
