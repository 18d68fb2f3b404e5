// What leaves a player's state for others: the boards and the reminders.
#pragma once

#include "player/achievements.h"
#include "player/profile.h"
#include "wire/board.h"

// How the main game is played, for the player's page on the website.
struct ProfileBuild {
    struct Weapon {
        HeroId hero{};
        WeaponType type{};
        int rank = 0; // its rarity
        int stars = 0;

        void fields(Fields& f);
    };

    SpecId spec{};
    IdList<TalentId> talents;
    IdList<RelicId> relics;
    IdList<HeroId> party;
    std::vector<Weapon> weapons;

    void fields(Fields& f);
};

struct ProfileStats {
    double healing = 0;
    double overheal = 0;
    double casts = 0;
    double kills = 0;
    double waves_cleared = 0;
    double play_time = 0;
    FavoriteSpell favorite{};

    void fields(Fields& f); // as the website takes them
};

// Always the main game's, also during the weekly challenge.
struct ProgressEntry : Progress {
    int wave = 1;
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
    int season_claimable = 0; // rewards of both tracks
    int login_day = 1;
    int dungeon_keys = 0; // that a day gives
    TrialLeft trial_left{};
    std::string trial_rule;
    int guild_raid = 0; // to remind of; 0: none
};

ProgressEntry progress_entry(GameState const& state, Profile const& profile);
ProfileBuild profile_build(GameState const& state);
NotifySnapshot notify_snapshot(GameState const& state, Profile const& profile);
