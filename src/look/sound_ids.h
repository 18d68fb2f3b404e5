// The short sounds by meaning. Their recordings carry the same names.
#pragma once

#include "base/id.h"
#include "stage/theme.h"

// clang-format off
enum class SoundId : std::uint8_t {
    none, tap, heal, crit, coin, hot, aoe, shield, cleanse, interrupt, divine, revive, fail, hit, kill, cast_warn,
    wave, level, relic, wipe, buy, ascend, familiar, poison, loot, equip, unequip, sell, encounter, count
};
// clang-format on
static_assert(ButtonStyle{}.sound == SoundId::tap);
