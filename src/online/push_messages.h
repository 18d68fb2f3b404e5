// Messages that the website sends to a player's phone while she is away. It knows the phone as long as she wants
// reminders and has a name. What a phone offers for it stands behind `PushSystem`; where there is none, nothing is
// registered.
#pragma once

#include "online/ask.h"

class Player;

struct PushProject { // by which a phone's system knows the sender: settings of the build
    std::string api_key{};
    std::string app_id{};
    std::string project_id{};
    std::string sender_id{};

    bool complete() const;
};

class PushSystem {
public:
    virtual ~PushSystem() = default;

    virtual bool start(PushProject const& project, std::string const& channel) = 0; // false: not now
    // The token names this phone. Empty: there is none, for the reason beside it. Never within this call.
    virtual void ask_token(std::function<void(std::string token, std::string_view why)> answer) = 0;
    virtual void delete_token() = 0;
};

class PushMessages {
public:
    PushMessages(Website& site, Player const& player) : site_{site}, player_{player} {}
    void use(PushSystem* system, PushProject project); // none, or an incomplete project: not here

    void refresh(); // what the player wants may have changed

private:
    bool wanted() const;
    void enrol(std::string const& token);
    void withdraw();

    Website& site_;
    Player const& player_;
    PushSystem* system_ = nullptr;
    PushProject project_;
    bool started_ = false;
    std::string token_; // the website knows it
    Connection enrolling_;
    Connection farewell_;
};
