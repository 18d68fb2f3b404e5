/*
 * Holds board scores in a bounded queue until they are dropped, and sees that a week's trial best
 * enters it once. queue_trial_record decides whether there is something new, removes entries it
 * outdoes and passes the rest to queue_score, which numbers the entry. Methods that alter the
 * queue set changed_, which take_change hands out and resets.
 */
#include "player/scores.h"

#include "data/trial.h"
#include "player/game_state.h"

constexpr std::size_t PENDING_SCORES_MAX = 20;

void ScoreEntry::fields(Fields& f)
{
    f("board", board);
    f("period", period);
    f("score", score);
    f("level", level);
    f("detail", detail);
    f("healer_class", healer_class);
    f("healer_level", healer_level, at_least(1));
    // The format is written only when it is set; on reading, an entry without it keeps 0.
    if (f.reading() || format > 0)
        f("format", format, at_least(0));
}

void ScoreQueue::fields(Fields& f)
{
    f("pending", pending_);
    f("trial_sent", trial_record_sent_);
    if (!f.reading())
        return;
    std::erase_if(pending_, [](ScoreEntry const& entry) { return entry.board.empty() || entry.period.empty(); });
    // Numbers are not stored, so loaded entries get new ones. The counter only rises, and a number
    // used before does not come to name another entry.
    for (ScoreEntry& entry : pending_)
        entry.number = ++last_number_;
}

void ScoreQueue::queue_score(ScoreEntry entry)
{
    entry.number = ++last_number_;
    pending_.push_back(std::move(entry));
    while (pending_.size() > PENDING_SCORES_MAX)
        pending_.erase(pending_.begin());
    changed_ = true;
}

void ScoreQueue::queue_trial_record(GameState const& state)
{
    ChallengeRecord const& record = state.trial->challenge;
    std::string const week = record.week < 0 ? std::string{} : week_id(record.week);
    // The mark joins format, week and best, so a better result, a new week or a new format each
    // make it differ.
    std::string const mark = "trial" + std::to_string(TRIAL_FORMAT) + ':' + week + ':' + std::to_string(record.best);
    if (record.best <= 0 || week.empty() || trial_record_sent_ == mark)
        return;
    trial_record_sent_ = mark;
    changed_ = true;

    auto const is_of_week = [&](ScoreEntry const& entry) { return entry.board == "trial" && entry.period == week; };
    // With a best of 30, a waiting 25 is removed and replaced, while a waiting 35 stays and
    // nothing is added.
    std::erase_if(pending_, [&](ScoreEntry const& entry) { return is_of_week(entry) && entry.score <= record.best; });
    if (std::any_of(pending_.begin(), pending_.end(), is_of_week))
        return; // a higher one waits
    // A record that names no class is sent with the healer's present class and level.
    bool const told = record.best_class != ClassId::none;
    queue_score(
        {.board = "trial",
         .period = week,
         .score = record.best,
         .healer_class = told ? record.best_class : state.healer->healer_class,
         .healer_level = told ? record.best_level : state.healer->healer_level,
         .format = TRIAL_FORMAT});
}

void ScoreQueue::forget_trial_record()
{
    trial_record_sent_.clear();
    changed_ = true;
}

bool ScoreQueue::score_pending(std::string_view board, std::string_view period) const
{
    return std::any_of(pending_.begin(), pending_.end(), [&](ScoreEntry const& entry) {
        return entry.board == board && entry.period == period;
    });
}

void ScoreQueue::drop_pending_score(int number)
{
    std::erase_if(pending_, [&](ScoreEntry const& entry) { return entry.number == number; });
    changed_ = true;
}

void ScoreQueue::clear_pending_scores()
{
    pending_.clear();
    changed_ = true;
}
