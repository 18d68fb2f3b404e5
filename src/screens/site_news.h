// What the website has to tell the player, whatever page she looks at; it hears which one that is.
#pragma once

#include "base/signal.h"

#include <string_view>
#include <vector>

struct Game;

class SiteNews {
public:
    explicit SiteNews(Game& game); // the game has a website

    void frame();

private:
    void ask_which_device(); // another one has opened the player's games
    void hear_claim(bool ok);
    void tell_of_code(); // her games online are kept under it
    void tell_of_restored(int slot);

    Game& game_;
    std::vector<Connection> connections_;
    int device_question_ = 0; // the dialog's
    bool stays_ = false;      // the player wants to go on here
    std::string_view screen_;
};
