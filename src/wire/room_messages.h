// What players and the raid server say to each other about one room, but for the fight itself, which the snapshot
// tells. Each message is an object that names its type first.
#pragma once

#include "wire/chat_line.h"
#include "wire/raid_result.h"
#include "wire/tickets.h"

template <class T>
concept Message = Record<T> && requires
{
    std::string_view{T::TYPE};
};

template <Record T>
std::string text_of(std::string_view type, T message)
{
    std::string out = "{";
    Fields fields = Fields::writer(out);
    std::string name{type};
    fields("t", name);
    message.fields(fields);
    return out + "}";
}

template <Message T>
std::string text_of(T message)
{
    return text_of(T::TYPE, std::move(message));
}

struct Nothing { // to say: the type tells all
    void fields(Fields&) {}
};

// From the game. "start", "ready", "cancel" and "ping" bring nothing else.

struct RaidHealer { // what a player brings; her level is the room's
    ClassId class_id = ClassId::priest;
    std::vector<SpellId> spells{}; // the best first
    bool skin = false;

    void fields(Fields& f);
};

struct JoinRoom {
    static constexpr std::string_view TYPE = "join";
    SignedTicket pass{};
    std::optional<RaidHealer> healer{};
    int protocol = 1;

    void fields(Fields& f);
};

struct PickSpells {
    static constexpr std::string_view TYPE = "picks";
    std::vector<SpellId> spells{};

    void fields(Fields& f) { f("spells", spells); }
};

struct RaidOrder { // of type "cast", "tap" or "cancel", as the fight names them
    SpellId spell{};
    int target = -1; // a hero's place

    void fields(Fields& f);
};

struct SayInRoom {
    static constexpr std::string_view TYPE = "raid_say";
    std::string text{};

    void fields(Fields& f) { f("text", text); }
};

// From the server

struct RoomJoined {
    static constexpr std::string_view TYPE = "joined";
    std::string raid{};
    int seat = 0;
    bool started = false;
    int players = 1;
    double seconds = RAID_SECONDS;
    std::vector<ChatLine> chat{};
    SpeakerToken you{};
    std::vector<SpellId> spells{}; // once it has started

    void fields(Fields& f);
};

struct PlayerCame {
    static constexpr std::string_view TYPE = "player";
    SpeakerToken player{};
    std::string name{};
    int players = 1;
    bool left = false;

    void fields(Fields& f);
};

struct LobbySeat {
    SpeakerToken player{};
    std::string name{};
    ClassId class_id{};
    bool leader = false;
    bool here = false;
    bool ready = false;
    bool skin = false;
    std::vector<SpellId> picks{};
    std::vector<SpellId> kept{}; // as many of them as there are slots

    void fields(Fields& f);
};

struct ReadyCheck {
    double left = 0;

    void fields(Fields& f) { f("left", left, at_least(0)); }
};

struct Lobby {
    static constexpr std::string_view TYPE = "lobby";
    std::vector<LobbySeat> players{};
    int slots = 6; // spells that each keeps
    std::optional<ReadyCheck> check{};

    void fields(Fields& f);
};

struct ReadyFailed {
    static constexpr std::string_view TYPE = "ready_failed";
    std::vector<std::string> missing{};
    std::vector<SpeakerToken> players{}; // their tokens, in the order of the names

    void fields(Fields& f)
    {
        f("missing", missing);
        f("players", players);
    }
};

struct FightStarted {
    static constexpr std::string_view TYPE = "started";
    double seconds = RAID_SECONDS;
    std::vector<SpellId> spells{};

    void fields(Fields& f);
};

struct FightFinished {
    static constexpr std::string_view TYPE = "finished";
    RaidReport result{};
    double finished_at = 0; // unix seconds; 0: an older server does not tell it

    void fields(Fields& f)
    {
        f("result", result);
        f("finished_at", finished_at, at_least(0));
    }
};

struct RaidLine : ChatLine {
    static constexpr std::string_view TYPE = "raid_chat";
};

struct Pong {
    static constexpr std::string_view TYPE = "pong";
    double now = 0; // unix seconds

    void fields(Fields& f) { f("now", now); }
};

struct Reason {
    std::string reason{};

    void fields(Fields& f) { f("reason", reason); }
};
struct Refused : Reason { // the way in
    static constexpr std::string_view TYPE = "refused";
};
struct OrderFailed : Reason { // in words for the player
    static constexpr std::string_view TYPE = "failed";
};
struct LineRefused : Reason {
    static constexpr std::string_view TYPE = "raid_chat_refused";
};
