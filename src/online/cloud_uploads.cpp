/*
 * Looks every few seconds whether a saved game differs from what the website last took, and sends
 * one slot at a time. frame, pause and the answers all lead to sync, which claims or opens the
 * account first if need be and then uploads the first changed slot. A taken save calls sync again,
 * until no slot is left. A refused one goes through settle, which tries once more or leaves a
 * conflict for the player. The account's state is shared by reference, so changes to it are saved
 * through account_.
 */
#include "online/cloud_uploads.h"

#include "player/player.h"
#include "wire/saves.h"

namespace {

// Seconds
constexpr double START_DELAY = 3;
constexpr double LOOK_EVERY = 5;
constexpr double UPLOAD_EVERY = 120;
constexpr double CHECK_EVERY = 300; // who has the account
constexpr double PAUSE_AFTER = 10;  // the last upload
constexpr double AGAIN_WITHOUT_ANSWER = 60;
constexpr double AGAIN_AFTER_TROUBLE = 300;

} // namespace

// Both clocks start full: the first look, after three seconds, checks the account, and the one
// five seconds later may already upload.
CloudUploads::CloudUploads(CloudAccount& account, CloudGames& games, Player& player, UserFiles const& files)
    : account_{account},
      state_{account.edit()},
      games_{games},
      player_{player},
      files_{files},
      until_next_{START_DELAY},
      since_upload_{UPLOAD_EVERY},
      since_check_{CHECK_EVERY},
      ear_{account.claimed.connect([this](Answer const& answer) {
          if (answer.settles())
              soon();
          else
              fail(answer.kind);
      })}
{}

// When

void CloudUploads::frame(double seconds)
{
    since_upload_ += seconds;
    since_check_ += seconds;
    until_next_ -= seconds;
    if (until_next_ > 0)
        return;
    until_next_ = LOOK_EVERY;
    if (!files_.gate.allowed())
        return; // another tab has the game
    games_.keep_before_update();
    // A look does one of the two, and a due check goes first. since_upload_ returns to 0 only when
    // a save was taken, so once 120 seconds are over, each look without a check seeks a change.
    if (since_check_ >= CHECK_EVERY) {
        since_check_ = 0;
        account_.check();
    } else if (since_upload_ >= UPLOAD_EVERY) {
        sync();
    }
}

void CloudUploads::pause()
{
    if (since_upload_ >= PAUSE_AFTER && files_.gate.allowed())
        sync();
}

void CloudUploads::resume()
{
    since_check_ = CHECK_EVERY;
    until_next_ = std::min(until_next_, 1.0);
}

void CloudUploads::soon()
{
    last_answer_ = Answer::Kind::ok;
    // As if the last upload were long ago, so that the next look can get to sync. The min below
    // never puts off a look that is nearer.
    since_upload_ = UPLOAD_EVERY;
    until_next_ = std::min(until_next_, 0.5);
}

void CloudUploads::fail(Answer::Kind answer)
{
    last_answer_ = answer;
    // This also puts off a look that was near. A call of soon cuts the wait short again.
    until_next_ = answer == Answer::Kind::offline ? AGAIN_WITHOUT_ANSWER : AGAIN_AFTER_TROUBLE;
}

void CloudUploads::set_enabled(bool on)
{
    state_.enabled = on;
    account_.save();
    if (on)
        soon();
}

// What

bool CloudUploads::can_send(int slot) const
{
    SlotContent::State const here = player_.slots.read_save(slot).state;
    return !state_.slot(slot).held && (here == SlotContent::State::good || here == SlotContent::State::too_new);
}

int CloudUploads::changed_slot() const
{
    for (int slot = 1; slot <= SAVE_SLOTS; ++slot) {
        CloudSlot const& known = state_.slot(slot);
        // A slot in conflict does not count as changed, whatever its hash; only the mark of
        // send_anyway gets it sent.
        bool const changed = !known.conflict && known.hash != player_.slots.read_save(slot).hash;
        if ((changed || known.anyway) && can_send(slot))
            return slot;
    }
    return 0;
}

void CloudUploads::sync()
{
    if (!state_.enabled || account_.is_busy() || account_.asked.link)
        return;
    if (state_.claim_pending)
        return account_.claim(); // and then goes on
    int const slot = state_.replaced ? 0 : changed_slot();
    if (slot > 0) {
        if (state_.code.empty())
            open_account();
        else
            upload(slot);
    }
}

