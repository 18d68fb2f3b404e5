// The scribe writes glyphs on the heroes, and each acts alone when its moment comes. Whoever makes it act, a glyph
// works with the numbers and talents of who wrote it.
#pragma once

#include "combat/rules.h"

struct Scribe {
    double seal_time = 0;
    double manuscript_time = 0;
    int written = 0; // glyphs, so far
};

namespace scribe {

extern ClassRules const RULES;

// Stages
void glyph_ward(Hit& hit);
void seal(Hit& hit);
void rise(Hit& hit);

// Places of the step
void glyphs_pass(Combat& fight, HeroUnit& hero, double step);
void mend_check(Combat& fight, HeroUnit& hero);
void manuscript(Cast& cast);

} // namespace scribe
