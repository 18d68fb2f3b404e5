/*
 * Answers requests about friends, player search, profiles and daily gifts, and sets up the tables
 * behind them. A friendship is a single row from asker to asked; it is a mere request until
 * friends_since is set, so relation_to and part look at a pair in both directions. The handlers
 * turn a token into a player id with player_with, then ask relation_to or sees what the visitor
 * may do or learn. Gifts are rows too: give and give_all insert them, and claim marks them with
 * the day on which they were taken.
 */
#include "site/friends.h"

#include "base/utf8.h"
#include "site/boards.h"
#include "site/duos.h"
#include "site/players.h"

namespace {

constexpr int REQUESTS_KEPT = 10; // strangers must not fill her list
constexpr std::size_t FOUND = 20;
// UTF-8 for U+10FFFF, the highest code point. A prefix followed by it sorts after the names that
// go on from that prefix with ordinary letters, so it closes the range in NAMED_SO.
constexpr char const* AFTER_ALL_LETTERS = "\xF4\x8F\xBF\xBF";

// The word goes into the JSON unescaped, so pass plain words without quotes or backslashes.
SiteReply no(std::string_view error)
{
    return {.status = 422, .body = R"({"error":")" + std::string{error} + R"("})"};
}

// Players whose waves are NULL are not found, just like unknown tokens. Callers need no check of
// their own where an empty id simply matches no row.
PlayerId player_with(Visit& visit, SpeakerToken const& token) // empty: nobody
{
    PlayerId id;
    visit.data.ask("SELECT id FROM players WHERE token = ? AND waves IS NOT NULL", token).next(id);
    return id;
}

int friends_and_requests(Visit& visit, PlayerId const& player)
{
    return visit.data.number("SELECT count(*) FROM friendships WHERE asker = ?1 OR asked = ?1", player);
}

// Works because claim keeps the rows taken today and deletes those of earlier days alone.
int claimed_today(Visit& visit)
{
    return visit.data.number(
        "SELECT count(*) FROM gifts WHERE receiver = ? AND claimed_on = ?", visit.player, visit.day());
}

// --- The list ---

// clang-format off
constexpr char const* ALL_FRIENDS =
    "SELECT token, name, healer_class, healer_level, best_wave, seen_at, title, "
    "friends_since NOT NULL, asker = ?1, "
    "friends_since NOT NULL AND EXISTS (SELECT 1 FROM gifts WHERE giver = players.id AND receiver = ?1 AND claimed_on IS NULL), "
    "friends_since NOT NULL AND EXISTS (SELECT 1 FROM gifts WHERE giver = ?1 AND receiver = players.id AND day = ?2), id "
    "FROM friendships JOIN players ON id = CASE WHEN asker = ?1 THEN asked ELSE asker END "
    "WHERE asker = ?1 OR asked = ?1 ORDER BY asked_at DESC, id";
// A half-open range on name_key instead of LIKE, so that % and _ in the search text stand for
// themselves.
constexpr char const* NAMED_SO =
    "SELECT token, name, healer_class, healer_level, best_wave, id FROM players "
    "WHERE name_key >= ? AND name_key < ? AND id <> ? AND waves IS NOT NULL ORDER BY name_key, id";
// clang-format on

SiteReply show_friends(Visit& visit)
{
    FriendList list;
    // The join picks whichever end of the row is not the visitor. The columns are read by position
    // below, so both lists have to change together.
    Rows rows = visit.data.ask(ALL_FRIENDS, visit.player, visit.day());
    KnownPlayer each;
    bool friends = false;
    bool asked = false; // by who looks
    PlayerId id;
    while (rows.next(
        each.token, each.name, each.class_id, each.level, each.best_wave, each.seen_at, each.title, friends, asked,
        each.gift_waiting, each.gift_sent, id)) {
        each.online = is_online(visit, each.seen_at);
        // The same object serves for all rows, so the bond of the row before must be cleared when
        // this one is a mere request.
        each.bond = friends ? duo_bond(visit, id) : std::nullopt;
        (friends ? list.friends : asked ? list.outgoing : list.incoming).push_back(each);
    }
    // Goes by receiver alone, without asking whether the giver is still a friend, and a friend's
    // gifts of two days count as two. The total can therefore exceed the number of friends marked
    // with gift_waiting.
    list.gifts.waiting =
        visit.data.number("SELECT count(*) FROM gifts WHERE receiver = ? AND claimed_on IS NULL", visit.player);
    list.gifts.claimed_today = claimed_today(visit);
    list.duo = duo_state(visit);
    return tell(list);
}

SiteReply search(Visit& visit)
{
    FoundPlayers found;
    std::string const begins = lower_case(trimmed(visit.query["name"]));
    Rows rows = visit.data.ask(NAMED_SO, begins, begins + AFTER_ALL_LETTERS, visit.player);
    KnownPlayer each;
    PlayerId id;
    // The limit is counted here and not in the SQL, since sees drops players afterwards: hidden
    // ones would otherwise use up places. The size is tested first, so no row is fetched once the
    // list is full.
    while (found.players.size() < FOUND &&
           rows.next(each.token, each.name, each.class_id, each.level, each.best_wave, id)) {
        each.relation = relation_to(visit, id);
        if (sees(visit, id))
            found.players.push_back(each);
    }
    return tell(found);
}

SiteReply show_profile(Visit& visit)
{
    PlayerId const id = player_with(visit, {visit.pieces[0]});
    PlayerProfile profile;
    std::string build;
    std::string stats;
    Rows rows = visit.data.ask(
        "SELECT token, name, healer_class, healer_level, best_wave, seen_at, title, ascensions, waves, profile, stats "
        "FROM players WHERE id = ?",
        id);
    // An unknown token and a hidden player get the same 404, so the answer does not tell them
    // apart.
    if (!rows.next(
            profile.token, profile.name, profile.class_id, profile.level, profile.best_wave, profile.seen_at,
            profile.title, profile.ascensions, profile.waves, build, stats) ||
        !sees(visit, id))
        return {.status = 404};
    profile.relation = relation_to(visit, id);
    profile.online = is_online(visit, profile.seen_at);
    profile.build = Json::parse(build);
    profile.stats = Json::parse(stats);
    Rows guilds = visit.data.ask("SELECT name FROM members JOIN guilds ON guilds.id = guild WHERE player = ?", id);
    // The field is set only if there is a row; a player without a guild keeps it empty.
    if (PlayerProfile::GuildName guild; guilds.next(guild.name))
        profile.guild = guild;
    if (int const rank = place_by(visit, ProgressTab::best_wave, id); rank > 0)
        profile.best_wave_rank = rank;
    if (std::optional<BoardRow> const trial = place_in_trial(visit, id))
        profile.trial = PlayerProfile::Standing{trial->score, trial->rank};
    return tell(profile);
}

// --- Requests ---

SiteReply befriend(Visit& visit, PlayerId const& asker) // accepts the request
{
    // Matches only an open request from asker to the visitor. Nobody can accept a request of her
    // own this way, and accepting twice changes no row and ends in 404.
    int const changed = visit.data.change(
        "UPDATE friendships SET friends_since = ?3 WHERE asker = ?1 AND asked = ?2 AND friends_since IS NULL", asker,
        visit.player, visit.seconds());
    return changed > 0 ? tell(FriendAnswer{Relation::friends}) : SiteReply{.status = 404};
}

SiteReply ask(Visit& visit)
{
    PlayerId const other = player_with(visit, read_as<FriendWish>(visit.body).token);
    Relation const now = relation_to(visit, other);
    if (now == Relation::self)
        return no("self");
    // count(waves) skips NULL, so this is 0 for a visitor who has no progress stored.
    if (visit.data.number("SELECT count(waves) FROM players WHERE id = ?", visit.player) == 0)
        return no("no_progress");
    if (other.empty() || !sees(visit, other))
        return {.status = 404};
    // When both ask, the second request accepts the first instead of adding a mirrored row, which
    // the key (asker, asked) would let through.
    if (now == Relation::incoming)
        return befriend(visit, other);
    if (now != Relation::none)
        return tell(FriendAnswer{now});
    // Open requests in both directions count as well. Accepting one later adds no row, which is
    // why befriend does not look at the limit.
    if (friends_and_requests(visit, visit.player) >= FRIENDS_MAX)
        return no("full");
    // Keeps the nine newest open requests to the other player, so that the new one makes ten at
    // most: with ten waiting, the oldest goes. It has to run before the count below, as it may
    // free the place that is needed.
    visit.data.change(
        "DELETE FROM friendships WHERE asked = ?1 AND friends_since IS NULL AND asker NOT IN (SELECT asker FROM "
        "friendships WHERE asked = ?1 AND friends_since IS NULL ORDER BY asked_at DESC, asker LIMIT ?2)",
        other, REQUESTS_KEPT - 1);
    // Answers as if the player were unknown, so the asker does not learn that the other list is
    // full.
    if (friends_and_requests(visit, other) >= FRIENDS_MAX)
        return {.status = 404};
    visit.data.change(
        "INSERT INTO friendships (asker, asked, asked_at) VALUES (?, ?, ?)", visit.player, other, visit.seconds());
    return tell(FriendAnswer{Relation::outgoing});
}

SiteReply accept(Visit& visit)
{
    return befriend(visit, player_with(visit, {visit.pieces[0]}));
}

// One deletion serves to end a friendship, withdraw a request or turn one down, whoever asked.
// Gifts already sent are left alone.
SiteReply part(Visit& visit)
{
    int const gone = visit.data.change(
        "DELETE FROM friendships WHERE (asker = ?1 AND asked = ?2) OR (asker = ?2 AND asked = ?1)", visit.player,
        player_with(visit, {visit.pieces[0]}));
    return {.status = gone > 0 ? 200 : 404};
}

// --- Gifts ---

SiteReply give(Visit& visit)
{
    PlayerId const other = player_with(visit, {visit.pieces[0]});
    if (relation_to(visit, other) != Relation::friends)
        return {.status = 404};
    // The unique key on giver, receiver and day makes a second gift of the day a no-op, which
    // shows as 0 changed rows.
    int const given = visit.data.change(
        "INSERT OR IGNORE INTO gifts (giver, receiver, day) VALUES (?, ?, ?)", visit.player, other, visit.day());
    return given > 0 ? SiteReply{} : no("already_sent");
}

SiteReply give_all(Visit& visit)
{
    // Friends who already have today's gift are ignored and not counted: with five friends, two of
    // them served before, the answer says 3.
    int const given = visit.data.change(
        "INSERT OR IGNORE INTO gifts (giver, receiver, day) "
        "SELECT ?1, CASE WHEN asker = ?1 THEN asked ELSE asker END, ?2 "
        "FROM friendships WHERE (asker = ?1 OR asked = ?1) AND friends_since IS NOT NULL",
        visit.player, visit.day());
    return tell(GiftsSent{given});
}

SiteReply claim(Visit& visit)
{
    // Takes the oldest gifts first, up to what is left of the day's cap: with a cap of 10 and 7
    // taken, 3 more. The max matters because SQLite reads a negative LIMIT as no limit.
    int const claimed = visit.data.change(
        "UPDATE gifts SET claimed_on = ?2 WHERE id IN "
        "(SELECT id FROM gifts WHERE receiver = ?1 AND claimed_on IS NULL ORDER BY day, id LIMIT ?3)",
        visit.player, visit.day(), std::max(0, FRIEND_GIFT_CAP - claimed_today(visit)));
    // Gifts taken today must stay: claimed_today counts them, and their rows stop the giver from
    // sending a second one today.
    visit.data.change("DELETE FROM gifts WHERE receiver = ? AND claimed_on < ?", visit.player, visit.day());
    return tell(GiftsClaimed{claimed});
}

constexpr Route ROUTES[] = {
    {SEE_FRIENDS, show_friends}, {SEARCH_PLAYERS, search}, {SEE_PLAYER, show_profile},
    {ASK_FRIEND, ask},           {GIVE_TO_ALL, give_all},  {CLAIM_GIFTS, claim},
    {ACCEPT_FRIEND, accept},     {GIVE_TO_FRIEND, give},   {PART_FROM_FRIEND, part},
};

} // namespace

