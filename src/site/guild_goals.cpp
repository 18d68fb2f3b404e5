/*
 * Keeps the weekly goal of a guild: members add waves, and the tiers that the guild's total
 * reaches can be claimed as shards by those who contributed. take_waves adds to the player's row
 * in efforts and credits the guild's blasons when the goal is met. claim pays the running week and
 * pay_goal the ended ones, both through pay_tiers. Tiers travel as a bit mask, 1 for the first
 * entry of TIERS and 2 for the second, and efforts.claimed stores the same mask.
 */
#include "site/guild_goals.h"

#include "data/weeks.h"
#include "site/guilds.h"

namespace {

constexpr int WAVES_EACH = 250;
constexpr int LEAST_GOAL = 500;
constexpr int GOAL_BLASONS = 20;
constexpr int LISTED = 3;

struct TierRule {
    int part; // 2: half of the goal
    int shards;
};
constexpr TierRule TIERS[] = {{2, 1}, {1, 2}};
// The mask 1 | 2. A further tier needs a change here and in the query of claimed_tiers, which
// names the bits one by one.
constexpr int ALL_TIERS = 3; // one bit per tier

int goal_of(Visit& visit, int guild, int week) // counts the members who were there when the week began
{
    int const members = visit.data.number(
        "SELECT count(*) FROM members WHERE guild = ? AND joined_on < ?", guild, day_text(week_start(week)));
    // One member gives 250, raised to 500; three give 750.
    int const goal = std::max(LEAST_GOAL, WAVES_EACH * members);
    // The first call of the week fixes the goal. Later calls insert nothing and read the stored
    // value back, so members who leave during the week do not lower it.
    visit.data.change("INSERT OR IGNORE INTO objectives (guild, week, goal) VALUES (?, ?, ?)", guild, week, goal);
    return visit.data.number("SELECT goal FROM objectives WHERE guild = ? AND week = ?", guild, week);
}

// Goes by the guild stored with the effort, without asking whether the player is still a member.
int waves_of(Visit& visit, int guild, int week)
{
    return visit.data.number("SELECT sum(waves) FROM efforts WHERE guild = ? AND week = ?", guild, week);
}

// With a goal of 750 the first tier needs 375, by integer division: 400 waves give 1, 750 give 3,
// and 374 give 0.
int reached_tiers(int waves, int goal)
{
    int tiers = 0;
    for (int bit = 1; TierRule const& tier : TIERS) {
        tiers |= waves >= goal / tier.part ? bit : 0;
        bit *= 2;
    }
    return tiers;
}

// The maximum of each bit, added up, is a bitwise OR over the player's rows: rows with 1 and 2
// give 3, where a plain max would give 2. Looking at all guilds keeps a player who moves from
// claiming a tier twice in a week.
int claimed_tiers(Visit& visit, int week) // also in other guilds
{
    return visit.data.number(
        "SELECT max(claimed & 1) + max(claimed & 2) FROM efforts WHERE player = ? AND week = ?", visit.player, week);
}

int tiers_due(Visit& visit, int week)
{
    int reached = 0;
    std::vector<int> guilds;
    Rows rows =
        visit.data.ask("SELECT guild FROM efforts WHERE player = ? AND week = ? AND waves > 0", visit.player, week);
    // The ids are collected first, so that this query is read to its end before goal_of, which
    // writes, runs for them.
    for (int guild = 0; rows.next(guild);)
        guilds.push_back(guild);
    for (int const guild : guilds)
        reached |= reached_tiers(waves_of(visit, guild, week), goal_of(visit, guild, week));
    // Reached 3 and claimed 1 leaves 2, the second tier.
    return reached & ~claimed_tiers(visit, week);
}

int pay_tiers(Visit& visit, int week)
{
    int const due = tiers_due(visit, week);
    int shards = 0;
    for (int bit = 1; TierRule const& tier : TIERS) {
        // Both tiers due at once bring 1 + 2 = 3 shards.
        shards += due & bit ? tier.shards : 0;
        bit *= 2;
    }
    // Marks the player's rows in all guilds of that week. It must follow tiers_due, which would
    // find nothing left to pay after it.
    visit.data.change(
        "UPDATE efforts SET claimed = claimed | ? WHERE player = ? AND week = ?", due, visit.player, week);
    return shards;
}

std::string sunday_of(int week)
{
    // One less than the start of the next week still lies in the last day of this one.
    return day_text(week_start(week + 1) - 1);
}

SiteReply take_waves(Visit& visit)
{
    int const waves = read_as<GuildEffort>(visit.body).waves;
    std::optional<Membership> const mine = membership(visit);
    if (!mine || waves == 0)
        return refuse();
    int const week = week_number(visit.now);
    // Has to run before the update of objectives below, as it creates the row in which paid is
    // set.
    int const goal = goal_of(visit, mine->guild, week);
    visit.data.change(
        "INSERT INTO efforts (guild, week, player, waves) VALUES (?, ?, ?, ?) "
        "ON CONFLICT DO UPDATE SET waves = waves + excluded.waves",
        mine->guild, week, visit.player, waves);
    // The update runs only once the goal is met, and changes a row only while paid is 0. Later
    // waves in the same week therefore credit no further blasons.
    if (waves_of(visit, mine->guild, week) >= goal &&
        visit.data.change(
            "UPDATE objectives SET paid = 1 WHERE guild = ? AND week = ? AND NOT paid", mine->guild, week) > 0)
        visit.data.change("UPDATE guilds SET blasons = blasons + ? WHERE id = ?", GOAL_BLASONS, mine->guild);
    return tell(GuildPayment{.objective = objective_of(visit, mine->guild)});
}

SiteReply claim(Visit& visit)
{
    std::optional<Membership> const mine = membership(visit);
    if (!mine)
        return refuse();
    // Paid before the objective is read, so the answer already shows these tiers as claimed.
    GuildPayment paid{.shards = pay_tiers(visit, week_number(visit.now))};
    paid.objective = objective_of(visit, mine->guild);
    return tell(paid);
}

constexpr Route ROUTES[] = {
    {ADD_GUILD_WAVES, take_waves},
    {CLAIM_OBJECTIVE, claim},
};

} // namespace

