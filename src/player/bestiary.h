// Kills by family of enemies, which teach the party to fight them, and the best grade against each boss.
#pragma once

#include "data/bestiary.h"
#include "player/topic.h"

inline constexpr int MOST_KILLS = 1 << 30; // of a family: nobody counts further

struct BestiaryGame {
    static constexpr Life LIFE = Life::game;
    PerId<FamilyId, int> bestiary_kills;
    PerId<FamilyId, int> bestiary_seen; // tier that was already looked at
    PerId<EnemyId, Grade> boss_grades;

    void fields(Fields& f)
    {
        f("bestiary_kills", bestiary_kills, {0, MOST_KILLS});
        f("bestiary_seen", bestiary_seen, {0, BESTIARY_TIERS});
        f("boss_grades", boss_grades);
    }
};

class Bestiary : public Topic<BestiaryGame> {
public:
    using Topic::Topic;

    int bestiary_count(FamilyId id) const { return data().bestiary_kills[id]; }
    int bestiary_tier(FamilyId id) const; // 0 to 3
    void add_bestiary_kills(FamilyId id, int count, bool announce = true);
    void forget_kills(); // for an attempt at the weekly challenge, which has none of its own
    double bestiary_damage_mult(FamilyId id) const;
    double bestiary_guard(FamilyId id) const; // share of their damage removed

    bool has_new_bestiary_entry() const;
    void mark_bestiary_seen(FamilyId id);
    int bestiary_tiers_total() const;
    static int bestiary_tiers_max();
    int bestiary_families_at(int tier) const;

    Grade boss_grade(EnemyId boss) const { return data().boss_grades[boss]; }
    Grade note_boss_grade(EnemyId boss, Grade grade); // keeps the better one; the one before
};
