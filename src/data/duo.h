// The duo: two friends heal the day's four fighters against stages without end; the score is the time held.
#pragma once

#include "data/raid.h"
#include "data/waves.h"

// The rule of the day.
struct DuoRule {
    DuoRuleId id{};
    Text name{};
    Text desc{};
    double echo = 1; // a heal on whom the other healer has just healed
    double mana = 1;
    double crit = 1;
    double group = 1;
    double fighter_hp = 1;
    double ramp = 1; // how fast the enemies grow
    int extra = 0;   // more enemies, but for bosses
    bool brand = false;
    bool preview = true;
};

constexpr bool changes_only_mana(DuoRule const& rule)
{
    return rule.mana != 1 && rule.echo == 1 && rule.crit == 1 && rule.group == 1 && rule.fighter_hp == 1 &&
        rule.ramp == 1 && rule.extra == 0 && !rule.brand && rule.preview;
}

std::span<DuoRule const> duo_rules();
DuoRule const& duo_rule(DuoRuleId id);    // one that changes nothing for `none`
WaveEvent duo_event(DuoRule const& rule); // as the fight takes it

inline constexpr double DUO_MAX_SECONDS = 900;
inline constexpr int DUO_FIGHTER_LEVEL = 10;
inline constexpr int DUO_HEALERS = 2;
inline constexpr double DUO_STAGE_SECONDS = 14; // a stage's health: that much of the party's damage
inline constexpr double DUO_BOSS_SECONDS = 30;
inline constexpr int DUO_BOSS_EVERY = 4;
inline constexpr double DUO_KILL_SECONDS = 45; // in which a stage would fell a party without heals
inline constexpr double DUO_RAMP_PER_SECOND = 0.012;
inline constexpr double DUO_BOSS_REVIVE = 0.5; // after a boss the fallen rise with that much health
inline constexpr double DUO_ECHO_SECONDS = 3;
inline constexpr double DUO_BRAND_INTERVAL = 18;

// What the website gives for it, unless it says otherwise
inline constexpr double DUO_PEARL_SECONDS = 120;
inline constexpr int DUO_PEARLS = 5;
inline constexpr int DUO_LOOTS_PER_DAY = 3;

constexpr bool duo_boss_stage(int stage)
{
    return stage > 0 && stage % DUO_BOSS_EVERY == 0;
}

// Enemies of a stage, from 1 on. Everybody meets the same on the same day.
using DuoStage = List<Enemy const*, 8>;
DuoStage duo_stage(std::string_view day, int stage, int extra = 0);

// Factor on the enemies' blows after that time; on their casts, its root.
constexpr double duo_ramp(double seconds, DuoRule const& rule = {})
{
    return 1 + DUO_RAMP_PER_SECOND * rule.ramp * std::max(0.0, seconds);
}
