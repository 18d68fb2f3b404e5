/*
 * Sends the queue of results kept in the profile, from the front and one at a time. Dungeon
 * results enter it through an event, trial records through submit_trial_record(). frame() notices
 * new entries, a changed trial and the end of a wait, and calls flush(); settle() takes the
 * answer, drops the entry or keeps it for another try, and then goes on to the next.
 */
#include "online/scores.h"

#include "player/calendar.h"
#include "player/game_state.h"
#include "player/profile.h"

constexpr double TRY_AGAIN_AFTER = 60; // seconds

Scores::Scores(Website& site, Boards& boards, GameState& state, Profile& profile)
    : site_{site},
      boards_{boards},
      state_{state},
      profile_{profile},
      hears_{state.events.dungeon_finished.connect([this](SideRunResult const& result) { queue_dungeon(result); })}
{}

void Scores::frame(double seconds)
{
    // The board shows whether the attempt is running, paused or done, so a change is sent even
    // without a better score.
    if (told_ != trial_status())
        submit_trial_record(true);
    // True in the single frame where the wait runs out: from then on the first half fails until
    // settle() sets a new wait.
    bool const again = until_again_ > 0 && (until_again_ -= seconds) <= 0;
    std::vector<ScoreEntry> const& waiting = profile_.scores.pending_scores();
    int const newest = waiting.empty() ? 0 : waiting.back().number;
    // Entry numbers are compared, not the queue's length: after 7, an entry 8 starts one flush.
    // The max keeps the 7 when the queue is empty and `newest` is 0.
    if (again || newest > last_queued_) {
        last_queued_ = std::max(last_queued_, newest);
        flush();
    }
}

// Results

void Scores::submit_trial_record(bool again)
{
    // Refreshed before the status is read, so told_ matches the challenge that is then queued.
    state_.trial.refresh_challenge();
    told_ = trial_status();
    if (again)
        profile_.scores.forget_trial_record();
    profile_.queue_trial_record(state_);
    flush();
}

// A run without a cleared level is not queued. Its period is a day, where the trial has a week;
// `detail` is the time in seconds, cut to whole ones.
void Scores::queue_dungeon(SideRunResult const& result)
{
    if (result.cleared <= 0)
        return;
    Healer const& healer = state_.healer;
    profile_.scores.queue_score(
        {.board = "dungeon",
         .period = server_date(state_.clock),
         .score = result.cleared,
         .level = result.level,
         .detail = static_cast<int>(result.tally.sums[TallyKey::seconds]),
         .healer_class = healer->healer_class,
         .healer_level = healer->healer_level});
}

RunStatus Scores::trial_status() const
{
    return state_.trial.trial_running() ? RunStatus::running
        : state_.trial.trial_waits()    ? RunStatus::paused
                                        : RunStatus::done;
}

// Worked out when the entry is sent, not when it was queued. The dungeon comes first, since its
// date is no week id; an entry of an earlier week is done, whatever runs now.
RunStatus Scores::run_status(ScoreEntry const& entry) const
{
    if (entry.board == "dungeon")
        return RunStatus::none;
    if (entry.period != week_id(current_week_number(state_.clock)))
        return RunStatus::done;
    if (entry.board == "trial")
        return trial_status();
    return state_.deck_week.rd_active() ? RunStatus::running : RunStatus::done;
}

// Entries wait while the player has no name. frame() marks them as seen even so, and flush() has
// to be called once she has one.
void Scores::flush()
{
    if (score_ || profile_.scores.pending_scores().empty() || profile_->player_name.empty())
        return;
    // A copy, since the queue may change before the answer comes; settle() finds the entry by its
    // number.
    ScoreEntry const entry = profile_.scores.pending_scores().front();
    Score const score{
        .board = entry.board,
        .period = entry.period,
        .name = profile_->player_name,
        .class_id = entry.healer_class,
        .healer_level = entry.healer_level,
        .score = entry.score,
        .detail = entry.detail,
        .level = entry.level,
        .format = entry.format,
        .status = run_status(entry)};
    ::ask(
        score_, site_, {.call = SEND_SCORE, .body = json_of(score)}, Refuses::unprocessable,
        [this, entry](Answer const& answer) { settle(entry, answer); });
}

void Scores::settle(ScoreEntry const& entry, Answer const& answer)
{
    // Without a settling answer the entry stays in front for another 60 seconds, and later ones
    // keep their place behind it.
    until_again_ = answer.settles() ? 0 : TRY_AGAIN_AFTER;
    if (until_again_ > 0)
        return; // it stays the first
    profile_.scores.drop_pending_score(entry.number);
    boards_.look_again(entry.board);
    if (answer.ok())
        taken(entry.board, entry.period, read_as<ScoreAnswer>(answer.body));
    else if (entry.board == "trial" && entry.period == week_id(current_week_number(state_.clock))) {
        // Lets this week's record be queued again, for instance under another name. A refused
        // entry of an earlier week is just dropped.
        profile_.scores.forget_trial_record();
        if (answer.refuses_name())
            name_refused();
    }
    flush();
}
