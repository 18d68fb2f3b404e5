// The two flags at the end of the wave track: stay on a wave, and keep it after a defeat. Whoever keeps falling is
// told of them.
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

private:
    struct Falls { // in a row, on one wave
        int wave = 0;
        int count = 0;
        std::set<int> told; // waves

        bool enough(int on_wave);
    };
    void party_fell();
    void wave_cleared(int wave);
    void hint(Words const& words);

    Game& game_;
    bool counts_ = false; // a fight of the main run; what it was when its wave began
    int best_wave_;
    Falls boss_;
    Falls plain_;
    std::vector<Connection> connections_;
};
