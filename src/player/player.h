// The game on this device: one state, the slot that it stands in, the profile. It saves, and is told when the program
// is paused and resumed.
#pragma once

#include "player/game_state.h"
#include "player/profile.h"
#include "player/save_slots.h"

class Player {
public:
    Player(UserFiles const& files, ServerClock& clock, std::uint64_t seed);

    GameState state;
    Profile profile;
    SaveSlots slots;
    Signal<> clock_wanted; // somebody must ask the website what time it is

    bool is_running() const { return running_; }
    int save_slot() const { return slot_; } // 1 to 3

    void frame(double seconds); // counts, saves now and then, asks for the time until somebody knows it
    void pause();               // also a page that nobody sees
    void resume();

    // A laptop that slept tells nobody. Then the next frame is late, and the absence began with the last one.
    // Somebody may also have set the device's date: the website's time will tell.
    bool has_slept() const;

    void new_game(int slot);
    bool load_game(int slot); // a failed one also ends the running game, so that it cannot land in the wrong file
    bool save_game();         // now; false: nothing runs, or the file stays as it was
    void save();              // the game, then what changed of the profile
    bool disk_refuses() const { return disk_refuses_; } // the last save: what is done now may be lost
    void delete_save(int slot);
    void release_party();                         // ends the running game without a word on disk
    void accept_server_time(double unix_seconds); // an answer that came with another request

private:
    SlotContent const* saved_last() const; // null: there is no game
    std::string record();
    void remember_belongings(GameState const& game);
    void save_profile();

    UserFiles const& files_;
    struct Moment {
        double by_device = 0; // seconds since 1970
        double by_website = 0;
    };

    ServerClock& clock_;
    Moment last_frame_;
    int slot_ = 1;
    bool running_ = false;
    bool disk_refuses_ = false;
    double since_save_ = 0;
    double since_question_ = 0;
};
