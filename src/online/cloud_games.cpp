/*
 * Decides between the save in each slot here and its copy online, by revision, content and
 * progress. fetch reads and sorts the website's rows and lets learn correct what is known of each
 * slot. take_newer then asks choice about each copy, writes the better ones through apply and
 * marks the doubtful ones as held for the player; apply and keep_local end that. replaces answers
 * the opposite question, whether a save here may go over the copy online. Changes to state_ are
 * written by account_.
 */
#include "online/cloud_games.h"

#include "base/version.h"
#include "player/player.h"
#include "wire/saves.h"

namespace {

double saved_at(Json const& record)
{
    double at = 0;
    Fields::reader(record)("saved_at", at);
    return at;
}

OnlineBackup sorted(OnlineSaves saves)
{
    OnlineBackup backup;
    for (OnlineSave& row : saves.slots) {
        Json record = Json::parse(row.save);
        if (row.slot < 1 || row.slot > SAVE_SLOTS || !record.is(Json::Kind::object))
            continue;
        if (save_from_newer_game(record, game_version()))
            backup.too_new.push_back(row.slot);
        else
            backup.slots[row.slot] = {
                .revision = row.revision,
                .text = std::move(row.save),
                .record = std::move(record),
                .saved_at = row.saved_at,
                .restored = row.restored.value_or(false),
                .own = row.own.value_or(false)};
    }
    return backup;
}

} // namespace

CloudGames::CloudGames(CloudAccount& account, Player& player, UserFiles const& files, DeviceClock const& device)
    : copies{files, player.slots, device}, account_{account}, state_{account.edit()}, player_{player}
{
    keep_before_update();
}

// A newer game may turn saves into something that the older one no longer reads.
void CloudGames::keep_before_update()
{
    if (state_.backed_up_version == game_version())
        return;
    for (int slot = 1; slot <= SAVE_SLOTS; ++slot)
        if (!copies.keep(slot))
            return; // a moment later perhaps: a browser's page may not write at once
    // Reached once all slots are kept; after a failure the next call goes through them all again.
    state_.backed_up_version = game_version();
    account_.save();
}

void CloudGames::fetch(Connection& line, std::string const& code, Fetched done)
{
    account_.ask(line, {.call = SEE_SAVES}, code, [this, code, done = std::move(done)](Answer const& answer) {
        // An answer without the list must count as failed: read as empty, it would make learn take
        // the slots sent before for lost online.
        Json const* const rows = answer.body.find("slots");
        if (answer.ok() && rows && rows->is(Json::Kind::list)) {
            OnlineBackup const backup = sorted(read_as<OnlineSaves>(answer.body));
            // The code may be another account's, whose revisions say nothing of this one's.
            if (code == state_.code)
                learn(backup);
            return done(backup);
        }
        done({.answer = answer.ok() ? Answer::Kind::failed : answer.kind});
    });
}

void CloudGames::learn(OnlineBackup const& backup)
{
    for (int slot = 1; slot <= SAVE_SLOTS; ++slot) {
        CloudSlot& known = state_.slot(slot);
        auto const online = backup.slots.find(slot);
        known.newer_elsewhere = std::find(backup.too_new.begin(), backup.too_new.end(), slot) != backup.too_new.end();
        // Known 5 against 3 online, or against none, which counts as 0. A copy that is too new is
        // not in slots and would look lost, so it is excepted.
        if (!known.newer_elsewhere && known.revision > (online == backup.slots.end() ? 0 : online->second.revision)) {
            known.hash.clear(); // the website has lost what was sent: it goes there again
            known.conflict = false;
        }
    }
    for (auto const& [slot, online] : backup.slots) {
        SlotContent const& here = player_.slots.read_save(slot);
        CloudSlot& known = state_.slot(slot);
        bool const same = here.text == online.text;
        bool const played_on =
            online.own && here.state == SlotContent::State::good && compare_progress(here.record, online.record) >= 0;
        // Known 4, online 5 and the same text: the revision becomes 5. If she has only played on,
        // hash is left, so what is here still counts as changed.
        if (online.revision <= known.revision || !(same || played_on))
            continue;
        known.revision = online.revision; // this device has sent it, without hearing the answer
        known.conflict = false;
        if (same)
            known.hash = here.hash;
    }
    account_.save();
}

bool CloudGames::erased_since(int slot, OnlineCopy const& online) const
{
    double const at = state_.slot(slot).erased_at;
    return at > 0 && saved_at(online.record) <= at;
}

bool CloudGames::replaces(int slot, OnlineBackup const& backup) const
{
    auto const online = backup.slots.find(slot);
    if (online == backup.slots.end()) // lost
        return !state_.slot(slot).newer_elsewhere;
    Json const here = Json::parse(player_.slots.read_save(slot).text);
    return !online->second.restored && here.is(Json::Kind::object) &&
        (erased_since(slot, online->second) || compare_progress(here, online->second.record) >= 0);
}

