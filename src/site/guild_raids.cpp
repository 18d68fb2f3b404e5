#include "site/guild_raids.h"

#include "site/guilds.h"
#include "site/players.h"

namespace {

constexpr double TICKET_SECONDS = 300;

SiteReply sound_horn(Visit& visit)
{
    introduce(visit);
    std::optional<Membership> const mine = membership(visit);
    if (!mine || !mine->leads())
        return refuse();
    std::optional<GuildRaid> const last = last_raid(visit, mine->guild);
    if (!last || last->result) {
        std::vector<int> levels;
        for (RaidFighter const& fighter : fighters_of(visit, mine->guild))
            levels.push_back(fighter.level);
        visit.data.change(
            "INSERT INTO raids (guild, level, opened_at) VALUES (?, ?, ?)", mine->guild, raid_team_level(levels),
            visit.seconds());
    }
    return guild_state(visit);
}

SiteReply let_in(Visit& visit)
{
    introduce(visit);
    std::optional<Membership> const mine = membership(visit);
    std::optional<GuildRaid> const raid = mine ? last_raid(visit, mine->guild) : std::nullopt;
    if (!raid || raid->result)
        return refuse("no_raid");
    if (visit.keys.raid_url.empty())
        return refuse("no_server");
    RaidTicket ticket{
        .raid = std::to_string(raid->id),
        .player = visit.player,
        .guild = std::to_string(mine->guild),
        .leader = mine->leads(),
        .expires = std::floor(visit.now) + TICKET_SECONDS,
        .config = {.fighters = fighters_of(visit, mine->guild), .level = raid->level}};
    Rows rows = visit.data.ask("SELECT name FROM players WHERE id = ?", visit.player);
    rows.next();
    ticket.name = rows.text(0);
    return tell(RaidEntrance{.url = visit.keys.raid_url, .pass = sign(json_of(ticket), visit.keys.raid)});
}

// From the raid server. What is unknown or known already is taken as well, else it would come again.

SiteReply take_presence(Visit& visit)
{
    PresencePost const post = read_as<PresencePost>(visit.body);
    visit.data.change(
        "UPDATE raids SET present = ?2, started = ?3 WHERE id = ?1 AND result IS NULL", visit.pieces[0],
        json_of(post), post.started);
    return {};
}

SiteReply take_result(Visit& visit)
{
    RaidResultPost const post = read_as<RaidResultPost>(visit.body);
    visit.data.change(
        "UPDATE raids SET result = ?2 WHERE id = ?1 AND result IS NULL", visit.pieces[0], json_of(post.result));
    return {};
}

constexpr Route ROUTES[] = {
    {HttpMethod::post, "/api/guild/raid/open", sound_horn},
    {HttpMethod::post, "/api/guild/raid/ticket", let_in},
    {HttpMethod::post, "/api/raids/*/presence", take_presence, Asker::raid_server},
    {HttpMethod::post, "/api/raids/*/result", take_result, Asker::raid_server},
};

} // namespace

std::optional<GuildRaid> last_raid(Visit& visit, int guild)
{
    Rows rows = visit.data.ask(
        "SELECT id, level, started, present, result FROM raids WHERE guild = ? ORDER BY id DESC LIMIT 1", guild);
    if (!rows.next())
        return {};
    GuildRaid raid{.id = rows.whole(0), .level = rows.whole(1), .started = rows.whole(2) != 0};
    raid.present = read_as<PresencePost>(Json::parse(rows.text(3))).players;
    if (!rows.null(4))
        raid.result = read_as<RaidReport>(Json::parse(rows.text(4)));
    return raid;
}

Subject const GUILD_RAIDS{
    R"(CREATE TABLE IF NOT EXISTS raids (
           id INTEGER PRIMARY KEY AUTOINCREMENT, guild INTEGER NOT NULL REFERENCES guilds, level INTEGER NOT NULL,
           opened_at INTEGER NOT NULL, started INTEGER NOT NULL DEFAULT 0, present TEXT NOT NULL DEFAULT '{}', result TEXT);
       CREATE INDEX IF NOT EXISTS raids_by_guild ON raids (guild, id))",
    ROUTES};
