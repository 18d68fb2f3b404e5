/*
 * Takes in connections, seats guests in raid rooms by signed tickets and moves everything on from
 * frame(). A frame accepts sockets, hears guests within a budget of bytes, drops closed ones, then
 * advances the rooms and the posts. What a guest says goes from listen_to() to hear(), which
 * answers pings and joins itself and offers the rest to the chat hall first and to her room
 * second. Guests are owned here; rooms and hall merely refer to them. Raids that have finished are
 * remembered for a while, so that a ticket that is still valid does not open them anew.
 */
#include "server/raid_server.h"

#include "base/log.h"

#include <cerrno>
#include <fmt/format.h>

namespace {

constexpr std::int64_t UNSEATED_MILLISECONDS = 15000;
// The shorter limit counts while the server is full: a connection without a ticket then has two
// seconds instead of fifteen.
constexpr std::int64_t UNSEATED_WHEN_FULL = 2000;
constexpr double REMEMBERED_SECONDS = 1800;
constexpr int MOST_WAITING_ROOMS = 150;
constexpr int DEFLATE_PROTOCOL = 3;         // from here on, games read packed frames
constexpr std::size_t MOST_HEARD = 1 << 18; // bytes a frame, from everybody: a flood must not keep the fights waiting
constexpr double SLOWEST = 0.1;
constexpr double FASTEST = 1000; // more would be no fight

} // namespace

std::unique_ptr<RaidServer> RaidServer::open(RaidServerSettings settings, Http& http)
{
    // The constructor is private and out of reach of make_unique, hence the plain new.
    if (auto sockets = SocketServer::listen(settings.sockets))
        return std::unique_ptr<RaidServer>{new RaidServer{std::move(settings), http, std::move(sockets)}};
    // Formatting and logging may change errno, so it is read before them.
    int const why = errno;
    log_error(fmt::format("raid server: cannot listen on {} ({})", settings.sockets.port, why));
    return nullptr;
}

// Both lambdas look into rooms_, which is built after house_ and hall_, so neither may be called
// during construction. A speed of 0 becomes 0.1, and one of 5000 becomes 1000.
RaidServer::RaidServer(RaidServerSettings settings, Http& http, std::unique_ptr<SocketServer> sockets)
    : sockets_{std::move(sockets)},
      house_{
          .ticket_key = settings.key,
          .speaker_prefix = settings.speaker_prefix,
          .now = settings.now,
          .fight_speed = std::clamp(settings.speed, SLOWEST, FASTEST),
          .longest_wait = std::max(1.0, settings.longest_wait),
          .most_fights = settings.most_fights,
          .attended_fights = [this] { return attended_fights(); },
          .posts{http, {settings.site, settings.key, settings.call_label}, settings.now}},
      hall_{house_, [this](std::string const& raid, PlayerId const& player) {
                auto const room = rooms_.find(raid);
                return room != rooms_.end() && room->second.is_here(player);
            }}
{}

void RaidServer::frame(double seconds)
{
    for (auto& socket : sockets_->poll())
        guests_.push_back(std::make_unique<Guest>(std::move(socket)));
    // Those erased here have no room and are not in the hall, so nobody still refers to them.
    if (sockets_->is_full()) // else a few hundred strangers would keep all players out
        std::erase_if(guests_, [this](auto const& guest) { return has_no_ticket(*guest, UNSEATED_WHEN_FULL); });
    std::size_t heard = 0;
    // The index goes on from where the last frame stopped. If the budget of five guests is used up
    // after the third, the next frame begins with the fourth, so the first ones cannot crowd out
    // the rest. The budget is checked between guests: one of them may exceed it.
    for (std::size_t left = guests_.size(); left > 0 && heard < MOST_HEARD; --left)
        heard += listen_to(*guests_[next_to_hear_++ % guests_.size()]);
    std::erase_if(guests_, [](auto const& guest) { return guest->socket->state() == Socket::State::closed; });
    for (auto& [id, room] : rooms_)
        room.frame(seconds);
    close_rooms();
    // Waits between tries shrink with the speed as well: at ten times the speed, 30 s pass in 3.
    house_.posts.frame(seconds * house_.fight_speed);
}

void RaidServer::close()
{
    // No newcomer may join any more, as has_closed() waits until there are no guests.
    sockets_->stop_accepting();
    house_.posts.hurry();
    for (std::unique_ptr<Guest> const& guest : guests_)
        guest->socket->close(CloseCode::going_away);
}

std::size_t RaidServer::listen_to(Guest& guest)
{
    std::size_t heard = 0;
    guest.socket->poll();
    // A socket that is already closed is still read until it has no message left, so last words
    // count.
    while (guest.socket->state() != Socket::State::closing) { // who is sent away is not heard any more
        auto const message = guest.socket->take();
        if (!message)
            break;
        // Bytes count before the message is parsed, so rubbish uses up the budget, too.
        heard += message->data.size();
        if (Json const json = Json::parse(message->data); json.is(Json::Kind::object))
            hear(guest, json);
    }
    if (has_no_ticket(guest, UNSEATED_MILLISECONDS))
        guest.socket->close(CloseCode::refused, "no ticket");
    // Room and hall let go of the guest while she still exists; frame() destroys her after the
    // hearing.
    if (guest.socket->state() == Socket::State::closed) {
        leave(guest);
        hall_.leave(guest);
    }
    return heard;
}

