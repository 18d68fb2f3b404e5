// What the pages of the journal pay: the buttons, the sums that they announce, and the mark of what was taken.
#pragma once

#include "data/rewards.h"
#include "stage/button.h"

class GameState;

// Several rewards taken at once.
struct Gains {
    double gold = 0;
    int shards = 0;
    int pearls = 0;

    void add(GameState const& state, Reward const& reward);
    Gains& operator+=(Gains const& more);
    bool empty() const { return gold <= 0 && shards <= 0 && pearls <= 0; }
    std::string str() const; // "+3 éclats et +5 perles"
};

// Season points that were earned on the way: " · +2 points de saison", or nothing.
std::string season_gain(GameState const& state, int points_before);

Art reward_art(Reward const& reward); // none for a skin: its face shows
Button& claim_button(Box& row, Action claim, Where where = {});
Button& claim_all_button(Box& page, Words const& words, Action claim, Where where = {});
void received_mark(Box& row, Words const& words, Where where = {});

inline constexpr Colour TAKEN = {1, 1, 1, 0.6f}; // how much of its row still shows
