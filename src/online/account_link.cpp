/*
 * Ties the games of this device to a Google account, or finds the games which that account holds.
 * Signing in and linking begin with a token from the system, then ask the website over the line
 * `asked.link`, and the outcome passes through `tell` to `answered`. While that line is in use,
 * `ask_token` starts nothing. `token_` is kept while the player still has a choice to make, so
 * that `link_instead` and `sign_in_again` need not ask the system again.
 */
#include "online/account_link.h"

#include "wire/saves.h"

namespace {

// Being offline comes first, as the website has then set no flags. An answer without a flag counts
// as the server's trouble, even one that succeeded but had no usable code.
SignInTrouble trouble_of(Answer const& answer)
{
    AccountReply const reply = read_as<AccountReply>(answer.body);
    if (answer.kind == Answer::Kind::offline)
        return SignInTrouble::offline;
    if (reply.linked_elsewhere.value_or(false))
        return SignInTrouble::linked_elsewhere;
    if (reply.linked_other.value_or(false))
        return SignInTrouble::linked_other;
    return reply.invalid_token.value_or(false) ? SignInTrouble::invalid_token : SignInTrouble::server;
}

} // namespace

Text sign_in_text(SignInTrouble trouble)
{
    switch (trouble) {
    case SignInTrouble::none:
    case SignInTrouble::cancelled: return {};
    case SignInTrouble::no_account:
        return "Aucun compte Google sur cet appareil. Ajoutez-en un dans les réglages du téléphone, puis réessayez.";
    case SignInTrouble::invalid_token: return "Google n'a pas pu confirmer ce compte. Réessayez.";
    case SignInTrouble::offline: return "Serveur injoignable. Vérifiez la connexion, puis réessayez.";
    case SignInTrouble::server: return "Le serveur n'a pas pu répondre. Réessayez plus tard.";
    default: return "La connexion à Google n'a pas abouti. Réessayez.";
    }
}

void AccountLink::use(SignIn* system)
{
    system_ = system;
    // An answer still due from the former system finds this false and is dropped.
    asks_ = false;
}

void AccountLink::ask_token(std::function<void()> then)
{
    if (!system_ || asks_ || is_busy())
        return;
    asks_ = true;
    system_->ask_token([this, then = std::move(then)](std::string token, SignInTrouble trouble) {
        if (!std::exchange(asks_, false))
            return;
        token_ = std::move(token);
        if (!token_.empty())
            return then();
        // An empty token without a trouble becomes `other`, since `none` would read as success.
        answered({.trouble = trouble == SignInTrouble::none ? SignInTrouble::other : trouble});
    });
}

void AccountLink::tell(SignInAnswer const& answer)
{
    // A failure keeps the token: after `linked_elsewhere` the player may still choose
    // `link_instead`.
    bool const done = answer.trouble == SignInTrouble::none;
    if (done && (answer.adopted || answer.act != SignInAct::sign_in))
        token_.clear(); // nothing is left to ask
    if (done && answer.act == SignInAct::unlink && system_)
        system_->sign_out();
    answered(answer);
}

// To her games

void AccountLink::sign_in()
{
    ask_token([this] { ask_whose_games(); });
}

bool AccountLink::sign_in_again()
{
    // The wish to show is used up here even if there is no token.
    if (!std::exchange(shows_on_title_, false) || token_.empty())
        return false;
    ask_whose_games();
    return true;
}

void AccountLink::ask_whose_games()
{
    if (account_.state().code.empty())
        account_.asked.upload.reset(); // no second account is made meanwhile
    SiteRequest request{.call = SIGN_IN_WITH_GOOGLE, .body = json_of(TokenProof{.id_token = token_})};
    account_.ask(account_.asked.link, std::move(request), {}, [this](Answer const& answer) {
        AccountReply const reply = read_as<AccountReply>(answer.body);
        std::string const code = account_code(reply.code.value_or(""));
        if (!answer.ok() || code.empty())
            return tell({.trouble = trouble_of(answer)});
        // An account that was there before, under another code than this device's, is looked into
        // first. A new one, or the one in use already, is adopted at once.
        if (!reply.created.value_or(false) && code != account_.state().code)
            return look_into(code);
        adopt(code);
        tell({.code = code, .adopted = true});
    });
}

// Games that are there already come only when the player wants them.
void AccountLink::look_into(std::string const& code)
{
    // `code` is captured as a copy, since the caller's string is gone when the games arrive.
    games_.fetch(account_.asked.link, code, [this, code](OnlineBackup const& backup) {
        if (backup.answer != Answer::Kind::ok)
            return tell(
                {.trouble = backup.answer == Answer::Kind::offline ? SignInTrouble::offline : SignInTrouble::server});
        // Games in `too_new` count too: with those alone nothing is adopted, and the player is
        // asked.
        bool const empty = backup.slots.empty() && backup.too_new.empty();
        if (empty)
            adopt(code);
        tell({.code = code, .adopted = empty, .backup = backup});
    });
}

void AccountLink::adopt(std::string const& code)
{
    account_.use(code);
    account_.edit().google_linked = true;
    account_.claim();
}

// From the games of this device

void AccountLink::link()
{
    ask_token([this] {
        // Looked up only once the token is there, since the code may change while the system asks.
        if (account_.state().code.empty())
            ask_whose_games();
        else
            tie(false);
    });
}

void AccountLink::link_instead()
{
    tie(true);
}

void AccountLink::tie(bool instead)
{
    ask({.call = LINK_GOOGLE, .body = json_of(TokenProof{.id_token = token_, .replace = instead})}, SignInAct::link);
}

void AccountLink::unlink()
{
    ask({.call = UNLINK_GOOGLE}, SignInAct::unlink);
}

void AccountLink::ask(SiteRequest request, SignInAct act)
{
    std::string const& code = account_.state().code;
    // Without a code there is nothing to tie or untie, and `answered` stays silent.
    if (code.empty())
        return;
    account_.ask(account_.asked.link, std::move(request), code, [this, act](Answer const& answer) {
        if (!answer.ok())
            return tell({.act = act, .trouble = trouble_of(answer)});
        // Only link and unlink come here: true for the one, false for the other. A failure leaves
        // it as it was.
        account_.edit().google_linked = act == SignInAct::link;
        account_.save();
        tell({.act = act});
    });
}
