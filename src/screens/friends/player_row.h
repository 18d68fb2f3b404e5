// Another player on a page: class, name, and what is known of her.
#pragma once

#include "wire/friends.h"
#include "words/text.h"

class Box;
struct Game;

std::string seen_text(KnownPlayer const& player, double now); // "en jeu", or how long ago; empty: never seen
Box& player_row(Box& list, Game& game, KnownPlayer const& player, bool is_friend); // with room for buttons at its end
