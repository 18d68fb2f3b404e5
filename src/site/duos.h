// The duo of the day: its rule and its team, open invitations, and what a run brings both players.
#pragma once

#include "site/visit.h"
#include "wire/duo.h"

// Both stand in the list of friends.
DuoState duo_state(Visit& visit);                                     // as the player sees it now
std::optional<DuoBond> duo_bond(Visit& visit, PlayerId const& other); // nothing: they never held a run

// Days in a row on which a player has played. In each week the first missed day is forgiven; one more can be bought
// back, two end it.
struct StreakOfDays {
    int days = 0;
    int last_day = 0;      // the last one that counted; days since 1970
    int forgiven_week = 0; // the last week in which a day was forgiven

    int to_buy(int today) const;   // missed days that nobody forgives; 2 stands for more
    int standing(int today) const; // days that still count
    void play(int today);
    bool buy(int today); // the missed day; false: there is none to buy

private:
    int forgive(int today); // returns how many missed days are left to buy
};
