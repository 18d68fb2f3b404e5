/*
 * Spends a guild's blasons on buffs that run out and upgrades that stay, and tells what a guild
 * has. Both purchases check the leader's right and the limit first, then take the price, and only
 * then write what was bought. treasury_of is the common reader of balance, buffs and upgrades.
 */
#include "site/guild_treasury.h"

#include "site/guilds.h"

namespace {

constexpr int HOUR = 3600;
constexpr int SLACK = 60; // seconds; a look at the page takes time

// Check and subtraction are one statement, so the balance cannot fall below zero. False means that
// nothing was taken.
bool spend(Visit& visit, int guild, int cost)
{
    return visit.data.change(
               "UPDATE guilds SET blasons = blasons - ?1 WHERE id = ?2 AND blasons >= ?1", cost, guild) > 0;
}

SiteReply buy_buff(Visit& visit)
{
    std::optional<Membership> const mine = membership(visit);
    GuildBuff const kind = read_as<GuildOrder>(visit.body).buff.value_or(GuildBuff::none);
    if (!mine || !mine->leads() || kind == GuildBuff::none)
        return refuse();
    GuildRules const& rules = guild_rules();
    // A running buff is prolonged from its end, an expired one starts from now. If a buff lasts 24
    // hours and 5 are left, it then ends in 29.
    double const ends = std::max(visit.now, treasury_of(visit, mine->guild).buffs[kind]) + rules.buff_hours * HOUR;
    if (ends > visit.now + rules.buff_max_hours * HOUR + SLACK)
        return refuse("max");
    if (!spend(visit, mine->guild, rules.buffs[kind].cost))
        return refuse("poor");
    visit.data.change(
        "INSERT OR REPLACE INTO buffs VALUES (?, ?, ?)", mine->guild, kind, static_cast<std::int64_t>(ends));
    return guild_state(visit);
}

SiteReply buy_upgrade(Visit& visit)
{
    std::optional<Membership> const mine = membership(visit);
    GuildUpgrade const track = read_as<GuildOrder>(visit.body).upgrade.value_or(GuildUpgrade::none);
    if (!mine || !mine->leads() || track == GuildUpgrade::none)
        return refuse();
    // The entry at the present level is the price of the next one. A hall at level 2 pays the
    // third price, 160; at level 5 the list is used up.
    std::vector<int> const& costs = guild_rules().upgrades[track].costs;
    auto const level = static_cast<std::size_t>(treasury_of(visit, mine->guild).upgrades[track]);
    if (level >= costs.size())
        return refuse("max");
    if (!spend(visit, mine->guild, costs[level]))
        return refuse("poor");
    visit.data.change(
        "INSERT OR REPLACE INTO upgrades VALUES (?, ?, ?)", mine->guild, track, static_cast<int>(level) + 1);
    return guild_state(visit);
}

constexpr Route ROUTES[] = {
    {BUY_GUILD_BUFF, buy_buff},
    {BUY_GUILD_UPGRADE, buy_upgrade},
};

} // namespace

GuildTreasury treasury_of(Visit& visit, int guild)
{
    GuildTreasury treasury;
    treasury.blasons = visit.data.number("SELECT blasons FROM guilds WHERE id = ?", guild);
    Rows buffs = visit.data.ask("SELECT kind, ends_at FROM buffs WHERE guild = ?", guild);
    GuildBuff kind{};
    for (double ends_at = 0; buffs.next(kind, ends_at);)
        treasury.buffs[kind] = ends_at;
    Rows upgrades = visit.data.ask("SELECT track, level FROM upgrades WHERE guild = ?", guild);
    GuildUpgrade track{};
    for (int level = 0; upgrades.next(track, level);)
        treasury.upgrades[track] = level;
    return treasury;
}

// A hall at level 3 with a step of 2 adds 6 places to the basic number.
int places_of(Visit& visit, int guild)
{
    GuildRules const& rules = guild_rules();
    int const hall = treasury_of(visit, guild).upgrades[GuildUpgrade::hall];
    return rules.max_members + hall * static_cast<int>(rules.upgrades[GuildUpgrade::hall].step);
}

// The primary keys let INSERT OR REPLACE keep one row for each buff or upgrade of a guild.
Subject const GUILD_TREASURY{
    R"(CREATE TABLE IF NOT EXISTS buffs (
           guild INTEGER REFERENCES guilds ON DELETE CASCADE, kind TEXT, ends_at INTEGER NOT NULL,
           PRIMARY KEY (guild, kind)) WITHOUT ROWID;
       CREATE TABLE IF NOT EXISTS upgrades (
           guild INTEGER REFERENCES guilds ON DELETE CASCADE, track TEXT, level INTEGER NOT NULL,
           PRIMARY KEY (guild, track)) WITHOUT ROWID)",
    ROUTES};
