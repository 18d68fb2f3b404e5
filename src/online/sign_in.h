// Signing in with an account that the player has elsewhere, as a phone or a browser offers it. Where nothing does, no
// button for it shows.
#pragma once

#include "words/text.h"

#include <functional>
#include <string>

enum class SignInTrouble : std::uint8_t {
    none,
    cancelled, // by the player, who needs no word about it
    no_account,
    invalid_token,
    linked_elsewhere, // that account has other saves
    linked_other,     // these saves have another account
    offline,
    server,
    other,
};
Text sign_in_text(SignInTrouble trouble); // empty: nothing to say

class SignIn {
public:
    virtual ~SignIn() = default;

    // The token tells the website who the player is: nothing logs it. Empty: there is none, for the reason beside it.
    using TokenHeard = std::function<void(std::string token, SignInTrouble trouble)>;
    virtual void ask_token(TokenHeard heard) = 0; // never within this call
    virtual void sign_out() = 0;
};
