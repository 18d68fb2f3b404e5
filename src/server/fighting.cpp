// A room from the start of its fight on.
#include "server/fight_room.h"

#include "base/log.h"

#include <fmt/format.h>

namespace {

// The entry moves as a node, so its amount stays as it is. A name that is not there changes
// nothing.
void rename(Amounts& amounts, std::string const& from, std::string const& to)
{
    if (auto amount = amounts.extract(from)) {
        amount.key() = to;
        amounts.insert(std::move(amount));
    }
}

} // namespace

// The fight gets a plain pointer to the numbers, while the seat keeps holding them.
Fight::Healer FightRoom::healer_of(Seat const& seat) const
{
    Fight::Healer healer{.token = seat.token, .name = seat.name, .numbers = seat.numbers.get()};
    for (SpellId spell : kept_spells(seat))
        healer.spells.add(spell);
    return healer;
}

void FightRoom::start()
{
    // When settle_check() leads here, the ready check is still set.
    check_.reset();
    std::erase_if(seats_, [](Seat const& seat) { return !seat.guest; }); // who only looked in does not fight
    // Orders and refusals find a healer by her place, so it has to equal the index in seats_. If
    // the second of three seats was erased, the third moves from place 2 to place 1.
    for (std::size_t place = 0; place < seats_.size(); ++place)
        seats_[place].place = static_cast<int>(place);
    spell_slots_ = raid_spell_slots(players());
    std::vector<Fight::Healer> healers;
    for (Seat const& seat : seats_)
        healers.push_back(healer_of(seat));
    fight_.emplace(house_.nobody, config_, healers, static_cast<std::uint64_t>(house_.now() * 1000));
    // A refusal goes to the healer who gave the order, and to nobody else. Her seat outlasts her
    // connection, so the guest may be null by then.
    refusals_ = fight_->refused.connect([this](int place, std::string const& why) {
        if (Guest* const guest = seats_[static_cast<std::size_t>(place)].guest)
            guest->send(OrderFailed{{why}});
    });
    for (Seat& seat : seats_)
        if (seat.guest)
            seat.guest->send(FightStarted{.seconds = config_.seconds, .spells = kept_spells(seat)});
    tell_website();
    log_info(fmt::format("raid {} started with {} healer(s)", id_, players()));
}

void FightRoom::order(Seat& seat, std::string_view type, Json const& message)
{
    if (has_finished() || (type != "cast" && type != "tap" && type != "cancel"))
        return;
    fight_->order(seat.place, type, read_as<RaidOrder>(message));
    // An order can end the fight between two frames. The test at the top keeps finish() from
    // running twice.
    if (has_finished())
        finish();
}

void FightRoom::fight_on(double seconds)
{
    if (has_finished()) {
        since_end_ += seconds;
        return;
    }
    std::string snapshot = fight_->pass(seconds, players() > 0);
    if (has_finished())
        finish();
    else if (!snapshot.empty())
        send_all(Parcel{std::move(snapshot)});
}

void FightRoom::finish()
{
    double const now = std::floor(house_.now());
    // The last state goes out before the result, so nobody is left with an older one.
    send_all(Parcel{fight_->snapshot()});
    send_all(Parcel{FightFinished{*fight_->result(), now}});

    RaidResultPost post{.raid = id_, .guild = guild_, .result = *fight_->result(), .finished_at = now};
    for (Seat const& seat : seats_) { // the website knows players by their ids
        post.players.push_back(seat.player);
        // Guests have been sent the result with tokens. In the post, each token gives way to the
        // player's id; the keys of the damage carry a prefix that has to stay.
        rename(post.result.healing, seat.token.text, seat.player.text);
        rename(post.result.damage, "healer:" + seat.token.text, "healer:" + seat.player.text);
    }
    house_.posts.add(
        {.what = "result of " + id_,
         .path = config_.duo ? path_to(TELL_DUO_RESULT, duo_number(id_)) : path_to(TELL_RAID_RESULT, id_),
         .body = json_of(post),
         .tries = Posts::MOST_TRIES});
    log_info(fmt::format(
        "raid {} finished: won={} held={} seconds={:.1f}", id_, post.result.won, post.result.held,
        post.result.seconds));
}
