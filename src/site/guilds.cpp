/*
 * Handles founding, joining, leaving and leading a guild, and puts together the page that shows
 * it. A request first looks up the player's own row in members, which gives guild and role; what
 * it may do follows from there, and most handlers end in guild_state, which reads everything
 * afresh. Seeing or joining a guild also runs look_after, which mends a missing code or leader.
 * The column size is kept by triggers on members, so members must be added and removed there and
 * size never written by hand.
 */
#include "site/guilds.h"

#include "base/date.h"
#include "base/utf8.h"
#include "site/chat.h"
#include "site/codes.h"
#include "site/guild_days.h"
#include "site/guild_goals.h"
#include "site/guild_raids.h"
#include "site/guild_treasury.h"
#include "site/names.h"
#include "site/players.h"

namespace {

constexpr int LISTED = 20;
constexpr double LEADER_DAYS = 14; // a guild waits so long for its leader

// clang-format off
constexpr char const* ONE_GUILD =
    "SELECT guilds.name, players.name, code, size, open FROM guilds JOIN members ON guild = guilds.id AND role = 'leader' "
    "JOIN players ON players.id = player WHERE guilds.id = ?";
// A guild stands among the candidates once with 1 for each member online, and once with 0 if it is
// one of the largest, so the sum is the number online: 1 + 1 + 1 + 0 = 3. The join with roomy then
// drops closed and full guilds. CROSS JOIN makes SQLite keep the order of the tables as written,
// so it starts from the few players seen lately.
constexpr char const* OPEN_GUILDS = // Members online lead to their guilds. Of all others only the largest can be listed
    "WITH roomy AS NOT MATERIALIZED (SELECT *, ?2 + ?3 * ifnull((SELECT level FROM upgrades WHERE guild = id AND track = 'hall'), 0) "
    "AS places FROM guilds WHERE open = 1 AND size < places), "
    "candidates (guild, online) AS (SELECT guild, 1 FROM players CROSS JOIN members ON player = players.id WHERE seen_at > ?1 "
    "UNION ALL SELECT * FROM (SELECT id, 0 FROM roomy ORDER BY size DESC, id LIMIT ?4)) "
    "SELECT id, name, (SELECT players.name FROM members JOIN players ON players.id = player WHERE guild = roomy.id AND role = 'leader'), "
    "size, sum(online) AS online, places FROM candidates CROSS JOIN roomy ON id = guild "
    "GROUP BY id ORDER BY online DESC, size DESC, id LIMIT ?4";
// Vice-leaders come first, then officers, then the others, and among equals the lowest member id,
// which is the earliest to have joined. It does nothing while there is a leader, so it may be run
// at any time.
constexpr char const* NEXT_LEADER = // where there is none
    "UPDATE members SET role = 'leader' WHERE id = (SELECT members.id FROM members JOIN players ON players.id = player "
    "WHERE guild = ?1 AND seen_at > ?2 ORDER BY "
    "CASE role WHEN 'vice' THEN 0 WHEN 'officer' THEN 1 ELSE 2 END, members.id LIMIT 1) "
    "AND NOT EXISTS (SELECT 1 FROM members WHERE guild = ?1 AND role = 'leader')";
// clang-format on

OwnGuild own_guild(Visit& visit, int guild)
{
    OwnGuild own;
    visit.data.ask(ONE_GUILD, guild).next(own.name, own.leader, own.code, own.members, own.open);
    own.max_members = places_of(visit, guild);
    return own;
}

std::vector<OpenGuild> open_guilds(Visit& visit)
{
    std::vector<OpenGuild> guilds;
    // The query reckons places as the basic number plus hall level times step, the same sum as
    // places_of. Both have to change together, or the list would offer guilds that join refuses as
    // full.
    Rows rows = visit.data.ask(
        OPEN_GUILDS, visit.now - ONLINE_SECONDS, guild_rules().max_members,
        guild_rules().upgrades[GuildUpgrade::hall].step, LISTED);
    for (OpenGuild each; rows.next(each.id, each.name, each.leader, each.members, each.online, each.max_members);)
        guilds.push_back(each);
    return guilds;
}

std::vector<GuildMember> members_of(Visit& visit, int guild)
{
    std::vector<GuildMember> members;
    // The day is a condition of the LEFT JOIN and not of WHERE. So members without a check-in
    // today stay in the list, with a null slot that reads as not checked in.
    Rows rows = visit.data.ask(
        "SELECT members.id, name, role, healer_class, healer_level, players.id = ?, seen_at, slot NOT NULL, slot "
        "FROM members JOIN players ON players.id = members.player "
        "LEFT JOIN checkins ON checkins.player = members.player AND checkins.guild = members.guild AND day = ? "
        "WHERE members.guild = ? ORDER BY members.id",
        visit.player, visit.today(), guild);
    GuildMember each;
    while (rows.next(
        each.id, each.name, each.role, each.class_id, each.level, each.me, each.seen_at, each.checked_in,
        each.trained_slot)) {
        each.online = is_online(visit, each.seen_at);
        members.push_back(each);
    }
    return members;
}

void give_code(Visit& visit, int guild)
{
    // The code is UNIQUE, so one that another guild has is ignored and changes no row; the loop
    // then tries a new one. The guild has to exist, since a missing row would change nothing
    // either.
    while (visit.data.change(
               "UPDATE OR IGNORE guilds SET code = ? WHERE id = ?", new_code(GUILD_CODE_LENGTH), guild) == 0)
        continue;
}

void take_in(Visit& visit, int guild, char const* role)
{
    // The player is UNIQUE in members, so callers make sure first that there is no membership.
    // Today's date keeps the newcomer from checking in before tomorrow.
    visit.data.change(
        "INSERT INTO members (player, guild, role, joined_on) VALUES (?, ?, ?, ?)", visit.player, guild, role,
        visit.today());
}

void part(Visit& visit, PlayerId const& player, int guild, bool excluded)
{
    visit.data.change("DELETE FROM members WHERE player = ?", player);
    // There is one row for each player and guild, so a new parting replaces the earlier one from
    // the same guild, with its time and its kind.
    visit.data.change(
        "INSERT OR REPLACE INTO partings VALUES (?, ?, ?, ?)", player, guild, visit.seconds(), excluded);
    note_full_day(visit, guild); // fewer check-ins are enough now
}

// Without a leader nobody may sound the horn, spend or let go of those who left the game: one who is long away
// becomes a vice-leader. Leader, fighters and code may also be lost to damage, and the oldest guilds never had a
// code.
void look_after(Visit& visit, int guild)
{
    if (visit.data.number("SELECT code IS NULL FROM guilds WHERE id = ?", guild) != 0)
        give_code(visit, guild);
    hire_fighters(visit, guild);
    // The order matters: NEXT_LEADER acts only where there is no leader, so the absent one has to
    // step down first. Both use the same limit, so a leader last seen 15 days ago becomes vice and
    // cannot be chosen again at once. If no member was seen within 14 days, the place stays empty
    // until a later call finds one.
    double const since = visit.now - LEADER_DAYS * DAY_SECONDS;
    visit.data.change(
        "UPDATE members SET role = 'vice' WHERE guild = ? AND role = 'leader' AND "
        "(SELECT seen_at FROM players WHERE id = player) <= ?",
        guild, since);
    visit.data.change(NEXT_LEADER, guild, since);
}

bool is_cooling_down(Visit& visit)
{
    // Only those who left by themselves wait, for a day and for every guild. Who was excluded may
    // join another at once.
    return visit.data
        .ask(
            "SELECT 1 FROM partings WHERE player = ? AND NOT excluded AND at > ?", visit.player,
            visit.now - DAY_SECONDS)
        .next();
}

bool was_excluded(Visit& visit, int guild)
{
    // An exclusion holds for this one guild, for kick_days.
    return visit.data
        .ask(
            "SELECT 1 FROM partings WHERE player = ? AND guild = ? AND excluded AND at > ?", visit.player, guild,
            visit.now - guild_rules().kick_days * DAY_SECONDS)
        .next();
}

bool names_a_guild(std::string_view name)
{
    // The minimum counts only letters and digits, the maximum all characters. "A - B" has 2
    // towards the minimum and 5 towards the maximum, so a name cannot reach the minimum by signs
    // and spaces. next_character moves the position on, which is why the loop has no step of its
    // own.
    int letters = 0;
    for (std::size_t at = 0; at < name.size();)
        letters += is_letter_or_digit(next_character(name, at)) ? 1 : 0;
    return letters >= GUILD_NAME_MIN && count_characters(name) <= GUILD_NAME_MAX && is_decent(name);
}

SiteReply refuse_name(std::string_view why)
{
    // The word goes into the JSON as it is, without escaping, so it may hold no quotes or
    // backslashes. Callers pass fixed words.
    return {.status = 422, .body = R"({"errors":{"name":[")" + std::string{why} + R"("]}})"};
}

// What players do

SiteReply show(Visit& visit)
{
    // atoi gives 0 for text that is not a number, and the maximum turns that, like a negative
    // level, into 1.
    introduce(
        visit,
        {visit.query["name"], from_text<ClassId>(visit.query["healer_class"]),
         std::max(1, std::atoi(visit.query["healer_level"].c_str()))});
    // Comes before guild_state, so that the page already shows a new leader or code.
    if (std::optional<Membership> const mine = membership(visit))
        look_after(visit, mine->guild);
    return guild_state(visit);
}

SiteReply found(Visit& visit)
{
    GuildWish const wish = read_as<GuildWish>(visit.body);
    std::string const name = clean_player_name(wish.new_guild.value_or(""));
    if (!introduce(visit, wish))
        return refuse("no_name");
    if (membership(visit))
        return refuse("already_member");
    if (is_cooling_down(visit))
        return refuse("cooldown");
    if (!names_a_guild(name))
        return refuse_name("banned");
    // Names are compared by their lower-case form, which is UNIQUE: with "Lions" there, "lions" is
    // taken. The name itself is stored as it was written.
    std::string const key = lower_case(name);
    visit.data.change("DELETE FROM guilds WHERE name_key = ? AND size = 0", key); // damage took its members
    // The insert itself finds out whether the name is taken: a conflict is ignored and changes no
    // row. No separate query is needed that another founder could overtake.
    if (visit.data.change("INSERT OR IGNORE INTO guilds (name, name_key) VALUES (?, ?)", name, key) == 0)
        return refuse_name("taken");
    // Must be read right after the insert into guilds, because take_in inserts a row of its own.
    int const guild = visit.data.last_id();
    give_code(visit, guild);
    take_in(visit, guild, "leader");
    hire_fighters(visit, guild);
    return guild_state(visit);
}

SiteReply join(Visit& visit)
{
    GuildWish const wish = read_as<GuildWish>(visit.body);
    if (!introduce(visit, wish))
        return refuse("no_name");
    if (membership(visit))
        return refuse("already_member");
    if (is_cooling_down(visit))
        return refuse("cooldown");
    int guild = 0;
    bool open = false;
    // With a code the id is passed as 0, which no guild has because ids begin at 1. So a wish that
    // holds both is decided by the code alone.
    Rows rows = visit.data.ask(
        "SELECT id, open FROM guilds WHERE code = ? OR id = ?", clean_guild_code(wish.code.value_or("")),
        wish.code ? 0 : wish.guild.value_or(0));
    if (!rows.next(guild, open))
        return refuse(wish.code ? "unknown_code" : "unknown_guild");
    // Stands before the test for closed guilds, so a code does not bring back a player who was
    // excluded.
    if (was_excluded(visit, guild))
        return refuse("kicked");
    // A closed guild can still be joined by its code; closing only stops those who chose it by its
    // id.
    if (!open && !wish.code)
        return refuse("closed");
    if (count_members(visit, guild) >= places_of(visit, guild))
        return refuse("full");
    take_in(visit, guild, "member");
    // Runs after take_in, so that the newcomer too can become leader of a guild that has none.
    look_after(visit, guild);
    return guild_state(visit);
}

SiteReply leave(Visit& visit)
{
    std::optional<Membership> const mine = membership(visit);
    if (!mine)
        return {};
    part(visit, visit.player, mine->guild, false);
    // The last one to leave takes the guild along, and the cascades remove its raids, buffs and
    // upgrades. Otherwise NEXT_LEADER finds an heir if the leader has gone; the limit of 0 instead
    // of 14 days lets members who are long away inherit as well.
    if (count_members(visit, mine->guild) == 0)
        visit.data.change("DELETE FROM guilds WHERE id = ?", mine->guild);
    else
        visit.data.change(NEXT_LEADER, mine->guild, 0);
    return {};
}

// What leaders do

struct Meeting { // a leader and the member whom she means
    Membership mine;
    Membership theirs;
    PlayerId player;
};
// The order names a row of members, not a player. It is found only in the caller's own guild and
// never for the caller herself, and a missing id becomes 0, which matches nobody. Whether the
// caller has the right to act is left to each handler.
std::optional<Meeting> meet(Visit& visit, GuildOrder const& order)
{
    std::optional<Membership> const mine = membership(visit);
    if (!mine)
        return {};
    Meeting both{.mine = *mine, .theirs = {}, .player = {}};
    Rows rows = visit.data.ask(
        "SELECT id, role, player FROM members WHERE id = ? AND guild = ? AND player <> ?", order.member.value_or(0),
        mine->guild, visit.player);
    return rows.next(both.theirs.id, both.theirs.role, both.player) ? std::optional{both} : std::nullopt;
}

SiteReply exclude(Visit& visit)
{
    std::optional<Meeting> const both = meet(visit, read_as<GuildOrder>(visit.body));
    if (!both || !may_exclude(both->mine.role, both->theirs.role))
        return refuse();
    part(visit, both->player, both->mine.guild, true);
    return guild_state(visit);
}

SiteReply change_role(Visit& visit)
{
    GuildOrder const order = read_as<GuildOrder>(visit.body);
    std::optional<Meeting> const both = meet(visit, order);
    GuildRole const role = order.role.value_or(GuildRole::none);
    // Relies on the order of GuildRole, with none below and leader above the roles that can be
    // given. Leadership is left out here because it passes only through hand_over, which also
    // takes it from the one who had it.
    bool const can_be_given = role > GuildRole::none && role < GuildRole::leader;
    if (!both || !both->mine.leads() || both->theirs.role == GuildRole::leader || !can_be_given)
        return refuse();
    visit.data.change("UPDATE members SET role = ? WHERE id = ?", role, both->theirs.id);
    return guild_state(visit);
}

SiteReply hand_over(Visit& visit)
{
    std::optional<Meeting> const both = meet(visit, read_as<GuildOrder>(visit.body));
    // Asks for the leader's own role and not for leads(), since only who holds the leadership can
    // give it away.
    if (!both || both->mine.role != GuildRole::leader)
        return refuse();
    // The old leader steps down first, to a plain member, so that there are never two leaders at
    // once.
    visit.data.change("UPDATE members SET role = 'member' WHERE id = ?", both->mine.id);
    visit.data.change("UPDATE members SET role = 'leader' WHERE id = ?", both->theirs.id);
    return guild_state(visit);
}

SiteReply open_or_close(Visit& visit)
{
    std::optional<Membership> const mine = membership(visit);
    // The optional tells a missing wish from the wish to close: the first is refused, while false
    // is a valid value and closes the guild.
    std::optional<bool> const open = read_as<GuildOrder>(visit.body).open;
    if (!mine || !mine->leads() || !open)
        return refuse();
    visit.data.change("UPDATE guilds SET open = ? WHERE id = ?", *open, mine->guild);
    return guild_state(visit);
}

SiteReply renew_code(Visit& visit)
{
    std::optional<Membership> const mine = membership(visit);
    if (!mine || !mine->leads())
        return refuse();
    // Overwrites the old code, which from then on lets nobody in.
    give_code(visit, mine->guild);
    return guild_state(visit);
}

// Members from before this column get a date long past, so the rule against checking in on the day
// of joining does not touch them.
constexpr NewColumn NEW_COLUMNS[] = {
    {"members", "joined_on", "id", "'1970-01-01'"},
};

constexpr Route ROUTES[] = {
    {SEE_GUILD, show},
    {FOUND_GUILD, found},
    {JOIN_GUILD, join},
    {LEAVE_GUILD, leave},
    {EXCLUDE_MEMBER, exclude},
    {CHANGE_ROLE, change_role},
    {HAND_GUILD_OVER, hand_over},
    {OPEN_OR_CLOSE_GUILD, open_or_close},
    {RENEW_GUILD_CODE, renew_code},
};

} // namespace

