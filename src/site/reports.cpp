// What games tell the team: how they are played, what went wrong, and where to send reminders. It is kept as it came.
#include "site/visit.h"
#include "wire/push_token.h"

namespace {

constexpr int REPORTS_AN_HOUR = 5; // one player may send no more
constexpr std::size_t MOST_BYTES = 100'000;
constexpr int KEPT = 10'000; // newest reports of each kind

// Measures the JSON as it will be stored, in bytes: a text of exactly `most` still passes. One
// that is too long is answered with 413 before anything is written.
SiteReply keep(Visit& visit, char const* kind, std::size_t most = MOST_BYTES)
{
    std::string text;
    append_json(text, visit.body);
    if (text.size() > most)
        return {.status = 413};
    visit.data.change(
        "INSERT INTO reports (kind, player, at, report) VALUES (?, ?, ?, ?)", kind, visit.player, visit.seconds(),
        text);
    // The inner question finds the newest report beyond the 10,000 that stay, and it goes with all
    // older ones. With fewer reports it finds none, and a comparison with null deletes nothing.
    // Each kind is counted by itself, so many errors push out no problem.
    visit.data.change(
        "DELETE FROM reports WHERE kind = ?1 AND id <= "
        "(SELECT id FROM reports WHERE kind = ?1 ORDER BY id DESC LIMIT 1 OFFSET ?2)",
        kind, KEPT);
    return {};
}

SiteReply take_statistics(Visit& visit)
{
    return keep(visit, "play");
}

SiteReply take_errors(Visit& visit)
{
    return keep(visit, "errors");
}

SiteReply take_problem(Visit& visit)
{
    // The hour slides: after five problems within the last 3600 seconds the sixth gets 429. Other
    // kinds do not count.
    int const reports = visit.data.number(
        "SELECT count(*) FROM reports WHERE kind = 'problem' AND player = ? AND at > ?", visit.player,
        visit.seconds() - 3600);
    if (reports >= REPORTS_AN_HOUR)
        return {.status = 429};
    // The largest possible size, so `MOST_BYTES` does not hold for problems.
    return keep(visit, "problem", std::string::npos);
}

SiteReply keep_push_token(Visit& visit)
{
    PushToken const phone = read_as<PushToken>(visit.body);
    if (phone.token.empty())
        return {.status = 422};
    // The token is the key: if another player sends the same one, it becomes hers and the former
    // row is gone. The values follow the order of the table's columns.
    visit.data.change(
        "INSERT OR REPLACE INTO push_tokens VALUES (?, ?, ?, ?)", phone.token, visit.player,
        phone.locale.value_or(""), visit.seconds());
    return {};
}

SiteReply forget_push_token(Visit& visit)
{
    // Only the player who has the token now can remove it. A late request from the one before her
    // deletes nothing and is answered alike.
    visit.data.change(
        "DELETE FROM push_tokens WHERE token = ? AND player = ?", read_as<PushToken>(visit.body).token, visit.player);
    return {};
}

constexpr Route ROUTES[] = {
    {SEND_STATISTICS, take_statistics},     {SEND_ERRORS, take_errors},
    {SEND_PROBLEM, take_problem},           {KEEP_PUSH_TOKEN, keep_push_token},
    {FORGET_PUSH_TOKEN, forget_push_token},
};

} // namespace

Subject const REPORTS{
    R"(CREATE TABLE IF NOT EXISTS reports (
           id INTEGER PRIMARY KEY, kind TEXT NOT NULL, player TEXT NOT NULL, at INTEGER NOT NULL, report TEXT NOT NULL);
       CREATE INDEX IF NOT EXISTS reports_by_player ON reports (player, kind, at);
       CREATE INDEX IF NOT EXISTS reports_by_kind ON reports (kind, id);
       CREATE TABLE IF NOT EXISTS push_tokens (
           token TEXT PRIMARY KEY, player TEXT NOT NULL, locale TEXT NOT NULL, at INTEGER NOT NULL) WITHOUT ROWID)",
    ROUTES};
