// A call that pays the player or counts what she did. It is written down before it goes out, and until its answer was
// credited the same one goes again, with the key by which the website knows it: a connection that breaks costs nobody
// a reward, and none is paid twice. After a week the website has forgotten the key: the same call is a new one then.
#pragma once

#include "online/ask.h"

class Profile;

class Claim {
public:
    struct Paid {
        Answer answer;
        bool late = false; // it answers an earlier call: only what it pays still counts
        std::string body;  // as it was asked
    };
    Claim(Website& site, Profile& profile, SiteCall const& call, Refuses refuses = Refuses::unprocessable)
        : site_{site}, profile_{profile}, call_{call}, refuses_{refuses}
    {}

    bool is_open() const; // a call was never answered
    bool is_out() const { return question_ || paid_; }
    void ask(std::string body = {}); // while a call is open, its key is used again; without a body, all of it
    std::optional<Paid> take();      // gives it once: whoever takes it credits it at once
    void forget();                   // what was asked for counts no more

private:
    Website& site_;
    Profile& profile_;
    SiteCall const& call_;
    Refuses refuses_;
    std::string key_; // names the call that is out
    PlayerId whose_;
    std::optional<Paid> paid_;
    Connection question_;
};
