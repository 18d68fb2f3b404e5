// Turns what the fight tells into what players see and hear of it: numbers over the figures, effects, banners,
// sounds. What is told in words beside the arena stands in the screens' news.
#pragma once

#include "battle/arena.h"
#include "battle/banner.h"

class Presenter {
public:
    Presenter(Combat& fight, Arena& arena, Banner& banner);
    Presenter(Presenter const&) = delete;

private:
    struct Hits { // numbers on one enemy that are summed up
        ActorId on = 0;
        Floaters::Id floater = 0;
        double amount = 0;
        float since = 0;
    };
    void listen();
    void hurt_enemy(int enemy, double amount);
    void heal_hero(int hero, double amount, bool critical);
    void show_cast(SpellId id, int target, Seat const& seat);

    Combat& fight_;
    Arena& arena_;
    Banner& banner_;
    std::vector<Hits> hits_;
    std::vector<Connection> connections_;
};
