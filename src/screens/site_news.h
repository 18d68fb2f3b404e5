// Between the running game and the website: what it hears of the player, and what she is told, whatever page she
// looks at.
#pragma once

#include "base/signal.h"
#include "data/ids.h"

#include <string_view>
#include <vector>

struct Game;

class SiteNews {
public:
    explicit SiteNews(Game& game); // which has a website

    void frame(double seconds);
    void player_returns(); // the program was paused

private:
    void wave_cleared();
    void each_second();
    void ask_which_device(); // another one has opened the player's games
    void hear_claim(bool ok);
    void tell_of_code(); // that her games are kept under
    void tell_of_restored(int slot);

    Game& game_;
    std::vector<Connection> connections_;
    double second_ = 0;
    int seconds_ = 0;
    int device_question_ = 0; // the dialog's
    bool stays_ = false;      // the player wants to go on here
    int ascensions_;
    AchievementId title_;
    std::string_view screen_;
};
