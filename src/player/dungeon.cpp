#include "player/game_state.h"

void DungeonRecord::fields(Fields&) {}

void Dungeon::settle(Fields const*) {}

void Dungeon::each_second() {}

bool Dungeon::refresh_dungeon()
{
    return {};
}

bool Dungeon::dungeon_unlocked() const
{
    return {};
}

int Dungeon::daily_dungeon_keys() const
{
    return {};
}

int Dungeon::dungeon_keys_total() const
{
    return {};
}

int Dungeon::dungeon_keys_left() const
{
    return {};
}

bool Dungeon::grant_dungeon_ad_key()
{
    return {};
}

bool Dungeon::grant_familiar_key()
{
    return {};
}

int Dungeon::dungeon_base_wave() const
{
    return {};
}

int Dungeon::dungeon_floor_level(int) const
{
    return {};
}

bool Dungeon::can_start_dungeon() const
{
    return {};
}

bool Dungeon::start_dungeon()
{
    return {};
}

FloorReward Dungeon::clear_dungeon_floor(int)
{
    return {};
}

SideRunResult Dungeon::end_dungeon()
{
    return {};
}

std::string Dungeon::dungeon_reward_text(FloorReward const&)
{
    return {};
}

std::string Dungeon::dungeon_floor_preview(int) const
{
    return {};
}

bool Dungeon::dungeon_notice() const
{
    return {};
}

void Dungeon::mark_dungeon_seen() {}
