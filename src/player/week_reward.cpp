#include "player/game_state.h"

void WeekReward::fields(Fields&) {}

void RewardPaid::fields(Fields&) {}
