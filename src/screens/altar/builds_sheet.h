// The saved builds of the class being played: kept, named, and put back in one touch.
#pragma once

struct Game;

void open_builds(Game& game);
