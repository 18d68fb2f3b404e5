// The wave on which the party keeps falling: lessons help there. It counts the main run's defeats by wave.
#pragma once

#include "base/signal.h"

#include <map>

struct Game;

class Wall {
public:
    explicit Wall(Game& game);
    bool reached() const;

private:
    std::map<int, int> falls_; // by wave, since it was last cleared
    bool counts_ = false;      // the fight in progress belongs to the main run
    int life_ = 0;             // in which they were counted
    std::vector<Connection> connections_;
};
