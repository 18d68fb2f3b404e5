// A collection in three tiers, as the den of familiars and the wishing well show theirs: tiles with stars.
#pragma once

#include "stage/box.h"

struct Game;

Box& tier_section(Box& page, Game const& game, int tier, int owned, int all, Where where = {}); // for its tiles

// A tile for one thing of it, to be filled from top to bottom; its name comes last.
Box& collection_tile(Box& tiles, Paint border, Action open, Where where = {});
Paint tile_border(int tier, bool owned);
void tile_name(Box& tile, Words const& name, bool owned);
Box& star_row(Box& box, int stars, int places, float side, Where where = {});

Colour tier_colour(int tier);               // of frames and lights
Paint tier_ink(Game const& game, int tier); // of texts

inline constexpr Colour TILE_FILL{0.16f, 0.12f, 0.1f, 0.92f};
inline constexpr Colour NOT_OWNED{0.32f, 0.32f, 0.38f, 0.8f}; // what its picture is multiplied with
