#include "server/house.h"

bool House::report(Channel const& heard, LineReport const& wish, Reporter const& who)
{
    std::optional<ChatReport> report = heard.quote(wish);
    if (!report || report->author == who.player || !reports.allows(who.player, now()))
        return false;
    report->reporter = who.player;
    report->reporter_name = who.name;
    posts.post("/api/chat/reports", json_of(*report));
    return true;
}
