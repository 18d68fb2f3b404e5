#include "player/scores.h"

#include "player/game_state.h"

void ScoreEntry::fields(Fields&) {}

void ScoreQueue::fields(Fields&) {}

void ScoreQueue::queue_score(ScoreEntry) {}

void ScoreQueue::queue_trial_record(GameState const&) {}

void ScoreQueue::forget_trial_record() {}

bool ScoreQueue::score_pending(std::string_view, std::string_view) const
{
    return {};
}

void ScoreQueue::drop_pending_score(int) {}

void ScoreQueue::clear_pending_scores() {}
