// What lies on a hero, the most important first. His figure shows the pictures, his card the words of the first, too.
#pragma once

#include "combat/units.h"
#include "stage/theme.h"
#include "words/text.h"

#include <vector>

struct StatusEntry {
    Art art{};
    Words words;
    Paint ink{};
    Words brief{}; // where the words do not fit; none: only their number stays
};

// `invuln_left` and `party_hot_left`: seconds for which nobody can be hurt, and for which the whole party heals.
std::vector<StatusEntry> statuses(HeroUnit const& hero, double invuln_left = 0, double party_hot_left = 0);
