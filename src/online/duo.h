// The duo of the day beside its fight: whom the player may invite, what her runs pay, and the streak of her days.
// What the website knows of it comes with the list of friends.
#pragma once

#include "online/claim.h"
#include "online/friends.h"

class Player;

class Duo {
public:
    Duo(Website& site, Friends& friends, PublicProgress& progress, Player& player);

    void frame(); // while a party plays: what is paid needs its purse

    // To show
    DuoState const* state() const { return friends_.list().duo ? &*friends_.list().duo : nullptr; }
    bool is_asking() const { return way_ != nullptr; } // a room's ticket is on its way
    bool is_buying() const { return purchase_.is_out(); }
    int loots_left() const;
    bool pays_with(SpeakerToken const& token) const; // a run with this friend earns pearls

    // What players ask for
    void invite(SpeakerToken token) { ask_way(INVITE_TO_DUO, {.token = std::move(token)}); }
    void join(int duo) { ask_way(ENTER_DUO, {.duo = duo}); }
    bool buy_day(); // false: too few pearls
    void look_at_board(bool friends_only);

    std::optional<DuoBoard> const& board() const { return board_; } // none: not there yet, or out of reach
    Answer::Kind board_answer() const { return board_answer_; }
    bool is_loading_board() const { return board_question_ != nullptr; }

    Signal<DuoEntrance const&> opened;
    Signal<std::string const&> refused; // a way in: the website's reason, or "no answer"
    Signal<DuoPayment const&> paid;     // tells what the purse really took
    Signal<bool> bought_day;            // false: it cost nothing

private:
    void ask_way(SiteCall const& call, DuoWish const& wish);
    void claim();
    void credit(DuoPayment payment);
    void take_purchase(Claim::Paid const& day);

    Website& site_;
    Friends& friends_;
    PublicProgress& progress_;
    Player& player_;
    Connection way_;
    Claim payment_;
    Claim purchase_;
    bool awaits_purchase_ = false;
    bool may_claim_ = false; // a new list has come
    bool well_open_ = false; // else her pearls wait on the website
    std::optional<DuoBoard> board_;
    Answer::Kind board_answer_{};
    Connection board_question_;
    Connection ear_;
};
