// Scores of the boards that wait until the website has taken them. They lie in the profile, which is written whenever
// they change.
#pragma once

#include "base/signal.h"
#include "player/topic.h"

struct ScoreEntry {
    int number = 0; // names the entry while the program runs
    std::string board;
    std::string period;
    int score = 0;
    int level = 0;
    int detail = 0; // a second figure of the board
    ClassId healer_class{};
    int healer_level = 1;
    int format = 0; // 0: the board knows only one

    void fields(Fields& f);
};

class ScoreQueue {
public:
    std::vector<ScoreEntry> const& pending_scores() const { return pending_; }
    void fields(Fields& f);

    void queue_score(ScoreEntry entry);              // the oldest goes when there are too many
    void queue_trial_record(GameState const& state); // the week's best, once
    void forget_trial_record();                      // to be sent again
    bool score_pending(std::string_view board, std::string_view period) const;
    void drop_pending_score(int number); // answered
    void clear_pending_scores();

    bool take_change() { return std::exchange(changed_, false); }

private:
    std::vector<ScoreEntry> pending_;
    std::string trial_record_sent_; // its mark
    int last_number_ = 0;
    bool changed_ = false;
};
