// The figures of the chronomancer's rewinds, debts and echoes.
#pragma once

#include "data/classes.h"

extern HealerClass const CHRONOMANCER;

// The trail: everybody's health of the last seconds
inline constexpr double TRAIL_STEP = 0.5;
inline constexpr double TRAIL_SECONDS = 8;
inline constexpr std::size_t TRAIL_SAMPLES = 16;
static_assert(TRAIL_SAMPLES * TRAIL_STEP == TRAIL_SECONDS);

// rewind
inline constexpr double REWIND_SECONDS = 6;
inline constexpr double REWIND_LONG_SECONDS = 8;
inline constexpr double REWIND_RANK_POWER = 10;
inline constexpr double REWIND_TWIN_SHARE = 0.5;
inline constexpr double REWIND_OFFLINE_POWER = 30;

// hourglass
inline constexpr double DEBT_SECONDS = 10; // to pay it back
inline constexpr double HOURGLASS_LONG_SECONDS = 2;
inline constexpr double HOURGLASS_ERASE_SHARE = 0.2;

// haste
inline constexpr double HASTE_STRONG_BONUS = 0.1;
inline constexpr double HASTE_REGEN_POWER = 3;
inline constexpr double HASTE_COOL_RATE = 1.5;

// stasis
inline constexpr double STASIS_LONG_SECONDS = 1;
inline constexpr double STASIS_MEND_RATIO = 0.2;
inline constexpr double STASIS_SHOCK_SECONDS = 1;

// echo and the ultimates that replace it
inline constexpr double ECHO_SHARE = 0.5;
inline constexpr double ECHO_STRONG_SHARE = 0.7;
inline constexpr double ECHO_LONG_SECONDS = 3;
inline constexpr double ECHO_DELAYS[] = {1, 2};
inline constexpr double LOOP_SHARE = 0.4;
inline constexpr double TIME_STOP_BOSS_SLOW = 0.5;

// The paths and the strike
inline constexpr double SANDS_HOURGLASS_SECONDS = 3;
inline constexpr double SANDS_ERASE_SHARE = 0.25;
inline constexpr double ECHOES_HEAL_BONUS = 0.15;
inline constexpr double ECHOES_ECHO_SHARE = 0.3;
inline constexpr double TEMPO_HASTE_BONUS = 0.1;
inline constexpr double TEMPO_CAST_BONUS = 0.15;
inline constexpr double FISSURE_SECONDS = 2;
