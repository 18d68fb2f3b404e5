// The artifacts of the well: their collection, and a card about each.
#pragma once

#include "data/artifacts.h"
#include "stage/box.h"

struct Game;

using DrawnArtifacts = PerId<BoonId, int>; // stars + 1; 0: never drawn

int count_drawn(DrawnArtifacts const& drawn, std::span<Artifact const> all);
void artifact_collection(
    Box& page, Game const& game, DrawnArtifacts const& drawn, std::function<void(BoonId)> const& open);
void artifact_card(Box& page, Game& game, BoonId id, Action const& close);

Art artifact_art(BoonId id);
