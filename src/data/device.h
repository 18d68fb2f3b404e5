// What the game asks of a phone: to vibrate, to remind.
#pragma once

#include "base/date.h"

// Milliseconds
inline constexpr int HAPTIC_LOW_MS = 40; // a hero is low on health
inline constexpr int HAPTIC_CAST_MS = 90;
inline constexpr int HAPTIC_WIPE_MS = 280; // also within the gap
inline constexpr int HAPTIC_GAP_MS = 1500;

// Reminders. Hours are those of the device, other times are seconds.
inline constexpr int NOTIFY_WINDOW_START_HOUR = 9; // never at night
inline constexpr int NOTIFY_WINDOW_END_HOUR = 22;
inline constexpr double NOTIFY_HORIZON_SECONDS = 3 * DAY_SECONDS;
inline constexpr double NOTIFY_MIN_DELAY_SECONDS = 15 * 60;
inline constexpr int NOTIFY_DAILY_HOUR = 18;
inline constexpr double NOTIFY_SEASON_LEAD_SECONDS = 30 * 3600; // before the season ends
inline constexpr int NOTIFY_CHALLENGE_MIN_BEST_WAVE = 20;
inline constexpr int NOTIFY_OFFER_MIN_BEST_WAVE = 10;
inline constexpr int NOTIFY_OFFER_MAX = 2; // and never again after a refusal
inline constexpr double NOTIFY_OFFER_COOLDOWN_SECONDS = 3 * DAY_SECONDS;
