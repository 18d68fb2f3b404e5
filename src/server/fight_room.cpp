/*
 * Holds one room from its lobby through the fight until shortly after its end. Each player gets a
 * seat that outlives her connection: leaving only empties its guest, so she can come back to it.
 * Messages are accepted only from the guest who holds the seat, and who is present is told to the
 * room and, for raids, to the website. Before the start a seat may still be given other spells;
 * afterwards the fight works with what was brought.
 */
#include "server/fight_room.h"

#include "base/log.h"

#include <fmt/format.h>

namespace {

constexpr double LINGER_SECONDS = 30;
constexpr std::size_t CHAT_KEPT = 40;

} // namespace

FightRoom::FightRoom(House& house, RaidTicket const& opening)
    : house_{house}, id_{opening.raid}, guild_{opening.guild}, config_{opening.config}, chat_{CHAT_KEPT}
{
    log_info(fmt::format(
        "raid {} opened: {} fighters, level {}, {:.0f} s", id_, config_.fighters.size(), config_.level,
        config_.seconds));
}

FightRoom::~FightRoom()
{
    // Guests may outlive the room, so none may keep its id as the room she is in.
    empty();
}

void FightRoom::empty() // without a word to anybody
{
    for (Seat& seat : seats_)
        if (Guest* const guest = std::exchange(seat.guest, nullptr))
            guest->room.clear();
}

bool FightRoom::is_over() const
{
    // Before the start, a room without guests is over at once, so somebody has to enter a new one
    // before this is asked. After the start an empty room stays until the time since the end
    // passes LINGER_SECONDS.
    return has_started() ? since_end_ > LINGER_SECONDS : players() == 0;
}

FightRoom::Seat* FightRoom::seat_of(PlayerId const& player)
{
    auto const found =
        std::find_if(seats_.begin(), seats_.end(), [&](Seat const& seat) { return seat.player == player; });
    return found == seats_.end() ? nullptr : &*found;
}

bool FightRoom::is_here(PlayerId const& player) const
{
    return std::any_of(
        seats_.begin(), seats_.end(), [&](Seat const& seat) { return seat.guest && seat.player == player; });
}

bool FightRoom::takes(PlayerId const& player) const
{
    auto const is_hers = [&](Seat const& seat) { return seat.player == player; };
    // A known player is taken back even when all places are filled. The places count seats, not
    // connections, so one left empty stays reserved. A started duo takes no newcomer, whereas a
    // raid still does.
    std::size_t const places = config_.duo ? DUO_HEALERS : MAX_HEALERS;
    bool const has_room = seats_.size() < places && !(config_.duo && has_started());
    return has_room || std::any_of(seats_.begin(), seats_.end(), is_hers);
}

std::vector<SpellId> FightRoom::ranked(std::vector<SpellId> const& wished)
{
    // Keeps the order of the wishes, drops repeats and stops at RAID_SPELL_PICKS: A, B, A, C
    // becomes A, B, C where there is room for three.
    std::vector<SpellId> picks;
    for (SpellId spell : wished)
        if (picks.size() < RAID_SPELL_PICKS && std::find(picks.begin(), picks.end(), spell) == picks.end())
            picks.push_back(spell);
    return picks;
}

void FightRoom::seat_healer(Seat& seat, RaidHealer const& brings) const
{
    ClassId const plays = find_class(brings.class_id) ? brings.class_id : ClassId::priest;
    seat.picks = ranked(brings.spells);
    // Replaces the seat's numbers. Fight::Healer refers to such numbers by a plain pointer, which
    // is why enter does this to an existing seat only before the start.
    seat.numbers = std::make_unique<GameState>(RaidLoadout{plays, config_.healer_level()});
    if (brings.skin)
        seat.numbers->looks.grant_skin(plays);
}

FightRoom::Seat& FightRoom::sit(RaidTicket const& ticket, RaidHealer const& brings)
{
    Seat& seat = seats_.emplace_back();
    seat.place = static_cast<int>(seats_.size()) - 1;
    seat.player = ticket.player;
    seat.token = house_.token_of(ticket.player);
    seat.name = ticket.name;
    seat_healer(seat, brings);
    // Comes last, as a fight already under way needs the healer's finished numbers.
    if (fight_)
        fight_->join(healer_of(seat));
    return seat;
}

void FightRoom::enter(Guest& guest, RaidTicket const& ticket, RaidHealer const& brings)
{
    Seat* seat = seat_of(ticket.player);
    if (!seat)
        seat = &sit(ticket, brings);
    else if (!has_started())
        seat_healer(*seat, brings);
    // The new guest takes the seat before the older socket closes. If leave is then called for the
    // older one, it finds that the seat is no longer hers and announces nothing.
    Guest* const older = std::exchange(seat->guest, &guest);
    if (older && older != &guest) { // an older connection of hers
        older->room.clear();
        older->socket->close();
    }
    // Name, leadership and muting follow the newest ticket, even in the middle of a fight.
    seat->name = ticket.name;
    seat->leader = ticket.leader;
    seat->muted = ticket.muted;
    guest.room = id_;
    guest.player = ticket.player;
    // She hears that she has joined before the news goes round; that news reaches her too, as her
    // seat is already filled.
    guest.send(RoomJoined{
        .raid = id_,
        .seat = seat->place,
        .started = has_started(),
        .players = players(),
        .seconds = config_.seconds,
        .chat = chat_.lines(),
        .you = seat->token,
        .spells = kept_spells(*seat)});
    send_all(Parcel{PlayerCame{.player = seat->token, .name = seat->name, .players = players()}});
    show_lobby();
    tell_website();
    log_info(fmt::format("raid {}: {} joined ({})", id_, seat->name, players()));
}

