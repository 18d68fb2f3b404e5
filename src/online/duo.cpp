#include "online/duo.h"

#include "online/progress.h"
#include "player/player.h"

Duo::Duo(Website& site, Friends& friends, PublicProgress& progress, Player& player)
    : site_{site},
      friends_{friends},
      progress_{progress},
      player_{player},
      payment_{site, player.profile, CLAIM_DUO},
      ear_{friends.told.connect([this] { may_claim_ = true; })}
{}

void Duo::frame()
{
    if (std::optional<Claim::Paid> const answer = payment_.take(); answer && answer->answer.ok())
        credit(read_as<DuoPayment>(answer->answer.body));
    if (settled_ && (*settled_ || player_.save_slot() == payer_))
        settle_purchase(*std::exchange(settled_, {}));
    if (std::exchange(may_claim_, false))
        claim();
}

int Duo::loots_left() const
{
    DuoState const* const duo = state();
    return duo ? std::max(0, duo->loots.max - duo->loots.taken) : 0;
}

bool Duo::pays_with(SpeakerToken const& token) const
{
    std::vector<SpeakerToken> const& with = state()->loots.with;
    return loots_left() > 0 && std::find(with.begin(), with.end(), token) == with.end();
}

// --- The way into a room ---

void Duo::ask_way(SiteCall const& call, DuoWish const& wish)
{
    if (way_)
        return;
    ::ask(
        way_, site_, {.call = call, .body = json_of(wish)}, Refuses::unprocessable,
        [this, joins = wish.duo.has_value()](Answer const& answer) {
            if (answer.ok())
                return opened(read_as<DuoEntrance>(answer.body));
            std::string const reason = answer.reason();
            if (reason == "no_progress")
                progress_.send_again();
            if (joins || reason == "offline") // the page shows something else than the website
                friends_.refresh();
            refused(reason.empty() ? "no answer" : reason);
        });
}

// --- What it pays ---

void Duo::claim()
{
    bool const open = player_.state.well->artifacts_unlocked; // else the pearls wait on the website
    DuoState const* const duo = state();
    bool const due = duo && duo->due && duo->due->count > 0 && (open || duo->due->shards > 0);
    if (due || payment_.is_open())
        payment_.ask(json_of(DuoWish{.pearls = open}));
}

void Duo::credit(DuoPayment payment)
{
    payment.pearls = payment.pearls > 0 ? player_.state.well.add_pearls(payment.pearls) : 0;
    if (payment.shards > 0)
        player_.state.purse.grant_shards(payment.shards);
    player_.state.save_soon();
    if (payment.pearls + payment.shards > 0)
        paid(payment);
}

// --- A missed day ---

bool Duo::buy_day()
{
    DuoState const* const duo = state();
    if (!duo || purchase_ || settled_ || duo->streak.price <= 0)
        return true;
    price_ = duo->streak.price;
    payer_ = player_.save_slot();
    days_then_ = duo->streak.days;
    if (!player_.state.well.spend_pearls(price_))
        return false;
    player_.state.save_soon();
    ::ask(
        purchase_, site_, {.call = BUY_DUO_DAY, .body = R"({"buy":true})"}, Refuses::all_client_errors,
        [this](Answer const& answer) {
            if (answer.kind == Answer::Kind::offline || answer.kind == Answer::Kind::failed)
                return look_whether_bought();
            settled_ = answer.ok();
        });
    return true;
}

// Nobody answered: the website may have sold it all the same.
void Duo::look_whether_bought()
{
    ::ask(purchase_, site_, {.call = SEE_FRIENDS}, Refuses::unprocessable, [this](Answer const& answer) {
        std::optional<DuoState> const duo = answer.ok() ? read_as<FriendList>(answer.body).duo : std::nullopt;
        settled_ = duo && !duo->streak.at_risk && days_then_ > 0 && duo->streak.days >= days_then_;
    });
}

void Duo::settle_purchase(bool bought)
{
    if (!bought) {
        player_.state.well.grant_bought_pearls(price_);
        player_.state.save_soon();
    }
    friends_.refresh();
    bought_day(bought);
}

// --- The board ---

void Duo::look_at_board(bool friends_only)
{
    board_.reset();
    ::ask(
        board_question_, site_, {.call = SEE_DUO_BOARD, .query = friends_only ? "scope=friends" : ""},
        Refuses::unprocessable, [this](Answer const& answer) {
            board_answer_ = answer.kind;
            if (answer.ok())
                board_ = read_as<DuoBoard>(answer.body);
        });
}
