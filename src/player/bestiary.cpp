/*
 * Derives a tier from a family's kills, and from the tier the damage factor, the guard and the
 * mark for a new entry. Tiers are worked out at each call and not stored, so a change of the kills
 * shows at once; what is kept beside them is the tier last looked at. Boss grades stand apart from
 * the kills.
 */
#include "player/game_state.h"

int Bestiary::bestiary_tier(FamilyId id) const
{
    return bestiary_tier_for(id, bestiary_count(id));
}

void Bestiary::add_bestiary_kills(FamilyId id, int count, bool announce)
{
    if (count <= 0 || !find_family(id))
        return;
    // Must be read before the kills change. A gain that jumps from tier 0 to 2 is told once, with
    // 2.
    int const before = bestiary_tier(id);
    int& kills = edit().bestiary_kills[id];
    kills = std::min(MOST_KILLS, kills + std::min(count, MOST_KILLS));
    if (int const tier = bestiary_tier(id); announce && tier > before)
        state_.announcer.tell(state_.events.bestiary_tier_reached, id, tier);
}

void Bestiary::forget_kills()
{
    // The seen tiers and the boss grades stay.
    edit().bestiary_kills = {};
}

double Bestiary::bestiary_damage_mult(FamilyId id) const
{
    return 1 + (find_family(id) ? BESTIARY_TIER_DAMAGE[bestiary_tier(id)] : 0);
}

double Bestiary::bestiary_guard(FamilyId id) const
{
    return find_family(id) ? BESTIARY_TIER_GUARD[bestiary_tier(id)] : 0;
}

bool Bestiary::has_new_bestiary_entry() const
{
    auto const families = bestiary();
    return std::any_of(families.begin(), families.end(), [&](BestiaryFamily const& family) {
        return bestiary_tier(family.id) > data().bestiary_seen[family.id];
    });
}

void Bestiary::mark_bestiary_seen(FamilyId id)
{
    if (find_family(id))
        edit().bestiary_seen[id] = bestiary_tier(id);
}

int Bestiary::bestiary_tiers_total() const
{
    int total = 0;
    for (BestiaryFamily const& family : bestiary())
        total += bestiary_tier(family.id);
    return total;
}

int Bestiary::bestiary_tiers_max()
{
    return BESTIARY_TIERS * static_cast<int>(bestiary().size());
}

int Bestiary::bestiary_families_at(int tier) const
{
    auto const families = bestiary();
    return static_cast<int>(std::count_if(families.begin(), families.end(), [&](BestiaryFamily const& family) {
        // A family at tier 3 also counts for 1 and 2.
        return bestiary_tier(family.id) >= tier;
    }));
}

Grade Bestiary::note_boss_grade(EnemyId boss, Grade grade)
{
    Grade const before = boss_grade(boss);
    // A lower value is the better grade; an equal one writes nothing.
    if (grade != Grade::none && (before == Grade::none || grade < before)) // the best comes first
        edit().boss_grades[boss] = grade;
    return before;
}
