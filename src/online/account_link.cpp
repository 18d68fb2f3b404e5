#include "online/account_link.h"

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

AccountLink::AccountLink(CloudSave& cloud)
    : cloud_{cloud}, ear_{cloud.signed_in.connect([this](SignInAnswer const& answer) { hear(answer); })}
{}

void AccountLink::use(SignIn* system)
{
    system_ = system;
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
        answered({.trouble = trouble == SignInTrouble::none ? SignInTrouble::other : trouble});
    });
}

void AccountLink::sign_in()
{
    ask_token([this] { cloud_.sign_in(token_); });
}

void AccountLink::link()
{
    ask_token([this] { cloud_.state().code.empty() ? cloud_.sign_in(token_) : cloud_.link(token_, false); });
}

void AccountLink::link_instead()
{
    cloud_.link(token_, true);
}

void AccountLink::unlink()
{
    cloud_.unlink();
}

bool AccountLink::sign_in_again()
{
    if (!std::exchange(shows_on_title_, false) || token_.empty())
        return false;
    cloud_.sign_in(token_);
    return true;
}

void AccountLink::hear(SignInAnswer const& answer)
{
    if (answer.trouble == SignInTrouble::none && (answer.adopted || answer.act != SignInAct::sign_in))
        token_.clear(); // nothing is left to ask
    if (answer.act == SignInAct::unlink && answer.trouble == SignInTrouble::none && system_)
        system_->sign_out();
    answered(answer);
}
