// The title that a player wears under the own name: the name of an achievement.
#pragma once

class Box;
struct Game;

void title_strip(Box& page, Game& game);
