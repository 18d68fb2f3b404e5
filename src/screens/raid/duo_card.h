// The duo of the day on a card: its rule, its team, what it pays, and who invites whom. The page of challenges shows
// it, and whatever page lists the player's friends.
#pragma once

#include "stage/box.h"
#include "wire/friends.h"

struct Game;

void duo_card(Box& page, Game& game, bool on_challenges);
void duo_board(Box& page, Game& game);
void duo_day(Box& box, Game& game, bool full); // rule and team; nothing while they are not known

void invite_button(Box& row, Game& game, KnownPlayer const& whom);
Words bond_text(KnownPlayer const& whom); // empty: they never held a duo together
