// What players are told of their friends and of the boards, whatever page they look at.
#pragma once

#include "base/signal.h"

#include <string>
#include <vector>

struct Answer;
struct Game;

class SocialNews {
public:
    explicit SocialNews(Game& game); // the game has its online half

private:
    void tell_refused_name();
    void has_failed(Answer const& answer);

    Game& game_;
    std::string refused_name_; // by the boards; told once
    std::vector<Connection> connections_;
};