// The order of the tests matters: for a readable save, revisions are compared before progress, so
// a copy that this device already knows does not overwrite later play here.
CloudGames::Choice CloudGames::choice(int slot, OnlineCopy const& online) const
{
    using State = SlotContent::State;
    SlotContent const& here = player_.slots.read_save(slot);
    CloudSlot const& known = state_.slot(slot);
    if (here.state == State::too_new || here.text == online.text)
        return Choice::skip;
    if (here.state == State::missing) {
        bool const known_there = online.revision <= known.revision;
        // Erased here at 500: a copy saved at 480 stays away, while one of a newer revision saved
        // at 520 comes in, as does a restored one of a newer revision.
        bool const gone = known.erased_at > 0 && (known_there || (!online.restored && erased_since(slot, online)));
        return gone ? Choice::skip : Choice::take;
    }
    if (here.state == State::unreadable)
        return Choice::take;
    if (online.revision == known.revision)
        return Choice::skip; // what changed here goes up
    if (online.restored)
        return Choice::ask;
    if (erased_since(slot, online))
        return Choice::skip;
    int const further = compare_progress(online.record, here.record);
    if (further < 0 && online.own)
        return Choice::skip; // played on since
    if (further != 0)
        return further > 0 ? Choice::take : Choice::ask;
    // With equal progress, a replaced device or a save whose hash is still the known one gives
    // way; else the later time decides, and on a tie the save here stays.
    bool const unchanged = here.hash == known.hash;
    return state_.replaced || unchanged || saved_at(online.record) > saved_at(here.record) ? Choice::take
                                                                                           : Choice::skip;
}

CloudGames::Arrival CloudGames::take_newer(OnlineBackup const& found)
{
    Arrival news;
    for (CloudSlot& known : state_.slots)
        known.held = false;
    for (auto const& [slot, online] : found.slots) {
        Choice const way = choice(slot, online);
        if (way == Choice::take)
            news.taken.slots[slot] = online;
        if (way == Choice::ask) {
            news.asks[slot] = online;
            state_.slot(slot).held = true;
        }
    }
    // With nothing taken and something to ask, no claim is made yet; apply or keep_local makes it
    // after the choice.
    if (!news.taken.slots.empty())
        news.written = apply(state_.code, news.taken);
    else if (news.asks.empty())
        account_.claim();
    return news;
}

std::vector<int> CloudGames::apply(std::string const& code, OnlineBackup const& backup)
{
    if (code.empty() || backup.slots.empty())
        return {};
    // Before the slots are touched: under a new code this clears them all.
    account_.use(code);
    std::vector<int> written;
    for (auto const& [slot, online] : backup.slots) {
        CloudSlot& known = state_.slot(slot);
        known.held = false;
        if (player_.slots.save_too_new(slot))
            continue;
        // What stood here is kept first; if that fails, nothing is overwritten.
        if (copies.keep(slot) && player_.slots.write_save(slot, online.text)) {
            // An upload may have come after what the player was shown. What she chose then goes up over it.
            bool const newest = online.revision >= known.revision;
            // Shown 4 but known 6: revision 6 with an empty hash, so this save goes up. Shown 7:
            // revision 7 with its hash, and nothing differs. The other fields fall back to their
            // defaults.
            known = {
                .revision = std::max(online.revision, known.revision),
                .hash = newest ? player_.slots.read_save(slot).hash : ""};
            written.push_back(slot);
            release(slot);
        } else { // else what stands here would replace the copy that the player wants back
            known.conflict = player_.slots.has_save(slot);
            known.other_saved_at = online.saved_at;
        }
    }
    account_.claim();
    return written;
}

void CloudGames::keep_local(int slot, OnlineCopy const& online)
{
    CloudSlot& known = state_.slot(slot);
    known.held = known.conflict = false;
    known.revision = online.revision; // the next upload replaces exactly that one
    // An empty hash marks the save as still to be sent.
    known.hash.clear();
    known.restored = 0;
    account_.claim();
}

bool CloudGames::restore(SaveCopy const& copy)
{
    std::string const text = copies.text(copy); // keeping another one may cost this one its place
    if (!Json::parse(text).is(Json::Kind::object) || player_.slots.save_too_new(copy.slot) ||
        !copies.keep(copy.slot) || !player_.slots.write_save(copy.slot, text))
        return false;
    CloudSlot& known = state_.slot(copy.slot);
    known.hash.clear();
    known.conflict = false;
    // With 500 noted here, replaces lets this save go over an ordinary copy saved at 480, even if
    // that one is further on.
    known.erased_at = account_.now(); // whatever was sent before gives way
    account_.save();
    release(copy.slot);
    return true;
}

void CloudGames::note_erased(int slot)
{
    if (state_.code.empty())
        return;
    CloudSlot& known = state_.slot(slot);
    known.erased_at = account_.now();
    known.conflict = known.anyway = false;
    account_.save();
}

void CloudGames::release(int slot)
{
    // A game that runs in another slot is not touched.
    if (player_.is_running() && player_.save_slot() == slot)
        player_.release_party();
}
