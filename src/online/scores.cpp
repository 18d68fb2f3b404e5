#include "online/scores.h"

#include "data/weeks.h"
#include "player/game_state.h"
#include "player/profile.h"

namespace {

constexpr double TRY_AGAIN_AFTER = 60; // seconds

RunStatus status_of(GameState const& state, ScoreEntry const& entry)
{
    if (entry.board == "dungeon")
        return RunStatus::none;
    bool const of_this_week = entry.period == week_id(week_number(state.clock.now()));
    bool const trial = entry.board == "trial";
    bool const running = trial ? state.trial.trial_running() : state.deck_week.rd_active();
    if (of_this_week && running)
        return RunStatus::running;
    return of_this_week && trial && state.trial.trial_waits() ? RunStatus::paused : RunStatus::done;
}

} // namespace

void Scores::frame(double seconds)
{
    wait_ -= seconds;
    if (wait_ <= 0 && !sending_ && !profile_.scores.pending_scores().empty() && !profile_->player_name.empty())
        send();
}

void Scores::send()
{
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
        .status = status_of(player_, entry)};
    sending_ =
        ask(site_, {.method = HttpMethod::post, .path = "/api/scores", .body = json_of(score)},
            Refuses::unprocessable, [this, entry](Answer const& answer) {
                Connection const ends = std::exchange(sending_, {});
                if (!answer.ok() && answer.kind != Answer::Kind::refused) {
                    wait_ = TRY_AGAIN_AFTER;
                    return;
                }
                profile_.scores.drop_pending_score(entry.number);
                boards_.look_again(entry.board);
                bool better = false;
                int rank = 0;
                Fields told = Fields::reader(answer.body);
                told("improved", better);
                told("rank", rank);
                if (better && rank > 0)
                    improved(rank);
            });
}
