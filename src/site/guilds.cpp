#include "site/guilds.h"

#include "base/utf8.h"
#include "site/guild_raids.h"
#include "site/players.h"

namespace {

constexpr int MOST_MEMBERS = 20;
constexpr int LISTED = 20;
constexpr int SHORTEST_NAME = 3;
constexpr int LONGEST_NAME = 20;
constexpr FighterId FIRST_FIGHTERS[] = {
    FighterId::rempart, FighterId::sentinelle, FighterId::duelliste, FighterId::arbaletrier};

// clang-format off
constexpr char const* ONE_GUILD =
    "SELECT guilds.id, guilds.name, players.name, (SELECT count(*) FROM members WHERE guild = guilds.id) AS size "
    "FROM guilds JOIN members ON guild = guilds.id AND role = 'leader' JOIN players ON players.id = player "
    "WHERE guilds.id = ?";
constexpr char const* OPEN_GUILDS =
    "SELECT guilds.id, guilds.name, players.name, (SELECT count(*) FROM members WHERE guild = guilds.id) AS size "
    "FROM guilds JOIN members ON guild = guilds.id AND role = 'leader' JOIN players ON players.id = player "
    "WHERE size < ? ORDER BY size DESC, guilds.id LIMIT ?";
// clang-format on

std::vector<GuildLine> lines(Rows rows)
{
    std::vector<GuildLine> guilds;
    while (rows.next())
        guilds.push_back(
            {.id = rows.whole(0), .name = rows.text(1), .leader = rows.text(2), .members = rows.whole(3)});
    return guilds;
}

std::vector<GuildMember> members_of(Visit& visit, int guild)
{
    std::vector<GuildMember> members;
    Rows rows = visit.data.ask(
        "SELECT members.id, name, role, healer_class, healer_level, player, seen_at FROM members "
        "JOIN players ON players.id = player WHERE guild = ? ORDER BY members.id",
        guild);
    while (rows.next())
        members.push_back(
            {.id = rows.whole(0),
             .name = rows.text(1),
             .role = rows.text(2),
             .class_id = from_text<ClassId>(rows.text(3)),
             .level = rows.whole(4),
             .me = rows.text(5) == visit.player,
             .online = visit.now - rows.real(6) < ONLINE_SECONDS});
    return members;
}

void take_in(Visit& visit, int guild, char const* role)
{
    visit.data.change("INSERT INTO members (player, guild, role) VALUES (?, ?, ?)", visit.player, guild, role);
}

SiteReply show(Visit& visit)
{
    introduce(
        visit,
        {visit.query["name"], from_text<ClassId>(visit.query["healer_class"]),
         std::max(1, std::atoi(visit.query["healer_level"].c_str()))});
    return guild_state(visit);
}

SiteReply found(Visit& visit)
{
    GuildWish const wish = read_as<GuildWish>(visit.body);
    std::string const name{trimmed(wish.new_guild)};
    int const letters = count_characters(name);
    if (!introduce(visit, wish))
        return refuse("no_name");
    if (membership(visit))
        return refuse("already_member");
    if (letters < SHORTEST_NAME || letters > LONGEST_NAME)
        return {.status = 422, .body = R"({"errors":{"name":["banned"]}})"};
    if (visit.data.change("INSERT OR IGNORE INTO guilds (name, name_key) VALUES (?, ?)", name, lower_case(name)) == 0)
        return {.status = 422, .body = R"({"errors":{"name":["taken"]}})"};
    int const guild = visit.data.last_id();
    take_in(visit, guild, "leader");
    for (int slot = 1; FighterId const fighter : FIRST_FIGHTERS)
        visit.data.change("INSERT INTO fighters VALUES (?, ?, ?, 1)", guild, slot++, std::string{to_text(fighter)});
    return guild_state(visit);
}

SiteReply join(Visit& visit)
{
    GuildWish const wish = read_as<GuildWish>(visit.body);
    if (!introduce(visit, wish))
        return refuse("no_name");
    if (membership(visit))
        return refuse("already_member");
    Rows rows = visit.data.ask(
        "SELECT count(members.id) FROM guilds LEFT JOIN members ON guild = guilds.id WHERE guilds.id = ? "
        "GROUP BY guilds.id",
        wish.guild);
    if (!rows.next())
        return refuse("unknown_guild");
    if (rows.whole(0) >= MOST_MEMBERS)
        return refuse("full");
    take_in(visit, wish.guild, "member");
    return guild_state(visit);
}

constexpr Route ROUTES[] = {
    {HttpMethod::get, "/api/guild", show},
    {HttpMethod::post, "/api/guilds", found},
    {HttpMethod::post, "/api/guilds/join", join},
};

} // namespace

std::optional<Membership> membership(Visit& visit)
{
    Rows rows = visit.data.ask("SELECT guild, role FROM members WHERE player = ?", visit.player);
    return rows.next() ? std::optional{Membership{rows.whole(0), rows.text(1)}} : std::nullopt;
}

std::vector<RaidFighter> fighters_of(Visit& visit, int guild)
{
    std::vector<RaidFighter> fighters;
    Rows rows = visit.data.ask("SELECT slot, class, level FROM fighters WHERE guild = ? ORDER BY slot", guild);
    while (rows.next())
        fighters.push_back({rows.whole(0), from_text<FighterId>(rows.text(1)), rows.whole(2)});
    return fighters;
}

SiteReply guild_state(Visit& visit)
{
    GuildState state;
    if (std::optional<Membership> const mine = membership(visit)) {
        state.guild = lines(visit.data.ask(ONE_GUILD, mine->guild)).at(0);
        state.members = members_of(visit, mine->guild);
        state.fighters = fighters_of(visit, mine->guild);
        state.raid = last_raid(visit, mine->guild);
    } else {
        state.guilds = lines(visit.data.ask(OPEN_GUILDS, MOST_MEMBERS, LISTED));
    }
    return tell(state);
}

Subject const GUILDS{
    R"(CREATE TABLE IF NOT EXISTS guilds (
           id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL, name_key TEXT NOT NULL UNIQUE);
       CREATE TABLE IF NOT EXISTS members (
           id INTEGER PRIMARY KEY, player TEXT NOT NULL UNIQUE REFERENCES players, guild INTEGER NOT NULL REFERENCES guilds,
           role TEXT NOT NULL);
       CREATE INDEX IF NOT EXISTS members_by_guild ON members (guild);
       CREATE TABLE IF NOT EXISTS fighters (
           guild INTEGER NOT NULL REFERENCES guilds, slot INTEGER NOT NULL, class TEXT NOT NULL, level INTEGER NOT NULL,
           PRIMARY KEY (guild, slot)) WITHOUT ROWID)",
    ROUTES};
