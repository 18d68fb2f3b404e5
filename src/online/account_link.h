// The account that a player has elsewhere: signing in with it brings her saved games back without their code. The
// system tells who she is, the website which games are hers.
#pragma once

#include "online/cloud_save.h"

class AccountLink {
public:
    explicit AccountLink(CloudSave& cloud);
    void use(SignIn* system); // none: not here

    bool offered() const { return system_; }
    bool is_busy() const { return cloud_.is_linking(); }

    void sign_in();      // `answered` tells whether that account holds games
    void link();         // the games of this device to it. Without any online it signs in
    void link_instead(); // of the account that they are linked to
    void unlink();

    // The title shows the games of the account that was found, when the player comes there.
    void show_on_title() { shows_on_title_ = true; }
    bool sign_in_again(); // false: nobody wanted that

    Signal<SignInAnswer const&> answered;

private:
    void ask_token(std::function<void()> then);
    void hear(SignInAnswer const& answer);

    CloudSave& cloud_;
    SignIn* system_ = nullptr;
    std::string token_; // until the player has answered what it led to
    bool asks_ = false;
    bool shows_on_title_ = false;
    Connection ear_;
};
