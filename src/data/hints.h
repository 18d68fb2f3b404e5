// What the game explains once, when it first happens.
#pragma once

#include "data/table.h"

struct ThreatHint {
    HintId id{};
    Text text{};        // "Title : what it does and what helps"
    SpellKind answer{}; // the spell that it names
};

std::span<ThreatHint const> threat_hints();
Text threat_hint(HintId id);
SpellKind answer_to(HintId id);

HintId elite_hint(EliteTrait trait);
HintId signature_hint(Signature signature); // a kind without a hint of its own takes the general one
