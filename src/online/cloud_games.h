// The saved games of an account and how they come here: what is plainly newer by itself, the rest as the player says.
// What comes first leaves a copy of what it replaces.
#pragma once

#include "online/cloud_account.h"
#include "online/save_copies.h"

#include <map>

struct OnlineCopy {
    int revision = 0;
    std::string text; // as the other device wrote it
    Json record;
    double saved_at = 0; // by the website's clock
    bool restored = false;
    bool own = false; // this device has sent it, perhaps without hearing the answer
};

// What an account holds, by slot.
struct OnlineBackup {
    Answer::Kind answer = Answer::Kind::ok; // refused: there is no such account
    std::map<int, OnlineCopy> slots{};
    std::vector<int> too_new{}; // for this game
};

class CloudGames {
public:
    CloudGames(
        CloudAccount& account, Player& player, UserFiles const& files, DeviceClock const& device = DEVICE_CLOCK);

    using Fetched = std::function<void(OnlineBackup const&)>;
    void fetch(Connection& line, std::string const& code, Fetched done); // `line` is used as by `ask`

    struct Arrival {
        OnlineBackup taken{};             // is plainly newer there
        std::vector<int> written{};       // slots that took it: a full disk refuses
        std::map<int, OnlineCopy> asks{}; // the player decides: nothing of these slots goes up until she has answered
    };
    Arrival take_newer(OnlineBackup const& found); // of this device's account; it goes on here
    std::vector<int> apply(std::string const& code, OnlineBackup const& backup); // slots that were written
    void keep_local(int slot, OnlineCopy const& online);

    bool replaces(int slot, OnlineBackup const& backup) const; // this device's game went as far, or no other is there
    void note_erased(int slot);                                // the online copy must not come back by itself

    SaveCopies const copies;
    void keep_before_update();
    bool restore(SaveCopy const& copy);

private:
    enum class Choice { skip, take, ask };

    void learn(OnlineBackup const& backup);
    bool erased_since(int slot, OnlineCopy const& online) const;
    Choice choice(int slot, OnlineCopy const& online) const;
    void release(int slot); // ends the running game, if it is that one

    CloudAccount& account_;
    CloudState& state_;
    Player& player_;
};