// friends_since is tested first, since a friendship still has its asker and would otherwise pass
// for a request. Without a row the initial value stands, and ask can insert only if that equals
// Relation::none.
Relation relation_to(Visit& visit, PlayerId const& player)
{
    if (player == visit.player)
        return Relation::self;
    Relation relation{};
    visit.data
        .ask(
            "SELECT CASE WHEN friends_since IS NOT NULL THEN 'friends' WHEN asker = ?1 THEN 'outgoing' ELSE 'incoming' END "
            "FROM friendships WHERE (asker = ?1 AND asked = ?2) OR (asker = ?2 AND asked = ?1)",
            visit.player, player)
        .next(relation);
    return relation;
}

bool sees(Visit& visit, PlayerId const& player)
{
    if (!visit.data.ask("SELECT 1 FROM erased WHERE player = ? AND hidden", player).next())
        return true;
    // Incoming means that the hidden player asked the visitor. The visitor's own request opens
    // nothing, while a hidden player still sees herself.
    Relation const relation = relation_to(visit, player);
    return relation != Relation::none && relation != Relation::outgoing;
}

// The view circles gives each friendship from both ends and adds the player to her own circle. The
// index on asked is there because the primary key starts with asker and does not help a search by
// asked.
Subject const FRIENDS{
    R"(CREATE TABLE IF NOT EXISTS friendships (
           asker TEXT NOT NULL REFERENCES players, asked TEXT NOT NULL REFERENCES players, asked_at INTEGER NOT NULL,
           friends_since INTEGER, PRIMARY KEY (asker, asked)) WITHOUT ROWID;
       CREATE INDEX IF NOT EXISTS friendships_by_asked ON friendships (asked);
       CREATE VIEW circles (player, friend) AS
           SELECT asker, asked FROM friendships WHERE friends_since NOT NULL UNION ALL
           SELECT asked, asker FROM friendships WHERE friends_since NOT NULL UNION ALL SELECT id, id FROM players;
       CREATE TABLE IF NOT EXISTS gifts (
           id INTEGER PRIMARY KEY, giver TEXT NOT NULL, receiver TEXT NOT NULL, day INTEGER NOT NULL, claimed_on INTEGER,
           UNIQUE (giver, receiver, day));
       CREATE INDEX IF NOT EXISTS gifts_by_receiver ON gifts (receiver, claimed_on))",
    ROUTES};