GuildObjective objective_of(Visit& visit, int guild)
{
    int const week = week_number(visit.now);
    int const claimed = claimed_tiers(visit, week);
    GuildObjective objective{
        .goal = goal_of(visit, guild, week),
        .total = waves_of(visit, guild, week),
        .blasons = GOAL_BLASONS,
        .ends_at = week_start(week + 1)};
    int const reached = reached_tiers(objective.total, objective.goal);
    for (int bit = 1; TierRule const& tier : TIERS) {
        objective.tiers.push_back(
            {objective.goal / tier.part, tier.shards, (reached & bit) != 0, (claimed & bit) != 0});
        bit *= 2;
    }
    // No LIMIT here: the loop has to go on past the listed three to find the visitor's own waves,
    // wherever she ranks.
    Rows rows = visit.data.ask(
        "SELECT name, efforts.waves, player = ?1 FROM efforts JOIN players ON id = player "
        "WHERE guild = ?2 AND week = ?3 ORDER BY efforts.waves DESC",
        visit.player, guild, week);
    GuildObjective::Leader each;
    for (bool mine = false; rows.next(each.name, each.waves, mine);) {
        if (objective.top.size() < LISTED)
            objective.top.push_back(each);
        if (mine)
            objective.mine = each.waves;
    }
    return objective;
}

std::vector<std::string> goals_left_over(Visit& visit)
{
    std::vector<std::string> sundays;
    // The running week is left out, as claim serves it. The test on claimed merely narrows the
    // choice: a week with open tiers counts only if tiers_due finds one of them reached.
    Rows rows = visit.data.ask(
        "SELECT DISTINCT week FROM efforts WHERE player = ? AND week < ? AND claimed < ? ORDER BY week", visit.player,
        week_number(visit.now), ALL_TIERS);
    for (int week = 0; rows.next(week);)
        if (tiers_due(visit, week) > 0)
            sundays.push_back(sunday_of(week));
    return sundays;
}

// Gives 0 unless the week is over and the day is its Sunday, so the claim of the daily pot can
// call it for whatever day it pays.
int pay_goal(Visit& visit, int week, std::string const& day)
{
    return week < week_number(visit.now) && day == sunday_of(week) ? pay_tiers(visit, week) : 0;
}

// The guild is part of the key of efforts, so a player who changes guilds within a week has a row
// in each. The index serves the searches by player, for which a key that starts with guild is no
// help.
Subject const GUILD_GOALS{
    R"(CREATE TABLE IF NOT EXISTS objectives (
           guild INTEGER, week INTEGER, goal INTEGER NOT NULL, paid INTEGER NOT NULL DEFAULT 0,
           PRIMARY KEY (guild, week)) WITHOUT ROWID;
       CREATE TABLE IF NOT EXISTS efforts (
           guild INTEGER, week INTEGER, player TEXT, waves INTEGER NOT NULL, claimed INTEGER NOT NULL DEFAULT 0,
           PRIMARY KEY (guild, week, player)) WITHOUT ROWID;
       CREATE INDEX IF NOT EXISTS efforts_by_player ON efforts (player, week))",
    ROUTES};
