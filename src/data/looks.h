// Which pictures belong to companions and enemies, and how their blows look.
#pragma once

#include "data/table.h"

struct Tint { // multiplied into a picture; white changes nothing
    float red = 1;
    float green = 1;
    float blue = 1;
};

struct HeroLook {
    HeroId id{};
    std::string_view folder{};
    AttackKind attack{};
    std::string_view icon{}; // small mark of the hero's class
};
struct EnemyLook {
    EnemyId id{};
    std::string_view folder{};
    Tint tint{};    // tells kin in the same pictures apart
    float foot = 1; // how much wider than usual it stands
};

HeroLook const* find_look(HeroId id);
EnemyLook const* find_look(EnemyId id);
