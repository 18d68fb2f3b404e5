// Letters of the game's team. The website gives each once: what it gave is asked for again until somebody has put it
// into the mailbox.
#pragma once

#include "online/claim.h"
#include "wire/letters.h"

class Letters {
public:
    Letters(Website& site, Profile& profile) : claim_{site, profile, CLAIM_LETTERS} {}

    void ask(bool now = false); // else not more often than every two minutes
    void frame(double seconds) { since_asked_ += seconds; }

    std::vector<TeamLetter> take(); // those that came; whoever takes them keeps them at once

private:
    Claim claim_;
    double since_asked_ = 1e9;
};
