/*
 * Turns fight figures into one-line French sentences for display. The recap and the grade begin
 * with parts that are told even at zero, then append the ones that apply, split by DOT; the first
 * fall is searched among the heroes and may give an empty string. Nothing is kept between calls.
 */
#include "battle/recap.h"

#include "battle/hero_looks.h"
#include "data/grades.h"
#include "words/lists.h"
#include "words/numbers.h"

std::string rescues_text(int count)
{
    return fill("%d sauvetage%s", {count, plural(count)});
}

std::string recap_text(Text label, int wave, WaveStats const& stats)
{
    std::string line = fill("%s soins", {Amount{stats.healing}});
    append_part(line, fill("%s dégâts subis", {Amount{stats.damage_taken}}), DOT);
    // From here on a zero leaves its part out, so a quiet wave reads just healing and damage
    // taken.
    if (stats.best_crit > 0)
        append_part(line, fill("critique max %s", {Amount{stats.best_crit}}), DOT);
    if (stats.rescues > 0)
        append_part(line, rescues_text(stats.rescues), DOT);
    if (stats.deaths > 0)
        append_part(line, fill("%d à terre", {stats.deaths}), DOT);
    return colon(std::string{label.str()} + " " + std::to_string(wave), line);
}

std::string grade_text(BossGrade const& grade)
{
    std::string parts = grade.deaths == 0 ? Words{"personne à terre"}.str() : fill("%d à terre", {grade.deaths});
    append_part(parts, fill("%d %% de soins en trop", {whole_percent(grade.overheal)}), DOT);
    if (grade.sigs > 0)
        append_part(parts, fill("coups signature tenus %d/%d", {grade.held, grade.sigs}), DOT);
    std::string line =
        fill("Note de soin %s (%d/100) : %s", {to_text(grade.letter), std::lround(grade.score), parts});
    // A record needs a strictly higher rank than an earlier grade: a first grade or an equal one
    // adds nothing.
    if (grade.previous != Grade::none && grade_rank(grade.letter) > grade_rank(grade.previous))
        line += fill(" · nouveau record (avant : %s)", {to_text(grade.previous)});
    return line;
}

std::string first_fall_text(Combat const& fight, std::string const& healer_name)
{
    HeroUnit const* first = nullptr;
    // An order of 0 is no recorded fall; of orders 3 and 1, the hero with 1 is kept.
    for (HeroUnit const& hero : fight.heroes)
        if (!hero.alive && hero.fell_to.order > 0 && (!first || hero.fell_to.order < first->fell_to.order))
            first = &hero;
    if (!first)
        return {};
    Fall const& fall = first->fell_to;
    Value const by = fall.by.empty() ? enemy_name(fall.from) : Value{fall.by};
    if (by.text.empty())
        return {};
    return fill("Première chute : %s (%s)", {shown_name(*first, healer_name), by});
}
