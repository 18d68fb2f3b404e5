// Reminders for players who are away. What a phone offers for it stands behind `NoticeBoard`; where there is none,
// nobody is asked and nothing is planned.
#pragma once

#include "base/device_clock.h"
#include "base/signal.h"
#include "online/reminder_plan.h"

class Player;

class NoticeBoard { // what a phone offers
public:
    virtual ~NoticeBoard() = default;

    virtual bool permitted() const = 0;
    virtual void ask_permission(std::function<void(bool granted)> answer) = 0; // never within this call
    virtual bool schedule(int id, Reminder const& reminder, double seconds) = 0;
    virtual void cancel(int id) = 0;
    virtual void open_settings() = 0;
};

class Reminders {
public:
    explicit Reminders(Player& player, DeviceClock const& device = DEVICE_CLOCK) : player_{player}, device_{device} {}
    void use(NoticeBoard* board); // none: not here

    bool supported() const { return board_; }
    bool enabled() const; // the player wants them, and the system lets them through

    enum class Why { granted, denied, settings, toggle, system };
    Signal<bool, Why> changed;
    Signal<> blocked; // the system asks no more: its own settings can

    void enable();
    void disable();
    void open_settings();

    bool should_ask_at_launch() const;
    bool should_offer() const;
    void accept_offer(); // the question at launch needs no other word
    void postpone_offer();

    void pause(); // the player leaves: what is planned now comes while she is away
    void resume();
    bool send_samples(); // of each kind, within minutes, to look at them. False: not now

private:
    void count_offer();
    void hear(bool granted);
    void forgive_refusals();
    void turn(bool on, Why why);
    void cancel_plan();
    void cancel_all(); // samples, too

    Player& player_;
    DeviceClock const& device_;
    NoticeBoard* board_ = nullptr;
    bool permitted_ = false; // when it was last looked at
    bool asks_ = false;
    bool in_settings_ = false;
};
