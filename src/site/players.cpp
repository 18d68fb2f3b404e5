#include "site/players.h"

#include "base/utf8.h"
#include "wire/tickets.h"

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
           ascensions INTEGER, waves INTEGER, best_wave INTEGER, reached_at INTEGER, shown TEXT) WITHOUT ROWID;
       CREATE INDEX IF NOT EXISTS players_by_name ON players (name_key);
       CREATE INDEX IF NOT EXISTS players_by_progress ON players (ascensions DESC, waves DESC, id))",
    {}};
