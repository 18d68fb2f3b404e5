#include "player/game_state.h"

void CastCounts::add(SpellId, int) {}

SpellId CastCounts::favorite() const
{
    return {};
}

void CastCounts::fields(Fields&) {}

void Achievements::settle(Fields const*) {}

void ProfileStats::fields(Fields& f)
{
    f("healing", healing);
    f("overheal", overheal);
    f("casts", casts);
    f("kills", kills);
    f("waves_cleared", waves_cleared);
    f("play_time", play_time);
    f("favorite_spell", favorite.spell);
    f("favorite_casts", favorite.casts);
}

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
