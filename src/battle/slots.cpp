/*
 * Looks up standing places in fixed tables: party rows by place number, enemies by how often each
 * slot is already taken.
 */
#include "battle/slots.h"

#include <array>

namespace {

constexpr std::array FRONT_SLOTS{Slot{0.44f, 0.8f}, Slot{0.36f, 0.54f}, Slot{0.54f, 0.42f}, Slot{0.58f, 0.64f}};
constexpr std::array BACK_SLOTS{Slot{0.25f, 0.68f}, Slot{0.11f, 0.8f},  Slot{0.27f, 0.42f},
                                Slot{0.11f, 0.54f}, Slot{0.43f, 0.54f}, Slot{0.12f, 0.42f}};
constexpr std::array ENEMY_SLOTS{Slot{0.74f, 0.8f}, Slot{0.88f, 0.57f}, Slot{0.93f, 0.8f},
                                 Slot{0.7f, 0.46f}, Slot{0.62f, 0.84f}, Slot{0.79f, 0.32f}};
constexpr std::array ESCORT_SLOTS{
    Slot{0.94f, 0.76f}, Slot{0.62f, 0.84f}, Slot{0.94f, 0.48f}, Slot{0.78f, 0.36f}, Slot{0.66f, 0.4f}};

Slot slot_of(std::span<Slot const> slots, int place)
{
    // Past the end the last slot is shared: place 6 in the front row of four gives index 3. A
    // negative place becomes a huge size_t and ends there too.
    return slots[std::min(static_cast<std::size_t>(place), slots.size() - 1)];
}

} // namespace

Slot front_slot(int place)
{
    return slot_of(FRONT_SLOTS, place);
}

Slot back_slot(int place)
{
    return slot_of(BACK_SLOTS, place);
}

Slot enemy_slot(bool beside_boss, std::span<Slot const> taken)
{
    std::span<Slot const> const slots = beside_boss ? std::span<Slot const>{ESCORT_SLOTS} : ENEMY_SLOTS;
    // min_element keeps the first of equal counts, so table order is the order of preference; once
    // each slot is taken once, the first is shared.
    return *std::min_element(slots.begin(), slots.end(), [taken](Slot const& a, Slot const& b) {
        return std::count(taken.begin(), taken.end(), a) < std::count(taken.begin(), taken.end(), b);
    });
}