void CloudUploads::send_anyway(int slot)
{
    state_.slot(slot).anyway = true; // the conflict ends when the website has taken it
    sync();
}

void CloudUploads::open_account()
{
    account_.ask(account_.asked.upload, {.call = OPEN_ACCOUNT}, {}, [this](Answer const& answer) {
        std::string const code = account_code(read_as<AccountReply>(answer.body).code.value_or(""));
        if (!answer.ok() || code.empty())
            return fail(answer.ok() ? Answer::Kind::failed : answer.kind);
        account_.forget(); // whatever was noted of another account
        state_.code = code;
        account_.save();
        sync();
    });
}

// Sends one slot and sorts the answer. A refusal because of another copy goes to settle the first
// time; after settle, or when the save was forced, it is noted as a conflict.
void CloudUploads::upload(int slot, bool settled)
{
    if (!can_send(slot))
        return; // since it was asked for, it was erased, or the player is asked about it
    SlotContent const& content = player_.slots.read_save(slot);
    CloudSlot const& known = state_.slot(slot);
    SaveUpload const save{known.revision, known.anyway, content.text};
    // force and hash are kept as they were sent. A game saved meanwhile still differs from the
    // noted hash and goes up next, and a send_anyway that comes meanwhile keeps its mark.
    account_.ask(
        account_.asked.upload, {.call = UPLOAD_SAVE, .piece = std::to_string(slot), .body = json_of(save)},
        state_.code, [this, slot, settled, force = save.force, hash = content.hash](Answer const& answer) {
            UploadReply const reply = read_as<UploadReply>(answer.body);
            if (force && answer.settles())
                state_.slot(slot).anyway = false;
            if (answer.ok())
                note_taken(slot, hash, reply);
            else if (answer.kind != Answer::Kind::refused)
                fail(answer.kind);
            else if (reply.replaced.value_or(false))
                account_.lose();
            else if (state_.code.empty())
                return; // the next look opens a new account
            else if (settled || force)
                note_conflict(slot, reply);
            else
                settle(slot, reply);
        });
}

// The website holds another copy than the one that this device goes on from. Perhaps it is an older one, or this
// device's own whose answer got lost.
void CloudUploads::settle(int slot, UploadReply const& why)
{
    games_.fetch(account_.asked.upload, state_.code, [this, slot, why](OnlineBackup const& backup) {
        if (backup.answer != Answer::Kind::ok)
            return fail(backup.answer);
        if (!games_.replaces(slot, backup))
            return note_conflict(slot, why);
        // Say this device goes on from 4 and the website names 6: 6 becomes the base, and the save
        // goes up again. It is settled now, so a second refusal ends as a conflict instead of
        // another round.
        state_.slot(slot).revision = why.revision.value_or(0);
        upload(slot, true);
    });
}

void CloudUploads::note_taken(int number, std::string const& hash, UploadReply const& reply)
{
    CloudSlot& slot = state_.slot(number);
    // Without a number in the reply, one more than the last is taken: 4 becomes 5.
    slot.revision = reply.revision.value_or(slot.revision + 1);
    slot.hash = hash;
    slot.conflict = false;
    slot.restored = 0; // this one has taken its place
    if (player_.slots.has_save(number))
        slot.erased_at = 0;
    state_.last_sent_at = account_.now();
    account_.save();
    last_answer_ = Answer::Kind::ok;
    since_upload_ = 0;
    sync(); // the next slot
}

void CloudUploads::note_conflict(int number, UploadReply const& reply)
{
    CloudSlot& slot = state_.slot(number);
    slot.conflict = player_.slots.has_save(number);
    slot.other_saved_at = reply.saved_at.value_or(0);
    int const revision = reply.revision.value_or(0);
    // Tells of each restored revision once: for 7, the exchange first yields 0 and the signal goes
    // out; at the next refusal it yields 7 and nothing is told.
    bool const restored = reply.restored.value_or(false) && std::exchange(slot.restored, revision) != revision;
    account_.save();
    if (restored)
        support_restored(number);
    // A slot in conflict is passed over now, so the others get their turn.
    sync();
}
