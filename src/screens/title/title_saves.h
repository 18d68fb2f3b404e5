// How saved games come back on the title screen: from the player's own account by themselves, from any other by its
// code, and from the copies that this device keeps.
#pragma once

#include "online/cloud_games.h"
#include "stage/stage.h"

class Dialogs;
class Sounds;
struct Online;
struct SignInAnswer;

class TitleSaves {
public:
    struct Parts {
        Online& online;
        Stage& stage;
        Dialogs& dialogs;
        Sounds& sounds;
    };
    explicit TitleSaves(Parts parts); // looks online at once
    TitleSaves(TitleSaves const&) = delete;

    bool is_looking() const { return looks_; } // for a few seconds: no game can be played meanwhile
    void leave();                              // a game is opened: what comes late must not replace it

    void slot_line(Box& card, int slot) const; // what the player must know of it
    void news(Box& panel);                     // below the slots
    void way_back(Box& buttons);               // for games that are no longer on this device
    void show_copies();

private:
    struct KeptCopy {
        SaveCopy copy;
        std::string summary;
    };

    void look();
    bool take(OnlineBackup const& found); // false: everything is as new here
    void tell_brought(OnlineBackup const& copies, std::vector<int> const& written);
    std::string names_of(std::vector<int> const& slots) const;
    std::string trouble(OnlineBackup const& copies, std::vector<int> const& written) const; // empty: all came
    void ask_next_version();
    void look_again();
    bool has_failed(OnlineBackup const& found) const;
    void forget_account();

    void ask_code();
    void code_sheet(Box& card);
    void paste();
    void search();
    void hear_search(std::string const& code, OnlineBackup const& found);
    void hear_account(SignInAnswer const& answer);
    void offer(std::string const& code, OnlineBackup const& found, std::string const& games);
    std::string slot_texts(OnlineBackup const& found) const;
    std::string text_here(int slot) const;
    void copies_sheet(Box& card, Action const& close);
    void ask_to_restore(KeptCopy const& kept);
    void put_back(SaveCopy const& copy);

    Parts parts_;
    CloudGames& games_;
    bool looks_ = false;
    bool offers_retry_ = false;
    bool is_retrying_ = false;
    std::string note_;
    std::map<int, OnlineCopy> versions_; // by slot; the player is asked about each
    Connection question_;
    Timer patience_;

    std::string typed_;
    Words message_;
    Connection search_;
    Action close_sheet_; // of the code
    Connection account_ear_;
    std::vector<KeptCopy> copies_;
};
