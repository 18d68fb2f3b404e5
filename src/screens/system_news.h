// Between the running game and what the player's device offers beside it: reminders, messages, and the account that
// she has elsewhere.
#pragma once

#include "base/signal.h"

#include <vector>

struct Game;
struct SignInAnswer;

class SystemNews {
public:
    explicit SystemNews(Game& game); // the game has a website

private:
    void hear_of_account(SignInAnswer const& answer);
    void offer_its_games();

    Game& game_;
    std::vector<Connection> connections_;
};
