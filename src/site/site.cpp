/*
 * Turns one HTTP request into one JSON reply for the website. `answer` wraps `reply_to`, so what
 * is thrown there becomes a 500. `reply_to` checks size, route, signature, body and numbers in
 * this order and fills a Visit on the way, which the route's own function then reads. That
 * function runs in a transaction that is committed for a status below 300. Where a route pays,
 * `answer_once` stands between and keeps the reply for a second asking with the same key.
 */
#include "site/site.h"

#include "base/date.h"
#include "base/digests.h"
#include "base/log.h"
#include "net/http_date.h"

#include <charconv>
#include <cmath>

namespace {

constexpr Subject const* SUBJECTS[] = {&PLAYERS,     &GUILDS, &GUILD_DAYS, &GUILD_GOALS, &GUILD_TREASURY,
                                       &GUILD_RAIDS, &CHAT,   &FRIENDS,    &DUOS,        &BOARDS,
                                       &LEAVERS,     &SAVES,  &LETTERS,    &REPORTS};
constexpr double ANSWERS_KEPT = 70 * DAY_SECONDS; // whoever lost one may have gone on a long holiday
constexpr std::size_t MOST_BYTES = 2'000'000;
constexpr double MOST_COUNTED = 1e9; // records read no larger numbers
constexpr std::size_t PLAYER_ID_LETTERS = 36;

// A percent sign without two hex digits behind it stays as it is: "%4G" comes out unchanged, since
// from_chars stops before the G and not behind it. A plus sign stays a plus sign.
std::string decoded(std::string_view text) // "%C3%A9"
{
    std::string out;
    for (std::size_t i = 0; i < text.size(); ++i) {
        unsigned code = 0;
        if (text[i] == '%' && i + 2 < text.size() &&
            std::from_chars(text.data() + i + 1, text.data() + i + 3, code, 16).ptr == text.data() + i + 3) {
            out += static_cast<char>(code);
            i += 2;
        } else {
            out += text[i];
        }
    }
    return out;
}

std::map<std::string, std::string> query_of(std::string_view text)
{
    // Pairs are split before they are decoded, so an encoded & or = may stand inside a value.
    // "a=1&b&a=2" gives a = "2" and b = "": the last of equal names wins.
    std::map<std::string, std::string> query;
    while (!text.empty()) {
        std::string_view const pair = text.substr(0, text.find('&'));
        std::size_t const equals = std::min(pair.find('='), pair.size());
        query[decoded(pair.substr(0, equals))] = decoded(pair.substr(std::min(equals + 1, pair.size())));
        text.remove_prefix(std::min(pair.size() + 1, text.size()));
    }
    return query;
}

// Scores, levels and waves: what is beyond would be cut, and lead every board.
bool counts_well(Json const& body)
{
    // 0 and 1e9 still pass, -1 does not. What is no number passes, and so does an empty body.
    return std::all_of(body.items.begin(), body.items.end(), [](Json const& item) {
        return !item.is(Json::Kind::number) || (item.number >= 0 && item.number <= MOST_COUNTED);
    });
}

bool leads_to(Route const& route, HttpMethod method, std::string_view path, std::vector<std::string>& pieces)
{
    // A route that failed half-way may have left pieces here.
    pieces.clear();
    std::string_view wanted = route.call.path;
    while (!wanted.empty() && !path.empty()) {
        std::string_view const piece = path.substr(0, path.find('/', 1));
        std::string_view const name = wanted.substr(0, wanted.find('/', 1));
        if (name == "/*")
            pieces.push_back(decoded(piece.substr(1)));
        else if (name != piece)
            return false;
        path.remove_prefix(piece.size());
        wanted.remove_prefix(name.size());
    }
    return method == route.call.method && wanted.empty() && path.empty();
}

Route const* find_route(HttpMethod method, std::string_view path, std::vector<std::string>& pieces)
{
    for (Subject const* subject : SUBJECTS)
        for (Route const& route : subject->routes)
            if (leads_to(route, method, path, pieces))
                return &route;
    return nullptr;
}

} // namespace

SiteReply refuse(std::string_view reason)
{
    SiteReply reply{.status = 422};
    if (!reason.empty()) {
        reply.body = R"({"reason":)";
        append_json_text(reply.body, reason);
        reply.body += '}';
    }
    return reply;
}

Site::Site(Database data, SiteKeys keys, std::function<double()> now)
    : data_{std::move(data)}, keys_{std::move(keys)}, now_{std::move(now)}
{
    std::string tables;
    std::vector<NewColumn> new_columns;
    for (Subject const* subject : SUBJECTS) {
        tables.append(subject->tables).append(";\n");
        new_columns.insert(new_columns.end(), subject->new_columns.begin(), subject->new_columns.end());
    }
    data_.make(tables, new_columns);
}

HttpReply Site::answer(HttpRequest const& request)
{
    SiteReply reply;
    std::string const path = request.address.substr(0, request.address.find('?'));
    try {
        reply = reply_to(request, path);
    } catch (std::exception const& trouble) {
        log_error(path + ": " + trouble.what());
        reply = {.status = 500};
    }
    return {
        .status = reply.status,
        .headers = {{"Date", http_date(now_())}, {"Content-Type", "application/json"}},
        .body = std::move(reply.body)};
}

