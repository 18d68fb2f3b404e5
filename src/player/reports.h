// What leaves a state for others: the boards, the reminders, a raid.
#pragma once

#include "foundations/server_clock.h"
#include "player/achievements.h"
#include "player/profile.h"

class GameState;

struct ProfileBuild {
    struct Weapon {
        HeroId hero{};
        WeaponType type{};
        int rank = 0; // its rarity
        int stars = 0;
    };

    SpecId spec{};
    std::vector<TalentId> talents;
    std::vector<RelicId> relics;
    std::vector<HeroId> party;
    std::vector<Weapon> weapons;

    void fields(Fields& f);
};

// Always the main game's, also during the weekly challenge.
struct ProgressEntry {
    ClassId healer_class{};
    int healer_level = 1;
    int ascensions = 0;
    int waves = 0;
    int best_wave = 0;
    int wave = 0;
    ProfileBuild profile;
    AchievementId title{};
    ProfileStats stats;

    void fields(Fields& f);
};

enum class TrialLeft { nothing, unplayed, paused };

// What the reminders are planned from.
struct NotifySnapshot {
    bool side_run = false;
    bool tutorial_done = false;
    bool offline_gains = false;
    int offline_cap_seconds = 0;
    int best_wave_ever = 1;
    int season_claimable = 0;
    int login_day = 1;
    int login_days = 7;
    int dungeon_keys = 0;
    TrialLeft trial_left{};
    std::string trial_rule;
    int guild_raid = 0; // to remind of; 0: none
};

ProgressEntry progress_entry(GameState const& state);
ProfileBuild profile_build(GameState const& state);
NotifySnapshot notify_snapshot(GameState const& state, Profile const& profile);
std::string server_date(ServerClock const& clock); // "2026-03-09", UTC
int daily_seconds_left(ServerClock const& clock);
