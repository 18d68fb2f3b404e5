// The duo of the day on a card: its rule, its team, what it pays, and who invites whom. The page of challenges shows
// it, and whatever page lists the player's friends.
#pragma once

#include "data/duo.h"
#include "stage/box.h"
#include "wire/friends.h"

struct Game;

inline constexpr Text PEARLS_WAIT = "Vos perles sont gardées : elles arrivent une fois le puits aux vœux ouvert.";

void duo_card(Box& page, Game& game, bool on_challenges);
void duo_board(Box& page, Game& game);

// What is fought: in a duo's room what that began with, also after midnight; else the rule and team of the day.
struct DuoPlan {
    DuoRule const& rule; // its id is none while it is not known
    std::vector<FighterId> team{};
};
DuoPlan duo_plan(Game const& game);
bool duo_invitation_waits(Game const& game);   // false while she is in a duo
void duo_day(Box& box, Game& game, bool full); // rule and team; nothing while they are not known

void invite_button(Box& row, Game& game, KnownPlayer const& whom);
Words bond_text(KnownPlayer const& whom); // empty: they never held a duo together
