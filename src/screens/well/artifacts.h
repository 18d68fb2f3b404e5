// The artifacts of the well: their collection, and a card about each.
#pragma once

#include "data/artifacts.h"
#include "stage/box.h"

class GameState;
struct Game;

int owned_artifacts(GameState const& state, std::span<Artifact const> all);
void artifact_collection(Box& page, Game& game, std::function<void(BoonId)> const& open);
void artifact_card(Box& page, Game& game, BoonId id, Action const& close);

Art artifact_art(BoonId id);
