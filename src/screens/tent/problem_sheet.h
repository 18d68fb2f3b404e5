// The player tells of a problem. What was written stays until it has been sent.
#pragma once

#include "base/signal.h"
#include "words/text.h"

struct Game;

struct ProblemDraft {
    std::string text;
    bool with_save = true;
    bool sending = false; // since the sheet was opened
    Words refusal{};
    std::function<void()> close{};     // the sheet that was opened last
    std::vector<Connection> answers{}; // also to what was sent before the sheet was closed
};

void report_problem(Game& game, ProblemDraft& draft); // the draft lives as long as the game is shown