std::optional<Membership> membership(Visit& visit)
{
    Membership mine;
    Rows rows = visit.data.ask("SELECT id, guild, role, joined_on FROM members WHERE player = ?", visit.player);
    return rows.next(mine.id, mine.guild, mine.role, mine.joined_on) ? std::optional{mine} : std::nullopt;
}

GuildRules const& guild_rules()
{
    // Built once, at the first call, and kept until the program ends, so callers may hold the
    // reference.
    static GuildRules const RULES = [] {
        GuildRules rules;
        for (GuildBuff const kind : all_ids<GuildBuff>())
            rules.buffs[kind] = {.cost = 20, .bonus = 0.1};
        // The list holds the price of each level, the number after it what a level adds. The hall
        // costs 40 for level 1 and 640 for level 5, and gives 5 * 2 = 10 more places when
        // complete.
        rules.upgrades[GuildUpgrade::hall] = {{40, 80, 160, 320, 640}, 2};
        rules.upgrades[GuildUpgrade::banner] = {{60, 120, 240}, 0.2};
        rules.upgrades[GuildUpgrade::coffers] = {{30, 60, 120, 240}, 0.1};
        return rules;
    }();
    return RULES;
}

// Leaves out those who joined on the given day, the same members whom guild_state does not let
// check in on it.
int count_members(Visit& visit, int guild, std::string const& but_of_day)
{
    return visit.data.number("SELECT count(*) FROM members WHERE guild = ? AND joined_on <> ?", guild, but_of_day);
}

