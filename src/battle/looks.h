// Everything an effect can look like.
#pragma once

#include "battle/effects.h"

inline constexpr float SPARK_LIFE = 1.1f;

namespace looks {

// Once: done() drives them
void ring(Canvas& canvas, Effect const& effect); // widens on the ground
void glow(Canvas& canvas, Effect const& effect);
void beam(Canvas& canvas, Effect const& effect);
void bolt(Canvas& canvas, Effect const& effect);
void swirl(Canvas& canvas, Effect const& effect);
void sweep(Canvas& canvas, Effect const& effect); // a band of light from `at` across to `to`, as high as between them
void rays(Canvas& canvas, Effect const& effect);
void pillar(Canvas& canvas, Effect const& effect);
void sparks(Canvas& canvas, Effect const& effect);
void strip(Canvas& canvas, Effect const& effect);       // painted frame by frame
void shot(Canvas& canvas, Effect const& effect);        // a painted one, else a ball of light
void thrown_card(Canvas& canvas, Effect const& effect); // it spins
void dealt_card(Canvas& canvas, Effect const& effect);  // turns once, and fades where it arrives

// As long as something lasts: they come and go by strength()
void bubble(Canvas& canvas, Effect const& effect);
void stars(Canvas& canvas, Effect const& effect); // circle a head
void lava_pool(Canvas& canvas, Effect const& effect);
void rising_strip(Canvas& canvas, Effect const& effect); // a painted one that grows
void hammer_shadow(Canvas& canvas, Effect const& effect);
void swarm(Canvas& canvas, Effect const& effect);
void shroud(Canvas& canvas, Effect const& effect);
void hourglass(Canvas& canvas, Effect const& effect);
void empty_hourglass(Canvas& canvas, Effect const& effect);
void veil(Canvas& canvas, Effect const& effect);
void glyph_mend(Canvas& canvas, Effect const& effect);
void glyph_ward(Canvas& canvas, Effect const& effect);
void glyph_rise(Canvas& canvas, Effect const& effect);
void blade(Canvas& canvas, Effect const& effect);
void held_card(Canvas& canvas, Effect const& effect);
void decoy(Canvas& canvas, Effect const& effect); // a likeness of him
void gold_link(Canvas& canvas, Effect const& effect);
void blood_link(Canvas& canvas, Effect const& effect);
void consecration(Canvas& canvas, Effect const& effect); // around the party between `at` and `to`
void mist(Canvas& canvas, Effect const& effect);         // around the party between `at` and `to`
void colour_veil(Canvas& canvas, Effect const& effect);
void rain_totem(Canvas& canvas, Effect const& effect); // `from`: the seconds it still stands
void stone_totem(Canvas& canvas, Effect const& effect);
void wind_totem(Canvas& canvas, Effect const& effect);
void fire_totem(Canvas& canvas, Effect const& effect);

} // namespace looks

// What several of them are drawn with
inline constexpr float WHOLE_TURN = 6.2831853f;
Point towards(float angle); // 0 to the right, clockwise
void circle(Canvas& canvas, Point middle, float radius, float width, Colour colour);
void soft_disc(Canvas& canvas, Point middle, float radius, Colour colour); // full in the middle, nothing at the edge
void paint_card(Canvas& canvas, Art const& art, Point middle, float size, Colour tint);
