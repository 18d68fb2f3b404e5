// The three files of saved games. One that a newer game has written is neither loaded nor overwritten, and a
// damaged one is set aside before anything takes its place.
#pragma once

#include "base/json.h"
#include "data/ids.h"
#include "foundations/user_files.h"

#include <array>
#include <string>
#include <vector>

inline constexpr int SAVE_SLOTS = 3; // 1 to 3
inline constexpr int SAVE_VERSION = 2;

struct SlotContent {
    enum class State { missing, good, unreadable, too_new };

    State state = State::missing;
    Json record;        // of a good one, in this game's version
    std::string text{}; // of the file, whatever it is
    std::string hash{}; // of the text: it changes with it
};

// What the title screen's card shows of a game.
struct SaveCardInfo {
    SlotContent::State state{};
    std::string summary{};  // one line; empty without a game that reads
    ClassId healer_class{}; // none: the slot has no game that reads
    double saved_at = 0;
    int trial_wave = 0;      // of a waiting attempt at the weekly challenge
    std::string_view skin{}; // pictures of the class skin, when it is worn
    std::string_view look{}; // what the healer wears: the skin, or an outfit
};

class SaveSlots {
public:
    explicit SaveSlots(UserFiles const& files) : files_{files} {}

    bool has_save(int slot) const; // a lost file is recovered
    std::vector<int> used_slots() const;
    SlotContent const& read_save(int slot) const; // remembered until the file changes
    bool write_save(int slot, std::string_view record);
    void delete_save(int slot);

    bool save_too_new(int slot) const { return read_save(slot).state == SlotContent::State::too_new; }
    bool save_unreadable(int slot) const { return read_save(slot).state == SlotContent::State::unreadable; }
    std::string save_summary(int slot) const; // one line; empty without a game
    SaveCardInfo save_card_info(int slot) const;

private:
    struct Remembered {
        std::string stamp; // time and size of the file
        SlotContent content;
    };

    UserFiles const& files_;
    mutable std::array<Remembered, SAVE_SLOTS> read_;
};

std::string slot_file(int slot); // save.json, save_2.json, save_3.json
std::string summary_of_save(Json const& record);

// Saves carry their form, and the version of the game that wrote them. None is newer than a game without a version.
int save_version_of(Json const& record);
bool save_from_newer_game(Json const& record, std::string_view running_version);
int compare_versions(std::string_view one, std::string_view other); // above 0: the first is newer
Json migrate_save(Json record);

int compare_progress(Json const& one, Json const& other); // above 0: the first is further
