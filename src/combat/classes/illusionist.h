// The illusionist heals by making blows miss: decoys take them, mirrors send them back, mist and charges let the
// party dodge. Any decoy guards the whole party.
#pragma once

#include "combat/rules.h"

struct Decoy {
    HeroRef hero; // for whom it stands
    double hp = 0;
    double max = 0;
    double left = 0; // seconds
    double full = 0;
    Source source = source_of(SpellId::decoy);
};

struct Illusionist {
    List<Decoy, MAX_HEROES> decoys; // one a hero
    Timed mist;                     // the party's chance to dodge
    double mirage_time = 0;
    double veil_time = 0;
    double hall_time = 0;
    double ball_time = 0;
};

struct DecoyEntry {
    int index = 0; // of its hero
    double ratio = 0;
    double left = 0;
    double full = 0;
};

namespace illusionist {

extern ClassRules const RULES;

// Stages
void decoys(Hit& hit);
void mirrors(Hit& hit);
void blinding(Hit& hit);
void mirror_guard(Hit& hit);

// Places of the step
void heroes_pass(Combat& fight, double step);
bool dodges(Combat& fight, EnemyUnit& enemy, HeroUnit& hero);

List<DecoyEntry, MAX_HEROES> decoy_list(Combat const& fight); // one a hero
double mist_left(Combat const& fight);                        // the longest mist or veil of anybody
double left(Seat const& seat, SpellKind illusion);

} // namespace illusionist
