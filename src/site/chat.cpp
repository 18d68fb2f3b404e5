/*
 * Opens the raid server's chat to a player and stores what players report of it. let_in runs its
 * checks in order and answers with the first that fails; otherwise it signs a ticket with the raid
 * key, as guild_chat_pass does for one guild. Bans are read here, and refuse entry.
 */
#include "site/chat.h"

#include "site/players.h"
#include "wire/chat_messages.h"

namespace {

constexpr double TICKET_SECONDS = 3600;
constexpr double PASS_SECONDS = 900;

SiteReply let_in(Visit& visit)
{
    if (!introduce(visit))
        return refuse("no_name");
    if (std::string const kind = banned_as(visit); !kind.empty())
        return refuse("player_" + kind);
    if (visit.keys.raid_url.empty())
        return refuse("no_server");
    ChatTicket const ticket{
        .chat = true,
        .player = visit.player,
        .name = name_of(visit, visit.player),
        .class_id = read_as<Identity>(visit.body).class_id,
        .expires = std::floor(visit.now) + TICKET_SECONDS};
    return tell(ChatEntrance{.url = visit.keys.raid_url, .pass = sign(json_of(ticket), visit.keys.raid)});
}

SiteReply take_report(Visit& visit) // the team reads it
{
    visit.data.change(
        "INSERT INTO chat_reports (report, at) VALUES (?, ?)", json_of(read_as<ChatReport>(visit.body)),
        visit.seconds());
    return {};
}

constexpr Route ROUTES[] = {
    {ENTER_CHAT, let_in},
    {REPORT_LINE, take_report},
};

} // namespace

// One row per player, and a ban ends by itself once until has passed. Without such a row kind
// stays empty.
std::string banned_as(Visit& visit)
{
    std::string kind;
    visit.data.ask("SELECT kind FROM chat_bans WHERE player = ? AND until > ?", visit.player, visit.now).next(kind);
    return kind;
}

// The same text for a quarter of an hour: whoever looks at her guild stays in its channel.
SignedTicket guild_chat_pass(Visit& visit, int guild)
{
    // The end falls on a multiple of 900 seconds, so the text stays equal within a quarter: at
    // 1000 and at 1799 it is 2700. A pass thus lasts between 900 and 1800 seconds.
    GuildPass const pass{
        .guild_chat = true,
        .guild = std::to_string(guild),
        .player = visit.player,
        .expires = (std::floor(visit.now / PASS_SECONDS) + 2) * PASS_SECONDS};
    return sign(json_of(pass), visit.keys.raid);
}

Subject const CHAT{
    R"(CREATE TABLE IF NOT EXISTS chat_bans (
           player TEXT PRIMARY KEY, kind TEXT NOT NULL CHECK (kind IN ('muted', 'banned')), until INTEGER NOT NULL) WITHOUT ROWID;
       CREATE TABLE IF NOT EXISTS chat_reports (id INTEGER PRIMARY KEY, report TEXT NOT NULL, at INTEGER NOT NULL))",
    ROUTES};
