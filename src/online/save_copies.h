// Copies of saved games on this device. The game keeps one before it writes another over a slot, and when it was
// updated.
#pragma once

#include "base/device_clock.h"
#include "player/save_slots.h"

struct SaveCopy {
    std::string file;
    int slot = 0;
    double at = 0; // when it was kept
};

class SaveCopies {
public:
    SaveCopies(UserFiles const& files, SaveSlots const& slots, DeviceClock const& device)
        : files_{files}, slots_{slots}, device_{device}
    {}

    // False: the slot's game is in no copy, since the disk refuses it. Then nothing may take its place.
    bool keep(int slot) const;
    std::vector<SaveCopy> all() const; // of those that read, the newest first
    std::string text(SaveCopy const& copy) const;

private:
    std::vector<SaveCopy> found() const; // the oldest first

    UserFiles const& files_;
    SaveSlots const& slots_;
    DeviceClock const& device_;
};