void FightRoom::leave(Guest& guest)
{
    // The room is cleared even if the seat has passed to another connection, but only the holder
    // of the seat changes anything for the others.
    guest.room.clear();
    Seat* const seat = seat_of(guest.player);
    if (!seat || seat->guest != &guest)
        return;
    seat->guest = nullptr;
    send_all(Parcel{PlayerCame{.player = seat->token, .name = seat->name, .players = players(), .left = true}});
    tell_website();
    // A check still open may have been waiting for her, so it is settled anew; otherwise the lobby
    // is shown again.
    if (check_)
        settle_check();
    else
        show_lobby();
}

int FightRoom::players() const
{
    return static_cast<int>(
        std::count_if(seats_.begin(), seats_.end(), [](Seat const& seat) { return seat.guest != nullptr; }));
}

std::vector<SpellId> FightRoom::kept_spells(Seat const& seat) const
{
    // Until spell_slots_ is set, the slots depend on how many are connected, so the spells kept
    // can change as players come and go.
    auto const slots = static_cast<std::size_t>(spell_slots_ > 0 ? spell_slots_ : raid_spell_slots(players()));
    std::vector<SpellId> kept;
    auto const keep = [&](auto const& spells) {
        // Passes over spells that her numbers do not know, without using up a slot for them.
        for (SpellId spell : spells)
            if (kept.size() < slots && seat.numbers->spells.spell_def(spell))
                kept.push_back(spell);
    };
    keep(seat.picks);
    // The suggestions step in only when not one pick is left; they do not fill up a short list.
    if (kept.empty())
        keep(raid_suggested_spells(seat.class_id()));
    return kept;
}

void FightRoom::send_all(Parcel parcel)
{
    for (Seat& seat : seats_)
        if (seat.guest)
            seat.guest->send(parcel);
}

void FightRoom::hear(Guest& guest, std::string_view type, Json const& message)
{
    Seat* const seat = seat_of(guest.player);
    if (!seat || seat->guest != &guest)
        return;
    // Talking and reporting work at any stage, so they are sorted out before the split between
    // lobby and fight.
    if (type == SayInRoom::TYPE)
        say(*seat, read_as<SayInRoom>(message).text);
    else if (type == LineReport::TYPE)
        guest.send(Reported{house_.report(chat_, read_as<LineReport>(message), {seat->player, seat->name})});
    else if (has_started())
        order(*seat, type, message);
    else
        hear_waiting(*seat, type, message);
}

void FightRoom::say(Seat& seat, std::string_view text)
{
    // Somebody muted is refused before the manners are asked, so her attempt does not start a new
    // wait in the house's shared pace.
    Manners::Heard const heard =
        seat.muted ? Manners::Heard{{}, "muted"} : house_.manners.hear(seat.player, text, house_.now());
    if (!heard.refused.empty())
        return seat.guest->send(LineRefused{{std::string{heard.refused}}});
    if (heard.text.empty())
        return;
    RaidLine const line{{seat.token, seat.name, seat.class_id(), heard.text, std::floor(house_.now()), "raid"}};
    chat_.add(line, seat.player);
    send_all(Parcel{line});
}

void FightRoom::frame(double seconds)
{
    if (!has_started())
        return wait(seconds);
    // A faster fight has more steps, not longer ones, and shows them all.
    auto const steps = static_cast<int>(std::ceil(house_.fight_speed));
    // At a speed of 2.5, a frame of 0.1 s makes 3 steps of about 0.083 s, which add up to 0.25 s
    // of fight.
    for (int i = 0; i < steps; ++i)
        fight_on(seconds * house_.fight_speed / steps);
}

void FightRoom::tell_website(bool closed)
{
    // Duos are not announced at all, and a finished raid sends no more news, not even of its
    // closing.
    if (config_.duo || has_finished())
        return;
    PresencePost post{.raid = id_, .guild = guild_, .started = has_started(), .closed = closed};
    for (Seat const& seat : seats_)
        if (seat.guest)
            post.players.push_back(seat.name);
    // Each post carries the full list of those present, so a later one makes up for one that was
    // lost, and a single try will do. The closing post gets up to MOST_TRIES.
    house_.posts.add(
        {.what = "presence of raid " + id_,
         .path = path_to(TELL_PRESENCE, id_),
         .body = json_of(post),
         .tries = closed ? Posts::MOST_TRIES : 1,
         .is_news = true});
}
