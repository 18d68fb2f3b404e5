/*
 * Keeps one socket to the chat alive from frame, which paces tries, pings and renewals with
 * counters of seconds. connect opens the socket with a ticket that still has time left, or asks
 * the website for one first; take then opens it, or sends a renewed ticket over the connection
 * that stands. hear turns messages into state, log lines or signals. The guild's room shares this
 * socket and is knocked at once the chat is joined. drop ends a connection but keeps the ticket;
 * forget_way throws the ticket away too.
 */
#include "online/chat.h"

#include "online/guild.h"
#include "player/game_state.h"
#include "player/profile.h"

namespace {

constexpr double TRY_EVERY = 60; // seconds, as all of these
// With expires_ at 1000, connect still opens at 939, and from 940 on it asks for a new ticket.
constexpr double LEAST_TICKET = 60;
constexpr double RENEW_BEFORE = 120;
constexpr double RENEW_AGAIN = 30;
constexpr double CONNECT_SECONDS = 10;
constexpr double PING_SECONDS = 25;
constexpr double SILENT_SECONDS = 60; // two pings that nobody has answered
constexpr double GUILD_SECONDS = 8;

} // namespace

Chat::Chat(Website& site, Guild& own_guild, GameState const& state, Profile const& profile)
    : site_{site}, own_guild_{own_guild}, state_{state}, profile_{profile}
{}

// --- The way in ---

void Chat::connect()
{
    if (socket_ || question_ || profile_->player_name.empty())
        return;
    trouble_.clear();
    elsewhere_ = false;
    if (expires_ > state_.clock.now() + LEAST_TICKET)
        open();
    else
        ask_ticket();
}

// The name stands in the ticket: this one ends, and the next one brings the new name.
void Chat::take_new_name()
{
    question_ = {};
    // Exactly a minute left is too little for connect to open with, and it is below RENEW_BEFORE:
    // without a connection a ticket is asked for now, and with one that is joined keep_ticket
    // asks.
    expires_ = std::min(expires_, state_.clock.now() + LEAST_TICKET);
    until_renewal_ = 0;
    connect();
}

void Chat::ask_ticket()
{
    // Noted when asking, not when the answer comes: keep_ticket compares it in every frame and
    // would else ask each time.
    class_ = own_guild_.identity().class_id;
    ::ask(
        question_, site_, {.call = ENTER_CHAT, .body = json_of(ChatWish{own_guild_.identity()})},
        Refuses::all_client_errors, [this](Answer const& answer) {
            ChatEntrance way = read_as<ChatEntrance>(answer.body);
            if (answer.ok() && !way.url.empty() && !way.pass.ticket.empty() && !way.pass.sig.empty())
                return take(std::move(way));
            if (!joined_ && answer.kind != Answer::Kind::offline)
                trouble_ = answer.reason().empty() ? "failed" : answer.reason();
        });
}

void Chat::take(ChatEntrance way)
{
    way_ = std::move(way);
    expires_ = read_as<ChatTicket>(Json::parse(way_.pass.ticket)).expires;
    // A renewal goes out on the standing socket, which is not closed for it.
    if (joined_)
        return send(JoinChat{way_.pass});
    open();
}

void Chat::open()
{
    if (!site_.socket_url_allowed(way_.url)) {
        // Else the next try would find the ticket good for a while and come to the same address
        // again.
        expires_ = 0;
        trouble_ = "bad_ticket";
        return;
    }
    has_sent_ticket_ = false;
    connecting_ = since_ping_ = since_heard_ = until_renewal_ = 0;
    socket_ = open_socket(way_.url, {.most_unsent = 1 << 16});
}

void Chat::drop()
{
    if (socket_)
        socket_->close();
    socket_.reset();
    joined_ = false;
    guild_room_ = guild_down() ? GuildRoom::down : GuildRoom::outside;
}

void Chat::close()
{
    question_ = {};
    expires_ = 0; // another game may bring another healer
    elsewhere_ = false;
    // Two seconds later frame tries again by itself, with a new ticket.
    until_try_ = 2;
    drop();
}

// Another one is asked for at once, but not twice in a row: the server may be gone, or its clock differ from the
// website's.
void Chat::forget_way()
{
    expires_ = 0;
    // It starts at 1e9, so the first loss is followed by a try in the next frame. It is set to
    // zero on every call: losses a minute apart stay under 120 and keep to the usual pace.
    if (since_forgotten_ > 2 * TRY_EVERY) // more than one try ago
        until_try_ = 0;
    since_forgotten_ = 0;
    drop();
}

void Chat::frame(double seconds)
{
    seconds = std::min(seconds, 1.0); // a phone that wakes up has slept, not the server
    since_forgotten_ += seconds;
    until_try_ -= seconds;
    if (until_try_ <= 0) {
        until_try_ = TRY_EVERY;
        if (!elsewhere_)
            connect();
    }
    follow_guild();
    if (!socket_)
        return;
    socket_->poll();
    bool const is_open = socket_->state() == Socket::State::open;
    // The exchange runs only once the socket is open, so the ticket goes out once for each socket.
    if (is_open && !std::exchange(has_sent_ticket_, true))
        send(JoinChat{way_.pass});
    since_heard_ += seconds;
    // hear may drop the socket, so it is looked at again before each message.
    while (auto const message = socket_ ? socket_->take() : std::nullopt) {
        since_heard_ = 0;
        Json const json = Json::parse(message->data);
        std::string type;
        Fields::reader(json)("t", type);
        hear(type, json);
    }
    if (!socket_) // a message has ended it
        return;
    connecting_ += joined_ ? 0 : seconds;
    if (socket_->state() == Socket::State::closed || connecting_ > CONNECT_SECONDS) {
        // Read before drop clears joined_. While elsewhere_ holds, frame makes no tries of its
        // own; a call of connect from outside ends that.
        elsewhere_ = joined_ && socket_->close_reason() == "no ticket";
        return joined_ ? drop() : forget_way(); // the server may have another address now
    }
    if (since_heard_ > SILENT_SECONDS) { // the network has gone without a word
        until_try_ = 0;
        return drop();
    }
    wait_for_guild(seconds);
    keep_ticket(seconds);
    since_ping_ += seconds;
    if (is_open && since_ping_ >= PING_SECONDS) {
        since_ping_ = 0;
        socket_->send(text_of("ping", Nothing{}));
    }
}

