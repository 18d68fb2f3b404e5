/*
 * Connects to a raid server by ticket and shows its fight in the player's own `Combat` as a
 * mirror. `join` opens the socket; `frame` must then be called steadily, since it sends the ticket
 * once the socket is open, passes messages to `hear` and watches the time limits. The state goes
 * from away to connecting, to waiting when the room answers, and to fighting when the fight starts
 * or already runs. A connection once begun ends through `go_home`, which drops the socket and
 * restarts the own fight if a mirror was shown.
 */
#include "online/raid_client.h"

#include "net/packed.h"
#include "online/website.h"

namespace {

constexpr double CONNECT_SECONDS = 10;
constexpr double SILENT_FIGHT = 12; // seconds without a snapshot
constexpr double SILENT_ROOM = 60;  // without any word: several pings that nobody has answered
constexpr double PING_SECONDS = 15;
constexpr std::size_t IN_TIME = 5;          // snapshots: a browser's hidden page hears minutes at once
constexpr double FULL_SECONDS = 60;         // that a full server is left alone
constexpr std::size_t MOST_BYTES = 1 << 20; // of a message, unpacked

std::unique_ptr<GameState> numbers_of(RaidHealer const& healer, RaidConfig const& config)
{
    auto numbers = std::make_unique<GameState>(RaidLoadout{healer.class_id, config.healer_level()});
    if (healer.skin)
        numbers->looks.grant_skin(healer.class_id);
    return numbers;
}

} // namespace

RaidClient::RaidClient(Combat& fight, Website const& site) : fight_{fight}, site_{site} {}

void RaidClient::join(std::string const& url, SignedTicket pass, RaidHealer healer)
{
    leave();
    Json const ticket = Json::parse(pass.ticket);
    // Nothing has been opened yet, so `ended` is raised directly and there is no mirror to take
    // down.
    if (!ticket.is(Json::Kind::object) || !site_.socket_url_allowed(url))
        return ended("bad_ticket");
    ticket_ = read_as<RaidTicket>(ticket);
    // Must come before `healer` is moved into `wish_`.
    healer_ = numbers_of(healer, ticket_.config);
    wish_ = {.pass = std::move(pass), .healer = std::move(healer), .protocol = RAID_PROTOCOL};
    has_sent_ticket_ = false;
    connecting_ = silence_ = since_ping_ = 0;
    socket_ = open_socket(url, {.most_message = 1 << 17});
    state_ = State::connecting;
}

void RaidClient::leave()
{
    // Read before `go_home` sets the state to away. Leaving while still connecting raises no
    // `ended`.
    bool const was_in = state_ == State::waiting || state_ == State::fighting;
    if (state_ != State::away)
        go_home();
    if (was_in)
        ended("left");
}

bool RaidClient::send(std::string const& text)
{
    return socket_ && socket_->send(text);
}

LobbySeat const* RaidClient::my_seat() const
{
    auto const found = std::find_if(
        lobby_.players.begin(), lobby_.players.end(), [this](LobbySeat const& seat) { return seat.player == me_; });
    return state_ == State::waiting && found != lobby_.players.end() ? &*found : nullptr;
}

void RaidClient::frame(double seconds)
{
    // Runs on while away too, for that is when a full server is waited for.
    run_down(full_, seconds);
    if (state_ == State::away)
        return;
    socket_->poll();
    bool const open = socket_->state() == Socket::State::open;
    // The flag flips only when the socket is open, so the ticket is sent once per `join` and not
    // lost before that.
    if (open && !std::exchange(has_sent_ticket_, true))
        send(text_of(wish_));
    // The socket is checked anew each time, since a message that ends the raid resets it within
    // `hear`.
    while (auto const message = socket_ ? socket_->take() : std::nullopt)
        hear(*message);
    if (state_ == State::away) // a message has ended it
        return;

    // After a gap of 40 seconds only 1 is counted, so a fight with its limit of 12 isn't given up
    // at once.
    seconds = std::min(seconds, 1.0); // a phone that wakes up has slept, not the server
    if (lobby_.check)
        run_down(lobby_.check->left, seconds);
    connecting_ += seconds;
    silence_ += seconds;
    since_ping_ += seconds;
    if (open && since_ping_ > PING_SECONDS) {
        since_ping_ = 0;
        send(text_of("ping", Nothing{}));
    }
    if (state_ == State::connecting) {
        if (socket_->state() == Socket::State::closed || connecting_ > CONNECT_SECONDS)
            end("offline");
    } else if (
        socket_->state() == Socket::State::closed ||
        silence_ > (state_ == State::fighting ? SILENT_FIGHT : SILENT_ROOM)) {
        end("lost");
    } else if (!fight_.mirrored) { // somebody else has stopped it
        end("left");
    }
}

