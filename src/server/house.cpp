/*
 * Turns a guest's report of a chat line into a post for the website, unless the line is unknown,
 * her own or one report too many.
 */
#include "server/house.h"

bool House::report(Channel const& heard, LineReport const& wish, Reporter const& who)
{
    std::optional<ChatReport> report = heard.quote(wish);
    // The pace is asked last, so a report that fails anyway does not get that far.
    if (!report || report->author == who.player || !reports.allows(who.player.text, now()))
        return false;
    report->reporter = who.player;
    report->reporter_name = who.name;
    posts.add({.what = "chat report", .path = path_to(REPORT_LINE), .body = json_of(*report)});
    return true;
}
