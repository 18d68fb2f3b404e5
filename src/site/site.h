// The game's website for one machine: it knows players, guilds and boards, and signs the tickets that the raid server
// trusts. It knows no socket and no clock. Each answer is one transaction.
#pragma once

#include "site/visit.h"

#include <functional>

class Site {
public:
    Site(Database data, SiteKeys keys, std::function<double()> now);

    HttpReply answer(HttpRequest const& request); // `address` begins with the path

private:
    SiteReply reply_to(HttpRequest const& request, std::string_view path);
    SiteReply answer_once(Route const& route, Visit& visit, std::string_view key);
    int admit(HttpRequest const& request, Asker asker, Visit& visit); // 200, or why not
    bool remember(Visit const& visit);                                // false: her secret is another one

    Database data_;
    SiteKeys keys_;
    std::function<double()> now_;
};
