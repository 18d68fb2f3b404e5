// Players who want to be on no board any more.
#include "site/visit.h"

namespace {

// Her friends still see how far she is; nobody else does.
SiteReply leave_boards(Visit& visit)
{
    visit.data.change("DELETE FROM scores WHERE player = ?", visit.player);
    visit.data.change(
        "INSERT OR REPLACE INTO erased (player, at) SELECT id, ? FROM players WHERE id = ?", visit.seconds(),
        visit.player);
    return {};
}

constexpr NewColumn NEW_COLUMNS[] = {{"erased", "hidden", "name", "1"}};

constexpr Route ROUTES[] = {{LEAVE_BOARDS, leave_boards}};

} // namespace

// Hidden until she plays in a period that began later, or takes another name.
Subject const LEAVERS{
    R"(CREATE TABLE IF NOT EXISTS erased (
           player TEXT PRIMARY KEY REFERENCES players, at INTEGER NOT NULL, hidden INTEGER NOT NULL DEFAULT 1) WITHOUT ROWID;
       CREATE INDEX IF NOT EXISTS erased_by_hidden ON erased (hidden);
       CREATE TRIGGER player_hides AFTER INSERT ON erased BEGIN
           UPDATE players SET hidden = new.hidden WHERE id = new.player; END;
       CREATE TRIGGER player_shows AFTER UPDATE ON erased BEGIN
           UPDATE players SET hidden = new.hidden WHERE id = new.player; END;
       CREATE TRIGGER player_returns AFTER DELETE ON erased BEGIN
           UPDATE players SET hidden = 0 WHERE id = old.player; END)",
    ROUTES, NEW_COLUMNS};
