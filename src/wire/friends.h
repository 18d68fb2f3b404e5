// Players as other players know them: by name and token, never by their id.
#pragma once

#include "data/friends.h"
#include "wire/duo.h"

enum class Relation : std::uint8_t { none, friends, outgoing, incoming, self, count }; // outgoing: was asked

struct KnownPlayer {
    SpeakerToken token{};
    std::string name{};
    ClassId class_id{};
    int level = 1;
    int best_wave = 0;
    Relation relation{}; // to whoever looks
    AchievementId title{};
    bool online = false;
    double seen_at = 0;        // unix seconds; 0: never
    bool gift_waiting = false; // from this friend
    bool gift_sent = false;    // to this friend, today
    std::optional<DuoBond> bond{};

    void fields(Fields& f);
};

struct FriendGifts {
    int waiting = 0;
    int claimed_today = 0;
    int cap = FRIEND_GIFT_CAP;

    void fields(Fields& f);
    int to_claim() const { return std::clamp(cap - claimed_today, 0, std::max(0, waiting)); }
};

struct FriendList {
    std::vector<KnownPlayer> friends;
    std::vector<KnownPlayer> incoming; // who asked
    std::vector<KnownPlayer> outgoing; // who was asked
    FriendGifts gifts;
    std::optional<DuoState> duo{}; // of the day

    void fields(Fields& f);
    std::size_t size() const { return friends.size() + incoming.size() + outgoing.size(); }
};

struct FoundPlayers {
    std::vector<KnownPlayer> players;

    void fields(Fields& f) { f("players", players); }
};

struct FriendWish {
    SpeakerToken token;

    void fields(Fields& f) { f("token", token); }
};

struct FriendAnswer {
    Relation status{}; // from now on

    void fields(Fields& f) { f("status", status); }
};

struct GiftsSent {
    int sent = 0;

    void fields(Fields& f) { f("sent", sent, at_least(0)); }
};

struct GiftsClaimed {
    int claimed = 0;

    void fields(Fields& f) { f("claimed", claimed, at_least(0)); }
};

struct PlayerProfile : KnownPlayer {
    struct Standing {
        int score = 0;
        int rank = 0;

        void fields(Fields& f);
    };
    struct GuildName {
        std::string name;

        void fields(Fields& f) { f("name", name); }
    };
    int ascensions = 0;
    int waves = 0; // of all her runs
    std::optional<int> best_wave_rank{};
    std::optional<Standing> trial{}; // of this week
    std::optional<GuildName> guild{};
    Json stats{}; // as her own game has told them
    Json build{};

    void fields(Fields& f);
};

// What a game tells of its player for others to see, beside its progress.
struct Shown {
    AchievementId title{};
    Json build = Json::object();
    Json stats = Json::object();

    void fields(Fields& f);
};
