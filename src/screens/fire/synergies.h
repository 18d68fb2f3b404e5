// What companions of one kind give the party: the block that tells who is awake, and the table of all types.
#pragma once

#include "data/ids.h"

#include <span>
#include <string>

class Box;
class GameState;
struct Game;
struct SynergyDef;

void synergy_block(Box& page, Game& game);

std::string synergy_names(std::span<Synergy const> types, std::string_view gap);
std::string types_text(GameState const& state, HeroId hero); // "Royaume · Gardien"
bool wakes_synergy(GameState const& state, HeroId hero);     // one of his types is awake
std::string synergy_text(SynergyDef const& synergy, int members);
