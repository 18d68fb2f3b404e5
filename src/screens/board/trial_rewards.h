// What the week's board of the challenge will pay, and where the player stands.
#pragma once

#include <string>

class Box;
struct Game;

std::string trial_record_text(Game const& game);

struct TrialStanding {
    int tier = -1;      // of the rewards; -1: none yet
    std::string text{}; // why
};
TrialStanding trial_standing(int best_wave, bool has_name, int rank = 0, int players = 0); // rank 0: not known

void trial_rewards(Box& card, Game const& game);
