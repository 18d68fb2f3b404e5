// The title that a player wears under the own name: the name of an achievement.
#pragma once

#include "data/ids.h"
#include "words/text.h"

class Box;
struct Game;

Text title_name(AchievementId id); // empty: it gives none
void title_strip(Box& page, Game& game);
