// The last lines of what the fight told, for the page that shows them and for reports of a problem.
#pragma once

#include "words/text.h"

#include <deque>

class Journal {
public:
    struct Entry {
        int wave = 0;
        Words tag;
        Words words;
    };
    void log_line(Words words, Words tag = {});
    std::deque<Entry> const& lines() const { return lines_; } // oldest first

    int wave = 1; // under which new lines are filed

private:
    std::deque<Entry> lines_;
};
