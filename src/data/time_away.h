// Time away: the party fights on, more slowly.
#pragma once

inline constexpr double OFFLINE_CAP_SECONDS = 6 * 3600;
inline constexpr double OFFLINE_CAP_PACK_SECONDS = 12 * 3600; // with the product that lengthens it
inline constexpr double OFFLINE_BASE_EFFICIENCY = 0.5;
inline constexpr double OFFLINE_MIN_SECONDS = 60;         // the shortest absence that counts after a load
inline constexpr double OFFLINE_RESUME_MIN_SECONDS = 600; // the shortest one after a pause of the running game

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
