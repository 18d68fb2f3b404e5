// Blows of bosses that no spell can stop.
#pragma once

#include "combat/combat.h"

// Whom the one that is coming will strike alone; null: none comes, or it strikes several.
HeroUnit const* signature_target(Combat const& fight, EnemyUnit const& enemy);
