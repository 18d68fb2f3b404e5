// The calendar of seven gifts, one a day.
#pragma once

#include "data/gear.h"
#include "data/login.h"
#include "player/topic.h"

struct LoginCalendar {
    int day = 0;      // the next gift
    int cycle = 0;    // full weeks of gifts
    std::string last; // date of the last one
    int total = 0;

    void fields(Fields& f);
};

struct LoginKept {
    static constexpr Life LIFE = Life::kept;
    LoginCalendar login_calendar;

    void fields(Fields& f) { f("login_calendar", login_calendar); }
};

struct LoginNow {
    static constexpr Life LIFE = Life::kept;
    std::string login_prompted; // date on which it was last offered
};

struct LoginGift {
    std::string text; // empty: refused
    GearItem item{};  // uid 0: no weapon
};

class Login : public Topic<LoginKept, LoginNow> {
public:
    using Topic::Topic;

    bool login_claimable() const;            // once a day of the website
    Reward login_reward(int day = -1) const; // -1: the next one
    std::string login_reward_text(int day = -1) const;
    std::string login_tile_text(int day) const; // short
    LoginGift claim_login();
    void mark_login_prompted();
};
