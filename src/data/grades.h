// How well a boss was healed: a score out of 100, and its letter.
#pragma once

#include "data/ids.h"

#include <algorithm>

inline constexpr double GRADE_DEATH_COST = 20;
inline constexpr double GRADE_SIGNATURE_COST = 15; // for each that was not held
inline constexpr double GRADE_OVERHEAL_FREE = 0.2; // share of the healing that may be wasted
inline constexpr double GRADE_OVERHEAL_SPAN = 0.5; // so much more of it costs all of GRADE_OVERHEAL_COST
inline constexpr double GRADE_OVERHEAL_COST = 25;

// `overheal` is the wasted share of the active healing; what heals by itself does not count.
constexpr double grade_score(int deaths, double overheal, int signatures_missed)
{
    double const wasted = std::clamp((overheal - GRADE_OVERHEAL_FREE) / GRADE_OVERHEAL_SPAN, 0.0, 1.0);
    double const lost =
        deaths * GRADE_DEATH_COST + wasted * GRADE_OVERHEAL_COST + signatures_missed * GRADE_SIGNATURE_COST;
    return std::clamp(100 - lost, 0.0, 100.0);
}
static_assert(grade_score(1, 0.7, 1) == 40 && grade_score(0, 0.2, 0) == 100 && grade_score(6, 0, 0) == 0);

constexpr Grade grade_of(double score)
{
    return score >= 90 ? Grade::S : score >= 75 ? Grade::A : score >= 55 ? Grade::B : Grade::C;
}

// S 3, A 2, B 1, C 0; -1 without a grade. Rank 2 and more is a good one.
constexpr int grade_rank(Grade grade)
{
    return grade == Grade::none ? -1 : static_cast<int>(Grade::C) - static_cast<int>(grade);
}
static_assert(grade_rank(Grade::S) == 3 && grade_rank(Grade::C) == 0 && grade_rank(Grade::none) == -1);
