// One piece of music at a time, which follows the game: each zone has its own, boss waves, side runs and the title
// have theirs. The player can pin one or shuffle them all. Every request is a goal: said again, nothing happens.
#pragma once

#include "base/signal.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

class Random;
class Sounds;

struct MusicTrack {
    std::string_view id; // also its file
    std::string_view title;
};
std::span<MusicTrack const> music_tracks();

// Where the party fights, or the card run that lies over it.
struct MusicScene {
    int wave = 1; // in the dungeon, its floor
    bool dungeon = false;
    bool challenge = false;
    bool boss = false; // also where waves have none
    int deck_act = 0;  // of the card run; 0: none shows
};

class Music {
public:
    static constexpr std::string_view SHUFFLE = "shuffle"; // pinned instead of a track

    Music(Sounds& sounds, std::string art, Random& random);

    void play(std::string_view track); // "": silence
    void try_again();                  // in a browser, what plays may have to be fetched first
    void play_wave(MusicScene const& scene);

    // What the player set; whoever keeps the settings says it at the start and after each change
    void set_enabled(bool on);
    void set_pinned(std::string track) { pinned_ = std::move(track); } // "": follow the game
    bool shuffling() const { return pinned_ == SHUFFLE; }
    void shuffle_next();

    std::string_view current() const { return current_; }
    bool has(std::string_view track) const; // among the files
    std::vector<std::string_view> shuffle_tracks() const;

private:
    void load();
    bool play_chosen();
    std::string_view wave_track(MusicScene const& scene) const;
    std::string_view deck_track(bool boss, int act) const;
    std::string file_of(std::string_view track) const;

    Sounds& sounds_;
    std::string art_;
    Random& random_;
    std::string pinned_;
    std::string current_;
    bool enabled_ = true;
    Connection ended_;
};
