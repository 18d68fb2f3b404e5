// Time away: the party fights on, more slowly.
#pragma once

inline constexpr double OFFLINE_CAP_SECONDS = 6 * 3600;
inline constexpr double OFFLINE_CAP_PACK_SECONDS = 12 * 3600; // with the product that lengthens it
inline constexpr double OFFLINE_BASE_EFFICIENCY = 0.5;

// The shortest absence that counts, in seconds. A browser's hidden page stands still as a closed one does; the game's
// own programs may be put aside for a moment.
constexpr double least_time_away(bool paused, bool in_browser)
{
    return paused && !in_browser ? 600 : 60;
}
static_assert(least_time_away(true, false) == 600 && least_time_away(true, true) == least_time_away(false, true));

// Gold that spends itself does so between the slices of an absence.
inline constexpr int OFFLINE_AUTO_SLICES = 6;
inline constexpr double OFFLINE_AUTO_SLICE_MIN = 600; // seconds
inline constexpr int OFFLINE_AUTO_MAX_BUYS = 5000;    // after each

constexpr int offline_slices(double seconds)
{
    double const slices = seconds / OFFLINE_AUTO_SLICE_MIN;
    return slices < 1 ? 1 : slices >= OFFLINE_AUTO_SLICES ? OFFLINE_AUTO_SLICES : static_cast<int>(slices);
}
static_assert(offline_slices(599) == 1 && offline_slices(3599) == 5 && offline_slices(36000) == 6);