SiteReply Site::reply_to(HttpRequest const& request, std::string_view path)
{
    if (request.body.size() > MOST_BYTES)
        return {.status = 413};
    // The clock is read once, so the check for lateness and the kept answers share one moment.
    Visit visit{.data = data_, .keys = keys_, .now = now_()};
    Route const* const route = find_route(request.method, path, visit.pieces);
    if (!route)
        return {.status = 404};
    if (int const status = admit(request, route->call.asker, visit); status != 200)
        return {.status = status};
    visit.body = Json::parse(request.body);
    if (!request.body.empty() && !visit.body.is(Json::Kind::object))
        return {.status = 422};
    if (route->call.asker != Asker::raid_server && !counts_well(visit.body))
        return {.status = 422};
    // Skips the question mark: for "/a?b=1" the path has 2 letters and the query starts at 3.
    // Without a query the limit gives an empty text instead of an exception.
    visit.query =
        query_of(std::string_view{request.address}.substr(std::min(path.size() + 1, request.address.size())));

    // Begins after `admit`, whose `remember` has a transaction of its own and has ended it by now.
    SQLite::Transaction transaction = data_.begin();
    SiteReply reply = route->call.pays == Pays::yes
        ? answer_once(*route, visit, header_in(request.headers, "Idempotency-Key"))
        : route->answer(visit);
    if (reply.status < 300)
        transaction.commit();
    return reply;
}

// Whoever never heard the answer asks again with the same key.
SiteReply Site::answer_once(Route const& route, Visit& visit, std::string_view key)
{
    std::string const known{key};
    SiteReply before;
    // Only the body is kept, so a repeated answer goes out with the default status 200.
    if (data_.ask("SELECT body FROM answers WHERE player = ? AND key = ?", visit.player, known).next(before.body))
        return before;
    // Read before the route runs: if the count is the same afterwards, nothing was given and the
    // key stays free.
    int const changes = data_.changes();
    SiteReply reply = route.answer(visit);
    if (reply.status < 300 && !known.empty() && data_.changes() != changes) { // what gave nothing may be said anew
        data_.change("DELETE FROM answers WHERE at < ?", visit.now - ANSWERS_KEPT);
        // Written in the same transaction as what the route gave, so both stay or both are undone.
        data_.change("INSERT INTO answers VALUES (?, ?, ?, ?)", visit.player, known, reply.body, visit.seconds());
    }
    return reply;
}

// The door

int Site::admit(HttpRequest const& request, Asker asker, Visit& visit)
{
    auto const header = [&](std::string_view name) { return header_in(request.headers, name); };
    bool const is_game = asker != Asker::raid_server;
    visit.player.text = header("X-Player-Id");
    std::string const time{header(is_game ? "X-Timestamp" : "X-Raid-Timestamp")};
    visit.sent_at = std::atof(time.c_str());
    // With a plain > a time of NaN would count as punctual, since > is false for it.
    bool const is_late =
        !(std::fabs(visit.sent_at - visit.now) <= CLOCKS_MAY_DIFFER); // true for what is no number, too
    if (!is_game) {
        // The raid server signs with its own key, and a late call gets the same 401 as a wrong
        // signature. No player's secret is looked at.
        std::string const signature =
            raid_call_signature(request.address, time, request.body, keys_.raid, keys_.call_label);
        return same_digest(header("X-Raid-Signature"), signature) && !is_late ? 200 : 401;
    }
    std::string const signature =
        call_signature(method_name(request.method), request.address, visit.player, time, request.body, keys_.game);
    // The signature is checked before the time, so the reply about a wrong clock goes to signed
    // calls only.
    if (visit.player.text.size() != PLAYER_ID_LETTERS || !same_digest(header("X-Signature"), signature))
        return 401;
    if (is_late) // saves come again with a better clock; elsewhere a refusal would cost the player what she sends
        return request.address.starts_with("/api/cloud") ? 401 : 503;
    std::string_view const secret = header("X-Player-Secret");
    visit.secret = secret.empty() ? std::string{} : sha256(secret);
    bool const known = remember(visit);
    // Here `known` does not decide: the code and the device's id are handed on in the visit. A
    // header without "Bearer " leaves the code empty.
    if (asker == Asker::device) {
        constexpr std::string_view BEARER = "Bearer ";
        std::string_view const key = header("Authorization");
        visit.code = key.starts_with(BEARER) ? key.substr(BEARER.size()) : std::string_view{};
        visit.device = header("X-Device-Id");
        return 200;
    }
    return known ? 200 : 403;
}

// Stores the first secret that comes with a player id, then compares: a later, different one finds
// the row taken and gets false. That return skips the commit, so a wrong secret does not renew
// `seen_at`.
bool Site::remember(Visit const& visit)
{
    if (visit.secret.empty())
        return false;
    SQLite::Transaction transaction = data_.begin(); // what it changes stays, whatever the answer
    // The first one that comes is hers.
    data_.change(
        "INSERT INTO player_secrets SELECT ?1, ?2 WHERE NOT EXISTS (SELECT 1 FROM player_secrets WHERE player = ?1)",
        visit.player, visit.secret);
    data_.change("UPDATE players SET seen_at = ? WHERE id = ?", visit.seconds(), visit.player);
    if (!data_.ask("SELECT 1 FROM player_secrets WHERE player = ? AND hash = ?", visit.player, visit.secret).next())
        return false;
    transaction.commit();
    return true;
}
