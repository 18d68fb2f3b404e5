// Players who want to be on no board any more.
#include "site/visit.h"

namespace {

// Her friends still see how far she is; nobody else does.
SiteReply leave_boards(Visit& visit)
{
    visit.data.change("DELETE FROM scores WHERE player = ?", visit.player);
    visit.data.change(
        "INSERT OR REPLACE INTO erased SELECT id, name, ? FROM players WHERE id = ?", visit.seconds(), visit.player);
    return {};
}

constexpr Route ROUTES[] = {{HttpMethod::erase, "/api/scores", leave_boards}};

} // namespace

Subject const LEAVERS{
    R"(CREATE TABLE IF NOT EXISTS erased (
           player TEXT PRIMARY KEY, name TEXT NOT NULL, at INTEGER NOT NULL) WITHOUT ROWID)",
    ROUTES};
