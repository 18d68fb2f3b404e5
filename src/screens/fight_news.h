// What players are told as waves begin and end: zones, events, how to cast, and the spells that a new level opens.
// Each of these is introduced once in a game, to whoever has not cast it yet.
#pragma once

#include "base/signal.h"
#include "combat/signals.h"
#include "stage/stage.h"

struct Game;
struct Spell;

class FightNews {
public:
    explicit FightNews(Game& game);

private:
    void begin_wave(int wave);
    void enter_zone(int wave);
    void tell_event(WaveEvent const& event);
    void tell_gestures(); // how to cast; once, after the first lesson
    void log_waves();
    void tell_zones();
    void introduce(Spell const& spell);
    void introduce_next(); // of those that a life began with, or that came while nobody watched
    bool fight_is_watched() const;

    Game& game_;
    ZoneId zone_{}; // none: the first one is not announced
    std::vector<Connection> connections_;
    Timer new_level_;
    Timer new_wave_;
};
