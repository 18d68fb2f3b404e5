// The two flags at the end of the wave track: stay on a wave, and keep it after a defeat. Whoever keeps falling is
// told of them. While nobody is there to read it, second wind rests at a wall, or the party would win nothing more.
#pragma once

#include "base/signal.h"
#include "words/text.h"

#include <set>
#include <vector>

class WaveTrack;
struct Game;

void wave_flags(WaveTrack& track, Game& game);

class FlagHints {
public:
    explicit FlagHints(Game& game);

    void player_touches(); // whatever it is

private:
    struct Falls { // in a row, on one wave
        int wave = 0;
        int count = 0;
        std::set<int> told; // waves

        void add(int on_wave);
        bool enough(int on_wave); // for a hint, once a wave
    };
    void party_fell();
    void hint_of_falls(int wave);
    void rest_second_wind(int wave);
    void wave_cleared(int wave);
    void hint(Words const& words);

    Game& game_;
    bool counts_ = false; // a fight of the main run; what it was when its wave began
    int best_wave_;
    Falls boss_;
    Falls plain_;
    Falls wall_; // any wave
    bool wind_rests_ = false;
    double touched_; // by the stage's clock
    std::vector<Connection> connections_;
};
