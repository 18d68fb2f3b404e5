// How well a boss was healed.
#include "data/grades.h"
#include "combat/inner.h"

BossGrade boss_grade(Combat const& fight)
{
    double healing = 0;
    double wasted = 0;
    // Passive sources stay out of both sums, so they neither improve nor spoil the share of
    // overheal.
    for (Source source : all_ids<Source>())
        if (!is_passive(source)) {
            healing += fight.wave_meter.healing[source];
            wasted += fight.wave_meter.overheal[source];
        }
    WaveStats const& stats = fight.wave_stats;
    Enemy const* const boss = boss_of(fight, fight.current_wave);
    // Overheal is a share of everything cast: 900 healed and 300 wasted give 300 / 1200 = 0.25.
    // The floor of 1 avoids a division by zero when nothing was healed.
    BossGrade grade{
        .deaths = stats.deaths,
        .overheal = wasted / std::max(1.0, healing + wasted),
        .sigs = stats.sigs,
        .held = stats.sigs_held,
        .boss = boss ? boss->id : EnemyId::none,
    };
    grade.score = grade_score(grade.deaths, grade.overheal, std::max(0, grade.sigs - grade.held));
    grade.letter = grade_of(grade.score);
    return grade;
}

void grade_boss(Combat& fight)
{
    // Emptied first, so a wave without a boss does not keep showing the grade of an earlier one.
    fight.last_grade = {};
    if (!boss_of(fight, fight.current_wave))
        return;
    BossGrade grade = boss_grade(fight);
    fight.count(StatId::top_grades, grade_rank(grade.letter) >= grade_rank(Grade::A));
    grade.previous = fight.player.bestiary.note_boss_grade(grade.boss, grade.letter);
    fight.last_grade = grade;
    fight.boss_graded(grade);
}
