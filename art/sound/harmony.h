// Scales and chords: what the signs of a score mean as pitches, and which notes of a chord lie near others.
// A pitch counts half steps, 60 being the middle C; a pitch class forgets its octave.
#pragma once

#include "sound/score.h"

#include <algorithm>
#include <string>
#include <vector>

namespace art::sound {

// Degree 0 = tonic.
inline int degree_pitch(Track const& t, int degree)
{
    auto& scale = MODES.at(t.mode);
    int d = ((degree % 7) + 7) % 7;
    return t.tonic + scale[d] + 12 * ((degree - d) / 7);
}

bool in_scale(Track const& t, int pitch);

struct Chord { // in pitch classes
    double at = 0, length = 0;
    int root = 0, bass = 0;
    std::vector<int> tones;
    std::string name;
};

// Bars by |, chords share their bar, "." lengthens.
std::vector<Chord> read_chords(Track const& t, std::string const& text);

Chord const& chord_at(std::vector<Chord> const& chords, double at);

inline bool in_chord(Chord const& c, int pitch)
{
    return std::find(c.tones.begin(), c.tones.end(), pitch % 12) != c.tones.end();
}

int fit_above(int pitch_class, int from);

// The chord notes upward; a major seventh stays to held chords, it would ring against the root.
int ladder_up(Chord const& c, int from, int steps);

// Three or four chord notes near the last ones, below the tune.
std::vector<int> voicing(Chord const& c, int from, int ceiling, std::vector<int> const& last);

} // namespace art::sound
