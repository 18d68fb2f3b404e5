// The figures of the dragon's breath and form.
#pragma once

#include "data/classes.h"

extern HealerClass const DRAGON;

// It needs a full breath and turns her into a dragon.
constexpr bool is_form_spell(Spell const& spell)
{
    constexpr IdSet<SpellKind> FORMS{
        SpellKind::metamorph, SpellKind::solar_dragon, SpellKind::bronze_dragon, SpellKind::celestial_dragon};
    return FORMS.has(spell.kind);
}

// Her breath
inline constexpr double DRAGON_BREATH_MAX = 100;
inline constexpr double DRAGON_BREATH_FULL = DRAGON_BREATH_MAX - 0.001; // it is gathered in many small parts
inline constexpr double DRAGON_BREATH_PER_CAST = 8;
inline constexpr double DRAGON_BREATH_PER_SECOND = 1;
inline constexpr double DRAGON_BREATH_ROAR = 15; // on top of the cast's
inline constexpr double DRAGON_BREATH_STRIKE = 25;

// heal
inline constexpr double DRAGON_BREATH_HEAL_SHARE = 0.45; // in form, on everybody
inline constexpr double DRAGON_EMBER_BRIGHT_BONUS = 0.2;
inline constexpr double DRAGON_EMBER_BREATH = 4;
inline constexpr double DRAGON_EMBER_REGEN_POWER = 3;
inline constexpr double DRAGON_EMBER_REGEN_SECONDS = 4;

// ember_scale
inline constexpr double DRAGON_SCALE_ALL_SHARE = 0.5; // in form, on everybody
inline constexpr double DRAGON_SCALE_STRONG_BONUS = 0.3;
inline constexpr double DRAGON_SCALE_SPIKES_RATIO = 0.25;
inline constexpr double DRAGON_SCALE_MEND_RATIO = 0.1;

// warm_wind
inline constexpr double DRAGON_WIND_MULT = 2; // in form
inline constexpr double DRAGON_WIND_LONG_SECONDS = 3;
inline constexpr double DRAGON_WIND_HASTE = 0.15;

// wing_shelter
inline constexpr double WING_SHELTER_RANK_CUT = 0.02;
inline constexpr double WING_SHELTER_CAP = 0.7;
inline constexpr double DRAGON_WING_ALL_RATIO = 0.3; // in form, on everybody
inline constexpr double DRAGON_WING_LONG_SECONDS = 2;
inline constexpr double DRAGON_WING_CHEAP_SECONDS = 4;

// The form
inline constexpr double DRAGON_CLAW_MULT = 2;
inline constexpr double DRAGON_SCALES = 0.4; // of all damage
inline constexpr double DRAGON_SCALES_GUARD = 0.55;
inline constexpr double DRAGON_BOSS_TAUNT = 0.5; // chance; others always strike her
inline constexpr double DRAGON_FORM_LONG_SECONDS = 4;
inline constexpr double DRAGON_FORM_FIERCE_BONUS = 0.3;
inline constexpr double DRAGON_AUTO_RATIO = 0.5;
inline constexpr double DRAGON_SOLAR_MULT = 2;
inline constexpr double DRAGON_BRONZE_SHARE = 0.3;
inline constexpr double DRAGON_CELESTIAL_SLOW = 0.3;
inline constexpr double DRAGON_CELESTIAL_DODGE = 0.15;

// The paths
inline constexpr double DRAGON_FLAME_BREATH_BONUS = 0.3;
inline constexpr double DRAGON_FLAME_HEAL_BONUS = 0.2;
inline constexpr double DRAGON_SCALE_PATH_BONUS = 0.3;
inline constexpr double DRAGON_WING_PATH_LONG = 0.5;
inline constexpr double DRAGON_WING_PATH_ROAR = 0.3;
