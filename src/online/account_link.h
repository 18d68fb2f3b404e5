// The account that a player has elsewhere: signing in with it brings her saved games back without their code. The
// system tells who she is, the website which games are hers.
#pragma once

#include "online/cloud_games.h"
#include "online/sign_in.h"

enum class SignInAct : std::uint8_t { sign_in, link, unlink };

struct SignInAnswer {
    SignInAct act{};
    SignInTrouble trouble{};
    std::string code{};   // names the games that signing in has found
    bool adopted = false; // this device keeps its games there now. Else the player is asked about `backup`
    OnlineBackup backup{};
};

class AccountLink {
public:
    AccountLink(CloudAccount& account, CloudGames& games) : account_{account}, games_{games} {}
    void use(SignIn* system); // none: not here

    bool offered() const { return system_; }
    bool is_busy() const { return account_.asked.link != nullptr; }

    void sign_in();      // `answered` tells whether that account holds games
    void link();         // ties this device's games to it, or signs in when none are online
    void link_instead(); // takes the place of the account that has them now
    void unlink();

    // The title shows the games of the account that was found, when the player comes there.
    void show_on_title() { shows_on_title_ = true; }
    bool sign_in_again(); // false: no account waits to be shown

    Signal<SignInAnswer const&> answered;

private:
    void ask_token(std::function<void()> then);
    void ask_whose_games();
    void look_into(std::string const& code);
    void adopt(std::string const& code);
    void tie(bool instead);
    void ask(SiteRequest request, SignInAct act);
    void tell(SignInAnswer const& answer);

    CloudAccount& account_;
    CloudGames& games_;
    SignIn* system_ = nullptr;
    std::string token_; // kept until the player has answered what it led to
    bool asks_ = false;
    bool shows_on_title_ = false;
};
