// What this device knows of its saves on the website: the account, and of each slot which online copy its own goes on
// from. The file holds the account's code: nothing logs it.
#pragma once

#include "base/fields.h"
#include "foundations/user_files.h"
#include "player/save_slots.h"

struct CloudSlot {
    int revision = 0;             // names the online copy that this device's goes on from; 0: none
    std::string hash;             // of the text that both had last; empty: unknown
    bool conflict = false;        // the online copy went further: the player decides before anything is sent
    double other_saved_at = 0;    // when the copy that went further was saved
    double erased_at = 0;         // when the player erased it here; 0: never
    bool newer_elsewhere = false; // the online copy needs a newer game
    int restored = 0;             // revision that the team put back, until the player has chosen

    // Not in the file
    bool held = false;   // nothing goes up until the player has said which game stays
    bool anyway = false; // it goes up next, whatever is there

    void fields(Fields& f);
};

struct CloudState {
    bool enabled = true;
    std::string code; // empty: there is no account yet
    std::array<CloudSlot, SAVE_SLOTS> slots;
    double last_sent_at = 0;
    std::string device;
    bool replaced = false;      // another device has the account: this one sends nothing
    bool claim_pending = false; // this one wants it, and the website has not heard yet
    std::string backed_up_version;
    bool code_letter_sent = false;
    bool google_linked = false;

    CloudSlot& slot(int number) { return slots[static_cast<std::size_t>(number - 1)]; }
    CloudSlot const& slot(int number) const { return slots[static_cast<std::size_t>(number - 1)]; }

    void fields(Fields& f);
    bool save(UserFiles const& files); // now
};

CloudState load_cloud_state(UserFiles const& files); // with a new device id when there was none
