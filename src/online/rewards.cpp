/*
 * Collects rewards for closed weeks and notices when a board has lost the trial record. frame()
 * asks about weeks that wait for a reward, and boards read for a page come in through a signal;
 * both end in hear(), which pays, queues the record again or does nothing. leave_boards() is a
 * separate request whose outcome `left` reports.
 */
#include "online/rewards.h"

#include "player/game_state.h"
#include "player/profile.h"

constexpr double CLAIM_EVERY = 120; // seconds: a board is final some minutes after its week

void OwnPlace::fields(Fields& f)
{
    f("closed", closed);
    f("players", players, at_least(0));
    f.object("me", [this](Fields& me) {
        me("rank", rank, at_least(0));
        me("score", score, at_least(0));
    });
}

// Pages read the boards that pay, too.
Rewards::Rewards(Website& site, Boards& boards, GameState& state, Profile& profile)
    : site_{site},
      boards_{boards},
      state_{state},
      profile_{profile},
      reads_{boards.read.connect([this](Boards::Key const& key, Json const& board) {
          // Boards of friends or of one class are passed over: a rank there is not her place among
          // all players.
          if (!key.friends && key.class_id == ClassId::none)
              hear(key.board, key.period, read_as<OwnPlace>(board));
      })}
{}

void Rewards::frame(double seconds)
{
    // Starts at 2 seconds, then 120 between rounds. It runs on during a side run, so a round that
    // fell due meanwhile comes with the first frame after it.
    until_next_ -= seconds;
    if (until_next_ > 0 || state_.waves.side_run_active()) // nothing is paid there
        return;
    until_next_ = CLAIM_EVERY;
    claim("trial", state_.trial.trial_rewards_ready());
    claim("deck", state_.deck_week.rd_rewards_ready());
}

void Rewards::claim(std::string_view board, std::vector<int> const& weeks)
{
    for (int const week : weeks) {
        // Also the key in questions_: a week still being asked about is skipped, while other weeks
        // and the other board go ahead.
        std::string const query = "board=" + std::string{board} + "&period=" + week_id(week);
        if (questions_.contains(query))
            continue;
        ::ask(
            questions_[query], site_, {.call = SEE_SCORES, .query = query}, Refuses::unprocessable,
            [this, query, week, board = std::string{board}](Answer const& answer) {
                // Removed for failed answers, too, or that week could not be asked about again.
                questions_.erase(query);
                if (answer.ok())
                    hear(board, week_id(week), read_as<OwnPlace>(answer.body));
            });
    }
}

// An answer that doesn't say whether the week is closed changes nothing. Neither does one that
// arrives while a score for the same board and week is pending; without a name that check is
// skipped.
void Rewards::hear(std::string_view board, std::string_view period, OwnPlace const& place)
{
    bool const named = !profile_->player_name.empty(); // else no score is on its way
    if (!place.closed || (named && profile_.scores.score_pending(board, period)))
        return; // a better place may still come
    int const week = week_of_id(period);
    ChallengeRecord const& record = state_.trial->challenge;
    if (*place.closed && board == "trial") {
        state_.trial.claim_trial_reward(week, place.rank, place.players);
    } else if (*place.closed && board == "deck") {
        state_.deck_week.claim_deck_reward(week, place.rank, place.players);
    } else if (board == "trial" && week == record.week && place.score < record.best) { // the board has lost it
        // Sends a lost record again once for the same week and wave. With a best of 40 and 0 on
        // the board it is queued; if the next answer is still below 40, the pair is equal and it
        // stops. A new best of 45 makes a new pair and may be sent again.
        std::pair const lost{week, record.best};
        if (std::exchange(sent_again_, lost) == lost)
            return; // it was sent again before, and is still missing there
        profile_.scores.forget_trial_record();
        profile_.queue_trial_record(state_);
    }
}

void Rewards::leave_boards()
{
    ::ask(leaving_, site_, {.call = LEAVE_BOARDS}, Refuses::unprocessable, [this](Answer const& answer) {
        // Waiting scores go only after a yes; sent later, they would put her back on the boards.
        if (answer.ok()) {
            profile_.scores.clear_pending_scores();
            boards_.look_again();
        }
        left(answer.ok());
    });
}
