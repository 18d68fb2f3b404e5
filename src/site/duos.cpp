/*
 * Runs the daily duo for two friends: a host invites, both get a way into one room on the raid
 * server, and the run's result comes back to take_result. That closes the room, marks the pair's
 * best run of the day and books pearls, shards and a bond point; claim hands out what is due. The
 * day stored with a room, not the clock, decides its fighters, its rule and the day it counts for.
 * StreakOfDays holds the rules on missed days and touches no database, so callers load it with
 * streak_of and store it with keep.
 */
#include "site/duos.h"

#include "base/date.h"
#include "base/digests.h"
#include "data/weeks.h"
#include "site/boards.h"
#include "site/friends.h"
#include "site/players.h"
#include "site/rooms.h"
#include "wire/raid_result.h"

namespace {

constexpr double OPEN_SECONDS = 1800; // both may come back so long
constexpr int MOST_PEARLS = 10;       // a run pays no more
constexpr int STREAK_STEP = 7;        // days for one more pearl, and for a chest
constexpr int CHEST_SHARDS = 3;
constexpr int DAY_PRICE = 10; // pearls
constexpr int BOND_STEP = 5;  // points for a level

int week_of(int day)
{
    return week_number(day * DAY_SECONDS);
}

DuoRuleId rule_of(int day)
{
    return duo_rules()[static_cast<std::size_t>(day) % duo_rules().size()].id;
}

// The team is a window on the list of fighters that moves on by one each day and wraps at its end.
// With 7 fighters, day 6 puts index 6 in slot 1, and day 7 puts index 0 there.
std::vector<RaidFighter> team_of(int day)
{
    std::vector<RaidFighter> team;
    std::span<Fighter const> const all = duo_fighters();
    for (int slot = 1; slot <= RAID_FIGHTERS; ++slot)
        team.push_back({slot, all[static_cast<std::size_t>(day + slot - 1) % all.size()].id, DUO_FIGHTER_LEVEL});
    return team;
}

// Players

StreakOfDays streak_of(Visit& visit, PlayerId const& player)
{
    StreakOfDays streak;
    visit.data.ask("SELECT streak, last_day, forgiven_week FROM duo_players WHERE player = ?", player)
        .next(streak.days, streak.last_day, streak.forgiven_week);
    return streak;
}

// Writes the streak alone: what is due to the player stays as it is when her row exists, and
// starts at 0 when it is new.
void keep(Visit& visit, PlayerId const& player, StreakOfDays const& streak)
{
    visit.data.change(
        "INSERT INTO duo_players (player, streak, last_day, forgiven_week) VALUES (?1, ?2, ?3, ?4) "
        "ON CONFLICT DO UPDATE SET streak = ?2, last_day = ?3, forgiven_week = ?4",
        player, streak.days, streak.last_day, streak.forgiven_week);
}

// Whole weeks count: a streak of 13 days adds 1 pearl, one of 14 adds 2, until MOST_PEARLS is
// reached.
int pearls_for(int streak)
{
    return std::min(MOST_PEARLS, DUO_PEARLS + streak / STREAK_STEP);
}

int loots_taken(Visit& visit, PlayerId const& player, int day)
{
    return visit.data.number("SELECT count(*) FROM duo_loots WHERE player = ? AND day = ?", player, day);
}

// A friendship is one row, whoever asked, so both directions are tried. A request not yet accepted
// has no friends_since and does not count.
PlayerId friend_called(Visit& visit, SpeakerToken const& token) // empty: no friend has this token
{
    PlayerId id;
    visit.data
        .ask(
            "SELECT id FROM players JOIN friendships ON (asker = id AND asked = ?2) OR (asker = ?2 AND asked = id) "
            "WHERE token = ?1 AND friends_since IS NOT NULL",
            token, visit.player)
        .next(id);
    return id;
}

// Rooms

struct Room {
    int id = 0;
    PlayerId host;
    PlayerId guest;
    int day = 0;
};

// Each host's newest one alone, and of two who call each other, the newer one.
std::string const IS_OPEN =
    "finished_at IS NULL AND created_at > ?2 AND NOT EXISTS (SELECT 1 FROM duos AS newer "
    "WHERE newer.host IN (duos.host, duos.guest) AND newer.id > duos.id AND duos.host IN (newer.host, newer.guest)) ";

// IS_OPEN reads ?2 as the earliest creation time, so each query that uses it must bind that there.
// The half hour runs from the invitation, not from the last entry. A host's newer room hides her
// older ones even when it is finished.
std::optional<Room> open_room(Visit& visit, int id)
{
    Room room{.id = id, .host = {}, .guest = {}};
    Rows rows = visit.data.ask(
        "SELECT host, guest, day FROM duos WHERE id = ?1 AND " + IS_OPEN, id, visit.now - OPEN_SECONDS);
    return rows.next(room.host, room.guest, room.day) ? std::optional{room} : std::nullopt;
}

// Fighters, rule and day come from the room's own day, so that one who comes back after midnight
// finds the same run. The host is the leader.
DuoEntrance way_into(Visit& visit, Room const& room)
{
    RaidTicket const ticket{
        .raid = raid_of_duo(room.id),
        .player = visit.player,
        .leader = visit.player == room.host,
        .config = {
            .duo = true,
            .fighters = team_of(room.day),
            .seconds = DUO_MAX_SECONDS,
            .rule = rule_of(room.day),
            .day = day_text(room.day * DAY_SECONDS)}};
    return {.url = visit.keys.raid_url, .pass = let_into_room(visit, ticket)};
}

DuoPass call_other(Visit& visit, Room const& room)
{
    return {call_into_room(
        visit,
        {.to = {sha256((visit.player == room.host ? room.guest : room.host).text)},
         .raid = raid_of_duo(room.id),
         .from = name_of(visit, visit.player),
         .guild = {},
         .level = DUO_FIGHTER_LEVEL,
         .duo = true})};
}

// Nothing is stored until all checks have passed. The host needs progress of her own, and the
// guest must be a friend who is online now.
SiteReply invite(Visit& visit)
{
    PlayerId const guest = friend_called(visit, read_as<DuoWish>(visit.body).token);
    if (!visit.data.ask("SELECT 1 FROM players WHERE id = ? AND waves IS NOT NULL", visit.player).next())
        return refuse("no_progress");
    if (guest.empty())
        return refuse("no_duo");
    double seen_at = 0;
    visit.data.ask("SELECT seen_at FROM players WHERE id = ?", guest).next(seen_at);
    if (!is_online(visit, seen_at))
        return refuse("offline");
    if (visit.keys.raid_url.empty())
        return refuse("no_server");
    int const today = visit.day();
    visit.data.change(
        "INSERT INTO duos (host, guest, day, created_at) VALUES (?, ?, ?, ?)", visit.player, guest, today,
        visit.seconds());
    // The id is that of the connection's latest insert, so it must be read before anything else is
    // inserted.
    Room const room{visit.data.last_id(), visit.player, guest, today};
    DuoEntrance way = way_into(visit, room);
    way.invitation = call_other(visit, room);
    return tell(way);
}

// Lets host or guest back in while the room is open, and calls the other one again. A wish without
// a room asks for id 0, which no room has, as ids start at 1.
SiteReply let_in(Visit& visit)
{
    std::optional<Room> const room = open_room(visit, read_as<DuoWish>(visit.body).duo.value_or(0));
    if (!room || (visit.player != room->host && visit.player != room->guest))
        return refuse("no_duo");
    if (visit.keys.raid_url.empty())
        return refuse("no_server");
    DuoEntrance way = way_into(visit, *room);
    way.recall = call_other(visit, *room);
    return tell(way);
}

// Payment

SiteReply claim(Visit& visit)
{
    // Pearls are paid out when the wish asks for them, shards in any case. The flag is bound as 0
    // or 1 and multiplied: with 12 pearls and 3 shards due, a claim without pearls pays 0 and 3
    // and leaves the 12 for later.
    bool const with_pearls = read_as<DuoWish>(visit.body).pearls.value_or(false);
    DuoPayment paid;
    visit.data.ask("SELECT pearls_due * ?2, shards_due FROM duo_players WHERE player = ?1", visit.player, with_pearls)
        .next(paid.pearls, paid.shards);
    // Takes off just what was paid, not all that is due, so that pearls not asked for stay.
    visit.data.change(
        "UPDATE duo_players SET pearls_due = pearls_due - ?, shards_due = shards_due - ? WHERE player = ?",
        paid.pearls, paid.shards, visit.player);
    return tell(paid);
}

SiteReply buy_day(Visit& visit)
{
    StreakOfDays streak = streak_of(visit, visit.player);
    if (!streak.buy(visit.day()))
        return refuse();
    keep(visit, visit.player, streak);
    return {};
}

// Books one player's share of a finished run. The streak grows even when the pair did not hold out
// long enough for pearls.
void pay(Visit& visit, PlayerId const& player, PlayerId const& other, int day, bool held)
{
    StreakOfDays streak = streak_of(visit, player);
    int const before = streak.last_day;
    streak.play(day);
    // Must come before the last update here, which needs the player's row: on her first run it is
    // keep that makes it.
    keep(visit, player, streak);
    // A second run on the same day leaves last_day alone and so brings no second chest. Going from
    // 6 days to 7 brings 3 shards, from 7 to 8 none.
    bool const grown = streak.last_day != before;
    int const shards = grown && streak.days % STREAK_STEP == 0 ? CHEST_SHARDS : 0;
    // The order matters: the loot is recorded only when the run held and the day's limit leaves
    // room. The key of player, day and friend makes a repeat insert change 0 rows, so the same
    // friend pays once a day.
    bool const pays = held && loots_taken(visit, player, day) < DUO_LOOTS_PER_DAY &&
        visit.data.change("INSERT OR IGNORE INTO duo_loots VALUES (?, ?, ?)", player, day, other) > 0;
    visit.data.change(
        "UPDATE duo_players SET pearls_due = pearls_due + ?, shards_due = shards_due + ? WHERE player = ?",
        pays ? pearls_for(streak.days) : 0, shards, player);
}

// What is unknown or known already is taken as well, else it would come again.
SiteReply take_result(Visit& visit)
{
    RaidResultPost const post = read_as<RaidResultPost>(visit.body);
    Room room;
    if (!visit.data.ask("SELECT id, host, guest, day FROM duos WHERE id = ? AND finished_at IS NULL", visit.pieces[0])
             .next(room.id, room.host, room.guest, room.day))
        return {};
    // Sets finished_at, which the query above wants empty: the same result sent twice is booked
    // once. It must also come before the search for the best run, which looks at finished ones.
    visit.data.change(
        "UPDATE duos SET finished_at = ?, seconds = ?, stage = ? WHERE id = ?", post.finished_at, post.result.seconds,
        post.result.stage, room.id);
    // The second = compares: best becomes 1 for the run with the most seconds and 0 for the pair's
    // others that day. Of equal runs the one with the lowest id wins.
    visit.data.change( // the pair's best run of that day shows, whoever was the host
        "UPDATE duos SET best = id = (SELECT id FROM duos WHERE host IN (?1, ?2) AND guest IN (?1, ?2) AND +day = ?3 "
        "AND finished_at IS NOT NULL ORDER BY seconds DESC, id LIMIT 1) "
        "WHERE host IN (?1, ?2) AND guest IN (?1, ?2) AND +day = ?3",
        room.host, room.guest, room.day);
    bool const held = post.result.seconds >= DUO_PEARL_SECONDS;
    pay(visit, room.host, room.guest, room.day, held);
    pay(visit, room.guest, room.host, room.day, held);
    // The smaller id goes first, so a pair has a single row whoever was the host. duo_bond looks
    // it up in the same order.
    if (held)
        visit.data.change(
            "INSERT INTO duo_bonds VALUES (min(?1, ?2), max(?1, ?2), 1) "
            "ON CONFLICT DO UPDATE SET points = points + 1",
            room.host, room.guest);
    return {};
}

// clang-format off
std::string const CIRCLES =
    "WITH circle (id) AS (SELECT friend FROM circles WHERE player = ?2), "
    "unseen (id) AS (SELECT player FROM erased WHERE hidden = 1 AND player NOT IN circle " // as `sees` tells
    "AND player NOT IN (SELECT asker FROM friendships WHERE asked = ?2)) ";
// clang-format on

std::string pairs_in(std::string const& players)
{
    // CROSS JOIN makes SQLite start from the few players and look up their runs, instead of
    // walking through the whole day. Host and guest are asked apart so that each half can use its
    // own index, and UNION drops a pair found by both.
    std::string const pairs = "SELECT duos.id FROM " + players + " CROSS JOIN duos ON day = ?1 AND best AND ";
    return "(" + pairs + "host = " + players + ".id UNION " + pairs + "guest = " + players + ".id)";
}

// Shows the day's best run of each pair, for all or for the visitor's circle. A pair is left out
// as soon as one of the two is in unseen. The parts of the query share their numbers: ?1 is the
// day, ?2 the visitor.
SiteReply show_board(Visit& visit)
{
    bool const friends = visit.query["scope"] == "friends";
    std::string const pairs = " FROM " + (friends ? pairs_in("circle") + " CROSS JOIN duos USING (id)" : "duos") +
        " WHERE day = ?1 AND best AND id NOT IN " + pairs_in("unseen");
    DuoBoard board;
    // Counts all pairs that match, also those beyond the rows shown.
    board.pairs = visit.data.number(CIRCLES + "SELECT count(*)" + pairs, visit.day(), visit.player);
    // The limit applies before the names are joined, so names are fetched for the shown rows
    // alone. The outer query sorts again because a join need not keep the order.
    Rows rows = visit.data.ask(
        CIRCLES +
            "SELECT host = ?2 OR guest = ?2, seconds, stage, one.name, other.name, one.healer_class, "
            "other.healer_class FROM (SELECT *" +
            pairs +
            " ORDER BY seconds DESC, finished_at, id LIMIT ?3) AS pair JOIN players AS one ON one.id = host "
            "JOIN players AS other ON other.id = guest ORDER BY seconds DESC, finished_at, pair.id",
        visit.day(), visit.player, MOST_ROWS);
    // One row is filled again and again, and its two names and classes must exist before next
    // writes into them. The rank goes up with each row, so equal runs still get different ranks.
    DuoRow row{.names = std::vector<std::string>(2), .classes = std::vector<ClassId>(2)};
    while (rows.next(row.me, row.seconds, row.stage, row.names[0], row.names[1], row.classes[0], row.classes[1])) {
        ++row.rank;
        board.top.push_back(row);
    }
    return tell(board);
}

// For older databases, works out the best run of each pair and day. It reads older_duos, the name
// the table bears while its rows are copied. With max(seconds), SQLite takes the bare id from the
// row that holds the maximum.
constexpr NewColumn NEW_COLUMNS[] = {
    {"duos", "best", "day",
     "id IN (SELECT id FROM (SELECT id, max(seconds) FROM older_duos WHERE finished_at IS NOT NULL "
     "GROUP BY day, min(host, guest), max(host, guest)))"},
};

constexpr Route ROUTES[] = {
    {INVITE_TO_DUO, invite}, {ENTER_DUO, let_in},         {CLAIM_DUO, claim},
    {BUY_DUO_DAY, buy_day},  {SEE_DUO_BOARD, show_board}, {TELL_DUO_RESULT, take_result},
};

} // namespace

