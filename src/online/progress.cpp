/*
 * Tells the website the player's public entry, unless its text equals the one that was settled
 * last. Frames count down to the next look, and a changed ascension count or title brings it
 * forward. A call during a running request is noted and follows the answer.
 */
#include "online/progress.h"

#include "player/game_state.h"
#include "player/reports.h"

namespace {

constexpr double SEND_EVERY = 180; // seconds

} // namespace

void PublicProgress::frame(double seconds)
{
    int const ascensions = state_.ascension->ascensions;
    AchievementId const title = state_.achievements->player_title;
    // Both exchanges stand outside the condition below, whose short-circuit could leave one old
    // value behind and cause a second send.
    bool const ascended = std::exchange(ascensions_, ascensions) != ascensions;
    bool const titled = std::exchange(title_, title) != title;
    until_next_ -= seconds;
    if (until_next_ <= 0 || ascended || titled)
        send();
}

void PublicProgress::send_again()
{
    // Gets past the comparison in `send`, which would otherwise stop an unchanged entry.
    known_.clear();
    send();
}

void PublicProgress::send()
{
    until_next_ = SEND_EVERY;
    again_ = sending_ != nullptr;
    if (profile_->player_name.empty() || sending_)
        return;
    sent_ = json_of(progress_entry(state_, profile_));
    if (sent_ == known_)
        return;
    ::ask(
        sending_, site_, {.call = SEND_PROGRESS, .body = sent_}, Refuses::unprocessable,
        [this](Answer const& answer) {
            if (answer.settles())
                known_ = sent_;
            if (answer.ok())
                boards_.look_again("progress");
            if (answer.refuses_name())
                name_refused();
            if (again_)
                send();
        });
}