SiteReply guild_state(Visit& visit)
{
    GuildState state;
    state.rules = guild_rules();
    state.me.rewards = rewards_of(visit);
    std::optional<Membership> const mine = membership(visit);
    // Without a guild the page gets the list of open ones and whether the player still has to
    // wait; everything below needs a membership.
    if (!mine) {
        state.guilds = open_guilds(visit);
        state.cooling_down = is_cooling_down(visit);
        return tell(state);
    }
    state.guild = own_guild(visit, mine->guild);
    state.me.role = mine->role;
    state.me.can_check_in = mine->joined_on != visit.today();
    state.members = members_of(visit, mine->guild);
    // Takes the player's own check-in from the list just read, where members_of has marked her
    // row, and so needs no further query.
    for (GuildMember const& member : state.members)
        if (member.me) {
            state.me.checked_in = member.checked_in;
            state.me.trained_slot = member.trained_slot;
        }
    state.fighters = fighters_of(visit, mine->guild);
    state.today = day_of(visit, mine->guild);
    state.objective = objective_of(visit, mine->guild);
    state.treasury = treasury_of(visit, mine->guild);
    show_raids(visit, mine->guild, state);
    state.chat_pass = guild_chat_pass(visit, mine->guild);
    return tell(state);
}

// A guild that comes from an older database has no members yet: they follow, and are counted as they come.
Subject const GUILDS{
    R"(CREATE TABLE IF NOT EXISTS guilds (
           id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL DEFAULT ('Guilde ' || hex(randomblob(2))),
           name_key TEXT NOT NULL UNIQUE DEFAULT (hex(randomblob(8))),
           code TEXT UNIQUE, open INTEGER NOT NULL DEFAULT 1, blasons INTEGER NOT NULL DEFAULT 0,
           size INTEGER NOT NULL DEFAULT 0);
       CREATE INDEX IF NOT EXISTS guilds_by_size ON guilds (open, size DESC, id);
       CREATE TABLE IF NOT EXISTS members (
           id INTEGER PRIMARY KEY AUTOINCREMENT, player TEXT NOT NULL UNIQUE REFERENCES players,
           guild INTEGER NOT NULL REFERENCES guilds ON DELETE CASCADE, role TEXT NOT NULL, joined_on TEXT NOT NULL);
       CREATE INDEX IF NOT EXISTS members_by_guild ON members (guild);
       CREATE TRIGGER guild_comes AFTER INSERT ON guilds WHEN new.size > 0 BEGIN
           UPDATE guilds SET size = 0 WHERE id = new.id; END;
       CREATE TRIGGER member_comes AFTER INSERT ON members BEGIN
           UPDATE guilds SET size = (SELECT count(*) FROM members WHERE guild = new.guild) WHERE id = new.guild; END;
       CREATE TRIGGER member_goes AFTER DELETE ON members BEGIN
           UPDATE guilds SET size = (SELECT count(*) FROM members WHERE guild = old.guild) WHERE id = old.guild; END;
       CREATE TABLE IF NOT EXISTS partings (
           player TEXT, guild INTEGER, at INTEGER NOT NULL, excluded INTEGER NOT NULL, PRIMARY KEY (player, guild)) WITHOUT ROWID)",
    ROUTES, NEW_COLUMNS};