// Counts the missed days between last_day and today, where the first in each week not yet forgiven
// is free and uses up that week. With last_day 10 and today 13, both missed days in one fresh
// week, day 11 is forgiven and the result is 1. It stops at 2, which means two or more.
int StreakOfDays::forgive(int today)
{
    int missed = 0;
    for (int day = last_day + 1; day < today && missed < 2; ++day)
        if (week_of(day) > forgiven_week)
            forgiven_week = week_of(day);
        else
            ++missed;
    return missed;
}

// Works on a copy, so that asking uses up no forgiveness.
int StreakOfDays::to_buy(int today) const
{
    StreakOfDays then = *this;
    return days > 0 ? then.forgive(today) : 0;
}

// With one day to buy the streak still stands, as it can be saved; with two it is lost.
int StreakOfDays::standing(int today) const
{
    return to_buy(today) < 2 ? days : 0;
}

// A result for the same day or an earlier one changes nothing. With 6 days and last_day 20,
// playing on 21 makes 7; playing on 23, when 22 is not forgiven, starts again at 1.
void StreakOfDays::play(int today)
{
    if (last_day >= today)
        return;
    // The test for days comes first, so that a player without a streak uses up no forgiveness.
    bool const goes_on = days > 0 && forgive(today) == 0;
    days = goes_on ? days + 1 : 1;
    last_day = today;
}

