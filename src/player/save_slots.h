// The three files of saved games. One that a newer game has written is neither loaded nor overwritten, and a
// damaged one is set aside before anything takes its place.
#pragma once

#include "player/topic.h"

#include <filesystem>

inline constexpr int SAVE_SLOTS = 3;
inline constexpr int SAVE_VERSION = 2;

struct SlotContent {
    enum class State { missing, good, unreadable, too_new };

    State state = State::missing;
    Json record;
};

// What the title screen's card shows of a game.
struct SaveCardInfo {
    ClassId healer_class{}; // none: the slot is free
    double saved_at = 0;
    int trial_wave = 0; // of a waiting attempt at the weekly challenge
    bool skin = false;
    int look = 0;
};

class SaveSlots {
public:
    explicit SaveSlots(std::filesystem::path folder) : folder_{std::move(folder)} {}

    std::filesystem::path slot_path(int slot) const; // save.json, save_2.json, save_3.json
    bool has_save(int slot) const;                   // recovers a lost file
    std::vector<int> used_slots() const;
    SlotContent const& read_save(int slot) const; // remembered until the file changes
    bool save_too_new(int slot) const { return read_save(slot).state == SlotContent::State::too_new; }
    bool save_unreadable(int slot) const { return read_save(slot).state == SlotContent::State::unreadable; }
    bool write_save(int slot, std::string_view record);
    void delete_save(int slot); // the copies first, else they would bring it back

    std::string save_summary(int slot) const; // one line
    SaveCardInfo save_card_info(int slot) const;

private:
    struct Read {
        std::filesystem::file_time_type time{};
        std::uintmax_t size = 0;
        SlotContent content;
    };

    std::filesystem::path folder_;
    mutable std::array<Read, SAVE_SLOTS> read_;
};

std::string summary_of_save(Json const& record);
int save_version_of(Json const& record); // 1 when it says none
bool save_from_newer_game(Json const& record);
Json migrate_save(Json record, int from_version);
std::array<int, 3> progress_of_save(Json const& record);  // ascensions, waves, waves cleared
int compare_progress(Json const& one, Json const& other); // above 0: the first is further
std::string_view running_game_version();                  // empty: unset
int compare_versions(std::string_view one, std::string_view other);