void Chat::keep_ticket(double seconds)
{
    until_renewal_ -= seconds;
    if (joined_ && class_ != own_guild_.identity().class_id) // others see her face
        take_new_name();
    // With expires_ at 1000 the first renewal is asked for just after 880, and again every 30
    // seconds while none succeeds.
    if (!joined_ || expires_ <= 0 || until_renewal_ > 0 || state_.clock.now() <= expires_ - RENEW_BEFORE)
        return;
    until_renewal_ = RENEW_AGAIN;
    ask_ticket();
}

// --- What comes ---

void Chat::hear(std::string_view type, Json const& message)
{
    if (type == HeardLine::TYPE) {
        HeardLine const line = read_as<HeardLine>(message);
        (line.channel == "guild" ? guild : world).add(line);
    } else if (type == ChatOnline::TYPE) {
        world.people = read_as<ChatOnline>(message).online;
    } else if (type == GuildOnline::TYPE) {
        guild.people = read_as<GuildOnline>(message).online;
    } else if (type == ChatJoined::TYPE) {
        ChatJoined joined = read_as<ChatJoined>(message);
        joined_ = true;
        me_ = joined.you;
        world.begin(std::move(joined.history), me_, joined.online);
        knock_at_guild();
    } else if (type == GuildChatJoined::TYPE) {
        GuildChatJoined joined = read_as<GuildChatJoined>(message);
        guild_room_ = GuildRoom::inside;
        guild.begin(std::move(joined.history), me_, joined.online);
    } else if (type == GuildChatRefused::TYPE) {
        guild_room_ = GuildRoom::down;
    } else if (type == Refused::TYPE) {
        std::string const why = read_as<Refused>(message).reason;
        if (why == "expired")
            return forget_way();
        // The next regular try asks for another ticket instead of showing this one again.
        expires_ = 0;
        trouble_ = why;
        drop();
    } else if (type == ChatRefused::TYPE) {
        std::string const why = read_as<ChatRefused>(message).reason;
        if (why == "expired")
            forget_way();
        if (why == "no_guild")
            retry_guild();
        if (why == "not_joined") { // she writes here: this device comes back
            until_try_ = 0;
            drop();
        }
        // Raised for every reason, also after the steps above, so listeners already see the new
        // state.
        refused(why);
    } else if (type == Reported::TYPE) {
        reported(read_as<Reported>(message).ok);
    } else if (type == RaidInvite::TYPE) {
        raid_invited(read_as<RaidInvite>(message));
    } else if (type == DuoInvite::TYPE) {
        duo_invited(read_as<DuoInvite>(message));
    } else if (type == InviteSent::TYPE) {
        invite_sent(read_as<InviteSent>(message));
    } else if (type == InviteRefused::TYPE) {
        invite_refused(read_as<InviteRefused>(message).reason);
    }
}

// --- What goes ---

bool Chat::say(std::string text)
{
    if (joined_)
        send(Say{.text = std::move(text)});
    return joined_;
}

bool Chat::say_to_guild(std::string text)
{
    if (in_guild())
        send(Say{.text = std::move(text), .channel = "guild"});
    return in_guild();
}

bool Chat::report(ChatLine const& line)
{
    if (joined_)
        send(LineReport{line.channel, line.player, line.at, line.text});
    return joined_;
}

bool Chat::invite(SignedTicket pass)
{
    if (joined_)
        send(SendInvite{std::move(pass)});
    return joined_;
}

// --- The guild's channel ---

void Chat::follow_guild()
{
    GuildState const& state = own_guild_.state();
    // Until the guild is known, its absence means nothing and the room stays as it is.
    if (!own_guild_.is_known())
        return;
    if (!state.guild) {
        // joined_ implies a socket, for drop clears both together. Clearing the pass below lets
        // this go out once, though the method runs in each frame.
        if (joined_ && !guild_pass_.ticket.empty())
            socket_->send(text_of("guild_leave", Nothing{}));
        guild_pass_ = {};
        guild_room_ = GuildRoom::outside;
        return guild.clear();
    }
    if (!state.chat_pass || state.chat_pass->ticket == guild_pass_.ticket)
        return;
    guild_pass_ = *state.chat_pass;
    if (joined_)
        knock_at_guild();
}

void Chat::knock_at_guild()
{
    if (guild_pass_.ticket.empty())
        return;
    if (!in_guild()) { // else it only prolongs her stay
        guild_room_ = GuildRoom::waiting;
        guild_waits_ = 0;
    }
    send(JoinGuildChat{guild_pass_});
}

void Chat::wait_for_guild(double seconds)
{
    guild_waits_ += seconds;
    // An answer that comes later still counts: hear sets inside whatever stood here.
    if (guild_room_ == GuildRoom::waiting && guild_waits_ > GUILD_SECONDS)
        guild_room_ = GuildRoom::down;
}

void Chat::retry_guild()
{
    connect();
    // Else a player still marked inside would only prolong her stay, and no wait would be timed.
    guild_room_ = GuildRoom::outside;
    if (joined_)
        knock_at_guild();
    own_guild_.refresh();
}
