// What players are told of their guild, whatever page they look at.
#pragma once

#include "base/signal.h"

#include <string>
#include <vector>

enum class GuildAct : std::uint8_t;
struct Game;

class GuildNews {
public:
    explicit GuildNews(Game& game); // the game has its online half

private:
    void has_failed(GuildAct act, std::string const& reason);

    Game& game_;
    std::vector<Connection> connections_;
};
