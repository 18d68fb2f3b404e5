/*
 * Sends changed saves to the website one slot at a time and keeps track of whether this device
 * still has the account. frame() counts down to a pass that either checks the session or calls
 * sync(), which opens an account if there is no code and otherwise uploads the first changed slot.
 * hear() records the answer and calls sync() again for the next one. A refused upload first goes
 * through settle(), which looks at what is online and either tries once more or leaves a conflict.
 * Answers come in callbacks, and the Connection members tell which requests are still open.
 */
#include "online/cloud_save.h"

#include "base/date.h"
#include "base/version.h"
#include "online/clock_probe.h"
#include "player/player.h"
#include "words/text.h"

namespace {

// Seconds
constexpr double START_DELAY = 3;
constexpr double CHECK_EVERY = 5;
constexpr double UPLOAD_EVERY = 120;
constexpr double SESSION_EVERY = 300;
constexpr double PAUSE_AFTER = 10; // the last upload
// After a failure, fail() puts one of these two waits into until_check_. soon() and resume() can
// cut it short.
constexpr double AGAIN_WITHOUT_ANSWER = 60;
constexpr double AGAIN_AFTER_TROUBLE = 300;
constexpr double ANSWER_SECONDS = 15;

constexpr int CREATED = 201;
constexpr int NO_CONTENT = 204;
constexpr int UNAUTHORIZED = 401;
constexpr int NOT_FOUND = 404;
constexpr int CONFLICT = 409;
constexpr int BAD_GATEWAY = 502;

std::string two_digits(int number)
{
    return (number < 10 ? "0" : "") + std::to_string(number);
}

std::string clock_words(Date const& date)
{
    return two_digits(date.hour) + ":" + two_digits(date.minute);
}

} // namespace

// Both counters start full, so nothing waits for a first interval. The first pass, after 3
// seconds, checks the session, and the next one, 5 seconds later, may upload. state_ has to be
// loaded before the body runs, which reads the version noted there.
CloudSave::CloudSave(Website& site, Player& player, UserFiles const& files, DeviceClock const& device)
    : copies{files, player.slots, device},
      site_{site},
      player_{player},
      files_{files},
      device_{device},
      state_{load_cloud_state(files)},
      until_check_{START_DELAY},
      since_upload_{UPLOAD_EVERY},
      since_session_check_{SESSION_EVERY}
{
    keep_before_update();
}

// A newer game may turn saves into something that the older one no longer reads.
void CloudSave::keep_before_update()
{
    if (state_.backed_up_version == game_version())
        return;
    for (int slot = 1; slot <= SAVE_SLOTS; ++slot)
        if (!copies.keep(slot))
            return; // a moment later perhaps: a browser's page may not write at once
    // Noted only after the loop has got through all slots. Until then frame() calls this again at
    // each pass and starts over from slot 1.
    state_.backed_up_version = game_version();
    save();
}

// Asking

void CloudSave::call(Connection& line, SiteRequest request, std::string const& code, Done done)
{
    request.seconds = ANSWER_SECONDS;
    if (!code.empty())
        request.more_headers.push_back({"Authorization", "Bearer " + code});
    request.more_headers.push_back({"X-Device-Id", state_.device});
    send(line, std::move(request), std::move(done), false);
}

void CloudSave::send(Connection& line, SiteRequest request, Done done, bool again)
{
    // Kept because the request itself is moved away below, and a second try needs it whole.
    SiteRequest const first = request;
    line = site_.ask(
        std::move(request),
        [this, &line, first, done = std::move(done), again,
         asked_at = device_.milliseconds()](HttpReply const& reply) {
            bool const learnt = learn_time(reply, asked_at);
            // A 401 is repeated only if the clock has just been corrected, and `again` limits that
            // to one repetition, so a code that is really refused cannot loop.
            if (learnt && reply.status == UNAUTHORIZED && !again)
                return send(line, first, done, true); // signed with the right time now
            // Must come before done(): the callbacks start new requests on the same line, and
            // sync() gives up while is_sending() is true.
            line.reset();
            Json const body = Json::parse(reply.body);
            // A 200 with an HTML page becomes 502 and counts as server trouble. So does a 404 with
            // such a page, which must not pass for an unknown account. Status 0, no answer, stays
            // 0.
            bool const strange = // a hotel's page, whatever its status says
                reply.status > 0 && reply.status != NO_CONTENT && !body.is(Json::Kind::object);
            done(strange ? BAD_GATEWAY : reply.status, body);
        });
}

