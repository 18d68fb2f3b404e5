// What the boards owe the player: once a week is closed and final, her place is paid. It is also her way off the
// boards.
#pragma once

#include "online/boards.h"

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
    Rewards(Website& site, Boards& boards, GameState& state, Profile& profile);

    void frame(double seconds);

    void leave_boards(); // `left` answers
    Signal<bool> left;

private:
    void claim(std::string_view board, std::vector<int> const& weeks);
    void hear(std::string_view board, std::string_view period, OwnPlace const& place);

    Website& site_;
    Boards& boards_;
    GameState& state_;
    Profile& profile_;
    double until_next_ = 2;
    std::map<std::string, Connection> questions_; // by their path
    Connection leaving_;
    std::pair<int, int> sent_again_{}; // the record that a board had lost: its week and wave
    Connection reads_;
};
