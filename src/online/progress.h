// What other players see of this one: how far she is and how she plays. The website is told when it has changed: of
// an ascension or a new title at once, else every three minutes at most.
#pragma once

#include "online/boards.h"

class GameState;
class Profile;

class PublicProgress {
public:
    PublicProgress(Website& site, Boards& boards, GameState const& state, Profile const& profile)
        : site_{site}, boards_{boards}, state_{state}, profile_{profile}
    {}

    void frame(double seconds);
    void send();       // does nothing when the website knows it all
    void send_again(); // the website has lost it

    Signal<> name_refused;

private:
    Website& site_;
    Boards& boards_;
    GameState const& state_;
    Profile const& profile_;
    Connection sending_;
    std::string sent_;
    std::string known_;  // what the website was told last
    bool again_ = false; // something has changed while it was told
    double until_next_ = 1;
    int ascensions_ = 0; // this and the title are as they were last looked at
    AchievementId title_{};
};
