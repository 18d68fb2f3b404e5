/*
 * Keeps one row for each player and answers what she is called. `introduce` takes her identity,
 * from the caller or from the request's body, and writes it only after the name has been cleaned
 * and has passed two checks. It changes `hidden` only by way of the table `erased`, whose triggers
 * carry the change over to `players`. How far she is stands in the same row, and `introduce`
 * leaves that alone.
 */
#include "site/players.h"

#include "base/utf8.h"
#include "site/names.h"
#include "wire/tickets.h"

namespace {

// Must stay equal to the default of the column `name`: a row made without a name is known by it.
constexpr std::string_view LOST_NAME = "?"; // of a player whom damage took, until she comes again

// The new times are NOT NULL, hence the 0 where `reached_at` is null. Where `shown` is null or no
// valid JSON, '{}' takes its place, so that `json_extract` gives null and does not fail.
constexpr NewColumn NEW_COLUMNS[] = {
    {"players", "ascensions_at", "reached_at", "ifnull(reached_at, 0)"},
    {"players", "waves_at", "reached_at", "ifnull(reached_at, 0)"},
    {"players", "best_wave_at", "reached_at", "ifnull(reached_at, 0)"},
    {"players", "title", "shown", "json_extract(iif(json_valid(shown), shown, '{}'), '$.title')"},
    {"players", "profile", "shown", "json_extract(iif(json_valid(shown), shown, '{}'), '$.profile')"},
    {"players", "stats", "shown", "json_extract(iif(json_valid(shown), shown, '{}'), '$.stats')"},
};

} // namespace

bool introduce(Visit& visit, Identity const& identity)
{
    // Both checks and the table get the cleaned name, not the one that was sent. After a refusal
    // nothing has been written, not even `seen_at`.
    std::string const name = clean_player_name(identity.name);
    if (!player_name_error(name).empty() || !suits_a_player(name))
        return false;
    // Has to be read before the row is written, which replaces the old name.
    std::string const before = name_of(visit, visit.player);
    // Deleting from `erased` sets `hidden` back to 0. From "Anna" to "Anne" she is shown again;
    // from "?" to "Anna" she has only got her name back, and stays hidden if she was. A player
    // without a row has an empty name here.
    if (before != name && before != LOST_NAME) // on the boards she begins anew
        visit.data.change("DELETE FROM erased WHERE player = ?", visit.player);
    // An update on conflict keeps the columns that are not named, such as `ascensions`, `waves`
    // and `hidden`. INSERT OR REPLACE would put a new row in place of the old one and set them
    // back to their defaults.
    visit.data.change(
        "INSERT INTO players (id, token, name, name_key, healer_class, healer_level, seen_at) "
        "VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7) ON CONFLICT (id) DO UPDATE SET "
        "token = ?2, name = ?3, name_key = ?4, healer_class = ?5, healer_level = ?6, seen_at = ?7",
        visit.player, speaker_token(visit.player, visit.keys.raid, visit.keys.speaker_prefix), name, lower_case(name),
        identity.class_id, identity.level, visit.seconds());
    return true;
}

bool introduce(Visit& visit)
{
    return introduce(visit, read_as<Identity>(visit.body));
}

// Empty if there is no such player; "?" if her row has no name of its own.
std::string name_of(Visit& visit, PlayerId const& player)
{
    std::string name;
    visit.data.ask("SELECT name FROM players WHERE id = ?", player).next(name);
    return name;
}

// How far she is, since when, and what others may see of how she plays. `general` orders by ascensions, then by
// waves.
Subject const PLAYERS{
    R"(CREATE TABLE IF NOT EXISTS player_secrets (player TEXT, hash TEXT, PRIMARY KEY (player, hash)) WITHOUT ROWID;
       CREATE TABLE IF NOT EXISTS answers (
           player TEXT, key TEXT, body TEXT NOT NULL, at INTEGER NOT NULL, PRIMARY KEY (player, key)) WITHOUT ROWID;
       CREATE INDEX IF NOT EXISTS answers_by_time ON answers (at);
       CREATE TABLE IF NOT EXISTS players (
           id TEXT PRIMARY KEY, token TEXT NOT NULL UNIQUE DEFAULT (lower(hex(randomblob(8)))),
           name TEXT NOT NULL DEFAULT '?', name_key TEXT NOT NULL DEFAULT '?',
           healer_class TEXT NOT NULL DEFAULT 'priest', healer_level INTEGER NOT NULL DEFAULT 1, seen_at INTEGER NOT NULL DEFAULT 0,
           ascensions INTEGER, waves INTEGER, best_wave INTEGER, ascensions_at INTEGER NOT NULL DEFAULT 0,
           waves_at INTEGER NOT NULL DEFAULT 0, best_wave_at INTEGER NOT NULL DEFAULT 0, title TEXT, profile TEXT, stats TEXT,
           hidden INTEGER NOT NULL DEFAULT 0,
           general INTEGER AS (ascensions * 2000000000 + waves), general_at INTEGER AS (max(ascensions_at, waves_at)));
       CREATE INDEX IF NOT EXISTS players_by_name ON players (name_key);
       CREATE INDEX IF NOT EXISTS players_by_silence ON players (seen_at, id);
       CREATE INDEX IF NOT EXISTS players_by_progress ON players (hidden, general DESC, general_at, token);
       CREATE INDEX IF NOT EXISTS players_by_ascensions ON players (hidden, ascensions DESC, ascensions_at, token);
       CREATE INDEX IF NOT EXISTS players_by_waves ON players (hidden, waves DESC, waves_at, token);
       CREATE INDEX IF NOT EXISTS players_by_best_wave ON players (hidden, best_wave DESC, best_wave_at, token))",
    {},
    NEW_COLUMNS};
