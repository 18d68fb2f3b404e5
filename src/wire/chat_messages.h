// What players and the raid server say to each other in the chat, and the tickets that let them in: the website signs
// them, and each says what it is for.
#pragma once

#include "wire/guild.h"
#include "wire/identity.h"
#include "wire/room_messages.h"

struct ChatTicket {
    bool chat = false;
    PlayerId player;
    std::string name{};
    ClassId class_id = ClassId::priest;
    double expires = 0; // unix seconds

    void fields(Fields& f);
};

struct GuildPass { // into the channel of a guild, on top of the ticket
    bool guild_chat = false;
    std::string guild;
    PlayerId player;
    double expires = 0;

    void fields(Fields& f);
};

struct InviteTicket { // lets a player call others into a room
    bool invite = false;
    std::vector<std::string> to{}; // digests of their ids
    std::string raid;
    std::string from; // names
    std::string guild;
    int level = 1;
    bool duo = false;
    double expires = 0;
    std::string nonce{}; // the server takes each signature once

    void fields(Fields& f);
};

// To the website, and its answer

struct ChatWish : Identity {
    void fields(Fields& f);
};
using ChatEntrance = RaidEntrance; // one server does both

// From the game. "guild_leave" and "ping" bring nothing else.

struct JoinChat : SignedTicket { // also to stay longer
    static constexpr std::string_view TYPE = "chat_join";
};
struct JoinGuildChat : SignedTicket {
    static constexpr std::string_view TYPE = "guild_join";
};
struct SendInvite : SignedTicket {
    static constexpr std::string_view TYPE = "invite";
};

struct Say {
    static constexpr std::string_view TYPE = "say";
    std::string text{};
    std::string channel{}; // "guild"; empty: everybody

    void fields(Fields& f);
};

struct LineReport { // as the line stands in the chat
    static constexpr std::string_view TYPE = "report";
    std::string channel{};
    SpeakerToken player{};
    double at = 0;
    std::string text{};

    void fields(Fields& f);
};

// From the server

struct ChatJoined {
    static constexpr std::string_view TYPE = "chat_joined";
    std::vector<ChatLine> history{};
    int online = 1;
    SpeakerToken you{};

    void fields(Fields& f);
};

struct GuildChatJoined {
    static constexpr std::string_view TYPE = "guild_joined";
    std::vector<ChatLine> history{};
    int online = 1;

    void fields(Fields& f);
};

struct ChatRenewed : Nothing {
    static constexpr std::string_view TYPE = "chat_renewed";
};

struct HeardLine : ChatLine {
    static constexpr std::string_view TYPE = "chat";
};

struct HowMany {
    int online = 0;

    void fields(Fields& f) { f("online", online); }
};
struct ChatOnline : HowMany {
    static constexpr std::string_view TYPE = "chat_online";
};
struct GuildOnline : HowMany {
    static constexpr std::string_view TYPE = "guild_online";
};

struct ChatRefused : Reason { // a line
    static constexpr std::string_view TYPE = "chat_refused";
};
struct GuildChatRefused : Reason { // the way in
    static constexpr std::string_view TYPE = "guild_refused";
};
struct InviteRefused : Reason {
    static constexpr std::string_view TYPE = "invite_refused";
};

struct Reported {
    static constexpr std::string_view TYPE = "reported";
    bool ok = false;

    void fields(Fields& f) { f("ok", ok); }
};

struct InviteSent {
    static constexpr std::string_view TYPE = "invite_sent";
    int reached = 0;
    int asked = 0;

    void fields(Fields& f);
};

struct RaidInvite {
    static constexpr std::string_view TYPE = "raid_invite";
    std::string raid{};
    std::string from{};
    std::string guild{};
    int level = 1;

    void fields(Fields& f);
};

struct DuoInvite {
    static constexpr std::string_view TYPE = "duo_invite";
    std::string duo{};
    std::string from{};

    void fields(Fields& f);
};

// From the server to the website: what somebody reported, and what was said before it.
struct ChatReport {
    struct Line {
        std::string name;
        std::string text;
        double at = 0;

        void fields(Fields& f);
    };
    std::string channel;
    std::string text;
    double at = 0;
    PlayerId author;
    std::string author_name;
    PlayerId reporter{};
    std::string reporter_name{};
    std::vector<Line> context{};

    void fields(Fields& f);
};
