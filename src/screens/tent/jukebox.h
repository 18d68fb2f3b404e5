// The game's music to listen to, and the track that plays everywhere.
#pragma once

class Box;
struct Game;

void jukebox(Box& page, Game& game);
void leave_jukebox(Game& game); // music follows the fight again
