/*
 * Condenses the live game state into two outgoing records: a progress entry with build and
 * statistics for the boards, and a snapshot of flags and counts from which reminders are planned.
 * Both are built from const references, so nothing in the game changes. progress_entry puts
 * together the results of profile_build and profile_stats, while notify_snapshot leans on the
 * small helpers for the weekly trial, the guild raid and the season track. The fields methods fix
 * the keys under which the first record travels.
 */
#include "player/reports.h"

#include "data/device.h"
#include "data/login.h"
#include "player/game_state.h"

namespace {

constexpr int MOST_TALENTS = 80; // that the website takes

TrialLeft trial_left(GameState const& state)
{
    // These two tests come first, so even a paused attempt gives no reminder while a dungeon is
    // active or the best wave is under the threshold.
    if (state.waves->best_wave_ever < NOTIFY_CHALLENGE_MIN_BEST_WAVE || state.dungeon.dungeon_active())
        return TrialLeft::nothing;
    if (state.trial.trial_running() || state.trial.trial_waits())
        return TrialLeft::paused;
    ChallengeRecord const& record = state.trial->challenge;
    // A record left from an earlier week counts as unplayed, and so does one of this week whose
    // best is still 0.
    bool const played = record.week == current_week_number(state.clock) && record.best > 0;
    return played ? TrialLeft::nothing : TrialLeft::unplayed;
}

// A raid of the guild that has not begun and that the player was not reminded of.
int guild_raid_to_remind(ProfileData const& profile)
{
    PlayerId player_id;
    int id = 0;
    bool started = false;
    bool over = false;
    // What the cache lacks keeps its default, so a guild without a raid leaves id at 0, which the
    // test below takes as no raid.
    Fields cache = Fields::reader(profile.guild_cache);
    cache("player_id", player_id);
    cache.object("state", [&](Fields& guild) {
        guild.object("raid", [&](Fields& raid) {
            raid("id", id);
            raid("started", started);
            Json result;
            raid("result", result);
            // Any entry in the result ends the raid; an absent or empty result leaves it open.
            over = !result.items.empty();
        });
    });
    // The cache must belong to the player of this profile, or one kept from another player would
    // cause a reminder.
    bool const waits = player_id == profile.player_id && !started && !over && id > 0;
    return waits && id != profile.guild_raid_reminded ? id : 0;
}

int season_rewards_waiting(Season const& season)
{
    int waiting = 0;
    // The tracks count separately: with three tiers reached and nothing claimed, this gives 3
    // without the premium track and 6 with it.
    for (int tier = 1; tier <= season.season_tier(); ++tier)
        for (bool premium : {false, true})
            waiting += season.season_claimable(tier, premium) ? 1 : 0;
    return waiting;
}

ProfileStats profile_stats(GameState const& state)
{
    auto const& stats = state.stats.main().stats;
    return {
        .healing = std::round(stats[StatId::healing]),
        .overheal = std::round(stats[StatId::overheal]),
        .casts = stats[StatId::casts],
        .kills = stats[StatId::kills],
        .waves_cleared = stats[StatId::waves_cleared],
        .play_time = std::round(stats[StatId::play_time]),
        .favorite = state.achievements.main().spell_casts.favorite()};
}

} // namespace

void ProfileBuild::Weapon::fields(Fields& f)
{
    f("hero", hero);
    f("type", type);
    f("rank", rank);
    f("stars", stars);
}

void ProfileBuild::fields(Fields& f)
{
    f("spec", spec);
    f("talents", talents);
    f("relics", relics);
    f("party", party);
    f("weapons", weapons);
}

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

void ProgressEntry::fields(Fields& f)
{
    Progress::fields(f);
    f("wave", wave);
    f("profile", profile);
    f("title", title);
    f("stats", stats);
}

ProfileBuild profile_build(GameState const& state)
{
    ProfileBuild build;
    build.spec = state.path.main().specialization;
    // Talents past the limit are left out in list order, so the first ones stay.
    for (TalentId talent : state.talents.main().talents)
        if (build.talents.size() < MOST_TALENTS)
            build.talents.add(talent);
    for (RelicId relic : state.relics.main().relics_equipped.values)
        build.relics.add(relic);

    auto const& gear = state.gear.main();
    for (HeroId hero : state.party.main().party_slots) {
        // A slot whose hero the list does not take is passed over before its weapon is looked up.
        if (!build.party.add(hero))
            continue;
        // Equipment holds only the uid, so the item itself is sought in the inventory; a hero
        // without a match gets no weapon entry.
        auto const worn = std::find_if(gear.inventory.begin(), gear.inventory.end(), [&](GearItem const& item) {
            return item.uid == gear.equipment[hero];
        });
        if (worn != gear.inventory.end())
            build.weapons.push_back({hero, worn->type, worn->rarity, worn->stars});
    }
    return build;
}

ProgressEntry progress_entry(GameState const& state, Profile const& profile)
{
    Progress const reached{
        .name = profile->player_name,
        .class_id = state.healer.main_healer_class(),
        .level = state.healer.main_healer_level(),
        .ascensions = state.ascension.main().ascensions,
        .waves = state.waves.total_waves(),
        .best_wave = state.waves.main_best_wave()};
    // The values go by position and must keep the order of ProgressEntry: the base, then wave,
    // profile, title and stats.
    return {
        reached, state.waves.main_wave(), profile_build(state), state.achievements.main().player_title,
        profile_stats(state)};
}

NotifySnapshot notify_snapshot(GameState const& state, Profile const& profile)
{
    // The login day wraps into 1 to LOGIN_DAYS: a calendar day equal to LOGIN_DAYS gives 1 again.
    // A locked dungeon reports 0 keys.
    return {
        .side_run = state.waves.side_run_active(),
        .tutorial_done = (state.lessons->tutorial_step < 0),
        .offline_gains = (state.waves->best_wave_ever > 1),
        .offline_cap_seconds = static_cast<int>(state.time_away.offline_cap_seconds()),
        .best_wave_ever = state.waves->best_wave_ever,
        .season_claimable = season_rewards_waiting(state.season),
        .login_day = state.login->login_calendar.day % LOGIN_DAYS + 1,
        .dungeon_keys = state.dungeon.dungeon_unlocked() ? state.dungeon.daily_dungeon_keys() : 0,
        .trial_left = trial_left(state),
        .trial_rule = std::string{state.trial.challenge_rule().name.str()},
        .guild_raid = guild_raid_to_remind(*profile)};
}
