/*
 * Runs a guild's day: members check in and train a fighter, collect the pot afterwards, and
 * leaders change the fighters' classes. check_in writes a row for the player and day, then
 * note_full_day records the day in full_days once enough have come. From the next day on
 * rewards_of lists the unpaid check-ins, together with the Sundays of weekly goals left over, and
 * claim pays nothing outside that list. Full days are stored, so the bonus does not depend on who
 * is a member when it is claimed.
 */
#include "site/guild_days.h"

#include "base/date.h"
#include "data/raid.h"
#include "data/weeks.h"
#include "site/guild_goals.h"
#include "site/guilds.h"
#include "site/players.h"

#include <cmath>
#include <set>

namespace {

// The order gives the slots 1 to 4. The classes must differ, or has_twins would reject any change
// that leaves the pair in place.
constexpr FighterId FIRST_FIGHTERS[] = {
    FighterId::rempart, FighterId::sentinelle, FighterId::duelliste, FighterId::arbaletrier};

bool was_full(Visit& visit, int guild, std::string const& day)
{
    return visit.data.ask("SELECT 1 FROM full_days WHERE guild = ? AND day = ?", guild, day).next();
}

SiteReply check_in(Visit& visit)
{
    introduce(visit);
    // Slots are handed out from 1, so a request without a slot finds no fighter and is refused
    // below.
    int const slot = read_as<GuildWish>(visit.body).slot.value_or(0);
    std::optional<Membership> const mine = membership(visit);
    if (!mine)
        return refuse();
    // Keeps in step with day_of, which leaves those who joined today out of the number needed.
    if (mine->joined_on == visit.today())
        return refuse("joined_today");
    std::vector<GuildFighter> fighters = fighters_of(visit, mine->guild);
    auto const trained = std::find_if(
        fighters.begin(), fighters.end(), [slot](GuildFighter const& fighter) { return fighter.slot == slot; });
    if (trained == fighters.end())
        return refuse();
    // The key is player and day without the guild, so changing guilds gives no second check-in.
    // The insert comes before the training, so a repeated request trains nobody.
    if (visit.data.change(
            "INSERT OR IGNORE INTO checkins (player, day, guild, slot) VALUES (?, ?, ?, ?)", visit.player,
            visit.today(), mine->guild, slot) == 0)
        return refuse("already");
    // Changes the copy in the vector; the update below is what stores it.
    trained->train();
    visit.data.change(
        "UPDATE fighters SET level = ?, points = ? WHERE guild = ? AND slot = ?", trained->level, trained->points,
        mine->guild, slot);
    // Must follow the insert, so that this check-in is counted.
    note_full_day(visit, mine->guild);
    return guild_state(visit);
}

SiteReply claim(Visit& visit)
{
    GuildPayment paid;
    // Read once, before anything is paid. A day named twice in the request still brings its shards
    // once, because the first pass marks the tiers as claimed and the check-in as paid.
    std::vector<GuildMe::Reward> const due = rewards_of(visit);
    for (std::string const& day : read_as<PotClaim>(visit.body).days) {
        // Also keeps texts that are no due day away from moment_of.
        if (std::none_of(due.begin(), due.end(), [&day](GuildMe::Reward const& each) { return each.day == day; }))
            continue;
        ++paid.days;
        // A Sunday can stand for a weekly goal, a check-in or both, so both are tried; pay_goal
        // gives 0 for other days.
        paid.shards += pay_goal(visit, week_number(moment_of(day + "T00:00:00")), day);
        // The guild comes from the check-in and not from the present membership, so a player who
        // has left is still paid. 0 means that the day was due for its weekly goal alone.
        int const guild = visit.data.number(
            "SELECT guild FROM checkins WHERE player = ? AND day = ? AND NOT paid", visit.player, day);
        if (guild == 0)
            continue;
        visit.data.change("UPDATE checkins SET paid = 1 WHERE player = ? AND day = ?", visit.player, day);
        paid.shards += guild_rules().checkin_shards;
        if (was_full(visit, guild, day))
            paid.shards += guild_rules().full_bonus_shards;
    }
    return tell(paid);
}

bool is_for_hire(FighterId id)
{
    std::span<Fighter const> const all = guild_fighters();
    return std::any_of(all.begin(), all.end(), [id](Fighter const& each) { return each.id == id; });
}

// The set merges equal classes: four slots with three different classes give 3 < 4, so there are
// twins.
bool has_twins(std::map<int, FighterId> const& team)
{
    std::set<FighterId> classes;
    for (auto const& [slot, id] : team)
        classes.insert(id);
    return classes.size() < team.size();
}

// The waiting time is part of the WHERE, so test and change are one statement. changed_at starts
// at 0, which lets a newly hired fighter change at once.
bool change_class(Visit& visit, int guild, int slot, FighterId id) // false: his last change is too fresh
{
    double const since = visit.now - guild_rules().class_change_days * DAY_SECONDS;
    return visit.data.change(
               "UPDATE fighters SET class = ?, changed_at = ? WHERE guild = ? AND slot = ? AND changed_at <= ?", id,
               visit.seconds(), guild, slot, since) > 0;
}

SiteReply change_classes(Visit& visit)
{
    std::optional<Membership> const mine = membership(visit);
    std::map<int, FighterId> const wanted = read_as<GuildOrder>(visit.body).classes;
    if (!mine || !mine->leads() || wanted.empty())
        return refuse();
    std::map<int, FighterId> before;
    for (GuildFighter const& fighter : fighters_of(visit, mine->guild))
        before[fighter.slot] = fighter.id;
    // The order is applied to a copy and judged as a whole, so two fighters may swap classes in
    // one request although either change alone would make twins.
    std::map<int, FighterId> team = before;
    for (auto const& [slot, id] : wanted) {
        if (!is_for_hire(id) || !team.contains(slot))
            return refuse();
        team[slot] = id;
    }
    if (has_twins(team))
        return refuse("same_class");
    // A slot that is named but keeps its class is skipped: it need not have waited, and its
    // waiting time does not start again.
    for (auto const& [slot, id] : wanted)
        if (before[slot] != id && !change_class(visit, mine->guild, slot, id))
            return refuse("too_soon");
    return guild_state(visit);
}

constexpr Route ROUTES[] = {
    {CHECK_IN, check_in},
    {CLAIM_POT, claim},
    {CHANGE_FIGHTERS, change_classes},
};

} // namespace