bool RaidServer::has_no_ticket(Guest& guest, std::int64_t milliseconds) const
{
    return guest.room.empty() && !hall_.has(guest) &&
        DEVICE_CLOCK.milliseconds() - guest.socket->began_at() > milliseconds;
}

// A join is handled before the hall and the room are asked, so a seated guest can change her room.
// Without a room, a line to it is refused and a report gets the plain answer; other messages are
// dropped.
void RaidServer::hear(Guest& guest, Json const& message)
{
    std::string type;
    Fields::reader(message)("t", type);
    if (type == "ping")
        guest.send(Pong{house_.now()});
    else if (type == JoinRoom::TYPE)
        join(guest, read_as<JoinRoom>(message));
    else if (hall_.hear(guest, type, message))
        return;
    else if (auto const room = rooms_.find(guest.room); room != rooms_.end())
        room->second.hear(guest, type, message);
    else if (type == SayInRoom::TYPE)
        guest.send(LineRefused{{"not_joined"}});
    else if (type == LineReport::TYPE)
        guest.send(Reported{});
}

std::string_view RaidServer::fault_of(RaidTicket const& ticket, JoinRoom const& wish) const
{
    if (house_.is_past(ticket.expires))
        return "expired";
    // Guests without a room have an empty room name, so no raid may have that name: leave() and
    // hear() would find it for them.
    if (ticket.raid.empty() || ticket.player.empty())
        return "bad_ticket";
    if (finished_.contains(ticket.raid))
        return "over";
    // join() dereferences the healer and relies on this test.
    if (!wish.healer)
        return "no_loadout";
    return wish.protocol < RAID_PROTOCOL_MIN ? "update" : "";
}

std::string_view RaidServer::lack_of_room(RaidTicket const& ticket) const
{
    // The limit of waiting rooms concerns new rooms alone. With 150 of them waiting, a friend can
    // still enter one of these, while a new raid is told that the server is busy.
    if (auto const room = rooms_.find(ticket.raid); room != rooms_.end())
        return room->second.has_finished() ? "over" : room->second.takes(ticket.player) ? "" : "full";
    auto const waits = [](auto const& each) { return !each.second.has_started(); };
    return std::count_if(rooms_.begin(), rooms_.end(), waits) < MOST_WAITING_ROOMS ? "" : "busy";
}

void RaidServer::join(Guest& guest, JoinRoom const& wish)
{
    Json const signed_text = read_ticket(wish.pass, house_.ticket_key);
    if (signed_text.is(Json::Kind::nothing))
        return guest.send(Refused{{"bad_ticket"}});
    RaidTicket const ticket = read_as<RaidTicket>(signed_text);
    if (std::string_view const fault = fault_of(ticket, wish); !fault.empty())
        return guest.send(Refused{{std::string{fault}}});
    guest.reads_packed = wish.protocol >= DEFLATE_PROTOCOL;
    if (std::string_view const lack = lack_of_room(ticket); !lack.empty())
        return guest.send(Refused{{std::string{lack}}});
    // Whoever joins the same raid again as the same player is not made to leave first.
    if (guest.room != ticket.raid || guest.player != ticket.player)
        leave(guest); // wherever she sat
    // One player who sat in a room by each of her connections could fill the house.
    for (std::unique_ptr<Guest> const& other : guests_)
        if (other->player == ticket.player && other->room != ticket.raid)
            leave(*other);
    // The room is built by the first ticket for its raid; later tickets find it there and just
    // enter.
    rooms_.try_emplace(ticket.raid, house_, ticket).first->second.enter(guest, ticket, *wish.healer);
}

void RaidServer::leave(Guest& guest)
{
    if (auto const room = rooms_.find(guest.room); room != rooms_.end())
        room->second.leave(guest);
}

void RaidServer::close_rooms()
{
    // A raid is noted as soon as its fight has finished, though its room may stay open longer.
    // Later frames do not move the date: finished at 1000, it is remembered until 2800.
    for (auto const& [id, room] : rooms_)
        if (room.has_finished())
            finished_.try_emplace(id, house_.now() + REMEMBERED_SECONDS);
    std::erase_if(rooms_, [](auto const& each) {
        bool const is_over = each.second.is_over();
        if (is_over)
            log_info("raid " + each.first + " closed");
        return is_over;
    });
    std::erase_if(finished_, [now = house_.now()](auto const& each) { return each.second < now; });
}

int RaidServer::attended_fights() const // a fight that all have left goes on, but keeps nobody from another
{
    return static_cast<int>(
        std::count_if(rooms_.begin(), rooms_.end(), [](auto const& each) { return each.second.is_fighting(); }));
}

RaidServer::Load RaidServer::load() const
{
    // The values go by position and must keep the order of the fields in Load.
    return {static_cast<int>(guests_.size()), static_cast<int>(rooms_.size()), attended_fights()};
}
