// What players see of each other: how far somebody is, and how she plays.
#pragma once

struct Game;
struct KnownPlayer;

void show_profile(Game& game, KnownPlayer const& player); // her token is enough
