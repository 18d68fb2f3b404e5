// What the player can spend on the page in front, and how many levels one press buys there.
#pragma once

class Box;
struct Game;

void purse_strip(Box& panel, Game& game);
