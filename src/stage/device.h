// What the machine can do beside showing pictures and playing sounds. What it lacks does nothing. This plain one, for
// tests and pictures without a window, only keeps what was copied.
#pragma once

#include "stage/keys.h"

#include <string>

class Device {
public:
    virtual ~Device() = default;

    virtual bool copy(std::string words) // false: a browser may refuse it
    {
        copied_ = std::move(words);
        return true;
    }
    virtual std::string copied() const { return copied_; }
    virtual std::string letter(Key) const { return {}; }         // that the player's keyboard has at this place
    virtual bool vibrate(int /*milliseconds*/) { return false; } // whether it can
    virtual void keep_awake(bool) {}
    virtual void cap_frames(int /*a_second*/) {}  // 0: as many as the screen shows
    virtual int screen_rate() const { return 0; } // pictures a second; 0: unknown

private:
    std::string copied_;
};
