// When days and weeks begin, for players who want to see the website's clock.
#pragma once

class Box;
struct Game;

void server_time(Box& page, Game const& game);
