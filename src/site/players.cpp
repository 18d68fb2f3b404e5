// How far players are, and how they rank.
#include "site/players.h"

#include "base/utf8.h"
#include "wire/tickets.h"

namespace {

constexpr int MOST_ROWS = 50;

SiteReply take_progress(Visit& visit)
{
    Progress const progress = read_as<Progress>(visit.body);
    if (!introduce(visit, {progress.name, progress.class_id, progress.level}))
        return {.status = 422, .body = R"({"errors":{"name":["banned"]}})"};
    visit.data.change(
        "UPDATE players SET ascensions = ?2, waves = ?3, best_wave = ?4 WHERE id = ?1", visit.player,
        progress.ascensions, progress.waves, progress.best_wave);
    return {};
}

SiteReply show_board(Visit& visit)
{
    ProgressBoard board;
    Rows rows = visit.data.ask(
        "SELECT id, token, name, healer_class, healer_level, ascensions, waves, best_wave FROM players "
        "WHERE waves IS NOT NULL ORDER BY ascensions DESC, waves DESC, id");
    while (rows.next()) {
        ProgressRow row;
        row.rank = ++board.players;
        row.me = rows.text(0) == visit.player;
        row.token = rows.text(1);
        row.name = rows.text(2);
        row.class_id = from_text<ClassId>(rows.text(3));
        row.level = rows.whole(4);
        row.ascensions = rows.whole(5);
        row.waves = rows.whole(6);
        row.best_wave = rows.whole(7);
        if (row.me)
            board.me = row;
        if (row.rank <= MOST_ROWS)
            board.top.push_back(std::move(row));
    }
    return tell(board);
}

constexpr Route ROUTES[] = {
    {HttpMethod::post, "/api/progress", take_progress},
    {HttpMethod::get, "/api/progress", show_board},
};

} // namespace

bool introduce(Visit& visit, Identity const& identity)
{
    if (!player_name_error(identity.name).empty())
        return false;
    visit.data.change(
        "INSERT INTO players (id, token, name, name_key, healer_class, healer_level, seen_at) "
        "VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7) ON CONFLICT (id) DO UPDATE SET "
        "name = ?3, name_key = ?4, healer_class = ?5, healer_level = ?6, seen_at = ?7",
        visit.player, speaker_token(visit.player, visit.keys.raid), identity.name, lower_case(identity.name),
        std::string{to_text(identity.class_id)}, identity.level, visit.seconds());
    return true;
}

bool introduce(Visit& visit)
{
    return introduce(visit, read_as<Identity>(visit.body));
}

Subject const PLAYERS{
    R"(CREATE TABLE IF NOT EXISTS player_secrets (player TEXT, hash TEXT, PRIMARY KEY (player, hash)) WITHOUT ROWID;
       CREATE TABLE IF NOT EXISTS answers (
           player TEXT, key TEXT, body TEXT NOT NULL, at INTEGER NOT NULL, PRIMARY KEY (player, key)) WITHOUT ROWID;
       CREATE TABLE IF NOT EXISTS players (
           id TEXT PRIMARY KEY, token TEXT NOT NULL UNIQUE, name TEXT NOT NULL, name_key TEXT NOT NULL,
           healer_class TEXT NOT NULL, healer_level INTEGER NOT NULL, seen_at INTEGER NOT NULL,
           ascensions INTEGER, waves INTEGER, best_wave INTEGER) WITHOUT ROWID;
       CREATE INDEX IF NOT EXISTS players_by_progress ON players (ascensions DESC, waves DESC, id))",
    ROUTES};
