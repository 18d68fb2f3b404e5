/*
 * Speaks to the website for one account and keeps what is known of it in state_. Requests go
 * through ask, which adds code and device, and send, which may set the server clock from the reply
 * and repeat a request once. claim makes this device the holder, check asks whether it still is,
 * and lose records that another took over. Changes to state_ last only once save has written them.
 */
#include "online/cloud_account.h"

#include "online/clock_probe.h"
#include "player/player.h"
#include "wire/saves.h"

constexpr double ANSWER_SECONDS = 15;
constexpr int UNAUTHORIZED = 401;

CloudAccount::CloudAccount(Website& site, Player& player, UserFiles const& files, DeviceClock const& device)
    : site_{site}, player_{player}, files_{files}, device_{device}, state_{load_cloud_state(files)}
{}

double CloudAccount::now() const
{
    return std::floor(device_.unix_seconds());
}

// Asking

void CloudAccount::ask(Connection& line, SiteRequest request, std::string const& code, Hear hear)
{
    request.seconds = ANSWER_SECONDS;
    if (!code.empty())
        request.more_headers.push_back({"Authorization", "Bearer " + code});
    request.more_headers.push_back({"X-Device-Id", state_.device});
    Hear const knows = [this, code, hear = std::move(hear)](Answer const& answer) {
        // An answer for an account that has been left since must not wipe the present one.
        if (code == state_.code && read_as<AccountReply>(answer.body).unknown_code.value_or(false)) {
            forget(); // another device has deleted it
            save();
        }
        hear(answer);
    };
    send(line, request, knows, false);
}

void CloudAccount::send(Connection& line, SiteRequest const& request, Hear const& hear, bool again)
{
    line = site_.ask(
        request, [this, &line, request, hear, again, asked_at = device_.milliseconds()](HttpReply const& reply) {
            bool const learnt = learn_time(reply, asked_at);
            // A repeat needs a clock corrected just now, and again allows just one.
            if (learnt && reply.status == UNAUTHORIZED && !again)
                return send(line, request, hear, true); // signed with the right time now
            // Freed before hear runs, so that is_busy no longer counts this question.
            line.reset();
            hear(answer_of(reply, Refuses::missing_or_conflict));
        });
}

bool CloudAccount::learn_time(HttpReply const& reply, std::int64_t asked_at)
{
    double const now = time_told(reply, static_cast<double>(device_.milliseconds() - asked_at) / 1000);
    ServerClock const& clock = player_.state.clock;
    bool const is_wrong = // a computer that slept has lost its count
        reply.status == UNAUTHORIZED && std::abs(now - clock.now()) > CLOCKS_MAY_DIFFER;
    // time_told gives -1 when it knows nothing, and that differs from the clock by far; so the
    // sign is tested too. A known clock is replaced only after a 401.
    if (now <= 0 || (clock.is_known() && !is_wrong))
        return false;
    player_.accept_server_time(now);
    return true;
}

// Which account

void CloudAccount::use(std::string const& code)
{
    if (code != state_.code)
        forget();
    state_.code = code;
    state_.enabled = true;
    state_.replaced = false;
}

void CloudAccount::forget()
{
    // farewell_ is not among these, so erase still hears its answer.
    asked = {};
    state_.code.clear();
    state_.slots = {}; // none of them is online
    state_.replaced = state_.claim_pending = state_.google_linked = false;
}

void CloudAccount::erase()
{
    // Copied, for state_.code may be emptied or changed before the answer comes.
    std::string const code = state_.code;
    ask(farewell_, {.call = CLOSE_ACCOUNT}, code, [this, code](Answer const& answer) {
        bool const gone = answer.settles();
        // If another account is in use by now, it is left alone.
        if (gone && (code == state_.code || state_.code.empty())) { // an upload may have heard of it before
            forget();
            state_.last_sent_at = 0;
            state_.enabled = false;
            save();
        }
        erased(gone);
    });
}

void CloudAccount::note_code_letter()
{
    state_.code_letter_sent = true;
    save();
}

// Who has it

void CloudAccount::check()
{
    if (!state_.enabled || state_.code.empty() || state_.replaced || state_.claim_pending || is_busy())
        return;
    ask(asked.check, {.call = SEE_SESSION}, state_.code, [this](Answer const& answer) {
        if (!answer.ok())
            return;
        AccountReply const reply = read_as<AccountReply>(answer.body);
        state_.google_linked = reply.google_linked.value_or(state_.google_linked);
        save();
        // A reply that says nothing of it counts as still holding.
        if (!reply.active.value_or(true))
            lose();
    });
}

void CloudAccount::claim()
{
    if (state_.code.empty())
        return;
    asked.check.reset(); // what these would tell is no longer true
    asked.upload.reset();
    state_.claim_pending = true;
    // Written before asking, so a claim without an answer is still pending after a restart; until
    // one settles, check asks nothing.
    save();
    ask(asked.claim, {.call = TAKE_SESSION}, state_.code, [this](Answer const& answer) {
        if (answer.settles()) {
            state_.google_linked = read_as<AccountReply>(answer.body).google_linked.value_or(state_.google_linked);
            state_.claim_pending = state_.replaced = false;
            save();
        }
        claimed(answer);
    });
}

void CloudAccount::lose()
{
    // Told once for as long as replaced stays set; a settled claim clears it.
    if (std::exchange(state_.replaced, true))
        return;
    save();
    replaced_elsewhere();
}
