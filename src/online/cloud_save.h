// The saved games, kept on the website too, so that another device can go on with them. What has changed here goes up
// by itself; what comes down first leaves a copy of what it replaces. One device at a time has the account.
//
// Whoever changes the account lets go of all that was asked under the old one: no late answer touches the new one.
#pragma once

#include "online/cloud_state.h"
#include "online/save_copies.h"
#include "online/sign_in.h"
#include "online/website.h"
#include "wire/saves.h"

#include <set>

class Player;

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
    enum class Failure { none, unknown_code, offline, server } failure{};
    std::map<int, OnlineCopy> slots{};
    std::vector<int> too_new{}; // for this game
};

enum class SignInAct : std::uint8_t { sign_in, link, unlink };

// How it went with the account that the player has elsewhere.
struct SignInAnswer {
    SignInAct act{};
    SignInTrouble trouble{};
    std::string code{};   // after signing in: of the games under that account
    bool adopted = false; // this device keeps its games there now. Else the player is asked about those that follow
    OnlineBackup backup{};
};

class CloudSave {
public:
    CloudSave(Website& site, Player& player, UserFiles const& files, DeviceClock const& device = DEVICE_CLOCK);

    void frame(double seconds); // also on the title screen
    void pause();               // after the game was saved
    void resume();

    // To show
    CloudState const& state() const { return state_; }
    std::string status_text() const;
    std::string local_time_text(double unix_seconds) const; // 18:05; of another day with its date
    bool is_sending() const { return work_ || claim_ || farewell_; }
    bool is_claiming() const { return claim_ != nullptr; }

    // What the player wishes
    void set_enabled(bool on);
    void send_anyway(int slot); // over an online copy that went further
    void claim_session();       // this device has the account now; `claimed` answers
    void delete_account();      // `deleted` answers
    void note_erased(int slot); // the online copy must not come back by itself
    void note_code_letter();    // it is told once

    // Bringing games back. `line` is used as by `ask`.
    using Fetched = std::function<void(OnlineBackup const&)>;
    void fetch(Connection& line, std::string code, Fetched done);
    struct Arrival {
        OnlineBackup taken{};             // what is plainly newer there ...
        std::vector<int> written{};       // ... and could be written here
        std::map<int, OnlineCopy> asks{}; // the player decides: nothing of these slots goes up until she has answered
    };
    Arrival take_newer(OnlineBackup const& found);                        // of this device's account; it goes on here
    std::vector<int> apply(std::string code, OnlineBackup const& backup); // slots that were written
    void keep_local(int slot, OnlineCopy const& online);

    // The account that the player has elsewhere. `signed_in` answers
    void sign_in(std::string const& token);
    void link(std::string const& token, bool instead); // of another account
    void unlink();
    bool is_linking() const { return link_ != nullptr; }

    SaveCopies const copies;
    bool restore(SaveCopy const& copy);

    Signal<> replaced_elsewhere;  // another device has taken the account over
    Signal<int> support_restored; // the team put an online copy of this slot back
    Signal<bool> claimed;
    Signal<bool> deleted;
    Signal<SignInAnswer const&> signed_in;

private:
    enum class Trouble { none, offline, server };
    enum class Choice { skip, take, ask };
    struct Upload {
        int slot = 0;
        bool force = false;
        bool settled = false; // it is known to replace what is there
        std::string hash{};
        int claims = 0; // before it went out
    };
    using Done = std::function<void(int status, Json const& body)>; // 0: no answer

    void call(Connection& line, SiteRequest request, std::string const& code, Done done);
    void send(Connection& line, SiteRequest request, Done done, bool again);
    bool learn_time(HttpReply const& reply, std::int64_t asked_at);

    void keep_before_update();
    void sync();
    bool can_send(int slot) const; // there is a game, and no question about it
    int changed_slot() const;      // the first; 0: none
    void create_account();
    void upload(Upload what);
    void settle(Upload const& refused, UploadReply const& why);
    bool replaces(int slot, OnlineBackup const& backup) const;
    void hear(Upload const& sent, int status, UploadReply const& reply);
    void check_session();
    void hear_link(AccountReply const& reply);

    void look_into(std::string const& code);
    void adopt(std::string const& code, bool created);
    void tie(SiteRequest request, SignInAct act);

    void change_account(std::string code); // none of its slots is known there yet
    void mark_replaced();
    void fail(int status);
    void soon(); // what changed goes up with the next frames
    bool erased_since(int slot, OnlineCopy const& online) const;
    void learn_own(OnlineBackup const& backup);
    void note_newer_elsewhere(std::vector<int> const& slots);
    Choice choice(int slot, OnlineCopy const& online) const; // without or with the player
    void release(int slot);                                  // the running game, if it is that one
    void save() { state_.save(files_); }

    Website& site_;
    Player& player_;
    UserFiles const& files_;
    DeviceClock const& device_;
    CloudState state_;
    Trouble trouble_{};
    std::set<int> held_;

    Connection work_; // a new account, or an upload
    Connection claim_;
    Connection check_;
    Connection farewell_;
    Connection link_;
    int claims_ = 0;

    double until_check_;
    double since_upload_;
    double since_session_check_;
};
