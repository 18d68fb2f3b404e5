// The last lines of what the fight told, for the page that shows them and for reports of a problem.
#pragma once

#include "words/text.h"

#include <deque>

class Combat;
class Stage;

class Journal {
public:
    Journal(Combat const& fight, Stage const& stage) : fight_{fight}, stage_{stage} {}

    struct Entry {
        Words tag; // where the party fought
        Words words;
        double at = 0; // the stage's time
    };
    // What a wave tells again moves to the end: a curse that wanders on must not push out how the fight went.
    void log_line(Words words);
    void log_line(Words tag, Words words);                    // of where the party no longer fights
    std::deque<Entry> const& lines() const { return lines_; } // oldest first

private:
    Combat const& fight_;
    Stage const& stage_;
    std::deque<Entry> lines_;
};
