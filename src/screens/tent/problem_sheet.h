// The player tells of a problem. What was written stays until it has been sent.
#pragma once

#include "base/signal.h"
#include "words/text.h"

struct Game;

struct ProblemDraft {
    std::string text;
    bool with_save = true;
    bool sending = false;
    Words refusal{};
    Connection answer;
};

void report_problem(Game& game, ProblemDraft& draft); // which lives as long as the game is shown