// Can be called again for the same guild: slots already taken are ignored and keep their class,
// level and points.
void hire_fighters(Visit& visit, int guild)
{
    for (int slot = 1; FighterId const fighter : FIRST_FIGHTERS)
        visit.data.change(
            "INSERT OR IGNORE INTO fighters (guild, slot, class) VALUES (?, ?, ?)", guild, slot++, fighter);
}

std::vector<GuildFighter> fighters_of(Visit& visit, int guild)
{
    std::vector<GuildFighter> fighters;
    Rows rows = visit.data.ask(
        "SELECT slot, class, level, points, changed_at FROM fighters WHERE guild = ? ORDER BY slot", guild);
    for (GuildFighter each; rows.next(each.slot, each.id, each.level, each.points, each.changed_at);) {
        // The cost is not stored but equals the level, so a fighter at level 3 shows 3.
        each.next_cost = each.level;
        fighters.push_back(each);
    }
    return fighters;
}

GuildDay day_of(Visit& visit, int guild)
{
    int const checkins =
        visit.data.number("SELECT count(*) FROM checkins WHERE guild = ? AND day = ?", guild, visit.today());
    int const able = count_members(visit, guild, visit.today()); // who joined today cannot
    // The small amount taken off absorbs rounding: a share of 0.55 of 100 members comes out
    // slightly above 55, and ceil would ask for 56. Real fractions still round up, 2.5 to 3. At
    // least one is needed, even if nobody is able.
    int const needed = std::max(1, static_cast<int>(std::ceil(guild_rules().full_share * able - 1e-9)));
    // A day once recorded as full stays so: if 4 were needed by now but 3 have checked in, 3 is
    // reported.
    return {checkins, was_full(visit, guild, visit.today()) ? std::min(needed, checkins) : needed};
}

// May run after the day is already full, as the second insert is ignored.
void note_full_day(Visit& visit, int guild)
{
    if (GuildDay const day = day_of(visit, guild); day.checkins >= day.full_from.value_or(1))
        visit.data.change("INSERT OR IGNORE INTO full_days VALUES (?, ?)", guild, visit.today());
}

std::vector<GuildMe::Reward> rewards_of(Visit& visit)
{
    std::vector<GuildMe::Reward> rewards;
    // Today is left out, since later check-ins can still make it full and raise what it pays.
    Rows rows = visit.data.ask(
        "SELECT day FROM checkins WHERE player = ?1 AND NOT paid AND day < ?2 ORDER BY day", visit.player,
        visit.today());
    for (GuildMe::Reward each; rows.next(each.day);)
        rewards.push_back(each);
    // A Sunday that is already listed for its check-in is not added again; claim pays both parts
    // under the one entry. Added Sundays follow the check-ins, so the whole list is not sorted by
    // day.
    for (std::string const& sunday : goals_left_over(visit))
        if (std::none_of(
                rewards.begin(), rewards.end(), [&](GuildMe::Reward const& each) { return each.day == sunday; }))
            rewards.push_back({sunday});
    return rewards;
}

// Check-ins outlive their guild: they are still paid.
Subject const GUILD_DAYS{
    R"(CREATE TABLE IF NOT EXISTS fighters (
           guild INTEGER REFERENCES guilds ON DELETE CASCADE, slot INTEGER, class TEXT NOT NULL, level INTEGER NOT NULL DEFAULT 1,
           points INTEGER NOT NULL DEFAULT 0, changed_at INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (guild, slot)) WITHOUT ROWID;
       CREATE TABLE IF NOT EXISTS checkins (
           player TEXT, day TEXT, guild INTEGER NOT NULL, slot INTEGER NOT NULL, paid INTEGER NOT NULL DEFAULT 0,
           PRIMARY KEY (player, day)) WITHOUT ROWID;
       CREATE INDEX IF NOT EXISTS checkins_by_guild ON checkins (guild, day);
       CREATE TABLE IF NOT EXISTS full_days (guild INTEGER, day TEXT, PRIMARY KEY (guild, day)) WITHOUT ROWID)",
    ROUTES};
