// Recordings of short sounds, and music as it streams from its file.
#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

inline constexpr int SOUND_RATE = 44100; // samples a second

using Samples = std::vector<float>; // one channel

Samples read_sound(std::string const& file); // .wav; empty: there is none, or it is damaged, which the log tells
Samples at_sound_rate(Samples const& samples, int rate);

class Track {
public:
    static std::unique_ptr<Track> open(std::string const& file); // .ogg; null as above
    ~Track();

    std::size_t read(std::span<float> out); // left and right in turn; fewer than asked for: it ended
    void begin_again();

private:
    struct Decoder;
    explicit Track(std::unique_ptr<Decoder> decoder);
    std::unique_ptr<Decoder> decoder_;
};