// Closes a gap of exactly one unforgiven day. The days do not grow; last_day moves to yesterday,
// so that a run today goes on from there and a second purchase is refused.
bool StreakOfDays::buy(int today)
{
    if (to_buy(today) != 1)
        return false;
    // to_buy tried this on a copy; here the forgiven week is really used up.
    forgive(today);
    last_day = today - 1;
    return true;
}

// Nothing when the two have no bond yet. Levels are whole steps: 12 points give level 2.
std::optional<DuoBond> duo_bond(Visit& visit, PlayerId const& other)
{
    DuoBond bond;
    Rows rows = visit.data.ask(
        "SELECT points, points / ?3 FROM duo_bonds WHERE one = min(?1, ?2) AND other = max(?1, ?2)", visit.player,
        other, BOND_STEP);
    return rows.next(bond.points, bond.level) ? std::optional{bond} : std::nullopt;
}

DuoState duo_state(Visit& visit)
{
    int const today = visit.day();
    StreakOfDays const streak = streak_of(visit, visit.player);
    // Plays today on a copy that is not stored, to show what a run would pay now. If she has
    // played today, the copy stays the same.
    StreakOfDays next = streak;
    next.play(today);
    DuoState state;
    state.rule = rule_of(today);
    state.pearls = pearls_for(next.days);
    for (RaidFighter const& fighter : team_of(today))
        state.fighters.push_back({fighter.id});
    bool const at_risk = streak.to_buy(today) == 1;
    state.streak = {
        .days = streak.standing(today),
        .played_today = streak.last_day == today,
        .at_risk = at_risk,
        .price = at_risk ? DAY_PRICE : 0};

    state.loots.taken = loots_taken(visit, visit.player, today);
    Rows paid = visit.data.ask(
        "SELECT token FROM duo_loots JOIN players ON id = friend WHERE player = ? AND day = ?", visit.player, today);
    for (SpeakerToken token; paid.next(token);)
        state.loots.with.push_back(token);

    Rows open = visit.data.ask(
        "SELECT duos.id, name, host = ?1 FROM duos "
        "JOIN players ON players.id = CASE host WHEN ?1 THEN guest ELSE host END "
        "WHERE (host = ?1 OR guest = ?1) AND " +
            IS_OPEN + "ORDER BY duos.id DESC",
        visit.player, visit.now - OPEN_SECONDS);
    DuoCall call;
    // IS_OPEN leaves at most one room that she hosts, so hosting is not overwritten; the others
    // are invitations, newest first.
    for (bool hers = false; open.next(call.duo, call.name, hers);)
        if (hers)
            state.hosting = call;
        else
            state.invites.push_back(call);

    Rows best = visit.data.ask( // + makes it look among her runs, not among all of the day
        "SELECT seconds, name FROM duos JOIN players ON players.id = CASE host WHEN ?1 THEN guest ELSE host END "
        "WHERE +day = ?2 AND finished_at IS NOT NULL AND (host = ?1 OR guest = ?1) "
        "ORDER BY seconds DESC LIMIT 1",
        visit.player, today);
    if (DuoBest run; best.next(run.seconds, run.name))
        state.best = run;

    // The count is 1 however much is due, and nothing is set when both sums are 0.
    Rows due = visit.data.ask(
        "SELECT 1, shards_due FROM duo_players WHERE player = ? AND pearls_due + shards_due > 0", visit.player);
    if (DuoDue waiting; due.next(waiting.count, waiting.shards))
        state.due = waiting;
    return state;
}

