// The calendar with a gift for each day of play.
#pragma once

class Box;
struct Game;

void login_tiles(Box& box, Game& game);
bool claim_login_gift(Game& game); // false: there is none now
