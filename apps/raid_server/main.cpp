// The raid server as its operators run it. README.md beside this file tells how.
#include "options.h"

#include "base/log.h"
#include "server/loop.h"

int main(int count, char** words)
{
    Options const options = read_options({words, static_cast<std::size_t>(count)});
    if (options.raids.key.empty()) {
        log_error("raid server: no key (key=... or RAID_KEY)");
        return 1;
    }
    std::unique_ptr<Http> const http = make_http();
    auto const raids = RaidServer::open(options.raids, *http);
    if (!raids)
        return 1;
    Loop loop{*raids, options.stats};
    log_info("raid server listening on " + std::to_string(raids->port()));
    while (loop.turn())
        continue;
    loop.close();
}
