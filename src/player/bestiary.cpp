#include "player/game_state.h"

int Bestiary::bestiary_tier(FamilyId) const
{
    return {};
}

void Bestiary::add_bestiary_kills(FamilyId, int, bool) {}

double Bestiary::bestiary_damage_mult(FamilyId) const
{
    return 1;
}

double Bestiary::bestiary_guard(FamilyId) const
{
    return {};
}

bool Bestiary::has_new_bestiary_entry() const
{
    return {};
}

void Bestiary::mark_bestiary_seen(FamilyId) {}

int Bestiary::bestiary_tiers_total() const
{
    return {};
}

int Bestiary::bestiary_tiers_max()
{
    return 66;
}

int Bestiary::bestiary_families_at(int) const
{
    return {};
}

Grade Bestiary::note_boss_grade(EnemyId, Grade)
{
    return {};
}
