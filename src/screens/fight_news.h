// What the fight's end of a wave leaves in the journal, and the spells that a new level opens: each is introduced
// once in a game, to whoever has not cast it yet.
#pragma once

#include "base/signal.h"
#include "stage/stage.h"

struct Game;
struct Spell;

class FightNews {
public:
    explicit FightNews(Game& game);

private:
    void log_waves();
    void tell_zones();
    void introduce(Spell const& spell);
    void introduce_next(); // of those that a life began with, or that came while nobody watched
    bool fight_is_watched() const;

    Game& game_;
    std::vector<Connection> connections_;
    Timer new_level_;
    Timer new_wave_;
};