bool CloudSave::learn_time(HttpReply const& reply, std::int64_t asked_at)
{
    double const now = time_told(reply, static_cast<double>(device_.milliseconds() - asked_at) / 1000);
    ServerClock const& clock = player_.state.clock;
    bool const is_wrong = // a computer that slept has lost its count
        reply.status == UNAUTHORIZED && std::abs(now - clock.now()) > CLOCKS_MAY_DIFFER;
    // A clock that is already known is corrected only after a 401 and a difference above
    // CLOCKS_MAY_DIFFER. True means that the clock was set just now, which is what makes a second
    // try worthwhile.
    if (now <= 0 || (clock.is_known() && !is_wrong))
        return false;
    player_.accept_server_time(now);
    return true;
}

// What goes up by itself

void CloudSave::frame(double seconds)
{
    since_upload_ += seconds;
    since_session_check_ += seconds;
    until_check_ -= seconds;
    if (until_check_ > 0)
        return;
    until_check_ = CHECK_EVERY;
    if (!files_.gate.allowed())
        return; // another tab has the game
    keep_before_update();
    // One pass does one of the two, the session first, so that a device that lost the account can
    // hear of it before it sends. since_upload_ falls back only when an upload succeeds, so once
    // it is full, each later pass looks for changes again.
    if (since_session_check_ >= SESSION_EVERY)
        check_session();
    else if (since_upload_ >= UPLOAD_EVERY)
        sync();
}

void CloudSave::pause()
{
    if (since_upload_ >= PAUSE_AFTER && files_.gate.allowed())
        sync();
}

void CloudSave::resume()
{
    // Coming back makes the session check due, and the wait is cut to a second at most; a shorter
    // one stays.
    since_session_check_ = SESSION_EVERY;
    until_check_ = std::min(until_check_, 1.0);
}

void CloudSave::soon()
{
    since_upload_ = UPLOAD_EVERY;
    until_check_ = std::min(until_check_, 0.5);
}

bool CloudSave::can_send(int slot) const
{
    SlotContent::State const here = player_.slots.read_save(slot).state;
    // Missing and unreadable saves never go up, so an erased or damaged slot cannot replace a good
    // online copy.
    return !held_.contains(slot) && (here == SlotContent::State::good || here == SlotContent::State::too_new);
}

int CloudSave::changed_slot() const
{
    for (int slot = 1; slot <= SAVE_SLOTS; ++slot) {
        CloudSlot const& known = state_.slot(slot);
        // A slot in conflict is passed over however much it changes, until `anyway` is set by the
        // player.
        bool const changed = !known.conflict && known.hash != player_.slots.read_save(slot).hash;
        if ((changed || known.anyway) && can_send(slot))
            return slot;
    }
    return 0;
}

void CloudSave::sync()
{
    if (!state_.enabled || is_sending() || is_linking())
        return;
    // Nothing is uploaded while a claim is open. Its success calls soon(), which brings the next
    // pass back here.
    if (state_.claim_pending)
        return claim_session(); // and then goes on
    int const slot = state_.replaced ? 0 : changed_slot();
    // An account is opened only once there is something to send. `anyway` is spent as the upload
    // starts, so force holds for that one alone.
    if (slot > 0)
        state_.code.empty() ? create_account()
                            : upload({.slot = slot, .force = std::exchange(state_.slot(slot).anyway, false)});
}

void CloudSave::create_account()
{
    call(work_, {.call = OPEN_ACCOUNT}, {}, [this](int status, Json const& body) {
        std::string code = account_code(read_as<AccountReply>(body).code.value_or(""));
        // A 201 without a usable code is a failure too, and fail() files it under server trouble.
        if (status != CREATED || code.empty())
            return fail(status);
        change_account(std::move(code));
        save();
        sync();
    });
}

void CloudSave::upload(Upload what)
{
    if (!can_send(what.slot))
        return; // since it was asked for, it was erased, or the player is asked about it
    SlotContent const& content = player_.slots.read_save(what.slot);
    // The hash is that of the text now being sent. If the player saves again before the answer,
    // the slot differs from it and is found as changed afterwards.
    what.hash = content.hash;
    what.claims = claims_;
    SaveUpload const save{state_.slot(what.slot).revision, what.force, content.text};
    call(
        work_, {.call = UPLOAD_SAVE, .piece = std::to_string(what.slot), .body = json_of(save)}, state_.code,
        [this, what](int status, Json const& body) {
            UploadReply const reply = read_as<UploadReply>(body);
            // A 409 has two meanings: another device has the account, or the online copy is not
            // the one this upload was based on.
            bool const refused = status == CONFLICT && !reply.replaced.value_or(false);
            // Sent at count 2 and answered at count 3, the reply speaks of the time before the
            // claim and must not mark this device as replaced.
            if (status == CONFLICT && !refused && what.claims != claims_)
                return; // it was asked before this device claimed the account
            // A forced or already settled upload goes straight to hear(), which keeps settle() and
            // upload() from calling each other without end.
            if (refused && !what.force && !what.settled)
                return settle(what, reply);
            hear(what, status, reply);
        });
}

