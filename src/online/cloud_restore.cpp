// How saved games come back from the website and from the copies on this device.
#include "online/cloud_save.h"

#include "base/version.h"
#include "player/player.h"

namespace {

double saved_at(Json const& record)
{
    double at = 0;
    Fields::reader(record)("saved_at", at);
    return at;
}

// Splits the rows into games this version can read and slot numbers of those it cannot. A row
// outside 1 to SAVE_SLOTS, or whose text is no JSON object, lands in neither list, so whoever
// walks `slots` meets valid slot numbers and object records.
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

void CloudSave::fetch(Connection& line, std::string code, Fetched done)
{
    call(line, {.call = SEE_SAVES}, code, [this, code, done = std::move(done)](int status, Json const& body) {
        using Failure = OnlineBackup::Failure;
        Json const* const rows = body.find("slots");
        if (status == 200 && rows && rows->is(Json::Kind::list)) {
            OnlineBackup const backup = sorted(read_as<OnlineSaves>(body));
            // The code may be that of another account, so it is compared with the current one when
            // the answer arrives, not when it is asked. A foreign answer is handed on but leaves
            // state_ alone.
            if (code == state_.code) {
                note_newer_elsewhere(backup.too_new);
                learn_own(backup);
            }
            return done(backup);
        }
        // A 200 without a list under "slots" ends here as Failure::server, so it is not mistaken
        // for an empty account.
        done({.failure = status == 404 ? Failure::unknown_code : status == 0 ? Failure::offline : Failure::server});
    });
}

void CloudSave::note_newer_elsewhere(std::vector<int> const& slots)
{
    bool changed = false;
    for (int slot = 1; slot <= SAVE_SLOTS; ++slot) {
        bool const newer = std::find(slots.begin(), slots.end(), slot) != slots.end();
        // `|=` evaluates its right side even when `changed` is already true. With `||` the later
        // slots would keep their old flags.
        changed |= std::exchange(state_.slot(slot).newer_elsewhere, newer) != newer;
    }
    if (changed)
        save();
}

// What this device has sent itself, without hearing the answer, is what its game goes on from.
void CloudSave::learn_own(OnlineBackup const& backup)
{
    for (auto const& [slot, online] : backup.slots) {
        SlotContent const& here = player_.slots.read_save(slot);
        CloudSlot& known = state_.slot(slot);
        bool const same = here.text == online.text;
        bool const played_on =
            online.own && here.state == SlotContent::State::good && compare_progress(here.record, online.record) >= 0;
        // The known revision moves forward, never back. With 4 known and 5 online, an own copy
        // that the local game has reached or passed makes it 5, and the next upload names 5 as its
        // base. The hash follows only if the texts are equal, so progress made since can still be
        // found by changed_slot().
        if (online.revision <= known.revision || !(same || played_on))
            continue;
        known.revision = online.revision;
        known.conflict = false;
        if (same)
            known.hash = here.hash;
        save();
    }
}

bool CloudSave::erased_since(int slot, OnlineCopy const& online) const
{
    double const at = state_.slot(slot).erased_at;
    // Compares the time inside the saved record, not the website's OnlineCopy::saved_at. The same
    // second counts as before: erased at 1000, a record of 1000 is gone and one of 1001 is not.
    return at > 0 && saved_at(online.record) <= at;
}

CloudSave::Choice CloudSave::choice(int slot, OnlineCopy const& online) const
{
    using State = SlotContent::State;
    SlotContent const& here = player_.slots.read_save(slot);
    CloudSlot const& known = state_.slot(slot);
    if (here.state == State::too_new || here.text == online.text)
        return Choice::skip;
    if (here.state == State::missing) {
        bool const known_there = online.revision <= known.revision;
        // Say revision 7 is known and the slot was erased at 1000. Online revision 7 stays away;
        // so does 8 if it was saved at 900, unless it is marked as restored. An 8 saved at 1200 is
        // taken.
        bool const gone = known.erased_at > 0 && (known_there || (!online.restored && erased_since(slot, online)));
        return gone ? Choice::skip : Choice::take;
    }
    if (here.state == State::unreadable)
        return Choice::take;
    if (online.revision == known.revision)
        return Choice::skip; // what changed here goes up
    if (online.restored)
        return Choice::ask;
    // Stands before the comparison of progress: a new game begun in an erased slot is usually
    // behind the old one, which would otherwise be taken as further.
    if (erased_since(slot, online))
        return Choice::skip;
    int const further = compare_progress(online.record, here.record);
    if (further < 0 && online.own)
        return Choice::skip; // played on since
    // A copy that is behind and not this device's own is a question for the player, since another
    // device may have begun anew on purpose.
    if (further != 0)
        return further > 0 ? Choice::take : Choice::ask;
    bool const unchanged = here.hash == known.hash;
    // With equal progress the copy is taken if nothing changed here since the last exchange, if
    // another device has the account, or if its record is later. Equal times with changes here
    // leave the local game in place.
    return state_.replaced || unchanged || saved_at(online.record) > saved_at(here.record) ? Choice::take
                                                                                           : Choice::skip;
}

CloudSave::Arrival CloudSave::take_newer(OnlineBackup const& found)
{
    Arrival news;
    held_.clear();
    for (auto const& [slot, online] : found.slots) {
        Choice const way = choice(slot, online);
        if (way == Choice::take)
            news.taken.slots[slot] = online;
        if (way == Choice::ask) {
            news.asks[slot] = online;
            // can_send() refuses held slots, so no upload can overrule the player before
            // keep_local() or apply() lifts the hold.
            held_.insert(slot);
        }
    }
    if (!news.taken.slots.empty())
        news.written = apply(state_.code, news.taken);
    else if (news.asks.empty())
        claim_session();
    return news;
}

std::vector<int> CloudSave::apply(std::string code, OnlineBackup const& backup)
{
    if (code.empty() || backup.slots.empty())
        return {};
    // Has to come before the loop: it blanks the slot entries, which would wipe the revisions
    // written below.
    if (code != state_.code)
        change_account(std::move(code));
    std::vector<int> written;
    for (auto const& [slot, online] : backup.slots) {
        held_.erase(slot);
        if (player_.slots.save_too_new(slot))
            continue;
        CloudSlot& known = state_.slot(slot);
        // The order counts: if no copy of the present save can be kept, nothing is overwritten.
        if (copies.keep(slot) && player_.slots.write_save(slot, online.text)) {
            // An upload may have come after what the player was shown. What she chose then goes up over it.
            bool const newest = online.revision >= known.revision;
            // The whole entry is replaced, which also ends a conflict and an erasure. If revision
            // 5 was shown but 7 is known by now, 7 stays, so that the next upload names the latest
            // one.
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
    state_.enabled = true;
    state_.replaced = false;
    trouble_ = Trouble::none;
    save();
    claim_session();
    return written;
}

void CloudSave::keep_local(int slot, OnlineCopy const& online)
{
    held_.erase(slot);
    CloudSlot& known = state_.slot(slot);
    known.revision = online.revision; // the next upload replaces exactly that one
    known.hash.clear();
    known.conflict = false;
    known.restored = 0;
    save();
    soon();
}

bool CloudSave::restore(SaveCopy const& copy)
{
    std::string const text = copies.text(copy); // keeping another one may cost this one its place
    if (!Json::parse(text).is(Json::Kind::object) || player_.slots.save_too_new(copy.slot) ||
        !copies.keep(copy.slot) || !player_.slots.write_save(copy.slot, text))
        return false;
    CloudSlot& known = state_.slot(copy.slot);
    // Without a matching hash the slot counts as changed and goes up, while the revision stays the
    // one it was.
    known.hash.clear();
    known.conflict = false;
    // Treated like an erasure at this moment: an online record saved earlier, even one further on,
    // is then neither taken by choice() nor an obstacle for replaces().
    known.erased_at = std::floor(device_.unix_seconds()); // whatever was sent before gives way
    save();
    release(copy.slot);
    soon();
    return true;
}

void CloudSave::release(int slot)
{
    if (player_.is_running() && player_.save_slot() == slot)
        player_.release_party();
}
