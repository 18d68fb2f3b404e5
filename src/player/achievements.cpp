#include "player/game_state.h"

void CastCounts::add(SpellId, int) {}

SpellId CastCounts::favorite() const
{
    return {};
}

void CastCounts::fields(Fields&) {}

void Achievements::settle(Fields const*) {}

double Achievements::achievement_value(Achievement const&) const
{
    return {};
}

bool Achievements::achievement_done(Achievement const&) const
{
    return {};
}

bool Achievements::has_claimable_achievement() const
{
    return {};
}

AchievementReward Achievements::claim_achievement(AchievementId)
{
    return {};
}

bool Achievements::title_unlocked(AchievementId) const
{
    return {};
}

std::vector<AchievementId> Achievements::titles_unlocked() const
{
    return {};
}

bool Achievements::set_player_title(AchievementId)
{
    return {};
}

void Achievements::note_cast(SpellId) {}

FavoriteSpell Achievements::favorite_spell() const
{
    return {};
}

double Achievements::overheal_share() const
{
    return {};
}

ProfileStats Achievements::profile_stats() const
{
    return {};
}

void Achievements::note_gift_sent() {}

void Achievements::note_raid_result(RaidResult const&) {}
