// How an account that the player has elsewhere finds her saved games, and is tied to them.
#include "online/cloud_save.h"

namespace {

// Picks the one trouble that the player is told. Status 0 means that no answer came, so it is
// looked at before the reply. A 200 without a usable code ends up here too, and is server trouble
// unless the reply says more.
SignInTrouble trouble_of(int status, AccountReply const& reply)
{
    if (status == 0)
        return SignInTrouble::offline;
    if (reply.linked_elsewhere.value_or(false))
        return SignInTrouble::linked_elsewhere;
    if (reply.linked_other.value_or(false))
        return SignInTrouble::linked_other;
    return reply.invalid_token.value_or(false) ? SignInTrouble::invalid_token : SignInTrouble::server;
}

} // namespace

void CloudSave::sign_in(std::string const& token)
{
    if (state_.code.empty())
        work_.reset(); // no second account is made meanwhile
    call(
        link_, {.call = SIGN_IN_WITH_GOOGLE, .body = json_of(TokenProof{.id_token = token})}, {},
        [this](int status, Json const& body) {
            AccountReply const reply = read_as<AccountReply>(body);
            std::string const code = account_code(reply.code.value_or(""));
            // An account counts only with both a good status and a code that account_code accepts.
            if ((status != 200 && status != 201) || code.empty())
                return signed_in({.trouble = trouble_of(status, reply)});
            bool const created = status == 201 || reply.created.value_or(false);
            // A new account, or the one that this device goes on with already, is adopted at once.
            // With K1 here and K2 in the answer, nothing changes before look_into has seen what K2
            // holds.
            if (!created && code != state_.code)
                return look_into(code);
            adopt(code, created);
            signed_in({.code = code, .adopted = true});
        });
}

// Games that are there already come only when the player wants them.
void CloudSave::look_into(std::string const& code)
{
    fetch(link_, code, [this, code](OnlineBackup const& backup) {
        using Failure = OnlineBackup::Failure;
        if (backup.failure != Failure::none)
            return signed_in(
                {.trouble = backup.failure == Failure::offline ? SignInTrouble::offline : SignInTrouble::server});
        // Saves that need a newer game count as well: an account that holds only those is not
        // empty, and is not adopted unasked.
        bool const empty = backup.slots.empty() && backup.too_new.empty();
        if (empty)
            adopt(code, false);
        signed_in({.code = code, .adopted = empty, .backup = backup});
    });
}

void CloudSave::adopt(std::string const& code, bool created)
{
    if (code != state_.code)
        change_account(code);
    state_.enabled = state_.google_linked = true;
    state_.replaced = false;
    trouble_ = Trouble::none;
    save();
    if (!created) // else this device has it already
        claim_session();
    soon();
}

void CloudSave::link(std::string const& token, bool instead)
{
    tie({.call = LINK_GOOGLE, .body = json_of(TokenProof{.id_token = token, .replace = instead})}, SignInAct::link);
}

void CloudSave::unlink()
{
    tie({.call = UNLINK_GOOGLE}, SignInAct::unlink);
}

void CloudSave::tie(SiteRequest request, SignInAct act)
{
    // Without an account there is nothing to tie, and signed_in is not called either.
    if (state_.code.empty())
        return;
    call(link_, std::move(request), state_.code, [this, act](int status, Json const& answer) {
        if (status != 200)
            return signed_in({.act = act, .trouble = trouble_of(status, read_as<AccountReply>(answer))});
        // Reached only after a 200, so a refused link or unlink leaves the flag as it was.
        state_.google_linked = act == SignInAct::link;
        save();
        signed_in({.act = act});
    });
}
