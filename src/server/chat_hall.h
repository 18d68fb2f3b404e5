// The chat beside the rooms: who is in it, and in which guild's channel; invitations into rooms find their players
// here. It keeps its own record of each guest, since one connection may be one player here and another in a room.
#pragma once

#include "server/house.h"

class ChatHall {
public:
    using Sits = std::function<bool(std::string const& raid, PlayerId const& player)>; // is she in that room now?

    ChatHall(House& house, Sits sits) : house_{house}, sits_{std::move(sits)} {}

    bool has(Guest& guest) const { return visitors_.contains(&guest); }
    bool hear(Guest& guest, std::string_view type, Json const& message); // false: that belongs to a room
    void leave(Guest& guest);

private:
    struct Visitor {
        PlayerId player;
        SpeakerToken token;
        std::string name;
        ClassId class_id{};
        double expires = 0;
        std::string guild{}; // whose channel she hears; empty: none
        double guild_expires = 0;
    };

    void enter(Guest& guest, JoinChat const& pass);
    void enter_guild(Guest& guest, JoinGuildChat const& pass);
    void leave_guild(Visitor& visitor);
    void say(Guest& guest, Say const& wish);
    bool report(Guest& guest, LineReport const& wish); // false: it was said in a room
    void invite(Guest& guest, SendInvite const& pass);

    bool hears(Visitor const& visitor, std::string const& guild) const;
    int count(std::string const& guild) const;
    void tell(Parcel parcel, std::string const& guild = {}); // no guild: everybody
    void tell_count() { tell(Parcel{ChatOnline{{static_cast<int>(visitors_.size())}}}); }

    House& house_;
    Sits sits_;
    std::map<Guest*, Visitor> visitors_;
    Channel world_;
    std::map<std::string, Channel> guilds_;
    std::map<std::string, double> used_invites_; // signatures, and when their tickets expire
    Pace calls_{5};                              // from one player to another: each call rings, and covers the game
};
