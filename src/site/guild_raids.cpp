/*
 * Takes a guild's raid from the horn to its pay. A leader's horn adds a row to raids, members get
 * a ticket into the raid server's room, that server reports who is present and at last the result,
 * and the result becomes blasons in the treasury. Nothing is kept in memory between requests: all
 * state lies in raids and raid_healers, and a guild's row with the highest id is its current raid.
 * last_raid decides whether that row still counts, and the horn, the entrance and the call to
 * members go by its answer. Presence and result are written only while finished_at is null, so the
 * first result closes the raid.
 */
#include "site/guild_raids.h"

#include "base/date.h"
#include "base/digests.h"
#include "data/weeks.h"
#include "site/guild_days.h"
#include "site/guild_treasury.h"
#include "site/guilds.h"
#include "site/players.h"
#include "site/rooms.h"

#include <cmath>

namespace {

constexpr double HELD_SECONDS = 60;       // a place waits so long for who has asked for it
constexpr double LOST_SECONDS = 600;      // after the start; then no result will come
constexpr double FORGOTTEN_SECONDS = 900; // an unused waiting room has closed by then
constexpr int SHOWN = 5;

// What a raid brings the treasury
constexpr double RAID_BLASONS = 10;
constexpr double HEALER_SHARE = 0.05; // share of all healing; who did less does not count
constexpr double LEVEL_STEP = 0.1;    // more for each level above the fighters

// clang-format off
constexpr char const* MARK_THE_PRESENT = // as many of each name as there are. Who was in the fight keeps her place
    "WITH named AS (SELECT player, name, row_number() OVER (PARTITION BY name ORDER BY inside DESC, asked_at DESC) AS place "
    "FROM raid_healers JOIN players ON id = player WHERE raid = ?1) "
    "UPDATE raid_healers SET inside = (inside AND ?3) OR player IN (SELECT player FROM named WHERE place <= "
    "(SELECT count(*) FROM json_each(?2, '$.players') WHERE value = name)) WHERE raid = ?1";
// clang-format on

// The guild's newest raid. Nothing before its first horn, and once no result can come.
std::optional<GuildRaid> last_raid(Visit& visit, int guild)
{
    GuildRaid raid;
    RaidReport result;
    bool has_ended = false;
    double opened_at = 0;
    double started_at = 0;
    double present_at = 0;
    std::string present;
    Rows rows = visit.data.ask(
        "SELECT id, level, started_at NOT NULL, blasons, won, held, seconds, monster_left, finished_at NOT NULL, "
        "opened_at, started_at, present_at, present FROM raids WHERE guild = ? ORDER BY id DESC LIMIT 1",
        guild);
    if (!rows.next(
            raid.id, raid.level, raid.started, raid.blasons, result.won, result.held, result.seconds,
            result.monster_left, has_ended, opened_at, started_at, present_at, present))
        return {};
    // A finished raid is returned however old it is. The result columns are null until then, so
    // what was read into result is attached only here.
    if (has_ended) {
        raid.result = result;
        return raid;
    }
    PresencePost const room = read_as<PresencePost>(Json::parse(present));
    // Before the start, a list that was not renewed for 900 seconds counts as an empty room. After
    // the start it is kept at any age, since LOST_SECONDS then decides.
    if (raid.started || visit.now < present_at + FORGOTTEN_SECONDS)
        raid.present = room.players;
    // An unstarted raid with nobody inside ends with its week, because its level was reckoned for
    // that week. With players in the room it may outlast Monday.
    bool const is_old = raid.present.empty() && week_number(opened_at) != week_number(visit.now);
    // A started raid is given up 601 seconds after its start, an unstarted one when its room was
    // reported closed or it is old. Returning nothing is what lets sound_horn open a new raid.
    bool const is_lost = raid.started ? visit.now > started_at + LOST_SECONDS : room.closed || is_old;
    return is_lost ? std::nullopt : std::optional{raid};
}

// A raid counts for the week in which the horn was sounded: its level comes from there.
NextRaid next_raid(Visit& visit, int guild)
{
    std::vector<int> levels;
    for (GuildFighter const& fighter : fighters_of(visit, guild))
        levels.push_back(fighter.level);
    // Base is what the fighters' levels give by themselves. It is returned beside the level,
    // because the distance between the two raises the pay.
    int const base = raid_team_level(levels);
    int const beaten = visit.data.number(
        "SELECT max(level) FROM raids WHERE guild = ? AND won AND opened_at >= ?", guild,
        week_start(week_number(visit.now)));
    // With a base of 12 and level 14 beaten this week, the next raid has level 15. With a base of
    // 20 and the same victory it has 20: the week's ladder never pulls a guild below its fighters.
    return {std::max(base, beaten + 1), base};
}

std::optional<BestRaid> best_raid(Visit& visit, int guild)
{
    double const monday = week_start(week_number(visit.now));
    // Both times must lie in this week, so a raid opened on Sunday and fought on Monday is not
    // ranked. An unfinished raid has no fought_at and drops out by the same comparison. A higher
    // level beats a larger share, and a shorter fight decides between equals.
    Rows rows = visit.data.ask(
        "SELECT 1 - monster_left AS share, level, seconds FROM raids WHERE guild = ?1 AND fought_at >= ?2 "
        "AND opened_at >= ?2 ORDER BY level DESC, share DESC, seconds LIMIT 1",
        guild, monday);
    BestRaid best;
    if (!rows.next(best.share, best.level, best.seconds))
        return {};
    // The rank is one more than the number of other guilds with a better raid; a guild with three
    // better raids counts once, and equals share a rank. The seconds are negated so that the
    // shorter fight is the greater value in the row comparison. INDEXED BY makes the query fail if
    // raids_by_time is gone or unusable, so index and query have to change together.
    best.rank = visit.data.number( // newer SQLites would rather read all raids ever, guild by guild
        "SELECT 1 + count(DISTINCT guild) FROM raids INDEXED BY raids_by_time WHERE guild <> ?1 AND fought_at >= ?2 "
        "AND opened_at >= ?2 AND (level, 1 - monster_left, -seconds) > (?3, ?4, ?5)",
        guild, monday, best.level, best.share, -best.seconds);
    return best;
}

std::vector<PastRaid> past_raids(Visit& visit, int guild)
{
    std::vector<PastRaid> raids;
    Rows rows = visit.data.ask(
        "SELECT id, won, held, monster_left, seconds, level, finished_at, fighters_alive FROM raids "
        "WHERE guild = ? AND finished_at IS NOT NULL ORDER BY finished_at DESC LIMIT ?",
        guild, SHOWN);
    // The same raid object is filled again for each row. Healers are therefore added to the copy
    // in raids; added to raid itself, they would be carried into the next one.
    for (PastRaid raid; rows.next(
             raid.id, raid.won, raid.held, raid.monster_left, raid.seconds, raid.level, raid.finished_at,
             raid.fighters_alive);) {
        raids.push_back(raid);
        // Rows without healing belong to players who asked for a place but do not appear in the
        // result.
        Rows healers = visit.data.ask(
            "SELECT name, healing, token FROM raid_healers JOIN players ON id = player "
            "WHERE raid = ? AND healing IS NOT NULL ORDER BY healing DESC",
            raid.id);
        for (PastRaid::Healer each; healers.next(each.name, each.healing, each.token);)
            raids.back().healers.push_back(each);
    }
    return raids;
}

// What members do

SiteReply sound_horn(Visit& visit)
{
    introduce(visit);
    std::optional<Membership> const mine = membership(visit);
    if (!mine || !mine->leads())
        return refuse();
    std::optional<GuildRaid> const last = last_raid(visit, mine->guild);
    // While a raid is open, another horn changes nothing and merely returns the state. So a guild
    // has no second raid until the first has a result or is given up.
    if (!last || last->result) {
        NextRaid const next = next_raid(visit, mine->guild);
        // The base is stored with the level, since fighters may learn more before the result comes
        // and take_result needs the distance as it was at the horn.
        visit.data.change(
            "INSERT INTO raids (guild, level, base, opened_at) VALUES (?, ?, ?, ?)", mine->guild, next.level,
            next.base, visit.seconds());
    }
    return guild_state(visit);
}

// Relies on last_raid having emptied the list of a room that was not heard of for too long.
bool has_room(GuildRaid const& raid) // the raid server has one
{
    return raid.started || !raid.present.empty();
}

int others_in(Visit& visit, GuildRaid const& raid) // counts who is on the way, too
{
    // The inside marks stay in the table when a room closes, so they count only while there is
    // one. The player is left out of the count, else her own place could keep her from coming back
    // into a full room.
    return visit.data.number(
        "SELECT count(*) FROM raid_healers WHERE raid = ? AND player <> ? AND ((inside AND ?) OR asked_at > ?)",
        raid.id, visit.player, has_room(raid), visit.now - HELD_SECONDS);
}

// Everybody in a room gets the fighters as they were when it opened, also if one has learnt something since.
RaidConfig fight_of(Visit& visit, int guild, GuildRaid const& raid)
{
    std::string team;
    // The stored team holds as soon as the raid has started or somebody is reported present. Until
    // then each entrant has it built anew and stored, so a raid opened yesterday gets today's
    // fighters.
    if (has_room(raid) && visit.data.ask("SELECT team FROM raids WHERE id = ? AND team <> ''", raid.id).next(team))
        return read_as<RaidConfig>(Json::parse(team));
    RaidConfig fight{.fighters = {}, .level = raid.level};
    for (GuildFighter const& fighter : fighters_of(visit, guild))
        fight.fighters.push_back(fighter);
    visit.data.change("UPDATE raids SET team = ? WHERE id = ?", json_of(fight), raid.id);
    return fight;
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
    // Counted before the player's own row is written; zero means that she is the first, which also
    // makes her leader in the ticket.
    int const others = others_in(visit, *raid);
    if (others >= RAID_HEALERS)
        return refuse("full");
    // A repeated request renews only asked_at and so holds the place for another 60 seconds. The
    // inside mark of the row is left alone.
    visit.data.change(
        "INSERT INTO raid_healers (raid, player, asked_at) VALUES (?, ?, ?) "
        "ON CONFLICT DO UPDATE SET asked_at = excluded.asked_at",
        raid->id, visit.player, visit.seconds());
    RaidTicket const ticket{
        .raid = std::to_string(raid->id),
        .player = visit.player,
        .guild = std::to_string(mine->guild),
        .leader = mine->leads() || others == 0, // else a guild whose leader is away would wait in vain
        .config = fight_of(visit, mine->guild, *raid)};
    return tell(RaidEntrance{.url = visit.keys.raid_url, .pass = let_into_room(visit, ticket)});
}

SiteReply call_members(Visit& visit)
{
    introduce(visit);
    std::optional<Membership> const mine = membership(visit);
    std::optional<GuildRaid> const raid = mine ? last_raid(visit, mine->guild) : std::nullopt;
    if (!raid || raid->result)
        return refuse("no_raid");
    InviteTicket call{
        .raid = std::to_string(raid->id), .from = name_of(visit, visit.player), .guild = {}, .level = raid->level};
    for (int const member : read_as<RaidCall>(visit.body).members) {
        // The ids come from the request, so each is looked up within the caller's own guild. Ids
        // of other guilds and the caller's own find no row and are passed over.
        Rows rows = visit.data.ask(
            "SELECT name, player FROM members JOIN guilds ON guilds.id = guild "
            "WHERE members.id = ? AND guild = ? AND player <> ?",
            member, mine->guild, visit.player);
        // The call carries the SHA-256 of the player's id instead of the id itself. The guild's
        // name is filled in by the same row.
        if (PlayerId player; rows.next(call.guild, player))
            call.to.push_back(sha256(player.text));
    }
    if (call.to.empty())
        return refuse("no_member");
    return tell(SignedCall{call_into_room(visit, call)});
}

// From the raid server. What is unknown or known already is taken as well, else it would come again.

SiteReply take_presence(Visit& visit)
{
    PresencePost const post = read_as<PresencePost>(visit.body);
    std::string const names = json_of(post);
    // Has to be read before the update, which may set started_at. The report that announces the
    // start thus still replaces the inside marks; later ones only add to them, so who drops out of
    // a running fight keeps her place.
    bool const had_started = visit.data.number("SELECT started_at FROM raids WHERE id = ?", visit.pieces[0]) != 0;
    // The comparison with present_at drops a report that was overtaken by a newer one. If the row
    // does not change, because the raid is unknown, finished or already further on, the marks of
    // the healers stay as they are too.
    if (visit.data.change(
            "UPDATE raids SET present = ?2, present_at = ?3, "
            "started_at = CASE WHEN started_at IS NULL AND ?4 THEN ?3 ELSE started_at END "
            "WHERE id = ?1 AND finished_at IS NULL AND present_at <= ?3",
            visit.pieces[0], names, visit.sent_at, post.started) > 0)
        visit.data.change(MARK_THE_PRESENT, visit.pieces[0], names, had_started);
    return {};
}

int blasons_of(Visit& visit, int guild, int climb, RaidReport const& result)
{
    double healing = 0;
    for (auto const& [player, amount] : result.healing)
        healing += amount;
    // Of 1000 points healed in all, 50 count and 49 do not. The test for more than zero matters
    // when nobody healed: the threshold is then zero and everybody would pass.
    auto const healers = std::count_if(result.healing.begin(), result.healing.end(), [healing](auto const& each) {
        return each.second > 0 && each.second >= HEALER_SHARE * healing;
    });
    GuildRules const& rules = guild_rules();
    // The clamp keeps the index inside the table: a raid without any counted healer is paid like
    // one with a single healer.
    double const group =
        rules.group[static_cast<std::size_t>(std::clamp<std::ptrdiff_t>(healers, 1, RAID_HEALERS) - 1)];
    int const coffers = treasury_of(visit, guild).upgrades[GuildUpgrade::coffers];
    // With a group factor of 1, a quarter of the monster left, level 15 on a base of 12 and
    // coffers at level 2 with a step of 0.1, this is 10 * 0.75 * 1.3 * 1.2 = 11.7, paid as 12. A
    // lost raid is paid too, by the share that was beaten.
    return static_cast<int>(std::lround(
        RAID_BLASONS * group * (1 - result.monster_left) * (1 + LEVEL_STEP * climb) *
        (1 + rules.upgrades[GuildUpgrade::coffers].step * coffers)));
}

SiteReply take_result(Visit& visit)
{
    RaidResultPost const post = read_as<RaidResultPost>(visit.body);
    RaidReport const& result = post.result;
    int raid = 0;
    int guild = 0;
    int climb = 0;
    // A result sent twice finds finished_at set and ends here, so it cannot pay twice.
    if (!visit.data
             .ask("SELECT id, guild, level - base FROM raids WHERE id = ? AND finished_at IS NULL", visit.pieces[0])
             .next(raid, guild, climb))
        return {};
    // Each day pays its best raid: what others of the day have paid is taken off.
    double const fought_at = post.finished_at - result.seconds;
    // The day is that of the fight's beginning, so a raid begun before midnight and finished after
    // it still belongs to the earlier day.
    double const midnight = std::floor(fought_at / DAY_SECONDS) * DAY_SECONDS;
    // Each row stores only what it added, so the sum is the day's best so far. Raids worth 8, 11
    // and 9 store 8, 3 and 0, which makes 11. This raid is not in the sum yet, as its fought_at is
    // written only below.
    int const paid = visit.data.number(
        "SELECT sum(blasons) FROM raids WHERE guild = ? AND fought_at >= ? AND fought_at < ?", guild, midnight,
        midnight + DAY_SECONDS);
    int const blasons = std::max(0, blasons_of(visit, guild, climb, result) - paid);
    visit.data.change(
        "UPDATE raids SET finished_at = ?, fought_at = ?, won = ?, held = ?, seconds = ?, monster_left = ?, "
        "fighters_alive = ?, blasons = ? WHERE id = ?",
        post.finished_at, fought_at, result.won, result.held, result.seconds, result.monster_left,
        result.fighters_alive, blasons, raid);
    visit.data.change("UPDATE guilds SET blasons = blasons + ? WHERE id = ?", blasons, guild);
    // Who has no row yet gets one here, so healing is kept even for a player without a recorded
    // request.
    for (auto const& [player, amount] : result.healing)
        visit.data.change(
            "INSERT INTO raid_healers (raid, player, healing) VALUES (?, ?, ?) "
            "ON CONFLICT DO UPDATE SET healing = excluded.healing",
            raid, player, amount);
    return {};
}

// Older raids kept their result as JSON in one column. Text that is not valid JSON is replaced by
// an empty object, from which json_extract gives null instead of an error. With base taken from
// level, such raids have a climb of 0, and their times all fall back on opened_at.
constexpr NewColumn NEW_COLUMNS[] = {
    {"raids", "base", "result", "level"},
    {"raids", "started_at", "started", "CASE WHEN started THEN opened_at END"},
    {"raids", "finished_at", "result", "CASE WHEN result IS NOT NULL THEN opened_at END"},
    {"raids", "fought_at", "result", "CASE WHEN result IS NOT NULL THEN opened_at END"},
    {"raids", "won", "result", "json_extract(iif(json_valid(result), result, '{}'), '$.won')"},
    {"raids", "held", "result", "json_extract(iif(json_valid(result), result, '{}'), '$.held')"},
    {"raids", "seconds", "result", "json_extract(iif(json_valid(result), result, '{}'), '$.seconds')"},
    {"raids", "monster_left", "result", "json_extract(iif(json_valid(result), result, '{}'), '$.monster_left')"},
    {"raids", "fighters_alive", "result", "json_extract(iif(json_valid(result), result, '{}'), '$.fighters_alive')"},
};

constexpr Route ROUTES[] = {
    {SOUND_HORN, sound_horn},        {ENTER_RAID, let_in},
    {CALL_MEMBERS, call_members},    {TELL_PRESENCE, take_presence},
    {TELL_RAID_RESULT, take_result},
};

} // namespace

