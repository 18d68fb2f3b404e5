// Raids: a guild's four fighters, up to four healers, one colossus. The duo uses the same fighters under other names.
#pragma once

#include "base/list.h"
#include "data/enemies.h"

struct Fighter {
    FighterId id{};
    Text name{};
    Text title{};
    double hp = 0; // at level 1
    double dps = 0;
    double armor = 0;
    PartyRow row{};
    FighterTrait trait{};
    std::string_view folder{}; // of his pictures
    Text desc{};
};

std::span<Fighter const> guild_fighters(); // as a guild chooses among them
std::span<Fighter const> duo_fighters();
Fighter const& fighter_def(FighterId id); // the rampart for `none`

struct FighterStats {
    double hp = 0;
    double dps = 0;
    double armor = 0;
};
FighterStats guild_fighter_stats(FighterId id, int level);

// Damage that a fighter really does for each point of his listed one, over the time that a raid monster lasts.
double guild_fighter_worth(FighterTrait trait);

inline constexpr double GUILD_FIGHTER_LEVEL_HP = 0.06; // of the value at level 1
inline constexpr double GUILD_FIGHTER_LEVEL_DPS = 0.06;
inline constexpr double GUILD_FIGHTER_LEVEL_ARMOR = 0.003;
inline constexpr int GUILD_FIGHTER_LEVEL_MAX = 10000; // whatever a ticket says

// What the traits do
inline constexpr double GUILD_TAUNT_SHARE = 0.85;  // of the blows
inline constexpr double GUILD_BANNER_SPARE = 0.12; // of everybody else's damage, however many banners stand
inline constexpr double GUILD_DUELIST_CRIT = 0.25;
inline constexpr double GUILD_DUELIST_MULT = 2;
inline constexpr double GUILD_CROSSBOW_INTERRUPT = 0.1;
inline constexpr double GUILD_BURN_RATIO = 0.15; // of a blow, spread over GUILD_BURN_SECONDS
inline constexpr double GUILD_BURN_SECONDS = 6;
inline constexpr double GUILD_BURN_CAP = 3;     // of the fighter's own damage per second
inline constexpr double GUILD_EXECUTE_MULT = 2; // on an enemy at half its health or less

// The healers
inline constexpr int RAID_SPELL_PICKS = 6;
inline constexpr int RAID_SPELL_SLOTS[] = {6, 5, 4, 3}; // spells of each, by the number of healers
inline constexpr int RAID_HEALERS = std::size(RAID_SPELL_SLOTS);
inline constexpr int RAID_HEALER_LEVEL_BONUS = 15; // above the team
inline constexpr int RAID_FIGHTERS = 4;
inline constexpr int MAX_FIGHTER_SLOT = 15; // his number in the guild
inline constexpr int RAID_PROTOCOL = 3;     // 3 and more read compressed frames
inline constexpr int RAID_PROTOCOL_MIN = 2;

constexpr int raid_spell_slots(int players)
{
    return RAID_SPELL_SLOTS[std::clamp(players, 1, RAID_HEALERS) - 1];
}
static_assert(raid_spell_slots(0) == 6 && raid_spell_slots(9) == 3);

int raid_team_level(std::span<int const> fighter_levels); // their mean
constexpr int raid_healer_level(int team_level)
{
    return std::max(1, std::min(team_level, GUILD_FIGHTER_LEVEL_MAX) + RAID_HEALER_LEVEL_BONUS);
}

using SpellPicks = List<SpellId, RAID_SPELL_PICKS>;
SpellPicks raid_suggested_spells(ClassId healer_class); // most useful first

// The colossus
Enemy const& raid_monster();
inline constexpr double RAID_SECONDS = 180;
inline constexpr double RAID_MONSTER_SECONDS = 140;  // his health: that much of the party's damage
inline constexpr double RAID_KILL_SECONDS = 72;      // in which he would fell a party without heals
inline constexpr double RAID_HEALER_DPS_BONUS = 0.7; // for each healer beyond the first
inline constexpr double RAID_CLIMB_HP = 0.04;        // for each level above the team
inline constexpr double RAID_CLIMB_DPS = 0.08;

// The brand lies on a healer whom only another can heal.
inline constexpr double RAID_BRAND_FIRST = 20;
inline constexpr double RAID_BRAND_INTERVAL = 25;
inline constexpr double RAID_BRAND_SECONDS = 8;
inline constexpr double RAID_BRAND_RATIO_PER_SECOND = 0.06;

// The sweep strikes the fighter with the least health.
inline constexpr double RAID_SWEEP_FIRST = 12;
inline constexpr double RAID_SWEEP_INTERVAL = 18;
inline constexpr double RAID_SWEEP_WINDUP = 2.5;
inline constexpr double RAID_SWEEP_RATIO = 0.45;
