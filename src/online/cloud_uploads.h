// Sends the saved games to the website as they change, so that another device can go on with them.
#pragma once

#include "online/cloud_games.h"

struct UploadReply;

class CloudUploads {
public:
    CloudUploads(CloudAccount& account, CloudGames& games, Player& player, UserFiles const& files);

    void frame(double seconds); // the title screen needs it, too
    void pause();               // after the game was saved
    void resume();

    void set_enabled(bool on);
    void send_anyway(int slot); // it replaces an online copy that went further
    void soon();                // what changed goes up with the next frames

    Answer::Kind last_answer() const { return last_answer_; } // ok: nothing is wrong so far

    Signal<int> support_restored; // the team put an online copy of this slot back

private:
    void sync();
    bool can_send(int slot) const; // there is a game, and no question about it
    int changed_slot() const;      // the first; 0: none
    void open_account();
    void upload(int slot, bool settled = false); // settled: it is known to replace what is there
    void settle(int slot, UploadReply const& why);
    void note_taken(int slot, std::string const& hash, UploadReply const& reply);
    void note_conflict(int slot, UploadReply const& reply);
    void fail(Answer::Kind answer);

    CloudAccount& account_;
    CloudState& state_;
    CloudGames& games_;
    Player& player_;
    UserFiles const& files_;
    Answer::Kind last_answer_ = Answer::Kind::ok;
    double until_next_;
    double since_upload_;
    double since_check_;
    Connection ear_;
};
