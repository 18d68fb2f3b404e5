// What the week's board of the challenge will pay, and where the player stands.
#pragma once

#include <string>

class Box;
class GameState;
struct Game;

std::string trial_record_text(GameState const& state);

struct TrialStanding {
    int tier = -1;      // of the rewards; -1: none yet
    std::string text{}; // why
};
TrialStanding trial_standing(int best_wave, bool has_name);

void trial_rewards(Box& card, Game const& game);
