// The game on this device: one state, the slot it stands in, the profile. It saves, counts the time away and is told
// when the program is paused and resumed.
#pragma once

#include "player/game_state.h"
#include "player/profile.h"
#include "player/save_slots.h"

class Player {
public:
    Player(std::filesystem::path folder, ServerClock& clock, std::uint64_t seed);

    ServerClock& clock;
    GameState state;
    Profile profile;
    SaveSlots slots;

    bool is_running() const { return slot_ > 0; }
    int save_slot() const { return slot_; } // 0: no game is running

    void frame(double seconds); // counts, saves now and then, asks the clock while time away waits
    void pause();               // also for a page that nobody sees
    void resume();

    void new_game(int slot);
    bool load_game(int slot); // a failed one also ends the running game, so that nothing can be written in its place
    bool save_game();         // now
    void delete_save(int slot);
    void release_party();                         // ends the running game without a word on disk
    void accept_server_time(double unix_seconds); // an answer that came with another request

private:
    int slot_ = 0;
    double autosave_clock_ = 0;
    double ask_clock_ = 0;
};
