// How casts and the healer's own strikes look.
#pragma once

#include "battle/arena.h"

enum class CastLook : std::uint8_t { // one for each family of spells
    none,
    heal,
    hot,
    cleanse,
    aoe,
    shield,
    interrupt,
    invuln,
    revive,
    judgement,
    party_shield,
    party_hot,
    trance,
    chain_lightning,
    entangle,
    oath,
    thread,
    siphon,
    plague,
    crow_swarm,
    specter,
    dead_army,
    bone_ward,
    cortege,
    reaping,
    enchant,
    glyph_mend,
    glyph_ward,
    glyph_rise,
    sentence,
    vial_life,
    vial_stone,
    vial_acid,
    vial_ember,
    elixir,
    panacea,
    opus,
    nitro,
    count
};

void cast_effect(Arena& arena, CastLook look, int target); // a hero, for some an enemy; -1: nobody
void healer_strike(Arena& arena, StrikeId strike, int enemy);
void dragon_burst(Arena& arena);  // the player's own healer takes the dragon's form
void dragon_breath(Arena& arena); // a breath that heals the party
