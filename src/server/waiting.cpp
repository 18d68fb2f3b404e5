// Until a raid begins: everybody sees what the others bring, and all say that they are ready.
#include "server/fight_room.h"

#include "base/log.h"

#include <fmt/format.h>

namespace {

constexpr double READY_SECONDS = 30;
constexpr Text FULL_HOUSE = "Le serveur du raid est plein pour le moment. Réessayez dans quelques minutes.";
constexpr Text FRIEND_MISSING = "Le défi en duo attend votre ami.";

} // namespace

// A start from somebody who does not lead falls through and is ignored, as is a ready without a
// running check.
void FightRoom::hear_waiting(Seat& seat, std::string_view type, Json const& message)
{
    if (type == "start" && seat.leader)
        return ask_for_start(seat);
    if (type == PickSpells::TYPE) {
        seat.picks = ranked(read_as<PickSpells>(message).spells);
        // New picks take back her consent, while the check runs on.
        seat.ready = false;
        show_lobby();
    } else if (type == "ready" && check_) {
        seat.ready = true;
        settle_check();
    }
}

void FightRoom::wait(double seconds)
{
    // The wait for a start counts real seconds, but the check below runs at the speed of the
    // fights: at ten times the speed, its 30 seconds are over in 3.
    waited_ += seconds;
    if (waited_ > house_.longest_wait) {
        send_all(Parcel{Refused{{"lobby_timeout"}}});
        empty();
        log_info(fmt::format(
            "raid {}: waiting room closed after {:.0f} s without a start", id_, std::floor(house_.longest_wait)));
        return tell_website(true);
    }
    if (!check_)
        return;
    check_->left -= seconds * house_.fight_speed;
    // Seats that nobody sits in are not blamed for the failure.
    if (check_->left <= 0)
        fail_check([](Seat const& seat) { return seat.guest && !seat.ready; });
}

void FightRoom::show_lobby()
{
    if (has_started())
        return;
    auto const leads = [](Seat const& seat) { return seat.guest && seat.leader; };
    // If no leader is present, the first seat with a guest takes over. In a duo nobody is
    // promoted.
    if (!config_.duo && std::none_of(seats_.begin(), seats_.end(), leads))
        for (Seat& seat : seats_)
            if (seat.guest) {
                seat.leader = true; // else they would wait in vain
                break;
            }
    Lobby lobby{.slots = raid_spell_slots(players()), .check = check_};
    for (Seat const& seat : seats_)
        lobby.players.push_back(
            {.player = seat.token,
             .name = seat.name,
             .class_id = seat.class_id(),
             .leader = seat.leader,
             .here = seat.guest != nullptr,
             .ready = check_ && seat.ready,
             .skin = seat.numbers->looks.wears_skin(),
             .picks = seat.picks,
             .kept = kept_spells(seat)});
    send_all(Parcel{lobby});
}

// The order of the tests matters: a duo needs both healers, then the house needs room, and whoever
// is alone has nobody to ask. A second start during a check must not wipe out the answers given so
// far.
void FightRoom::ask_for_start(Seat& seat)
{
    if (config_.duo && players() < DUO_HEALERS)
        return seat.guest->send(OrderFailed{{std::string{FRIEND_MISSING.french()}}});
    if (house_is_full())
        return;
    if (players() == 1)
        return start();
    if (check_)
        return;
    check_ = ReadyCheck{READY_SECONDS};
    // Asking counts as being ready; everybody else has to answer anew.
    for (Seat& other : seats_)
        other.ready = &other == &seat;
    show_lobby();
}

void FightRoom::settle_check() // somebody is ready, or has left
{
    if (players() == 0)
        return;
    // If the friend has left, the duo cannot go on, and the empty seat is the one named as
    // missing.
    if (config_.duo && players() < DUO_HEALERS)
        return fail_check([](Seat const& seat) { return !seat.guest; });
    if (std::any_of(seats_.begin(), seats_.end(), [](Seat const& seat) { return seat.guest && !seat.ready; }))
        return show_lobby();
    // Other fights may have begun since the check was opened, so the house is asked again.
    if (!house_is_full())
        start();
}

void FightRoom::fail_check(Test missing)
{
    ReadyFailed failed;
    for (Seat const& seat : seats_)
        if (missing(seat)) {
            failed.missing.push_back(seat.name);
            failed.players.push_back(seat.token);
        }
    // The check ends before the lobby is shown, or the games would still see it running.
    check_.reset();
    send_all(Parcel{failed});
    show_lobby();
}

// More than a question: if the house is full, it also ends the check, tells everybody why and
// shows the lobby, so callers can simply return. With a limit of 24, the 24th fight still fits and
// the 25th does not.
bool FightRoom::house_is_full()
{
    if (house_.attended_fights() < house_.most_fights)
        return false;
    check_.reset();
    send_all(Parcel{OrderFailed{{std::string{FULL_HOUSE.french()}}}});
    show_lobby();
    return true;
}
