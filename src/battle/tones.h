// The colours in which the fight's light is drawn: those of the healers' trades, and some that others share.
#pragma once

#include "data/ids.h"
#include "look/inks.h"

namespace tone {

inline constexpr Paint GOLD = Ink::gold_fill;
inline constexpr Paint HEAL = Ink::heal_fill;
// Taken from Ink, as are GOLD and HEAL, so these three change with the inks of the interface.
inline constexpr Paint LEAF = Ink::health;
inline constexpr Paint WHITE = grey(1);
inline constexpr Paint LIGHT = rgb(0xfff0b8); // holy
inline constexpr Paint CLEAR = rgb(0x9fe3ff);
inline constexpr Paint FROST = rgb(0xbfe6ff);
// Not to be confused with EMBER below, which is a deeper orange.
inline constexpr Paint EMBERS = rgb(0xffc04a);
inline constexpr Paint BLAST = rgb(0xff6a2a);
inline constexpr Paint SNAP = rgb(0x6fd34a);
// Red and green go beyond 1, which a hex byte could not express, so the channels are written out.
inline constexpr Paint GRAND = Colour{1.25f, 1.15f, 0.8f, 1}; // a card's own light

// Trades
inline constexpr Paint SONG = rgb(0xf2c14e);
inline constexpr Paint STORM = rgb(0xa8e4ff);
inline constexpr Paint CARD = rgb(0xffd46b);
inline constexpr Paint BLOOD = rgb(0xc41e3a);
inline constexpr Paint KNIFE = rgb(0xd9dde3);
inline constexpr Paint SHADOW = rgb(0x9b6cff);
inline constexpr Paint HAMMER = rgb(0xffe9a0);
inline constexpr Paint TICK = rgb(0xffcf5a);
inline constexpr Paint NEEDLE = rgb(0xf5d36b);
inline constexpr Paint BONE = rgb(0x8ff07a);
inline constexpr Paint IVORY = rgb(0xefe6cf);
inline constexpr Paint SPARK = rgb(0xffd75e);
inline constexpr Paint SHARD = rgb(0xdfe9f2);
// A warm amber in spite of its name, and unrelated to the Ink colours above.
inline constexpr Paint INK = rgb(0xf2b33d);
// The fire totem's colour in totems.cpp has the same value but is written there separately;
// changing one leaves the other.
inline constexpr Paint FIRE = rgb(0xff7a3a);

// Vials
inline constexpr Paint LIFE = rgb(0x6fdc7a);
inline constexpr Paint STONE = rgb(0xc9c3b8);
inline constexpr Paint ACID = rgb(0x8fd13a);
inline constexpr Paint EMBER = rgb(0xff8c2a);

// A blade without a case of its own gets SPARK, so a new one is drawn even before it has a colour.
constexpr Paint of(Blade blade)
{
    switch (blade) {
    case Blade::life: return rgb(0xd8423a);
    case Blade::guard: return rgb(0x5aa7e0);
    case Blade::echo: return rgb(0x3fcf7a);
    default: return SPARK;
    }
}

} // namespace tone
