// How pages show the healer that a player plays. Of a class that only a newer version knows, they show the priest.
#pragma once

#include "data/ids.h"
#include "stage/theme.h"
#include "words/text.h"

struct Game;

Art class_face(Game& game, ClassId id, bool skin = false);
Art class_emblem(ClassId id);
Text class_name(ClassId id); // empty: only a newer version knows it
