// The players' saved games. An account is known by its code alone: no name stands beside it. One device at a time has
// it and may upload; whoever knows the code may read.
#include "wire/saves.h"

#include "site/codes.h"
#include "site/visit.h"

namespace {

constexpr std::size_t MOST_BYTES = 1'000'000;         // three of them must fit into one reply
constexpr std::string_view SLOTS[] = {"1", "2", "3"}; // paths name them so
constexpr int DAYS_KEPT = 10;                         // days of which a copy stays, beside the newest one

SiteReply unknown_code()
{
    SiteReply reply = tell(AccountReply{.unknown_code = true});
    reply.status = 404;
    return reply;
}

// The device that has the account. Where damage has taken its name, whoever asks, until one of them uploads. Nothing:
// there is no such account.
std::optional<std::string> holder(Visit& visit)
{
    std::optional<std::string> device;
    visit.data.ask("SELECT ifnull(nullif(device, ''), ?) FROM accounts WHERE code = ?", visit.device, visit.code)
        .next(device);
    return device;
}

SiteReply open_account(Visit& visit)
{
    if (!is_device_id(visit.device))
        return {.status = 422};
    std::string const code = new_code(ACCOUNT_CODE_LENGTH);
    visit.data.change("INSERT INTO accounts VALUES (?, ?)", code, visit.device);
    SiteReply reply = tell(AccountReply{.code = code});
    reply.status = 201;
    return reply;
}

SiteReply close_account(Visit& visit)
{
    visit.data.change("DELETE FROM saves WHERE code = ?", visit.code);
    visit.data.change("DELETE FROM accounts WHERE code = ?", visit.code);
    return {};
}

SiteReply show_session(Visit& visit)
{
    std::optional<std::string> const device = holder(visit);
    return device ? tell(AccountReply{.active = *device == visit.device, .google_linked = false}) : unknown_code();
}

SiteReply take_session(Visit& visit)
{
    if (!is_device_id(visit.device))
        return {.status = 422};
    return visit.data.change("UPDATE accounts SET device = ? WHERE code = ?", visit.device, visit.code) > 0
        ? tell(AccountReply{.google_linked = false})
        : unknown_code();
}

// Whoever gets this save may speak for its player, if the one who brings it may.
PlayerId player_of(Visit& visit, Json const& save)
{
    PlayerId player;
    Fields::reader(save)("player_id", player);
    bool const may =
        visit.data.ask("SELECT 1 FROM player_secrets WHERE player = ? AND hash = ?", player, visit.secret).next();
    return may ? player : PlayerId{};
}

UploadReply newest(Visit& visit, int slot)
{
    UploadReply there{.revision = 0};
    visit.data
        .ask(
            "SELECT revision, saved_at, nullif(restored, 0) FROM saves WHERE code = ? AND slot = ? "
            "ORDER BY revision DESC LIMIT 1",
            visit.code, slot)
        .next(there.revision, there.saved_at, there.restored);
    return there;
}

// Of each day the last copy of each device stays: what one has replaced may be missed on the other.
void make_room(Visit& visit, int slot)
{
    visit.data.change(
        "DELETE FROM saves WHERE code = ? AND slot = ? AND device = ? AND saved_at / 86400 = ? / 86400", visit.code,
        slot, visit.device, visit.seconds());
    visit.data.change(
        "DELETE FROM saves WHERE code = ?1 AND slot = ?2 AND saved_at / 86400 NOT IN "
        "(SELECT DISTINCT saved_at / 86400 FROM saves WHERE code = ?1 AND slot = ?2 ORDER BY 1 DESC LIMIT ?3)",
        visit.code, slot, DAYS_KEPT);
}

SiteReply upload(Visit& visit)
{
    SaveUpload const upload = read_as<SaveUpload>(visit.body);
    auto const slot_name = std::find(std::begin(SLOTS), std::end(SLOTS), visit.pieces[0]);
    auto const slot = static_cast<int>(slot_name - std::begin(SLOTS)) + 1;
    std::optional<std::string> const device = holder(visit);
    if (!device)
        return unknown_code();
    Json const save = Json::parse(upload.save);
    if (slot_name == std::end(SLOTS) || upload.save.size() > MOST_BYTES || !save.is(Json::Kind::object))
        return {.status = 422};
    UploadReply there = *device == visit.device ? newest(visit, slot) : UploadReply{.replaced = true};
    if (there.replaced || (!upload.force && there.revision != upload.revision)) {
        SiteReply reply = tell(there);
        reply.status = 409;
        return reply;
    }
    visit.data.change("UPDATE accounts SET device = ? WHERE code = ? AND device = ''", visit.device, visit.code);
    make_room(visit, slot);
    int const revision = *there.revision + 1;
    visit.data.change(
        "INSERT INTO saves (code, slot, revision, save, saved_at, device, player) VALUES (?, ?, ?, ?, ?, ?, ?)",
        visit.code, slot, revision, upload.save, visit.seconds(), visit.device, player_of(visit, save));
    return tell(UploadReply{.revision = revision});
}

SiteReply show_saves(Visit& visit)
{
    if (!holder(visit))
        return unknown_code();
    OnlineSaves saves;
    for (int slot = 1; slot <= static_cast<int>(std::size(SLOTS)); ++slot) {
        PlayerId player;
        OnlineSave there{.slot = slot, .save = {}};
        Rows copies = visit.data.ask(
            "SELECT save, saved_at, nullif(restored, 0), nullif(device = ? AND NOT restored, 0), player "
            "FROM saves WHERE code = ? AND slot = ? ORDER BY revision DESC",
            visit.device, visit.code, slot);
        while (copies.next(there.save, there.saved_at, there.restored, there.own, player) &&
               !Json::parse(there.save).is(Json::Kind::object))
            there.save.clear(); // damaged: the one before it may read
        if (there.save.empty())
            continue;
        there.revision = *newest(visit, slot).revision;
        saves.slots.push_back(std::move(there));
        if (!player.empty() && !visit.secret.empty())
            visit.data.change("INSERT OR IGNORE INTO player_secrets VALUES (?, ?)", player, visit.secret);
    }
    return tell(saves);
}

SiteReply refuse_token(Visit&) // nobody here can ask that company who somebody is
{
    return {.status = 409, .body = R"({"invalid_token":true})"};
}

constexpr Route ROUTES[] = {
    {OPEN_ACCOUNT, open_account},
    {CLOSE_ACCOUNT, close_account},
    {SEE_SESSION, show_session},
    {TAKE_SESSION, take_session},
    {SEE_SAVES, show_saves},
    {UPLOAD_SAVE, upload},
    {SIGN_IN_WITH_GOOGLE, refuse_token},
    {LINK_GOOGLE, refuse_token},
    {UNLINK_GOOGLE, [](Visit&) { return SiteReply{}; }},
};

} // namespace

Subject const SAVES{
    R"(CREATE TABLE IF NOT EXISTS accounts (code TEXT PRIMARY KEY, device TEXT NOT NULL DEFAULT '') WITHOUT ROWID;
       CREATE TABLE IF NOT EXISTS saves (
           code TEXT NOT NULL REFERENCES accounts, slot INTEGER NOT NULL, revision INTEGER NOT NULL,
           save TEXT NOT NULL, saved_at INTEGER NOT NULL, restored INTEGER NOT NULL DEFAULT 0,
           device TEXT NOT NULL DEFAULT '', player TEXT NOT NULL DEFAULT '',
           PRIMARY KEY (code, slot, revision)))",
    ROUTES};