void RaidClient::hear(SocketMessage const& message)
{
    std::optional<std::string> const text = message.binary ? unpacked(message.data, MOST_BYTES) : message.data;
    Json const json = text ? Json::parse(*text) : Json{};
    std::string type;
    Fields::reader(json)("t", type);
    hear(type, json);
    // The check ran on while the message lay in the queue: if it came 3000 ms ago, 3 seconds are
    // taken off `left`.
    if (type == Lobby::TYPE && lobby_.check)
        run_down(lobby_.check->left, static_cast<double>(DEVICE_CLOCK.milliseconds() - message.came_at) / 1000);
}

void RaidClient::hear(std::string_view type, Json const& message)
{
    // In a fight only a snapshot proves that the fight still moves; chat and other words don't
    // hold off `SILENT_FIGHT`.
    if (state_ != State::fighting || type == "state")
        silence_ = 0;
    if (type == "state") {
        // When 5 or more messages still wait behind this one, the mirror is told that the snapshot
        // isn't in time.
        fight_.apply_mirror(message, socket_->waiting() < IN_TIME);
        play_as(fight_.healers[0].plays);
        moved();
    } else if (type == RoomJoined::TYPE) {
        enter(read_as<RoomJoined>(message));
    } else if (type == Lobby::TYPE) {
        lobby_ = read_as<Lobby>(message);
        if (LobbySeat const* const mine = my_seat()) {
            play_as(mine->class_id);
            bring(mine->kept);
        }
    } else if (type == PlayerCame::TYPE) {
        PlayerCame const who = read_as<PlayerCame>(message);
        talk.people = who.players;
        bool const names_alone = who.player.empty(); // an older server tells no tokens here
        if (names_alone ? who.name != ticket_.name : who.player != me_)
            player_came(who);
    } else if (type == ReadyFailed::TYPE) {
        ready_failed(read_as<ReadyFailed>(message));
    } else if (type == RaidLine::TYPE) {
        talk.add(read_as<RaidLine>(message));
    } else if (type == LineRefused::TYPE) {
        refused(read_as<LineRefused>(message).reason);
    } else if (type == Reported::TYPE) {
        reported(read_as<Reported>(message).ok);
    } else if (type == FightStarted::TYPE) {
        fight_on(read_as<FightStarted>(message).spells);
        started();
    } else if (type == OrderFailed::TYPE) {
        std::string const reason = read_as<OrderFailed>(message).reason;
        state_ == State::waiting ? failed(reason) : fight_.mirror_failed(reason);
    } else if (type == FightFinished::TYPE) {
        go_home();
        finished(read_as<FightFinished>(message));
    } else if (type == InviteSent::TYPE || type == InviteRefused::TYPE) {
        InviteSent const sent = read_as<InviteSent>(message);
        called(sent.reached, sent.asked);
    } else if (type == Refused::TYPE) {
        end(read_as<Refused>(message).reason);
    }
}

void RaidClient::enter(RoomJoined const& room)
{
    me_ = room.you;
    talk.begin(room.chat, me_, room.players);
    // The room's `seconds` replace the ticket's before the mirror gets the config.
    ticket_.config.seconds = room.seconds;
    fight_.begin_mirror(
        me_.text, ticket_.config,
        [this](std::string_view action, SpellId spell, int target) {
            send(text_of(action, RaidOrder{spell, target}));
        },
        healer_.get());
    // Set before `fight_on`, which moves a latecomer straight on to fighting, so `joined` is
    // raised with the final state.
    state_ = State::waiting;
    bring(wish_.healer->spells);
    if (room.started)
        fight_on(room.spells);
    joined();
}

void RaidClient::fight_on(std::vector<SpellId> const& spells)
{
    state_ = State::fighting;
    lobby_ = {};
    bring(spells);
}

void RaidClient::bring(std::vector<SpellId> const& spells) // none: all
{
    fight_.healers[0].allowed_spells = {};
    for (SpellId spell : spells)
        fight_.healers[0].allowed_spells.add(spell);
}

// Whoever had a seat in the fight already keeps its class.
void RaidClient::play_as(ClassId id)
{
    if (state_ == State::away || !find_class(id) || id == wish_.healer->class_id)
        return;
    wish_.healer->class_id = id;
    // The loadout is turned to the new numbers before `healer_` lets go of the old ones; the other
    // way round it would point to freed memory for a moment.
    std::unique_ptr<GameState> numbers = numbers_of(*wish_.healer, ticket_.config);
    fight_.healers[0].loadout = numbers.get();
    healer_ = std::move(numbers);
}

void RaidClient::go_home()
{
    state_ = State::away;
    lobby_ = {};
    if (socket_)
        socket_->close();
    socket_.reset();
    talk.clear();
    // Read before `end_mirror`. If the room never answered, no mirror was begun and the player's
    // own fight isn't restarted.
    bool const was_shown = fight_.mirrored;
    fight_.end_mirror();
    if (was_shown)
        fight_.start();
}

void RaidClient::end(std::string_view why)
{
    // Set ahead of `ended`, so whoever hears that finds `server_full` at 60 already.
    if (why == "busy")
        full_ = FULL_SECONDS;
    go_home();
    ended(why);
}