// The website holds another copy than the one that this device goes on from. Perhaps it is an older one, or this
// device's own whose answer got lost.
void CloudSave::settle(Upload const& refused, UploadReply const& why)
{
    fetch(work_, state_.code, [this, refused, why](OnlineBackup const& backup) {
        if (backup.failure == OnlineBackup::Failure::offline)
            return fail(0);
        if (backup.failure == OnlineBackup::Failure::server)
            return fail(BAD_GATEWAY);
        // An unknown account brings no slots and ends here as well. Past this line the slot is
        // certain to be in the backup, on which at() below relies.
        if (!replaces(refused.slot, backup))
            return hear(refused, CONFLICT, why);
        // With 3 known here and 5 online, the second try names 5 and so replaces exactly the copy
        // that was compared.
        state_.slot(refused.slot).revision = backup.slots.at(refused.slot).revision;
        upload({.slot = refused.slot, .settled = true});
    });
}

bool CloudSave::replaces(int slot, OnlineBackup const& backup) const
{
    auto const online = backup.slots.find(slot);
    Json const here = Json::parse(player_.slots.read_save(slot).text);
    // A restored copy is never overruled without the player. Equal progress is enough to replace
    // any other, and so is an erasure later than its record.
    return online != backup.slots.end() && !online->second.restored && here.is(Json::Kind::object) &&
        (erased_since(slot, online->second) || compare_progress(here, online->second.record) >= 0);
}

void CloudSave::hear(Upload const& sent, int status, UploadReply const& reply)
{
    CloudSlot& slot = state_.slot(sent.slot);
    if (status == 200) {
        // If the answer names no revision, the next number is assumed: 4 becomes 5.
        slot.revision = reply.revision.value_or(slot.revision + 1);
        slot.hash = sent.hash;
        slot.conflict = false;
        slot.restored = 0; // this one has taken its place
        // If the slot was erased while the upload was under way, the time of erasure stays, or the
        // copy just sent would come back.
        if (player_.slots.has_save(sent.slot))
            slot.erased_at = 0;
        state_.last_sent_at = std::floor(device_.unix_seconds());
        trouble_ = Trouble::none;
        since_upload_ = 0;
    } else if (status == CONFLICT && reply.replaced.value_or(false)) {
        return mark_replaced();
    } else if (status == CONFLICT) {
        slot.conflict = player_.slots.has_save(sent.slot);
        slot.other_saved_at = reply.saved_at.value_or(0);
        int const revision = reply.revision.value_or(0);
        // The revision announced is remembered, so the signal comes once for each restored copy
        // and not with every refusal.
        if (reply.restored.value_or(false) && revision != slot.restored) {
            slot.restored = revision;
            save();
            support_restored(sent.slot);
        }
    } else if (status == NOT_FOUND && reply.unknown_code.value_or(false)) {
        change_account({}); // the next pass makes a new one
    } else {
        return fail(status);
    }
    save();
    // Ends by itself: a sent slot now matches its hash, and one in conflict is passed over. After
    // a 404 the next pass goes on instead.
    if (status != NOT_FOUND)
        sync(); // the next slot
}

void CloudSave::fail(int status)
{
    trouble_ = status == 0 ? Trouble::offline : Trouble::server;
    until_check_ = status == 0 ? AGAIN_WITHOUT_ANSWER : AGAIN_AFTER_TROUBLE;
}

// Who has the account

void CloudSave::check_session()
{
    // Reset before the early return. Otherwise frame() would choose this check at every pass and
    // never reach sync() while there is no account yet.
    since_session_check_ = 0;
    if (!state_.enabled || state_.code.empty() || state_.replaced || state_.claim_pending || is_sending())
        return;
    call(check_, {.call = SEE_SESSION}, state_.code, [this](int status, Json const& body) {
        if (status != 200)
            return;
        AccountReply const reply = read_as<AccountReply>(body);
        hear_link(reply);
        // Only a plain "not active" counts; an answer without the field changes nothing.
        if (!reply.active.value_or(true))
            mark_replaced();
    });
}