// AUTOINCREMENT keeps an id from being given twice, and IS_OPEN relies on a higher id being newer.
// The indexes with WHERE best hold just the runs that a board may show.
Subject const DUOS{
    R"(CREATE TABLE IF NOT EXISTS duos (
           id INTEGER PRIMARY KEY AUTOINCREMENT, host TEXT NOT NULL REFERENCES players, guest TEXT NOT NULL REFERENCES players,
           day INTEGER NOT NULL, created_at INTEGER NOT NULL, finished_at INTEGER, seconds REAL, stage INTEGER,
           best INTEGER NOT NULL DEFAULT 0);
       CREATE INDEX IF NOT EXISTS duos_by_host ON duos (host, id);
       CREATE INDEX IF NOT EXISTS duos_by_guest ON duos (guest, id);
       CREATE INDEX IF NOT EXISTS duos_by_rank ON duos (day, seconds DESC, finished_at) WHERE best;
       CREATE INDEX IF NOT EXISTS best_duos_by_host ON duos (day, host) WHERE best;
       CREATE INDEX IF NOT EXISTS best_duos_by_guest ON duos (day, guest) WHERE best;
       CREATE TABLE IF NOT EXISTS duo_players (
           player TEXT PRIMARY KEY, streak INTEGER NOT NULL, last_day INTEGER NOT NULL, forgiven_week INTEGER NOT NULL,
           pearls_due INTEGER NOT NULL DEFAULT 0, shards_due INTEGER NOT NULL DEFAULT 0) WITHOUT ROWID;
       CREATE TABLE IF NOT EXISTS duo_bonds (
           one TEXT, other TEXT, points INTEGER NOT NULL, PRIMARY KEY (one, other)) WITHOUT ROWID;
       CREATE TABLE IF NOT EXISTS duo_loots (
           player TEXT, day INTEGER, friend TEXT, PRIMARY KEY (player, day, friend)) WITHOUT ROWID)",
    ROUTES, NEW_COLUMNS};
