// What happens in a raid, as it travels: the server gathers it from its fight's signals, and the player's mirror
// gives the same signals again.
#pragma once

#include "combat/combat.h"

class RaidEvents {
public:
    explicit RaidEvents(Combat& fight);
    RaidEvents(RaidEvents const&) = delete;

    Json take(); // a list of all since the last time

private:
    struct Member;
    void add(std::string_view kind, std::initializer_list<Member> members);
    void add_line(Line const& line);

    Json events_ = Json::list();
    std::vector<Connection> connections_;
};

// One that makes no sense here counts for nothing, nor does a late one that is no message.
void replay(Combat& mirror, Json const& event, bool in_time);

EnemyId enemy_called(std::string_view name); // the raid monster, if nobody is called so