void show_raids(Visit& visit, int guild, GuildState& state)
{
    state.raid = last_raid(visit, guild);
    state.raid_next = next_raid(visit, guild);
    state.raid_best = best_raid(visit, guild);
    state.raids = past_raids(visit, guild);
}

// A null finished_at marks an open raid. AUTOINCREMENT never gives an id twice, which keeps the
// highest id the newest. The primary key of raid_healers is what the ON CONFLICT clauses above
// rest on, and raids_by_time holds every column that the ranking reads.
Subject const GUILD_RAIDS{
    R"(CREATE TABLE IF NOT EXISTS raids (
           id INTEGER PRIMARY KEY AUTOINCREMENT, guild INTEGER NOT NULL REFERENCES guilds ON DELETE CASCADE,
           level INTEGER NOT NULL, base INTEGER NOT NULL, opened_at INTEGER NOT NULL, started_at INTEGER,
           present TEXT NOT NULL DEFAULT '{}', present_at INTEGER NOT NULL DEFAULT 0,
           team TEXT NOT NULL DEFAULT '', finished_at INTEGER, fought_at INTEGER,
           won INTEGER, held INTEGER, seconds REAL, monster_left REAL, fighters_alive INTEGER,
           blasons INTEGER NOT NULL DEFAULT 0);
       CREATE INDEX IF NOT EXISTS raids_by_guild ON raids (guild, id);
       CREATE INDEX IF NOT EXISTS raids_by_time ON raids (fought_at, opened_at, level, monster_left, seconds, guild);
       CREATE TABLE IF NOT EXISTS raid_healers (
           raid INTEGER REFERENCES raids ON DELETE CASCADE, player TEXT, asked_at INTEGER NOT NULL DEFAULT 0,
           inside INTEGER NOT NULL DEFAULT 0, healing REAL, PRIMARY KEY (raid, player)) WITHOUT ROWID)",
    ROUTES, NEW_COLUMNS};
