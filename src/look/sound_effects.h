// The short sounds of the game. Each plays its recording; most also have a small sound that is worked out from a
// table, so the game is never mute for want of files.
#pragma once

#include "look/sound_ids.h"
#include "stage/sound.h"

class Random;

// Played one after the other; the frequencies of one step sound together.
struct SoundStep {
    std::array<float, 4> hertz{}; // 0: none
    float seconds = 0;
    float decay = 0; // a second
    float noise = 0;
};

Samples synthesize(std::span<SoundStep const> steps, float volume, Random& random); // 22050 a second

// False: a browser still fetches the recordings, and until they are here all sounds are worked out.
bool learn_sounds(Sounds& sounds, std::string const& art, Random& random);
