/*
 * Measures achievements against their goals, pays each reward once and opens the titles that go
 * with them; it also counts casts by spell, for the run and for the whole game. Progress is not
 * stored here: it is worked out from the statistics and other parts of the state at each question,
 * and only the claimed ids are kept. The methods that note friends, gifts and raids raise those
 * statistics and announce the change.
 */
#include "player/game_state.h"

#include "data/friends.h"
#include "data/raid.h"

void CastCounts::add(SpellId id, int amount)
{
    // The order list decides which spells are compared and saved; a count without its entry there
    // would be ignored and lost.
    order_.add(id);
    counts_[id] += amount;
}

FavoriteSpell CastCounts::favorite() const
{
    SpellId best = SpellId::none;
    // Only a greater count replaces the best, so a tie stays with the spell cast first: with 5, 7
    // and 7 the second wins.
    for (SpellId id : order_)
        if (counts_[id] > counts_[best])
            best = id;
    return {best, counts_[best]};
}

void CastCounts::fields(Fields& f)
{
    // Reading replaces the old counts instead of adding to them. The names in the save give the
    // order, and those that are no spell are skipped.
    if (f.reading()) {
        *this = {};
        for (std::string_view key : f.names())
            if (SpellId const id = from_text<SpellId>(key); id != SpellId::none)
                order_.add(id);
    }
    for (SpellId id : order_)
        f(to_text(id), counts_[id], at_least(0));
}

void Achievements::settle(Fields const* loaded)
{
    // A save without counts for the run starts them with those of the whole game.
    if (loaded && !loaded->has("run_spell_casts"))
        edit().run_spell_casts = data().spell_casts;
    // Drops a title whose achievement is gone, bears no title or was not claimed.
    if (!title_unlocked(data().player_title))
        edit().player_title = AchievementId::none;
}

double Achievements::achievement_value(Achievement const& achievement) const
{
    // Computed values are read where they are kept; the rest comes from the achievement's own
    // counter. Hours are whole: 7100 seconds give 1.
    switch (achievement.stat.computed) {
    case ComputedStat::best_wave: return state_.waves->best_wave_ever;
    case ComputedStat::ascensions: return state_.ascension->ascensions;
    case ComputedStat::relics: return state_.relics->relics_owned.size();
    case ComputedStat::bestiary_tier2: return state_.bestiary.bestiary_families_at(2);
    case ComputedStat::play_hours: return std::floor(state_.stats[StatId::play_time] / 3600);
    default: return state_.stats[achievement.stat.counter];
    }
}

bool Achievements::achievement_done(Achievement const& achievement) const
{
    return achievement_value(achievement) >= achievement.goal;
}

bool Achievements::has_claimable_achievement() const
{
    auto const all = achievements();
    return std::any_of(all.begin(), all.end(), [&](Achievement const& each) {
        return !achievement_claimed(each.id) && achievement_done(each);
    });
}

AchievementReward Achievements::claim_achievement(AchievementId id)
{
    Achievement const* const achievement = find_achievement(id);
    // Nothing may be claimed during a trial. The id is looked up before its goal is tested, so an
    // unknown one is refused.
    if (state_.trial.trial_running() || !achievement || achievement_claimed(id) || !achievement_done(*achievement))
        return {};
    // Marked before the payment, so that the achievement already counts as claimed when the others
    // hear of the reward.
    edit().achievements_claimed.add(id);
    state_.purse.pay_reward(achievement->reward);
    state_.season.add_achievement_points(id);
    state_.announcer.tell(Change::meta);
    state_.save_soon();
    int const amount = static_cast<int>(achievement->reward.amount);
    return achievement->reward.kind == RewardKind::pearls ? AchievementReward{.pearls = amount}
                                                          : AchievementReward{.shards = amount};
}

bool Achievements::title_unlocked(AchievementId id) const
{
    Achievement const* const achievement = find_achievement(id);
    // A reached goal is not enough: the title opens with the claim.
    return id == AchievementId::none || (achievement && achievement->title && achievement_claimed(id));
}

std::vector<AchievementId> Achievements::titles_unlocked() const
{
    std::vector<AchievementId> titles;
    for (Achievement const& achievement : achievements())
        if (title_unlocked(achievement.id))
            titles.push_back(achievement.id);
    return titles;
}

bool Achievements::set_player_title(AchievementId id)
{
    if (id == data().player_title || !title_unlocked(id))
        return false;
    edit().player_title = id;
    state_.announcer.tell(Change::meta);
    state_.save_soon();
    return true;
}

void Achievements::note_cast(SpellId id)
{
    count().spell_casts.add(id);
    count().run_spell_casts.add(id);
}

FavoriteSpell Achievements::favorite_spell() const
{
    return data().spell_casts.favorite();
}

double Achievements::overheal_share() const
{
    double const wasted = state_.stats[StatId::overheal];
    // Healing and overheal are counted apart, so the whole is their sum: 300 healed and 100 wasted
    // give 0.25. Without any healing the share is 0.
    double const all = state_.stats[StatId::healing] + wasted;
    return all > 0 ? wasted / all : 0;
}

void Achievements::note_friends(int count)
{
    // Only the peak is kept, so losing friends takes no progress away.
    if (count <= state_.stats[StatId::friends_peak])
        return;
    state_.stats.raise(StatId::friends_peak, count);
    state_.announcer.tell(Change::meta);
}

void Achievements::note_gift_sent()
{
    state_.stats.add(StatId::gifts_sent, 1);
    state_.announcer.tell(Change::meta);
    state_.save_soon();
}

int Achievements::claim_friend_gifts(int count)
{
    // A negative count pays nothing rather than taking shards.
    int const shards = std::max(0, count) * FRIEND_GIFT_SHARDS;
    state_.purse.grant_shards(shards);
    return shards;
}

void Achievements::note_raid_won(int fighters_alive)
{
    state_.stats.add(StatId::raids_won, 1);
    // A win with all fighters alive raises both counters.
    if (fighters_alive >= RAID_FIGHTERS)
        state_.stats.add(StatId::raids_flawless, 1);
    state_.announcer.tell(Change::meta);
    state_.save_soon();
}