void CloudSave::claim_session()
{
    if (state_.code.empty())
        return;
    // Marks uploads still under way as older than this claim; upload() compares the count when
    // they are answered.
    ++claims_;
    check_.reset(); // what it would tell is no longer true
    // Saved before the request goes out, so a claim cut off by closing the game is made again by
    // sync(). A failure leaves it set for the same reason.
    state_.claim_pending = true;
    save();
    call(claim_, {.call = TAKE_SESSION}, state_.code, [this](int status, Json const& body) {
        AccountReply const reply = read_as<AccountReply>(body);
        // A 404 that does not call the code unknown counts as success, and uploads go on.
        bool const ok = status == 200 || status == NOT_FOUND;
        if (status == NOT_FOUND && reply.unknown_code.value_or(false)) {
            change_account({});
        } else if (ok) {
            hear_link(reply);
            state_.claim_pending = state_.replaced = false;
            trouble_ = Trouble::none;
            soon();
        } else {
            fail(status);
        }
        save();
        claimed(ok);
    });
}

void CloudSave::hear_link(AccountReply const& reply)
{
    if (bool const linked = reply.google_linked.value_or(state_.google_linked); linked != state_.google_linked) {
        state_.google_linked = linked;
        save();
    }
}

void CloudSave::mark_replaced()
{
    if (std::exchange(state_.replaced, true))
        return;
    save();
    replaced_elsewhere();
}

void CloudSave::change_account(std::string code)
{
    // farewell_ is left out on purpose of the list: the closing of an account has to be heard even
    // after the change, and its callback compares the codes itself. Nothing is saved here, so the
    // caller has to do it.
    for (Connection* const asked : {&work_, &claim_, &check_, &link_})
        asked->reset();
    state_.code = std::move(code);
    state_.replaced = state_.claim_pending = state_.google_linked = false;
    // Revisions, hashes and conflicts belong to the old account and mean nothing under another
    // code.
    for (CloudSlot& slot : state_.slots)
        slot = {};
    held_.clear();
}

// Wishes

void CloudSave::set_enabled(bool on)
{
    // Switching off stops new uploads but not one under way. The code stays, so switching on again
    // goes on with the same account.
    state_.enabled = on;
    trouble_ = Trouble::none;
    save();
    if (on)
        soon();
}

void CloudSave::send_anyway(int slot)
{
    if (state_.code.empty() || state_.replaced)
        return;
    // work_ holds one request, and a new one would displace it. The flag lets changed_slot() find
    // the slot later in spite of its conflict.
    if (is_sending())
        state_.slot(slot).anyway = true; // after that
    else
        upload({.slot = slot, .force = true}); // the conflict ends when the website has taken it
}

void CloudSave::delete_account()
{
    std::string const code = state_.code;
    call(farewell_, {.call = CLOSE_ACCOUNT}, code, [this, code](int status, Json const&) {
        bool const gone = status == 200 || status == NO_CONTENT || status == NOT_FOUND;
        // If the device has moved to another account meanwhile, that one keeps its state, though
        // `deleted` still reports the old one as gone.
        if (gone && (code == state_.code || state_.code.empty())) { // an upload may have heard of it before
            change_account({});
            state_.last_sent_at = 0;
            // Left enabled, the next sync() would open a new account for the same saves.
            state_.enabled = false;
            save();
        }
        deleted(gone);
    });
}

void CloudSave::note_erased(int slot)
{
    if (state_.code.empty())
        return;
    CloudSlot& known = state_.slot(slot);
    known.erased_at = std::floor(device_.unix_seconds());
    // The revision is kept, since choice() needs it to recognise the erased copy. A leftover
    // `anyway` would force the next game begun in this slot over the online one.
    known.conflict = known.anyway = false;
    save();
}

void CloudSave::note_code_letter()
{
    state_.code_letter_sent = true;
    save();
}

// Words

std::string CloudSave::status_text() const
{
    if (!state_.enabled)
        return fill("Désactivée : vos parties ne quittent pas cet appareil.", {});
    if (state_.replaced)
        return fill("Partie ouverte sur un autre appareil : rien n'est envoyé d'ici.", {});
    std::string text = state_.code.empty() || state_.last_sent_at <= 0
        ? fill("Pas encore envoyée.", {})
        : fill("Dernier envoi : %s.", {local_time_text(state_.last_sent_at)});
    if (trouble_ == Trouble::offline)
        text += ' ' + fill("Serveur injoignable, nouvel essai plus tard.", {});
    else if (trouble_ == Trouble::server)
        text += ' ' + fill("Le serveur ne répond pas comme prévu, nouvel essai plus tard.", {});
    return text;
}

std::string CloudSave::local_time_text(double unix_seconds) const
{
    // Uses the zone's offset at that moment, so a change to summer time in between does not shift
    // the hour shown. The days compared are local ones: 23:50 seen at 00:10 already gets its date.
    Date const then = date_at(unix_seconds + device_.zone_seconds(unix_seconds));
    Date const now = date_at(device_.unix_seconds() + device_.zone_seconds());
    if (then.same_day(now))
        return clock_words(then);
    return fill("%s/%s à %s", {two_digits(then.day), two_digits(then.month), clock_words(then)});
}
