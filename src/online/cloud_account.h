// The account under which the website keeps the saved games. Its code is its only key, and one device at a time has
// it and may send.
#pragma once

#include "online/ask.h"
#include "online/cloud_state.h"

class Player;

class CloudAccount {
public:
    CloudAccount(Website& site, Player& player, UserFiles const& files, DeviceClock const& device = DEVICE_CLOCK);

    CloudState const& state() const { return state_; }
    CloudState& edit() { return state_; } // then `save` it
    void save() { state_.save(files_); }
    double now() const; // this device's clock, in whole seconds

    // What was asked under one account is not heard under the next: no late answer touches that. When the website no
    // longer knows the account, it is forgotten before the answer is heard.
    struct Questions {
        Connection upload;
        Connection claim;
        Connection check;
        Connection link;
    } asked;
    void ask(Connection& line, SiteRequest request, std::string const& code, Hear hear);
    bool is_busy() const { return asked.upload || asked.claim || farewell_; }

    void use(std::string const& code); // this device keeps its games there now
    void forget();
    void erase();            // takes its games off the website; `erased` answers
    void note_code_letter(); // the player is told her code once

    void claim(); // this device wants to have it; `claimed` answers
    void check(); // asks whether this device still has it
    void lose();  // another device has it now

    Signal<> replaced_elsewhere; // another device has taken it over
    Signal<Answer const&> claimed;
    Signal<bool> erased;

private:
    void send(Connection& line, SiteRequest const& request, Hear const& hear, bool again);
    bool learn_time(HttpReply const& reply, std::int64_t asked_at);

    Website& site_;
    Player& player_;
    UserFiles const& files_;
    DeviceClock const& device_;
    CloudState state_;
    Connection farewell_;
};
