// What is being cast, over the arena: low by the player's healer, high by an enemy. How an enemy's cast ended stays
// for a moment.
#pragma once

#include "combat/combat.h"
#include "stage/stage.h"

class CastBars {
public:
    CastBars(Combat& fight, Stage& stage);
    CastBars(CastBars const&) = delete;

    void show(Box& arena, std::string const& healer_name);
    bool tells_of_enemy() const;                // what it casts, or how that ended
    double told_at() const { return told_at_; } // by the stage's time: when that last changed

private:
    void listen();
    void tell(Words outcome, Paint ink);
    void show_own(Box& arena, std::string const& healer_name);
    void show_enemy(Box& arena);

    Combat& fight_;
    Stage& stage_;
    Words outcome_; // empty: none is told
    Paint outcome_ink_{};
    double told_at_ = -1;
    Timer timer_;
    std::vector<Connection> connections_;
};
