/*
 * Runs the player's side of the duo: the way into a room, the pay for runs, the purchase of a
 * missed day, and the board. What it knows comes with the friends' list; a new list only sets a
 * flag, and the next frame claims what is due. payment_ and purchase_ carry the two requests that
 * move pearls, and their answers are taken in frame, so nothing is credited or charged unless
 * frame runs. Failures that may have changed the website's view lead to a new list.
 */
#include "online/duo.h"

#include "base/digests.h"
#include "base/secure_random.h"
#include "online/progress.h"
#include "player/player.h"

namespace {

struct DayPurchase {
    PearlDebt price{}; // whichever game runs when the answer comes, the one that bought it pays

    void fields(Fields& f)
    {
        // Only part of what is sent. When take_purchase reads the body back, the price alone is
        // kept.
        bool buy = true;
        f("buy", buy);
        f("price", price);
    }
};

} // namespace

Duo::Duo(Website& site, Friends& friends, PublicProgress& progress, Player& player)
    : site_{site},
      friends_{friends},
      progress_{progress},
      player_{player},
      payment_{site, player.profile, CLAIM_DUO},
      purchase_{site, player.profile, BUY_DUO_DAY},
      ear_{friends.told.connect([this] { may_claim_ = true; })}
{}

void Duo::frame()
{
    if (std::optional<Claim::Paid> const answer = payment_.take(); answer && answer->answer.ok())
        credit(read_as<DuoPayment>(answer->answer.body));
    if (std::optional<Claim::Paid> const day = purchase_.take())
        take_purchase(*day);
    bool const was_open = std::exchange(well_open_, player_.state.well->artifacts_unlocked);
    // The exchange stands first so that the flag is cleared in any case. The well counts only in
    // the frame in which it opens, not in each one after.
    if (std::exchange(may_claim_, false) || (well_open_ && !was_open))
        claim();
}

int Duo::loots_left() const
{
    DuoState const* const duo = state();
    // Never below 0, even if more were taken than the maximum: 3 of 2 gives 0.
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
    // One way at a time: a second wish is dropped without a signal while the first is out.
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
    // With the well closed, a run that owes only pearls is not claimed, but one that owes shards
    // is. The wish then says that pearls are not wanted yet.
    bool const due = duo && duo->due && duo->due->count > 0 && (open || duo->due->shards > 0);
    if (due || payment_.is_open())
        payment_.ask(json_of(DuoWish{.pearls = open}));
    if (purchase_.is_open() && duo && !duo->streak.at_risk) // perhaps by that call
        purchase_.ask();
}

void Duo::credit(DuoPayment payment)
{
    // add_pearls answers with what it really added, and paid tells that number. If neither pearls
    // nor shards are left, there is no signal.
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
    // True here means only that pearls are not what is lacking: nothing may be for sale, or a
    // purchase is already out.
    if (!duo || is_buying() || duo->streak.price <= 0)
        return true;
    if (player_.state.well->pearls < duo->streak.price)
        return false;
    // The price notes the slot and the start of the party, so that the debt can find the game that
    // bought the day.
    purchase_.ask(json_of(DayPurchase{
        {.key = "duo:" + to_hex(secure_bytes(8)),
         .pearls = duo->streak.price,
         .slot = player_.save_slot(),
         .party = player_.state.shop->started_at}}));
    awaits_purchase_ = is_buying();
    if (!awaits_purchase_) // a full disk
        bought_day(false);
    return true;
}

void Duo::take_purchase(Claim::Paid const& day)
{
    bool const bought = day.answer.ok();
    if (bought) {
        // The price is read from the body that was sent, since the list may name another one by
        // now. It is owed first and then settled, so a different game that runs now need not pay.
        player_.profile.mail.owe(read_as<DayPurchase>(Json::parse(day.body)).price);
        if (player_.state.well.settle_pearl_debts(player_.save_slot(), player_.profile.mail.debts()))
            player_.state.save_soon();
    } else if (!day.answer.settles() && !day.late) {
        return purchase_.ask(); // perhaps only the answer got lost
    }
    // A failure is told only if buy_day still waits for it; a success is told in any case.
    if (!std::exchange(awaits_purchase_, false) && !bought)
        return;
    friends_.refresh();
    bought_day(bought);
}

// --- The board ---

void Duo::look_at_board(bool friends_only)
{
    // An old board is not shown for the new scope. After a failure it stays empty, and
    // board_answer_ says why.
    board_.reset();
    ::ask(
        board_question_, site_, {.call = SEE_DUO_BOARD, .query = friends_only ? "scope=friends" : ""},
        Refuses::unprocessable, [this](Answer const& answer) {
            board_answer_ = answer.kind;
            if (answer.ok())
                board_ = read_as<DuoBoard>(answer.body);
        });
}
