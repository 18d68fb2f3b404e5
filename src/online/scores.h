// Brings the player's results to the boards, one after the other until each was taken or refused.
#pragma once

#include "online/boards.h"
#include "player/scores.h"

class GameState;
class Profile;
struct SideRunResult;

class Scores {
public:
    Scores(Website& site, Boards& boards, GameState& state, Profile& profile);

    void frame(double seconds); // sends what was queued since the last one

    void submit_trial_record(bool again = false); // again: the attempt has begun, paused or ended since
    void flush();                                 // sends what waits

    Signal<std::string_view, std::string_view, ScoreAnswer const&> taken; // board, period
    Signal<> name_refused;

private:
    void queue_dungeon(SideRunResult const& result);
    RunStatus trial_status() const;
    RunStatus run_status(ScoreEntry const& entry) const;
    void settle(ScoreEntry const& entry, Answer const& answer);

    Website& site_;
    Boards& boards_;
    GameState& state_;
    Profile& profile_;

    Connection score_;
    double until_again_ = 0; // seconds; 0: the last one came through
    int last_queued_ = 0;
    RunStatus told_{}; // how the website knows the week's attempt
    Connection hears_;
};
