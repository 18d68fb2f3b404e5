// Brings the player's scores to the website, one at a time. They wait in the profile until it has taken or refused
// them.
#pragma once

#include "online/boards.h"

class GameState;
class Profile;

class Scores {
public:
    Scores(Website& site, Boards& boards, GameState const& state, Profile& profile)
        : site_{site}, boards_{boards}, player_{state}, profile_{profile}
    {}

    void frame(double seconds);

    Signal<int> improved; // her new place on a board

private:
    void send();

    Website& site_;
    Boards& boards_;
    GameState const& player_;
    Profile& profile_;
    Connection sending_;
    double wait_ = 0;
};
