// What the boards owe the player: once a week is closed and final, her place is paid. It is also her way off the
// boards.
#pragma once

#include "online/ask.h"

class GameState;
class Profile;

// Her place on a board of all players, in any answer about one.
struct OwnPlace {
    std::optional<bool> closed{}; // final; nothing: the board does not tell
    int players = 0;
    int rank = 0; // 0: not ranked
    int score = 0;

    void fields(Fields& f);
};

class Rewards {
public:
    Rewards(Website& site, GameState& state, Profile& profile) : site_{site}, player_{state}, profile_{profile} {}

    void frame(double seconds);
    void hear(std::string_view board, std::string_view period, OwnPlace const& place); // whoever reads one

    void leave_boards(); // `left` answers
    Signal<bool> left;

private:
    void claim(std::string_view board, std::vector<int> const& weeks);

    Website& site_;
    GameState& player_;
    Profile& profile_;
    double until_next_ = 2;
    std::map<std::string, Connection> questions_; // by their path
    Connection leaving_;
};
